// For kernels that sweep rings of points along a profile: one thread for each point and row.
#property int pointCount 0
#property int skirtPointCount 0
#property vector[32] skirtPoints
#pass GenerateVertices
#compute
layout(local_size_x = 32, local_size_y = 16) in;

vec3 At(float values[3]) { return vec3(values[0], values[1], values[2]); }
float[3] Three(vec3 value) { return float[3](value.x, value.y, value.z); }
int Point() { return int(gl_GlobalInvocationID.x); }
int Row() { return int(gl_GlobalInvocationID.y); }
bool IsInside() { return Point() < pointCount && Row() < skirtPointCount; }
float DownTheProfile() { return float(Row()) / (skirtPointCount - 1); }
