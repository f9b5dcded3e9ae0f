/*
 * Renders both world cameras into one square texture at the end of the frame, reads the pixels
 * back and leaves the JPEG to a later write. Capture starts this as a task on the world cameras,
 * and does nothing without them or without running graphics.
 */
#include "game/ships/saves/menus/ScreenshotCapture.h"

#include "engine/files/SafeWriter.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/textures/ReadBack.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/tasks/Task.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"

namespace {
constexpr int side = 512;  // pixels

// The strings are taken by value: the task goes on after Capture has returned.
Task<> Take(std::string quicksave, std::string file) {
    co_await EndOfFrame();
    const WorldCameras& cameras = *WorldCameras::main;
    const auto picture = std::make_shared<RenderTexture>(side, side);
    for (Camera* camera : {cameras.scaledWorldCamera.get(), cameras.worldCamera->cam.get()}) {
        const auto before = std::exchange(camera->target, picture);
        camera->Render();
        // Each camera gets its own target back, or it would go on drawing into the picture.
        camera->target = before;
    }
    ReadBack::Of(*picture, {}, {}, nullptr, [quicksave, file](ReadBack::Data data) {
        Image image(side, side);
        image.pixels = data.As<glm::u8vec4>();
        SafeWriter::WriteLater(file, [image = std::move(image)] { return image.ToJpeg(90); });
        if (SaveLoadMenu::main) SaveLoadMenu::main->RemoveCachedSprite(quicksave);
    });
}
}

void ScreenshotCapture::Capture(const std::string& quicksave, const FilePath& file) {
    if (WorldCameras::main && Graphics::IsRunning()) WorldCameras::main->Start(Take(quicksave, file.ToPathString()));
}
