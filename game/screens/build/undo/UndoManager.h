// What the player did in the building bay, so that it can be taken back and done again, a step at a time.
// Whoever changes something opens a step, then records into it. Outside the bay nothing is kept.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/screens/build/undo/BayRecord.h"
#include "game/screens/build/undo/UndoActions.h"

class UndoManager : public Component {
public:
    static inline Ref<UndoManager> main;  // of the bay
    UndoManager();
    ~UndoManager() override;

    using Modules = std::vector<Component*>;

    // A change of part settings, at once. Outside the building bay it only happens.
    static void RecordPartChange(const Modules& modules, const std::function<void()>& change);
    // One that goes on for a while, like a pull at a slider: at its start, and after each change
    static void RecordPartChange_Start(const Modules& modules);
    static void RecordPartChange_AfterStep(const Modules& modules);

    // Steps
    static void CreateNewStep(const std::string& name);
    static void RecordAction(UndoAction action);
    static void RecordAddBranch(BuildNode& node, bool add);  // after it came, or before it goes
    static void RecordMove(BuildNode& node, const Double3& offset);
    static void RecordRotate(BuildNode& node, const Double3& pivot, const Double3& axis, double degrees);

    // Neither does anything while a part or a handle is held.
    void UndoLastStep();
    void RedoStep();
    void RevokeLastStep();  // undone for good
    static void Clear();
    bool CanUndo() const { return currentStepIndex >= 0; }
    bool CanRedo() const { return currentStepIndex + 1 < int(steps.size()); }

private:
    struct Step {
        std::string stepName;
        BayRecord before, after;  // `after` is taken when the step is undone
        std::vector<UndoAction> actions;
    };
    static constexpr int mostSteps = 30;

    static bool IsStepOpen();  // the player is in the middle of a change
    void OpenStep(const std::string& name);
    void DropEmptyStep();
    void Replay(const Step& step, bool undo);
    template <class Action> Action* Find(const BuildNode& node);  // in the open step

    std::vector<Step> steps;
    int currentStepIndex = -1;  // the last one that is done; those after it can be done again
    bool midUndo = false;
};
