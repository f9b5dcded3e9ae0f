// A ball of paint in the light of the building bay, for pictures of a colour.
#property colour _Color #FFFFFF
#property float _Metal 0
#property float _Smoothness 0.5
#include "InterfaceShape.glsl"
#include "Film.glsl"

const vec3 sun = normalize(vec3(-0.5, 0.65, 0.6));  // z: out of the screen

// The surroundings, more blurred the rougher the ball
vec3 Surroundings(vec3 way, float roughness) {
    float up = smoothstep(-0.15 - roughness, 0.25 + roughness, way.y);
    return mix(vec3(0.22, 0.24, 0.28), vec3(1.15, 1.2, 1.25), up);
}

void main() {
    vec2 place = PlaceInShape() * 2 - 1;
    vec3 normal = vec3(place, sqrt(max(1 - dot(place, place), 0)));
    vec3 paint = pow(_Color.rgb, vec3(2.2)), mirror = mix(vec3(0.04), paint, _Metal);
    float roughness = 1 - _Smoothness * 0.85, a = roughness * roughness, a2 = a * a;
    float lit = max(dot(normal, sun), 0), facing = max(normal.z, 0.05);
    float middle = max(dot(normal, normalize(sun + vec3(0, 0, 1))), 0), spread = middle * middle * (a2 - 1) + 1;
    vec3 light = paint * (1 - _Metal) * (lit * 1.4 + mix(0.45, 0.75, normal.y * 0.5 + 0.5));
    light += mirror * min(a2 / (spread * spread) * 0.25 / mix(facing, 1, a), 4) * lit;
    light += (mirror + (1 - mirror) * pow(1 - facing, 5) * _Smoothness * 0.5) *
             Surroundings(reflect(vec3(0, 0, -1), normal), roughness);
    pixel = vec4(pow(Film(light), vec3(1 / 2.2)), surfaceColour.a * CoverHere());
}
