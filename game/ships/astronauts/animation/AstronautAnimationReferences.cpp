/*
 * Finds the astronaut's clips by name and hands out one shared set of them. The first call of Get
 * runs Load, which takes the bone names from AstronautDesign, reads the clip file against that
 * list and then fills the members through a table of member pointers. Later calls return the same
 * finished object.
 */
#include "game/ships/astronauts/animation/AstronautAnimationReferences.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"

namespace {
using References = AstronautAnimationReferences;
// Load fills just the members listed here, so a new Clip member also needs a row with its name in
// the file.
const std::pair<const char*, References::Clip References::*> clips[] = {
    {"jetPackControls", &References::jetPackControls},
    {"idleGround", &References::idleGround},
    {"idleGround2", &References::idleGround2},
    {"idleSpace", &References::idleSpace},
    {"gravityWalk", &References::gravityWalk},
    {"spaceWalk", &References::spaceWalk},
    {"fallingSoft", &References::fallingSoft},
    {"fallingHard", &References::fallingHard},
    {"landing", &References::landing},
    {"jump", &References::jump},
    {"swimIdle", &References::swimIdle},
    {"swimForward", &References::swimForward},
    {"getUpFront", &References::getUpFront},
    {"getUpBack", &References::getUpBack},
    {"plantFlag", &References::plantFlag}};

References Load() {
    const AstronautDesign& design = AstronautDesign::Get();
    References all;
    std::vector<std::string> bones;
    for (const AstronautDesign::Bone& bone : design.bones) {
        bones.push_back(bone.name);
        // One entry for each bone, true or false, so an index into the mask is also an index into
        // design.bones.
        all.jetpackAvatarMask.push_back(std::ranges::count(design.jetpackAvatarMask, bone.name) > 0);
    }
    const auto file = Files::Content() / "astronauts/clips.json";
    const std::vector<References::Clip> known = BoneClip::Load(file, bones);
    for (const auto& [name, clip] : clips) {
        const auto found = std::ranges::find(known, name, [](const References::Clip& one) { return one->name; });
        // Clips in the file that the table doesn't name are passed over, but a missing one throws.
        // The static in Get then stays unset, and the next call loads again.
        if (found == known.end()) throw std::runtime_error(file.string() + ": there is no clip \"" + name + "\"");
        all.*clip = *found;
    }
    return all;
}
}

const AstronautAnimationReferences& AstronautAnimationReferences::Get() {
    static const AstronautAnimationReferences all = Load();
    return all;
}
