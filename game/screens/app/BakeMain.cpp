// zarvo-bake CONTENT RESULT: bakes what the game is made of. The build runs it.
#include <cstdio>

#include "engine/baking/InterfaceSteps.h"
#include "game/ships/effects/baking/EffectsStep.h"
#include "game/space/environment/baking/CloudStep.h"
#include "game/space/terrain/baking/TerrainSteps.h"
#include "game/tools/audio/baking/SoundSteps.h"

namespace {
// For steps whose jobs have no further inputs to name: the answer is empty whatever the job.
std::string NoMoreInputs(BakeJob&) { return {}; }

// Each row gives a folder, the ending of its sources, the ending of what is baked and the function
// that does it. The planets stand below the heights because they read them.
const std::vector<BakeStep> steps = {
    {"icons", ".svg", ".icon", BakeIcon},
    {"window", ".svg", ".png", BakePicture},
    {"fonts", ".font", ".font", BakeFont},
    {"terrain/grounds", ".json", "", BakeGrounds, 1, NoMoreInputs},
    {"terrain/heights", ".json", "", BakeHeightTiles, 2, NoMoreInputs},
    {"terrain/planets", ".json", "", BakePlanet, 7, PlanetInputs},  // read the heights: after them
    {"effects", ".json", ".json", BakeEffects},
    {"clouds", ".json", ".texture", BakeClouds},
    {"sound/sounds", ".txt", "", BakeSounds},
    {"sound/music", ".txt", "", BakeMusic},
};
}

int main(int count, char** words) {
    // The program's own name counts as well, so two words make 3. A wrong call returns 2, which
    // the build can tell from the 1 for complaints.
    if (count != 3) return std::fputs("zarvo-bake CONTENT RESULT\n", stderr), 2;
    const auto complaints = Bake(words[1], words[2], steps);
    for (const std::string& complaint : complaints) std::fprintf(stderr, "%s\n", complaint.c_str());
    return complaints.empty() ? 0 : 1;
}
