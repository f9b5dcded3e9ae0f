// The picture seen through water: what is far takes on the colour of the sea, darker the deeper the eye is.
#property texture _MainTex
#property colour _ColorShallow #3FB6B0
#property colour _ColorDeep #0B3A5C
#property vector upDir 0 1 0 0
#property vector surfacePos
#property float _Depth 0
#property float _TerrainDepth -100
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
#include "ScreenDepth.glsl"
in vec2 coordinates;
out vec4 pixel;

const float clearness = 45;  // metres after which two thirds of the light are lost

void main() {
    vec3 place = PlaceAt(ivec2(gl_FragCoord.xy)), way = ToWorld(place), light = texture(_MainTex, coordinates).rgb;
    float away = length(way), climb = dot(way / max(away, 0.001), upDir.xyz);
    if (climb > 0) away = min(away, _Depth / climb);  // from there on through air
    float floorDepth = max(-_TerrainDepth, 1), deep = clamp(_Depth / min(floorDepth, 60), 0, 1);
    vec3 water = mix(_ColorShallow.rgb, _ColorDeep.rgb, clamp(deep - climb * 0.35, 0, 1)) * (0.6 * exp(-_Depth / 80));
    vec3 kept = exp(-away / clearness * vec3(1.9, 0.9, 0.7));
    pixel = vec4(light * kept + water * (1 - kept), 1);
}
