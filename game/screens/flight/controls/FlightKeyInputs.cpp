/*
 * Turns key presses into actions of the flight. OnStart binds the keys of keyboard and gamepad to
 * the same inputs, so either can trigger an action. ProcessInputs first updates all the inputs and
 * then acts on those that went down. The stage button must have been set by then, as it is used
 * unchecked.
 */
#include "game/screens/flight/controls/FlightKeyInputs.h"

#include "game/screens/flight/controls/PlayerSwitching.h"
#include "game/screens/flight/controls/StageButton.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/PlayerInputs.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/input/InputSources.h"

COMPONENT(FlightKeyInputs)

void FlightKeyInputs::OnStart() {
    BindKeys(Settings::keyboardBindings());
    BindKeys(Settings::controllerBindings());
    const KeybindingSettings& keyboard = Settings::keyboardBindings();  // gamepads have none for these
    InputSources::BindKeysToButtons({{&keyboard.saveLoad[0], &saveKey}, {&keyboard.saveLoad[1], &loadKey}});
}

void FlightKeyInputs::BindKeys(const KeybindingSettings& bindings) {
    // The order within a pair matters: the first time warp key slows down and the second speeds
    // up, while the first switch key goes to the next player.
    InputSources::BindKeysToButtons({{&bindings.activateStage, &stageKey},
                                     {&bindings.toggleMap, &mapKey},
                                     {&bindings.timewarp[0], &slowerKey},
                                     {&bindings.timewarp[1], &fasterKey},
                                     {&bindings.switchRocket[0], &nextPlayerKey},
                                     {&bindings.switchRocket[1], &previousPlayerKey}});
}

void FlightKeyInputs::ProcessInputs() {
    for (KeyInput* key :
         {&stageKey, &mapKey, &slowerKey, &fasterKey, &nextPlayerKey, &previousPlayerKey, &saveKey, &loadKey})
        key->UpdateValue();
    // Taken before the switching keys act, so a stage press is judged by the player flown when the
    // frame began.
    const Player* flown = PlayerController::ActivePlayer();
    const bool isMatching = flown && flown->inputs && flown->inputs->IsMatchingVelocity();
    // While the player is matching velocity, a press of the stage key is dropped, not kept for
    // later.
    if (stageKey.down && !isMatching) stageButton->TryTriggerStage();
    if (mapKey.down && MapModeSwitcher::main) MapModeSwitcher::main->ToggleMapMode();
    if (slowerKey.down) TimewarpManager::main->DecelerateTime();
    if (fasterKey.down) TimewarpManager::main->AccelerateTime();
    if (saveKey.down) QuicksaveList::AskForName();
    if (loadKey.down) SaveLoadMenu::main->OpenToLoadNewest();
    if (nextPlayerKey.down) PlayerSwitching::ToNext();
    if (previousPlayerKey.down) PlayerSwitching::ToPrevious();
}
