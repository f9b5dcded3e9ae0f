/*
 * Tells for each kind of node which textures it reads and works out the numbers that depend on the
 * planet's size. SetupForPlanet stores its results in the node, so it has to run before they are
 * used, and again after the radius or the settings change. The conversions themselves are shared
 * with SampleData.
 */
#include "game/space/terrain/graph/TerrainNodes.h"

#include "game/space/planets/Planet.h"

using enum CpuCopyMode;

template <class T, NodeType type> void SampleNode_Base<T, type>::SetupForPlanet(const Planet& planet) {
    sampler = sample.GetShaderData(planet.radius);
}
// The template's member is defined in this file alone, so each pair of buffer and node type in use
// needs a line here; a new pair without one would fail to link.
template struct SampleNode_Base<HeightBuffer, NodeType::SampleHeight>;
template struct SampleNode_Base<MaskBuffer, NodeType::SampleMask>;
template struct SampleNode_Base<ColorBuffer, NodeType::SampleColor>;
template struct SampleNode_Base<GroundTexBuffer, NodeType::SampleGround>;

std::vector<TextureRef> SampleBiomeMaskNode::GetTextureRefs() const {
    return {{biomeCubemap, CPU_RG, "SampleBiomeMask"}};
}

std::vector<TextureRef> TemperatureVegetationNode::GetTextureRefs() const {
    // The two lookups differ in their copy mode: the diffuse one asks for none, the biome one for
    // CPU_RG.
    return {{vegetationTexture, CPU_R, "TempVeg"},
            {diffuseLookup, CpuCopyMode::None, "TempVeg"},
            {biomeLookup, CPU_RG, "TempVeg"}};
}

void SampleLandmark_Base::SetupForPlanet(const Planet& planet) {
    // Place and size come from `landmarkData`, heights and alpha numbers from ValuesOfSample, so
    // one setup serves landmarks with different values.
    sampler = landmarkData.GetShaderData(planet.radius, ValuesOfSample());
}
std::vector<TextureRef> SampleLandmarkHeightNode::GetTextureRefs() const {
    return {{texture_A, CPU_R, "LandmarkHeight"},
            {texture_B, CpuCopyMode::None, "LandmarkHeight"},
            {texture_C, CPU_R, "LandmarkHeight"}};
}
std::vector<TextureRef> SampleLandmarkMaskNode::GetTextureRefs() const { return {{texture_A, CPU_R, "LandmarkMask"}}; }

template <class T> void SampleErosion_Base<T>::SetupForPlanet(const Planet& planet) {
    // Only the count depends on the planet. It is a whole number, and 0 if `tileSize` isn't above
    // 0.
    tileRepeatCount = HeightmapShaderData::TilesAround(planet.radius, tileSize);
}
template struct SampleErosion_Base<HeightBuffer>;
template struct SampleErosion_Base<ColorBuffer>;

std::vector<TextureRef> SampleErosionHeightNode::GetTextureRefs() const {
    return {{texture_A, CPU_R, "ErosionHeight"}, {texture_B, CpuCopyMode::None, "ErosionHeight"}};
}
std::vector<TextureRef> SampleErosionColorNode::GetTextureRefs() const {
    return {{texture_A, CpuCopyMode::None, "ErosionColor"}};
}
std::vector<TextureRef> SampleErosionTintNode::GetTextureRefs() const {
    return {{texture_A, CpuCopyMode::None, "ErosionTint"}};
}
