// The space centre of an open world: from here to the building bay, back into the flight, or home.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class Camera;
class MenuScreen;
class RectTransform;
class ScreenInputs;
class UIButton;

class HubScreen : public Component {
public:
    static inline Ref<HubScreen> main;
    HubScreen();

    Ref<MenuScreen> mainScreen;
    Ref<ScreenInputs> screenInputs;
    Ref<Camera> cam;
    double horizontalRotationSpeed = -2;  // degrees a second

    void AddMenu(RectTransform& canvas);

    void OnStart() override;
    void OnFrame() override;

private:
    static void Exit();
    Task<> LookWhoFlies();
    Ref<UIButton> resume;
};
