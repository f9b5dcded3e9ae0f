// The title of the terrain's demonstration: the Earth over the Moon.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/time/TimewarpManager.h"

class MenuScreen;
class ScreenInputs;
class WorldCameras;
class WorldEnvironment;

class DemoHomeMenu : public Component {
public:
    static constexpr int callOrder = -90;  // after the screens have read the input

    Ref<MenuScreen> mainScreen;
    Ref<ScreenInputs> screenInputs;
    Ref<WorldCameras> cameras;
    Ref<WorldEnvironment> worldEnvironment;

    void Play();
    void SwitchDevelopmentMode();

    void OnStart() override;
    void OnFrame() override;

private:
    TimewarpManager clock;
};
