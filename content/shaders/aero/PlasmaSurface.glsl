// The glow of air that is pressed against the skin.
#blend add
#include "ReentrySheet.glsl"

void main() {
    vec3 normal = normalize(skinNormal);
    float c = dot(normal, _AirflowDirection.xyz), g = smoothstep(-0.25, 0.9, c);
    float rim = 1 - abs(dot(normal, normalize(place)));
    vec3 light = mix(vec3(1, 0.12, 0.03), vec3(1, 0.25, 0.05), g) + vec3(0, 0.1, 0.03) * pow(max(c, 0), 10);
    float flicker = 1 + 0.15 * (2 * Noise(vec2(clockTime.x * 11, 3)) - 1);
    pixel = vec4(light * g * (0.75 + 1.3 * rim * rim) * opacity * flicker, 1);
}
