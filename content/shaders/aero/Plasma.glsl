// Fire that streams from the outlines of a ship in tongues.
#blend premultiplied
#include "ReentrySheet.glsl"

void main() {
    float u = sheet.x, r = sheet.y, time = clockTime.x;
    float tongue = 0.6 * Noise(vec2(0.9 * u, 1.6 * r - 5 * time)) + 0.4 * Noise(vec2(2.6 * u, 3.1 * r - 9 * time));
    float end = (1 - smoothstep(0.1, 1, r + (tongue - 0.5) * 0.9)) * (1 - smoothstep(0.7, 1, r));
    float a = opacity * end * (0.35 + 0.65 * pow(1 - Facing(), 1.2)) * smoothstep(0, 0.03, r);
    vec3 colour = mix(vec3(1, 0.66, 0.34), vec3(1, 0.36, 0.12), smoothstep(0, 0.18, r));
    colour = mix(colour, vec3(0.86, 0.2, 0.2), smoothstep(0.18, 0.8, r));
    pixel = vec4(colour * a * mix(2.6, 0.8, smoothstep(0, 0.6, r)), 0.35 * a);
}
