// The same of a thing that bends with bones.
#property colour _Color
#property vector[54] _Bones
#depth off
#cull off
#vertex
#include "Bones.glsl"
void main() {
    vec3 position = vertexPosition, normal = vertexNormal;
    Bend(position, normal);
    gl_Position = worldToScreen * vec4(ObjectToWorld(position), 1);
}
#fragment
out vec4 pixel;
void main() { pixel = vec4(_Color.rgb, 1); }
