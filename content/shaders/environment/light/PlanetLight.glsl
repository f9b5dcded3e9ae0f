// What light falls on a planet by the sun's height over the place, from -90° to 90°, finest at the horizon.
// Rows: sunlight, sky light on what faces up, and on what faces down. GroundLight.glsl reads it.
#property int textureSize_Width 128
#property float heightNormalized 0
#property vector transmittanceColor_Sunlight
#property float saturation 1
#property float sunSize 0.00465
#property float sunsetRadius 1
#property int map 0
#include "AirScatter.glsl"

#pass CSMain
#compute
layout(local_size_x = 32) in;
layout(rgba16f) writeonly uniform image2D Result;

const float turn = 6.2831853, groundPaint = 0.22;
const vec3 nightLight = vec3(0.004, 0.005, 0.007);

// Of the sun's disc above the horizon
float DiscShare(float height) {
    float x = clamp(height / sunSize, -1, 1);
    return 0.5 + (x * sqrt(1 - x * x) + asin(x)) / 3.1415927;
}

// The mean of the sky over a place, as a matt surface gathers it.
vec3 SkyLight(vec3 place, vec3 up) {
    const int heights = 5, sides = 6, steps = 12;
    vec3 sum = vec3(0), across = normalize(vec3(up.y, -up.x, 0)), along = cross(up, across);
    float radius = length(place);
    for (int i = 0; i < heights; ++i)
        for (int j = 0; j < sides; ++j) {
            float sine = sqrt((i + 0.5) / heights), level = sqrt(1 - sine * sine), angle = (j + 0.5) / sides * turn;
            vec3 way = up * sine + (across * cos(angle) + along * sin(angle)) * level, light = vec3(0);
            float b = radius * sine, airs = 0, density = Density(radius), end = -b + sqrt(b * b + atmosphereRadius * atmosphereRadius - radius * radius);
            for (int k = 0; k < steps; ++k) {  // short ones first: the air is thick down here
                float from = float(k * k) / (steps * steps) * end, to = float((k + 1) * (k + 1)) / (steps * steps) * end;
                Scatter(place + way * from, way, to - from, density, light, airs);
            }
            sum += light;
        }
    return sum / (heights * sides);
}

void main() {
    int x = int(gl_GlobalInvocationID.x);
    if (x >= textureSize_Width) return;
    float part = x / (textureSize_Width - 1.0) * 2 - 1, sine = part * abs(part);
    vec3 up = vec3(sine, sqrt(max(1 - sine * sine, 0)), 0), place = up * (1 + heightNormalized);
    float horizon = -sqrt(max(1 - sunsetRadius * sunsetRadius / dot(place, place), 0));
    vec3 sun = exp(-OpticalDepth(place, vec3(1, 0, 0)) * transmittanceColor_Sunlight.rgb * 0.55) * DiscShare(sine - horizon);
    bool hasAir = reflectionColor.r + reflectionColor.g + reflectionColor.b > 0;
    vec3 sky = hasAir ? SkyLight(place, up) * 1.1 + nightLight : vec3(0.023);
    vec3 ground = groundPaint * 0.7 * (sun * 1.65 * max(sine, 0) + sky) + (hasAir ? nightLight : vec3(0.01));
    sky = mix(vec3(dot(sky, vec3(0.3, 0.59, 0.11))), sky, saturation);
    if (map != 0) sun = vec3(DiscShare(sine)), sky = ground = vec3(0.05);  // the night side can still be read
    imageStore(Result, ivec2(x, 0), vec4(sun, 1));
    imageStore(Result, ivec2(x, 1), vec4(sky, 1));
    imageStore(Result, ivec2(x, 2), vec4(ground, 1));
}
