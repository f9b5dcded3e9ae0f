// Shows and changes what the controls do: fly, dock, steer an aircraft or a rover. On phones a key opens the choice; on
// desktops one key changes to docking and back. The mode lives in the player's inputs.
#pragma once

#include <array>

#include "engine/scene/Event.h"
#include "game/screens/flight/FlightPanel.h"
#include "game/ships/players/PlayerInputs.h"
#include "game/tools/ui/screens/PopupManager.h"

class RectTransform;
class RocketControlsUI;
class UIButton;

class ControlModeSelector : public FlightPanel, public IPopup {
public:
    static ControlModeSelector& AddTo(RectTransform& hud, RocketControlsUI& controls);

    void SetTarget(Player* player) override;
    void SetEnabled(bool hasControl) override;

    void SelectMode(Control_Mode mode);
    void TogglePopup();
    void ToggleDocking();
    void ClosePopup();  // without a choice
    void Close() override { ClosePopup(); }
    bool IsOpen() const override;
    Event<Control_Mode> OnControlModeChanged;

    // Beside its own key there is room for others, which stay in every mode.
    Ref<UIButton> rcsKey;        // phones
    Ref<RectTransform> percent;  // desktops

private:
    void BuildKeys(RectTransform& area);
    void BuildPopup(RectTransform& area);
    void BuildToggle(RectTransform& area);
    void ShowOpenButton(Control_Mode mode);
    void ShowOutlines(Control_Mode mode);

    struct Choice {
        Control_Mode mode;
        Ref<UIButton> button;
    };
    std::array<Choice, 4> choices;
    Ref<UIButton> openModeSelectorButton, toggleDockingModeButton_PC;
    Ref<SceneObject> modeSelectorHolder;
    Ref<RocketControlsUI> controls;
    Ref<PlayerInputs> targetInputs;
};
