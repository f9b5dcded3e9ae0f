/*
 * Turns the recipe's biome and colour lists into weights, a share of the second ground and a
 * colour for each texel, then packs them into sampler values and picture bytes. Biomes come first,
 * because the colours start as a mix of ground tints by weight and share before the colour entries
 * paint over them. In both lists a later entry covers earlier ones. Conditions read the shape's
 * heights and slopes, so the shape has to be finished before; its grid is only borrowed and must
 * outlive the maps.
 */
#include "game/space/terrain/baking/PlanetMaps.h"

#include <cstring>
#include <stdexcept>

#include <nlohmann/json.hpp>

namespace {
// Two channels hold four biomes; the first and the last never touch.
Vector2 MaskOf(const glm::vec4& w) { return {w.y + w.w, w.z + w.w}; }
// Undoes MaskOf as far as two channels allow: either the first or the last biome comes out as 0.
// Weights 0.4, 0.1, 0.2, 0.3 make the mask 0.4, 0.5, which comes back as 0.1, 0.4, 0.5, 0 and
// still adds up to 1.
glm::vec4 WeightsOf(const Vector2& mask) {
    const float r = mask.x, g = mask.y;
    return r + g <= 1 ? glm::vec4(1 - r - g, r, g, 0) : glm::vec4(0, 1 - g, 1 - r, r + g - 1);
}

Vector3 MeanTint(const GroundTexData& textures) {
    return (Vector3(textures.tintA.Linear()) + Vector3(textures.tintB.Linear())) / 2.0f;
}

template <class F> void ForEachStep(const Json& list, const char* name, F act) {
    for (std::size_t i = 0; i < list.size(); ++i) try {
            act(list[i]);
        } catch (const std::exception& problem) {
            throw std::runtime_error("maps." + std::string(name) + "[" + std::to_string(i) + "]: " + problem.what());
        }
}
}

PlanetMaps::PlanetMaps(const PlanetShape& shape, const Json& biomes, const Json& colours,
                       const TerrainGlobalData& definition)
    : weights(shape.grid.count(), glm::vec4(1, 0, 0, 0)),
      share(shape.grid.count()),
      colour(shape.grid.count()),
      grid(shape.grid) {
    TakeBiomes(shape, biomes);
    TakeColours(shape, colours, definition);
}

void PlanetMaps::TakeBiomes(const PlanetShape& shape, const Json& list) {
    ForEachStep(list, "biomes", [&](const Json& entry) {
        const PlanetShape::When when(shape, json::Find(entry, "when"));
        const int biome = entry.at("biome");
        const double wanted = entry.at("share");
        if (biome < 0 || biome > 3) throw std::runtime_error("biome: a number from 0 to 3 is wanted");
        glm::vec4 only(0);
        only[biome] = 1;
        grid.ForEach([&](int texel) {
            const float part = float(when.At(texel));
            // A step towards one pure biome keeps the sum at 1: a part of 0.25 for biome 1 over
            // pure biome 0 gives 0.75, 0.25, 0, 0.
            weights[texel] += part * (only - weights[texel]);
            share[texel] += part * (float(wanted) - share[texel]);
        });
    });
    // Sent through the two channels before the colours are mixed, so that these follow the weights
    // the mask can hold.
    grid.ForEach([&](int texel) { weights[texel] = WeightsOf(MaskOf(weights[texel])); });
    grid.Join(weights);
    grid.Join(share);
}

void PlanetMaps::TakeColours(const PlanetShape& shape, const Json& list, const TerrainGlobalData& definition) {
    Vector3 first[4], second[4];
    for (int i = 0; i < 4; ++i) {
        const BiomeGroundData& ground = definition.GetBiomes()[i]->ground;
        first[i] = MeanTint(definition.groundLayers.at(ground.layerA.IndexIn(definition)).closeTex);
        // Without a second layer both tints are equal, and the share has no effect on the colour.
        second[i] = ground.UsesLayerB()
                        ? MeanTint(definition.groundLayers.at(ground.layerB.IndexIn(definition)).closeTex)
                        : first[i];
    }
    grid.ForEach([&](int texel) {
        for (int i = 0; i < 4; ++i) colour[texel] += weights[texel][i] * glm::mix(first[i], second[i], share[texel]);
    });
    ForEachStep(list, "colours", [&](const Json& entry) {
        const PlanetShape::When when(shape, json::Find(entry, "when"));
        const Vector3 tint(Colour::FromHex(entry.at("colour").get<std::string>()).Linear());
        const float by = entry.at("by");
        grid.ForEach([&](int texel) { colour[texel] += by * float(when.At(texel)) * (tint - colour[texel]); });
    });
    if (definition.globalAlphaMod != 0) ReachIntoTheSea(shape);
    grid.Join(colour);
}

// What lies between a texel of land and one of sea is land, too: without its colour, every coast seen from above has a
// pale rim of sea floor.
void PlanetMaps::ReachIntoTheSea(const PlanetShape& shape) {
    const std::vector<Vector3> before = colour;
    // Only land is read and only sea is written, so the colour reaches exactly one texel out from
    // the coast.
    grid.ForEach([&](int texel) {
        if (shape.height[texel] >= 0) return;
        Vector3 sum(0);
        float count = 0;
        for (int across = -1; across <= 1; ++across)
            for (int down = -1; down <= 1; ++down)
                if (const int beside = grid.Beside(texel, across, down); shape.height[beside] >= 0)
                    sum += before[beside], ++count;
        if (count > 0) colour[texel] = sum / count;
    });
}

SamplerData PlanetMaps::Mask(int size) const {
    SamplerData mask{std::vector<std::uint16_t>(std::size_t(12) * size * size), size, size};
    // From edge to edge, so that a face's outer texels are taken from the grid's outer texels.
    // From 1025 to 257 texels the step is 4. The size must be at least 2.
    const double step = double(grid.size - 1) / (size - 1);
    for (int face = 0; face < 6; ++face)
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                const int texel =
                    (face * grid.size + int(std::lround(y * step))) * grid.size + int(std::lround(x * step));
                const Vector2 value = MaskOf(weights[texel]);
                std::uint16_t* const to = &mask.values[2 * ((std::size_t(face) * size + y) * size + x)];
                to[0] = SamplerData::ValueOf(value.x), to[1] = SamplerData::ValueOf(value.y);
            }
    return mask;
}

// 257 * 255 is 65535, so the 8-bit steps fill the whole 16-bit range: 0.5 becomes 128, then 32896.
SamplerData PlanetMaps::Share() const {
    SamplerData data{std::vector<std::uint16_t>(share.size()), grid.size, grid.size};
    // As the picture has it: 8 bits
    grid.ForEach([&](int texel) { data.values[texel] = std::uint16_t(std::lround(share[texel] * 255) * 257); });
    return data;
}

std::vector<std::byte> PlanetMaps::Picture() const {
    std::vector<std::byte> pixels(4 * colour.size());
    grid.ForEach([&](int texel) {
        const Colour seen = Colour::FromLinear(glm::vec4(colour[texel], share[texel]));
        // The share goes in as it is, without the sRGB curve that the three colours get.
        const float values[] = {seen.r, seen.g, seen.b, share[texel]};
        for (int i = 0; i < 4; ++i)
            pixels[4 * texel + i] = std::byte(std::lround(std::clamp(values[i], 0.0f, 1.0f) * 255));
    });
    return pixels;
}
