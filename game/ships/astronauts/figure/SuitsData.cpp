/*
 * Turns the suits of the astronaut design into ready data, with colours read from hex and one
 * material shared by them all. Each suit can then give its mesh for a level of detail and its name
 * in the player's language.
 */
#include "game/ships/astronauts/figure/SuitsData.h"

#include <algorithm>
#include <map>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/shapes/Bending.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/localisation/Zarvo_Translation.h"

namespace {
constexpr float smoothness = 0.4f;  // of fresh cloth

ColorExtended Cloth(const std::string& colour) {
    return ColorExtended::FromColour(Colour::FromHex(colour), smoothness, 0);
}

// Read from the design at the first call and then kept. Names and joints are filled in step, so an
// index means the same bone in both.
const ShapeBones& Bones() {
    static const ShapeBones bones = [] {
        ShapeBones made;
        for (const AstronautDesign::Bone& bone : AstronautDesign::Get().bones) {
            made.names.push_back(bone.name);
            made.joints.push_back(bone.joint);
        }
        return made;
    }();
    return bones;
}
}

SuitsData SuitsData::Load() {
    SuitsData data;
    const auto material = std::make_shared<Material>("Suit");
    for (const AstronautDesign::Suit& suit : AstronautDesign::Get().suits)
        data.suits.push_back({suit.suitID, suit.suitDisplayName, Cloth(suit.defaultPrimaryColor),
                              Cloth(suit.defaultSecondaryColor), material});
    if (data.suits.empty()) throw std::runtime_error("astronauts have no suits");
    return data;
}

const SuitsData::Suit& SuitsData::GetSuit(const std::string& id) const {
    const auto found = std::ranges::find(suits, id, &Suit::suitID);
    // front() needs at least one suit, and Load throws before it would hand over an empty list.
    return found == suits.end() ? suits.front() : *found;
}

std::shared_ptr<Mesh> AstronautSuit::GetMesh(int level, bool withBackpack) const {
    static std::map<std::tuple<std::string, int, bool>, std::shared_ptr<Mesh>> made;
    // A new key starts as an empty pointer and is filled through this reference, so each mesh is
    // built once and kept until the program ends.
    std::shared_ptr<Mesh>& mesh = made[{suitID, level, withBackpack}];
    if (!mesh) mesh = BentMeshOf(Shapes::Bent(suitID, Bones(), level, withBackpack));
    return mesh;
}

std::string AstronautSuit::GetDisplayName() const {
    const auto& texts = Loc::GetTranslation().fields;
    const auto found = texts.find("Suit_" + suitID);
    // Without a translation the name from the design stands.
    return found == texts.end() ? suitDisplayName : std::string(found->second);
}
