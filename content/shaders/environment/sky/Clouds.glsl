// A layer of clouds around a planet, seen from below and from above. Corners carry the way from the planet's middle as
// their normal, along the axes of the ground. Tiles lie around the equator (CENTER), over the poles (TOP), or both are
// blended. From high up they would repeat and are left out (TILED is off).
//
// Corners hand over all that changes evenly or not at all: a pixel has enough to do with its look-ups.
#keywords CENTER TOP TILED
#queue transparent
#blend alpha
#depth test
#cull off
#property colour _Color #FFFFFF
#property texture _Tex2 white
#property vector _Data2 640 1
#property vector _Offset2
#property float _BlendZoneSize 36
#property float _ScaleFix 1
#property float _Layer2_CoverStrength 0
#property float _Above 0
#include "Air.glsl"
#include "GroundLight.glsl"
#include "CloudLayer.glsl"

const float sideLight = 4;  // how much brighter it is where there is less cloud 350 m further towards the sun

#vertex
out vec4 fromEye;                  // metres, and how many of them up
out vec3 ground, towardsSun;       // ways from the planet's middle, here and 350 m further
out vec4 turns;                    // from the eye: around the equator, and around an axis that leaves the poles flat
out vec4 slope;                    // height of the sun; how a slope of the tile faces it; the reach of its light
out vec3 ownLight, sunlit;         // seen through the air
flat out vec4 thickness;           // from nothing, from the cube, from both tiles
flat out vec4 tiles;               // how many go round, and which of their sizes shows a metre away
flat out vec4 start1, start2;      // of the tiles, at the eye; as the turns
flat out vec4 edge;                // towards the horizon by sine and by distance; the whole layer's share; its underside

void HandOverLayer() {
    vec3 strength = vec3(_CubemapCoverStrength, 0, 0);
#ifdef TILED
    if (_Data1.x > 0) strength.y = _Layer1_CoverStrength;
    if (_Data2.x > 0) strength.z = _Layer2_CoverStrength;
#endif
    float usual = 0.5 - _CloudCoverOffset - 0.5 * (strength.x + strength.y + strength.z);
    thickness = vec4(usual, strength) * _CloudSharpness;
    tiles = vec4(_Data1.x, _Data2.x, SizeOf(_Tex1, _Data1.x), SizeOf(_Tex2, _Data2.x));
    start1 = TileStart(_Offset1, _Data1.x);
    start2 = TileStart(_Offset2, _Data2.x);
    float share = smoothstep(10, 120, abs(_Above));
    edge = _Above < 0 ? vec4(1 / 0.07, 0, share, 0.42)
                      : vec4(vec2(_CloudRadius + _Above, 1) / (-0.12 * _CloudRadius), share, 0.9);
}

void main() {
    vec3 worldPosition = ObjectToWorld(vertexPosition), glance = normalize(worldPosition);
    fromEye = vec4(worldPosition, dot(worldPosition, dirUp.xyz)) * _ScaleFix;
    ground = vertexNormal;
    turns = AroundFromEye(ground);
    float sunHeight = dot(ground, _LightDir.xyz), steepness = 10 * _Data1.y * _Data1.x / (wholeTurn * _CloudRadius);
    vec3 step = (_LightDir.xyz - ground * sunHeight) * 350;
    towardsSun = ground + step / _CloudRadius;
    vec2 along = vec2(step.x * ground.z - step.z * ground.x, step.y);
    slope = vec4(sunHeight, along * (sideLight * _Layer1_CoverStrength * steepness), LightReach());
    Veil veil = VeilBefore(worldPosition);
    sunlit = _Color.rgb * veil.through * (_LightIntensity * sunShare);
    ownLight = _Color.rgb * veil.through * Skylight(sunHeight, 1) * sunShare + veil.light;
    HandOverLayer();
    gl_Position = worldToScreen * vec4(worldPosition, 1);
    // Half of the layer lies well beyond the horizon.
    if (_Above > 0 ? dot(NormalToWorld(vertexNormal), glance) > 0.1 : dot(glance, dirUp.xyz) < up_horizon - 0.1)
        gl_Position = vec4(0, 0, -2, 1);
}

#fragment
in vec4 fromEye;
in vec3 ground, towardsSun;
in vec4 turns;
in vec4 slope;
in vec3 ownLight, sunlit;
flat in vec4 thickness;
flat in vec4 tiles;
flat in vec4 start1, start2;
flat in vec4 edge;
out vec4 pixel;

// The tile's normal (green and blue) and how much cloud it holds (alpha).
vec4 TileAt(sampler2D tile, float count, vec4 start, float size) {
    vec4 place = turns * count + start;
#ifdef CENTER
    return textureLod(tile, place.xy, size);
#elif defined(TOP)
    return textureLod(tile, place.zw, size);
#else
    float polar = clamp((abs(asin(clamp(normalize(ground).y, -1, 1))) - 0.7853982) / radians(_BlendZoneSize) + 0.5, 0, 1);
    return mix(textureLod(tile, place.xy, size), textureLod(tile, place.zw, size), polar);
#endif
}

void main() {
    float square = dot(fromEye.xyz, fromEye.xyz), size = 0.5 * log2(square), wideSize = size + log2(0.002 / 450);
    float wide = textureLod(_Cubemap, ground, wideSize).r, thick = thickness.x + thickness.y * wide;
#ifdef TILED
    vec4 tile = TileAt(_Tex1, tiles.x, start1, size + tiles.z);
    thick += thickness.z * tile.a + thickness.w * TileAt(_Tex2, tiles.y, start2, size + tiles.w).a;
    float side = dot(tile.gb - 0.5, slope.yz);
#else
    float side = sideLight * _CubemapCoverStrength * (wide - textureLod(_Cubemap, towardsSun, wideSize).r);
#endif
    // Who flies through it never meets a wall: it ends some hundred metres before him. The planet hides its far side, and
    // from below all that isn't sky.
    float cover = min(Ease(thick), 0.94) * edge.z * Ease((size - 8) / 2.6) *
                  Ease((fromEye.w * edge.x + square * edge.y) * inversesqrt(square));
    if (cover <= 0.002) discard;
    float share = clamp(0.86 + side, 0.45, 1.25) * mix(1, edge.w, Ease(thick / 2.2));
    // A low sun's light would make lava of them: they scatter it until a part has lost its colour.
    vec3 sun = LightRow(slope.x, 0, slope.w);
    sun = mix(vec3(dot(sun, vec3(0.3333))), sun, 0.75);
    pixel = vec4(ownLight + sunlit * sun * share, cover);
}
