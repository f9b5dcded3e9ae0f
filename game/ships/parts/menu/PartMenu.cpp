/*
 * Fills, places and moves the floating menu of one or more parts. Open clears the old rows, has
 * them drawn and fits the panel; for parts, DrawModules merges like modules into common rows.
 * OnLateFrame then closes the menu when a shown part is gone and keeps it sized and on screen,
 * while dragging stores a place per menu type. A description shares the drawing but is never
 * placed, dragged or guarded here.
 */
#include "game/ships/parts/menu/PartMenu.h"

#include <algorithm>
#include <sstream>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/menu/PartMenuSettings.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MakeParts.h"

COMPONENT(PartMenu)

namespace {
constexpr float leastWidth = 440;

// Where a menu opens that was never moved: beside the stages and fuel bars, above those of an upright phone, or beside
// the keys at the bay's part list. From the upper left corner of the screen.
Vector2 FirstPlace(PartMenu::MenuType type) {
    const bool isUpright = Screen::IsPortrait();
    if (type == PartMenu::Build) return isUpright ? Vector2(232, 288) : Vector2(452, 20);
    if (Platform::IsPC()) return {236, isUpright ? 236 : 128};
    return isUpright ? Vector2(20, 236) : Vector2(400, 128);
}

// (0, 0) as long as the menu was never moved
Vector2_Local* StoredPlace(PartMenu::MenuType type) {
    // Null for a description, which is why Open and OnLateFrame return before TakePlace for that
    // type.
    PartMenuSettings& settings = PartMenuSettings::GetInstance();
    switch (type) {
        case PartMenu::Build: return &settings.buildPosition;
        case PartMenu::World: return &settings.worldPosition;
        default: return nullptr;
    }
}

// Modules whose rows are drawn in one go: one that draws for itself, or like ones of all parts.
struct MenuGroup {
    I_PartMenu* first;
    // Empty for a module that draws for itself; otherwise it starts with the lead part's module.
    std::vector<Component*> modules;
};

// Only the lead part's modules start a group, so a kind of module found solely on other parts gets
// no rows.
MenuGroup GroupOf(I_PartMenu& first, const std::vector<Part*>& parts) {
    if (dynamic_cast<I_PartMenuDrawer*>(&first)) return {&first, {}};
    auto& lead = dynamic_cast<I_PartMenu_MultiplesBase&>(first);
    Component& leadModule = dynamic_cast<Component&>(first);
    MenuGroup group{&first, {&leadModule}};
    // Starts at 1, because the lead part's module is in the group already.
    for (std::size_t i = 1; i < parts.size(); ++i)
        for (I_PartMenu* other : parts[i]->GetModules<I_PartMenu>()) {
            auto* like = dynamic_cast<I_PartMenu_MultiplesBase*>(other);
            Component* module = dynamic_cast<Component*>(other);
            // Both the type and the MergeKey must match, so modules of one class with different
            // keys are not changed together.
            if (like && &module->type() == &leadModule.type() && like->MergeKey() == lead.MergeKey())
                group.modules.push_back(module);
        }
    return group;
}
}

PartMenu& PartMenu::AddTo(RectTransform& parent, MenuType type) {
    RectTransform& panel = Make::Panel(parent);
    panel.Pin(Corner::centre, {0, 0}, {leastWidth, 0});
    panel.SetPivot(Corner::top);  // the title stays where it is, however many rows follow
    Make::InColumn(panel, 0, Look::margin).padding.top = 6;
    panel.object().Add<FitToContent>().width = false;
    panel.object().name = "Part Menu";
    PartMenu& menu = panel.object().Add<PartMenu>([&](PartMenu& made) {
        made.type = type;
        made.menu = panel.object().Add<InfoMenu>();
    });
    if (type != Description) {  // its title is the handle, below the rows' own buttons
        menu.partMenuButton = panel.object().Get<UIButton>();
        menu.partMenuButton->isBare = false;
        menu.partMenuButton->onHold.Add(&menu, &PartMenu::OnHoldDrag);
        menu.partMenuButton->onUp.Add(&menu, &PartMenu::OnDrop);
    }
    // A silent button without an action, added to the panel and off at first. OnLateFrame switches
    // it on for as long as KeepClearOf asks.
    UIButton& guard = Make::Touch(MakeParts::AddFree(panel, "Guard"));
    guard.noClickSound = true;
    guard.canBeSelected = false;
    guard.layoutPriority = 1;
    guard.object().SetActive(false);
    menu.guard = guard.object();
    panel.object().SetActive(false);
    return menu;
}

// Opening and closing

bool PartMenu::IsOpen() const { return object().activeSelf(); }

