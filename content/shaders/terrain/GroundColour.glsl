// What colour the ground has, in linear light: the planet's map of colours, and within each of its texels the patches
// and tones of the two materials that every biome has. Texels are metres. GroundShare.cpp knows the patches, too.
#keywords Center Top Landmarks AlphaMod
#property cube _GlobalDiffuse
#property cube _GlobalBiomeMaskR
#property int _GlobalBiomeMaskActive 0
#property float defaultBiomeIndex_Temp 0
#property float globalAlphaMod 0
#property vector globalAlphaModColor
#property texture _AntiTileNoise
#property float _AntiTileSteps 5
#property float _AntiTileSharpness 4
#property float _AntiTileScale 0.2
#property vector[8] _AntiTileOffsets
#property float _BipolarTransitionSize 0.02
#property int _LandmarkCount 0
#property vector[6] _Landmarks_Meta
#property vector[6] _Landmarks_TexIndex
#property matrix[6] _Landmarks_Rotations
#property vector[6] _Landmarks_SizeStartEnd
#property textures _LandmarkMaskArray0
#property textures _LandmarkMaskArray1
#property textures _LandmarkMaskArray2
#property vector[6] _Biomes_GroundLayers
#property vector[18] _HeightmapLayers_Meta
#property vector[18] _HeightmapLayers_Flags
#property vector[18] _HeightmapLayers_Height
#property vector[18] _HeightmapLayers_Color
#property int _AlphaModLayer 0
#property textures _HeightmapArray0
#property textures _HeightmapArray1
#property textures _HeightmapArray2

// Tiles around the planet's y axis, and near its poles around the z axis.
struct Tiles {
    vec2 around, over;
    float blend;
};
Tiles TilesAt(vec3 up) {
    const float halfTurn = 3.14159265;
    Tiles tiles;
#ifdef Center
    tiles.blend = 0;
#elif defined(Top)
    tiles.blend = 1;
#else
    tiles.blend = smoothstep(0, 1, (abs(up.y) - 0.5) / _BipolarTransitionSize);
#endif
#ifndef Top
    tiles.around = vec2(atan(up.x, up.z), atanh(clamp(up.y, -0.99, 0.99))) / halfTurn;
#endif
#ifndef Center
    tiles.over = vec2(atan(up.x, -up.y), atanh(clamp(up.z, -0.99, 0.99))) / halfTurn;
#endif
    return tiles;
}

// Soft patches of one width, around 0. The turned grid has whole numbers, so it has no seam. Bent by wider ones, in
// tiles, it doesn't look woven.
float Patches(Tiles tiles, float km, float turn, float texel, vec2 bent) {
    float count = 2 * 3.14159265 * _Radius / (km * 1000);
    vec2 grid = round(count * vec2(cos(turn), sin(turn)));
    mat2 turned = mat2(grid.x, grid.y, -grid.y, grid.x);
    float size = log2(max(texel * textureSize(_AntiTileNoise, 0).x / (km * 500), 1)), value = -0.5;
#ifndef Top
    value += (1 - tiles.blend) * textureLod(_AntiTileNoise, turned * tiles.around + bent, size).r;
#endif
#ifndef Center
    value += tiles.blend * textureLod(_AntiTileNoise, turned * tiles.over + bent, size).r;
#endif
    return value;
}

// The outermost texels of a face lie on the cube's edges.
vec3 OnCube(vec3 up, float texels) {
    vec3 side = abs(up);
    float most = max(side.x, max(side.y, side.z));
    return up * mix(vec3(1 - 1 / texels), vec3(1), greaterThanEqual(side, vec3(most)));
}

// Biomes A to F. Four of them sit at the corners of a square, cut along its diagonal; landmarks bring their own.
float[6] BiomesAt(vec3 up) {
    float weights[6] = float[](0, 0, 0, 0, 0, 0);
    if (_GlobalBiomeMaskActive == 0) weights[int(defaultBiomeIndex_Temp)] = 1;
    else {
        vec2 mask = texture(_GlobalBiomeMaskR, OnCube(up, textureSize(_GlobalBiomeMaskR, 0).x)).rg;
        float both = mask.r + mask.g;
        if (both <= 1) weights[0] = 1 - both, weights[1] = mask.r, weights[2] = mask.g;
        else weights[1] = 1 - mask.g, weights[2] = 1 - mask.r, weights[3] = both - 1;
    }
#ifdef Landmarks
    for (int i = 0; i < _LandmarkCount; ++i) {
        int own = int(_Landmarks_Meta[i].w);
        if (_Landmarks_Meta[i].x == 0 || own < 0) continue;
        vec3 place = mat3(_Landmarks_Rotations[i]) * up;
        vec2 on = 0.5 * place.xy / _Landmarks_SizeStartEnd[i].xy + 0.5;
        if (place.z > 0 || min(on.x, on.y) < 0 || max(on.x, on.y) > 1) continue;
        vec2 slot = _Landmarks_TexIndex[i].zw;
        vec3 at = vec3(on, slot.y);
        float part = slot.x == 0   ? textureLod(_LandmarkMaskArray0, at, 0).r
                     : slot.x == 1 ? textureLod(_LandmarkMaskArray1, at, 0).r
                                   : textureLod(_LandmarkMaskArray2, at, 0).r;
        for (int k = 0; k < 6; ++k) weights[k] += part * (float(k == own) - weights[k]);
    }
#endif
    return weights;
}

