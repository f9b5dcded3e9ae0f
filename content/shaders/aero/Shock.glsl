// Mist where fast ships press thick air together.
#blend premultiplied
#include "ReentrySheet.glsl"

void main() {
    float u = sheet.x, r = sheet.y;
    float a = opacity * (pow(1 - Facing(), 2.2) + 0.1) * smoothstep(0, 0.08, r) * (1 - r) * (1 - r) *
              (0.65 + 0.35 * Noise(vec2(1.2 * u, 3 * r - 9 * clockTime.x)));
    pixel = vec4(1.1 * vec3(0.92, 0.97, 1) * a, 0.55 * a);
}
