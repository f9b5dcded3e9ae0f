/*
 * Computes sizes and places for one axis at a time on the flat list of CanvasTree. Measure stores
 * a wish for elements that fit their content, hold a group or stand in one, and the Arrange
 * methods read these wishes to divide the group's room among its children. Put writes the result
 * into the RectTransforms, so whatever is arranged later sees the new sizes. Offsets run from the
 * left or upper edge, which lets the same code serve both axes.
 */
#include "engine/canvas/LayoutPass.h"

#include <algorithm>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Layout.h"

namespace {
float Part(Vector2 v, int axis) { return axis == 0 ? v.x : v.y; }
}

void LayoutPass::Run() {
    for (const Axis axis : {Width, Height}) {
        LayoutPass pass(axis);
        const int count = int(pass.all.size());
        // Descendants have higher numbers than their ancestors, so going backwards finishes the
        // children's wishes before a parent adds them up. The way forward below gives a parent its
        // size before its own children are arranged.
        for (int i = count - 1; i >= 0; --i) pass.Measure(i);
        for (int i = 0; i < count; ++i) {
            const LayoutGroup* group = pass.all[i].group;
            if (group) group->flow == LayoutGroup::Flow::Grid ? pass.ArrangeCells(i) : pass.ArrangeLine(i);
        }
    }
}

// The vector of wishes is shared by all passes to save allocations, so two passes must not be in
// use at once. Old entries survive the resize; Measure clears each before use.
LayoutPass::LayoutPass(Axis axis)
    : all(CanvasTree::All()), axis(axis), wishes([]() -> std::vector<Wish>& {
          static std::vector<Wish> kept;
          return kept;
      }()) {
    wishes.resize(all.size());
}

// Wishes

void LayoutPass::Measure(int element) {
    const CanvasTree::Element& one = all[element];
    wishes[element] = {};
    // An element placed by a group gets its size from that group, so its own FitToContent is
    // passed over.
    const bool fits = one.fit && (axis == Width ? one.fit->width : one.fit->height) && !IsPlacedByGroup(element);
    if (!fits && !one.group && !IsPlacedByGroup(element)) return;
    wishes[element] = WishOf(element);
    if (!fits) return;
    Vector2 size = one.rect->size();
    float& length = axis == Width ? size.x : size.y;
    length = std::max(wishes[element].preferred, Part(one.fit->least, axis));
    // The parent's limit comes last and so beats least.
    if (one.fit->insideParent && one.parent >= 0) length = std::min(length, SizeOf(one.parent));
    one.rect->SetSize(size);
}

LayoutPass::Wish LayoutPass::WishOf(int element) const {
    const CanvasTree::Element& one = all[element];
    Wish wish;
    if (one.group) wish = one.group->flow == LayoutGroup::Flow::Grid ? WishOfCells(element) : WishOfLine(element);
    // A graphic that can shrink raises only the preferred size; one that cannot raises the least
    // size as well, so a line will not squeeze it below that.
    if (one.graphic)
        if (const auto preferred = one.graphic->PreferredSize(axis)) {
            wish.preferred = std::max(wish.preferred, *preferred);
            if (!one.graphic->CanShrink()) wish.least = std::max(wish.least, *preferred);
            wish.any = true;
        }
    if (one.item) {
        const float asked = axis == Width ? one.item->width : one.item->height;
        // A size asked for by the item replaces what content and group want, and 0 counts as
        // asked. A window only raises the preferred height and leaves the least, which is why it
        // can give way where room is scarce.
        if (asked >= 0) wish.least = wish.preferred = asked, wish.any = true;
        else if (one.item->window && axis == Height)
            wish.preferred = std::max(wish.preferred, one.item->window->height()), wish.any = true;
        wish.stretch = one.item->stretch;
    }
    return wish;
}

