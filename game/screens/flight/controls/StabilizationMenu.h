// What the rocket's attitude control holds: nothing, its rotation at rest, or a direction. The choice lives in the
// player's inputs; this menu shows it and offers what makes sense now.
//
// StabilizationPanel.cpp builds it: on phones a status key with a popup, and keys for the directions that are needed
// most; on desktops all modes at once.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/screens/flight/FlightPanel.h"
#include "game/ships/players/PlayerInputs.h"
#include "game/tools/ui/screens/PopupManager.h"

class ISelectable;
class KeyGroup;
class Player;
class RectTransform;
class TranslationText;
class UIButton;

struct StabilizationModeButton {
    StabilizationMode mode;
    const char* icon;
    TranslationText (*title)();
    Ref<UIButton> button;
};

class StabilizationMenu : public FlightPanel, public IPopup {
public:
    static inline Ref<StabilizationMenu> main;  // of the flight
    static StabilizationMenu& AddTo(RectTransform& hud);

    bool IsFor(const Player* player) const override;  // not where thrusters or wheels steer
    void SetTarget(Player* player) override;
    void SetSAS_Mode(StabilizationMode mode, bool showMsg);
    void SetMenuOpen(bool open);
    void Close() override { SetMenuOpen(false); }
    bool IsOpen() const override;
    void LetGoOfDirection();  // docking holds its own direction

    void OnLateFrame() override;  // what can be chosen changes all the time

private:
    using Mode = StabilizationMode;

    // The look
    void BuildKeys(RectTransform& hud);
    void BuildPopup(RectTransform& hud);
    void BuildGrid(RectTransform& hud);
    void AddModes(RectTransform& panel, Vector2 keySize, bool withTitles);
    void ShowStatus();

    void BindModeButton(UIButton& button, Mode mode, bool toggle);
    void OnModeButtonClicked(Mode mode, bool toggle);
    void OnModeButtonDisabled(Mode mode);
    void OnTargetRelativeDisabled();
    void ToggleTargetRelative();
    void SetTargetRelative(bool on);

    std::string NameOf(Mode mode) const;
    Mode CurrentMode() const;
    bool HasControl() const;
    bool IsMoving() const;  // else there is no direction to hold
    bool HasManeuver() const;
    bool HasTarget() const;
    bool IsAvailable(Mode mode) const;

    Ref<Player> player;
    std::vector<StabilizationModeButton> elements;   // every mode
    std::vector<StabilizationModeButton> quickKeys;  // on phones, beside the popup
    Ref<UIButton> openPopupButton, targetRelativeButton;
    Ref<RectTransform> popupWindow;
    Ref<KeyGroup> maneuverKeys, targetKeys;
    bool hadTarget = false;
};
