// Walls in the engine that stands in it: from its own ring up to the stage above. It measures its neighbours in the
// building bay and keeps what it found. Heights from the part's origin, radii from its axis.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class Magnet;
class Part;
class ProfileDragModule;
class SegmentAnchor;

class InterstageModule final : public Component,
                               public I_PartVariables,
                               public IInitializePartModule,
                               public I_HasPart,
                               public I_AttachedPartsChanged {
public:
    // From the template
    Ref<ProfileDragModule> drag;
    float baseWidth = 1, baseHeight = 0.5f;  // of the ring, where the wall begins
    int horizontalTiles = 2;

    // The wall. Without a size there is none.
    struct Size {
        float width = 0, height = 0;             // radius at its top; above the ring
        float fullWidthSegmentVerticalSize = 0;  // so much of it is straight, at its top
        bool operator==(const Size&) const = default;
    };
    const Size& size() const { return wall; }
    void SetSize(const Size& size);
    void ResetSize() { SetSize({}); }
    // A part above it, and the point of that part where the next one below hangs. No point: its surface
    struct Neighbour {
        const Part* part = nullptr;
        const Magnet* magnet = nullptr;
    };
    void Adapt(const Neighbour& above, const Neighbour& stage);  // stage: what carries the one above

    void Initialize() override { BuildMeshes(); }
    int InitializePriority() const override { return 7; }
    void AttachedPartsChanged() override;
    SavedValues Saved() override;

    static const FieldList& Fields();

private:
    Size SizeUpTo(const Neighbour& end) const;
    float HeightOf(const SegmentAnchor& anchor) const;  // above the ring
    bool FlaresOut(const SegmentAnchor* anchor, const Size& stage) const;
    bool TryAdaptToAnchor(const SegmentAnchor& anchor);
    void BuildMeshes();
    void BuildWalls();
    void BuildCollider();

    Size wall;
    Ref<SceneObject> shell;
};
