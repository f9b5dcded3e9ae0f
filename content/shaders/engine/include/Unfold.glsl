// Directions on a flat square, and back: up in the middle, the horizon a diamond, down in the corners.
vec2 Unfold(vec3 way) {
    way /= abs(way.x) + abs(way.y) + abs(way.z);
    vec2 place = way.y >= 0 ? way.xz : (1 - abs(way.zx)) * vec2(way.x >= 0 ? 1 : -1, way.z >= 0 ? 1 : -1);
    return place * 0.5 + 0.5;
}

vec3 Fold(vec2 coordinates) {
    vec2 place = coordinates * 2 - 1;
    vec3 way = vec3(place.x, 1 - abs(place.x) - abs(place.y), place.y);
    if (way.y < 0) way.xz = (1 - abs(way.zx)) * vec2(way.x >= 0 ? 1 : -1, way.z >= 0 ? 1 : -1);
    return normalize(way);
}
