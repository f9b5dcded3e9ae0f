// A line of even width around the silhouettes in _MainTex.
#property texture _MainTex
#property float _Width 6
#depth off
#blend alpha
#include "FullScreen.glsl"

void main() {
    float inside = texture(_MainTex, coordinates).a;
    vec4 found = vec4(0);
    vec2 step = _Width / textureSize(_MainTex, 0);
    for (int ring = 1; ring <= 2; ++ring)
        for (int i = 0; i < 16; ++i) {
            float angle = i * 0.3926991 + ring * 0.2;
            vec4 there = texture(_MainTex, coordinates + vec2(cos(angle), sin(angle)) * step * (ring * 0.5));
            found = there.a > found.a ? there : found;
        }
    pixel = vec4(found.rgb / max(found.a, 0.001), found.a * (1 - inside));
}
