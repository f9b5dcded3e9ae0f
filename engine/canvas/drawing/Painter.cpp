/*
 * Turns shapes, arcs, icons and glyphs into quads in screen pixels, appended to the caller's list.
 * The constructor takes the element's axes from its matrix and notes whether it stands upright.
 * The Draw methods then work out a Frame, through FrameOf except for glyphs, and pass it to Add
 * with offsets, coordinates and `extra`, which tells the shader what to draw. Icons and glyphs
 * come from GlyphAtlas in the size that RasterSize picks.
 */
#include "engine/canvas/drawing/Painter.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/drawing/GlyphAtlas.h"

namespace {
// What the shader Interface.glsl reads from `extra`:
//   shapes   half the width, half the height, radius, and Packed(kind, line) with opacity as the line of blurred ones
//   arcs     radius, start, range in radians, Packed(Arc, line)
//   letters  0, 0, 0, Packed(Letter, 0)
enum Kind { Plain, Blurred, Textured, Letter, Arc };
float Packed(Kind kind, float line) { return float(kind * 1024) + 1 + std::min(line, 1000.0f); }

glm::u8vec4 Bytes(const Colour& colour, float opacity) {
    const glm::vec4 all = glm::vec4(colour.r, colour.g, colour.b, colour.a * opacity);
    return glm::u8vec4(glm::clamp(all, 0.0f, 1.0f) * 255.0f + 0.5f);
}
// Halves go up for negative numbers too, unlike with std::round: -2.5 becomes -2. Moving something
// by whole pixels therefore never changes its size.
Vector2 Rounded(Vector2 v) { return {std::floor(v.x + 0.5f), std::floor(v.y + 0.5f)}; }
}

Painter::Painter(const RectTransform& element, float opacity, float canvasScale, Corners& corners)
    : corners(corners), opacity(opacity), canvasScale(canvasScale) {
    const Matrix4& world = element.transform().localToWorld();
    origin = Vector2(world[3]);
    right = Vector2(world[0]);
    up = Vector2(world[1]);
    unit = std::max(glm::length(right), glm::length(up));
    const float hair = unit * 1e-4f;
    isUpright = std::abs(right.y) < hair && std::abs(up.x) < hair && right.x > 0 && up.y > 0;
    isEven = std::abs(right.x - up.y) < hair;
}

Painter::Frame Painter::FrameOf(const Rect& place, bool isRound) const {
    const Vector2 half(glm::length(right) * place.width / 2, glm::length(up) * place.height / 2);
    if (!isUpright) return {ToPixels(place.centre()), half, glm::normalize(right), glm::normalize(up)};
    // Rounding both corners, not the size, lets neighbours that share an edge still meet.
    Vector2 from = Rounded(ToPixels({place.x, place.y})), to = Rounded(ToPixels({place.right(), place.top()}));
    // By their corners, discs 10.4 wide at 3.3 and 7.8 would become 11 and 10 pixels wide; this
    // way both get 10.
    if (isRound) to = from + Rounded(half * 2.0f);  // equal discs stay equal, wherever they lie
    return {(from + to) / 2.0f, glm::max((to - from) / 2.0f, Vector2(0.5f)), {1, 0}, {0, 1}};
}

void Painter::Add(const Frame& frame, const Rect& offsets, const Rect& coordinates, const Colour& colour,
                  glm::vec4 extra) {
    // Blurred shapes already carry the opacity in extra.w, so their colour is left undimmed.
    const glm::u8vec4 bytes =
        Bytes(colour, extra.w >= Packed(Blurred, 0) && extra.w < Packed(Textured, 0) ? 1 : opacity);
    for (const Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1)}) {
        const Vector2 offset = Vector2(offsets.x, offsets.y) + corner * offsets.size();
        const Vector2 place = frame.centre + frame.x * offset.x + frame.y * offset.y;
        corners.push_back({place, Vector2(coordinates.x, coordinates.y) + corner * coordinates.size(), bytes, extra});
    }
}

namespace {
// One pixel more on every side for the soft edge, but not where a part is cut off.
Rect Shown(Vector2 half, const ShownPart& part, bool toWholePixels) {
    Vector2 from = -half + half * 2.0f * part.from, to = -half + half * 2.0f * part.to;
    // Rounded as a distance from the lower left edge, since `half` may end in .5 and the centre
    // then lies between two pixels.
    if (toWholePixels) from = Rounded(from + half) - half, to = Rounded(to + half) - half;
    for (int i = 0; i < 2; ++i) {
        // With half 50 and a part from 0 to 0.5, x runs from -51 to 0: room for the soft edge on
        // the left, none at the cut.
        if (part.from[i] <= 0) from[i] = -half[i] - 1;
        if (part.to[i] >= 1) to[i] = half[i] + 1;
    }
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}
}

