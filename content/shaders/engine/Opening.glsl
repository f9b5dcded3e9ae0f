// Marks a camera's opening in the picture: see OpeningCut.h.
#property vector _Middle
#property vector _Foot
#property vector _Up
#property float _Reach 1
#property float _Start 1
#depth off
#write none
#stencil always 1 replace
#vertex
#include "FullScreenVertex.glsl"
#fragment
#include "Grain.glsl"

void main() {
    vec3 way = vec3((gl_FragCoord.xy * viewPixels.zw * 2 - 1) * viewReach.xy, 1) * mat3(worldToView);
    float drop = dot(_Up.xyz, _Foot.xyz), fall = dot(_Up.xyz, way);
    bool meetsFloor = drop < 0 && fall < 0 && drop / fall < _Start;
    float aside = length(cross(normalize(way), _Middle.xyz)) / _Reach;
    float open = meetsFloor || dot(way, _Middle.xyz) < 0 ? 0 : 1 - smoothstep(0.7, 1, aside);

    int samples = SamplesOf(open);  // the edge is soft
    if (samples == 0) discard;
    gl_SampleMask[0] = samples;
}
