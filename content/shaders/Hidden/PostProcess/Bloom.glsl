// The glow around bright things, in ever smaller copies of the picture that are then added up again.
#property texture _MainTex
#property vector _Params 1 0.5 1 0
#depth off

#pass prefilter
#include "FullScreen.glsl"
void main() {
    vec3 light = min(texture(_MainTex, coordinates).rgb, vec3(60));
    if (any(isnan(light))) light = vec3(0);  // a single such pixel would spread
    float brightness = max(light.r, max(light.g, light.b)), knee = _Params.y;
    float soft = clamp(brightness - _Params.x + knee, 0, 2 * knee);
    soft = soft * soft / (4 * knee + 1e-4);
    pixel = vec4(light * (max(soft, brightness - _Params.x) / max(brightness, 1e-4)), 1);
}

#pass shrink
#include "FullScreen.glsl"
#include "Around.glsl"
void main() { pixel = vec4(Around(_MainTex, coordinates, 1.0 / textureSize(_MainTex, 0)).rgb, 1); }

#pass grow
#blend add
#include "FullScreen.glsl"
#include "Around.glsl"
void main() { pixel = vec4(Around(_MainTex, coordinates, _Params.z / textureSize(_MainTex, 0)).rgb, 1); }
