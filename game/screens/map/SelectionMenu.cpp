/*
 * Shows a menu beside the selected object, on the map or in the world, and keeps it there as the
 * view moves. Each view has its own static selection; a change of either, or of the map mode,
 * leads to Refresh, which copies the current one into `shown`, sets up the rows and fits the
 * width. In each frame OnLateFrame projects `shown` to the screen, hides the menu if there is no
 * pixel, and lets PlaceAt find room for the panel. The handlers of the rows act on `shown` and
 * rely on Refresh having set it.
 */
#include "game/screens/map/SelectionMenu.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/targets/BurnDrawer.h"
#include "game/screens/map/FreeArea.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/MapOrbitPoint.h"
#include "game/screens/map/MapSpace.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/Flag.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/dialogs/InfoMenu.h"

COMPONENT(SelectionMenu)

namespace {
constexpr float width = 344, widthWithInfo = 550, rowHeight = 90, titleHeight = 74, besideText = 88;
constexpr float gapToMark = 56, aboveMark = 75;  // from the middle of the mark to the upper left corner
constexpr float dotSize = 20;
constexpr double flagHeight = 1.2;  // metres

void Show(UIButton& button, bool on, bool enabled = true) {
    button.object().SetActive(on);
    // The state is written only when it differs, as the recover row passes through here in every
    // frame.
    if (button.ButtonEnabled() != enabled) button.SetEnabled(enabled);
}
void Write(const UIButton& button, const std::string& text) {
    button.object().GetBelow<TextElement>(true)->text = text;
}

// A location without a planet has no place on the map, and so no pixel.
std::optional<Vector2> OnMap(const ISelectable& one) {
    const Location place = MapSpace::PlaceOf(one);
    return place.planet ? MapSpace::ToScreen(MapSpace::ToMapPosition(place)) : std::nullopt;
}

// Scene coordinates
std::optional<Double3> InWorld(const ISelectable& one) {
    if (const auto* planet = dynamic_cast<const Planet*>(&one))
        return WorldView::FromSolar_Pos(planet->solarSystemPosition);
    Location place = one.GetLocation();
    if (!place.planet) return {};
    // The position counts from the planet's centre, so its direction is up. The mark thus sits 1.2
    // m above the foot of the flag.
    if (dynamic_cast<const Flag*>(&one)) place.pos += place.pos.normalized() * flagHeight;
    return TargetPositions::InScene(place);
}
}

SelectionMenu& SelectionMenu::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Selection";
    SelectionMenu& made = area.object().Add<SelectionMenu>();
    selected_World = selected_Map = Ref<ISelectable>();  // those of the last flight
    RectTransform& holder = Make::Area(area, {1, 1});
    made.menuHolder = holder;
    made.icon = Make::Icon(holder, "reticle", reticleSize);

    RectTransform& panel = Make::Panel(holder);
    panel.Pin(Corner::centre, {0, 0}, {width, 0});
    // With the pivot in the upper left corner, the panel's position is the offset of that corner
    // from the mark, and a growing panel extends to the right and down. PlaceAt counts on this.
    panel.SetPivot(Corner::topLeft);
    Make::InColumn(panel, 0);
    // Only the height follows the content. The width is set by FitWidth and OpenInfo.
    panel.object().Add<FitToContent>().width = false;
    // This has to be set before the first AddRow, which hangs its row into the panel.
    made.panel = panel;
    RectTransform& title = MakeParts::AddWide(panel, "Title", titleHeight);
    made.selectedName = Make::Text(title, "", Look::name);
    made.selectedName->rect().Fill(24, 0, 24, 0);
    made.selectedName->wrap = false;
    made.selectedName->endInDots = true;

    RectTransform& info = Make::Area(panel);
    Make::InColumn(info, 0).padding = {24, 12, 24, 0};
    made.infoMenu = info.object().Add<InfoMenu>();
    made.navigateButton = made.AddRow("target", Loc::Set_As_Target, &SelectionMenu::OnNavigate);
    made.switchButton = made.AddRow("switch-to", Loc::Switch_To, &SelectionMenu::OnSwitchTo);
    made.renameButton = made.AddRow("rename", Loc::Rename, &SelectionMenu::OnRename);
    made.recoverButton = made.AddRow("recover", Loc::Recover, &SelectionMenu::OnRecover);
    made.customManeuverButton = made.AddRow("maneuver", Loc::Add_Maneuver, &SelectionMenu::OnCustomManeuver);
    made.timewarpToButton = made.AddRow("warp-to", Loc::Timewarp_Here, &SelectionMenu::OnTimewarpTo);
    made.planetInfoButton = made.AddRow("info", Loc::Planet_Info, &SelectionMenu::OnPlanetInfo);
    made.orbitInfoButton = made.AddRow("info", Loc::Orbit_Info, &SelectionMenu::OnOrbitInfo);
    holder.object().SetActive(false);
    PopupManager::Register(made);
    return made;
}

