/*
 * Keeps the control mode in the player's inputs in step with what the screen shows. SetTarget, the
 * popup and the desktop key all lead to SelectMode, which stores the mode, shows the matching
 * controls, updates keys and layout, and then tells the listeners. Phones get an opening key and a
 * popup of four choices, desktops a single docking key. The parts of the other platform stay
 * empty, so shared methods check for them.
 */
#include "game/screens/flight/controls/ControlModeSelector.h"

#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/screens/flight/controls/RocketControlsUI.h"
#include "game/screens/flight/controls/StabilizationMenu.h"
#include "game/screens/flight/controls/ThrottleDrawer.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/NoControlMsg.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(ControlModeSelector)

namespace {
// The key needs a child called Icon that has an image; neither is checked.
void SetIcon(UIButton& key, const char* icon) {
    key.object().FindChild("Icon")->Get<ImageElement>()->sprite = Sprite::Icon(icon);
}
}

ControlModeSelector& ControlModeSelector::AddTo(RectTransform& hud, RocketControlsUI& controls) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Control Mode";
    ControlModeSelector& made = area.object().Add<ControlModeSelector>();
    // Must be set before the first SelectMode, which uses it unchecked.
    made.controls = controls;
    if (Platform::IsPC()) made.BuildToggle(area);
    else made.BuildKeys(area), made.BuildPopup(area);
    PopupManager::Register(made);
    return made;
}

// The look

void ControlModeSelector::BuildKeys(RectTransform& area) {
    KeyGroup& keys = KeyGroup::AddTo(area, HudPlaces::rcs);
    rcsKey = keys.AddWithLamp("rcs");
    openModeSelectorButton = keys.Add("mode-direct");
    openModeSelectorButton->object().name = "Mode";
    openModeSelectorButton->onClick.Add(this, &ControlModeSelector::TogglePopup);
    NoControlMsg::AddTo({openModeSelectorButton.get()});
}

void ControlModeSelector::BuildPopup(RectTransform& area) {
    constexpr Vector2 keySize{143, 120};
    constexpr float padding = 6;
    RectTransform& popup = Make::Panel(area, HudPlaces::modePopup.landscape, HudPlaces::modePopup.portrait);
    modeSelectorHolder = popup.object();
    // In step with choices: the loop below runs over that array, so this table needs an entry for
    // each of its places.
    const struct {
        Control_Mode mode;
        const char* icon;
        Caption title;
    } modes[] = {{Control_Mode::Direct, "mode-direct", Loc::Mode_Direct},
                 {Control_Mode::Docking, "mode-docking", Loc::Mode_Docking},
                 {Control_Mode::Aircraft, "mode-aircraft", Loc::Mode_Aircraft},
                 {Control_Mode::Rover, "mode-rover", Loc::Rover}};
    for (std::size_t i = 0; i < choices.size(); ++i) {
        UIButton& key = Make::LampKey(popup, modes[i].icon, modes[i].title);
        key.object().name = modes[i].icon;
        // Each key starts 145.5 after the one before: at 6, 151.5, 297 and 442.5.
        key.rect().Pin(Corner::topLeft, {padding + float(i) * (keySize.x + 2.5f), padding}, keySize);
        // The mode is captured by value, because the table is gone once this method returns.
        key.onClick.Add(this, [this, mode = modes[i].mode] { SelectMode(mode); });
        NoControlMsg::AddTo({&key});
        choices[i] = {modes[i].mode, key};
    }
    modeSelectorHolder->SetActive(false);
}

void ControlModeSelector::BuildToggle(RectTransform& area) {
    RectTransform& panel = Make::Panel(area, HudPlaces::modes.landscape, HudPlaces::modes.portrait);
    UIButton& key = Make::LampKey(panel, "mode-docking");
    key.object().name = "mode-docking";
    key.rect().Pin(Corner::topLeft, {0, 0}, Vector2(Look::touch));
    key.onClick.Add(this, &ControlModeSelector::ToggleDocking);
    NoControlMsg::AddTo({&key});
    toggleDockingModeButton_PC = key;
    percent = Make::Area(panel);
    // The free area lies to the right of the docking key in landscape and at the bottom of the
    // panel in portrait.
    percent->object().Add<ScreenModePlace>([](ScreenModePlace& places) {
        places.landscape = {Corner::right, {0, 0}, {108, 96}};
        places.portrait = {Corner::bottom, {0, 4}, {96, 50}};
    });
}

