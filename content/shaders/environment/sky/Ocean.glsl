// The sea of a planet with terrain. Corners lie on the water; the second coordinates carry the place in metres, and
// _DepthTex the root of depth ÷ _DeepDepth.
#queue transparent
#blend alpha
#depth test
#property texture _DepthTex white
#property vector _LightDir_World
#include "Air.glsl"
#include "GroundLight.glsl"

#vertex
out vec3 worldPosition;
out vec3 worldNormal;
out vec2 coordinates;
out vec2 place;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    coordinates = vertexCoordinates0.xy;
    place = vertexCoordinates1.xy;
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#include "Sea.glsl"
in vec3 worldPosition;
in vec3 worldNormal;
in vec2 coordinates;
in vec2 place;
out vec4 pixel;

void main() {
    float distance = length(worldPosition), root = texture(_DepthTex, coordinates).r;
    vec3 way = worldPosition / distance, up = normalize(worldNormal), east = normalize(vec3(up.z, 0, -up.x) + 1e-6);
    vec2 slope = Waves(place, distance);
    vec3 normal = normalize(up + east * slope.x + cross(east, up) * slope.y);
    float sunHeight = dot(up, _LightDir_World.xyz);
    Water sea = SeaLight(way, normal, up, root * root * _DeepDepth, distance, place, Sunlight(sunHeight) * sunShare,
                         Skylight(sunHeight, 1));
    pixel = vec4(ThroughAir(sea.light, worldPosition), sea.cover);
}
