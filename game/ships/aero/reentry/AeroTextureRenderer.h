// Draws the atlas of AeroManager and finds out which parts the wind meets first.
#pragma once

#include <functional>

#include "engine/graphics/textures/RenderTexture.h"
#include "game/ships/aero/reentry/AeroManager.h"

class Mesh;

class AeroTextureRenderer {
public:
    explicit AeroTextureRenderer(int size);  // pixels along each side

    // Parts in the heat get numbers from 1 on: their place in the returned list, which begins with none.
    // `lee` metres outwards and down the stream behind each outline, nothing is met.
    std::vector<Ref<Part>> Capture(const std::vector<ObjectData>& objects, const AeroAtlas& atlas,
                                   const std::array<float, 2>& lee);

    // The answer comes in a later frame: for each number, whether it was seen.
    void FindExposedParts(std::size_t numbers, const Object& asker,
                          std::function<void(const std::vector<int>&)> answer) const;

    // Red: metres down the stream. Green: the number
    const std::shared_ptr<RenderTexture>& picture() const { return texture; }

private:
    std::shared_ptr<RenderTexture> texture;
    std::shared_ptr<Mesh> skirts;
};
