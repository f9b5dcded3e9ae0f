/*
 * Lists the file fields of the records for a body's look, converts colours to hex text and back,
 * and blends cloud cover between heights.
 */
#include "game/space/planets/PlanetLook.h"

#include <algorithm>

DEFINE_FIELDS(OceanLayer, waterSurfaceTex, textureWidth, normalStrength, speed)
DEFINE_FIELDS(OceanData, deepDepth, shallowColor, deepColor, shallowColor_Map, deepColor_Map, oceanLayer1, oceanLayer2,
              oceanLayer3)
DEFINE_FIELDS(CloudCoverByHeight, height, cloudCoverOffset, cloudCoverSharpness, cubemapCoverStrength,
              layer1_CoverStrength, layer2_CoverStrength)
DEFINE_FIELDS(CloudLayer, normal_Alpha_Tex, textureWidth, normalStrength, speed)
DEFINE_FIELDS(CloudData, height, diffuseAlphaCubemap, color, layer1, layer2, tileSizeMultiplier, clueCoverByDistance,
              biPolarBlendSizeDegrees, brightnessMultiplier, directionalLightStrength, ambientLightStrength)
DEFINE_FIELDS(RingData, startHeight, endHeight, radialTexture, tint)
DEFINE_FIELDS(SunData, scale)
DEFINE_FIELDS(MapData, textColor)
DEFINE_FIELDS(GroundLighting, ground_GI, groundBrightness, space_GI, spaceBrightness)

std::string TextForm<FileColour>::Write(const FileColour& colour) {
    // Values outside 0 to 1 are clamped so that each channel fits two hex digits: 0.5 becomes
    // 127.5, is rounded to 128 and written as 80.
    const auto digits = [](float value) { return int(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
    // Room for the #, eight digits and the closing zero.
    char text[10];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", digits(colour.r), digits(colour.g), digits(colour.b),
                  digits(colour.a));
    return text;
}

// Whatever error the parsing raises leaves as a JsonError, the only kind to which ReadRecord adds
// the file's path.
FileColour TextForm<FileColour>::Read(std::string_view text) {
    try {
        return Colour::FromHex(text);
    } catch (const std::exception& error) { throw JsonError(error.what()); }
}

CloudCoverByHeight CloudCoverByHeight::Evaluate(double height, const std::vector<CloudCoverByHeight>& entries) {
    for (std::size_t i = 1; i < entries.size(); ++i) {
        const CloudCoverByHeight &a = entries[i - 1], &b = entries[i];
        // Stops at the first pair whose upper entry reaches the height, which works only if the
        // entries are sorted.
        if (height > b.height) continue;
        const double span = b.height - a.height;
        // Between entries at 1000 and 3000, a height of 1500 gives 0.25. Below the first entry the
        // clamp holds t at 0; two entries at one height would otherwise divide by zero.
        const float t = span > 0 ? float(std::clamp((height - a.height) / span, 0.0, 1.0)) : 0;
        const auto between = [&](float CloudCoverByHeight::*field) { return std::lerp(a.*field, b.*field, t); };
        // The blended result has height 0, not the height asked for.
        return {0,
                between(&CloudCoverByHeight::cloudCoverOffset),
                between(&CloudCoverByHeight::cloudCoverSharpness),
                between(&CloudCoverByHeight::cubemapCoverStrength),
                between(&CloudCoverByHeight::layer1_CoverStrength),
                between(&CloudCoverByHeight::layer2_CoverStrength)};
    }
    // Reached above the last entry, or when there is just one. For an empty list the index wraps
    // round and at throws.
    return entries.at(entries.size() - 1);
}
