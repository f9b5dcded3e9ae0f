// A plain clear sky: three colours from the zenith to the ground, with a haze at the horizon.
#property colour _Zenith #6F9CC8
#property colour _Horizon #DCE9F5
#property colour _Ground #7C8488
#property float _Strength 1
#vertex
#include "SkyVertex.glsl"
#fragment
in vec3 skyDirection;
out vec4 pixel;

void main() {
    float up = normalize(skyDirection).y;
    vec3 above = mix(_Horizon.rgb, _Zenith.rgb, pow(max(up, 0), 0.6));
    vec3 light = mix(above, _Ground.rgb, smoothstep(0.02, -0.12, up));
    pixel = vec4(light * _Strength, 1);
}
