/*
 * Renders a camera's view into a texture of its own size and writes it as a PNG. A request only
 * sets a flag; OnLateFrame picks it up and calls Take, which draws the cameras into a float
 * texture, copies that into an ordinary one and saves it. A failure is logged and doesn't leave
 * OnLateFrame.
 */
#include "game/tools/core/scene/HiResScreenshot.h"

#include <ctime>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/core/files/StorageRoots.h"

DEFINE_FIELDS(HiResScreenshot, resWidth, resHeight)
COMPONENT(HiResScreenshot)

FilePath HiResScreenshot::ScreenShotName(int width, int height) {
    const std::time_t now = std::time(nullptr);
    char time[32];
    std::strftime(time, sizeof time, "%Y-%m-%d_%H-%M-%S", std::localtime(&now));
    const std::string size = std::to_string(width) + "x" + std::to_string(height);
    return StorageRoots::GetSavingFolder().GetParentFolder().GetFile("Screenshots/screen_" + size + "_" + time +
                                                                     ".png");
}

void HiResScreenshot::OnLateFrame() {
    // Clears the flag before the attempt, so a shot that fails isn't tried again every frame.
    if (!std::exchange(takeShot, false)) return;
    try {
        Take();
    } catch (const std::exception& error) { Log::Exception(error, "Screenshot"); }
}

// With what lies behind its picture: other cameras draw that first.
void HiResScreenshot::Take() {
    const Camera& own = *object().Get<Camera>();
    const auto light = std::make_shared<RenderTexture>(resWidth, resHeight, PixelFormat::Rgba16F);
    light->Clear();
    for (Camera* camera : std::vector(Camera::All())) {
        // Only cameras that share this one's target and don't come after it in order belong to the
        // picture.
        if (camera->target != own.target || camera->order > own.order) continue;
        // The camera borrows the texture for one render and then gets its former target back.
        const auto before = std::exchange(camera->target, light);
        camera->Render();
        camera->target = before;
    }
    const auto picture = std::make_shared<RenderTexture>(resWidth, resHeight);
    FullScreen::Copy(*light, *picture);

    const FilePath file = ScreenShotName(resWidth, resHeight);
    file.WriteText(picture->Read().ToPng());
    Log::Info("Took screenshot to: " + file.GetNormalizedPath());
}