// Along the line sizes add up; across it the largest counts. Two children of 100 and 50 in a Row
// with a spacing of 10 and a padding of 5 on both sides prefer a width of 100 + 50 + 10 + 10 =
// 170.
LayoutPass::Wish LayoutPass::WishOfLine(int element) const {
    const LayoutGroup& group = *all[element].group;
    const bool along = RunsAlong(group);
    Wish sum{0, 0, 0, true};
    ForEachChild(element, [&](int child) {
        const Wish wish = WishInGroup(child, group);
        sum.least = along ? sum.least + wish.least : std::max(sum.least, wish.least);
        sum.preferred = along ? sum.preferred + wish.preferred : std::max(sum.preferred, wish.preferred);
    });
    const float gaps = along ? SpacingOf(group) * std::max(CountChildren(element) - 1, 0) : 0;
    sum.least += gaps + PaddingOf(group);
    sum.preferred += gaps + PaddingOf(group);
    return sum;
}

LayoutPass::Wish LayoutPass::WishOfCells(int element) const {
    const Grid& grid = static_cast<const Grid&>(*all[element].group);
    const int columns = std::max(grid.columns, 1), children = CountChildren(element);
    // The division rounds up: five children in two columns make (5 + 1) / 2 = 3 rows. With cells
    // of 100 and a spacing of 10 that is 320 high, plus padding.
    const int count = axis == Width ? std::min(columns, children) : (children + columns - 1) / columns;
    const float size = count * Part(grid.cellSize, axis) + SpacingOf(grid) * std::max(count - 1, 0) + PaddingOf(grid);
    return {size, size, 0, true};
}

// A child keeps its present size, as both least and preferred, if the group does not control this
// axis or if the child has no wish and nothing stretches it. Otherwise an element without content
// would collapse to 0.
LayoutPass::Wish LayoutPass::WishInGroup(int child, const LayoutGroup& group) const {
    const Wish& wish = wishes[child];
    if (Controls(group) && (wish.any || Stretches(group) || (wish.stretch > 0 && RunsAlong(group)))) return wish;
    const float size = SizeOf(child);
    return {size, size, 0, true};
}

// Room

void LayoutPass::ArrangeLine(int element) {
    const LayoutGroup& group = *all[element].group;
    const bool along = RunsAlong(group), controls = Controls(group), stretches = Stretches(group);
    const float room = SizeOf(element) - PaddingOf(group), start = FirstPaddingOf(group);
    // Across the line the children do not compete: each is sized and aligned against the whole
    // room.
    if (!along) {
        ForEachChild(element, [&](int child) {
            const Wish wish = WishInGroup(child, group);
            const float size = !controls   ? SizeOf(child)
                               : stretches ? std::max(room, wish.least)
                                           : std::clamp(wish.preferred, wish.least, std::max(room, wish.least));
            Put(child, start + (room - size) * AlignmentOf(group), size);
        });
        return;
    }

    Wish sum;
    ForEachChild(element, [&](int child) {
        const Wish wish = WishInGroup(child, group);
        sum.least += wish.least;
        sum.preferred += wish.preferred;
        if (controls) sum.stretch += std::max(wish.stretch, stretches ? 1.0f : 0.0f);
    });
    const float forChildren = room - SpacingOf(group) * std::max(CountChildren(element) - 1, 0);
    const float spare = std::max(forChildren - sum.preferred, 0.0f);
    // The part of the way from preferred to least that all children go. Preferred sizes of 100 and
    // 100, least sizes of 100 and 20 and a room of 160 give 40 / 80 = 0.5, so they become 100 and
    // 60. At 1 all have their least size and the line overflows. The first condition also keeps
    // the divisor above 0.
    const float squeezed = sum.preferred > sum.least && forChildren < sum.preferred
                               ? std::min((sum.preferred - forChildren) / (sum.preferred - sum.least), 1.0f)
                               : 0;
    // Once a child stretches, the spare room is used up and nothing remains to align.
    float at = start + (sum.stretch > 0 ? 0 : spare * AlignmentOf(group));
    ForEachChild(element, [&](int child) {
        const Wish wish = WishInGroup(child, group);
        float size = wish.preferred - (wish.preferred - wish.least) * squeezed;
        // A spare room of 90 with stretches of 1 and 2 is shared as 30 and 60.
        if (sum.stretch > 0) size += spare * std::max(wish.stretch, stretches ? 1.0f : 0.0f) / sum.stretch;
        Put(child, at, size);
        at += size + SpacingOf(group);
    });
}

