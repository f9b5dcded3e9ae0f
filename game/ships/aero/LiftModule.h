// What a wing is to the air: how large, where it carries and which way. Nothing flies by it yet.
// Metres in the module's own frame.
#pragma once

#include "engine/fields/Names.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

enum class LiftAreaSourceType { Transform, PolygonMeshGenerator, Custom };
NAMED_VALUES(LiftAreaSourceType, Transform, PolygonMeshGenerator, Custom)

class LiftModule final : public Component, public IInitializePartModule {
public:
    LiftAreaSourceType liftAreaSourceType = LiftAreaSourceType::Custom;
    Ref<SceneObject> area;  // a marker: scaled along x and z as large as the wing, with its up axis where lift goes

    float liftArea = 0;  // m²
    Vector3 centerOfLift{0}, liftDirection{0, 1, 0};

    void CalculateLiftArea();
    void Initialize() override { CalculateLiftArea(); }
    int InitializePriority() const override { return -1; }  // when generated meshes are there

    FIELDS(LiftModule, liftAreaSourceType, area, liftArea, centerOfLift, liftDirection)

private:
    void MeasureMarker();
    void MeasureOutline();
};

// The moving piece of a wing
class ControlSurfaceModule final : public Component {
public:
    Ref<SceneObject> controlSurface, liftReferencePoint;
    Ref<LiftModule> liftModule;
    FIELDS(ControlSurfaceModule, controlSurface, liftModule, liftReferencePoint)
};
