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

struct Water {
    vec3 light;
    float cover;  // over the sea floor
};

// `way` leads from the eye, `normal` points out of the water, `depth` is in metres; `ripple` shakes the foam, 0 to 1.
Water SeaLight(vec3 way, vec3 normal, vec3 up, float depth, float distance, float ripple, vec3 sun, vec3 sky) {
    float facing = clamp(dot(-way, normal), 0, 1), mirror = 0.02 + 0.61 * pow(1 - facing, 5);
    vec3 paint = mix(_ColorShallow.rgb, _ColorDeep.rgb, 1 - exp(-depth / 14)) * 0.9;
    vec3 light = paint * (sun * max(dot(up, dirToSun.xyz), 0) + sky);
    vec3 mirrored = reflect(way, normal);
    mirrored = normalize(mirrored + up * max(0.02 - dot(mirrored, up), 0));
    if (rangeSize > 0) light = mix(light, AirLight(SkyAt(mirrored), mirrored) * exposure, mirror);
    float unseen = clamp(log(max(distance, 1) / 150) / 5.3, 0, 1);  // waves too far to be seen still spread the sun
    float glint = pow(max(dot(normal, normalize(dirToSun.xyz - way)), 0), 350 * pow(0.2, unseen));
    light += sun * (5 * pow(0.014, unseen) * (1 + 10 * unseen * mirror) * glint);
    float shaken = depth + 0.18 * (ripple - 0.5);
    float foam = smoothstep(0.05, 0, abs(shaken - 0.03)) + 0.6 * smoothstep(0.06, 0, abs(shaken - 0.36));
    light = mix(light, (sun + sky) * 0.8, clamp(foam, 0, 1) * smoothstep(900, 200, distance));
    return Water(light, (1 - 0.87 * (1 - mirror) * exp(-depth / 1.3)) * smoothstep(0, 0.1, depth));
}
