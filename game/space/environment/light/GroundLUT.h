// The colour of the ground below, for whatever lies or blows over it: a cube of the planet in view, made of the baked
// pictures of its six sides. What lies towards (x, y, z) from the planet's middle is found at (-x, -y, z).
#pragma once

#include "engine/graphics/textures/RenderTexture.h"
#include "engine/scene/Ref.h"
#include "game/space/terrain/quads/TerrainRenderer.h"

class Planet;

class GroundLUT {
public:
    static constexpr int size = 256;
    static inline GroundLUT* main = nullptr;  // of the flight; none elsewhere
    GroundLUT();
    ~GroundLUT();
    static std::shared_ptr<const Texture> GetTexture() { return main ? main->cube() : nullptr; }

    using Sides = std::array<TerrainPicture, 6>;             // of the root quads, in their order
    void Refresh(const Planet& planet, const Sides& sides);  // nothing changes until all are baked
    std::shared_ptr<const Texture> cube() const { return groundLUTCube; }

private:
    const std::shared_ptr<RenderTexture> groundLUTCube;
    Ref<const Planet> currentPlanet;
};
