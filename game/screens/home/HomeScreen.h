// The title: the way into the game, before a rocket that drifts over the home planet.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/time/TimewarpManager.h"

class MenuScreen;
class ScreenInputs;
class WorldCameras;
class WorldEnvironment;

class HomeScreen : public Component {
public:
    static inline Ref<HomeScreen> main;
    static constexpr int callOrder = -90;  // the view moves before others look at it
    HomeScreen();

    Ref<MenuScreen> mainScreen;
    Ref<ScreenInputs> screenInputs;
    Ref<WorldCameras> cameras;
    Ref<WorldEnvironment> worldEnvironment;
    Ref<SceneObject> rocket;
    double rocketRotationSpeed = 10;      // degrees a second
    Double3 rocketVelocity = {-1, 0, 0};  // metres a second

    void PlayButtonPressed();
    void QuitGame();

    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void ShowSolarSystem();
    void Greet();

    TimewarpManager clock;
};
