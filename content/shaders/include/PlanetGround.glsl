// Land, sea and clouds of a whole planet, by the direction from its middle along the axes of its ground.
float Random3(vec3 cell) {
    cell = fract(cell * 0.1031);
    cell += dot(cell, cell.zyx + 31.32);
    return fract((cell.x + cell.y) * cell.z);
}

float Noise3(vec3 place) {
    vec3 cell = floor(place), part = place - cell;
    part = part * part * (3 - 2 * part);
    vec4 low = vec4(Random3(cell), Random3(cell + vec3(1, 0, 0)), Random3(cell + vec3(0, 1, 0)),
                    Random3(cell + vec3(1, 1, 0)));
    vec4 high = vec4(Random3(cell + vec3(0, 0, 1)), Random3(cell + vec3(1, 0, 1)), Random3(cell + vec3(0, 1, 1)),
                     Random3(cell + vec3(1, 1, 1)));
    vec4 level = mix(low, high, part.z);
    vec2 row = mix(level.xy, level.zw, part.y);
    return mix(row.x, row.y, part.x);
}

float Rough(vec3 place, int layers) {
    float sum = 0, share = 0.5;
    for (int i = 0; i < layers; ++i, share *= 0.5, place = place.yzx * 2.03 + 17.3) sum += Noise3(place) * share;
    return sum / (1 - share * 2);
}

// Above 0: land. The launch site lies on an east coast, at (0, 0, -1).
float LandHeight(vec3 ground) {
    float height = Rough(ground * 2.1 + 31.7, 6) - 0.52;
    vec2 home = ground.xy * vec2(1, 0.6);
    float near = ground.z < 0 ? exp(-dot(home, home) * 60) : 0;
    return mix(height, clamp((0.0033 - ground.x) * 1.5, -0.08, 0.1) + height * 0.1, near);
}

vec3 LitGround(vec3 ground, vec3 normal, vec3 way, float sunHeight) {
    vec3 sun = SunThroughAir(sunHeight) * max(sunHeight, 0) * 2.0, sky = vec3(0.2, 0.3, 0.45) * smoothstep(-0.1, 0.2, sunHeight);
#ifdef WATER
    float height = LandHeight(ground), cold = abs(ground.y) + height * 0.5;
    float dry = smoothstep(0.42, 0.6, Rough(ground * 7 + 3, 3)) * smoothstep(0.75, 0.3, cold);
    vec3 land = mix(vec3(0.20, 0.27, 0.10), vec3(0.46, 0.36, 0.2), dry);
    land = mix(land, vec3(0.10, 0.17, 0.07), smoothstep(0.03, 0.12, height) * (1 - dry));
    land = mix(land, vec3(0.85, 0.88, 0.92), smoothstep(0.86, 0.92, cold));
    vec3 sea = mix(_ShallowSea.rgb, _DeepSea.rgb, smoothstep(0, -0.07, height));
    float isLand = smoothstep(-0.002, 0.002, height);
    vec3 middle = normalize(_SunWay.xyz - way);
    float glint = pow(max(dot(normal, middle), 0), 180) * 0.8 * (1 - isLand);
    return mix(sea, land, isLand) * (sun + sky) + glint * sun;
#else
    float rough = Rough(ground * 6, 5);
    return _Ground.rgb * (0.35 + 0.7 * rough) * (sun + 0.02);
#endif
}

float CloudCover(vec3 ground, float distance) {
    vec3 place = ground * vec3(14, 26, 14);
    float wide = Rough(ground * 3.1 + 8.8, 3);
    return smoothstep(0.52, 0.8, Rough(place, 6) + (wide - 0.5) * 0.7) * 0.92;
}
