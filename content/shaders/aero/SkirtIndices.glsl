// Joins the points of swept rings to quads of two triangles each.
#property int pointCount 0
#property int quadCount 0
#pass GenerateIndices
#compute
layout(local_size_x = 32) in;
layout(std430) readonly buffer skipQuad { int skipped[]; };
layout(std430) writeonly buffer indices { int corners[]; };

void main() {
    int quad = int(gl_GlobalInvocationID.x);
    if (quad >= quadCount) return;
    int next = quad + 1;
    int order[6] = int[](quad, next, next + pointCount, next + pointCount, quad + pointCount, quad);
    for (int i = 0; i < 6; ++i) corners[quad * 6 + i] = skipped[quad] == 1 ? quad : order[i];
}
