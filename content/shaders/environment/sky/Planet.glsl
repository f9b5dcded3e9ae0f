// A planet without terrain, as a smooth ball: each pixel finds where its glance meets the ground or the sea.
#keywords WATER
#queue transparent
#blend alpha
#depth test
#cull front
#property colour _Color #C9CED6
#property float _Radius 318550
#property float _Height 100
#property vector _Up
#property matrix _Turn
#include "Air.glsl"
#include "GroundLight.glsl"
#include "AroundPlanet.glsl"
#include "PlanetGround.glsl"
#include "Sea.glsl"

// Half the way that a glance runs inside the ball, squared. Below 0: it passes by.
float Chord(vec3 way, float rise) {
    float far = _Radius + _Height;
    if (_Height > _Radius) {
        vec3 side = cross(way, _Up.xyz) * far;
        return _Radius * _Radius - dot(side, side);
    }
    return far * far * rise * rise - _Height * (far + _Radius);
}

vec3 SeaAt(vec3 ground, vec3 normal, vec3 way, float distance, float depth, vec3 sun, vec3 sky) {
    vec3 east = normalize(vec3(-ground.z, 0, ground.x) + 1e-5), north = cross(east, ground);
    vec2 place = (abs(ground.z) > 0.7 ? ground.xy : abs(ground.x) > 0.7 ? ground.zy : ground.xz) * _Radius;
    vec2 slope = Waves(place, distance);
    vec3 waves = normalize(normal + (east * slope.x + north * slope.y) * mat3(_Turn));
    return SeaLight(way, waves, normal, depth, distance, place, sun, sky).light;
}

void main() {
    vec3 way = normalize(worldPosition), up = _Up.xyz;
    float rise = dot(way, up), far = _Radius + _Height, chord = Chord(way, rise);
    float cover = clamp(chord / max(fwidth(chord), 1e-6) + 0.5, 0, 1);
    if (rise >= 0 || cover <= 0) discard;
    float distance = _Height * (_Radius + far) / (-far * rise + sqrt(max(chord, 0)));
    vec3 normal = normalize(up * far + way * distance), ground = mat3(_Turn) * normal;
    float sunHeight = dot(normal, dirToSun.xyz);
    vec3 sun = Sunlight(sunHeight) * sunShare, sky = Skylight(sunHeight, 1);
    vec3 daylight = sun * max(sunHeight, 0) + sky;
#ifdef WATER
    float height = LandHeight(ground), isLand = smoothstep(-0.001, 0.001, height);
    vec3 light = vec3(0);
    if (isLand < 1) light = SeaAt(ground, normal, way, distance, max(-height * 6000, 0), sun, sky);
    if (isLand > 0) light = mix(light, LandPaint(ground, _Radius, distance) * daylight, isLand);
#else
    vec3 light = _Color.rgb * (0.35 + 0.7 * Rough(ground * 6, 5)) * daylight;
#endif
    pixel = vec4(ThroughAir(light, way * (distance / _Radius * planetRadius)), cover);
}
