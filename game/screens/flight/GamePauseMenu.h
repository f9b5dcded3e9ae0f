// The menu of a flight that stands still: the ways out of it, and back in time (WaysBack.cpp).
#pragma once

#include "engine/scene/ComponentType.h"

class MenuScreen;
class RectTransform;
class UIButton;

class GamePauseMenu : public Component {
public:
    static GamePauseMenu& AddTo(RectTransform& canvas, UIButton& pauseButton);
    void Open();

    // Ways back in time, also offered after a loss. They do nothing when there is no save to go back to; menus close
    // once the older flight opens.
    static bool CanRevertToLaunch();
    static void RevertToLaunch();  // these two ask first
    static void RevertToBuild();
    static bool CanRevert30S();
    static void Revert30S();
    static bool CanRevert3M();
    static void Revert3M();

private:
    static void OpenRetryMenu();

    Ref<MenuScreen> pauseMenu;
};
