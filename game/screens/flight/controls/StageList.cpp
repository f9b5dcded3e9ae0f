/*
 * Puts a StageEditor into the flight HUD and hands it the stages of the rocket that is flown.
 * Whether the list is open on phones isn't kept here but in the rocket's staging: Toggle flips the
 * flag there and IsOpenFor reads it, so each rocket keeps its own answer. SetTarget passes the
 * stages on, and RunUpdate takes them away again once there is no player.
 */
#include "game/screens/flight/controls/StageList.h"

#include "engine/input/Input.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/ships/staging/StageEditor.h"
#include "game/tools/core/Platform.h"

COMPONENT(StageList)

StageList& StageList::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Stage List";
    StageList& list = area.object().Add<StageList>();
    list.spare = Platform::IsPC() ? 294 : 300;
    list.editor =
        StageEditor::AddTo(area, Platform::IsPC() ? StageEditor::Room{Corner::bottomLeft, {20, 232}, 204, list.spare}
                                                  : StageEditor::Room{Corner::bottomLeft, {128, 20}, 152, list.spare});
    return list;
}

// The cast gives null for no player as well as for one that isn't a rocket, so both count as
// closed.
bool StageList::IsOpenFor(const Player* player) {
    const auto* rocket = dynamic_cast<const Rocket*>(player);
    if (!rocket) return false;
    if (Platform::IsPC()) return true;
    // The key that closes it goes with the throttle.
    const Control_Mode mode = rocket->inputs->control_Mode;
    return rocket->staging->editStageMode && (mode == Control_Mode::Direct || mode == Control_Mode::Aircraft);
}

void StageList::Toggle(Player* player) {
    if (const auto* rocket = dynamic_cast<const Rocket*>(player))
        rocket->staging->editStageMode = !rocket->staging->editStageMode;
}

// The editor is switched along with the list's own object. A selection doesn't outlive hiding.
void StageList::SetShown(bool on) {
    object().SetActive(on);
    editor->SetActive(on);
    if (!on) ClearSelection();
}

// The editor gets a pointer into the rocket's own staging, not a copy, which is why RunUpdate must
// clear it when the player is gone.
void StageList::SetTarget(Player* next) {
    player = next;
    const auto* rocket = dynamic_cast<const Rocket*>(next);
    editor->SetTarget(rocket ? &rocket->staging->data : nullptr);
}

// On phones held upright the fuel bars lie above it, on narrow ones the row of keys beside the navball.
void StageList::LeaveRoom() {
    // On a phone screen 800 wide and 1600 high the keys count, so 1600 - 416 - 300 = 884 stay free
    // above; at 900 wide the bars count and it is 672.
    constexpr float belowBars = 628, belowKeys = 416, besideKeys = 864;
    RectTransform& area = *object().Get<RectTransform>();
    const Vector2 screen = area.parent()->size();
    const float highest = screen.x < besideKeys ? belowKeys : belowBars;
    const float above = Screen::IsPortrait() && !Platform::IsPC() ? screen.y - highest - spare : 0;
    // The area is stretched over its parent, so its size delta is minus the margin set last time.
    // Comparing first avoids a new layout in each update.
    if (-area.sizeDelta().y != above) area.Fill(0, 0, 0, above);
}

void StageList::RunUpdate() {
    LeaveRoom();
    if (!player) editor->SetTarget(nullptr);
}

void StageList::ClearSelection() { editor->ClearSelection(); }
