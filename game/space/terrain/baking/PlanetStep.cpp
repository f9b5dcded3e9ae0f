// Bakes one planet: heights, biomes, colours and landmarks from its recipe, and the definition that the game reads.
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/graphics/textures/TextureFile.h"
#include "engine/math/Rotation.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/baking/GroundTiles.h"
#include "game/space/terrain/baking/LandmarkMaps.h"
#include "game/space/terrain/baking/PlanetMaps.h"
#include "game/space/terrain/baking/ResourceFolder.h"
#include "game/space/terrain/baking/TerrainSteps.h"
#include "game/space/terrain/heights/HeightSampler.h"

namespace fs = std::filesystem;
using Kind = ResourceFolder::Kind;

namespace {
constexpr int lodCount = 6;  // sizes in which a ground repeats, from a step to the horizon

struct Folders {
    explicit Folders(const BakeJob& job)
        : terrain(job.source.parent_path().parent_path()),
          planet(terrain.parent_path() / "planets" / job.source.filename()),
          bakedHeights(job.result.parent_path().parent_path() / "heights") {}
    const fs::path terrain, planet, bakedHeights;
};

// The radius stays in the planet's own file, and both PlanetInputs and BakePlanet ask for it here,
// so they cannot disagree.
double RadiusOf(const fs::path& planet) { return ParseJson(Files::ReadText(planet)).at("radius"); }

// The recipe's names for maps and grounds become those of the definition.

void TakeTexture(GroundTexData& to, const GroundTileList& grounds, const std::string& name, const FileColour& tintA,
                 const FileColour& tintB) {
    // A name in the recipe must match one in grounds.json. Failing here names the ground, which a
    // plain lookup would not.
    const auto tile = grounds.grounds.find(name);
    if (tile == grounds.grounds.end()) throw std::runtime_error("groundLayers: there is no ground called " + name);
    to.packedGroundTex.assetGuid = "terrain/grounds/" + name;
    to.tintMode = GroundTexData::TintMode::NeutralizeAndBlendWithTerrainAlbedo;
    to.neutralizationFineTune = 1;
    to.smoothness = tile->second.smoothness;
    to.tintA = tintA;
    to.tintB = tintB;
}

void TakeGrounds(TerrainGlobalData& data, const Json& recipe, const GroundTileList& grounds) {
    data.groundTextureLodSwitchCount = lodCount;
    for (const Json& entry : recipe.at("groundLayers")) {
        GroundLayerData& layer = data.groundLayers.emplace_back();
        layer.layerName = entry.at("layerName");
        // The layer is already in the list, so its id is its place there, from 0. Biomes refer to
        // layers by this id.
        layer.id = int(data.groundLayers.size()) - 1;
        const FileColour a(Colour::FromHex(entry.at("tintA").get<std::string>()));
        const FileColour b(Colour::FromHex(entry.at("tintB").get<std::string>()));
        TakeTexture(layer.closeTex, grounds, layer.layerName, a, b);
        // TakeTexture has just thrown if the name is unknown, so this lookup finds it. It must
        // stay after that call to keep the clearer message.
        const FarGround& far = grounds.grounds.at(layer.layerName).far;
        if (far.ground.empty()) continue;
        layer.differentTexForFar = true;
        layer.farTexSwitchLOD = far.switchLOD;
        const GroundTile& tile = grounds.grounds.at(far.ground);
        // From afar another ground may stand in. It brings its own tints if it says so, and
        // otherwise takes those of this layer, so that the colour does not jump where the textures
        // switch.
        TakeTexture(layer.farTex, grounds, far.ground, far.ownTints ? tile.tintA : a, far.ownTints ? tile.tintB : b);
    }
}

void TakeBiome(TerrainGlobalData& data, BiomeData& biome, const Json* recipe) {
    // All height layers start switched off, and only those that the recipe names are switched on
    // below. A biome without a recipe ends here with none.
    for (HeightmapLayerData* layer : {&biome.layerLarge, &biome.layerMedium, &biome.layerSmall}) layer->enabled = false;
    if (!recipe) return;
    // Plain fields come first: what is worked out from names below has the last word, and the
    // error message further down needs the biome's name.
    BiomeData::Fields().Read(*recipe, &biome);
    const std::pair<const char*, HeightmapLayerData*> layers[] = {
        {"layerLarge", &biome.layerLarge}, {"layerMedium", &biome.layerMedium}, {"layerSmall", &biome.layerSmall}};
    for (const auto& [name, layer] : layers)
        if (const Json* entry = json::Find(*recipe, name)) {
            layer->enabled = true;
            layer->heightTex.assetGuid = "terrain/heights/" + entry->at("map").get<std::string>();
            layer->packedHeightTex.assetGuid = ResourceFolder::Packed(layer->heightTex.assetGuid);
        }
    // MakeDefinition has renamed the recipe's "ground" to this, because the definition has a field
    // of that name with another form.
    const Json* const ground = json::Find(*recipe, "grounds");
    if (!ground) return;
    const auto layerCalled = [&](const std::string& name) {
        for (const GroundLayerData& layer : data.groundLayers)
            if (layer.layerName == name) return GroundLayerRef{layer.id};
        throw std::runtime_error(biome.name + ": ground: there is no layer called " + name);
    };
    // With one ground both layers are the same, and the blend mode keeps its value. A second name
    // replaces layer B and chooses between blending on slopes and at random.
    biome.ground.layerA = biome.ground.layerB = layerCalled(ground->at(0));
    if (ground->size() < 2) return;
    biome.ground.layerB = layerCalled(ground->at(1));
    const bool bySlope = recipe->value("secondGroundOnSlopes", false);
    biome.ground.blendMode = bySlope ? GroundBlendMode::Slopes : GroundBlendMode::Random;
}

LandmarkData TakeLandmark(const Json& recipe) {
    LandmarkData landmark;
    Json plain = recipe;
    // In the recipe the width is a pair in a list, so it is kept from the general reader and taken
    // by hand afterwards.
    plain.erase("widthKm");
    LandmarkData::Fields().Read(plain, &landmark);
    landmark.widthKm = {recipe.at("widthKm").at(0), recipe.at("widthKm").at(1)};
    return landmark;
}

// The recipe is a copy, because entries are struck out of it as they are dealt with. Grounds have
// to come before biomes, which look their layers up by name, and the plain fields come last from
// what is left.
std::unique_ptr<TerrainGlobalData> MakeDefinition(Json recipe, const std::string& name, const GroundTileList& grounds) {
    auto data = std::make_unique<TerrainGlobalData>();
    TakeGrounds(*data, recipe, grounds);
    const std::pair<const char*, BiomeData*> biomes[] = {{"biomeA", &data->biomeA}, {"biomeB", &data->biomeB},
                                                         {"biomeC", &data->biomeC}, {"biomeD", &data->biomeD},
                                                         {"biomeE", &data->biomeE}, {"biomeF", &data->biomeF}};
    for (const auto& [called, biome] : biomes) {
        // Null for a biome that the recipe leaves out. TakeBiome must still run for it, to switch
        // its height layers off.
        Json* entry = recipe.contains(called) ? &recipe[called] : nullptr;
        // "ground" is a list of names there.
        if (entry && entry->contains("ground")) (*entry)["grounds"] = (*entry)["ground"], entry->erase("ground");
        TakeBiome(*data, *biome, entry);
        recipe.erase(called);
    }
    for (const Json& landmark : recipe.value("landmarks", Json::array()))
        data->landmarks.push_back(TakeLandmark(landmark));
    for (const Json& place : recipe.value("places", Json::array()))
        data->places.push_back({place.at(0), place.at(1), place.at(2)});
    for (const char* done : {"groundLayers", "landmarks", "places"}) recipe.erase(done);
    // The entries with a form of their own are gone by now, so that this reader does not go over
    // them again. The name is set after it and so comes from the file, whatever the recipe says.
    TerrainGlobalData::Fields().Read(recipe, data.get());
    data->name = name;
    data->antiTileNoiseTex.assetGuid = "terrain/heights/patches";
    data->antiTileNoisePackedTex.assetGuid = ResourceFolder::Packed("terrain/heights/patches");
    return data;
}

// The maps

// The highest and lowest places bend into the range that the map can hold.
double Bent(double height, const HeightRange& range) {
    // Up to 85% of the way from the middle to either end, heights stay as they are. Beyond that,
    // tanh squeezes them towards the end without ever passing it, and starts with the same
    // steepness, so there is no crease. In a range from -1000 to 1000 m, 1100 m becomes about 990
    // m.
    const double middle = (range.start + range.end) / 2, half = (range.end - range.start) / 2, knee = 0.85 * half;
    const double away = std::abs(height - middle);
    return away <= knee ? height
                        : middle + std::copysign(knee + (half - knee) * std::tanh((away - knee) / (half - knee)),
                                                 height - middle);
}

SamplerData GlobalHeights(const PlanetShape& shape, const HeightRange& range) {
    const auto [lowest, highest] = std::minmax_element(shape.height.begin(), shape.height.end());
    // Bending hides a little too much height, not a range that is plainly wrong. A tenth of the
    // range may stick out at each end: from -1000 to 1000 m, ground between -1200 and 1200 m
    // passes. The message rounds outwards, so it never names a narrower reach than the real one.
    const double most = 0.1 * (range.end - range.start);
    if (*lowest < range.start - most || *highest > range.end + most)
        throw std::runtime_error("globalHeight: the ground reaches from " + std::to_string(int(std::floor(*lowest))) +
                                 " to " + std::to_string(int(std::ceil(*highest))) + " m");
    SamplerData heights{std::vector<std::uint16_t>(shape.height.size()), shape.grid.size, shape.grid.size};
    shape.grid.ForEach([&](int texel) {
        // 0 at the start of the range and 1 at its end. Thanks to Bent no height falls outside.
        const double part = (Bent(shape.height[texel], range) - range.start) / (range.end - range.start);
        heights.values[texel] = SamplerData::ValueOf(part);
    });
    return heights;
}

void AddLandmarks(ResourceFolder& folder, TerrainGlobalData& data, const PlanetShape& shape, const SamplerData& heights,
                  const Json& recipes) {
    // Made from the same stored values that go into the height map, after bending and rounding, so
    // landmarks of the "site" kind are fitted to the ground as baked. The others work from the
    // shape itself.
    const Heightmap global(heights);
    for (std::size_t i = 0; i < data.landmarks.size(); ++i) try {
            LandmarkData& landmark = data.landmarks[i];
            // Landmarks were added to the definition in the order of the recipe, so the same index
            // finds both.
            const Json& recipe = recipes.at(i);
            const LandmarkMaps maps = recipe.at("maps") == "site"
                                          ? MakeSiteLandmark(global, data.globalHeight, shape.radius, landmark, recipe)
                                          : MakeFieldLandmark(shape, landmark, recipe);
            const std::string number = std::to_string(i);
            folder.AddMap("landmark" + number + "_height", Kind::Tiled, {maps.height});
            folder.AddMap("landmark" + number + "_mask", Kind::Tiled, {maps.mask});
            // The ids can only be filled in here, so the definition must not be written before
            // this has run.
            landmark.heightTex.assetGuid = folder.GuidOf("landmark" + number + "_height");
            landmark.maskTex.assetGuid = folder.GuidOf("landmark" + number + "_mask");
            landmark.packedMaskTex.assetGuid = ResourceFolder::Packed(landmark.maskTex.assetGuid);
        } catch (const std::exception& problem) {
            throw std::runtime_error("landmarks[" + std::to_string(i) + "]: " + problem.what());
        }
}

void AddGlobalMaps(ResourceFolder& folder, TerrainGlobalData& data, const PlanetShape& shape,
                   const SamplerData& heights, const Json& recipe) {
    data.globalHeightTex.assetGuid = folder.GuidOf("height");
    // Without a list of biomes no mask is written, but the maps are still made: the whole planet
    // is then the first biome, and share and colours are needed all the same.
    data.biomeMaskActive = recipe.contains("biomes");
    // Reads layers and biomes out of the definition for their tints, so MakeDefinition must have
    // filled it.
    const PlanetMaps maps(shape, recipe.value("biomes", Json::array()), recipe.value("colours", Json::array()), data);
    folder.AddMap("height", Kind::Cube, {heights});
    folder.AddMap("share", Kind::Cube, {maps.Share()}, false);
    data.groundShareTex.assetGuid = folder.GuidOf("share");
    if (data.biomeMaskActive) {
        folder.AddMap("biomes", Kind::CubeOfTwo, {maps.Mask(recipe.at("maskSize"))});
        data.biomeMaskTex.assetGuid = folder.GuidOf("biomes");
        data.packedBiomeMaskTex_Red.assetGuid = data.packedBiomeMaskTex_Green.assetGuid =
            ResourceFolder::Packed(data.biomeMaskTex.assetGuid);
    }
    // The writer owns copies of layout and pixels, so it can run after this function and its local
    // maps are gone.
    folder.AddTexture("colours", true,
                      [layout = TextureLayout{.format = PixelFormat::Colour8,
                                              .width = shape.grid.size,
                                              .height = shape.grid.size,
                                              .shape = TextureShape::Cube,
                                              .mipmaps = true},
                       picture = maps.Picture()] { return TextureFile::Write(layout, picture); });
    data.globalDiffuseTex.assetGuid = data.packedGlobalDiffuseTex.assetGuid = folder.GuidOf("colours");
}

// Checks what players will walk on

class BakedMaps final : public TerrainRuntime::Maps {
public:
    // Reads the finished files back instead of using the values in memory, so that the check
    // covers what packing and writing did to them. They have to be on disk before.
    BakedMaps(fs::path planet, fs::path heights) : planet(std::move(planet)), heights(std::move(heights)) {}
    std::shared_ptr<const Heightmap> GetHeightmap(const std::string& guid, const std::string&, bool isCube) override {
        // A map that the definition does not name is replaced by a placeholder, and no file is
        // looked for.
        return guid.empty() ? Heightmap::Placeholder(isCube) : Heightmap::FromSampler(Read(guid));
    }
    std::shared_ptr<const BiomeMask> GetBiomeMask(const std::string& guid, const std::string&, bool) override {
        return BiomeMask::Deserialize(Read(guid));
    }

private:
    std::string Read(const std::string& guid) const {
        // Maps shared by all planets lie in one folder, this planet's own beside its definition.
        // "terrain/heights/patches" is read from patches.0.sampler in the shared one.
        const fs::path& folder = guid.starts_with("terrain/heights/") ? heights : planet;
        return Files::ReadText(folder / (fs::path(guid).filename().string() + ".0.sampler"));
    }
    const fs::path planet, heights;
};

// Samples 500 by 500 places on each of the six faces, 1.5 million in all, through the same sampler
// type that gives terrain heights, with biomes and landmarks set up in the runtime.
void CheckHeights(const HeightSampler& ground, const TerrainGlobalData& data) {
    constexpr int across = 500;
    // One slot a row: each row belongs to one thread, so no lock is needed. Within a row the last
    // problem stays.
    std::vector<std::string> problems(6 * across);
    Tasks::InParallel(6 * across, [&](std::size_t first, std::size_t end) {
        for (std::size_t row = first; row < end; ++row)
            for (int x = 0; x < across; ++x) {
                // Row 1234 is row 234 of face 2. The halves put each place in the middle of its
                // cell, so none lies on a border.
                const CubeFaceUV place{int(row) / across, (x + 0.5) / across, (row % across + 0.5) / across};
                const Double3 direction = place.CubePosition().normalized();
                const double height = ground.GetTerrainHeight(direction);
                // Written as a test for good heights, so that a value that is not a number fails
                // it and counts as a problem.
                if (height >= data.minTerrainHeight && height <= data.maxTerrainHeight) continue;
                const auto rounded = [](double value) { return std::to_string(int(std::lround(value))); };
                problems[row] = "the ground is " + rounded(height) + " m high at latitude " +
                                rounded(std::asin(direction.y) / degrees) + ", longitude " +
                                rounded(std::atan2(direction.x, -direction.z) / degrees);
            }
    });
    // Thrown only when all rows are done, and from the first bad row, so the message does not
    // depend on which thread was faster.
    for (const std::string& problem : problems)
        if (!problem.empty()) throw std::runtime_error("minTerrainHeight, maxTerrainHeight: " + problem);
}
}

