/*
 * Draws the stages of a target as a column of rows with their groups of parts, and passes changes
 * on to StagingOps. Rows are not updated but made anew: OnLateFrame compares the target's contents
 * with those last drawn and calls Draw when they differ. Rows and keys know their stage by the
 * index it had when drawn, so a change to the data has to be followed by Draw. The target is not
 * owned, and has to outlive its use here. Build leaves the panel hidden until SetActive shows it.
 */
#include "game/ships/staging/StageEditor.h"

#include <algorithm>

#include "engine/graphics/textures/RenderTexture.h"
#include "engine/input/Input.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/staging/StageLayout.h"
#include "game/ships/staging/StagingOps.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldView.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/widgets/ScrollElement.h"

COMPONENT(StageEditor)

using namespace StageLayout;

namespace {
// Parachutes need air: the planet where they can't open, or none.
const Planet* AirlessPlanet() {
    const Planet* planet = WorldView::main ? WorldView::main->viewLocation.planet : nullptr;
    return planet && !planet->hasAtmosphere ? planet : nullptr;
}

// A flat list of addresses, in order, for comparing and not for following. Two stages with one
// group of one part each give 8 entries: the two at the start and three for each stage. A part
// that moves to another group changes the order, and so causes a redraw. The airless planet is
// among them because it decides which parachutes are crossed out.
std::vector<const void*> Contents(const StagingData* stages) {
    std::vector<const void*> contents{stages, AirlessPlanet()};
    if (!stages) return contents;
    for (const auto& stage : stages->stages) {
        contents.push_back(stage.get());
        for (const auto& group : stage->groups) {
            contents.push_back(group.get());
            contents.insert(contents.end(), group->parts.begin(), group->parts.end());
        }
    }
    return contents;
}

RectTransform& AddMark(RectTransform& entry) {
    RectTransform& mark = Make::Image(entry, Sprite::Ring(Look::tileRadius, 3), Look::amber).rect();
    // Otherwise the mark would take up a place of its own among the groups of a row.
    mark.object().Add<LayoutItem>().ignored = true;
    mark.object().SetActive(false);
    return mark;
}
}

StageEditor& StageEditor::AddTo(RectTransform& parent, const Room& room) {
    StageEditor& editor = parent.object().AddChild("Stage Editor").Add<StageEditor>();
    editor.room = room;
    editor.Build(parent);
    return editor;
}

void StageEditor::Build(RectTransform& parent) {
    holder = Make::Panel(parent);
    holder->object().name = "Stages";
    RectTransform& frame = Make::Area(*holder);
    // The foot stays free for the key that adds a stage.
    frame.Fill(inset, addHeight, inset, inset);
    Make::InColumn(frame, 0).stretchHeight = true;
    list = Make::List(frame, stageGap);
    scroller = list->object().Get<ScrollElement>();
    scroller->startPivot.y = 0;  // the next stage, at the foot

    UIButton& add = Make::Key(*holder, "plus");
    add.object().name = "Add Stage";
    add.rect().SetAnchors({0, 0}, {1, 0});
    add.rect().SetPivot({0.5f, 0});
    add.rect().SetSizeDelta({0, addHeight});
    add.rect().SetAnchoredPosition({0, 0});
    add.onClick.Add(this, &StageEditor::AddStageAtEnd);

    positionIndicator = Make::Image(*holder, Sprite::Ring(Look::tileRadius, 2), Look::amber.WithAlpha(0.6f)).rect();
    // BeginDrag sets the size of this item to that of the lifted entry.
    positionIndicator->object().Add<LayoutItem>();
    positionIndicator->object().SetActive(false);
    holder->object().SetActive(false);
}

void StageEditor::SetTarget(StagingData* stages) { target = stages; }

void StageEditor::SetActive(bool shown) {
    // A repeated call with the same value neither draws again nor drops the selection.
    if (holder->object().activeSelf() == shown) return;
    holder->object().SetActive(shown);
    if (shown) Draw();
    else ClearSelection();
}

// Stages also change elsewhere: by building, undo, firing and crashes.
void StageEditor::OnLateFrame() {
    if (!holder->object().activeSelf()) return;
    if (drawn != Contents(target)) Draw();
    // Each frame, since the list's height and the parent's can change without a redraw.
    Fit();
}

// Drawing

void StageEditor::Draw() {
    // First, while the old rows are still there: the mark belongs to one of them, and its parts
    // would otherwise stay highlighted.
    ClearSelection();
    dragged = nullptr;
    // Asked before the rows change. If everything fits or the view is at the foot, it goes back
    // there; a list scrolled elsewhere is left alone.
    if (scroller->FreeMoveSpace().y <= 0 || scroller->PercentPosition().y < 0.01f)
        scroller->Reset();  // stays at its foot
    // During a drag the indicator sits in the list or in a row, and would be destroyed with the
    // rows.
    positionIndicator->object().SetParent(&holder->object());
    positionIndicator->object().SetActive(false);
    for (SceneObject* old : list->object().children()) {
        old->SetActive(false);
        old->Destroy();  // one of them may be the key that was just pressed
    }
    // Also noted without a target, or OnLateFrame would draw again every frame.
    drawn = Contents(target);
    if (!target) return;
    for (int i = 0; i < int(target->stages.size()); ++i) DrawStage(i);
}

