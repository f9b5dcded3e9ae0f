// A planet whose ground isn't there yet, as a smooth ball: each pixel finds where its glance meets it.
#queue transparent
#blend alpha
#depth test
#cull front
#property colour _Color #C9CED6
#property float _Radius 318550
#property float _Height 100
#property vector _Up
#include "Air.glsl"
#include "GroundLight.glsl"
#include "AroundPlanet.glsl"

// Half the way that a glance runs inside the ball, squared. Below 0: it passes by.
float Chord(vec3 way, float rise) {
    float far = _Radius + _Height;
    if (_Height > _Radius) {
        vec3 side = cross(way, _Up.xyz) * far;
        return _Radius * _Radius - dot(side, side);
    }
    return far * far * rise * rise - _Height * (far + _Radius);
}

void main() {
    vec3 way = normalize(worldPosition), up = _Up.xyz;
    float rise = dot(way, up), far = _Radius + _Height, chord = Chord(way, rise);
    float cover = clamp(chord / max(fwidth(chord), 1e-6) + 0.5, 0, 1);
    if (rise >= 0 || cover <= 0) discard;
    float distance = _Height * (_Radius + far) / (-far * rise + sqrt(max(chord, 0)));
    vec3 normal = normalize(up * far + way * distance);
    float sunHeight = dot(normal, dirToSun.xyz);
    vec3 light = _Color.rgb * (Sunlight(sunHeight) * max(sunHeight, 0) + Skylight(sunHeight, 1)) * sunShare;
    pixel = vec4(ThroughAir(light, way * (distance / _Radius * planetRadius)), cover);
}
