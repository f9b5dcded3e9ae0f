// What an undo step is made of. Nodes stand in it by their path: steps are taken back in order, so it leads to the
// same place again.
#pragma once

#include <variant>

#include "game/screens/build/tree/PartPath.h"
#include "game/screens/build/undo/SavedNode.h"
#include "game/tools/paint/ColorExtended.h"

// A branch came or went.
struct AddBranch {
    PartPath path;
    SavedNode savedNode;
    bool add;
    void Apply(bool undo) const;
};

// A part was set up differently, and is rebuilt from one record or the other.
struct ChangePart {
    PartPath path;
    PartSave oldState;
    std::optional<PartSave> newState;  // none yet: the change goes on
    void Apply(bool undo) const;
};

struct MoveBranch {
    PartPath path;
    Double3 totalOffset;
    void Apply(bool undo) const;
};

struct RotateBranch {
    PartPath path;
    Double3 pivot, axis;
    double rotation;  // degrees
    void Apply(bool undo) const;
};

struct CoverToggle {
    PartPath path;
    int modeIndex_Old, modeIndex_New;
    void Apply(bool undo) const;
};

// One of the player's own colours was mixed anew.
struct EditColor {
    ColorExtended oldColor, newColor;
    void Apply(bool undo) const;
};

// A switch of the screen
enum class OtherActionType { OpenStaging, CloseStaging, EnableInteriorView, DisableInteriorView };
struct OtherAction {
    OtherActionType type;
    void Apply(bool undo) const;
};

// The player sorted the stages: every step brings back all of them.
struct ReorderStages {
    void Apply(bool) const {}
};

using UndoAction =
    std::variant<AddBranch, ChangePart, MoveBranch, RotateBranch, CoverToggle, EditColor, OtherAction, ReorderStages>;
