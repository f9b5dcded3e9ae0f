// A shell round the cargo. The player shapes it in the building bay; in flight it opens, and each of its segments flies
// on as a rocket of its own while the base stays with the cargo.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/shapes/ShapeAnchor.h"
#include "game/ships/parts/shapes/fairing/FairingProfile.h"
#include "game/tools/audio/AudioClip.h"

class ProfileDragModule;

class FairingModule final : public Component,
                            public I_ShapeAnchors,
                            public IInitializePartModule,
                            public I_HasPart,
                            public I_HasRocket,
                            public I_AttachedPartsChanged,
                            public I_PartVariables,
                            public I_PartMenuDrawer {
public:
    // From the template
    float baseMass = 0;
    Vector3 baseCenterOfMass{0};
    float baseRadius = 1, baseHeight = 0.25f;
    Ref<SceneObject> baseModel;  // the ring it stands on
    AudioClip deploy_SFX;

    // Shape
    FairingProfile profile;
    int segmentCount = 2;
    void AddPoint(float width, float height);
    void UpdateMeshesAndMass();
    void UpdateMeshes(bool showBaseModel);  // the base matters for a piece that came off

    // A look inside: the second segment steps aside.
    bool ShowsInterior() const;
    void SetInterior(bool shown);

    // Opening
    static constexpr int Whole = -1, Opened = -2;  // else the number of the segment that this piece is
    int splitState = Whole;
    bool CanDeploy() const { return splitState == Whole; }
    void Split(PartEventHolder&);

    // Handles and menu in the building bay. Side 1 is that of the handles, -1 the other one, as the player sees it.
    std::vector<ShapeAnchor> GetShapeAnchors() override;
    Double3 GetOutwardDirection() const;
    Double3 GetOutwardPosition(int side, float minWidth) const;

    void Initialize() override;
    int InitializePriority() const override { return -1; }
    void AttachedPartsChanged() override;
    SavedValues Saved() override;
    void SetValues(const Texts& texts) override;
    int MenuPriority() const override { return 0; }
    void Draw(PartMenu& menu) override;

    FIELDS(FairingModule, baseMass, baseCenterOfMass, baseRadius, baseHeight, baseModel, deploy_SFX)
    OPERATIONS(FairingModule, Split)

private:
    // A piece of the shell: walls and rims; beside them the cut faces, which stay when it steps aside.
    struct Segment {
        Ref<SceneObject> shell, edges;
        double mass = 0;
        Double3 moment;  // mass times place, in the part's frame
    };
    void MakeSegments();
    void BuildSegment(Segment& segment, int number);
    void BuildCollider(SceneObject& shell, float startAngle, float endAngle) const;
    void UpdateMass();
    float SplitForce(float percent) const;  // of all segments together
    Part& DetachSegment(int number);
    Double3 HandlePosition() const;

    Ref<SceneObject> segmentHolder;
    std::vector<Segment> segments;
    Ref<ProfileDragModule> profileDrag;
};

// How hard the segments of a fairing are thrown apart. Saved beside it.
class FairingForce final : public Component, public I_PartVariables {
public:
    float detachForcePercent = 1;

    SavedValues Saved() override;
    FIELDS(FairingForce, detachForcePercent)
};
