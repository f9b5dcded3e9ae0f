// A wing that the player pulls into shape. Its template shows it with span and chord 1: what is drawn and what is solid
// is stretched from that.
#pragma once

#include "engine/physics/Hull.h"
#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/shapes/WingShape.h"

class ConvexCollider;
class Mesh;

class PlainWingModule final : public Component,
                              public WingShape,
                              public I_PartVariables,
                              public IInitializePartModule,
                              public I_ShapeAnchors {
public:
    void Initialize() override;
    std::vector<ShapeAnchor> GetShapeAnchors() override;
    SavedValues Saved() override;
    void SetValues(const Texts& texts) override;

    FIELDS(PlainWingModule, width, base_Forward, base_Backward, tip_Forward, tip_Backward, maxWidth, maxLengthBase,
           maxLengthTip)

private:
    void BuildMeshes();
    Vector3 Stretched(const Vector3& point) const;

    std::shared_ptr<const Mesh> templateMesh;
    struct Solid {
        Ref<ConvexCollider> collider;
        Hull templateHull;
    };
    std::vector<Solid> solids;
};
