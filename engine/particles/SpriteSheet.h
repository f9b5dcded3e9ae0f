// The pictures of all particles on one sheet of 4 × 4: puffs, wisps, glow, ring, chips, drop, spray.
// Red and green hold the way they face, blue how thick they are, alpha what they cover.
#pragma once

#include <memory>

#include "engine/particles/ParticleLook.h"

class Texture;

class SpriteSheet {
public:
    static constexpr int cells = 4, cellPixels = 128;
    static std::shared_ptr<const Texture> Get();  // drawn at the first call, always the same

    // For a particle's own variant, from 0 to 1
    static int CellOf(ParticleLook::Sprite sprite, float variant);
};
