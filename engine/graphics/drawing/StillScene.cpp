#include "engine/graphics/drawing/StillScene.h"

#include <utility>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/drawing/View.h"
#include "engine/graphics/textures/CopyPixels.h"
#include "engine/window/Window.h"

namespace {
constexpr double settlingTime = 1;  // second: light and openings glide to their places
constexpr int serves = 6;           // frames at most: new settings show soon, and ground that arrives

std::vector<glm::vec4> Views() {
    std::vector<glm::vec4> all;
    for (const Camera* camera : Camera::All()) {
        const View view = View::Of(*camera, Window::size());
        for (int column = 0; column < 4; ++column) all.push_back(view.worldToScreen[column]);
        all.insert(all.end(), {view.cameraPosition, view.pixels});
    }
    return all;
}
}

// After frames that weren't drawn, everything may be different.
bool StillScene::HasMoved() {
    const bool hasGap = Clock::frame != std::exchange(frame, Clock::frame) + 1;
    if (hasGap || Clock::timeScale > 0) return true;
    auto now = Views();
    return now != std::exchange(views, now);
}

bool StillScene::IsSettled() const { return Clock::unscaledTime - movedAt >= settlingTime; }

bool StillScene::ShowAgain() {
    if (HasMoved()) movedAt = Clock::unscaledTime;
    if (!IsSettled()) picture.reset();
    if (!picture || ++served == serves) return false;
    CopyPixels({*picture}, {Graphics::Screen()}, picture->width(), picture->height());
    return true;
}

void StillScene::Keep() {
    if (!IsSettled()) return;
    const RenderTexture& screen = Graphics::Screen();
    if (!picture) picture = std::make_unique<RenderTexture>(screen.width(), screen.height());
    CopyPixels({screen}, {*picture}, screen.width(), screen.height());
    served = 0;
}
