// The ground of a planet as it is seen. Its colours are baked (TerrainGeneration.glsl); near the eye it is made of tiles.
#keywords CLOSE SHORE HIDDEN IncludeWater Map DEBUG_VIEW NO_PBR
#property texture _Diffuse white
#property textures _DiffuseArray
#property texture _Hills black
#property textures _HillsArray
#property float _Radius 300000
#property int _DebugView 0
#include "GroundLight.glsl"
#include "Relief.glsl"
#include "CloudShadow.glsl"
#include "SteadyAir.glsl"
#include "Air.glsl"
#ifdef CLOSE
#include "GroundDetail.glsl"
#endif

struct Daylight {
    vec3 sun, sky;
};
Daylight DaylightOver(vec3 up) {
    float sunHeight = dot(up, dirToSun.xyz);
    return Daylight(Sunlight(sunHeight) * sunShare, Skylight(sunHeight, 1) * mix(0.1, 1, sunShare));
}

#vertex
#include "Light.glsl"
out vec3 worldPosition;
out vec3 worldUp;
out vec4 coordinates;  // on the quad, then the weights of the last two biomes: cards have little room
out vec4 weightsABCD;
flat out mat3 axes;  // of the quad, in the world
flat out int surfaceLayer;
flat out float slice;
#ifndef CARD
flat out vec3 probe[9];
#endif
out Daylight daylight;  // hardly changes from corner to corner
#ifdef CLOSE
out Veil veil;  // nor does this nearby
#endif

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    coordinates = vec4(vertexCoordinates0.xy, vertexCoordinates2.xy);
    weightsABCD = vertexCoordinates1;
    mat3 turn = transpose(mat3(normalize(objectRow0.xyz), normalize(objectRow1.xyz), normalize(objectRow2.xyz)));
    worldUp = turn * vertexNormal;
#ifdef COMBINED_QUAD_TEX
    vec3 along = vertexColour.xyz, across = vertexCoordinates3.xyz;
    axes = turn * mat3(along, cross(across, along), across);
    slice = vertexCoordinates3.w;
#else
    axes = turn * mat3(_Along.xyz, _Up.xyz, _Across.xyz);
    slice = _SliceIndex;
#endif
    surfaceLayer = int(objectExtra.x);
    daylight = DaylightOver(worldUp);
#ifdef CLOSE
    veil = VeilBefore(worldPosition);
    HandOverTiles();
#endif
    HandOverAir();
    HandOverClouds(vertexNormal);
#ifndef CARD
    for (int i = 0; i < 9; ++i) probe[i] = ambientProbe[i].rgb;
#endif
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#ifndef CARD
flat in vec3 probe[9];
#define PROBE probe
#endif
#define MATT
#ifdef NO_PBR
#define PLAIN
#endif
#include "Lighting.glsl"
#ifdef IncludeWater
#include "Sea.glsl"
#endif
in vec3 worldPosition;
in vec3 worldUp;
in vec4 coordinates;
in vec4 weightsABCD;
flat in mat3 axes;
flat in int surfaceLayer;
flat in float slice;
in Daylight daylight;
#ifdef CLOSE
in Veil veil;
#endif
out vec4 pixel;

const int scaledLayer = 6;
const float wetBelow = 0.22;  // metres above the water

vec2 PlaceOnQuad() { return (coordinates.xy * 256 - 0.5) / 255; }
float DistanceInMetres() { return length(worldPosition) / planetRadius * _Radius; }

#ifdef IncludeWater
// Too far away for waves: see Sea.glsl.
vec3 UnderSea(vec3 light, float depth, float distance, vec3 up, float wind, vec3 sun, vec3 sky) {
    Water sea = SeaLight(normalize(worldPosition), up, up, depth, distance, 0.5, wind, sun, sky);
    return mix(light, sea.light, sea.cover);
}
#endif

#ifdef DEBUG_VIEW
vec3 MeshNormal() {
    vec3 normal = normalize(cross(dFdx(worldPosition), dFdy(worldPosition)));
    return dot(normal, worldUp) < 0 ? -normal : normal;
}
#endif

// How much of the sun the hills around leave: they are known for a low one, which stands at either end of the equator.
float SunOverHills(vec2 place) {
#ifdef PACKED_QUAD_TEX
    vec2 size = vec2(textureSize(_HillsArray, 0));
    vec2 hills = textureLod(_HillsArray, vec3((place * (size - 1) + 0.5) / size, slice), 0).rg;
#else
    vec2 size = vec2(textureSize(_Hills, 0)), hills = textureLod(_Hills, (place * (size - 1) + 0.5) / size, 0).rg;
#endif
    float hill = mix(hills.x, hills.y, smoothstep(-0.25, 0.25, dot(axes[0], dirToSun.xyz))) * 2 - 1;
    return smoothstep(hill - 0.012, hill + 0.012, dot(worldUp, dirToSun.xyz) + 0.006);
}

