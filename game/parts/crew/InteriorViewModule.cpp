/*
 * Switches a part between its outside and its inside look. Refresh does the work and takes its
 * state afresh from the shared InteriorView and the hatch's door, so it can be called in any
 * order. OnStart has it called when the view is switched and when the door starts or ends a
 * movement. The checkbox from Draw writes the same shared value, so a click comes back to Refresh.
 */
#include "game/parts/crew/InteriorViewModule.h"

#include "engine/scene/Layers.h"
#include "game/build/undo/UndoManager.h"
#include "game/core/scene/HierarchyUtility.h"
#include "game/core/scene/SceneState.h"
#include "game/flight/cameras/InteriorView.h"
#include "game/localisation/Loc.h"
#include "game/parts/crew/CrewModule.h"
#include "game/parts/crew/HatchModule.h"
#include "game/parts/mechanisms/ToggleModule.h"
#include "game/parts/menu/PartMenu.h"

DEFINE_FIELDS(InteriorViewModule, objectsThatSwitchLayers, objectsThatGetDisabled, exteriorHatch)
COMPONENT(InteriorViewModule)

void InteriorViewModule::OnStart() {
    InteriorView::interiorView.OnChange(this, &InteriorViewModule::Refresh);
    if (AnimationModule* door = exteriorHatch ? exteriorHatch->openCloseAnimator.get() : nullptr) {
        door->onAnimationStart.Add(this, &InteriorViewModule::Refresh);
        door->onAnimationComplete.Add(this, &InteriorViewModule::Refresh);
    }
}

bool InteriorViewModule::IsDoorClosed() const {
    // Both times must be near 0: a door at 0 that is sent to 1 counts as open at once, and a
    // closing one until it arrives. A part without a door counts as closed.
    const AnimationModule* door = exteriorHatch ? exteriorHatch->openCloseAnimator.get() : nullptr;
    return !door || (door->time <= 0.001f && door->targetTime <= 0.001f);
}

void InteriorViewModule::Refresh() {
    const bool isOn = InteriorView::interiorView;
    for (const auto& hull : objectsThatSwitchLayers)
        if (hull)
            HierarchyUtility::SetLayerRecursivelyExcept(*hull, isOn ? Layer::Interior : Layer::Default,
                                                        Layer::ColliderMesh);
    for (const auto& inside : objectsThatGetDisabled)
        if (inside) inside->SetActive(isOn || !IsDoorClosed());
}

void InteriorViewModule::Draw(PartMenu& menu) {
    // A part with a ToggleModule below it gets no row, nor does any part while CrewModule reports
    // the player outside.
    if (object().GetBelow<ToggleModule>(true) || CrewModule::IsPlayerOutside()) return;
    menu.DrawSpace(10);
    menu.DrawCheckbox({this},
                      {.label = Loc::Show_Interior(),
                       .get = [] { return InteriorView::interiorView.Value(); },
                       .set =
                           [](bool on) {
                               InteriorView::interiorView = on;
                               if (SceneState::IsBuildScene())
                                   UndoManager::RecordAction(OtherAction{on ? OtherActionType::EnableInteriorView
                                                                            : OtherActionType::DisableInteriorView});
                           },
                       .worksWithoutControl = true});
}
