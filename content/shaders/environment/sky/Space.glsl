// The sky behind everything: stars and a faint band of far ones. They drown in bright air.
#include "Noise.glsl"
#include "Air.glsl"
#property matrix _StarsRotation
#property float _Exposure 1
#vertex
#include "SkyVertex.glsl"
#fragment
in vec3 skyDirection;
out vec4 pixel;

// A star or none in each cell of a grid on the faces of a cube.
vec3 Stars(vec3 way, float cells, float share) {
    vec3 side = abs(way);
    vec2 place = side.y > max(side.x, side.z) ? way.xz / way.y
                 : side.x > side.z            ? way.yz / way.x + 3.5
                                              : way.xy / way.z + 9.5;
    vec2 cell = floor(place * cells), at = fract(place * cells) - 0.5;
    float chance = Random(cell + cells), bright = Random(cell + 7.3), warm = Random(cell + 5.9);
    if (chance < 1 - share) return vec3(0);
    vec2 star = (vec2(Random(cell + 1.7), Random(cell + 3.1)) - 0.5) * 0.7;
    float size = length(fwidth(way)) / max(max(side.x, side.y), side.z) * cells + 0.001, away = length(at - star) / max(size, 0.02);
    return mix(vec3(0.7, 0.83, 1), vec3(1, 0.86, 0.7), warm) * (pow(bright, 4) * 1.6 + 0.08) * smoothstep(1.6, 0.4, away);
}

void main() {
    vec3 here = normalize(skyDirection), way = mat3(_StarsRotation) * here;
    float drowned = rangeSize > 0 ? smoothstep(0, 0.07, dot(AirLight(SkyAt(here), here), vec3(0.3333))) : 0;
    drowned = max(drowned, 1 - openSky);
    pixel = vec4(0, 0, 0, 1);
    if (drowned >= 1) return;
    float band = exp(-12 * pow(dot(way, normalize(vec3(0.5, 0.75, 0.45))), 2));
    vec3 light = vec3(0.0009, 0.0012, 0.002) + vec3(0.0045, 0.005, 0.007) * band;
    light += Stars(way, 48, 0.05 + 0.12 * band) + 0.5 * Stars(way.zxy, 110, 0.03 + 0.12 * band);
    pixel.rgb = light * (_Exposure * (1 - drowned));
}
