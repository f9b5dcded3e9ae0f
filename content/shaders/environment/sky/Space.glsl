// The sky behind everything: stars and a faint band of far ones. They drown in bright air.
#include "Noise.glsl"
#include "SteadyAir.glsl"
#include "Air.glsl"
#property matrix _StarsRotation
#property float _Exposure 1

const float drowning = 0.07;  // light of the air that leaves no star
float AirGlow(vec3 way) { return rangeSize > 0 ? dot(AirLight(SkyAt(way), way), vec3(0.3333)) : 0; }

#vertex
flat out float dusk;  // 1: the sky overhead is still bright

// By day, the air is bright enough all over. It changes slowly from place to place, so a few glances tell.
bool IsDay() {
    HandOverAir();
    dusk = smoothstep(0.05 * drowning, 0.3 * drowning, AirGlow(dirUp.xyz));
    const int rounds = 12, heights = 16;
    vec3 north = cross(dirUp.xyz, dirEast.xyz);
    for (int i = 0; i < rounds * heights && openSky > 0; ++i) {
        float round = 3.14159265 * (i % rounds) / (rounds - 1), part = float(i / rounds) / (heights - 1);
        float sine = mix(up_horizon - 0.02, 1, part * part), level = sqrt(1 - sine * sine);
        vec3 way = dirUp.xyz * sine + (dirEast.xyz * cos(round) + north * sin(round)) * level;
        if (AirGlow(way) < 1.1 * drowning) return false;
    }
    return true;
}
#define IS_HIDDEN IsDay()
#include "SkyVertex.glsl"
#fragment
in vec3 skyDirection;
flat in float dusk;
out vec4 pixel;

// A star or none in each cell of a grid on the faces of a cube; `pixelWidth` is an angle, so that it stays round.
vec3 Stars(vec3 way, float pixelWidth, float cells, float share) {
    vec3 side = abs(way);
    bool top = side.y > max(side.x, side.z), right = side.x > side.z;
    vec3 turned = top ? way.xzy : right ? way.yzx : way;  // out of the face last
    float first = top ? 0 : right ? 3.5 : 9.5;
    vec2 cell = floor((turned.xy / turned.z + first) * cells);
    float chance = Random(cell + cells), bright = Random(cell + 7.3), warm = Random(cell + 5.9);
    float bright2 = bright * bright, bright4 = bright2 * bright2;
    if (chance < 1 - share) return vec3(0);
    vec2 place = cell + 0.5 + (vec2(Random(cell + 1.7), Random(cell + 3.1)) - 0.5) * 0.7;
    vec3 star = normalize(vec3(place / cells - first, 1)) * sign(turned.z);
    float cover = smoothstep(1 + 0.7 * bright2, 0.2, distance(turned, star) / pixelWidth);
    return mix(vec3(0.7, 0.83, 1), vec3(1, 0.86, 0.7), warm) * ((4 * bright4 * bright2 * bright + 0.18) * cover);
}

void main() {
    vec3 here = normalize(skyDirection), way = mat3(_StarsRotation) * here;
    float pixelWidth = max(max(length(dFdx(way)), length(dFdy(way))), 1e-6);
    // Low down at dusk, the air is dark but deep: stars come out overhead first.
    float clear = rangeSize > 0 ? smoothstep(0.7, 0.95, SkyAt(here).a) : 1;
    float drowned = max(max(smoothstep(0, drowning, AirGlow(here)), 1 - openSky), dusk * (1 - clear));
    pixel = vec4(0, 0, 0, 1);
    if (drowned >= 1) return;
    float across = dot(way, normalize(vec3(0.5, 0.75, 0.45))), band = exp(-12 * across * across);
    vec3 light = vec3(0.0009, 0.0012, 0.002) + vec3(0.0045, 0.005, 0.007) * band;
    light += Stars(way, pixelWidth, 48, 0.05 + 0.12 * band) + 0.5 * Stars(way.zxy, pixelWidth, 110, 0.03 + 0.12 * band);
    pixel.rgb = light * (_Exposure * (1 - drowned));
}
