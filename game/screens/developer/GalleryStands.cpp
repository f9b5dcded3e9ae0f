/*
 * Fills the gallery with a stacked rocket and with stepped shelves of parts. AddRocket piles up
 * plain shapes by their joints. AddShelves makes each stand, poses or alters it where wanted, and
 * only then turns, measures and scales it, so that the fit sees the final form.
 * ShowAttachmentPoints hangs markers on the parts below the shelves and finds them again by name
 * to remove them. PartsLoader::main must be ready before AddShelves runs, and ColorPalettes::main
 * too, for the painted tanks.
 */
#include "game/screens/developer/GalleryStands.h"

#include <string>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/shapes/InterstageModule.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/ships/parts/shapes/WingModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/tools/paint/ColorPalettes.h"

namespace {
// From the ground up.
const std::vector<std::string> rocket = {"Heavy_Engine", "Wide_Tank",   "Shoulder_Tank", "Interstage", "Vacuum_Engine",
                                         "Long_Tank",    "Interstage",  "Vacuum_Engine", "Short_Tank", "RCS_Tank",
                                         "Separator",    "Heat_Shield", "Capsule",       "Parachute"};

// The order here is the order on the shelves. These 36, the 4 posed and the 10 shaped ones make 50
// stands, which fill five rows of ten.
const std::vector<std::string> parts = {"Capsule",
                                        "Lander_Cabin",
                                        "Airlock",
                                        "Probe_Core",
                                        "Short_Tank",
                                        "Medium_Tank",
                                        "Long_Tank",
                                        "Shoulder_Tank",
                                        "Wide_Tank",
                                        "RCS_Tank",
                                        "Main_Engine",
                                        "Vacuum_Engine",
                                        "Lander_Engine",
                                        "Heavy_Engine",
                                        "Booster",
                                        "Thruster_Block",
                                        "Push_Thruster",
                                        "Separator",
                                        "Side_Separator",
                                        "Interstage",
                                        "Fairing",
                                        "Adapter",
                                        "Plate",
                                        "Truss",
                                        "Nose_Cone",
                                        "Fin",
                                        "Wing",
                                        "Flap",
                                        "Parachute",
                                        "Side_Parachute",
                                        "Small_Leg",
                                        "Large_Leg",
                                        "Wheel",
                                        "Docking_Port",
                                        "Placeholder_Part",
                                        "Canopy"};

// Turned over, opened or folded.
struct Posed {
    const char* shape;
    Double3 turn;
    // A path below "shape" inside the part. Left empty, no piece is turned.
    const char* piece = "";
    Double3 pieceTurn;
};
const Double3 toTheRight(0, 155, 0);
const Posed posed[] = {{"Heat_Shield", {-75, -25, 0}},
                       {"Heavy_Engine", {160, 155, 0}},
                       {"Capsule", toTheRight, "door", {0, -110, 0}},
                       {"Small_Leg", toTheRight, "leg", {0, 0, 0}}};

// As the player grows, pulls and paints them in the building bay.
struct Shaped {
    const char* part;
    std::function<void(Part&)> change;
};
auto Grown(int layers, ConeMode nose) {
    return [=](Part& part) {
        FairingModule& fairing = *part.GetModule<FairingModule>();
        // The profile is complete before meshes and mass are worked out from it, once for all
        // layers.
        for (int i = 0; i < layers; ++i) fairing.profile.AddLayer();
        fairing.profile.SetConeMode(nose);
        fairing.UpdateMeshesAndMass();
    };
}
auto Raised(float width, float height, float band) {
    return [=](Part& part) { part.GetModule<InterstageModule>()->SetSize({width, height, band}); };
}
auto Pulled(std::vector<float> steps) {
    return [=](Part& part) {
        const auto handles = part.GetModule<I_ShapeAnchors>()->GetShapeAnchors();
        for (std::size_t i = 0; i < steps.size(); ++i) handles[i].onDrag(part, steps[i]);
    };
}
void AddWinglet(Part& part) {
    WingModule& wing = *part.GetModule<WingModule>();
    wing.hasWinglet = true;
    wing.Initialize();
}
// colour is an index into the parts' standard colours. The largest used below is 10, so at least
// 11 must exist. Pattern and colour are both in place before ApplySkin.
auto Painted(const char* pattern, int colour) {
    return [=](Part& part) {
        SkinModule& skin = *part.GetModule<SkinModule>();
        skin.patternTexture = ColorPalettes::main->Pattern(pattern);
        skin.color2 = ColorPalettes::main->standardColors_Parts[std::size_t(colour)];
        skin.ApplySkin();
    };
}
const Shaped shaped[] = {{"Slim_Fairing", Grown(1, ConeMode::Sharp)},
                         {"Fairing", Grown(2, ConeMode::Rounded)},
                         {"Wide_Fairing", Grown(1, ConeMode::None)},
                         {"Interstage", Raised(1, 1.5f, 0)},
                         {"Wide_Interstage", Raised(1, 2, 0.8f)},
                         {"Wing", Pulled({0.5f, 0, 0.25f, 0, 0})},
                         {"Long_Wing", AddWinglet},
                         {"Medium_Tank", Painted("Pattern_4", 6)},
                         {"Medium_Tank", Painted("Pattern_3", 7)},
                         {"Medium_Tank", Painted("Pattern_5", 10)}};

constexpr int columns = 10;
// Width of a stand's place, then how far each further row moves along negative z, and how far it
// drops.
constexpr double tile = 3, tread = 4, rise = 2.8;

// Parts come from their templates, everything else is a plain shape.
SceneObject& Add(SceneObject& parent, const std::string& name) {
    SceneObject& stand = parent.AddChild(name);
    // The part hangs below its stand with its own pose kept, so the stand can be turned and scaled
    // without disturbing it.
    if (!PartsLoader::main->Find(name)) AddShape(stand, Shapes::Get(name));
    else PartsLoader::main->CreatePart(name).object().SetParent(&stand, Keep::LocalPose);
    return stand;
}

// Says where another part can join, and from which side.
void AddMarker(Part& part, const Magnet& magnet) {
    SceneObject& marker = part.object().AddChild("Attachment_Point");
    AddShape(marker, Shapes::Get(marker.name));
    marker.transform.SetLocalPose(Double3(magnet.position), FromTo(Double3::up, Double3(magnet.direction)));
    // Divides out the part's scale, since stands are scaled differently and markers should all
    // look alike: on a part at scale 0.5 the marker gets 0.5, which comes to 0.25 again.
    marker.transform.SetLocalScale(Double3::one * (0.25 / part.transform().scale().x));
}

// Takes the first joint of that kind. A shape without one counts as having it at its origin.
double HeightOf(const Shape& shape, ShapeJoint::Kind kind) {
    for (const ShapeJoint& joint : shape.joints)
        if (joint.kind == kind) return joint.position.y;
    return 0;
}

// Stands on the step, as large as the tile allows.
void FitToTile(SceneObject& part, const Double3& middle) {
    Bounds bounds;
    part.ForEachBelow<Renderer>([&](const Renderer& renderer) { bounds.Add(renderer.bounds()); });
    const Double3 size = bounds.size();
    // The tighter limit wins. A size of 2 x 4 x 2 allows 2.4 / 2 = 1.2 by width but 3.3 / (4 +
    // 0.8) = 0.6875 by height and depth, so the scale is 0.6875.
    const double scale = std::min(0.8 * tile / size.x, 1.1 * tile / (size.y + 0.4 * size.z));
    const Double3 foot(bounds.centre().x, bounds.lowest.y, bounds.centre().z);
    part.transform.SetLocalScale(Double3::one * scale);
    // foot was measured before scaling, so it has to be scaled as well before it is taken off.
    // This counts on the part being unscaled and at the origin while its bounds are read.
    part.transform.SetLocalPosition(middle - foot * scale);
}
}

