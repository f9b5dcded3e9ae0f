// Part templates name the recipe of their shape: "recipe": "Capsule". It brings, on a child called "shape" and in
// the recipe's metres, everything that is drawn, moves or is solid; and the part's attachment points
// and the middle as its centre of mass, unless the file gives its own.
#include "engine/math/Bounds.h"
#include "engine/scene/AtStart.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/gear/DockingPort.h"

namespace {
constexpr double fileUnits = 1 / PartsLoader::partScale;  // in a metre

Vector3 InFileUnits(const Double3& metres) { return metres * fileUnits; }

// An engine's top also sticks to surfaces, so that several fit under one tank; the foot of a docking port sits on
// sides.
Magnet MagnetAt(const ShapeJoint& joint, const SceneObject& part) {
    const bool onEngine = part.Get<EngineModule>(), onPort = part.GetBelow<DockingPort>(true);
    Magnet magnet;
    const auto set = [&](int type, const Double3& direction) { magnet.type = type, magnet.direction = direction; };
    switch (joint.kind) {
        case ShapeJoint::Top: set(onEngine ? Regular | AttachToSurface : Regular, Double3::up); break;
        case ShapeJoint::Foot: set(onPort ? Regular | AttachToSurface : Regular, -Double3::up); break;
        case ShapeJoint::Side: set(AttachToSurface, -Double3::right); break;
        case ShapeJoint::Seat: set(SurfaceAttachReceive, Double3::right); break;
    }
    magnet.position = InFileUnits(joint.position);
    if (joint.radius > 0) magnet.width_Radius = float(joint.radius * fileUnits);
    return magnet;
}

// Of what is solid and stands still; where all of it moves, of that.
Double3 MiddleOf(const ShapePiece& piece) {
    Bounds box;
    for (const ShapeCollider& collider : piece.colliders)
        for (const Vector3& point : collider.points) box.Add(Double3(point));
    if (!box.IsEmpty()) return box.centre();
    for (const ShapePiece& inner : piece.pieces)
        if (const Double3 middle = MiddleOf(inner); std::isfinite(middle.sqrMagnitude()))
            box.Add(inner.position + FromEuler(inner.turn) * middle);
    return box.centre();
}

void ApplyRecipe(const std::string& name, SceneObject& object) {
    const Shape& shape = Shapes::Get(name);
    SceneObject* own = object.FindChild("shape");
    SceneObject& holder = own ? *own : object.AddChild("shape");
    holder.transform.SetLocalScale(Double3::one * fileUnits);
    AddShape(holder, shape);

    Part* part = object.Get<Part>();
    if (!part) throw JsonError("only parts have a recipe");
    for (const ShapeJoint& joint : shape.joints) part->magnetData.push_back(MagnetAt(joint, object));
    part->centerOfMass = InFileUnits(MiddleOf(shape));
}

AT_START { Template::Extend("recipe", ApplyRecipe); };
}
