// How shapes from recipes look: own colours, and two paints where the recipe takes them. Shaders of single surfaces
// change what ShapeSurface() gives before they Show() it.
#property colour _Color_1 #E9E6DF
#property float _Color_1_Smoothness 0.5
#property float _Color_1_Metallic 0
#property colour _Color_2 #46525F
#property float _Color_2_Smoothness 0.45
#property float _Color_2_Metallic 0
#property float _Night 0
#property colour _Haze #FFFFFF00

#vertex
out vec3 worldPosition;
out vec3 worldNormal;
out vec3 shapePosition;  // along the shape's own axes
out vec4 surfaceColour;
out vec4 surfaceGlow;         // colour, strength by day
flat out vec4 surfaceFinish;  // paint 0 to 2, smoothness, metal, glow at night
flat out int surfaceLayer;

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    shapePosition = vertexPosition;
    surfaceColour = vertexColour;
    surfaceGlow = vertexCoordinates2;
    surfaceFinish = vertexCoordinates3;
    surfaceLayer = int(objectExtra.x);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#include "Lighting.glsl"
in vec3 worldPosition;
in vec3 worldNormal;
in vec3 shapePosition;
in vec4 surfaceColour;
in vec4 surfaceGlow;
flat in vec4 surfaceFinish;
flat in int surfaceLayer;
out vec4 pixel;

Surface ShapeSurface() {
    vec3 normal = normalize(worldNormal);
    if (surfaceFinish.x == 1)
        return Surface(worldPosition, normal, _Color_1.rgb, _Color_1_Smoothness, _Color_1_Metallic);
    if (surfaceFinish.x == 2)
        return Surface(worldPosition, normal, _Color_2.rgb, _Color_2_Smoothness, _Color_2_Metallic);
    return Surface(worldPosition, normal, surfaceColour.rgb, surfaceFinish.y, surfaceFinish.z);
}

void Show(Surface surface) {
    vec3 light = Lit(surface, surfaceLayer, ShadeHere(DistanceOf(gl_FragCoord.z)));
    light += surfaceGlow.rgb * mix(surfaceGlow.a, surfaceFinish.w, _Night);
    float haze = 1 - exp(-length(worldPosition) * _Haze.a * 0.001);  // alpha: how much in a thousand units
    pixel = vec4(mix(light, _Haze.rgb, haze), 1);
}
