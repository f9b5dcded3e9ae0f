/*
 * Makes the materials for clouds, water and air from a planet's data and keeps the changing values
 * of the clouds up to date. Variants are copies of one finished material that differ in a keyword,
 * so whatever changes after the copying has to be set on each. Clouds get their fixed values in
 * the constructor and the rest through UpdateFrame, which has to run before Shade copies them to a
 * ground material.
 */
#include "game/space/environment/sky/SkyMaterials.h"

#include <stdexcept>

#include "engine/graphics/Material.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/SkyTextures.h"
#include "game/space/planets/Planet.h"
#include "game/tools/settings/DevToggles.h"

namespace {
const std::shared_ptr<Material> MakeMaterial(const char* shader, std::string name) {
    // The toggle swaps the shader for clouds and water; the air's materials are made without this
    // function and keep theirs.
    const auto material = std::make_shared<Material>(DevToggles::disablePlanetShaders ? "PlainPlanet" : shader);
    material->name = std::move(name);
    return material;
}

void ApplyCloudLayer(Material& material, const Planet& planet, const CloudLayer& layer, const std::string& number) {
    const int tiles = planet.SizeToRepeatCount(layer.textureWidth * planet.clouds.tileSizeMultiplier, false);
    const TexturePointer tile = SkyTextures::CloudTile(layer.normal_Alpha_Tex);
    material.Set("_Tex" + number, tile);
    // Without a texture the repeat count is 0, which marks the layer as missing.
    material.Set("_Data" + number, glm::vec4(tile ? tiles : 0, layer.normalStrength, 0, 0));
}

void ApplyWaveLayer(Material& material, const OceanLayer& layer, const std::string& number) {
    const TexturePointer tile = SkyTextures::Tile(layer.waterSurfaceTex);
    material.Set("_WaveTile_" + number, tile);
    // Without a texture the strength is 0, so the layer raises no waves, though its width and
    // speed are still set.
    material.Set("_WaveTile_Data_" + number,
                 glm::vec4(layer.textureWidth, tile ? layer.normalStrength : 0, layer.speed.x, layer.speed.y));
}
}

CloudMaterials::CloudMaterials(Planet& planet) {
    const CloudData& clouds = planet.clouds;
    transition = MakeMaterial("Clouds", planet.name + " Clouds Transition");
    transition->Set("_LightColorGradient", AtmosphereSettings::LightFor(planet, {.clouds = true}));
    transition->Set("_BlendZoneSize", clouds.biPolarBlendSizeDegrees);
    transition->Set("_Cubemap", SkyTextures::CloudCube(clouds.diffuseAlphaCubemap));
    transition->Set("_Color", clouds.color);
    transition->Set("_CloudRadius", planet.radius + clouds.height);
    transition->Set("_CloudHeight", clouds.height);
    ApplyCloudLayer(*transition, planet, clouds.layer1, "1");
    ApplyCloudLayer(*transition, planet, clouds.layer2, "2");
    const auto variant = [&](const char* keyword, const char* name) {
        // Copies what has been set so far, so the shared values must all be set above.
        const auto material = std::make_shared<Material>(*transition);
        material->SetKeyword(keyword);
        material->name = planet.name + name;
        return material;
    };
    center = variant("CENTER", " Clouds Center");
    top = variant("TOP", " Clouds Top");
}

// Returns a reference to a member: copy the pointer to keep the material beyond the life of this
// object.
const std::shared_ptr<Material>& CloudMaterials::GetMaterial(TerrainUvRegion region) const {
    switch (region) {
        case TerrainUvRegion::Center: return center;
        case TerrainUvRegion::Top: return top;
        case TerrainUvRegion::Transition: return transition;
    }
    // Reached only by a value outside the three that are named.
    throw std::out_of_range("There is no such region of a planet");
}

void CloudMaterials::ForEachMaterial(const std::function<void(Material&)>& action) const {
    for (const auto& material : {transition, center, top}) action(*material);
}

