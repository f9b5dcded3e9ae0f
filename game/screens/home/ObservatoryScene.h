// The solar system of the open world from far outside. Fingers and wheel move the view, comma and period the time.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/time/TimewarpManager.h"

class MenuScreen;
class ScreenInputs;
class WorldCameras;
class WorldEnvironment;

class ObservatoryScene : public Component {
public:
    static inline Ref<ObservatoryScene> main;
    static constexpr int callOrder = -90;  // after the screens have read the input
    ObservatoryScene() { main = this; }

    Ref<MenuScreen> mainScreen;
    Ref<ScreenInputs> screenInputs;
    Ref<WorldCameras> cameras;
    Ref<WorldEnvironment> worldEnvironment;

    void OnStart() override;
    void OnFrame() override;

private:
    void RunTime();
    void MoveView();

    TimewarpManager clock;
    bool isOpen = false;  // the start went well
};
