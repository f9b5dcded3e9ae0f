// The shadows of clouds on ground and sea, for both stages. Rockets, trees and houses know nothing of them, so they begin
// away from the eye: TerrainQuad.cpp knows where, too.
#keywords CLOUDED
#ifdef CLOUDED
#property float _CloudHeight 3000
#include "CloudLayer.glsl"

// From nothing, from the cube and from the wide tile, and which size of it shows a metre away. The small tile only has
// flakes.
vec4 Cloudiness() {
    vec2 strength = vec2(_CubemapCoverStrength, _Data1.x > 0 ? _Layer1_CoverStrength : 0);
    float usual = 0.5 - _CloudCoverOffset - 0.5 * (strength.x + strength.y);
    return vec4(vec3(usual, strength) * _CloudSharpness, SizeOf(_Tex1, _Data1.x));
}

#ifdef VERTEX
out vec3 cloudWay;   // to where the sun's ray comes through the layer
out vec4 cloudTile;  // then the place below it, in metres: it lies flat under the eye
#ifndef CARD  // see SteadyAir.glsl
flat out vec4 cloudiness;
#endif
void HandOverClouds(vec3 up) {
    float height = _CloudHeight / (_CloudRadius - _CloudHeight);
    cloudWay = normalize(up + _LightDir.xyz * (height / max(dot(up, _LightDir.xyz), 0.1)));
    cloudTile.xy = AroundFromEye(cloudWay).xy * _Data1.x + TileStart(_Offset1, _Data1.x).xy;
    vec3 side = abs(_Eye.xyz);
    cloudTile.zw = (side.y > max(side.x, side.z) ? up.xz : side.x > side.z ? up.yz : up.xy) * _CloudRadius;
#ifndef CARD
    cloudiness = Cloudiness();
#endif
}
#else
in vec3 cloudWay;
in vec4 cloudTile;
#ifdef CARD
#define cloudiness Cloudiness()
#else
flat in vec4 cloudiness;
#endif

// Takes the sun away, and from the sky its blue. Soft edges: the sizes are coarser than those that the layer shows.
// Returns how hard the wind blows there, 0 to 1.
float ShadeByClouds(inout vec3 sun, inout vec3 sky, float distance) {
    vec4 layer = cloudiness;
    float size = log2(distance), around = smoothstep(0.87, 0.7, abs(cloudWay.y));  // nearer to the poles tiles are bent
    vec4 tile = mix(vec4(0.5), textureLod(_Tex1, cloudTile.xy, size + layer.w + 1), around);
    float thick = layer.x + layer.y * textureLod(_Cubemap, cloudWay, size + log2(0.004 / 450)).r + layer.z * tile.a;
    // Where they cover the whole sky, all light is theirs already.
    float usual = Ease(layer.x + 0.5 * (layer.y + layer.z));
    float shade = 0.72 * max(Ease(thick) - usual, 0) * smoothstep(500, 3000, distance);
    sun *= 1 - shade;
    sky = mix(sky, vec3(dot(sky, vec3(0.3333))), shade);
    return clamp(2.5 * tile.g - 0.75, 0, 1);
}
#endif
#elif defined(VERTEX)
void HandOverClouds(vec3 up) {}
#else
float ShadeByClouds(inout vec3 sun, inout vec3 sky, float distance) { return 0.5; }
#endif
