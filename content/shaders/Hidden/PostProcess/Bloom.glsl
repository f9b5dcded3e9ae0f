// The glow around bright things, in ever smaller copies of the picture that are then added up again.
#property texture _MainTex
#property vector _Params 1 0.5 1 0
#depth off

vec3 At(vec2 coordinates) { return texture(_MainTex, coordinates).rgb; }

#pass prefilter
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() {
    vec3 light = min(At(coordinates), vec3(60));
    float brightness = max(light.r, max(light.g, light.b)), knee = _Params.y;
    float soft = clamp(brightness - _Params.x + knee, 0, 2 * knee);
    soft = soft * soft / (4 * knee + 1e-4);
    pixel = vec4(light * (max(soft, brightness - _Params.x) / max(brightness, 1e-4)), 1);
}

#pass shrink
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() {
    vec2 step = 1.0 / textureSize(_MainTex, 0);
    vec3 sum = At(coordinates + step * vec2(-1, -1)) + At(coordinates + step * vec2(1, -1)) +
               At(coordinates + step * vec2(-1, 1)) + At(coordinates + step * vec2(1, 1));
    pixel = vec4(sum / 4, 1);
}

#pass grow
#blend add
#vertex
#include "FullScreenVertex.glsl"
#fragment
in vec2 coordinates;
out vec4 pixel;
void main() {
    vec2 step = _Params.z / textureSize(_MainTex, 0);
    vec3 sum = At(coordinates + step * vec2(-1, -1)) + At(coordinates + step * vec2(1, -1)) +
               At(coordinates + step * vec2(-1, 1)) + At(coordinates + step * vec2(1, 1));
    pixel = vec4(sum / 4, 1);
}
