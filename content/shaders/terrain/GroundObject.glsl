// Plants and rocks on the ground: thousands of copies of a shape, each with a place of its own.
#queue cutout
#keywords MEADOW CLEARING
#property vector _Offset
#property vector _Up 0 1 0
#property float _Nearest 0
#property float _Farthest 1000
#property float _Thinning 0
#property float _Tall 1
#property float _Foot 1
#property float _Spread 0
#property float _Soft 0
#property colour _Tint #FFFFFF
#property float _Wide 1
#property vector _Clearing
#property float _Open 0
#include "Air.glsl"

#vertex
#ifdef MEADOW
#include "Light.glsl"
#include "SunShadow.glsl"
flat out float sunAtFoot;  // blades are too small for the picture that holds the shade
#endif
layout(std430) readonly buffer instanceDataBuffer { mat4 copies[]; };
out vec3 worldPosition;
out vec3 worldNormal;
out vec3 surfaceColour;
flat out int surfaceLayer;

#ifdef CLEARING
flat out float shown;

// Of a plant that stands between the eye and what is to be seen there is little or nothing: the gap is measured where
// its stem and the line of sight pass each other. It keeps its shadow.
float ShownOf(mat4 copy) {
    bool isSun = worldToScreen[3][3] == 1;
    vec3 goal = ObjectToWorld(_Clearing.xyz), foot = ObjectToWorld(copy[3].xyz + _Offset.xyz), stem = copy[1].xyz * _Tall;
    float a = dot(goal, goal), b = dot(goal, stem), c = dot(stem, stem), d = dot(goal, foot), e = dot(stem, foot);
    float up = clamp((b * d - a * e) / max(a * c - b * b, 0.001), 0, 1), along = (b * up + d) / a;
    float behind = max(along - 1, 0) * sqrt(a);
    along = clamp(along, 0, 1);
    up = clamp((b * along - e) / c, 0, 1);
    float wide = _Wide * length(copy[1].xyz);
    float gap = distance(along * goal, foot + up * stem) + behind - wide - _Clearing.w * along;
    return isSun ? 1 : 1 - _Open * smoothstep(1, 0, gap);
}
#endif

float Chance(vec3 seed) { return fract(sin(dot(seed, vec3(12.9898, 78.233, 37.719))) * 43758.5453) * 2 - 1; }

void main() {
    mat4 copy = copies[gl_InstanceID];
    float distance = length(ObjectToWorld(copy[3].xyz + _Offset.xyz));
    // Ground is drawn coarser with the distance: what stands far away sinks in a little, or it would hover over hollows.
    vec3 sunk = _Up.xyz * clamp((distance - 120) * 0.0025, 0, 1);
    worldPosition = ObjectToWorld((copy * vec4(vertexPosition, 1)).xyz + _Offset.xyz - sunk);
    worldNormal = mix(normalize(mat3(copy) * vertexNormal), _Up.xyz, _Soft);
    surfaceLayer = int(objectExtra.x);
    float bright = Chance(copy[0].xyz), warm = Chance(copy[2].xyz);
    surfaceColour = vertexColour.rgb * _Tint.rgb * (1 + _Spread * bright) *
                    mix(vec3(1), vec3(1.12, 1, 0.8), 1.4 * _Spread * warm) *
                    mix(_Foot, 1.08, clamp(vertexPosition.y / _Tall, 0, 1));
    gl_Position = worldToScreen * vec4(worldPosition, 1);
#ifdef MEADOW
    sunAtFoot = SunReachesCorner(ObjectToWorld(copy[3].xyz + _Offset.xyz), _Up.xyz, gl_Position.w);
#endif
    // Finer ones stand nearer, coarser ones farther away. The last ones end one after the other, or a line would run
    // along with the eye.
    float farthest = _Farthest * (1 - _Thinning * (0.5 + 0.5 * Chance(copy[1].xyz)));
    if (distance < _Nearest || distance > farthest) gl_Position = vec4(0, 0, -2, 1);
#ifdef CLEARING
    shown = ShownOf(copy);
    if (shown < 0.02) gl_Position = vec4(0, 0, -2, 1);
#endif
}

#fragment
#include "Lighting.glsl"
in vec3 worldPosition;
in vec3 worldNormal;
in vec3 surfaceColour;
flat in int surfaceLayer;
#ifdef MEADOW
flat in float sunAtFoot;
#endif
#ifdef CLEARING
#include "Grain.glsl"
flat in float shown;
#endif
out vec4 pixel;

void main() {
#ifdef CLEARING
    gl_SampleMask[0] = SamplesOf(shown);
#endif
    Surface surface = Surface(worldPosition, normalize(worldNormal), surfaceColour, 0, 0);
#ifdef MEADOW
    vec2 shade = vec2(1, sunAtFoot);
#else
    vec2 shade = ShadeHere(DistanceOf(gl_FragCoord.z), surface.normal);
#endif
    pixel = vec4(ThroughAir(Lit(surface, surfaceLayer, shade), worldPosition), 1);
}