// `viewHeight` is in metres, as is the clouds' height it is compared with; it picks the cover for
// that distance. `extra` runs last for each material and can therefore overwrite what is set here.
void CloudMaterials::UpdateFrame(const CloudData& clouds, const std::function<void(Material&)>& extra,
                                 const glm::vec4& offset1, const glm::vec4& offset2, double scaleFix,
                                 double viewHeight) const {
    const auto cover = CloudCoverByHeight::Evaluate(viewHeight, clouds.clueCoverByDistance);
    ForEachMaterial([&](Material& material) {
        // Needed as soon as one layer shows; with both strengths at 0, the cube map alone is left.
        material.SetKeyword("TILED", cover.layer1_CoverStrength > 0 || cover.layer2_CoverStrength > 0);
        material.Set("_Offset1", offset1);
        material.Set("_Offset2", offset2);
        material.Set("_ScaleFix", scaleFix);
        material.Set("_CloudCoverOffset", cover.cloudCoverOffset);
        material.Set("_CloudSharpness", cover.cloudCoverSharpness);
        material.Set("_CubemapCoverStrength", cover.cubemapCoverStrength);
        material.Set("_Layer1_CoverStrength", cover.layer1_CoverStrength);
        material.Set("_Layer2_CoverStrength", cover.layer2_CoverStrength);
        // Negative below the clouds: a view at 3000 metres under clouds at 5000 gives -2000.
        material.Set("_Above", viewHeight - clouds.height);
        extra(material);
    });
}

// Lets the ground know the clouds above it. Any of the three materials would do as the source, as
// these values are the same in all.
void CloudMaterials::Shade(Material& ground) const {
    static const std::vector<PropertyName> shape{"_Cubemap", "_Tex1", "_Data1", "_CloudRadius", "_CloudHeight"},
        cover{"_CloudCoverOffset", "_CloudSharpness", "_CubemapCoverStrength", "_Layer1_CoverStrength"},
        place{"_Offset1", "_Eye"};
    // Each name must already have a value, as the result of Find is used unchecked. The cover and
    // _Offset1 come from UpdateFrame, but _Eye only from the `extra` that PlanetSky::UpdateClouds
    // passes in.
    for (const auto* names : {&shape, &cover, &place})
        for (const PropertyName name : *names)
            std::visit([&](const auto& value) { ground.Set(name, value); }, *transition->Find(name));
}

WaterMaterials::WaterMaterials(Planet& planet, bool map) : material(MakeMaterial("Ocean", "Water")), map(map) {
    ApplyOceanProperties(*material, planet, map);
    // The map's water goes without cloud shading, even on a planet with clouds.
    material->SetKeyword("CLOUDED", planet.hasClouds && !map);
    material->Set("_LightColorGradient", AtmosphereSettings::LightFor(planet, {.map = map}));
    // Copied last, so that it shares all values and lacks just the keyword. On the map or without
    // clouds, the two are alike.
    cloudless = std::make_shared<Material>(*material);
    cloudless->SetKeyword("CLOUDED", false);
}

void WaterMaterials::ApplyOceanProperties(Material& material, const Planet& planet, bool map) {
    const OceanData& ocean = planet.oceanData;
    material.Set("_DeepDepth", ocean.deepDepth);
    // The map has colours of its own, while depth and waves are the same in both.
    material.Set("_ColorShallow", map ? ocean.shallowColor_Map : ocean.shallowColor);
    material.Set("_ColorDeep", map ? ocean.deepColor_Map : ocean.deepColor);
    ApplyWaveLayer(material, ocean.oceanLayer1, "1");
    ApplyWaveLayer(material, ocean.oceanLayer2, "2");
    ApplyWaveLayer(material, ocean.oceanLayer3, "3");
}

// Both are always made; whether the second is drawn is for the user to decide, as PlanetSky does
// by doSceneTransmittancePass.
AtmosphereMaterials::AtmosphereMaterials(Planet& planet)
    : lum(std::make_shared<Material>("Atmosphere")), tran(std::make_shared<Material>("AtmosphereTran")) {
    lum->name = planet.name + " Atmosphere Lum";
    tran->name = planet.name + " Atmosphere Tran";
}
