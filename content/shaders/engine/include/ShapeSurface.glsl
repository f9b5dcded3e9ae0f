// How shapes from recipes look: own colours, and two paints where the recipe takes them and somebody has set them.
// Shaders of single surfaces change what ShapeSurface() gives before they Show() it.
#property colour _Color_1 #00000000
#property float _Color_1_Smoothness 0.5
#property float _Color_1_Metallic 0
#property colour _Color_2 #00000000
#property float _Color_2_Smoothness 0.5
#property float _Color_2_Metallic 0
#property float _Night 0
#property colour _Haze #FFFFFF00
#property float _HazeHeight 100
#include "Air.glsl"

#vertex
out vec3 worldPosition;
out vec3 worldNormal;
out vec3 shapePosition;  // along the shape's own axes
out vec4 surfaceColour;
out vec4 surfaceGlow;         // colour, strength by day
flat out vec4 surfaceFinish;  // paint 0 to 2, smoothness, metal, glow at night
flat out int surfaceLayer;
out vec4 surfacePattern;  // places for patterns, see Body.h
out vec2 hazeHeights;  // of the surface and of the camera, along the shape's y axis

#ifdef BENDS
#include "Bones.glsl"
#endif
#ifdef SHEETS
flat out vec4 surfaceSheets;  // that the skin is put together from: columns, rows, width and height in metres
#endif

void main() {
    vec3 position = vertexPosition, normal = vertexNormal;
#ifdef BENDS
    Bend(position, normal);
#endif
    worldPosition = ObjectToWorld(position);
    worldNormal = NormalToWorld(normal);
    shapePosition = vertexPosition;
    surfaceColour = vertexColour;
    surfaceGlow = vertexCoordinates2;
    surfaceFinish = vertexCoordinates3;
    surfacePattern = vertexCoordinates0;
#ifdef SHEETS
    surfaceSheets = vertexCoordinates1;
#endif
    surfaceLayer = int(objectExtra.x);
    vec3 up = vec3(objectRow0.y, objectRow1.y, objectRow2.y);
    hazeHeights = vec2(vertexPosition.y * length(up), 0);
    hazeHeights.y = hazeHeights.x - dot(worldPosition, normalize(up));
    gl_Position = worldToScreen * vec4(worldPosition, 1);
#ifdef LIES_ON_GROUND
    gl_Position.z *= 1.0001;  // wins against ground that is only centimetres below
#endif
}

#fragment
#include "Lighting.glsl"
#include "AeroGlow.glsl"
in vec3 worldPosition;
in vec3 worldNormal;
in vec3 shapePosition;
in vec4 surfaceColour;
in vec4 surfaceGlow;
flat in vec4 surfaceFinish;
flat in int surfaceLayer;
in vec4 surfacePattern;
in vec2 hazeHeights;
out vec4 pixel;

// Thins out with height; what is near stays clear.
float Haze() {
    vec2 heights = max(hazeHeights, 0) / _HazeHeight;
    float climb = heights.y - heights.x;
    float density = abs(climb) < 0.01 ? exp(-heights.x) : (exp(-heights.x) - exp(-heights.y)) / climb;
    float depth = length(worldPosition) * density * _Haze.a * 0.001;  // alpha: how thick in a thousand units
    return 1 - exp(-depth * depth);
}

Surface ShapeSurface() {
    vec3 normal = normalize(worldNormal);
    if (surfaceFinish.x == 1 && _Color_1.a > 0)
        return Surface(worldPosition, normal, _Color_1.rgb, _Color_1_Smoothness, _Color_1_Metallic);
    if (surfaceFinish.x == 2 && _Color_2.a > 0)
        return Surface(worldPosition, normal, _Color_2.rgb, _Color_2_Smoothness, _Color_2_Metallic);
    return Surface(worldPosition, normal, surfaceColour.rgb, surfaceFinish.y, surfaceFinish.z);
}

// In flight, in the planet's own air.
void Fade(vec3 light) {
    pixel = vec4(rangeSize > 0 ? ThroughAir(light, worldPosition) : mix(light, _Haze.rgb, Haze()), 1);
}

void Show(Surface surface) {
    vec3 light = Lit(surface, surfaceLayer, ShadeHere(DistanceOf(gl_FragCoord.z), surface.normal));
    light += surfaceGlow.rgb * mix(surfaceGlow.a, surfaceFinish.w, _Night);
    light += AeroGlow(worldPosition, surface.normal);
    Fade(light);
}
