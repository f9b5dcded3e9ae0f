/*
 * Keeps the bay's history as a list of steps, each with its recorded actions and a record of the
 * bay from before them. A change opens a step, which drops whatever could still be redone, and
 * then records into the last step of the list. Undoing replays the actions backwards and restores
 * the earlier record; redoing replays them forwards and restores the later one. While a replay
 * runs, midUndo keeps the changes it causes from being recorded as new ones.
 */
#include "game/screens/build/undo/UndoManager.h"

#include <algorithm>
#include <ranges>

#include "engine/log/Log.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/menus/PartSideMenu.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/staging/StagingOps.h"

COMPONENT(UndoManager)

namespace {
// Of the parts that these modules sit on, each once
std::vector<BuildNode*> GetNodes(const UndoManager::Modules& modules) {
    // Several modules can sit on one part, so a node is added only if it is not in the list yet.
    // Modules without a part above them, or whose part has no branch in the builder, are skipped.
    std::vector<BuildNode*> nodes;
    for (const Component* module : modules) {
        const Part* part = module->object().GetAbove<Part>(true);
        BuildNode* node = part ? BuildManager::main->builder->TryGetBranch(*part) : nullptr;
        if (node && std::ranges::find(nodes, node) == nodes.end()) nodes.push_back(node);
    }
    return nodes;
}
}

UndoManager::UndoManager() {
    // Static, because StagingOps keeps a bare pointer to it. The lambdas capture nothing and go
    // through the static methods, so they don't hold on to one particular manager.
    static const StagingOps::Recorder stages{[](const char* stepName) {
        CreateNewStep(stepName);
        RecordAction(ReorderStages{});
    }};
    main = this;
    StagingOps::undo = &stages;
    PartMenu::beforeChange.Add(this, &UndoManager::RecordPartChange_Start);
    PartMenu::afterChange.Add(this, &UndoManager::RecordPartChange_AfterStep);
    // Replaying an OtherAction may flip this same switch, hence the check: otherwise the replay
    // would try to record itself.
    InteriorView::interiorView.OnChange(this, [this](bool on) {
        if (!midUndo)
            RecordAction(OtherAction{on ? OtherActionType::EnableInteriorView : OtherActionType::DisableInteriorView});
    });
}
UndoManager::~UndoManager() { StagingOps::undo = nullptr; }

// Steps

void UndoManager::CreateNewStep(const std::string& name) {
    if (main && !main->midUndo) main->OpenStep(name);
}

void UndoManager::OpenStep(const std::string& name) {
    // Steps that were undone are cut off first, since they no longer follow from what comes now.
    // With 5 steps and index 2, steps 3 and 4 go. At 30 steps the oldest makes room, so the index
    // has to be taken anew from the size.
    steps.resize(std::size_t(currentStepIndex + 1));
    DropEmptyStep();
    if (int(steps.size()) == mostSteps) steps.erase(steps.begin());
    steps.push_back({name, BayRecord::Take(), {}, {}});
    currentStepIndex = int(steps.size()) - 1;
}

// A handle that was grabbed and let go leaves no trace.
void UndoManager::DropEmptyStep() {
    if (steps.empty() || !steps.back().actions.empty()) return;
    steps.pop_back();
    // The index only moves if it pointed at the dropped step: with 5 steps and index 4 it becomes
    // 3, while an index of 2 stays.
    currentStepIndex = std::min(currentStepIndex, int(steps.size()) - 1);
}

// Adds to the last step and opens none itself, so without a step the action is lost silently.
void UndoManager::RecordAction(UndoAction action) {
    if (!main) return;
    if (main->midUndo) return Log::Error("Mid undo");
    if (!main->steps.empty()) main->steps.back().actions.push_back(std::move(action));
}

void UndoManager::Clear() {
    if (!main) return;
    main->steps.clear();
    main->currentStepIndex = -1;
}

bool UndoManager::IsStepOpen() {
    return BuildManager::main->builder->IsHoldingPart(true) || BuildManager::main->IsHoldingHandle();
}