// A low sun reddens snow that lies open to it. But light gets lost in snow, and comes out of it blue: it never looks brown.
vec3 LightWithinSnow(vec3 paint, vec3 sun) {
    float low = max(0.45 - 1.3 * dot(worldUp, dirToSun.xyz), 0);
    return vec3(0.8, 0.97, 1.2) * (sun.g * low * clamp(5 * paint.b - 2.5, 0, 1));
}

#if defined(HIDDEN) && !defined(DEBUG_VIEW)
#ifdef IncludeWater
// Open sea, with no land to light below it.
void main() {
    vec2 placeOnQuad = PlaceOnQuad();
    vec3 up = normalize(worldUp);
    vec3 sun = daylight.sun * SunOverHills(placeOnQuad), sky = daylight.sky;
    float distance = DistanceInMetres(), wind = ShadeByClouds(sun, sky, distance);
    vec3 light = UnderSea(vec3(0), -ReliefAt(placeOnQuad, slice).height, distance, up, wind, sun, sky);
    pixel = vec4(ThroughAir(light, worldPosition), 1);
}
#else
// Below so much water that only its colour shows, where a crack is.
void main() {
    vec3 light = _ColorDeep.rgb * (daylight.sun * max(dot(worldUp, dirToSun.xyz), 0) + daylight.sky);
    pixel = vec4(light * veil.through + veil.light, 1);
}
#endif
#else
void main() {
    vec2 placeOnQuad = PlaceOnQuad();
    Relief relief = ReliefAt(placeOnQuad, slice);
#ifdef PACKED_QUAD_TEX
    vec4 baked = texture(_DiffuseArray, vec3(coordinates.xy, slice));
#else
    vec4 baked = texture(_Diffuse, coordinates.xy);
#endif
    vec3 terrainNormal = axes * relief.normal, normal = terrainNormal, paint = baked.rgb;
    float distance = DistanceInMetres(), smoothness = 0, open = relief.open;
#ifdef CLOSE
    DetailPlace place = DetailPlaceOf(worldPosition);
#ifdef SHORE
    float beach = smoothstep(3, 1.8, relief.height);
    Grounds grounds = GroundsOf(mix(weightsABCD, vec4(1, 0, 0, 0), beach), coordinates.zw * (1 - beach),
                                mix(baked.a, smoothstep(0, -3, relief.height), beach));
#else
    Grounds grounds = GroundsOf(weightsABCD, coordinates.zw, baked.a);
#endif
    Detail detail = DetailAt(grounds, place, distance);
    paint *= detail.shade * OpenAt(detail, distance);
    vec3 lean = vec3(0);
#ifndef NO_PBR
    lean = tileAxes[0] * detail.slope.x + tileAxes[1] * detail.slope.y;
    normal = normalize(normal + lean);
    smoothness = detail.smoothness;
#endif
#ifdef SHORE
    paint *= 1 - 0.3 * smoothstep(wetBelow, 0, relief.height) * NearnessAt(distance);
#endif
#else
    Veil veil = VeilBefore(worldPosition);
#endif
    vec3 sun = daylight.sun * SunOverHills(placeOnQuad), sky = daylight.sky, light;
    float wind = ShadeByClouds(sun, sky, distance);
    vec3 plain = paint * (sun * max(dot(normal, dirToSun.xyz), 0) + sky * open);
#ifdef Map
    light = plain;
#else
    if (surfaceLayer == scaledLayer) light = plain;
    else {
        Surface surface = Surface(worldPosition, normal, paint, smoothness, 0);
        vec3 ambient = mix(AmbientLight(normal), sky, smoothstep(1500, 9000, distance)) * open;
        light = LitBy(sun, ambient, surface, surfaceLayer, ShadeHere(1 / gl_FragCoord.w, normal));
    }
#endif
    light += paint * LightWithinSnow(baked.rgb, sun);
#ifdef IncludeWater
    if (relief.height < 0) light = UnderSea(light, -relief.height, distance, normalize(worldUp), wind, sun, sky);
#endif
    pixel = vec4(light * veil.through + veil.light, 1);

#ifdef DEBUG_VIEW
    bool isLeft = gl_FragCoord.x < viewPixels.x * 0.5;
    vec3 broad = baked.rgb * (sun * max(dot(terrainNormal, dirToSun.xyz), 0) + sky);
    vec3 views[11] = vec3[](pixel.rgb, MeshNormal() * 0.5 + 0.5, terrainNormal * 0.5 + 0.5,
                            (isLeft ? MeshNormal() : terrainNormal) * 0.5 + 0.5, baked.rgb, vec3(relief.open), broad,
#ifdef CLOSE
                            detail.shade * 0.5, normalize(axes[1] + lean) * 0.5 + 0.5, vec3(OpenAt(detail, distance)),
#else
                            vec3(0.5), axes[1] * 0.5 + 0.5, vec3(1),
#endif
                            paint);
    pixel.rgb = views[_DebugView];
#endif
}
#endif