// Rows stand in the order in which they are added. Each one starts with a thin line along its
// upper edge, which parts it from what is above.
UIButton& SelectionMenu::AddRow(const char* picture, const Caption& text, void (SelectionMenu::*act)()) {
    RectTransform& row = MakeParts::AddWide(*panel, "Row", rowHeight);
    MakeParts::AddGlow(row, Look::panelRadius);
    RectTransform& line = MakeParts::AddFree(row, "Line");
    line.SetAnchors({0, 1}, {1, 1});
    line.SetSizeDelta({0, Look::edge});
    MakeParts::Paint(line, Sprite::Box(), Look::line);
    Make::Icon(row, picture, 44).rect().Pin(Corner::left, {22, 0}, {44, 44});
    TextElement& label = Make::Text(row, text);
    label.rect().Fill(besideText, 0, 0, 0);
    label.wrap = false;
    UIButton& button = Make::Touch(row);
    button.onClick.Add(this, act);
    return button;
}

void SelectionMenu::OnStart() {
    selected_World.OnChange(this, &SelectionMenu::Refresh);
    selected_Map.OnChange(this, &SelectionMenu::Refresh);
    // A switch between map and world changes which selection counts, even when neither selection
    // has changed.
    if (MapModeSwitcher::main) MapModeSwitcher::main->mapMode.OnChange(this, &SelectionMenu::Refresh);
}

// What is selected

bool SelectionMenu::IsOpen() const { return bool((MapModeSwitcher::Mode() ? selected_Map : selected_World).Value()); }
// Clears the selection of the open view alone. That of the other view stays, and its menu returns
// with the next switch.
void SelectionMenu::Deselect() { (MapModeSwitcher::Mode() ? selected_Map : selected_World) = Ref<ISelectable>(); }
// The cast gives null when nothing is shown as well as for another kind of object, so callers need
// just one test. The same goes for SelectedPlayer.
MapOrbitPoint* SelectionMenu::SelectedPoint() const { return dynamic_cast<MapOrbitPoint*>(shown.get()); }
Player* SelectionMenu::SelectedPlayer() const { return dynamic_cast<Player*>(shown.get()); }

// The menu

void SelectionMenu::Refresh() {
    shown = (MapModeSwitcher::Mode() ? selected_Map : selected_World).Value();
    // The details belong to the object shown before, so they go even if the new selection has a
    // menu too.
    infoMenu->Clear();
    infoMenu->object().SetActive(false);
    menuHolder->object().SetActive(bool(shown));
    if (!shown) return;
    const bool isPoint = SelectedPoint();
    icon->sprite = Sprite::Icon(isPoint ? "mark-point" : "reticle");
    icon->rect().SetSize(Vector2(isPoint ? dotSize : reticleSize));
    // The parent of the name is the whole title row. Hiding it leaves no gap above the buttons of
    // a point.
    selectedName->rect().parent()->object().SetActive(!isPoint);
    selectedName->text = shown->GetCustomOrDisplayName();
    ShowButtons(*shown);
    // The width comes last, because it is measured from the texts that were written just before.
    FitWidth();
}

