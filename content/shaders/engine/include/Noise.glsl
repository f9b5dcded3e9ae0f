// Soft random patterns, from 0 to 1.
float Random(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }

// By whole numbers, without a sine: noise asks four times for each place.
float RandomAt(ivec2 cell) {
    uvec2 mixed = uvec2(cell) * uvec2(1597334673u, 3812015801u);
    return float((mixed.x ^ mixed.y) * 1597334673u >> 8) / 16777216;
}
float Noise(vec2 place) {
    ivec2 cell = ivec2(floor(place));
    vec2 part = fract(place);
    part = part * part * (3 - 2 * part);
    return mix(mix(RandomAt(cell), RandomAt(cell + ivec2(1, 0)), part.x),
               mix(RandomAt(cell + ivec2(0, 1)), RandomAt(cell + 1), part.x), part.y);
}

float Clouds(vec2 place, int layers) {
    float sum = 0, share = 0.5;
    for (int i = 0; i < layers; ++i, share *= 0.5, place = mat2(1.6, 1.2, -1.2, 1.6) * place) sum += Noise(place) * share;
    return sum / (1 - share * 2);
}