void PartMenu::Open(const std::function<void()>& draw) {
    menu->Clear();
    shown.clear();
    // Read before the panel is activated: a menu that was already open keeps its place when its
    // content changes.
    const bool wasOpen = IsOpen();
    object().SetActive(true);
    menu->Open(draw);
    // The width comes before TakePlace, which needs it to work out the position.
    FitWidth(leastWidth);
    if (type == Description) return;
    if (!wasOpen) TakePlace();
    // The new rows have no settled height until the layout has run, and StayOnScreen depends on
    // it.
    Canvas::LayOut();
    StayOnScreen();
}

void PartMenu::Open(const std::vector<Part*>& parts, bool controllingAstronaut) {
    Open([&] {
        DrawPartMenu(parts, controllingAstronaut);
        // Asks the rocket afresh on each call. Without a rocket, with the part gone or with an
        // astronaut in control, it answers true.
        hasControlCheck = [controllingAstronaut, lead = Ref<Part>(*parts.front())] {
            const Rocket* rocket = lead ? lead->object().GetAbove<Rocket>(true) : nullptr;
            return controllingAstronaut || !rocket || rocket->hasControl.Value();
        };
    });
}

void PartMenu::OpenDescription(Part& part) {
    Open([&] { DrawPartMenu({&part}, false); });
}

void PartMenu::Close() {
    menu->Clear();
    shown.clear();
    hasControlCheck = nullptr;
    object().SetActive(false);
}

// What it shows

void PartMenu::DrawPartMenu(const std::vector<Part*>& parts, bool controllingAstronaut) {
    // The list must not be empty: the first part gives the title, mass, description and set of
    // modules.
    Part& lead = *parts.front();
    // OnLateFrame watches these parts and closes the menu as soon as one is destroyed.
    shown.assign(parts.begin(), parts.end());
    DrawTitle(lead.GetDisplayName());
    DrawSpace(0);
    if (type == Description && !lead.GetDescription().empty()) {
        DrawDescription(lead.GetDescription());
        DrawSectionDivider();
    }
    DrawStat(
        Loc::Mass().ToString() + ":", [&lead] { return Units::ToMassString(lead.mass, true); }, HelpType::Mass);
    DrawModules(parts);
    menu->DropSpaceAtEnd();
    if (type == Description) DrawBulletPoints(lead);
    if (SceneState::IsWorldScene() && !controllingAstronaut) DrawControlFromHere(lead);
}

void PartMenu::DrawModules(const std::vector<Part*>& parts) {
    std::vector<MenuGroup> groups;
    for (I_PartMenu* module : parts.front()->GetModules<I_PartMenu>()) groups.push_back(GroupOf(*module, parts));
    // Lower priorities come first: -100 stands above -90, and that above -20. Equal ones keep
    // their order on the part.
    std::ranges::stable_sort(groups, {}, [](const MenuGroup& group) { return group.first->MenuPriority(); });
    for (const MenuGroup& group : groups) {
        if (auto* drawer = dynamic_cast<I_PartMenuDrawer*>(group.first)) drawer->Draw(*this);
        else dynamic_cast<I_PartMenu_MultiplesBase&>(*group.first).DrawMerged(group.modules, *this);
    }
}

// What speaks for the part stands first, then what is worth knowing, then what speaks against it.
void PartMenu::DrawBulletPoints(const Part& part) {
    std::vector<std::string> lines;
    std::istringstream text(part.GetBulletPoints());
    for (std::string line; std::getline(text, line);)
        if (line.find_first_not_of(" \t\r") != std::string::npos) lines.push_back(line);
    if (lines.empty()) return;
    DrawSectionDivider();
    std::ranges::stable_sort(lines, {}, [](const std::string& line) {
        // The position is the sort key: 0 for "+", 1 for "*", 2 for "-", and npos, the largest
        // value, for the rest. Lines with the same sign keep their order. Blank lines were left
        // out above, so line[0] exists.
        return std::string("+*-").find(line[0]);  // anything else: last
    });
    for (const std::string& line : lines) DrawBullet(line);
}

void PartMenu::DrawControlFromHere(Part& part) {
    ControlModule* control = part.object().Get<ControlModule>();
    Rocket* rocket = part.object().GetAbove<Rocket>(true);
    if (!control || !rocket) return;
    DrawButton({}, {[] { return Loc::Control_From_Here().ToString(); },
                    [rocket, control] {
                        // All flags are cleared before one is set, so a single module is in
                        // control when the control point is recalculated.
                        for (ControlModule* other : rocket->GetModules<ControlModule>()) other->controlFromHere = false;
                        control->controlFromHere = true;
                        rocket->RecalculateControlPoint();
                        PartSelection::LetGo();
                    }});
}

// Its place: from the middle of the screen to the middle of its upper edge

