/*
 * Keeps the chosen part, its outline and its menu in step, all through Toggle. Letting go is a
 * Toggle with no part, and UpdateOwnership does so once the part is no longer the player's to use.
 * While an intercept is set, Toggle only passes the choice on.
 */
#include "game/ships/parts/menu/PartSelection.h"

#include "engine/canvas/RectTransform.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/AirlockModule.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/scene/SceneState.h"

COMPONENT(PartSelection)

PartSelection& PartSelection::AddTo(RectTransform& hud) {
    PartSelection& made = hud.object().Add<PartSelection>();
    made.partMenu = PartMenu::AddTo(hud, PartMenu::World);
    PopupManager::Register(made);
    main = made;
    return made;
}

void PartSelection::Toggle(Part* part, bool controllingAstronaut) {
    if (interceptSetSelectedPart) return interceptSetSelectedPart(part);
    Part* before = selectedPart.get();
    if (before) before->SetSelection(false);
    // The same part again counts as none: with A chosen, Toggle(A) clears it and closes the menu,
    // while Toggle(B) moves on to B.
    selectedPart = part == before ? nullptr : part;
    if (!selectedPart) return partMenu->Close();
    selectedPart->SetSelection(true);
    partMenu->Open({selectedPart.get()}, controllingAstronaut);
}

void PartSelection::Close() {
    partMenu->Close();
    LetGo();
}

bool PartSelection::IsOpen() const { return partMenu->IsOpen(); }

void PartSelection::LetGo() {
    if (main) main->Toggle(nullptr, false);
}

void PartSelection::UpdateOwnership() {
    if (!main || !main->selectedPart) return;
    const Part& part = *main->selectedPart;
    const Rocket* rocket = part.object().GetAbove<Rocket>(true);
    // The part must still exist on a rocket, and that rocket must be the player's, unless someone
    // outside could board the part.
    if (part.destroyed || !rocket || !(rocket->IsPlayer() || CanBoard(part))) LetGo();
}

bool PartSelection::CanBoard(const Part& part) {
    return SceneState::IsPlayerOnEva() && (part.object().Get<CrewModule>() || part.object().Get<AirlockModule>());
}
