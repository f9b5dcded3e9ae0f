#include "game/flight/controls/StageList.h"

#include "game/flight/HudPlaces.h"
#include "game/flight/readouts/MsgDrawer.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketStaging.h"
#include "game/staging/StageEditor.h"

COMPONENT(StageList)

namespace {
// Bars of fuel: below the keys at the top, on an upright screen above the throttle.
constexpr float barsFromTop = 258, barsFromFoot = 628;
}

StageList& StageList::AddTo(RectTransform& hud, SceneObject& stageButton, UIButton* openKey) {
    StageList& list = hud.object().AddChild("Stage List").Add<StageList>();
    list.hud = hud;
    list.stageButton = stageButton;
    const Place& place = (openKey ? HudPlaces::stage : HudPlaces::wideStage).landscape;
    const float above = openKey ? 0 : place.size.y + Look::gap;
    list.editor =
        StageEditor::AddTo(hud, {place.corner, place.distance + Vector2(0, above), place.size.x, barsFromTop});
    if (openKey) {
        list.openKey = *openKey;
        openKey->onClick.Add(&list, &StageList::Toggle);
        MsgDrawer::AddNoControlMsg({openKey});
    }
    return list;
}

void StageList::SetTarget(Player* player) {
    auto* rocket = dynamic_cast<Rocket*>(player);
    staging = rocket ? rocket->staging.get() : nullptr;
    editor->SetTarget(staging ? &staging->data : nullptr);
}

void StageList::SetEnabled(bool hasControl) {
    if (openKey) openKey->SetEnabled(hasControl);
}

void StageList::Toggle() {
    if (staging) staging->editStageMode = !staging->editStageMode;
}

void StageList::RunUpdate() {
    const bool isOpen = staging && (!openKey || staging->editStageMode);
    if (openKey && staging) stageButton->SetActive(!isOpen);
    const Vector2 room = hud->size();
    editor->room.spare = room.y > room.x ? room.y - barsFromFoot : barsFromTop;
    editor->SetActive(isOpen);
}

void StageList::ClearSelection() { editor->ClearSelection(); }
