/*
 * Keeps the stage editor in step with the flown rocket. SetTarget gives the editor the rocket's
 * staging data, or null for anyone who isn't a rocket. RunUpdate then flattens the stages into a
 * list, compares it with the one last drawn, and redraws on a difference.
 */
#include "game/flight/controls/StageList.h"

#include "game/flight/HudPlaces.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketStaging.h"
#include "game/settings/Platform.h"
#include "game/staging/StageEditor.h"

COMPONENT(StageList)

namespace {
// Every part in its place; none between two stages
std::vector<const Part*> InOrder(const StagingData& data) {
    std::vector<const Part*> parts;
    for (const auto& stage : data.stages) {
        for (const auto& group : stage->groups) parts.insert(parts.end(), group->parts.begin(), group->parts.end());
        // The null makes a part's move between stages visible even if the order stays: A, B | C
        // gives A, B, null, C, null, while A | B, C gives A, null, B, C, null.
        parts.push_back(nullptr);
    }
    return parts;
}
}

StageList& StageList::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Stage List";
    StageList& list = area.object().Add<StageList>();
    list.editor =
        StageEditor::AddTo(area, Platform::IsPC() ? StageEditor::Room{Corner::bottomLeft, {20, 232}, 204, 128}
                                                  : StageEditor::Room{Corner::bottomLeft, {128, 20}, 152, 300});
    return list;
}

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

void StageList::SetShown(bool on) {
    object().SetActive(on);
    editor->SetActive(on);
    if (!on) ClearSelection();
}

void StageList::SetTarget(Player* next) {
    player = next;
    const auto* rocket = dynamic_cast<const Rocket*>(next);
    editor->SetTarget(rocket ? &rocket->staging->data : nullptr);
}

void StageList::RunUpdate() {
    const auto* rocket = dynamic_cast<const Rocket*>(player.get());
    // The rocket may have gone since SetTarget, and the editor was given a pointer to data inside
    // its staging.
    if (!rocket) editor->SetTarget(nullptr);
    auto now = rocket ? InOrder(rocket->staging->data) : std::vector<const Part*>();
    // Compares pointers and their order, so a change within a part doesn't cause a redraw.
    if (now == drawn) return;
    drawn = std::move(now);
    editor->DrawIfActive();
}

void StageList::ClearSelection() { editor->ClearSelection(); }