void ControlModeSelector::ShowOpenButton(Control_Mode mode) {
    if (!openModeSelectorButton) return;
    SetIcon(*openModeSelectorButton, mode == Control_Mode::Docking    ? "mode-docking"
                                     : mode == Control_Mode::Aircraft ? "mode-aircraft"
                                                                      : "mode-direct");
}

// On desktops the choices hold no buttons, and only the lamp of the docking key changes.
void ControlModeSelector::ShowOutlines(Control_Mode mode) {
    for (const Choice& choice : choices)
        if (choice.button) {
            choice.button->SetOutline(choice.mode == mode);
            choice.button->SetLamp(choice.mode == mode);
        }
    if (toggleDockingModeButton_PC) toggleDockingModeButton_PC->SetLamp(mode == Control_Mode::Docking);
}

// The player

// Desktops know two modes: what begins as an aircraft, on a runway, flies like a rocket there.
void ControlModeSelector::SetTarget(Player* player) {
    targetInputs = IsFor(player) ? player->inputs.get() : nullptr;
    if (!targetInputs) return;
    const Control_Mode mode = targetInputs->control_Mode;
    // Goes through SelectMode even if the mode stays the same, so that the screen follows the new
    // player. On desktops this also writes Direct into the inputs of an aircraft or a rover.
    SelectMode(Platform::IsPC() && mode != Control_Mode::Docking ? Control_Mode::Direct : mode);
}

void ControlModeSelector::SetEnabled(bool hasControl) {
    for (UIButton* key : {openModeSelectorButton.get(), toggleDockingModeButton_PC.get()})
        if (key) key->SetEnabled(hasControl);
    for (const Choice& choice : choices)  // aircraft begin as such, on a runway
        if (choice.button) choice.button->SetEnabled(hasControl && choice.mode != Control_Mode::Aircraft);
}

// Choosing

void ControlModeSelector::SelectMode(Control_Mode mode) {
    // Any choice closes the popup. Without a target the mode is not stored, but the screen still
    // changes.
    if (modeSelectorHolder) modeSelectorHolder->SetActive(false);
    if (targetInputs) targetInputs->control_Mode = mode;
    controls->ShowModeHolders(mode);
    ShowOpenButton(mode);
    ShowOutlines(mode);
    // After the mode holders have changed, so that the layout is worked out from what is now
    // shown.
    if (FlightUI::main) FlightUI::main->UpdateLayout();
    if (mode == Control_Mode::Docking) {
        if (StabilizationMenu::main) StabilizationMenu::main->LetGoOfDirection();
        const Rocket* rocket = PlayerController::ActiveRocket();
        // The call toggles, so without the check a rocket with RCS already on would lose it.
        // Leaving docking does not turn RCS off again.
        if (Platform::IsMobile() && rocket && !rocket->throttle.RCSOn()) ThrottleDrawer::ToggleRCS();
    }
    // Last, so that listeners find the inputs and the screen already changed.
    OnControlModeChanged(mode);
}

// Open, the choice takes the place of the steering.
void ControlModeSelector::TogglePopup() {
    // For phones only, as the popup is used unchecked. Opening hides the steering by asking for
    // the mode None; closing selects the stored mode again, which brings the steering back.
    const bool open = !modeSelectorHolder->activeSelf();
    modeSelectorHolder->SetActive(open);
    if (!open && targetInputs) SelectMode(targetInputs->control_Mode);
    if (!open) return;
    if (StabilizationMenu::main) StabilizationMenu::main->SetMenuOpen(false);
    controls->ShowModeHolders(Control_Mode::None);
    ShowOpenButton(Control_Mode::Direct);
}

// Does nothing on desktops, where IsOpen is false for want of a popup.
void ControlModeSelector::ClosePopup() {
    if (IsOpen()) TogglePopup();
}

bool ControlModeSelector::IsOpen() const { return modeSelectorHolder && modeSelectorHolder->activeSelf(); }

void ControlModeSelector::ToggleDocking() {
    if (!targetInputs) return;
    // Leaving docking leads to Direct, whatever mode came before it.
    const bool isDocking = targetInputs->control_Mode == Control_Mode::Docking;
    SelectMode(isDocking ? Control_Mode::Direct : Control_Mode::Docking);
}
