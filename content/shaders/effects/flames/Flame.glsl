// Fire below a nozzle, seen through its whole depth. Measures are radii of the nozzle; y runs down the stream.
#queue 3100
#blend add
#depth test
#property vector _Flame
#property float _Seed
#include "Noise.glsl"

#vertex
out vec3 onBox;
flat out vec3 eye;
void main() {
    vec3 size = vec3(2 * _Flame.x, _Flame.y, 2 * _Flame.x);
    onBox = vertexPosition * size;
    vec3 middle = vec3(objectRow0.w, objectRow1.w, objectRow2.w);
    mat3 turn = transpose(mat3(objectRow0.xyz, objectRow1.xyz, objectRow2.xyz));
    eye = inverse(turn) * -middle * size;
    gl_Position = worldToScreen * vec4(ObjectToWorld(vertexPosition), 1);
}

#fragment
in vec3 onBox;
flat in vec3 eye;
out vec4 pixel;

// How hot the stream is here: a core that frays, with the beads of fast gas in thick air.
float Heat(vec3 place) {
    float down = _Flame.y * 0.5 - place.y, part = clamp(down / _Flame.y, 0, 1), vacuum = _Flame.w;
    float widest = mix(1.15 - 0.75 * part, 1 + 0.8 * _Flame.x * sqrt(part), vacuum);
    float away = length(place.xz) / widest;
    float rush = Noise(vec2(down * 0.55 - clockTime.x * 38, place.x + 0.6 * place.z + _Seed));
    float edge = exp(-away * away * mix(2.2, 3.5, vacuum)) * smoothstep(1.5, 0.9, away * (0.75 + 0.35 * rush));
    float beads = 1 + 0.55 * (1 - vacuum) * cos(down * 2.3) * exp(-part * 3);
    float fade = pow(1 - part, mix(1.3, 2.6, vacuum)) * smoothstep(0, 0.02, part);
    return edge * fade * beads * mix(0.75 + 0.5 * rush, 1, vacuum) * mix(1, 1 / (widest * widest) + 0.03, vacuum);
}

void main() {
    vec3 way = normalize(onBox - eye), reach = vec3(_Flame.x, _Flame.y * 0.5, _Flame.x);
    vec3 ends = (reach - onBox * sign(way)) / max(abs(way), 1e-4);
    float depth = max(min(ends.x, min(ends.y, ends.z)), 0);
    const int steps = 14;
    float start = Random(gl_FragCoord.xy * 0.37 + fract(clockTime.y)), heat = 0;
    for (int i = 0; i < steps; ++i) heat += Heat(onBox + way * depth * ((i + start) / steps));
    heat *= depth / steps * _Flame.z;
    vec3 air = mix(vec3(1.0, 0.36, 0.08), vec3(1.0, 0.78, 0.5), smoothstep(0.3, 1.6, heat));
    vec3 colour = mix(air, vec3(0.62, 0.75, 1.0), _Flame.w * 0.75);
    pixel = vec4(colour * heat * mix(5.0, 3.5, _Flame.w), 1);
}