void Painter::DrawShape(const RoundShape& shape, const Colour& colour, const ShownPart& part) {
    const float smaller = std::min(shape.place.width, shape.place.height);
    const Frame frame = FrameOf(shape.place, shape.radius * 2 >= smaller);
    const float radius = std::min(shape.radius * unit, std::min(frame.half.x, frame.half.y));
    float line = shape.line * unit;
    if (line > 0 && isUpright) line = std::max(std::round(line), 1.0f);
    const Kind kind = Kind(int(shape.surface));
    const Rect shown = Shown(frame.half, part, isUpright);
    Add(frame, shown, shown, colour, {frame.half, radius, Packed(kind, kind == Blurred ? opacity : line)});
}

void Painter::DrawArc(const RoundShape& shape, const Colour& colour, float start, float range) {
    const Frame frame = FrameOf(shape.place, true);
    const Rect shown = Shown(frame.half, {}, false);
    Add(frame, shown, shown, colour,
        {std::min(frame.half.x, frame.half.y), start * degrees, range * degrees, Packed(Arc, shape.line * unit)});
}

// Sizes that change all the time, as in a growing popup, share a few pictures that are stretched a little.
float Painter::RasterSize(float size) const {
    const float pixels = size * unit;
    if (isUpright && isEven && std::abs(unit - canvasScale) < canvasScale * 1e-4f) return pixels;
    // Goes up to the next quarter power of two, so that pictures are shrunk rather than enlarged:
    // 20 and 21 pixels both give about 22.6.
    return std::exp2(std::ceil(std::log2(std::max(pixels, 1.0f)) * 4) / 4);
}

void Painter::DrawIcon(const std::string& name, const Rect& place, const Colour& colour, const ShownPart& part) {
    const float side = std::min(place.width, place.height);
    const Vector2 corner = place.centre() - side / 2;
    const Frame frame = FrameOf({corner.x, corner.y, side, side}, true);
    const auto& picture = GlyphAtlas::Icon(name, int(std::round(RasterSize(side))));
    if (!picture.width) return;
    // A 32 pixel icon is stored 34 wide, so half 16 grows to 17 and the icon itself still fills
    // its place.
    const Vector2 half = frame.half * float(picture.width) / float(picture.width - 2);  // with its empty frame
    const Vector2 span = picture.to - picture.from, from = picture.from + span * part.from;
    const Vector2 offset = half * (part.from * 2.0f - 1.0f), size = half * 2.0f * (part.to - part.from);
    Add(frame, {offset.x, offset.y, size.x, size.y},
        {from.x, from.y, span.x * (part.to.x - part.from.x), span.y * (part.to.y - part.from.y)}, colour,
        {0, 0, 0, Packed(Letter, 0)});
}

void Painter::DrawGlyph(const FontFace& face, unsigned glyph, float size, Vector2 place, const Colour& colour) {
    const float raster = RasterSize(size);
    // One pixel of the picture is size / raster units long, which brings a picture drawn too large
    // back to the wanted size.
    Frame frame{ToPixels(place), {}, right * size / raster, up * size / raster};
    int quarter = 0;
    if (raster == size * unit) {
        const float x = std::floor(frame.centre.x * 4 + 0.5f) / 4;
        frame = {{std::floor(x), std::floor(frame.centre.y + 0.5f)}, {}, {1, 0}, {0, 1}};
        // `frame` now holds the whole pixel, which leaves 0 to 3 quarters: 10.6 snaps to 10.5, so
        // pixel 10 and quarter 2.
        quarter = int((x - frame.centre.x) * 4);
    }
    const auto& picture = GlyphAtlas::Glyph(face, glyph, raster, quarter);
    if (!picture.width) return;
    Add(frame, {float(picture.left), float(picture.bottom), float(picture.width), float(picture.height)},
        {picture.from.x, picture.from.y, picture.to.x - picture.from.x, picture.to.y - picture.from.y}, colour,
        {0, 0, 0, Packed(Letter, 0)});
}