void SelectionMenu::FitWidth() const {
    // The name gets its two insets of 24 and 4 to spare, within 344 to 550. A name 100 wide gives
    // 344, one of 300 gives 352, and one of 600 is cut with dots at 550. The rows may then widen
    // the panel further, without an upper limit: a label of 300 needs 88 + 300 + 24 = 412.
    float widest = std::clamp(selectedName->PreferredWidth() + 52, width, widthWithInfo);
    for (const TextElement* label : panel->object().GetAllBelow<TextElement>())
        if (label != selectedName.get()) widest = std::max(widest, besideText + label->PreferredWidth() + 24);
    panel->SetWidth(widest);
}

void SelectionMenu::ShowButtons(ISelectable& one) {
    Player* active = PlayerController::ActivePlayer();
    const auto* planet = dynamic_cast<Planet*>(&one);
    const MapOrbitPoint* point = SelectedPoint();
    const Player* player = SelectedPlayer();
    const bool isOther = player && !player->IsPlayer(), canBeNamed = player && player->Kind() != PlayerType::Astronaut;
    const bool isThere = active && active->location->planet == planet;
    const bool isTarget = Navigation::main && Navigation::main->target.Value() == &one;
    // Planets and players both have this row, but it is disabled for the planet that the active
    // player is at and for the player's own ship.
    Show(*navigateButton, planet || player, (planet && !isThere) || isOther);
    Write(*navigateButton, isTarget ? Loc::Cancel_Target() : Loc::Set_As_Target());
    Show(*switchButton, player, isOther);
    Show(*renameButton, canBeNamed);
    const auto burn = FindBurnPlace();
    const Maneuvers* plan = active ? active->GetManeuvers() : nullptr;
    // Without a plan or a place for the burn the row is hidden. If there are both but the plan
    // takes no node there, it is shown disabled.
    Show(*customManeuverButton, plan && burn, plan && burn && plan->CanAddNodeAt(burn->time, burn->parent));
    const Burn* before = point ? BurnBefore(*point) : nullptr;
    // The warp would stop leadTime before the burn. If the burn starts within a second more than
    // that, there is next to nothing left to skip, so the row is disabled.
    Show(*timewarpToButton, point, !before || !before->StartsWithin(BurnDrawer::leadTime + 1));
    Show(*planetInfoButton, planet);
    Show(*orbitInfoButton, point);
    ShowRecoverButton(one);
}

void SelectionMenu::ShowRecoverButton(const ISelectable& one) {
    const RecoverState state = GetRecoverState(&one);
    Show(*recoverButton, state.canDestroy || state.canRecover, state.enabled);
    const Player* player = SelectedPlayer();
    const bool isFlag = player && player->Kind() == PlayerType::Flag;
    Write(*recoverButton, isFlag ? Loc::Remove_Flag() : state.canRecover ? Loc::Recover() : Loc::Self_Destruct());
    // The picture is looked up by the name "Icon", so the child that holds it in AddRow must keep
    // that name.
    recoverButton->object().FindChild("Icon")->Get<ImageElement>()->sprite =
        Sprite::Icon(isFlag             ? "remove-flag"
                     : state.canRecover ? "recover"
                                        : "self-destruct");
}

// Puts the details in place of the rows that concern navigation and information. Switching,
// renaming and recovering stay as they were. The hidden rows return with the next Refresh.
void SelectionMenu::OpenInfo(const std::function<void(InfoMenu&)>& draw) {
    for (const auto& button :
         {navigateButton, customManeuverButton, timewarpToButton, planetInfoButton, orbitInfoButton})
        Show(*button, false);
    infoMenu->object().SetActive(true);
    panel->SetWidth(widthWithInfo);
    // The lambda holds `draw` by reference, so it may run only until OpenInfo returns.
    infoMenu->Open([&] { draw(*infoMenu); });
}

