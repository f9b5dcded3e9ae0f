// The open screens of a scene, one on top of the other; only the top one is shown.
// At the bottom lies the scene's own interface, which its controller puts there at the start.
#pragma once

#include <vector>

#include "game/tools/ui/screens/MenuScreen.h"

class ScreenManager : public Component {
public:
    static inline Ref<ScreenManager> main;  // of the scene that is played

    void Initialize(MenuScreen& baseScreen);
    void OpenScreen(MenuScreen& screen);
    void CloseCurrent();  // these two throw when only the base screen is left
    void CloseStack();

    Ref<MenuScreen> currentScreen;
    bool StackContains(const MenuScreen& screen) const;
    static bool AreKeysCaptured();  // see MenuScreen::capturesKeys
    int StackCount() const { return int(screenStack.size()); }

    static constexpr int callOrder = -100;  // whoever acts on input finds it read
    void OnCreated() override { main = this; }
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void RequireOpenScreen() const;
    void ForgetDestroyed();
    std::vector<Ref<MenuScreen>> screenStack;
};
