/*
 * Works out what nested masks leave visible and keeps a material for each such area. Within
 * narrows an area by one more mask. ClipList is filled anew each round from Begin on, but reuses
 * its entries in order, so a clip that stays the same at its number sets no material values again.
 */
#include "engine/canvas/drawing/ClipArea.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Mask.h"
#include "engine/canvas/RectTransform.h"

namespace {
PixelRectangle Common(const PixelRectangle& a, const PixelRectangle& b) {
    const int left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    // Rectangles that do not meet give 0, not a negative size: 0 to 100 and 150 to 200 would make
    // 100 - 150 = -50.
    return {left, bottom, std::max(std::min(a.x + a.width, b.x + b.width) - left, 0),
            std::max(std::min(a.y + a.height, b.y + b.height) - bottom, 0)};
}
auto Numbers(const PixelRectangle& box) { return std::array{box.x, box.y, box.width, box.height}; }
}

ClipArea ClipArea::Within(const Mask& mask, const RectTransform& rect) const {
    const Rect place = rect.WorldRect();
    const float scale = float(rect.transform().scale().x), sides = mask.sides * scale;
    // The edges are rounded, not the size: 10.6 to 20.4 becomes 11 to 20, a width of 9. Masks that
    // share an edge thus share its pixel.
    const int left = int(std::lround(place.x - sides)), bottom = int(std::lround(place.y));
    const PixelRectangle own{left, bottom, int(std::lround(place.right() + sides)) - left,
                             int(std::lround(place.top())) - bottom};
    ClipArea clip = *this;
    clip.box = Common(box, own);
    // With four round masks taken, a further one still cuts with its box, but with square corners.
    if (mask.radius <= 0 || roundCount == int(round.size())) return clip;
    const Vector2 half(own.width / 2.0f, own.height / 2.0f);
    clip.round[roundCount] = {own.x + half.x, own.y + half.y, half};
    // At most half the smaller side, in pixels: a huge radius makes a pill.
    clip.radii[roundCount] = std::min(mask.radius * scale, std::min(half.x, half.y));
    ++clip.roundCount;
    return clip;
}

bool ClipArea::operator==(const ClipArea& other) const {
    // The count need not be compared, as unused radii stay -1 and used ones do not.
    return Numbers(box) == Numbers(other.box) && round == other.round && radii == other.radii;
}

void ClipList::Begin() {
    count = 0;
    Add({});
}

int ClipList::Add(const ClipArea& clip) {
    if (count == int(entries.size())) entries.push_back({clip, std::make_unique<Material>("Interface"), true});
    Entry& entry = entries[count];
    if (!(entry.clip == clip)) entry.clip = clip, entry.isNew = true;
    return count++;
}

Material& ClipList::MaterialFor(int number) {
    Entry& entry = entries[number];
    // The values are set on first use after a change, and the mark is cleared in the same step.
    if (std::exchange(entry.isNew, false)) {
        entry.material->Set("_ClipBoxes", std::vector(entry.clip.round.begin(), entry.clip.round.end()));
        entry.material->Set("_ClipRadii", entry.clip.radii);
    }
    return *entry.material;
}
