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

void main() {
    vec3 way = vec3((gl_FragCoord.xy * viewPixels.zw * 2 - 1) * viewReach.xy, 1) * mat3(worldToView);
    float drop = dot(_Up.xyz, _Foot.xyz), fall = dot(_Up.xyz, way);
    bool meetsFloor = drop < 0 && fall < 0 && drop / fall < _Start;
    float aside = length(cross(normalize(way), _Middle.xyz)) / _Reach;
    float open = meetsFloor || dot(way, _Middle.xyz) < 0 ? 0 : 1 - smoothstep(0.7, 1, aside);

    // The edge is soft: fewer and fewer of its pixels, in an even pattern
    ivec2 a = ivec2(gl_FragCoord.xy), b = ivec2(a.x ^ a.y, a.y);
    float grain = ((b.x & 1) * 8 + (b.y & 1) * 4 + (b.x & 2) + (b.y >> 1 & 1) + 0.5) / 16;
    int samples = 0;
    for (int i = 0; i < gl_NumSamples; ++i) samples |= int(open > (i + grain) / gl_NumSamples) << i;
    if (samples == 0) discard;
    gl_SampleMask[0] = samples;
}
