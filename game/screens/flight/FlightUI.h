// The flight HUD: what the player sees and presses in flight. It builds the panels on its screen, hands each of them
// the player they show, and lets them read their keys and buttons while no menu is open above.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"

class ControlModeSelector;
class FlightKeyInputs;
class FlightPanel;
class GamePauseMenu;
class Player;
class StabilizationMenu;
class StageButton;
class StageList;

class FlightUI : public Component {
public:
    static inline Ref<FlightUI> main;  // of the flight; sits on the base screen of the scene

    Ref<GamePauseMenu> gamePauseMenu;
    Ref<FlightKeyInputs> keyInputs;
    Ref<StageButton> stageDrawer;
    Ref<StageList> stageList;
    Ref<StabilizationMenu> sasMenu;
    Ref<ControlModeSelector> controlModeDrawer;

    // The flight scene calls these.
    void SetTarget(Player* player);  // or none
    void ProcessInputs();            // every frame, while no menu is open above the controls
    void RunUpdate();                // every frame, after the world has moved
    void OpenPauseMenuOnBackButton();
    void ResetCountdown();
    void ToggleStageEditor();
    void CloseSmallMenus();  // who taps beside everything wants none of them
    void UpdateLayout();     // another player, or another control mode

    std::string problem;  // why it isn't whole; empty: it is

    void OnCreated() override;

private:
    void Build();
    void SetEnabled(bool hasControl);

    std::vector<Ref<FlightPanel>> panels;  // in the order in which they hear of everything
    Ref<Player> target;
};
