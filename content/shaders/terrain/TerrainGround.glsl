// The ground of a planet, with its sea.
#keywords WATER
#property texture _Normal flat
#property vector _Origin
#property float _Radius 300000
#property vector[24] _BiomeTints
#include "Air.glsl"
#include "GroundLight.glsl"

#vertex
out vec3 worldPosition;
out vec3 upwards;    // along the axes that turn with the ground, as are all that follow
out vec3 placeNear;  // metres; begins anew every 512
out vec2 coordinates;
out vec3 firstTint, secondTint, firstSpan, secondSpan;
out float unmapped;
flat out mat3 axes;
flat out int surfaceLayer;

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    upwards = vertexNormal;
    placeNear = vertexPosition + _Origin.xyz;
    coordinates = vertexCoordinates0.xy;
    float weights[6] = float[](vertexCoordinates1.x, vertexCoordinates1.y, vertexCoordinates1.z, vertexCoordinates1.w,
                               vertexCoordinates2.x, vertexCoordinates2.y);
    unmapped = weights[4] + weights[5];  // only landmarks bring these, and the map knows nothing of them
    firstTint = secondTint = firstSpan = secondSpan = vec3(0);
    for (int i = 0; i < 6; ++i) {
        vec3 a = _BiomeTints[4 * i].rgb, b = _BiomeTints[4 * i + 1].rgb;
        vec3 c = _BiomeTints[4 * i + 2].rgb, d = _BiomeTints[4 * i + 3].rgb;
        firstTint += weights[i] * 0.5 * (a + b);
        firstSpan += weights[i] * (b - a);
        secondTint += weights[i] * 0.5 * (c + d);
        secondSpan += weights[i] * (d - c);
    }
    axes = mat3(normalize(objectRow0.xyz), normalize(objectRow1.xyz), normalize(objectRow2.xyz));
    surfaceLayer = int(objectExtra.x);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#include "Lighting.glsl"
#include "GroundColour.glsl"
#ifdef WATER
#include "Sea.glsl"
#endif
in vec3 worldPosition;
in vec3 upwards;
in vec3 placeNear;
in vec2 coordinates;
in vec3 firstTint, secondTint, firstSpan, secondSpan;
in float unmapped;
flat in mat3 axes;
flat in int surfaceLayer;
out vec4 pixel;

const int scaledLayer = 6;
const float codedHeight = 300;

// Grains and tufts near the eye, around 1. They go before one sees that they repeat.
float Grain(vec3 up, float texel) {
    vec3 side = abs(up);
    vec2 place = side.y > max(side.x, side.z) ? placeNear.xz : side.x > side.z ? placeNear.yz : placeNear.xy;
    float wide = texture(_AntiTileNoise, place / 128).r, fine = texture(_AntiTileNoise, place.yx / 16).r;
    return 1 + 0.16 * (wide - 0.5) * smoothstep(0.9, 0.2, texel) + 0.22 * (fine - 0.5) * smoothstep(0.25, 0.05, texel);
}

void main() {
    vec3 up = normalize(upwards);
    vec2 size = vec2(textureSize(_Normal, 0));
    vec4 relief = texture(_Normal, ((coordinates * 256 - 0.5) / 255 * (size - 1) + 0.5) / size);
    vec3 normal = normalize(relief.xyz * 2 - 1);
    float root = relief.a * 2 - 1, height = root * abs(root) * codedHeight;
    float distance = length(worldPosition) / planetRadius * _Radius;
    float steep = dot(normal, up), slope = sqrt(max(1 - steep * steep, 0)) / max(steep, 0.01);
    Materials materials = Materials(firstTint, secondTint, firstSpan, secondSpan, unmapped);
    float texel = distance * 2 * viewReach.y * viewPixels.w;
    vec3 paint = GroundColour(up, height, slope, materials, texel).rgb * Grain(up, texel);

    vec3 worldNormal = normal * axes, worldUp = up * axes;
    float sunHeight = dot(worldUp, dirToSun.xyz);
    vec3 sun = Sunlight(sunHeight) * sunShare, sky = Skylight(sunHeight, 1), light;
    if (surfaceLayer == scaledLayer) light = paint * (sun * max(dot(worldNormal, dirToSun.xyz), 0) + sky);
    else {
        Surface surface = Surface(worldPosition, worldNormal, paint, 0, 0);
        vec3 ambient = mix(AmbientLight(worldNormal), sky, smoothstep(1500, 9000, distance));
        light = LitBy(sun, ambient, surface, surfaceLayer, ShadeHere(DistanceOf(gl_FragCoord.z), worldNormal));
    }
#ifdef WATER
    if (height < 0) {
        vec3 side = abs(up), way = normalize(worldPosition);
        vec2 place = (side.z > 0.7 ? up.xy : side.x > 0.7 ? up.zy : up.xz) * _Radius;
        vec3 east = normalize(vec3(-up.z, 0, up.x) + 1e-5), north = cross(east, up);
        vec2 waves = Waves(place, distance);
        vec3 rough = normalize(up + east * waves.x + north * waves.y) * axes;
        Water sea = SeaLight(way, rough, worldUp, -height, distance, place, sun, sky);
        light = mix(light, sea.light, sea.cover);
    }
#endif
    pixel = vec4(ThroughAir(light, worldPosition), 1);
}
