// A picture that doesn't come through: grains that dance, and a slow bar.
#property float _Intensity 1
#include "InterfaceShape.glsl"
#include "Noise.glsl"

void main() {
    vec2 place = PlaceInShape();
    float frame = floor(clockTime.y * 24);
    float grain = Random(floor(place * 150) + mod(frame, 61) * 1.37);
    float bar = smoothstep(0.2, 0, abs(fract(place.y + clockTime.y * 0.23) - 0.5)) * 0.15;
    float light = mix(0.07, grain * 0.55 + bar, 0.25 + 0.75 * _Intensity);
    pixel = vec4(vec3(light) * vec3(0.92, 0.97, 1.0), surfaceColour.a * CoverHere());
}
