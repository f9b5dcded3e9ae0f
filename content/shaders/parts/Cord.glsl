// Lines of parachutes. They never get thinner than a pixel, else they would break into dots.
#property colour _Color_1 #A39F96

#vertex
out vec3 worldPosition;
flat out int surfaceLayer;

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    float away = viewPlanes.z > 0 ? 1 : length(worldPosition);  // a parallel view has no distance
    float pixel = 2 * away * viewReach.y * viewPixels.w;
    worldPosition += normalize(NormalToWorld(vertexNormal)) * max(0.65 * pixel - 0.02, 0);
    surfaceLayer = int(objectExtra.x);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#include "Lighting.glsl"
in vec3 worldPosition;
flat in int surfaceLayer;
out vec4 pixel;

void main() {
    // Lit from one side and without the shadows that the lines throw on each other, else they would flicker
    Surface surface = Surface(worldPosition, sunDirection.xyz, _Color_1.rgb, 0.2, 0);
    pixel = vec4(Lit(surface, surfaceLayer, vec2(1)), 1);
}
