// What light there is. Lighting.glsl says how surfaces look in it.
struct Lamp {
    vec4 position;   // w: 1 ÷ range, 0 for suns
    vec4 light;
    vec4 direction;  // w: cosine of a spot's edge, -2 without one
    uvec4 layers;
};
layout(std140, binding = 2) uniform Light {
    vec4 sunDirection;  // towards it
    vec4 sunLight;
    uvec4 sunLayers;
    vec4 ambientProbe[9];
    vec4 reflectionStrength;
    vec4 shadowEnds, shadowReach, shadowDepth;
    mat4 shadowMatrices[4];
    ivec4 lightCounts;  // lamps, shadow maps, 1 with soft edges
    Lamp lamps[16];
};

// One number for the way a surface faces: enough to tell the sides of an edge apart.
float Leaning(vec3 normal) { return dot(normal, vec3(0.36, 0.48, 0.8)); }

// A shader may bring the probe along in another way.
#ifndef PROBE
#define PROBE ambientProbe
#endif
vec3 AmbientLight(vec3 n) {
    vec3 light = PROBE[0].rgb + PROBE[1].rgb * n.y + PROBE[2].rgb * n.z + PROBE[3].rgb * n.x +
                 PROBE[4].rgb * (n.x * n.y) + PROBE[5].rgb * (n.y * n.z) +
                 PROBE[6].rgb * (3 * n.z * n.z - 1) + PROBE[7].rgb * (n.x * n.z) +
                 PROBE[8].rgb * (n.x * n.x - n.y * n.y);
    return max(light, vec3(0));
}
