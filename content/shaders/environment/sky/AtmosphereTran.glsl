// What the air of a planet leaves of the light behind it; its own light is added afterwards.
#queue transparent
#blend multiply
#depth test
#cull front
#include "Air.glsl"

#vertex
out vec3 worldPosition;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
in vec3 worldPosition;
out vec4 pixel;
void main() { pixel = vec4(pow(vec3(SkyAt(normalize(worldPosition)).a), transmittanceColor.rgb * 0.1), 1); }
