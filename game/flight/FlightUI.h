// The flight HUD: what the player sees and presses in flight. It builds the panels on its screen, hands each of them
// the player they show, and lets them read their keys and buttons while no menu is open above.
#pragma once

#include "engine/scene/ComponentType.h"

class FlightKeyInputs;
class GamePauseMenu;
class Player;
class RocketControlsUI;
class StabilizationMenu;
class StageButton;
class ThrottleDrawer;

class FlightUI : public Component {
public:
    static inline Ref<FlightUI> main;  // of the flight; sits on the base screen of the scene

    Ref<GamePauseMenu> gamePauseMenu;
    Ref<FlightKeyInputs> keyInputs;
    Ref<ThrottleDrawer> throttleDrawer;
    Ref<StageButton> stageDrawer;
    Ref<StabilizationMenu> sasMenu;
    Ref<RocketControlsUI> arrowkeysDrawer;

    // The flight scene calls these.
    void SetTarget(Player* player);  // or none
    void ProcessInputs();            // every frame, while no menu is open above the controls
    void RunUpdate() {}              // every frame, after the world has moved: the place of fuel bars and navball
    void OpenPauseMenuOnBackButton();
    void ResetCountdown();

    void OnCreated() override;

private:
    void SetEnabled(bool hasControl);
    void UpdateLayout();

    Ref<Player> target;
};