// A tiled height map, as heights are made of it: 0 to 1.
float LayerTexel(vec2 slot, vec2 place, float size) {
    vec3 at = vec3(place, slot.y);
    return slot.x == 0   ? textureLod(_HeightmapArray0, at, size).r
           : slot.x == 1 ? textureLod(_HeightmapArray1, at, size).r
                         : textureLod(_HeightmapArray2, at, size).r;
}
float LayerVariant(vec2 slot, int variant, bool turned, vec2 place, float size) {
    const vec2 turns[4] = vec2[](vec2(1, 0), vec2(0, 1), vec2(-1, 0), vec2(0, -1));
    vec2 turn = turns[turned ? variant & 3 : 0];
    vec2 there = vec2(place.x * turn.x - place.y * turn.y, place.y * turn.x + place.x * turn.y);
    return LayerTexel(slot, there + _AntiTileOffsets[variant & 7].xy, size);
}
float LayerTile(int layer, vec2 uv, float size) {
    vec2 slot = _HeightmapLayers_Meta[layer].yz;
    float repeat = _HeightmapLayers_Meta[layer].w;
    if (_HeightmapLayers_Flags[layer].y == 0) return LayerTexel(slot, uv * repeat, size);
    float noise = textureLod(_AntiTileNoise, uv * max(1, round(_AntiTileScale * repeat)), 0).r * _AntiTileSteps;
    int variant = int(noise);
    bool turned = _HeightmapLayers_Flags[layer].y == 1;
    float part = smoothstep(0, 1, (noise - variant) * _AntiTileSharpness), value = 0;
    if (part < 1) value += (1 - part) * LayerVariant(slot, variant, turned, uv * repeat, size);
    if (part > 0) value += part * LayerVariant(slot, variant + 1, turned, uv * repeat, size);
    return value;
}
float LayerAt(int layer, Tiles tiles, float texel) {
    float size = max(log2(texel) + _HeightmapLayers_Flags[layer].w, 0), value = 0;
#ifndef Top
    if (tiles.blend < 1) value += (1 - tiles.blend) * LayerTile(layer, tiles.around, size);
#endif
#ifndef Center
    if (tiles.blend > 0) value += tiles.blend * LayerTile(layer, tiles.over, size);
#endif
    return value;
}

// Alpha: how much of the second material there is.
vec4 GroundColour(vec3 up, float height, float slope, float texel) {
    Tiles tiles = TilesAt(up);
    float p0 = Patches(tiles, 71, 0.35, texel, vec2(0)), p1 = Patches(tiles, 17, 0.9, texel, 0.3 * vec2(p0, -p0));
    float p2 = Patches(tiles, 3.1, 1.3, texel, 0.35 * vec2(p1, p0));
    float p3 = Patches(tiles, 0.4, 0.6, texel, 0.35 * vec2(p2, p1));
    float p4 = Patches(tiles, 0.11, 0.2, texel, 0.35 * vec2(p3, p2));
    float texels = textureSize(_GlobalDiffuse, 0).x;
    vec4 map = texture(_GlobalDiffuse, OnCube(up, texels));
    float share = map.a, far = smoothstep(400, 2500, texel);
    float weights[6] = BiomesAt(up), bySlope = 0;
    for (int i = 0; i < 6; ++i) bySlope += weights[i] * _Biomes_GroundLayers[i].z;
    float patched = 0.5 + 0.45 * p0 + 0.45 * p1 + 0.28 * p2 + 0.1 * p3;
    // Snow holds on shelves, the more the higher they lie.
    float shelf = 0.1 / (0.1 + slope) * mix(0.5, 1.25, smoothstep(100, 280, height)) + 0.12 * (p2 + p3);
    float limit = 0.06 + 0.88 * clamp(mix(patched, shelf, bySlope), 0, 1);
    float share2 = share <= 0 || share >= 1 ? share : mix(smoothstep(limit - 0.09, limit + 0.09, share), share, far);
    float tone = mix(smoothstep(0.2, 0.8, 0.5 + 0.5 * p1 + 0.55 * p2 + 0.5 * p3 + 0.35 * p4), 0.5, smoothstep(12, 160, texel));

    vec3 a = vec3(0), b = a, c = a, d = a;  // both tints of the first ground and of the second
    for (int i = 0; i < 6; ++i) {
        a += weights[i] * tints[4 * i].rgb;
        b += weights[i] * tints[4 * i + 1].rgb;
        c += weights[i] * tints[4 * i + 2].rgb;
        d += weights[i] * tints[4 * i + 3].rgb;
    }
    // Steep faces are rock, but not where a crater's bright rays cross them.
    float ray = dot(map.rgb, vec3(1)) / max(dot(mix(a + b, c + d, share2), vec3(0.5)), 0.001);
    share2 = max(share2, smoothstep(0.45, 0.75, slope) * (1 - far) * smoothstep(1.5, 1.2, ray));
    vec3 middle = mix(0.5 * (a + b), 0.5 * (c + d), share2), toned = mix(mix(a, b, tone), mix(c, d, tone), share2);
    // Only landmarks bring the last two biomes, and the map knows nothing of them.
    float unmapped = texels > 1 ? weights[4] + weights[5] : 1;
    vec3 colour = mix(map.rgb * toned / max(middle, 0.001), toned, max(min(1, 1.4 * abs(share2 - share)), unmapped));
#ifdef AlphaMod
    vec4 layer = _HeightmapLayers_Height[_AlphaModLayer];
    float cover = weights[_AlphaModLayer / 3] * clamp(layer.z * (LayerAt(_AlphaModLayer, tiles, texel) + layer.w), 0, 1);
    cover *= smoothstep(0.35, 0.12, slope);
    colour = mix(colour, _HeightmapLayers_Color[_AlphaModLayer].rgb, cover);
#endif
    if (globalAlphaMod != 0) {
        float shore = smoothstep(1, 0.55, (height + 1.2 * p3) / globalAlphaMod) * (1 - smoothstep(50, 350, texel));
        colour = mix(colour, globalAlphaModColor.rgb, shore);
    }
    return vec4(colour, share2);
}