void GalleryStands::AddRocket(SceneObject& pad) {
    double height = 0;
    for (const std::string& name : rocket) {
        const Shape& shape = Shapes::Get(name);
        SceneObject& part = pad.AddChild(name);
        AddShape(part, shape);
        // Puts the foot joint, not the origin, at the height reached so far. With a foot at -1 and
        // a top at 3, the first part is placed at y = 1 and the next one starts at height 4.
        part.transform.SetLocalPosition({0, height - HeightOf(shape, ShapeJoint::Foot), 0});
        height += HeightOf(shape, ShapeJoint::Top) - HeightOf(shape, ShapeJoint::Foot);
    }
}

void GalleryStands::AddShelves(SceneObject& shelves) {
    Add(shelves, "Shelves");
    int shown = 0;
    const auto show = [&](SceneObject& part, const Double3& turn) {
        part.transform.SetLocalRotation(FromEuler(turn));
        // The count runs on through all three lists below, so they share one grid. Stand 12 is in
        // column 2 of row 1: x = (2 - 4.5) * 3 = -7.5, y = -2.8, z = -4.
        const int column = shown % columns, row = shown / columns;
        FitToTile(part, {(column - (columns - 1) / 2.0) * tile, -row * rise, -row * tread});
        ++shown;
    };
    for (const std::string& name : parts) show(Add(shelves, name), toTheRight);
    for (const auto& [shape, turn, piece, pieceTurn] : posed) {
        SceneObject& part = Add(shelves, shape);
        if (*piece)
            part.child(0).FindPath("shape/" + std::string(piece))->transform.SetLocalRotation(FromEuler(pieceTurn));
        show(part, turn);
    }
    for (const auto& [name, change] : shaped) {
        SceneObject& stand = Add(shelves, name);
        // Works only for names that have a part template, as a plain shape brings no Part to
        // change.
        change(*stand.GetBelow<Part>());
        show(stand, toTheRight);
    }
}

void GalleryStands::ShowAttachmentPoints(SceneObject& shelves, bool on) {
    for (Part* part : shelves.GetAllBelow<Part>()) {
        // All markers of a part share one name, so turning them off repeats until none is found.
        // It has to be DestroyNow: a child that lingered would be found again and the loop would
        // not end. Turning on twice adds a second set, and turning off once clears both.
        if (on)
            for (const Magnet& magnet : part->magnetData) AddMarker(*part, magnet);
        else
            while (SceneObject* marker = part->object().FindChild("Attachment_Point")) marker->DestroyNow();
    }
}
