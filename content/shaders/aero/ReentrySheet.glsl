// What burns or shimmers around a ship: corners come from buffers that kernels or the game have filled.
#queue transparent
#depth test
#cull off
#property float _Opacity 0
#property vector _AirflowDirection
#property float _Lift 0
#property texture _DepthTex black

#vertex
struct MeshPoint {
    float position[3], uv[2], offset[3], depthUv[3];
};
layout(std430) readonly buffer MeshPoints { MeshPoint points[]; };
layout(std430) readonly buffer Indices { int corners[]; };
out vec3 place;     // relative to the camera
out vec3 skinNormal;
out vec2 sheet;     // metres along the ring, and from 0 at the ship to 1 at the end
out float opacity;

vec3 At(float values[3]) { return vec3(values[0], values[1], values[2]); }

void main() {
    MeshPoint point = points[corners[gl_VertexID]];
    skinNormal = normalize(At(point.offset) + vec3(0, 1e-6, 0));
    place = ObjectToWorld(At(point.position) + skinNormal * _Lift);
    sheet = vec2(point.uv[0], point.uv[1]);
    vec3 origin = At(point.depthUv);
    float firstMet = textureLod(_DepthTex, origin.xy, 0).r;
    opacity = _Opacity * (1 - smoothstep(0.02, 0.25, origin.z - firstMet));  // nothing stands before it
    gl_Position = worldToScreen * vec4(place, 1);
}

#fragment
#include "Noise.glsl"
in vec3 place;
in vec3 skinNormal;
in vec2 sheet;
in float opacity;
out vec4 pixel;

// 1 where the sheet faces the eye, 0 where it is seen from the side.
float Facing() {
    vec3 normal = cross(dFdx(place), dFdy(place));
    return min(abs(dot(normal, normalize(place))) / max(length(normal), 1e-12), 1);
}
