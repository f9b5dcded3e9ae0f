// Bakes what planets share: tiled height maps and the tiles of the ground.
#include <cstring>

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/graphics/textures/TextureFile.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/baking/GroundTiles.h"
#include "game/space/terrain/baking/HeightTiles.h"
#include "game/space/terrain/baking/ResourceFolder.h"
#include "game/space/terrain/baking/TerrainSteps.h"

namespace {
constexpr int sizes = 3;  // as many as the settings may ask for

// All things of a list, each on a core of its own; the results in their order.
template <class T, class Make> std::vector<T> MakeAll(const std::vector<std::string>& names, Make make) {
    // Made at full length beforehand, so that each task writes to an element of its own and
    // nothing moves meanwhile. This needs a T that can be created empty, and it wouldn't hold for
    // bool, whose vector packs neighbours together.
    std::vector<T> made(names.size());
    std::atomic<std::size_t> next = 0;
    Tasks::InParallel(names.size(), [&](std::size_t, std::size_t) {
        // The shared counter gives out each index once, so a core that finishes early simply takes
        // the next name. `make` runs on several cores at once and may only read what it shares.
        for (std::size_t i; (i = next++) < names.size();) made[i] = make(names[i]);
    });
    return made;
}
}

void BakeHeightTiles(BakeJob& job) {
    const Json recipe = ParseJson(Files::ReadText(job.source));
    const int size = recipe.at("size");
    std::vector<std::string> names;
    std::map<std::string, int> sizeOf;
    for (const auto& [name, own] : recipe.at("maps").items()) {
        names.push_back(name);
        sizeOf[name] = own.value("size", size);
    }
    // `at` only reads the map, whereas [] could insert into it while other tasks are looking
    // something up.
    const auto tiles =
        MakeAll<HeightTile>(names, [&](const std::string& name) { return MakeHeightTile(name, sizeOf.at(name)); });
    ResourceFolder folder(job.result, "terrain/heights");
    for (std::size_t i = 0; i < names.size(); ++i) {
        std::vector<SamplerData> mips;
        HeightTile tile = tiles[i];
        // The full tile goes first and each further one is made from the one before, which is the
        // order that AddMap expects: it gives the first to the card.
        for (int mip = 0; mip < sizes; ++mip, tile = tile.Half()) mips.push_back(tile.ToSampler());
        folder.AddMap(names[i], ResourceFolder::Kind::Tiled, mips);
    }
    folder.WriteAll();
}

void BakeGrounds(BakeJob& job) {
    GroundTileList list = GroundTileList::Read(Files::ReadText(job.source));
    std::map<std::string, GroundTile> all = list.grounds;
    // insert leaves existing names alone, so where a ground and a tile share a name, the ground is
    // the one that gets baked.
    all.insert(list.tiles.begin(), list.tiles.end());
    ResourceFolder folder(job.result, "terrain/grounds");
    // Nothing is baked in this loop. The functions keep references into `all`, so it has to stay
    // alive and unchanged until WriteAll has run them.
    for (const auto& [name, tile] : all)
        folder.AddTexture(name, false, [size = list.size, &tile = tile] {
            // The pixels need a name here, because as_bytes only gives a view of them and doesn't
            // keep them alive.
            const std::vector<glm::u8vec4> pixels = tile.Bake(size);
            return TextureFile::Write({.width = size, .height = size, .mipmaps = true},
                                      std::as_bytes(std::span(pixels)));
        });
    folder.WriteAll();
}
