// How scripts take pictures larger than the window, without the interface. They go to the folder Screenshots:
//
//   screenshot 3840 2160
#include "engine/frame/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/core/scene/HiResScreenshot.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
using Command = DrivingScript::Command;

void CheckSize(const Command& command) {
    for (const int side : {1, 2})
        if (!(DrivingScript::Number(command, side) >= 1)) throw DrivingScript::Wrong(command, "a size is wanted");
}

HiResScreenshot* OfScene() {
    for (const Camera* camera : Camera::All())
        if (auto* shots = camera->object().Get<HiResScreenshot>()) return shots;
    return nullptr;
}

Task<> TakeScreenshot(DrivingScript&, Command command) {
    const bool before = std::exchange(Frame::drawing, true);
    co_await NextFrame();  // what is only there to be seen comes first
    if (HiResScreenshot* shots = OfScene()) {
        shots->resWidth = int(DrivingScript::Number(command, 1));
        shots->resHeight = int(DrivingScript::Number(command, 2));
        shots->TakeHiResShot();
    } else throw DrivingScript::Wrong(command, "no camera of this scene takes them");
    co_await EndOfFrame();
    Frame::drawing = before;
}

AT_START { DrivingScript::AddCommand({"screenshot", "screenshot WIDTH HEIGHT", 2, 2, CheckSize, TakeScreenshot}); };
}
