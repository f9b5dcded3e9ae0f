// Land and coasts of the home planet, by the direction from its middle along the axes of its ground.
// What is too small to be seen from so far is left out: it would only flicker.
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

// 0 to 1. `layers` may have a part: the last one comes gently.
float Rough(vec3 place, float layers) {
    float sum = 0, share = 0.5, whole = 0;
    for (; layers > 0; --layers, share *= 0.5, place = place.yzx * 2.03 + 17.3) {
        float part = share * min(layers, 1);
        sum += Noise3(place) * part;
        whole += part;
    }
    return sum / whole;
}

// How many layers show from here, when the first one is so wide (metres).
float LayersFor(float width, float distance, float most) {
    return clamp(log2(width / (distance * 0.004 + 1)), 1, most);
}

vec3 LandPaint(vec3 ground, float radius, float distance) {
    float fine = Rough(ground * (radius / 221), LayersFor(221, distance, 4));
    float forest = Rough(ground * (radius / 2600) + 5, LayersFor(2600, distance, 5));
    float country = Rough(ground * 7 + 3, 3), cold = abs(ground.y);
    float sharp = smoothstep(60000, 4000, distance);
    vec3 grass = mix(vec3(0.270, 0.362, 0.138), vec3(0.361, 0.434, 0.195),
                     mix(0.5, smoothstep(0.45, 0.62, fine), smoothstep(15000, 3000, distance)));
    vec3 paint = mix(grass, vec3(0.135, 0.22, 0.095), smoothstep(0.5, mix(0.9, 0.58, sharp), forest) * 0.85);
    float dry = smoothstep(0.46, 0.58, country) * smoothstep(0.7, 0.3, cold);
    if (ground.z < 0) dry *= smoothstep(0.05, 0.3, length(ground.xy));  // it is green where we live
    paint = mix(paint, vec3(0.50, 0.39, 0.22) * (0.8 + 0.4 * forest), dry);
    return mix(paint, vec3(0.85, 0.88, 0.92), smoothstep(0.84, 0.9, cold + 0.1 * (forest - 0.5)));
}

#ifdef WATER
// Above 0: land. The launch site lies on an east coast, at (0, 0, -1).
float LandHeight(vec3 ground) {
    float height = Rough(ground * 2.1 + 31.7, 6) - 0.52;
    vec2 home = ground.xy * vec2(1, 0.6);
    float near = ground.z < 0 ? exp(-dot(home, home) * 60) : 0;
    float coast = clamp((0.0029 - ground.x) * 1.5, -0.08, 0.1) + height * 0.1 * smoothstep(0.02, 0.1, length(home));
    return mix(height, coast, near);
}
#endif
