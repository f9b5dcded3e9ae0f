/*
 * Turns the settings of samples and landmarks, given in metres and degrees, into numbers relative
 * to a planet, which is why both conversions ask for its radius. They start from a default
 * HeightmapShaderData and fill in just their own part, so a landmark has no tile count and a plain
 * sample no rotation. The sample's type also decides which textures it refers to; a colour has
 * none.
 */
#include "game/space/terrain/graph/SampleData.h"

#include "engine/math/Rotation.h"

int HeightmapShaderData::TilesAround(double planetRadius, float tileSize) {
    // Cut down to a whole number: a radius of 1000 and tiles of 500 give 6283 / 500 = 12.57, so
    // 12. Tiles longer than the way around give 0 as well.
    return tileSize > 0 ? int(planetRadius * 2 * pi / tileSize) : 0;
}

TextureRefKind Sample::TextureType() const {
    if (IsCubemap()) return TextureRefKind::Cubemap;
    return IsTile() ? TextureRefKind::Texture2D : TextureRefKind::None;
}

std::vector<TextureRef> Sample::GetTextureRefs(CpuCopyMode first, CpuCopyMode second) const {
    if (IsCubemap()) return {{cubemap, first, "unknown"}};
    if (!IsTile()) return {};
    if (!NeedsTex_B()) return {{texture_A, first, "unknown"}};
    return {{texture_A, first, "unknown"}, {texture_B, second, "unknown"}};
}

HeightmapShaderData Sample::GetShaderData(double planetRadius) const {
    HeightmapShaderData data;
    const bool isGround = nodeType_Editor == NodeType::SampleGround;
    data.startHeight = isGround ? 0 : startHeight;
    // Ground has no heights of its own, so its depth is `normalStrength` as a percentage of the
    // tile's size: 500 m at strength 1 gives 5 m. AspectRatio uses the same scale.
    data.endHeight = isGround ? tileSize * normalStrength * 0.01f : endHeight;
    data.tileRepeatCount = HeightmapShaderData::TilesAround(planetRadius, tileSize);
    data.smoothnessStrength = smoothnessStrength;
    data.useAntiTile = useAntiTile;
    data.hexagonSize = float(hexagonSize);
    data.hexagonEdgeBlend = edgeBlend;
    data.hexagonRotationStrength = rotationStrength;
    data.alphaModStrength = alphaModStrength;
    data.alphaModOffset = alphaModOffset;
    return data;
}

HeightmapShaderData LandmarkSample::GetShaderData(double planetRadius, const Values& values) const {
    HeightmapShaderData data;
    // The rightmost turn comes first: longitude, then latitude, then the landmark's own rotation
    // about its middle. In another order the middle would end up elsewhere.
    data.landmarkRotation =
        glm::mat4(glm::mat4_cast(AngleAxis(rotation, Double3::forward) * AngleAxis(-latitude, Double3::right) *
                                 AngleAxis(longitude, Double3::up)));
    // A landmark 200 m wide on a planet with a radius of 1000 m gets 200 * 0.5 / 1000 = 0.1.
    data.landmarkSize = size * float(0.5 / planetRadius);
    data.startHeight = values.startHeight;
    data.endHeight = values.endHeight;
    data.alphaModStrength = values.alphaModStrength;
    data.alphaModOffset = values.alphaModOffset;
    return data;
}
