/*
 * Sets up two displays from named shapes: a rocket stacked joint to joint, and stepped shelves
 * with one part on each tile. Both add a child named after its shape and then move it into place.
 * The rocket keeps the shapes' own sizes and relies on their Foot and Top joints, while shelf
 * parts are turned, measured and scaled to fit.
 */
#include "game/app/GalleryStands.h"

#include <string>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"

namespace {
// In the order of the parts list.
const std::vector<std::string> parts = {
    "Capsule",        "Lander_Cabin",  "Airlock",   "Probe_Core",     "Short_Tank",    "Medium_Tank",
    "Long_Tank",      "Shoulder_Tank", "Wide_Tank", "RCS_Tank",       "Main_Engine",   "Vacuum_Engine",
    "Lander_Engine",  "Heavy_Engine",  "Booster",   "Thruster_Block", "Push_Thruster", "Separator",
    "Side_Separator", "Interstage",    "Fairing",   "Adapter",        "Plate",         "Truss",
    "Nose_Cone",      "Fin",           "Wing",      "Flap",           "Heat_Shield",   "Parachute",
    "Side_Parachute", "Small_Leg",     "Large_Leg", "Wheel",          "Docking_Port",  "Placeholder_Part"};

// From the ground up.
const std::vector<std::string> rocket = {"Heavy_Engine", "Wide_Tank",   "Shoulder_Tank", "Interstage", "Vacuum_Engine",
                                         "Long_Tank",    "Interstage",  "Vacuum_Engine", "Short_Tank", "RCS_Tank",
                                         "Separator",    "Heat_Shield", "Capsule",       "Parachute"};

constexpr int columns = 10;
// Width of a tile, then depth and height of one step.
constexpr double tile = 3, tread = 3.4, rise = 1.9;

SceneObject& Add(SceneObject& parent, const std::string& name) {
    SceneObject& object = parent.AddChild(name);
    AddShape(object, Shapes::Get(name));
    return object;
}

double HeightOf(const Shape& shape, ShapeJoint::Kind kind) {
    for (const ShapeJoint& joint : shape.joints)
        if (joint.kind == kind) return joint.position.y;
    // A shape without such a joint counts as having it at height 0.
    return 0;
}

Bounds BoundsOf(const SceneObject& object) {
    Bounds bounds;
    object.ForEachBelow<Renderer>([&](const Renderer& renderer) { bounds.Add(renderer.bounds()); });
    return bounds;
}

// Stands on the step, as large as the tile allows.
void FitToTile(SceneObject& part, const Double3& middle) {
    // Turned before it is measured, since the bounds change with the rotation.
    part.transform.SetLocalRotation(FromEuler({0, 205, 0}));
    const Bounds bounds = BoundsOf(part);
    // A part of radius 3 gets 0.42 * 3 / 3 = 0.42, so every part ends with a radius of 1.26.
    const double scale = 0.42 * tile / bounds.radius();
    part.transform.SetLocalScale(Double3::one * scale);
    // The middle of the underside, measured before scaling, hence the factor when it is taken off
    // below.
    const Double3 foot(bounds.centre().x, bounds.lowest.y, bounds.centre().z);
    part.transform.SetLocalPosition(middle - foot * scale);
}
}

void GalleryStands::AddRocket(SceneObject& pad) {
    double height = 0;
    for (const std::string& name : rocket) {
        const Shape& shape = Shapes::Get(name);
        SceneObject& part = Add(pad, name);
        // With height 5, foot -1 and top 2 the part sits at 6, and the next one starts at 8.
        part.transform.SetLocalPosition({0, height - HeightOf(shape, ShapeJoint::Foot), 0});
        height += HeightOf(shape, ShapeJoint::Top) - HeightOf(shape, ShapeJoint::Foot);
    }
}

void GalleryStands::AddShelves(SceneObject& shelves) {
    Add(shelves, "Shelves");
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const int column = int(i) % columns, row = int(i) / columns;
        // Part 23 is in column 3 of row 2: x = (3 - 4.5) * 3 = -4.5, y = -3.8, z = -6.8.
        FitToTile(Add(shelves, parts[i]), {(column - (columns - 1) / 2.0) * tile, -row * rise, -row * tread});
    }
}
