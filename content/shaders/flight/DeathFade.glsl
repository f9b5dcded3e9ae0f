// The last look of an astronaut: colours go first, then the light, from the edges inwards. At 1 it is dark.
#property texture _MainTex
#property float _Fade 0
#depth off
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;

void main() {
    vec3 light = texture(_MainTex, coordinates).rgb;
    float grey = dot(light, vec3(0.2126, 0.7152, 0.0722));
    light = mix(light, vec3(grey), smoothstep(0.0, 0.5, _Fade));
    float edge = length((coordinates - 0.5) * vec2(1.2, 1)) * 1.4;
    float open = 1 - smoothstep(1.35 - 1.7 * _Fade, 1.75 - 1.7 * _Fade, edge);
    pixel = vec4(light * open * (1 - _Fade * _Fade), 1);
}
