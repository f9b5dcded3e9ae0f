// Fills the table of OpticalDepth.glsl.
#property int textureSize_Width 128
#property int textureSize_Height 128
#include "OpticalDepth.glsl"

#pass CSMain
#compute
layout(local_size_x = 8, local_size_y = 8) in;
layout(r32f) writeonly uniform image2D Result;

void main() {
    ivec2 texel = ivec2(gl_GlobalInvocationID.xy), size = ivec2(textureSize_Width, textureSize_Height);
    if (any(greaterThanEqual(texel, size))) return;
    vec2 at = vec2(texel) / vec2(size - 1);
    float radius = 1 + (atmosphereRadius - 1) * at.x * at.x, horizon = -sqrt(max(1 - 1 / (radius * radius), 0));
    float part = at.y * 2 - 1, sine = horizon + part * abs(part) * (part < 0 ? 1 + horizon : 1 - horizon);
    sine = clamp(sine, -1, 1);
    imageStore(Result, texel, vec4(OpticalDepth(vec3(0, radius, 0), vec3(sqrt(1 - sine * sine), sine, 0))));
}
