// What lies at one's feet: tiles of grass, sand or rock, wider with the distance. They bring no colour of their own, but
// the light and dark of the one that the ground has.
#keywords SINGLE_LAYER
#property textures _GroundTexturesArray
#property float _LodCount 6
#property float[12] _LodScales
#property vector[16] _GroundLayers_Meta
#property vector[16] _GroundLayers_Properties
#property vector[16] _GroundLayers_TintA
#property vector[16] _GroundLayers_TintB
#property vector[16] _GroundLayers_TintW
#property vector[6] _Biomes_GroundLayers
#property vector _Right 1 0 0
#property vector _Forward 0 0 1
#property vector[12] _Offset
#property float _Slant 16

const float firstLevelEnds = 9, levelStep = 1.667, fadesFrom = 500, fadesTo = 2500;  // metres

struct Detail {
    vec3 shade;  // times the broad colour
    vec3 slope;  // added to the normal
    float open, height, smoothness;
};

// Where the eye looks at, along the tiles, and how that changes from pixel to pixel. Metres.
struct DetailPlace {
    vec2 at, across, up;
};
vec2 AlongTiles(vec3 way) { return vec2(dot(_Right.xyz, way), dot(_Forward.xyz, way)); }
// Seen at a slant, the ground would blur where textures are smoothed the same in all directions.
DetailPlace DetailPlaceOf(vec3 position) {
    vec2 across = AlongTiles(dFdx(position)), up = AlongTiles(dFdy(position));
    float a = length(across) + 1e-6, b = length(up) + 1e-6;
    return DetailPlace(AlongTiles(position), across * min(1, _Slant * b / a), up * min(1, _Slant * a / b));
}

vec4 TileTexel(int layer, int level, DetailPlace place, out int slot) {
    slot = 2 * layer + int(level >= _GroundLayers_Meta[2 * layer].x);
    float scale = _LodScales[level];
    vec2 at = place.at * scale + _Offset[level].xy;
    if ((level & 1) != 0) at = at.yx + 0.37;  // so no pattern lines up
    vec2 across = place.across * scale, up = place.up * scale;
    vec4 texel = textureGrad(_GroundTexturesArray, vec3(at, _GroundLayers_Meta[slot].y), across, up);
    texel.yz = texel.yz * 2 - 1;
    if ((level & 1) != 0) texel.yz = texel.zy;
    return texel;
}

Detail DetailOf(int layer, int level, float next, DetailPlace place) {
    int slot;
    vec4 texel = vec4(0);
    vec3 shade = vec3(0);
    for (int i = 0; i < 2; ++i) {
        float part = i == 0 ? 1 - next : next;
        if (part <= 0) continue;
        vec4 found = TileTexel(layer, level + i, place, slot);
        vec4 values = _GroundLayers_Properties[slot];
        found.yz *= values.y * (1 - 0.35 * min(level + i, 2));
        texel += part * found;
        vec3 dark = _GroundLayers_TintA[slot].rgb, light = _GroundLayers_TintB[slot].rgb;
        shade += part * mix(dark, light, 0.5 + (found.r - 0.5) * values.z) / max(_GroundLayers_TintW[slot].rgb, 0.001);
    }
    float open = 0.72 + 0.28 * smoothstep(0, 0.5, texel.a);
    return Detail(shade, _Right.xyz * texel.y + _Forward.xyz * texel.z, open, texel.a, _GroundLayers_TintB[slot].w);
}

// The two grounds that there is most of, and how much.
struct Grounds {
    ivec2 layers;
    vec2 parts;
};
void AddGround(inout Grounds found, int layer, float part) {
    if (layer == found.layers.x) found.parts.x += part;
    else if (part > found.parts.x) {
        found.layers = ivec2(layer, found.layers.x);
        found.parts = vec2(part, found.parts.x);
    } else if (part > found.parts.y) found.layers.y = layer, found.parts.y = part;
}
Grounds GroundsOf(vec4 weightsABCD, vec2 weightsEF, float share2) {
    float weights[6] =
        float[](weightsABCD.x, weightsABCD.y, weightsABCD.z, weightsABCD.w, weightsEF.x, weightsEF.y);
    Grounds found = Grounds(ivec2(-1), vec2(0));
    for (int i = 0; i < 6; ++i) {
        if (weights[i] <= 0.01) continue;
        AddGround(found, int(_Biomes_GroundLayers[i].x), weights[i] * (1 - share2));
        AddGround(found, int(_Biomes_GroundLayers[i].y), weights[i] * share2);
    }
    return found;
}

// Where two grounds meet, the higher one shows: grass ends in tongues on sand.
Detail DetailAt(Grounds grounds, DetailPlace place, float distance) {
    float level = min(max(log2(distance / firstLevelEnds) / levelStep, 0), _LodCount - 1);
    float next = smoothstep(0.333, 0.667, fract(level));
    Detail first = DetailOf(max(grounds.layers.x, 0), int(level), next, place);
#ifndef SINGLE_LAYER
    float more = grounds.parts.y - grounds.parts.x;
    if (grounds.layers.y >= 0 && more > -0.62) {
        Detail second = DetailOf(grounds.layers.y, int(level), next, place);
        float part = smoothstep(-0.12, 0.12, more + 0.5 * (second.height - first.height));
        first.shade = mix(first.shade, second.shade, part);
        first.slope = mix(first.slope, second.slope, part);
        first.open = mix(first.open, second.open, part);
        first.smoothness = mix(first.smoothness, second.smoothness, part);
    }
#endif
    float fade = smoothstep(fadesFrom, fadesTo, distance);
    first.shade = mix(first.shade, vec3(1), fade);
    first.slope *= 1 - fade;
    first.open = mix(first.open, 0.95, fade);
    return first;
}