void PartMenu::OnLateFrame() {
    // Also true for an empty list, so a menu opened with a draw function alone stays open.
    const bool isWhole = std::ranges::all_of(shown, [](const Ref<Part>& part) { return part && !part->destroyed; });
    if (!isWhole) Close();
    if (!isWhole || type == Description) return;
    // With its present width as the minimum, an open menu can grow but not shrink, so changing
    // figures don't make it jitter.
    FitWidth(object().Get<RectTransform>()->width());
    guard->SetActive(Clock::unscaledTime < guardedUntil);
    // The parent changed size, for instance when the screen was turned, so the place is worked out
    // anew.
    if (object().Get<RectTransform>()->parent()->size() != screen) TakePlace();
    StayOnScreen();
}

// Its left edge stays.
void PartMenu::FitWidth(float least) {
    RectTransform& panel = *object().Get<RectTransform>();
    const float before = panel.width(), wanted = menu->WantedWidth() + 2 * Look::margin;
    // The lower bound is capped by room, since std::clamp needs its bounds in order.
    panel.SetWidth(std::clamp(wanted, std::min(least, room), room));
    // With the pivot in the middle, growth from 440 to 500 shifts the panel by 30 to the right,
    // which leaves the left edge in place.
    panel.SetLocalPosition(panel.localPosition() + panel.pivot() * Vector2(panel.width() - before, 0));
}

void PartMenu::TakePlace() {
    RectTransform& panel = *object().Get<RectTransform>();
    const Vector2 stored = StoredPlace(type)->Value(), first = FirstPlace(type);
    screen = panel.parent()->size();
    // Turns a distance from the upper left corner into one from the middle. On a screen of 1600 by
    // 900, a menu 440 wide at (236, 128) gets x = 236 - 580 = -344 and y = 450 - 128 = 322.
    panel.SetLocalPosition(
        stored != Vector2(0) ? stored : Vector2(first.x + (panel.width() - screen.x) / 2, screen.y / 2 - first.y));
}

// Moves an open menu from under a tap by trying places in turn and keeping the first that is
// clear. If none is, it goes back and the guard covers it briefly.
void PartMenu::KeepClearOf(Vector2 tap) {
    constexpr double patience = 0.5;  // seconds
    RectTransform& panel = *object().Get<RectTransform>();
    if (!IsOpen() || !panel.Contains(tap)) return;
    const Vector2 place = panel.localPosition();
    const Vector2 finger = panel.parent()->ToLocal(tap);
    const float gap = 2 * Look::margin, aside = gap + panel.width() / 2;
    const auto isClearAt = [&](float x, float y) {
        panel.SetLocalPosition({x, y});
        StayOnScreen();
        // Tested after StayOnScreen, which may push the panel back under the finger. On success
        // the panel simply stays where the test put it.
        return !panel.Contains(tap);
    };
    const bool wasMoved = StoredPlace(type)->Value() != Vector2(0);
    // The mirrored side is tried only if the player never chose a place.
    if (!wasMoved && isClearAt(-place.x, place.y)) return;
    // Above first: below are the keys that fly the ship.
    if (isClearAt(place.x, finger.y + gap + panel.height()) || isClearAt(place.x, finger.y - gap)) return;
    if (isClearAt(finger.x + aside, place.y) || isClearAt(finger.x - aside, place.y)) return;
    panel.SetLocalPosition(place);
    // Unscaled time, so the guard ends even while the game is paused.
    guardedUntil = Clock::unscaledTime + patience;
}

// A menu higher than the screen keeps its title in sight.
void PartMenu::StayOnScreen() {
    RectTransform& panel = *object().Get<RectTransform>();
    // Negative when the panel is larger than the screen; the min and max below then keep the
    // clamp's bounds in order.
    const Vector2 spare = (screen - panel.size()) / 2.0f;
    const Vector2 place = panel.localPosition();
    // The upper limit is applied last and wins. On a screen 900 high, a panel of 600 may have its
    // top between 150 and 450; one of 1000 is held at 450 and runs out below.
    const Vector2 inside(std::clamp(place.x, std::min(-spare.x, spare.x), std::max(-spare.x, spare.x)),
                         std::min(std::max(place.y, panel.height() - screen.y / 2), screen.y / 2));
    if (inside != place) panel.SetLocalPosition(inside);
}

void PartMenu::OnHoldDrag(const HoldData& hold) {
    RectTransform& panel = *object().Get<RectTransform>();
    // Drags come in pixels: if a panel 440 wide covers 880 of them, a drag of 10 moves it by 5.
    const float pixelsPerUnit = panel.WorldRect().width / panel.width();
    panel.SetLocalPosition(panel.localPosition() + hold.drag.delta / pixelsPerUnit);
    StayOnScreen();
}

void PartMenu::OnDrop(const ClickData& release) {
    // A mere click stores nothing, so the menu still counts as never moved.
    if (!release.isClick) *StoredPlace(type) = object().Get<RectTransform>()->localPosition();
}
