// Shapes from recipes: own colours, and two paints where the recipe takes them.
#property colour _Color_1 #E9E6DF
#property colour _Color_2 #46525F
#property float _Night 0

#vertex
#include "ShapeVertex.glsl"

#fragment
in vec3 worldPosition;
in vec3 worldNormal;
in vec4 surfaceColour;
in vec4 surfaceGlow;
flat in vec4 surfaceFinish;
out vec4 pixel;

void main() {
    vec3 normal = normalize(worldNormal);
    vec3 paint = surfaceFinish.x > 1.5 ? _Color_2.rgb : surfaceFinish.x > 0.5 ? _Color_1.rgb : surfaceColour.rgb;
    vec3 light = ambientLight.rgb * (0.75 + 0.25 * normal.y) + sunLight.rgb * max(dot(normal, sunDirection.xyz), 0);
    pixel = vec4(paint * light + surfaceGlow.rgb * mix(surfaceGlow.a, surfaceFinish.w, _Night), 1);
}
