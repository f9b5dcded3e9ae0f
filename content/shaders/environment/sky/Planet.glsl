// A whole planet in one box: each pixel finds where its glance meets the ground, the clouds and the air.
#keywords WATER CLOUDS
#queue transparent
#blend premultiplied
#depth off
#cull front
#property colour _Ground #C9CED6
#property colour _DeepSea #0A2644
#property colour _ShallowSea #2F7391
#property float _Height 100
#property float _CloudHeight 3000
#property vector _Up
#property vector _SunWay
#property matrix _Turn
#include "Air.glsl"

#vertex
out vec3 worldPosition;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
#include "PlanetGround.glsl"
in vec3 worldPosition;
out vec4 pixel;

// Half the way that a glance runs inside a ball around the planet's middle, squared. Below 0: it passes by.
float ChordOf(float radius, vec3 way, float rise) {
    float far = _Radius + _Height;
    if (_Height > _Radius) {
        vec3 side = cross(way, _Up.xyz) * far;
        return radius * radius - dot(side, side);
    }
    return far * far * rise * rise - (far - radius) * (far + radius);
}

vec3 LitGround(vec3 ground, vec3 normal, vec3 way, float distance, float sunHeight) {
    vec3 sun = SunOnGround(sunHeight) * 1.8, sky = mix(vec3(0.02, 0.03, 0.05), vec3(0.43, 0.60, 0.91), smoothstep(-0.18, 0.12, sunHeight));
#ifdef WATER
    float height = LandHeight(ground), isLand = smoothstep(-0.001, 0.001, height);
    vec3 paint = mix(_ShallowSea.rgb, _DeepSea.rgb, smoothstep(0, -0.07, height));
    if (isLand > 0) paint = mix(paint, LandPaint(ground, _Radius, distance), isLand);
    float glint = pow(max(dot(normal, normalize(_SunWay.xyz - way)), 0), 220) * (1 - isLand);
    return paint * (sun + sky) + glint * sun;
#else
    return _Ground.rgb * (0.35 + 0.7 * Rough(ground * 6, 5)) * (sun + 0.02);
#endif
}

struct Seen {
    vec3 light;
    float cover;
};

#ifdef CLOUDS
Seen CloudsAlong(vec3 way, float rise, bool hits) {
    float radius = _Radius + _CloudHeight, above = _Height - _CloudHeight, far = _Radius + _Height;
    float chord = ChordOf(radius, way, rise);
    if (chord < 0 || (above < 0 && hits) || (above > 0 && rise > 0)) return Seen(vec3(0), 0);
    float distance = above > 0 ? -far * rise - sqrt(chord) : -far * rise + sqrt(chord);
    vec3 normal = normalize(_Up.xyz * far + way * distance);
    float cover = CloudCover(mat3(_Turn) * normal, _Radius, abs(distance)) * smoothstep(0, 0.03 * _CloudHeight, abs(above));
    float sunHeight = dot(normal, _SunWay.xyz);
    vec3 light = SunInAir(sunHeight) * (above > 0 ? 0.35 + 0.9 * max(sunHeight, 0) : 1.25);
    float air = above > 0 ? 0 : AirAbove(_Height, max(rise, 0)) - AirAbove(_CloudHeight, max(dot(normal, way), 0));
    return Seen(light * AirLeft(air) + AirGlow(air, sunHeight, dot(way, _SunWay.xyz), true), cover);
}
#endif

void main() {
    vec3 way = normalize(worldPosition), up = _Up.xyz;
    float rise = dot(way, up), far = _Radius + _Height;
    float chord = ChordOf(_Radius, way, rise);
    bool hits = rise < 0 && chord > 0;

    // The air on the way, and the place whose sun lights it
    vec3 normal = up;
    float air = 0, distance = 0;
    if (hits) {
        distance = _Height * (_Radius + far) / (-far * rise + sqrt(chord));
        normal = normalize(up * far + way * distance);
        air = AirAbove(0, -dot(way, normal)) - AirAbove(_Height, -rise);
    } else if (rise < 0) {
        normal = normalize(up - way * rise);
        float level = sqrt(max(1 - rise * rise, 0)), lowest = _Height - far * rise * rise / (1 + level);
        air = 2 * AirAbove(lowest, 0) - AirAbove(_Height, -rise);
    } else air = AirAbove(_Height, rise);

    float sunHeight = dot(normal, _SunWay.xyz);
    Seen seen = Seen(vec3(0), 0);
    if (hits) seen = Seen(LitGround(mat3(_Turn) * normal, normal, way, distance, sunHeight), 1);
    vec3 glow = AirGlow(air, sunHeight, dot(way, _SunWay.xyz), hits);
    vec3 light = seen.light * AirLeft(air) + glow;

    // Stars drown in a bright sky, the sun shines through
    float sun = max(dot(way, _SunWay.xyz), 0), drowned = clamp(dot(glow, vec3(4)), 0, 1);
    float cover = hits ? 1 : mix(drowned, 1 - exp(-0.12 * air), smoothstep(0.99, 0.9995, sun));
#ifdef CLOUDS
    Seen cloud = CloudsAlong(way, rise, hits);
    light = mix(light, cloud.light, cloud.cover);
    cover = mix(cover, 1, cloud.cover);
#endif
    pixel = vec4(light, cover);
}
