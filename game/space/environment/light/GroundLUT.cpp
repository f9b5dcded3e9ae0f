/*
 * Copies the baked pictures of a planet's six sides into one cube, once for each change of planet.
 * Until all six exist, Refresh leaves without noting the planet, so later calls try again.
 */
#include "game/space/environment/light/GroundLUT.h"

#include <algorithm>

#include "engine/graphics/textures/CopyPixels.h"
#include "engine/log/Log.h"
#include "game/space/planets/Planet.h"

namespace {
// Indexed by cube face, giving the root quad to copy: face 0 takes quad 5.
constexpr int quadOfFace[] = {5, 4, 1, 0, 2, 3};
}

GroundLUT::GroundLUT()
    : groundLUTCube(std::make_shared<RenderTexture>(
          TextureLayout{.format = PixelFormat::Colour8, .width = size, .height = size, .shape = TextureShape::Cube})) {
    main = this;
}
GroundLUT::~GroundLUT() {
    // A newer cube may have taken over as main, and must stay.
    if (main == this) main = nullptr;
}

void GroundLUT::Refresh(const Planet& planet, const Sides& sides) {
    if (currentPlanet == &planet) return;
    if (!std::all_of(sides.begin(), sides.end(), [](const TerrainPicture& side) { return side.texture != nullptr; }))
        return;
    currentPlanet = planet;  // first: a side that fails isn't tried again in every frame
    for (int face = 0; face < 6; ++face) {
        const auto& [texture, slice] = sides[std::size_t(quadOfFace[face])];
        try {
            CopySlice(*texture, slice, *groundLUTCube, face);
        } catch (const std::exception& problem) {
            Log::Error("Failed to copy side " + std::to_string(face) + " of " + planet.name + ": " + problem.what());
        }
    }
}
