// The sky over a green coast: haze at the horizon, thin clouds, stars by night.
#include "Noise.glsl"
#property colour _Zenith #3F76B0
#property colour _Horizon #A9BFCA
#property colour _Ground #6E7468
#property float _Night 0
#vertex
#include "SkyVertex.glsl"
#fragment
in vec3 skyDirection;
out vec4 pixel;

vec3 Stars(vec3 way) {
    vec3 side = abs(way);
    vec2 place = side.y > max(side.x, side.z) ? way.xz / way.y : side.x > side.z ? way.yz / way.x : way.xy / way.z + 9.5;
    vec2 cell = floor(place * 60), at = fract(place * 60) - 0.5;
    float chance = Random(cell), bright = Random(cell + 7.3);
    vec2 star = (vec2(Random(cell + 1.7), Random(cell + 3.1)) - 0.5) * 0.8;
    return vec3(chance > 0.84 ? 3 * bright * bright * smoothstep(0.09, 0.02, length(at - star)) : 0);
}

void main() {
    vec3 way = normalize(skyDirection);
    float up = max(way.y, 0);
    vec3 light = mix(_Zenith.rgb, _Horizon.rgb, exp(-up * 5.6));
    vec2 place = way.xz / (up + 0.1);
    float cloud = smoothstep(0.53, 0.75, Clouds(place * vec2(0.7, 1.1) + 4, 5)) * smoothstep(0.02, 0.12, up);
    light = mix(light, vec3(1.25, 1.3, 1.35), cloud * 0.8 * (1 - _Night));
    light = mix(light, _Ground.rgb, smoothstep(0, -0.1, way.y));
    pixel = vec4(light + Stars(way) * _Night * smoothstep(0, 0.2, up), 1);
}
