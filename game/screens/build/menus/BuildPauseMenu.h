// The menu of the building bay.
#pragma once

#include "engine/scene/ComponentType.h"

class MenuScreen;
class RectTransform;

class BuildPauseMenu : public Component {
public:
    static BuildPauseMenu& AddTo(RectTransform& canvas);
    void Open();

    static void SaveBlueprint();           // asks for its name
    static void LoadBlueprint();           // opens the list
    static void OpenClearBuildAreaMenu();  // asks first

private:
    Ref<MenuScreen> pauseMenu;
};
