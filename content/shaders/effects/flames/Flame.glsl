// Fire below a nozzle. Each pixel looks once, where its glance passes nearest to the axis of the stream.
// Lengths count in radii of the nozzle; pairs are for thick air and vacuum.
#queue 3100
#blend premultiplied
#depth off
#cull front
#property vector _Box
#property float _Throttle 0
#property float _Vacuum_Expansion 0
#property vector _Width
#property vector _Diamonds
#property vector _Core
#property vector _Body
#property vector _Edge
#property vector _Thin
#property float _Seed
#include "Noise.glsl"

#vertex
out vec3 onBox;
out vec3 place;
flat out vec3 eye;
void main() {
    vec3 size = vec3(2 * _Box.x, _Box.y, 2 * _Box.x), lower = vec3(0, _Box.y * 0.5, 0);
    onBox = vertexPosition * size - lower;
    vec3 middle = vec3(objectRow0.w, objectRow1.w, objectRow2.w);
    mat3 turn = transpose(mat3(objectRow0.xyz, objectRow1.xyz, objectRow2.xyz));
    eye = inverse(turn) * -middle * size - lower;
    place = ObjectToWorld(vertexPosition);
    gl_Position = worldToScreen * vec4(place, 1);
}

#fragment
#include "ScreenDepth.glsl"
in vec3 onBox;
in vec3 place;
flat in vec3 eye;
out vec4 pixel;

void main() {
    float v = _Vacuum_Expansion, throttle = _Throttle, B = _Box.x, L = _Box.y;
    vec3 toEnd = onBox - eye;
    float end = length(toEnd);
    vec3 way = toEnd / end, away3 = max(abs(way), 1e-5) * sign(way + 1e-9);
    // The glance inside the box, at most up to the solid thing behind
    vec3 low = (vec3(-B, -L, -B) - eye) / away3, high = (vec3(B, 0, B) - eye) / away3, near = min(low, high);
    float from = max(max(max(near.x, near.y), near.z), 0);
    float solid = DistanceOf(texelFetch(screenDepth, ivec2(gl_FragCoord.xy), 0).r) / DistanceOf(gl_FragCoord.z) * end;
    float to = min(end, solid);
    if (to <= from) discard;

    float side = max(dot(way.xz, way.xz), 1e-4), t = clamp(-dot(eye.xz, way.xz) / side, from, to);
    vec3 p = eye + way * t;
    float down = max(-p.y, 0), part = min(down / L, 1);
    float wide = mix(0.92 + (_Width.x - 0.92) * sin(min(3.2 * part, 1.57)) - 0.35 * part,
                     1 + (0.6 * B - 1) * sqrt(part), v);
    float away = length(p.xz) / wide;
    float rush = Noise(vec2(0.42 * down - 26 * clockTime.x, 0.9 * (p.x + 0.7 * p.z) + _Seed));
    float fine = Noise(vec2(1.1 * down - 47 * clockTime.x, 2.1 * (p.x - 0.6 * p.z) + _Seed));
    float torn = mix(1, 0.72 + 0.56 * rush, smoothstep(0.05, 0.6, part) * (1 - v));
    float body = exp(-2.6 * away * away / (torn * torn)), start = smoothstep(0, 0.012, part);
    float tail = mix(1, (1 - part) * (1 - part), v) * start *
                 (1 - smoothstep(mix(0.25, 0, v), 1, part + (1 - v) * (fine - 0.5) * 0.25));
    float heat = throttle * body * tail * min(inversesqrt(side), 3) * mix(1, 1.3 / (0.35 + 0.65 * wide), v);
    float inner = exp(-away * away * mix(9, 5, v)) * pow(1 - part, mix(2.2, 9, v)) * start;
    float n = down / _Diamonds.x, bead = clamp(1.15 - 2.5 * abs(fract(n) - 0.5) - length(p.xz) * _Diamonds.w, 0, 1);
    float beads = bead * bead * exp(-n * _Diamonds.z) * (1 - v) * (1 - v) * _Diamonds.y * 5 * tail;

    vec3 warm = mix(_Edge.rgb, _Body.rgb, smoothstep(0.12, 0.62, body * (1 - 0.65 * part)));
    vec3 pale = mix(_Body.rgb, vec3(1, 0.8, 0.66), 0.6);
    vec3 colour = mix(mix(warm, pale, 0.85 * min(v / 0.6, 1)), _Thin.rgb, clamp((v - 0.6) / 0.4, 0, 1));
    vec3 light = colour * heat * mix(2.1, 0.5, pow(v, 0.8)) +
                 _Core.rgb * throttle * (inner * mix(1.5, 1.1, v) + beads);
    // Some cover keeps its colour by day
    pixel = vec4(light, min(0.85 * heat * (1 - part) * (1 - v), 0.9)) * clamp((solid - t) / 1.25, 0, 1);
}
