// How the stabilization menu looks. A column for each axis, a row for each sense.
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/screens/flight/controls/StabilizationMenu.h"
#include "game/ships/rockets/NoControlMsg.h"
#include "game/tools/localisation/Loc.h"

namespace {
// The order here is the order on the panel, filled row by row with four to a row. The relative key
// is slipped in at place 3, so Prograde lands on 4 and Retrograde on 8, right below it. A new row
// in the middle would break these pairs.
const StabilizationModeButton modes[] = {
    {StabilizationMode::Stabilize, "stabilize", Loc::Direction_Auto, {}},
    {StabilizationMode::NoStabilization, "stabilize-off", Loc::Direction_None, {}},
    {StabilizationMode::Maneuver, "maneuver", Loc::Direction_Maneuver, {}},
    {StabilizationMode::Prograde, "prograde", Loc::Direction_Prograde, {}},
    {StabilizationMode::Normal, "normal", Loc::Direction_Normal, {}},
    {StabilizationMode::Radial, "radial-in", Loc::Direction_Radial_In, {}},
    {StabilizationMode::Target, "target", Loc::Direction_Target, {}},
    {StabilizationMode::Retrograde, "retrograde", Loc::Direction_Retrograde, {}},
    {StabilizationMode::AntiNormal, "anti-normal", Loc::Direction_Anti_Normal, {}},
    {StabilizationMode::AntiRadial, "radial-out", Loc::Direction_Radial_Out, {}},
    {StabilizationMode::AntiTarget, "anti-target", Loc::Direction_Anti_Target, {}},
};
constexpr int columns = 4, relativeKey = 3;  // which of the keys turns directions about the target
constexpr float padding = 6;
}

void StabilizationMenu::BuildKeys(RectTransform& hud) {
    const auto add = [&](KeyGroup& group, Mode mode, const char* icon) {
        UIButton& button = group.AddWithLamp(icon);
        // No title is needed, as these keys show an icon alone and NameOf looks names up in
        // elements.
        quickKeys.push_back({mode, icon, nullptr, button});
        BindModeButton(button, mode, true);
    };
    KeyGroup& status = KeyGroup::AddTo(hud, HudPlaces::stabilization);
    // With a fixed key height the panel shrinks to the status key when there is no maneuver.
    status.keyHeight = 100;
    add(status, Mode::Maneuver, "maneuver");
    openPopupButton = status.AddWithLamp("stabilize");
    // The popup is built after these keys, so popupWindow is still empty here; the handler reads
    // it at the click.
    openPopupButton->onClick.Add(this, [this] { SetMenuOpen(!popupWindow->object().activeSelf()); });
    NoControlMsg::AddTo({openPopupButton.get()});
    // Kept so that OnLateFrame can hide the maneuver key. The directions group below is not kept,
    // since its keys stay visible.
    maneuverKeys = status;

    KeyGroup& directions = KeyGroup::AddTo(hud, HudPlaces::directions);
    add(directions, Mode::Prograde, "prograde");
    add(directions, Mode::Retrograde, "retrograde");

    KeyGroup& targets = KeyGroup::AddTo(hud, HudPlaces::targets);
    add(targets, Mode::Target, "target");
    add(targets, Mode::AntiTarget, "anti-target");
    targetKeys = targets;
}

void StabilizationMenu::BuildPopup(RectTransform& hud) {
    const auto& [landscape, portrait] = HudPlaces::stabilizationPopup;
    popupWindow = Make::Panel(hud, landscape, portrait);
    AddModes(*popupWindow, {143, 120}, true);
}

void StabilizationMenu::BuildGrid(RectTransform& hud) {
    AddModes(Make::Panel(hud, HudPlaces::directionKeys.landscape), {102, 96}, false);
}

void StabilizationMenu::AddModes(RectTransform& panel, Vector2 keySize, bool withTitles) {
    const auto add = [&](int place, const char* icon, TranslationText (*title)()) -> UIButton& {
        UIButton& key = Make::LampKey(panel, icon, withTitles ? Caption(title) : "");
        // Place 6 is row 1, column 2. On the desktop grid, with keys of 102 by 96 and no gap, it
        // is pinned at 6 + 2 * 102 = 210 across and 6 + 96 = 102 down. With titles a gap of 2.5 is
        // added between keys.
        const int row = place / columns, column = place % columns;
        const Vector2 cell(column, row);
        key.object().name = icon;
        key.rect().Pin(Corner::topLeft, padding + cell * (keySize + Vector2(withTitles ? 2.5f : 0)), keySize);
        return key;
    };
    int place = 0;
    // Each element is copied, as the table is constant and the button belongs to this menu.
    for (StabilizationModeButton element : modes) {
        // The relative key uses up a place but stays out of elements: it is no mode, and
        // ShowStatus would otherwise treat it as one.
        if (place == relativeKey) targetRelativeButton = add(place++, "target-relative", Loc::Direction_Relative);
        element.button = add(place++, element.icon, element.title);
        BindModeButton(*element.button, element.mode, false);
        elements.push_back(element);
    }
}

// The status key shows the mode, unless that has a key of its own.
void StabilizationMenu::ShowStatus() {
    // Remains the icon when no player is set, since then nothing counts as chosen.
    const char* icon = "stabilize";
    for (auto& element : elements) {
        const bool isChosen = player && element.mode == CurrentMode();
        element.button->SetLamp(isChosen);
        element.button->SetOutline(isChosen);
        if (isChosen) icon = element.icon;
    }
    bool hasOwnKey = false;
    for (auto& key : quickKeys) {
        const bool isChosen = player && key.mode == CurrentMode();
        key.button->SetLamp(isChosen);
        hasOwnKey |= isChosen;
    }
    if (!openPopupButton) return;
    // With Normal chosen, which has no quick key, the status key lights up and shows its icon.
    // With Prograde chosen, the quick key is lit instead, and the status key goes dark and shows
    // the stabilize icon.
    openPopupButton->SetLamp(!hasOwnKey);
    openPopupButton->object().FindChild("Icon")->Get<ImageElement>()->sprite =
        Sprite::Icon(hasOwnKey ? "stabilize" : icon);
}
