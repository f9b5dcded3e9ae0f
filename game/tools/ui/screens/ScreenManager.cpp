/*
 * Keeps the open screens as a stack with currentScreen on top. Closing takes screens off and sends
 * the uncovered one through OpenScreen again, so that its events and its pause setting apply as on
 * the first opening. Each frame destroyed screens are forgotten first, then pointers and focus
 * input are read.
 */
#include "game/tools/ui/screens/ScreenManager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Scene.h"
#include "game/tools/ui/input/TouchInput.h"
#include "game/tools/ui/screens/Focus.h"
#include "game/tools/ui/screens/PauseManager.h"

COMPONENT(ScreenManager)

void ScreenManager::Initialize(MenuScreen& baseScreen) {
    screenStack.clear();
    OpenScreen(baseScreen);
}

void ScreenManager::OpenScreen(MenuScreen& screen) {
    screenStack.push_back(screen);
    if (currentScreen) currentScreen->SetClosed();
    currentScreen = screen;
    screen.SetOpen();
    // Asks currentScreen and not the parameter: a listener of onOpen may have opened another
    // screen, whose setting then counts.
    if (currentScreen) PauseManager::SetPaused(currentScreen->pauseWhileOpen);
}

void ScreenManager::CloseCurrent() {
    RequireOpenScreen();
    screenStack.pop_back();
    MenuScreen& uncovered = *screenStack.back();
    // Comes off too, since OpenScreen pushes it again: A, B, C becomes A, then A, B.
    screenStack.pop_back();
    OpenScreen(uncovered);
}

void ScreenManager::CloseStack() {
    RequireOpenScreen();
    MenuScreen& base = *screenStack.front();
    screenStack.clear();
    OpenScreen(base);
}

void ScreenManager::RequireOpenScreen() const {
    if (screenStack.size() < 2) throw std::logic_error("only the base screen is open");
}

bool ScreenManager::StackContains(const MenuScreen& screen) const {
    return std::find(screenStack.begin(), screenStack.end(), &screen) != screenStack.end();
}

bool ScreenManager::AreKeysCaptured() { return main && main->currentScreen && main->currentScreen->capturesKeys; }

void ScreenManager::OnFrame() {
    // With several managers alive, only one may read the input of a frame.
    if (main != this) return;
    ForgetDestroyed();
    TouchInput::GetInputs();
    Focus::ReadInput();
}

// What was under a destroyed screen shows again.
void ScreenManager::ForgetDestroyed() {
    std::erase(screenStack, nullptr);
    // An empty currentScreen over a filled stack means that the top one was destroyed.
    if (currentScreen || screenStack.empty()) return;
    MenuScreen& uncovered = *screenStack.back();
    screenStack.pop_back();
    OpenScreen(uncovered);
}

void ScreenManager::OnDestroyed() {
    if (currentScreen) currentScreen->SetClosed();
    if (main != this) return;
    main = nullptr;
    for (ScreenManager* other : Scenes::FindAll<ScreenManager>())
        if (other != this) main = other;
}
