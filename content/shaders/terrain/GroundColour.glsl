// What colour the ground has, in linear light: the planet's map of colours, and within each of its texels the
// patches and tones of the two materials that every biome has. Texels are metres.
#property cube _GlobalDiffuse
#property texture _AntiTileNoise
#property float _BipolarTransitionSize 0.02
#property float globalAlphaMod 0
#property vector globalAlphaModColor

// Tiles around the planet's y axis, and near its poles around the z axis.
struct Tiles {
    vec2 around, over;
    float blend;
};
Tiles TilesAt(vec3 up) {
    const float half_turn = 3.14159265;
    Tiles tiles;
    tiles.blend = smoothstep(0, 1, (abs(up.y) - 0.5) / _BipolarTransitionSize);
    tiles.around = vec2(atan(up.x, up.z), atanh(clamp(up.y, -0.99, 0.99))) / half_turn;
    tiles.over = vec2(atan(up.x, -up.y), atanh(clamp(up.z, -0.99, 0.99))) / half_turn;
    return tiles;
}

// Soft patches of one width, around 0. The turned grid has whole numbers, so it has no seam.
float Patches(Tiles tiles, float km, float turn, float texel) {
    float count = 2 * 3.14159265 * _Radius / (km * 1000);
    vec2 grid = round(count * vec2(cos(turn), sin(turn)));
    mat2 turned = mat2(grid.x, grid.y, -grid.y, grid.x);
    float size = log2(max(texel * textureSize(_AntiTileNoise, 0).x / (km * 500), 1)), value = -0.5;
    if (tiles.blend < 1) value += (1 - tiles.blend) * textureLod(_AntiTileNoise, turned * tiles.around, size).r;
    if (tiles.blend > 0) value += tiles.blend * textureLod(_AntiTileNoise, turned * tiles.over, size).r;
    return value;
}

// Both materials of a place, its biomes mixed: their middle tones, and how far these go to either side.
struct Materials {
    vec3 first, second, firstSpan, secondSpan;
    float unmapped;  // 1: the colours are theirs alone
};

// Alpha: how much of the second material there is.
vec4 GroundColour(vec3 up, float height, float slope, Materials materials, float texel) {
    Tiles tiles = TilesAt(up);
    float p0 = Patches(tiles, 71, 0.35, texel), p1 = Patches(tiles, 17, 0.9, texel);
    float p2 = Patches(tiles, 3.1, 1.3, texel), p3 = Patches(tiles, 0.4, 0.6, texel);
    vec4 map = texture(_GlobalDiffuse, up);
    float share = map.a, far = smoothstep(400, 2500, texel);
    float limit = 0.06 + 0.88 * clamp(0.5 + 0.45 * p0 + 0.45 * p1 + 0.28 * p2 + 0.1 * p3, 0, 1);
    float share2 = share <= 0 || share >= 1 ? share : mix(smoothstep(limit - 0.09, limit + 0.09, share), share, far);
    share2 = max(share2, smoothstep(0.45, 0.75, slope) * (1 - far));
    float tone = mix(smoothstep(0.2, 0.8, 0.5 + 0.5 * p1 + 0.55 * p2 + 0.3 * p3), 0.5, smoothstep(12, 160, texel));
    vec3 middle = mix(materials.first, materials.second, share2);
    vec3 toned = middle + (tone - 0.5) * mix(materials.firstSpan, materials.secondSpan, share2);
    vec3 colour = mix(map.rgb * toned / max(middle, 0.001), toned, max(min(1, 1.4 * abs(share2 - share)), materials.unmapped));
    if (globalAlphaMod != 0) {
        float shore = smoothstep(1, 0.55, (height + 1.2 * p3) / globalAlphaMod) * (1 - smoothstep(300, 900, texel));
        colour = mix(colour, globalAlphaModColor.rgb, shore);
    }
    return vec4(colour, share2);
}
