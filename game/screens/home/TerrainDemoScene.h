// Shows off the ground of planets: the solar system around a camera that fingers and wheel move, comma and period the
// time. Begins on the Moon.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/time/TimewarpManager.h"

class MenuScreen;
class ScreenInputs;
class WorldCameras;
class WorldEnvironment;

class TerrainDemoScene : public Component {
public:
    static inline Ref<TerrainDemoScene> main;
    static constexpr int callOrder = -90;  // after the screens have read the input
    TerrainDemoScene();

    Ref<MenuScreen> mainScreen;
    Ref<ScreenInputs> screenInputs;
    Ref<WorldCameras> cameras;
    Ref<WorldEnvironment> worldEnvironment;
    TimewarpManager clock;

    void OpenMenu();
    void ViewMoonSurface();
    void ViewEarthOrbit();
    void OpenRenderModeMenu();  // shows one of the things that the Moon's picture is made of

    void OnStart() override;
    void OnFrame() override;

private:
    void RunTime();
};
