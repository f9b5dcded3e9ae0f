// Sweeps each ring outwards and along its points' own offsets.
#include "SkirtSweep.glsl"
struct BasePoint {
    float position[3], sideDirection[3], offset[3], auxVector[3], auxPair[2], auxPair2[2], rest[3];
};
struct MeshPoint {
    float position[3], offset[3], auxPair[2], uv[4];
};
layout(std430) readonly buffer basePoints { BasePoint base[]; };
layout(std430) writeonly buffer meshPoints { MeshPoint swept[]; };

void main() {
    if (!IsInside()) return;
    BasePoint point = base[Point()];
    vec2 step = skirtPoints[Row()].xy;
    vec3 place = At(point.position) + At(point.sideDirection) * step.x + At(point.offset) * step.y;
    float uv[4] = float[](point.rest[0], DownTheProfile(), point.auxPair2[0], point.auxPair2[1]);
    swept[Row() * pointCount + Point()] = MeshPoint(Three(place), point.offset, point.auxPair, uv);
}
