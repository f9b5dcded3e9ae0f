// The surroundings of whatever flies: sky above the horizon, sunlit ground below. Drawn into the cube that gives
// ambient light and reflections, never seen itself. In exposure 1.
#property colour groundColor
#property vector rayOrigin
#property float brightness 1
#property float saturation 1
#include "Air.glsl"
#vertex
#include "SkyVertex.glsl"
#fragment
in vec3 skyDirection;
out vec4 pixel;

void main() {
    vec3 way = normalize(skyDirection), up = dirUp.xyz, light = vec3(0);
    float sine = dot(way, up), sun = dot(up, dirToSun.xyz);
    bool hasAir = atmosphereRadius > 0;
    if (hasAir) {
        vec4 table = SkyAt(way);
        light = AirLight(table, way) * (sine < up_horizon ? 0.5 : 1);
    }
    if (sine < up_horizon) {
        // Where the glance meets the ground, the sun may stand otherwise.
        float away = length(rayOrigin.xyz - planetCentre.xyz) / planetRadius, b = away * sine;
        vec3 ground = up * away + way * (-b - sqrt(max(b * b - away * away + 1, 0)));
        light += groundColor.rgb * sunShare * max(dot(normalize(ground), dirToSun.xyz) + (hasAir ? 0.06 : 0), 0);
    }
    if (hasAir) light = mix(vec3(dot(light, vec3(0.3, 0.59, 0.11))), light, saturation) * brightness;
    pixel = vec4(light, 1);
}