std::string PlanetInputs(BakeJob& job) {
    const Folders folders(job);
    const fs::path heights = folders.terrain / "heights.json", grounds = folders.terrain / "grounds.json";
    job.alsoReads = {heights, grounds, folders.planet};
    // The text stands for what the planet is baked from besides its recipe. Of the planet's own
    // file only the radius goes in, so its other values can change without changing this text.
    return std::to_string(RadiusOf(folders.planet)) + Files::ReadText(heights) + Files::ReadText(grounds);
}

void BakePlanet(BakeJob& job) {
    const Folders folders(job);
    const std::string name = job.source.stem();
    const double radius = RadiusOf(folders.planet);
    // `maps` points into the recipe, which therefore stays whole here: MakeDefinition strikes
    // entries out of its own copy.
    const Json recipe = ParseJson(Files::ReadText(job.source)), &maps = recipe.at("maps");
    const GroundTileList grounds = GroundTileList::Read(Files::ReadText(folders.terrain / "grounds.json"));
    const auto data = MakeDefinition(recipe, name, grounds);

    // The shape, and through it the planet's maps, only refer to this grid, so it has to live as
    // long as they do.
    const CubeGrid grid(maps.at("size"));
    PlanetShape shape(grid, radius, maps.value("longitude", 0.0));
    shape.Run(maps.at("shape"));
    // Only now do borders agree and slopes exist. Heights, biomes and colours all build on that.
    shape.Finish();
    const SamplerData heights = GlobalHeights(shape, data->globalHeight);

    ResourceFolder folder(job.result, "terrain/planets/" + name);
    AddGlobalMaps(folder, *data, shape, heights, maps);
    AddLandmarks(folder, *data, shape, heights, recipe.value("landmarks", Json::array()));
    // Added after the maps and landmarks have put their ids into the definition, which is taken by
    // reference and so must live until WriteAll is through.
    folder.Add("definition.json", [&data = *data] {
        Json definition;
        TerrainGlobalData::Fields().Write(&data, definition);
        return WriteJson(definition, true);
    });
    folder.WriteAll();

    // Comes after WriteAll because it loads the files again. A planet whose ground leaves the
    // promised limits thus fails with its files already written.
    TerrainRuntime runtime(radius, *data);
    BakedMaps baked(job.result, folders.bakedHeights);
    runtime.AssignHeightmaps(*data, baked);
    CheckHeights(HeightSampler(radius, *data, std::move(runtime)), *data);
}
