// Sweeps the outlines of a ship down the stream, wherever the wind reaches them and lets go there.
#include "SkirtSweep.glsl"
#property vector airflowDirection
#property matrix uvMatrix
#property vector push
#property texture _DepthTex black
struct OutlinePoint {
    float position[3], sideDirection[3], offset[3], distance, randomScale;
};
struct MeshPoint {
    float position[3], uv[2], offset[3], depthUv[3];
};
layout(std430) readonly buffer basePoints { OutlinePoint base[]; };
layout(std430) writeonly buffer meshPoints { MeshPoint swept[]; };

vec3 InAtlas(vec3 place) { return (uvMatrix * vec4(place, 1)).xyz; }
float FirstMet(vec3 there) { return textureLod(_DepthTex, there.xy, 0).r; }

void main() {
    if (!IsInside()) return;
    OutlinePoint point = base[Point()];
    vec3 place = At(point.position), side = At(point.sideDirection), ahead = airflowDirection.xyz;
    vec3 origin = InAtlas(place + side * push.x + ahead * push.y), beside = InAtlas(place + side * 0.2);
    bool isCovered = FirstMet(origin) < origin.z - 0.25;   // by a part ahead of it
    bool goesOn = FirstMet(beside) < beside.z + 0.1;       // in a part level with it
    if (isCovered || goesOn) origin.z = 1e6;
    else {
        vec2 step = skirtPoints[Row()].xy * point.randomScale;
        place += side * step.x - ahead * step.y;
    }
    float uv[2] = float[](point.distance, DownTheProfile());
    swept[Row() * pointCount + Point()] = MeshPoint(Three(place), uv, point.offset, Three(origin));
}
