// Everything that changes stages.
#pragma once

#include <functional>
#include <optional>

#include "game/ships/staging/StagingData.h"

class StagingOps {
public:
    static Stage& InsertStage(StagingData& data, int index);
    static void RemoveStage(StagingData& data, int index);
    static void AddPartGroup(StagingData& data, Stage& stage, Part* parent, std::vector<Part*> parts, int index = -1);
    // Drops groups and stages that become empty. The part still knows the group it left.
    static void RemovePart(StagingData& data, Part& part, bool removeMoveData);

    // Indices count in the list after the moved one was taken out.
    static void ReorderStage(StagingData& data, int fromIndex, int toIndex, bool recordUndo);
    static void ReorderPartGroup(StagingData& data, int fromStage, int toStage, int fromIndex, int toIndex,
                                 bool recordUndo);
    static void ResetMoveData(StagingData& data, const StageGroup& group);  // marks it as moved by hand
    static void RecalculateMoveData(StagingData& data);
    static void RecalculateEmptyStages(StagingData& data);

    static std::optional<int> TryGetStageIndex(const StagingData& data, Part& part);

    // The building bay opens an undo step here: what the player does to the stages by hand can be taken back.
    struct Recorder {
        std::function<void(const char* stepName)> beforeChange;
    };
    static inline const Recorder* undo = nullptr;

private:
    static void EraseStage(StagingData& data, int index);
    static int IndexOf(const StagingData& data, const Stage* stage);
};