void LayoutPass::ArrangeCells(int element) {
    const Grid& grid = static_cast<const Grid&>(*all[element].group);
    const int columns = std::max(grid.columns, 1), children = CountChildren(element);
    const int count = axis == Width ? std::min(columns, children) : (children + columns - 1) / columns;
    const float room = SizeOf(element) - PaddingOf(grid), gap = SpacingOf(grid);
    // Widths are shared among all columns, even those left empty: a single child in three columns
    // gets a third. Without children there are no rows, and the check for shares avoids a division
    // by 0.
    const int shares = axis == Width ? columns : count;
    const float size = Stretches(grid) && shares ? (room - gap * (shares - 1)) / shares : Part(grid.cellSize, axis);
    const float used = count * (size + gap) - gap;
    const float start = FirstPaddingOf(grid) + (Stretches(grid) ? 0 : (room - used) * AlignmentOf(grid));
    int number = 0;
    ForEachChild(element, [&](int child) {
        // Counted from 0, child 2 in two columns stands in column 0 of row 1.
        Put(child, start + (axis == Width ? number % columns : number / columns) * (size + gap), size);
        ++number;
    });
}

// Turns an offset from the edge into a position of the child's pivot relative to the frame's
// pivot. In a frame 300 wide, both pivots at 0.5, an offset of 10 and a length of 100 give 10 + 50
// - 150 = -90. Heights are turned round, since offsets grow downwards and y upwards.
void LayoutPass::Put(int child, float offset, float length) const {
    RectTransform& rect = *all[child].rect;
    const RectTransform& frame = *all[all[child].parent].rect;
    Vector2 size = rect.size(), place = rect.localPosition();
    if (axis == Width) {
        size.x = length;
        place.x = offset + length * rect.pivot().x - frame.width() * frame.pivot().x;
    } else {
        size.y = length;
        place.y = frame.height() * (1 - frame.pivot().y) - offset - length * (1 - rect.pivot().y);
    }
    rect.SetSize(size);
    rect.SetLocalPosition(place);
}

// What a group says about this axis

template <class F> void LayoutPass::ForEachChild(int element, F visit) const {
    // Jumping to a child's end skips everything below it, so only direct children are visited.
    for (int child = element + 1; child < all[element].end; child = all[child].end)
        if (!all[child].item || !all[child].item->ignored) visit(child);
}
int LayoutPass::CountChildren(int element) const {
    int count = 0;
    ForEachChild(element, [&](int) { ++count; });
    return count;
}

bool LayoutPass::IsPlacedByGroup(int element) const {
    const CanvasTree::Element& one = all[element];
    const LayoutGroup* group = one.parent < 0 ? nullptr : all[one.parent].group;
    // A Grid sets the size of its cells whatever controlWidth and controlHeight say.
    return group && !(one.item && one.item->ignored) && (group->flow == LayoutGroup::Flow::Grid || Controls(*group));
}
bool LayoutPass::RunsAlong(const LayoutGroup& group) const {
    return group.flow == (axis == Width ? LayoutGroup::Flow::Row : LayoutGroup::Flow::Column);
}
bool LayoutPass::Controls(const LayoutGroup& group) const {
    return axis == Width ? group.controlWidth : group.controlHeight;
}
bool LayoutPass::Stretches(const LayoutGroup& group) const {
    return axis == Width ? group.stretchWidth : group.stretchHeight;
}
float LayoutPass::SizeOf(int element) const { return Part(all[element].rect->size(), axis); }
float LayoutPass::PaddingOf(const LayoutGroup& group) const {
    return axis == Width ? group.padding.left + group.padding.right : group.padding.bottom + group.padding.top;
}
float LayoutPass::FirstPaddingOf(const LayoutGroup& group) const {
    return axis == Width ? group.padding.left : group.padding.top;
}
float LayoutPass::SpacingOf(const LayoutGroup& group) const { return Part(group.spacing, axis); }
float LayoutPass::AlignmentOf(const LayoutGroup& group) const {
    // The field counts from the bottom, offsets from the top: an alignment of 1 becomes 0.
    return axis == Width ? group.childAlignment.x : 1 - group.childAlignment.y;
}
