// The picture seen through water: what is far takes on the colour of the sea, darker the deeper the eye is. Right at
// the surface, only that part of the picture whose view begins in the water.
#property texture _MainTex
#property colour _ColorShallow #3FB6B0
#property colour _ColorDeep #0B3A5C
#property vector upDir 0 1 0 0
#property float _Depth 0
#property float _TerrainDepth -100
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
#include "Light.glsl"
#include "ScreenDepth.glsl"
in vec2 coordinates;
out vec4 pixel;

const float clearness = 45;     // metres after which two thirds of the light are lost
const float waterline = 0.001;  // metres: half its width, right before the eye

void main() {
    vec3 place = PlaceAt(ivec2(gl_FragCoord.xy)), way = ToWorld(place), light = texture(_MainTex, coordinates).rgb;
    float away = length(way), climb = dot(way / max(away, 0.001), upDir.xyz);
    float begins = _Depth - climb * viewPlanes.x * away / max(place.z, 0.001);  // how deep
    if (climb > 0) away = min(away, max(_Depth, 0) / climb);  // from there on through air
    float depth = max(_Depth, 0), deep = clamp(depth / clamp(-_TerrainDepth, 1, 60), 0, 1);
    vec3 daylight = AmbientLight(upDir.xyz) + sunLight.rgb * max(dot(upDir.xyz, sunDirection.xyz), 0);
    vec3 paint = mix(_ColorShallow.rgb, _ColorDeep.rgb, clamp(deep - climb * 0.35, 0, 1));
    vec3 water = paint * daylight * (0.4 * exp(-depth / 80));
    vec3 kept = exp(-away / clearness * vec3(1.9, 0.9, 0.7));
    pixel = vec4(mix(light, light * kept + water * (1 - kept), smoothstep(-waterline, waterline, begins)), 1);
}
