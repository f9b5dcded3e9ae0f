// Pass 0: how open each place is (r), how much sun it gets (g), how far away it is (b) and how it leans (a),
// with a grain of noise.
// Pass 1: the same without the grain.
#keywords CONTACT SHADOWS SOFT
#property texture _MainTex
#depth off

#pass
#include "FullScreen.glsl"
#include "Light.glsl"
#include "ScreenDepth.glsl"
#include "SunShadow.glsl"

float Openness(vec3 place, vec3 normal, ivec2 middle, float turn) {
    const int samples = 9;
    float reach = 0.35 + place.z * 0.035;
    float pixels = reach * viewPixels.y * 0.5 / (viewReach.y * (viewPlanes.z > 0 ? 1 : place.z));
    pixels = min(pixels, viewPixels.y * 0.15);
    float shut = 0;
    vec2 way = WayFor(turn);
    for (int i = 0; i < samples; ++i) {
        vec3 there = PlaceAt(middle + ivec2(way * (pixels * (i + 0.5) / samples))) - place;
        float square = dot(there, there), fade = max(1 - square / (reach * reach), 0);
        shut += fade * max(dot(there, normal) - 0.01 * place.z * 0.2, 0) * inversesqrt(square + 1e-4);
        way = turnOn * way;
    }
    return max(1 - shut * 2.2 / samples, 0);
}

void main() {
    ivec2 middle = ivec2(gl_FragCoord.xy) * 2;
    float depth = DepthAt(middle);
    if (depth == 0) {
        pixel = vec4(1, 1, 60000, 1);
        return;
    }
    vec3 place = PlaceAt(middle), normal = NormalAt(middle, place);
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float noise = float((cell.x * 5 + cell.y * 7 + (cell.x ^ cell.y) * 3) & 15) / 16;
    float open = 1, sun = 1;
#ifdef CONTACT
    open = Openness(place, normal, middle, noise);
#endif
#ifdef SHADOWS
    sun = SunReaches(ToWorld(place), ToWorld(normal), place.z, noise);
#endif
    pixel = vec4(open, sun, min(place.z, 60000), Leaning(ToWorld(normal)));
}

#pass
#include "FullScreen.glsl"

void main() {
    ivec2 middle = ivec2(gl_FragCoord.xy), last = textureSize(_MainTex, 0) - 1;
    vec2 here = texelFetch(_MainTex, middle, 0).ba;
    vec3 sum = vec3(0);
    for (int y = -2; y < 2; ++y)
        for (int x = -2; x < 2; ++x) {
            vec4 there = texelFetch(_MainTex, clamp(middle + ivec2(x, y), ivec2(0), last), 0);
            float weight = max(1 - abs(there.b / here.x - 1) * 20 - abs(there.a - here.y) * 4, 0.001);
            sum += vec3(there.rg, 1) * weight;
        }
    pixel = vec4(sum.rg / sum.b, here);
}
