// The air of a planet between the eye and what it sees, from tables that are made for each view (SkyTables.glsl).
// Takes two look-ups at most. Lengths in units of the scene.
//
//   light = ThroughAir(light, place);   // what is seen at a place, relative to the camera
//   SkyLight(way)                       // open sky
#property float planetRadius 0
#property float atmosphereRadius 0
#property vector planetCentre
#property vector dirToSun
#property vector dirUp 0 1 0
#property vector dirEast 1 0 0
#property vector transmittanceColor
#property vector sunGlow
#property float exposure 1
#property float sunShare 1
#property float openSky 1
#property float rangeSize 0
#property volume _FullSky black
#property texture _SkyView black
#include "SkyHeights.glsl"

// Where a glance stands in the tables: how far round from the sun, and how high. They are finest at the horizon.
vec2 PlaceInSky(vec3 way) {
    float sine = dot(way, dirUp.xyz), round = dot(way, dirEast.xyz) * inversesqrt(max(1 - sine * sine, 1e-7));
    float away = sine < up_horizon ? (up_horizon - sine) / (1 + up_horizon) : (sine - up_horizon) / (up_max - up_horizon);
    float part = pow(clamp(away, 0, 1), 1 / horizonConcentration);
    return vec2(clamp(round * 0.5 + 0.5, 0, 1), sine < up_horizon ? pivotV * (1 - part) : pivotV + (1 - pivotV) * part);
}

// The air's own light in exposure 1, from what a table holds.
vec3 AirLight(vec4 table, vec3 way) {
    vec3 light = table.rgb * table.rgb * (4 * sunShare);
    float sun = dot(way, dirToSun.xyz), near = 0.5 + 0.5 * sun, near2 = near * near, near4 = near2 * near2;
    float near8 = near4 * near4;
    vec3 plain = light * (0.85 + 0.3 * sun * sun), glowing = plain + sunGlow.rgb * (dot(light, vec3(0.3333)) * near8);
    // Blue air pales towards the sun: its red glow would make it lilac. From high up, the sky there is only blue.
    vec3 pale = vec3(0.95, 1, 1.03) * (2.3 * dot(light, vec3(0.2, 0.5, 0.3)));
    float blue = clamp(light.b / max(light.r, 1e-6) - 1, 0, 1);
    vec3 night = mix(vec3(0.008, 0.007, 0.0045), vec3(0.0023, 0.0045, 0.012), openSky) * sqrt(1 - table.a);
    return mix(glowing, mix(plain, pale, 0.7 * near8 * smoothstep(-0.2, -0.05, up_horizon)), blue) + night;
}

vec4 SkyAt(vec3 way) {
    vec2 size = vec2(textureSize(_SkyView, 0));
    return textureLod(_SkyView, (PlaceInSky(way) * (size - 1) + 0.5) / size, 0);
}

// How far away the air begins: in the middle of it, at once.
float AirBegins(vec3 way) {
    vec3 from = cameraPosition.xyz - planetCentre.xyz;
    float side = dot(from, way), outside = dot(from, from) - atmosphereRadius * atmosphereRadius;
    return outside <= 0 ? 0 : max(-side - sqrt(max(side * side - outside, 0)), 0);
}

// What of the light from a place reaches the eye, and what the air adds.
struct Veil {
    vec3 through, light;
};
Veil VeilBefore(vec3 place) {
    if (rangeSize <= 0) return Veil(vec3(1), vec3(0));
    float distance = length(place);
    vec3 way = place / distance, size = vec3(textureSize(_FullSky, 0));
    float part = clamp((distance - AirBegins(way)) / rangeSize, 0, 1);
    vec4 table = textureLod(_FullSky, (vec3(part, PlaceInSky(way).yx) * (size - 1) + 0.5) / size, 0);
    // Before the ground and nearby it shows less, or hills look like the sea, and land from above like milk: most of all
    // by day, when it is brightest.
    float below = (up_horizon - dot(way, dirUp.xyz)) / (1 + up_horizon);  // 1: straight down
    float clearFrom = mix(0.3, 0.15, clamp(4 * dot(dirUp.xyz, dirToSun.xyz), 0, 1));
    float veil = mix(1, 0.09, clamp(below / clearFrom, 0, 1)) * mix(0.35, 1, smoothstep(0, 0.2, part));
    return Veil(pow(vec3(table.a), transmittanceColor.rgb * 0.1), AirLight(table, way) * (veil * exposure));
}
vec3 ThroughAir(vec3 light, vec3 place) {
    Veil veil = VeilBefore(place);
    return light * veil.through + veil.light;
}
