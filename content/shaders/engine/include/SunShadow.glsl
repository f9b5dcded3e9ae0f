// Whether the sun reaches a place. Shadows grow soft with the distance of what throws them.
layout(binding = 16) uniform sampler2DArrayShadow shadowMaps;
layout(binding = 17) uniform sampler2DArray plainShadowMaps;

const float sunWidth = 0.05;  // as seen from here: much more than the real one, for softness

// Places spread over a disc: `way`, turned on by a part of a circle that never repeats, leads to one after the other.
const mat2 turnOn = mat2(-0.7373689, -0.6754903, 0.6754903, -0.7373689);  // by 0.618 of a circle
vec2 WayFor(float turn) { return vec2(cos(turn * 6.2831853), sin(turn * 6.2831853)); }
vec2 OnDisc(int i, int count, inout vec2 way) {
    vec2 place = way * sqrt((i + 0.5) / count);
    way = turnOn * way;
    return place;
}

int CascadeAt(float distance) {
    int cascade = 0;
    while (cascade < lightCounts.y && distance > shadowEnds[cascade]) ++cascade;
    return cascade;
}

vec3 OnMap(vec3 position, vec3 normal, int cascade) {
    vec3 lifted = position + normal * (shadowReach[cascade] * 2 / textureSize(shadowMaps, 0).x);
    return (shadowMatrices[cascade] * vec4(lifted, 1)).xyz;
}

// By a single look-up, for corners of what is small.
float SunReachesCorner(vec3 position, vec3 normal, float distance) {
    int cascade = CascadeAt(distance);
    if (cascade >= lightCounts.y) return 1;
    vec3 place = OnMap(position, normal, cascade);
    return texture(shadowMaps, vec4(place.xy, cascade, place.z));
}

// 0 to 1; `distance` is that from the camera, `turn` from 0 to 1 makes neighbours look at different places.
float SunReaches(vec3 position, vec3 normal, float distance, float turn) {
    int cascade = CascadeAt(distance * (1 + 0.1 * turn));
    if (cascade >= lightCounts.y) return 1;
    if (dot(normal, sunDirection.xyz) <= 0) return 0;
    float grain = 1.0 / textureSize(shadowMaps, 0).x, reach = shadowReach[cascade];
    vec3 place = OnMap(position, normal, cascade);
    vec2 first = WayFor(turn), way = first;
#ifdef SOFT
    float widest = min(sunWidth * 8 / reach, 0.02) , blockers = 0, found = 0;
    for (int i = 0; i < 5; ++i) {
        float there = texture(plainShadowMaps, vec3(place.xy + OnDisc(i, 5, way) * widest, cascade)).r;
        if (there > place.z) blockers += there, ++found;
    }
    if (found == 0) return 1;
    int samples = int(min(found, 1)) * 8;  // where processors draw, only a loop without a fixed end is left out
    float gap = (blockers / found - place.z) * shadowDepth[cascade];
    float width = clamp(gap * sunWidth / reach, grain * 1.2, widest);
#else
    int samples = 8;
    float width = grain;
#endif
    float light = 0;
    way = first;
    for (int i = 0; i < samples; ++i)
        light += texture(shadowMaps, vec4(place.xy + OnDisc(i, 8, way) * width, cascade, place.z));
    return light / 8;
}
