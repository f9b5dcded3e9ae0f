// A layer of clouds around a planet, seen from below and from above. Corners carry the way from the planet's middle as
// their normal, along the axes of the ground. Tiles lie around the equator (CENTER), over the poles (TOP), or both are
// blended. From high up they would repeat and are left out (TILED is off).
#keywords CENTER TOP TILED
#queue transparent
#blend alpha
#depth test
#cull off
#property colour _Color #FFFFFF
#property cube _Cubemap white
#property texture _Tex1 white
#property texture _Tex2 white
#property vector _Data1 180 1
#property vector _Data2 640 1
#property vector _Offset1
#property vector _Offset2
#property float _BlendZoneSize 36
#property float _ScaleFix 1
#property float _CloudCoverOffset 0.5
#property float _CloudSharpness 6
#property float _CubemapCoverStrength 1
#property float _Layer1_CoverStrength 0
#property float _Layer2_CoverStrength 0
#property vector _LightDir 0 1 0
#property float _Radius 320000
#property float _Above 0
#include "Air.glsl"
#include "GroundLight.glsl"

#vertex
out vec3 worldPosition;
out vec3 worldNormal;
out vec3 ground;
out vec3 skylight;  // changes little from corner to corner, as does the air
out Veil veil;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    ground = vertexNormal;
    skylight = Skylight(dot(ground, _LightDir.xyz), 1) * sunShare;
    veil = VeilBefore(worldPosition);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
    // Half of the layer lies well beyond the horizon.
    vec3 glance = normalize(worldPosition);
    if (_Above > 0 ? dot(worldNormal, glance) > 0.1 : dot(glance, dirUp.xyz) < up_horizon - 0.1)
        gl_Position = vec4(0, 0, -2, 1);
}

#fragment
in vec3 worldPosition;
in vec3 worldNormal;
in vec3 ground;
in vec3 skylight;
in Veil veil;
out vec4 pixel;

// Turns round the equator, and the height over it in the same measure.
vec2 Around(vec3 way) { return vec2(atan(way.x, way.z), asin(clamp(way.y, -1, 1))) / 6.2831853; }

// The tile's normal (green and blue) and how much cloud it holds (alpha).
vec4 TileAt(sampler2D tile, vec3 way, vec2 turns, vec2 data, vec2 offset, float metres) {
    if (data.x == 0) return vec4(0.5);  // there is none
    float size = textureSize(tile, 0).x, level = log2(max(metres * size * data.x / (6.2831853 * _Radius), 1));
#ifdef CENTER
    return textureLod(tile, (turns + offset) * data.x, level);
#else
    vec4 top = textureLod(tile, (Around(way.xzy) + offset) * data.x, level);
#ifdef TOP
    return top;
#endif
    float zone = radians(_BlendZoneSize), polar = clamp((abs(turns.y) * 6.2831853 - 0.7853982) / zone + 0.5, 0, 1);
    return mix(textureLod(tile, (turns + offset) * data.x, level), top, polar);
#endif
}

float Wide(vec3 way, float metres) { return textureLod(_Cubemap, way, log2(max(metres / 450, 1))).r - 0.5; }

float Ease(float x) { return x = clamp(x, 0, 1), x * x * (3 - 2 * x); }

void main() {
    vec3 way = normalize(ground), glance = normalize(worldPosition);
    float sine = dot(glance, dirUp.xyz), metres = length(worldPosition) * _ScaleFix * 0.002;
    // The planet hides its far side, and from below all that isn't sky.
    float facing = -dot(normalize(worldNormal), glance);
    if (_Above > 0 ? facing < 0 : sine < up_horizon) discard;
    float wide = Wide(way, metres), amount = 0.5 + _CubemapCoverStrength * wide;
#ifdef TILED
    vec2 turns = Around(way);
    vec4 tile = TileAt(_Tex1, way, turns, _Data1.xy, _Offset1.xy, metres);
    amount += _Layer1_CoverStrength * (tile.a - 0.5);
    amount += _Layer2_CoverStrength * (TileAt(_Tex2, way, turns, _Data2.xy, _Offset2.xy, metres).a - 0.5);
#endif
    float thick = (amount - _CloudCoverOffset) * _CloudSharpness;
    float cover = min(Ease(thick), 0.94) * smoothstep(60, 700, abs(_Above));
    cover *= _Above < 0 ? smoothstep(0.0, 0.07, sine) : smoothstep(0.0, 0.12, facing);
    if (cover <= 0.002) discard;

    // The side towards the sun is brighter: how much less cloud there is 350 m further that way.
    vec3 step = _LightDir.xyz - way * dot(way, _LightDir.xyz);
#ifdef TILED
    vec2 along = vec2(step.x * way.z - step.z * way.x, step.y), slope = (tile.gb * 2 - 1) * (5 * _Data1.y);
    float less = _Layer1_CoverStrength * dot(slope, along) * (350 * _Data1.x / (6.2831853 * _Radius));
#else
    float less = _CubemapCoverStrength * (wide - Wide(way + step * (350 / _Radius), metres));
#endif
    float side = clamp(0.86 + 2.2 * less, 0.45, 1.25);
    vec3 sun = Sunlight(dot(way, _LightDir.xyz)) * sunShare;
    vec3 light = sun * (side * mix(1, _Above < 0 ? 0.42 : 0.72, Ease(thick / 2.2))) + skylight;
    pixel = vec4(_Color.rgb * light * veil.through + veil.light, cover);
}
