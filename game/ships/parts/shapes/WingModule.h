// A wing made from the outlines of its sections. The player pulls it into shape and can set a winglet apart: a piece of
// its own behind the outer part of the span.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/shapes/WingShape.h"

struct MeshData;

class WingModule final : public Component,
                         public WingShape,
                         public I_PartVariables,
                         public IInitializePartModule,
                         public I_ShapeAnchors,
                         public I_PartMenu_Multiples<WingModule> {
public:
    bool hasWinglet = false;
    float wingletStartT = 0.75f;  // where it begins, as a share of the span

    // From the template: along the chord and across it, from the leading edge over the +z side and back.
    // The first one measures all of them.
    struct Shape {
        std::vector<Vector2> vertices;
        FIELDS(Shape, vertices)
    };
    Shape wingBase, wingCenter, wingTip, winglet;

    void Initialize() override { BuildMeshes(); }
    std::vector<ShapeAnchor> GetShapeAnchors() override;
    SavedValues Saved() override;
    void SetValues(const Texts& texts) override;
    int MenuPriority() const override { return -120; }
    void Draw(const std::vector<WingModule*>& wings, PartMenu& menu) override;

    FIELDS(WingModule, width, base_Forward, base_Backward, tip_Forward, tip_Backward, hasWinglet, wingletStartT,
           maxWidth, maxLengthBase, maxLengthTip, wingBase, wingCenter, wingTip, winglet)

private:
    struct Section {  // of the wing: where an outline lies, and how large
        Vector3 position{0};
        float scale = 1;
    };
    Section SectionAt(float share) const;
    void BuildMeshes();
    void BuildCollider();

    Ref<SceneObject> wingletObject, solid;
};
