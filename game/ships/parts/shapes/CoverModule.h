// Covers that a part can wear: each shows other pieces, and where it ends, what hangs on the part joins.
// The player changes it in the building bay: see game/screens/build/tools/Covers.h.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class CoverModule final : public Component, public I_PartVariables {
public:
    struct MoveMagnet {
        int magnetIndex = 0;
        Vector3 newPosition{0};
        float newRadius = std::numeric_limits<float>::quiet_NaN();  // interstages pass over such a point
        FIELDS(MoveMagnet, magnetIndex, newPosition, newRadius)
    };
    struct MoveTransform {
        Ref<SceneObject> transform;
        Vector3 newPosition{0};
        FIELDS(MoveTransform, transform, newPosition)
    };
    struct MoveInterstageTrigger {
        float radius = 0;
        Vector3 position{0};
        FIELDS(MoveInterstageTrigger, radius, position)
    };
    struct Mode {
        std::vector<Ref<SceneObject>> transformActivates;  // shown in this mode alone
        std::vector<MoveTransform> transformMoves;
        std::vector<MoveMagnet> magnetMoves;  // in every mode of the same points, in the same order
        std::vector<MoveInterstageTrigger> triggerMoves;
        FIELDS(Mode, transformActivates, transformMoves, magnetMoves, triggerMoves)
    };
    std::vector<Mode> modes;  // the first one is how the template looks
    int modeIndex = 0;

    const Mode& Shown() const { return modes[std::size_t(std::clamp(modeIndex, 0, int(modes.size()) - 1))]; }
    void Show(int mode);  // does nothing where there is no such mode

    SavedValues Saved() override;
    FIELDS(CoverModule, modes, modeIndex)
};