void UndoManager::UndoLastStep() {
    if (IsStepOpen()) return;
    // An empty step at the end would otherwise use up this undo without any visible change.
    DropEmptyStep();
    if (!CanUndo()) return;
    Step& step = steps[std::size_t(currentStepIndex)];
    // Taken before the replay, while the bay still shows the result of the step. Redo depends on
    // it, and can only reach steps that have come through here.
    step.after = BayRecord::Take();
    Replay(step, true);
    --currentStepIndex;
}

void UndoManager::RedoStep() {
    if (!CanRedo() || IsStepOpen()) return;
    Replay(steps[std::size_t(++currentStepIndex)], false);
}

void UndoManager::RevokeLastStep() {
    UndoLastStep();
    steps.resize(std::size_t(currentStepIndex + 1));
}

// Settings that are open go on with the parts that stand in for the old ones.
void UndoManager::Replay(const Step& step, bool undo) {
    // The open menu is read before the replay replaces parts, and opened again after it.
    const SideMenuState open = PartSideMenu::main->CurrentState();
    midUndo = true;
    // The order matters: the bay record is lifted before any action applies, and restored only
    // once all of them have, when the branches it was taken with stand again.
    BayRecord::Lift();
    if (undo)
        for (const UndoAction& action : step.actions | std::views::reverse)
            std::visit([](const auto& one) { one.Apply(true); }, action);
    else
        for (const UndoAction& action : step.actions) std::visit([](const auto& one) { one.Apply(false); }, action);
    (undo ? step.before : step.after).Restore();
    midUndo = false;
    BuildManager::main->builder->ShowSelectionAnew();
    BuildManager::main->warnings->UpdateWarnings(BuildManager::main->builder->build_Holder.nodes());
    if (open == SideMenuState::PartMenu || open == SideMenuState::CrewMenu)
        PartSideMenu::main->SetSubMenu(open, -1, false);
}

// What is recorded

template <class Action> Action* UndoManager::Find(const BuildNode& node) {
    // Paths are resolved against the bay as it is now, and compared by node, so a record is found
    // by the part it leads to and not by how its path was written.
    if (steps.empty()) return nullptr;
    for (UndoAction& action : steps.back().actions)
        if (Action* one = std::get_if<Action>(&action); one && one->path.Resolve() == &node) return one;
    return nullptr;
}

void UndoManager::RecordAddBranch(BuildNode& node, bool add) {
    RecordAction(AddBranch{PartPath::Of(node), SavedNode::CreateFromNode(node), add});
}

void UndoManager::RecordMove(BuildNode& node, const Double3& offset) {
    // A drag reports many small offsets; they add up in one action per node and step. Offsets of 1
    // and then 2 along an axis are undone as one move of 3.
    if (MoveBranch* known = main ? main->Find<MoveBranch>(node) : nullptr) known->totalOffset += offset;
    else RecordAction(MoveBranch{PartPath::Of(node), offset});
}

void UndoManager::RecordRotate(BuildNode& node, const Double3& pivot, const Double3& axis, double degrees) {
    // Only the angle adds up. Pivot and axis stay those of the first call, so all turns of a node
    // within one step must share them.
    if (RotateBranch* known = main ? main->Find<RotateBranch>(node) : nullptr) known->rotation += degrees;
    else RecordAction(RotateBranch{PartPath::Of(node), pivot, axis, degrees});
}

void UndoManager::RecordPartChange(const Modules& modules, const std::function<void()>& change) {
    RecordPartChange_Start(modules);
    change();
    RecordPartChange_AfterStep(modules);
}

void UndoManager::RecordPartChange_Start(const Modules& modules) {
    if (!main) return;
    CreateNewStep("Stat change");
    for (BuildNode* node : GetNodes(modules)) RecordAction(ChangePart{PartPath::Of(*node), PartSave(*node->part), {}});
}

void UndoManager::RecordPartChange_AfterStep(const Modules& modules) {
    if (!main) return;
    for (const BuildNode* node : GetNodes(modules)) {
        // Each call overwrites newState while oldState stays as it was at the start, so a whole
        // pull at a slider becomes a single change.
        if (ChangePart* known = main->Find<ChangePart>(*node)) known->newState = PartSave(*node->part);
        else Log::Error("No previous change found");
    }
}
