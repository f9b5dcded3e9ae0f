// What the editor of a burn shows.
#include "game/screens/map/burns/ManeuverEditor.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "game/screens/map/FreeArea.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/burns/AxisGizmo.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/TurnsAhead.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/ui/Make.h"

namespace {
constexpr float ringSize = 30, moveRingSize = 70;
constexpr Vector2 panelSize{352, 204};
constexpr float panelGap = 6, keyHeight = 96;

RectTransform& AddRing(RectTransform& parent, float size, float line) {
    RectTransform& ring = Make::Image(parent, Sprite::Ring(size, line), Look::White(1)).rect();
    ring.Pin(Corner::centre, {0, 0}, {size, size});
    return ring;
}

// Points of the map that stand in the same place don't shine through.
RectTransform& AddMark(RectTransform& parent, float line) {
    RectTransform& mark = AddRing(parent, ringSize, line);
    Make::Image(mark, Sprite::Disc(), Look::ink).rect().Fill(line - 1);
    return mark;
}

TextElement& AddLine(RectTransform& panel, float top, float size, const Colour& colour) {
    TextElement& text = Make::Figures(panel, "", size);
    text.colour = colour;
    text.shrinks = true;
    text.rect().Pin(Corner::topLeft, {Look::margin, top}, {panelSize.x - 2 * Look::margin, 44});
    return text;
}
}

ManeuverEditor& ManeuverEditor::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Maneuver Editor";
    ManeuverEditor& made = area.object().Add<ManeuverEditor>();
    main = made;
    RectTransform& middle = Make::Area(area, {1, 1});
    // The script command "pull" finds this object by its name, so a new name here must be matched
    // there.
    middle.object().name = "Burn Middle";
    made.gizmoHolder = middle;
    RectTransform& handles = Make::Area(middle, {1, 1});
    made.deltaVGizmo = AxisGizmo::AddTo(handles);
    made.moveGizmo = AddRing(middle, moveRingSize, 3);
    AddMark(middle, 8);
    made.BuildPanel(area);
    made.SetTarget(nullptr);
    return made;
}

// Lays the panel out from the top: the two lines are 44 high and take 12 to 56 and 56 to 100, and
// the keys take the lowest 96 of 204, from 108 down. A taller line or key row needs a taller
// panelSize.
void ManeuverEditor::BuildPanel(RectTransform& area) {
    RectTransform& panel = Make::Panel(area);
    panel.object().name = "Maneuver";
    panel.Pin(Corner::centre, {0, 0}, panelSize);
    editorHolder = panel;
    deltaV_Text = AddLine(panel, 12, Look::body, Look::paper);
    time_Text = AddLine(panel, 56, Look::second, Look::mist);
    RectTransform& keys = Make::Area(panel);
    keys.SetAnchors({0, 0}, {1, 0});
    keys.SetPivot(Corner::bottom);
    keys.SetSizeDelta({0, keyHeight});
    keys.SetAnchoredPosition({0, 0});
    RectTransform& line = Make::Image(keys, Sprite::Box(), Look::line).rect();
    line.SetAnchors({0, 1}, {1, 1});
    line.SetSizeDelta({-Look::margin, Look::edge});
    line.SetAnchoredPosition({0, 0});
    RectTransform& row = Make::Area(keys);
    Make::InRow(row, 0);
    const auto add = [&](const char* icon) -> UIButton& {
        UIButton& key = Make::Key(row, icon);
        key.object().name = icon;
        return key;
    };
    removeSkipButton = add("orbit-remove");
    Make::Divider(row);
    addSkipButton = add("orbit-add");
    Make::Divider(row);
    removeNodeButton = add("delete");
    removeSkipButton->onClick.Add(this, [this] { ChangeSkips(&ManeuverNode::DecrementSkips); });
    addSkipButton->onClick.Add(this, [this] { ChangeSkips(&ManeuverNode::IncrementSkips); });
    removeNodeButton->onClick.Add(this, [this] {
        if (selectedNode) RemoveNode(*selectedNode);
    });
}

// What is seen

void ManeuverEditor::UpdateGizmoPosAndScale(const Camera& camera) {
    const ManeuverNode* node = selectedNode.get();
    const Double3 place = node ? MapSpace::ToMapPosition(node->cachedLocation) : Double3::zero;
    // A place with no pixel becomes (-1, -1), which lies outside the screen, so the one test below
    // covers it too.
    const Vector2 pixel = MapSpace::ToScreen(place).value_or(Vector2(-1));
    const Rect screen{0, 0, float(Screen::width()), float(Screen::height())};
    const bool isSeen = node && screen.Contains(pixel);
    gizmoHolder->object().SetActive(isSeen);
    editorHolder->object().SetActive(isSeen && !oldPosition);
    if (!isSeen) return;
    const Vector2 middle = object().Get<RectTransform>()->ToLocal(pixel);
    gizmoHolder->SetLocalPosition(middle);
    deltaVGizmo->UpdateVisibility(camera, place, LocalDeltaV::GetOrbitalFrame(node->cachedLocation));
    // From the planet's middle to the node. A positive share along the camera's right means that
    // the node stands right of its planet as seen, so the right side is tried first.
    const Double3 outwards = place - MapSpace::ToMapPosition_Pos(*node->cachedLocation.planet, {});
    PlacePanel(middle, Double3::Dot(outwards, camera.transform().right()) > 0);
    ShowTexts(*node);
}

