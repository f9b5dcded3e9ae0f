// Sweeps the outlines of a ship down the stream. Where another part stands before an outline, no wind tears there.
#include "SkirtSweep.glsl"
#property vector airflowDirection
#property matrix uvMatrix
#property vector push
struct OutlinePoint {
    float position[3], sideDirection[3], offset[3], distance, randomScale;
};
struct MeshPoint {
    float position[3], uv[2], offset[3], depthUv[3];
};
layout(std430) readonly buffer basePoints { OutlinePoint base[]; };
layout(std430) writeonly buffer meshPoints { MeshPoint swept[]; };

void main() {
    if (!IsInside()) return;
    OutlinePoint point = base[Point()];
    vec3 start = At(point.position), side = At(point.sideDirection), ahead = airflowDirection.xyz;
    vec2 step = skirtPoints[Row()].xy * point.randomScale;
    vec3 origin = start + side * push.x + ahead * push.y;
    float uv[2] = float[](point.distance, DownTheProfile());
    swept[Row() * pointCount + Point()] = MeshPoint(Three(start + side * step.x - ahead * step.y), uv, point.offset,
                                                    Three((uvMatrix * vec4(origin, 1)).xyz));
}