void StageEditor::DrawStage(int index) {
    const Stage& stage = *target->stages[std::size_t(index)];
    RectTransform& row = Make::Image(*list, Sprite::Box(Look::tileRadius), Look::row).rect();
    row.object().name = "Stage " + std::to_string(index + 1);
    Make::InColumn(row, groupGap, inset);
    UIButton& press = row.object().Add<UIButton>();
    press.canBeSelected = false;  // it is dragged, or shows its parts on the rocket
    std::vector<Part*> parts;
    for (int i = 0; i < int(stage.groups.size()); ++i) {
        DrawGroup(row, index, i);
        // The stage's own entry gets the parts of all its groups, so a click on it highlights them
        // together.
        parts.insert(parts.end(), stage.groups[std::size_t(i)]->parts.begin(),
                     stage.groups[std::size_t(i)]->parts.end());
    }
    // The delete key appears only in a stage without groups.
    if (stage.groups.empty()) {
        UIButton& remove = Make::Key(Make::Area(row, {groupHeight, groupHeight}), "delete");
        remove.object().name = "Delete Stage";
        remove.onClick.Add(this, [this, index] { DeleteStage(index); });
    }
    MakeDraggable(press, {index, -1}, AddMark(row).object(), parts);
}

void StageEditor::DrawGroup(RectTransform& row, int stage, int index) {
    const StageGroup& group = *target->stages[std::size_t(stage)]->groups[std::size_t(index)];
    // The first part gives the group its icon and name, so a group must not be empty.
    const Part& first = *group.parts.front();
    RectTransform& entry = Make::Area(row, {groupHeight, groupHeight});
    entry.object().name = "Stage " + first.object().name;
    UIButton& press = entry.object().Add<UIButton>();
    press.canBeSelected = false;

    RectTransform& tile = Make::Image(entry, Sprite::Box(Look::tileRadius), Look::slate).rect();
    tile.Pin(Corner::left, {0, 0}, {groupHeight, groupHeight});
    const Icon icon = IconRenderer::main
                          ? IconRenderer::main->CreateIcon_UseCache(first.object().name, false, {150, 150})
                          : Icon{nullptr, first.GetDisplayName()};
    if (icon.texture) Make::Image(tile, Sprite::Box(), {}).texture = icon.texture;
    else {
        TextElement& name = Make::Text(tile, icon.name, 18);
        name.rect().Fill(4);
        name.align = TextElement::Align::Centre;
    }
    if (AirlessPlanet() && first.GetModule<ParachuteModule>())
        Make::Icon(tile, "not-available", 60).colour = Look::coral;
    // One part gives no count, three give "3x".
    const std::string count = group.parts.size() != 1 ? std::to_string(group.parts.size()) + "x" : "";
    // If groupHeight were 50, a width of 200 would show "3x" and the name, 120 the count beside
    // the icon, and 90 the count in the corner.
    if (room.width > 3 * groupHeight) {
        const std::string name = (count.empty() ? "" : count + " ") + first.GetDisplayName();
        Make::Text(entry, name, Look::tiny).rect().Fill(groupHeight + 10, 0, 0, 0);
    } else {
        TextElement& text = Make::Figures(entry, count, Look::second);
        const bool fitsBeside = room.width > 2 * groupHeight;
        fitsBeside ? text.rect().Fill(groupHeight + 14, 0, 0, 0)
                   : text.rect().Pin(Corner::bottomRight, {0, 0}, {40, 40});
    }
    MakeDraggable(press, {stage, index}, AddMark(tile).object(), group.parts);
}

void StageEditor::Fit() {
    const float wanted = list->height() + addHeight + inset;
    const float spare = std::max(room.spare, Screen::IsPortrait() ? room.spareUpright : 0);
    const float most = holder->parent()->height() - room.distance.y - spare;
    // A list that is too long is cut to the room that is left, and scrolls. If addHeight were 40
    // and inset 10, a list of 300 would want 350; with 200 left it gets 200, and with 30 left
    // still 80.
    const Vector2 size(room.width, std::clamp(wanted, addHeight + inset, std::max(most, 2 * addHeight)));
    if (size != holder->size()) holder->Pin(room.corner, room.distance, size);
}

// Selection

void StageEditor::Select(SceneObject& mark, const std::vector<Ref<Part>>& parts) {
    // Asked before ClearSelection forgets the marker: a second click on the same entry only
    // deselects it.
    const bool wasSelected = selectedMarker == &mark;
    ClearSelection();
    if (wasSelected) return;
    selectedMarker = mark;
    mark.SetActive(true);
    selectedParts = parts;
    for (const Ref<Part>& part : parts)
        if (part) part->SetSelection(true);
}

// Works without a selection too, and passes over parts and marks that no longer exist.
void StageEditor::ClearSelection() {
    for (const Ref<Part>& part : selectedParts)
        if (part) part->SetSelection(false);
    selectedParts.clear();
    if (selectedMarker) selectedMarker->SetActive(false);
    selectedMarker = nullptr;
}

// Changes

void StageEditor::AddStageAtEnd() {
    if (!target) return;
    StagingOps::InsertStage(*target, int(target->stages.size()));
    StagingOps::RecalculateEmptyStages(*target);
    Draw();
    // After Draw, so that the new stage at the foot comes into view.
    scroller->Reset();
}

// What was moved by hand counts stages: it has to learn that one is gone.
void StageEditor::DeleteStage(int index) {
    // The index dates from the last drawing. Once stage 1 is gone, the old stage 2 is number 1,
    // but its keys still say 2 until Draw has made new ones.
    StagingOps::RemoveStage(*target, index);
    StagingOps::RecalculateMoveData(*target);
    Draw();
}
