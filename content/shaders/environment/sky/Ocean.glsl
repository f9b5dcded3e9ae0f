// The sea near the eye, over its floor. What is far has it painted on the ground. Clouds, smoke and spray are drawn
// after it: seen from above, they hide it.
#queue 2990
#blend alpha
#depth test
#cull off
#property vector _LightDir_World
#property vector _Right 1 0 0
#property vector _Forward 0 0 1
#property vector _Offset
#include "Air.glsl"
#include "GroundLight.glsl"
#include "Relief.glsl"
#include "CloudShadow.glsl"

#vertex
out vec3 worldPosition;
out vec3 worldNormal;
out vec2 coordinates;
flat out float slice;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    coordinates = vertexCoordinates0.xy;
    HandOverClouds(vertexNormal);
#ifdef COMBINED_QUAD_TEX
    slice = vertexCoordinates3.w;
#else
    slice = _SliceIndex;
#endif
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#include "Sea.glsl"
in vec3 worldPosition;
in vec3 worldNormal;
in vec2 coordinates;
flat in float slice;
out vec4 pixel;

// From below, the sky shows right above the eye; further off, the surface mirrors the water.
vec4 SeaFromBelow(vec3 way, vec3 normal, vec3 up, vec3 light) {
    const float bend = 1.77;  // the square of how much slower light is in water
    float rise = max(dot(way, normal), 0), through = sqrt(max(1 - bend * (1 - rise * rise), 0));
    float down = clamp(0.4 - dot(reflect(way, normal), up), 0, 1);
    return vec4(mix(_ColorShallow.rgb, _ColorDeep.rgb, down) * light, mix(1, 0.12, smoothstep(0, 0.6, through)));
}

void main() {
    float distance = length(worldPosition),
          depth = max(-ReliefAt((coordinates * 256 - 0.5) / 255, slice).height, 0);
    vec3 way = worldPosition / distance, up = normalize(worldNormal);
    vec2 place = vec2(dot(_Right.xyz, worldPosition), dot(_Forward.xyz, worldPosition)) + _Offset.xy;
    vec2 slope = Waves(place, distance);
    vec3 normal = normalize(up + _Right.xyz * slope.x + _Forward.xyz * slope.y);
    float sunHeight = dot(up, _LightDir_World.xyz);
    vec3 sun = Sunlight(sunHeight) * sunShare, sky = Skylight(sunHeight, 1) * mix(0.1, 1, sunShare);
    float wind = ShadeByClouds(sun, sky, distance);
    Water sea = SeaLight(way, normal, up, depth, distance, texture(_WaveTile_2, place / 9).a, wind, sun, sky);
    pixel = vec4(ThroughAir(sea.light, worldPosition), sea.cover);
    // Behind the horizon it counts as seen from below, too.
    if (dot(way, up) > 0 && distance < 1000) pixel = SeaFromBelow(way, normal, up, sun * max(sunHeight, 0) + sky);
}
