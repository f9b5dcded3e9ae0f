// How the sea looks: waves in three widths, the sky mirrored in them, a line of foam at the shore.
#property float _DeepDepth 300
#property colour _ColorShallow #46A0A8
#property colour _ColorDeep #0B2E4F
#property texture _WaveTile_1 flat
#property texture _WaveTile_2 flat
#property texture _WaveTile_3 flat
#property vector _WaveTile_Data_1 7 0.1 0.4 0.2
#property vector _WaveTile_Data_2 23 0.12 0.9 -0.3
#property vector _WaveTile_Data_3 110 0.1 1.6 0.8
#include "Noise.glsl"

// `flat` is the place on the water in metres; the slopes of the waves along its axes.
vec2 WaveSlope(sampler2D tile, vec4 data, vec2 place, float distance) {
    vec2 normal = texture(tile, (place + data.zw * clockTime.x) / data.x).gb * 2 - 1;
    return normal * (data.y * 3 / (1 + distance / (100 * data.x)));
}
// They end before the painted sea begins, 2 km away at the nearest.
vec2 Waves(vec2 place, float distance) {
    vec2 slope = WaveSlope(_WaveTile_1, _WaveTile_Data_1, place, distance) +
                 WaveSlope(_WaveTile_2, _WaveTile_Data_2, place, distance) +
                 WaveSlope(_WaveTile_3, _WaveTile_Data_3, place, distance);
    return slope * smoothstep(2000, 900, distance);
}

// The sun on waves that are too far to be seen: grains that lie on the water, wider with the distance, stronger where the
// wind blows. Around 1.
#ifdef CLOUDED
float Grains(vec2 place, float size) {  // they run as fast as waves of their width, every other size to the other side
    float wide = exp2(size + 1), run = (1 - 2 * mod(size, 2)) * inversesqrt(wide) * clockTime.x;
    return Noise(place / wide + vec2(run, 0.4 * run));
}
float Glitter(vec3 way, vec3 up, float distance, float wind) {
    float size = max(log2(distance * inversesqrt(max(-dot(way, up), 0.02)) / 500), 0), whole = floor(size);
    vec2 place = mat2(0.8, 0.6, -0.6, 0.8) * cloudTile.zw;
    float grain = mix(Grains(place, whole), Grains(place, whole + 1), size - whole), grain2 = grain * grain;
    wind = mix(wind, 0.5, smoothstep(50000, 150000, distance));  // from orbit, gusts would show their tile again and again
    float strength = mix(7 * grain2 * grain2, 0.9, smoothstep(15000, 60000, distance)) * (0.35 + 1.3 * wind);
    return mix(1, strength, smoothstep(720, 1520, distance));
}
#else
float Glitter(vec3 way, vec3 up, float distance, float wind) { return 1; }
#endif

struct Water {
    vec3 light;
    float cover;  // over the sea floor
};

// `way` leads from the eye, `normal` points out of the water, `depth` is in metres; `ripple` shakes the foam, 0 to 1, and
// `wind` roughens the water, 0 to 1.
Water SeaLight(vec3 way, vec3 normal, vec3 up, float depth, float distance, float ripple, float wind, vec3 sun,
               vec3 sky) {
    depth = max(depth, 70 * smoothstep(3000, 20000, distance));  // from afar, shallows would outline every coast
    float facing = clamp(dot(-way, normal), 0, 1), mirror = 0.02 + 0.61 * pow(1 - facing, 5);
    vec3 paint = mix(_ColorShallow.rgb, _ColorDeep.rgb, 1 - exp(-depth / 14)) * 0.9;
    vec3 light = paint * (sun * max(dot(up, dirToSun.xyz), 0) + sky);
    vec3 mirrored = reflect(way, normal);
    mirrored = normalize(mirrored + up * max(0.02 - dot(mirrored, up), 0));
    if (rangeSize > 0) light = mix(light, AirLight(SkyAt(mirrored), mirrored) * exposure, mirror);
    float unseen = clamp(log(max(distance, 1) / 150) / 5.3, 0, 1);  // waves too far to be seen still spread the sun
    float glint = pow(max(dot(normal, normalize(dirToSun.xyz - way)), 0), 350 * pow(0.2, unseen));
    light += sun * (5 * pow(0.014, unseen) * (1 + 10 * unseen * mirror) * glint * Glitter(way, up, distance, wind));
    float shaken = depth + 0.18 * (ripple - 0.5);
    float foam = smoothstep(0.05, 0, abs(shaken - 0.03)) + 0.6 * smoothstep(0.06, 0, abs(shaken - 0.36));
    light = mix(light, (sun + sky) * 0.8, clamp(foam, 0, 1) * smoothstep(900, 200, distance));
    return Water(light, (1 - 0.87 * (1 - mirror) * exp(-depth / 1.3)) * smoothstep(0, 0.1, depth));
}
