// Stages and groups of parts on their way to another place in the list.
#include "engine/frame/Clock.h"
#include "game/ships/parts/Part.h"
#include "game/ships/staging/ReorderIndexFinder.h"
#include "game/ships/staging/StageEditor.h"
#include "game/ships/staging/StageLayout.h"
#include "game/ships/staging/StagingOps.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/widgets/ScrollAwarePress.h"
#include "game/tools/ui/widgets/ScrollElement.h"

using namespace StageLayout;

namespace {
Vector2 PlaceOf(const RectTransform& rect) {
    const Double3 place = rect.transform().position();
    return {float(place.x), float(place.y)};
}
void PutAt(const RectTransform& rect, Vector2 place) { rect.transform().SetPosition({place.x, place.y, 0}); }

// From the top of the list, downwards negative
float HeightIn(const RectTransform& list, Vector2 pointer) { return list.ToLocal(pointer).y - list.rect().top(); }
}

void StageEditor::MakeDraggable(UIButton& entry, Place from, SceneObject& mark, const std::vector<Part*>& parts) {
    RectTransform& rect = entry.rect();
    // The parts are kept as Refs, since some may be gone by the time of the click; Select skips
    // those.
    ScrollAwarePress::Register(
        entry, *scroller,
        {.onDown = [this, &rect, from](const DownData& down) { BeginDrag(rect, from, down.position); },
         .onHold = [this](const HoldData& hold) { Drag(hold.position); },
         .onUp = [this](const ClickData&) { Drop(); },
         .onClick = [this, &mark, parts = std::vector<Ref<Part>>(parts.begin(), parts.end())](
                        const ClickData&) { Select(mark, parts); }});
}

// Lifts the entry out of the list into the holder and leaves the indicator in its place, as a gap
// of the same size.
void StageEditor::BeginDrag(RectTransform& entry, Place from, Vector2 pointer) {
    ClearSelection();
    dragged = entry;
    dragStart = dragEnd = from;
    // Where the entry was gripped: Drag subtracts this, so the entry doesn't jump to the pointer.
    dragOffset = pointer - PlaceOf(entry);
    LayoutItem& gap = *positionIndicator->object().Get<LayoutItem>();
    gap.width = entry.width();
    gap.height = entry.height();
    positionIndicator->object().SetParent(entry.object().parent());
    // The index has to be read while the entry is still among its siblings, before it moves to the
    // holder.
    positionIndicator->object().SetSiblingIndex(entry.object().siblingIndex());
    positionIndicator->object().SetActive(true);
    entry.object().SetParent(&holder->object());
}

void StageEditor::Drag(Vector2 pointer) {
    // Draw clears this when the list is drawn anew during a drag; further moves then do nothing.
    if (!dragged) return;
    PutAt(*dragged, pointer - dragOffset);
    ScrollTowards(pointer);
    const float height = HeightIn(*list, pointer);
    SceneObject& gap = positionIndicator->object();
    // A group of -1 means that a whole stage is dragged. Its index counts the rows without the
    // gap, which is just where the gap then belongs.
    if (dragStart.group < 0) {
        dragEnd.stage = FindStageDropIndex(height);
        gap.SetSiblingIndex(dragEnd.stage);
        return;
    }
    dragEnd = FindGroupDropSlot(height);
    SceneObject& stage = list->object().child(dragEnd.stage);
    gap.SetParent(&stage);
    gap.SetSiblingIndex(dragEnd.group);
}

// Near its ends the list comes to meet what is dragged.
void StageEditor::ScrollTowards(Vector2 pointer) {
    constexpr float reach = 60, speed = 8;  // units; a second, for each unit further
    const RectTransform& frame = *list->parent();
    const float place = frame.ToLocal(pointer).y;
    // Both are 0 away from the ends. At 20 units below the upper edge `above` is 40, which makes
    // 320 units a second.
    const float above = std::max(place - frame.rect().top() + reach, 0.0f),
                below = std::max(frame.rect().y + reach - place, 0.0f);
    scroller->Move({0, (below - above) * speed * float(Clock::unscaledFrameStep)});
}

void StageEditor::Drop() {
    if (!dragged) return;
    // It hangs in the holder, where Draw, which clears the list, wouldn't remove it.
    dragged->object().Destroy();  // the list is drawn anew
    dragged = nullptr;
    if (dragStart.group >= 0)
        StagingOps::ReorderPartGroup(*target, dragStart.stage, dragEnd.stage, dragStart.group, dragEnd.group, true);
    else if (dragStart.stage != dragEnd.stage) StagingOps::ReorderStage(*target, dragStart.stage, dragEnd.stage, true);
    Draw();
}

// Heights are negative downwards, hence the -1. With three stages, one of them lifted, rows 100
// high and a gap of 10, the middles lie at -50 and -160, and the end entry at -220.5. A height of
// -200 is nearest to the last, so the answer is 2.
int StageEditor::FindStageDropIndex(float height) const {
    std::vector<ReorderItem<int>> items;
    int place = 0;
    for (const SceneObject* row : list->object().children()) {
        if (row == &positionIndicator->object()) continue;
        items.push_back(ReorderItem<int>::Object(place++, row->Get<RectTransform>()->height()));
        items.push_back(ReorderItem<int>::Spacer(stageGap));
    }
    // A thin entry after the last row, without which nothing could be dropped at the end.
    items.push_back(ReorderItem<int>::Object(place, 1));
    return FindNearest(items, height, -1);
}

// In the row that is drawn under the pointer, or next to it: before the first group whose middle lies lower
StageEditor::Place StageEditor::FindGroupDropSlot(float height) const {
    const auto middle = [&](const SceneObject& entry) {
        const Rect rect = entry.Get<RectTransform>()->WorldRect();
        return HeightIn(*list, {rect.x, rect.y + rect.height / 2});
    };
    Place place{0, 0};
    float least = std::numeric_limits<float>::max();
    for (int stage = 0; stage < int(target->stages.size()); ++stage) {
        const SceneObject& row = list->object().child(stage);
        // Negative inside a row, so the row under the pointer wins; outside it is the distance to
        // the nearer edge. For a height of -30, a row 100 high with its middle at -50 gives -30,
        // and one at -160 gives 80.
        const float beside = std::abs(height - middle(row)) - row.Get<RectTransform>()->height() / 2;
        if (beside < least) least = beside, place.stage = stage;
    }
    // The data still holds the lifted group until Drop, but its row doesn't show it. With three
    // groups, one of them lifted, the slots are 0 to 2.
    const int lifted = place.stage == dragStart.stage,
              count = int(target->stages[std::size_t(place.stage)]->groups.size()) - lifted;
    for (const SceneObject* entry : list->object().child(place.stage).children()) {
        if (entry == &positionIndicator->object()) continue;
        // The count also ends the search before the other children of the row: the selection mark,
        // and the delete key of an empty stage.
        if (place.group == count || middle(*entry) < height) break;
        ++place.group;
    }
    return place;
}