// Beside the handles, away from the planet; else on another side where the screen and its panels leave room.
void ManeuverEditor::PlacePanel(Vector2 middle, bool toRight) const {
    // The furthest the panel's middle may stand from the middle of the area with the whole panel
    // inside. In an area 1920 wide that is 960 - 176 = 784, less the margin.
    const Vector2 furthest = object().Get<RectTransform>()->size() / 2.0f - Look::margin - panelSize / 2.0f;
    const float side = toRight ? 1 : -1;
    // Two rounds over four sides: the first wants a side that fits the screen and is free of other
    // panels, the second takes the first that fits the screen. If none does, the panel stays where
    // the last try put it: below, pushed back into the screen.
    for (const bool keepsOffPanels : {true, false})
        for (const Vector2 way : {Vector2(side, 0), Vector2(-side, 0), Vector2(0, 1), Vector2(0, -1)}) {
            // Each way has one component that isn't zero and so picks the half width or the half
            // height: to the right the panel's middle stands at reach + 6 + 176, upwards at reach
            // + 6 + 102.
            const Vector2 place = middle + way * (deltaVGizmo->GetReach(way) + panelGap + panelSize / 2.0f);
            // Moved before it is tested, because IsFree is given the rectangle where the panel
            // stands now. In an area smaller than the panel furthest is negative; the max then
            // keeps the upper bound from falling below the lower one.
            editorHolder->SetLocalPosition(glm::clamp(place, -furthest, glm::max(furthest, -furthest)));
            // Tests the place before clamping: a panel that had to be pushed back could cover the
            // handles.
            if (!glm::all(glm::lessThan(glm::abs(place), furthest))) continue;
            if (!keepsOffPanels || FreeArea::IsFree(editorHolder->WorldRect())) return;
        }
}

void ManeuverEditor::ShowTexts(const ManeuverNode& node) const {
    deltaV_Text->text = node.cachedBurn.GetRemainingDeltaVText();
    const double now = TimewarpManager::WorldTime();
    time_Text->text = Units::ToCountdownString(node.cachedBurn.GetBurnStartEnd().start - now);
    const bool canRemove = node.CanDecrementSkips(now);
    // Asked again on each call, because the answer depends on the time; the key hears only of a
    // change.
    if (removeSkipButton->ButtonEnabled() != canRemove) removeSkipButton->SetEnabled(canRemove);
}

// Draws a ring and a text for each node in sight, from a pool: used counts the icons taken this
// frame, new ones are made only when all are taken, and the rest are hidden at the end. With no
// plan the loop doesn't run, so all are hidden.
void ManeuverEditor::DrawManeuverNodeIcons(const Maneuvers* plan) {
    RectTransform& area = *object().Get<RectTransform>();
    std::size_t used = 0;
    for (int i = 0; plan && i < int(plan->maneuvers.size()); ++i) {
        const ManeuverNode* node = plan->maneuvers[i].get();
        const Double3 place = MapSpace::ToMapPosition(node->cachedLocation);
        const auto pixel = MapSpace::ToScreen(place);
        const float alpha = float(OrbitDrawer::GetOrbitAlpha(node->parentOrbit));
        if (selectedNode == node || !pixel || alpha <= 0 || !MapEnvironment::CheckNotBlockedByPlanet(place)) continue;
        if (used == icons.size()) {
            RectTransform& mark = AddMark(area, 6);
            TextElement& text = Make::Text(mark, "", Look::small);
            text.rect().Pin(Corner::centre, {0, 0}, {400, 40});
            text.rect().SetAnchoredPosition({0, 40});
            text.align = TextElement::Align::Centre;
            icons.push_back({mark, text});
        }
        // Taken after the push_back above, which can move the elements of icons.
        const Icon& icon = icons[used++];
        icon.mark->object().SetActive(true);
        icon.mark->SetLocalPosition(area.ToLocal(*pixel));
        icon.mark->object().Get<ImageElement>()->colour = Look::White(alpha);
        icon.text->text = TellTurnsAhead(node->parentOrbit, node->Time());
        icon.text->colour = Look::White(alpha);
    }
    for (; used < icons.size(); ++used) icons[used].mark->object().SetActive(false);
}

// Called every frame while the map is off, so it must bear repeating. What is held is released
// first. It doesn't clear selectedNode itself; UpdateGizmoPosAndScale can show the same node's
// editor again.
void ManeuverEditor::HideAll() {
    if (oldPosition || deltaVGizmo->holdingGizmo) ReleaseAll();
    gizmoHolder->object().SetActive(false);
    editorHolder->object().SetActive(false);
    for (const Icon& icon : icons) icon.mark->object().SetActive(false);
}
