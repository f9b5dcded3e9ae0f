// How a surface looks in the light that falls on it.
//
//   vec3 seen = Lit(Surface(position, normal, paint, smoothness, metal), layer, shade);
//
// `#define MATT` before it: surfaces too rough to tell which way their reflections come from. `PLAIN`: without any gloss.
#include "Light.glsl"
#include "Unfold.glsl"
#keywords LAMPS MIRRORS

layout(binding = 18) uniform sampler2D skyMirror;
layout(binding = 19) uniform sampler2D shadePicture;
#ifdef SEE_THROUGH
#include "SunShadow.glsl"
#endif

struct Surface {
    vec3 position;  // relative to the camera
    vec3 normal;
    vec3 paint;
    float smoothness;
    float metal;
};

// How much ambient light and sunlight reaches this pixel. The shade is drawn at half size: only neighbours
// at our own distance that face the same way count, so that it doesn't leak over edges.
vec2 ShadeHere(float distance, vec3 normal) {
#ifdef SEE_THROUGH  // the picture knows only what is solid
    vec4 place = screenToWorld * vec4(gl_FragCoord.xy * viewPixels.zw * 2 - 1, gl_FragCoord.z, 1);
    return vec2(1, SunReaches(place.xyz / place.w, normal, distance, 0.5));
#else
    ivec2 size = textureSize(shadePicture, 0);
    if (size.x < 2) return vec2(1);
    vec2 place = gl_FragCoord.xy * 0.5 - 0.5, part = fract(place);
    ivec2 low = max(ivec2(floor(place)), 0), high = min(low + 1, size - 1);
    vec4 a = texelFetch(shadePicture, low, 0), b = texelFetch(shadePicture, ivec2(high.x, low.y), 0);
    vec4 c = texelFetch(shadePicture, ivec2(low.x, high.y), 0), d = texelFetch(shadePicture, high, 0);
    vec4 far = vec4(a.b, b.b, c.b, d.b), turned = vec4(a.a, b.a, c.a, d.a) - Leaning(normal);
    vec4 weights = vec4((1 - part.x) * (1 - part.y), part.x * (1 - part.y), (1 - part.x) * part.y, part.x * part.y);
    weights = (weights + 0.001) / ((0.02 + abs(far / distance - 1)) * (0.05 + abs(turned)));
    return (a.rg * weights.x + b.rg * weights.y + c.rg * weights.z + d.rg * weights.w) / dot(weights, vec4(1));
#endif
}

struct Gloss {
    vec3 mirror;  // what is reflected at right angles
    float roughness;
    float facing;
};

// Paint and highlight of one light, before its strength.
vec3 Shine(Surface surface, Gloss gloss, vec3 view, vec3 light) {
    float strength = dot(surface.normal, light);
    if (strength <= 0) return vec3(0);
#ifdef PLAIN
    return surface.paint * strength;
#endif
    vec3 middle = normalize(view + light);
    float a = gloss.roughness * gloss.roughness, a2 = a * a;
    float n = max(dot(surface.normal, middle), 0), spread = n * n * (a2 - 1) + 1;
    float past = 1 - clamp(dot(view, middle), 0, 1), past2 = past * past, fresnel = past2 * past2 * past;
    float visible = 0.5 / mix(2 * strength * gloss.facing, strength + gloss.facing, a);
    vec3 highlight = (gloss.mirror + (1 - gloss.mirror) * fresnel) * (a2 / (spread * spread) * visible);
    return (surface.paint * (1 - surface.metal) + highlight) * strength;
}

vec3 LampLight(Surface surface, Gloss gloss, vec3 view, Lamp lamp) {
    if (lamp.position.w == 0) return Shine(surface, gloss, view, -lamp.direction.xyz) * lamp.light.rgb;
    vec3 way = lamp.position.xyz - surface.position;
    float square = dot(way, way), part = square * lamp.position.w * lamp.position.w;
    if (part >= 1) return vec3(0);
    vec3 towards = way * inversesqrt(square);
    float fade = (1 - part * part) * (1 - part * part) / (1 + 25 * part);
    float spot = smoothstep(lamp.direction.w, mix(lamp.direction.w, 1, 0.35), -dot(towards, lamp.direction.xyz));
    return Shine(surface, gloss, view, towards) * lamp.light.rgb * (fade * (lamp.direction.w < -1 ? 1 : spot));
}

// The blurred surroundings, as a surface of this roughness throws them back.
vec3 Reflection(Surface surface, Gloss gloss, vec3 view, vec3 ambient) {
#ifdef MATT
    vec3 light = ambient;
#elif defined(MIRRORS)
    vec3 way = reflect(-view, surface.normal);
    vec3 light = textureLod(skyMirror, Unfold(way), gloss.roughness * 3).rgb * reflectionStrength.x;
#else
    vec3 light = AmbientLight(reflect(-view, surface.normal));
#endif
    vec4 r = gloss.roughness * vec4(-1, -0.0275, -0.572, 0.022) + vec4(1, 0.0425, 1.04, -0.04);
    float a = min(r.x * r.x, exp2(-9.28 * gloss.facing)) * r.x + r.y;
    return light * (gloss.mirror * (-1.04 * a + r.z) + 1.04 * a + r.w);
}

// In sunlight and soft light of its own: whole planets don't share those of the scene.
vec3 LitBy(vec3 sun, vec3 ambient, Surface surface, int layer, vec2 shade) {
    vec3 view = -normalize(surface.position);
    if (viewPlanes.z > 0) view = -vec3(worldToView[0].z, worldToView[1].z, worldToView[2].z);
    Gloss gloss;
    gloss.mirror = mix(vec3(0.04), surface.paint, surface.metal);
    gloss.roughness = clamp(1 - surface.smoothness, 0.05, 1);
    gloss.facing = max(dot(surface.normal, view), 0.01);

    vec3 light = ambient * surface.paint * (1 - surface.metal);
#ifndef PLAIN
    light += Reflection(surface, gloss, view, ambient);
#endif
    light *= shade.x;
    if ((sunLayers.x >> layer & 1u) != 0)
        light += Shine(surface, gloss, view, sunDirection.xyz) * sun * shade.y;
#ifdef LAMPS
    for (int i = 0; i < lightCounts.x; ++i)
        if ((lamps[i].layers.x >> layer & 1u) != 0) light += LampLight(surface, gloss, view, lamps[i]);
#endif
    return light;
}

vec3 Lit(Surface surface, int layer, vec2 shade) {
    return LitBy(sunLight.rgb, AmbientLight(surface.normal), surface, layer, shade);
}
