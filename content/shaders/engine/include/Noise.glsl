// Soft random patterns, from 0 to 1.
float Random(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }

float Noise(vec2 place) {
    vec2 cell = floor(place), part = place - cell;
    part = part * part * (3 - 2 * part);
    return mix(mix(Random(cell), Random(cell + vec2(1, 0)), part.x),
               mix(Random(cell + vec2(0, 1)), Random(cell + vec2(1, 1)), part.x), part.y);
}

float Clouds(vec2 place, int layers) {
    float sum = 0, share = 0.5;
    for (int i = 0; i < layers; ++i, share *= 0.5, place = mat2(1.6, 1.2, -1.2, 1.6) * place) sum += Noise(place) * share;
    return sum / (1 - share * 2);
}
