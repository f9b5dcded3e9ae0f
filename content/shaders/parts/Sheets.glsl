// White hulls are put together from sheets: with seams and rivets, a hatch here, a few words there, and a tint and gloss
// of their own. From afar all of it fades into the paint.
flat in vec4 surfaceSheets;

// How much of a pixel a line covers
float Drawn(float away, float reach, float grain) {
    return clamp((reach - away) / grain + 0.5, 0, 1) * min(2 * reach / grain, 1);
}

void ShowSheets(inout Surface surface) {
    vec2 size = surfaceSheets.zw, place = vec2(surfacePattern.z - 1, surfacePattern.w) * surfaceSheets.xy;
    vec2 grains = fwidth(place) * size + 1e-5;  // metres a pixel; slopes stand before every branch
    if (surfaceSheets.x == 0 || surfaceFinish.x != 1) return;
    float grain = max(grains.x, grains.y), row = floor(place.y);
    if (surfacePattern.x > 0.5) place.x += fract(row * 0.5);  // every other row is shifted
    vec2 inside = fract(place) - 0.5, away = (0.5 - abs(inside)) * size;
    float column = mod(floor(place.x), surfaceSheets.x);
    float own = fract(column * 0.7549 + row * 0.5698 + surfaceSheets.y * 0.31), kind = fract(own * 7.3);
    float seam = max(0.6 * Drawn(away.x, 0.008, grains.x), Drawn(away.y, 0.009, grains.y));

    vec2 along = (fract(place * size / 0.125) - 0.5) * 0.125;
    vec2 besideX = vec2(along.x, away.y - 0.05), besideY = vec2(away.x - 0.05, along.y);
    float toRivet = sqrt(min(dot(besideX, besideX), dot(besideY, besideY)));
    float rivet = Drawn(toRivet, 0.011, grain) * min(0.022 / grain, 1);

    vec2 from = inside * size;
    float rim = abs(length(max(abs(from) - vec2(0.15, 0.1), 0)) - 0.05);
    float hatch = kind > 0.8 && size.y > 0.7 ? Drawn(rim, 0.008, grain) : 0;

    vec2 text = from + vec2(0.22, -0.1);
    float line = floor(text.y / 0.045), end = 0.14 + 0.14 * fract(line * 0.618 + own);
    bool written = kind < 0.16 && size.y > 0.7 && line >= 0 && line < 3 && text.x > 0 && text.x < end;
    float words = written ? Drawn(abs(text.y - (line + 0.5) * 0.045), 0.011, grain) : 0;

    surface.paint *= (0.93 + 0.09 * own) * (1 - 0.5 * max(seam, hatch)) * (1 - 0.3 * rivet) * (1 - 0.55 * words);
    surface.smoothness += 0.2 * (kind - 0.5);
}