// It goes when its object is behind the camera, and comes back with it.
void SelectionMenu::OnLateFrame() {
    const auto pixel = shown ? FindOnScreen(*shown) : std::nullopt;
    // The holder is switched off and not this component's own object, so that the test goes on in
    // each frame.
    menuHolder->object().SetActive(bool(pixel));
    if (!pixel) return;
    // A point of an orbit is changed with an eye on what it circles.
    const MapOrbitPoint* point = SelectedPoint();
    const auto planet =
        point ? MapSpace::ToScreen(MapSpace::ToMapPosition_Pos(*point->orbit.planet, {})) : std::nullopt;
    // The panel goes to the side away from the planet: with the planet at 400 and the point at 600
    // it stands on the right, with the planet at 700 on the left. If the planet has no pixel, or
    // the object is no point, the right is tried first.
    PlaceAt(*pixel, !planet || planet->x <= pixel->x);
    // This is repeated in each frame, because an astronaut can walk up to a flag and a ship can
    // become recoverable while the menu is open.
    ShowRecoverButton(*shown);
}

std::optional<Vector2> SelectionMenu::FindOnScreen(ISelectable& one) {
    if (MapModeSwitcher::Mode()) return OnMap(one);
    const auto place = GameManager::main->cameras ? InWorld(one) : std::nullopt;
    if (!place) return {};
    const Camera& camera = *GameManager::main->worldCamera().cam;
    const Transform& eye = camera.transform();
    if (Double3::Dot(*place - eye.position(), eye.forward()) <= 0) return {};
    const Double3 pixel = camera.WorldToScreen(*place);
    return Vector2(float(pixel.x), float(pixel.y));
}

// Beside the mark, or on its other side where the screen or a panel ends. Where neither side has room, below it.
void SelectionMenu::PlaceAt(Vector2 pixel, bool toRight) const {
    const RectTransform& area = *object().Get<RectTransform>();
    const Vector2 mark = area.ToLocal(pixel), size = panel->size();
    menuHolder->SetLocalPosition(mark);
    const Rect screen = area.rect();
    // The heights are those of the panel's upper edge, counted from the middle of the screen. With
    // a screen 1000 high and a margin of 20, `highest` is 480; a panel 300 high may go down to
    // -180, where its foot is at -480. For a panel taller than the screen `lowest` is held at
    // `highest`, so the top stays in view and the foot runs out.
    const float toSide = screen.width / 2, highest = screen.height / 2 - Look::margin,
                lowest = std::min(highest, size.y - highest);
    // `x` counts from the mark, but `top` and `least` count from the middle of the screen. The
    // mark's height is therefore taken off at the end, as the panel hangs on the holder, which
    // stands at the mark.
    const auto put = [&](float x, float top, float least) {
        panel->SetLocalPosition({x, std::clamp(top, std::min(least, highest), highest) - mark.y});
    };
    const float onRight = gapToMark, onLeft = -gapToMark - size.x;
    // There are up to four tries: the wanted side and then the other, both clear of the panels,
    // then the same two with panels ignored. A side beyond the screen is skipped in both rounds.
    for (const bool keepsOffPanels : {true, false})
        for (const float x : {toRight ? onRight : onLeft, toRight ? onLeft : onRight}) {
            // With half a screen of 960, a mark at 700 and a panel 344 wide, the right side would
            // end at 1100 and is skipped. The left side runs from 300 to 644 and fits.
            if (mark.x + x <= -toSide || mark.x + x + size.x >= toSide) continue;
            // The panel has to stand there before FreeArea is asked, since the questions below use
            // its actual rectangle.
            put(x, mark.y + aboveMark, lowest);
            if (!keepsOffPanels) return;
            const float foot = area.ToLocal({0, FreeArea::FootBelow(panel->WorldRect())}).y;
            // Raises the upper edge where needed, so that the panel's lower edge stays a gap above
            // `foot`.
            put(x, mark.y + aboveMark, std::max(lowest, foot + Look::gap + size.y));
            if (FreeArea::IsFree(panel->WorldRect())) return;
        }
    // Should the panel be wider than the screen, `furthest` would fall below `left`. The max keeps
    // the clamp's bounds in order and lets the left edge win.
    const float left = -toSide + Look::margin, furthest = std::max(toSide - Look::margin - size.x, left);
    // The panel is centred under the mark, 56 below it, and pushed in from the screen's edges.
    // Near the bottom `lowest` lifts it again, and it may then cover the mark.
    put(std::clamp(mark.x - size.x / 2, left, furthest) - mark.x, mark.y - gapToMark, lowest);
}
