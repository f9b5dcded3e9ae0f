// What lies at one's feet: tiles of grass, sand or rock, wider with the distance. They bring no colour of their own, but
// the light and dark of the one that the ground has.
#keywords SINGLE_LAYER
#property textures _GroundTexturesArray
#property float _LodCount 6
#property float[12] _LodScales
#property vector[16] _GroundLayers
#property vector[6] _Biomes_GroundLayers
#property vector _Right 1 0 0
#property vector _Forward 0 0 1
#property vector[12] _Offset
#property float _Slant 16

// The corners hand over what all pixels share: see SteadyAir.glsl.
#ifdef VERTEX
#ifdef CARD
void HandOverTiles() {}
#else
flat out vec3 tileAxes[2];
flat out vec2 biomeGrounds[6];
void HandOverTiles() {
    tileAxes = vec3[](_Right.xyz, _Forward.xyz);
    for (int i = 0; i < 6; ++i) biomeGrounds[i] = _Biomes_GroundLayers[i].xy;
}
#endif
#else
#ifdef CARD
#define tileAxes vec3[](_Right.xyz, _Forward.xyz)
#define biomeGrounds _Biomes_GroundLayers
#else
flat in vec3 tileAxes[2];
flat in vec2 biomeGrounds[6];
#endif

const float firstLevelEnds = 9, levelStep = 1.667, fadesFrom = 500, fadesTo = 2500;  // metres

// From afar, ground only has its broad colour.
float NearnessAt(float distance) { return smoothstep(fadesTo, fadesFrom, distance); }

struct Detail {
    vec3 shade;  // times the broad colour
    vec2 slope;  // added to the normal, along the tiles
    float height, smoothness;
};

// Where the eye looks at, along the tiles, and how that changes from pixel to pixel. Metres.
struct DetailPlace {
    vec2 at, across, up;
};
vec2 AlongTiles(vec3 way) { return vec2(dot(tileAxes[0], way), dot(tileAxes[1], way)); }
// Seen at a slant, the ground would blur where textures are smoothed the same in all directions.
DetailPlace DetailPlaceOf(vec3 position) {
    vec2 across = AlongTiles(dFdx(position)), up = AlongTiles(dFdy(position));
    float a = length(across) + 1e-6, b = length(up) + 1e-6;
    return DetailPlace(AlongTiles(position), across * min(1, _Slant * b / a), up * min(1, _Slant * a / b));
}

// GroundRuntime::Slot packs what is known of a ground: each number that a pixel looks up by itself costs.
Detail TileAt(int layer, int level, DetailPlace place) {
    int slot = 2 * layer;
    if (level >= _GroundLayers[slot].w) ++slot;  // the far one
    vec3 ground = _GroundLayers[slot].xyz;
    vec3 contrast = unpackUnorm4x8(uint(ground.x)).rgb * 4 - 2, finish = unpackUnorm4x8(uint(ground.y)).xyz;
    float slice = mod(ground.z, 256), repeats = floor(ground.z / 256);  // whole numbers: offsets leave out whole tiles
    float scale = _LodScales[level] * repeats;
    vec2 at = place.at * scale + _Offset[level].xy * repeats;
    bool turned = (level & 1) != 0;  // so no pattern lines up
    if (turned) at = at.yx + 0.37;
    vec4 texel = textureGrad(_GroundTexturesArray, vec3(at, slice), place.across * scale, place.up * scale);
    vec2 slope = (texel.yz * 2 - 1) * (2 * finish.y * (1 - 0.35 * min(level, 2)));
    return Detail(1 + (texel.r - finish.x) * contrast, turned ? slope.yx : slope, texel.a, finish.z);
}
void Add(inout Detail sum, Detail tile, float part) {
    sum.shade += part * tile.shade;
    sum.slope += part * tile.slope;
    sum.height += part * tile.height;
    sum.smoothness += part * tile.smoothness;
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
    vec2 most = vec2(0);
    vec4 theirs = vec4(0);  // both grounds of the two biomes that there is most of
    for (int i = 0; i < 6; ++i) {
        if (weights[i] > most.x) theirs = vec4(biomeGrounds[i].xy, theirs.xy), most = vec2(weights[i], most.x);
        else if (weights[i] > most.y) theirs.zw = biomeGrounds[i].xy, most.y = weights[i];
    }
    Grounds found = Grounds(ivec2(0), vec2(0));
    AddGround(found, int(theirs.x), most.x * (1 - share2));
    AddGround(found, int(theirs.y), most.x * share2);
    AddGround(found, int(theirs.z), most.y * (1 - share2));
    AddGround(found, int(theirs.w), most.y * share2);
    return found;
}

// Where two grounds meet, the higher one shows: grass ends in tongues on sand. Up to four tiles count, two levels of
// each ground, but mostly a single one does: where processors draw, only a loop really leaves out the others, and only
// one that asks at its end. Else they go through it once more than needed.
Detail DetailAt(Grounds grounds, DetailPlace place, float distance) {
    float level = min(max(log2(distance / firstLevelEnds) / levelStep, 0), _LodCount - 1);
    float next = smoothstep(0.333, 0.667, fract(level)), more = grounds.parts.y - grounds.parts.x;
    bool blends = next > 0 && next < 1;
    int levels = blends ? 2 : 1, tiles = levels;
#ifndef SINGLE_LAYER
    if (more > -0.45) tiles += levels;  // else it would hardly ever lie higher
#endif
    Detail first = Detail(vec3(0), vec2(0), 0, 0), second = first;
    int i = 0;
    do {
        bool isFirst = i < levels, isNext = blends ? (i & 1) != 0 : next == 1;
        Detail tile = TileAt(isFirst ? grounds.layers.x : grounds.layers.y, int(level) + int(isNext), place);
        float part = isNext ? next : 1 - next;
        Add(first, tile, isFirst ? part : 0);
        Add(second, tile, isFirst ? 0 : part);
    } while (++i < tiles);
    float part = tiles > levels ? smoothstep(-0.12, 0.12, more + 0.5 * (second.height - first.height)) : 0;
    Detail seen = Detail(vec3(0), vec2(0), 0, 0);
    Add(seen, first, 1 - part);
    Add(seen, second, part);
    float near = NearnessAt(distance);
    seen.shade = mix(vec3(1), seen.shade, near);
    seen.slope *= near;
    seen.smoothness *= near;
    return seen;
}
float OpenAt(Detail detail, float distance) {  // less in hollows
    return mix(1, 0.72 + 0.28 * smoothstep(0, 0.5, detail.height), NearnessAt(distance));
}
#endif
