/*
 * Writes the two readouts at the top of the flight and switches the views that help to steer. On
 * each late frame the player and the target are reduced to a Situation, ChooseTargetViews turns
 * that into flags, and these are applied only if they differ from the ones kept in views. The
 * drawing methods then read views to decide what to draw. The readouts show either the height and
 * speed of a location or the distance and relative speed of the target; with the free camera on,
 * or with no player, the location is that of the view. AddTo makes all the elements, so it comes
 * first.
 */
#include "game/screens/flight/FlightInterface.h"

#include <algorithm>

#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/screens/flight/targets/BurnDrawer.h"
#include "game/screens/flight/targets/DockingInterface.h"
#include "game/screens/flight/targets/MinimapInterface.h"
#include "game/screens/flight/targets/TransferWindowMenu.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/FlownSpeed.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/WorldView.h"
#include "game/tools/core/RichText.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(FlightInterface)

namespace {
constexpr float leastWidth = 270, besideText = 56, textScale = 0.8f;

// The text has to stay a direct child of its cell: Show reaches the cell's LayoutItem through the
// text's parent in order to set the width.
TextElement& AddCell(RectTransform& panel) {
    RectTransform& cell = Make::Area(panel);
    cell.object().Add<LayoutItem>().width = leastWidth;
    TextElement& text = Make::Figures(cell, "");
    text.rect().Pin(Corner::left, {besideText / 2, 2}, {0, 0});
    text.transform().SetLocalScale(Double3::one * textScale);
    return text;
}

// The room is a floor, not a limit. A text that prefers 300 needs 300 * 0.8 + 56 = 296, so a cell
// with room 270 grows to 296; one that prefers 200 needs 216 and stays at 270.
void Show(TextElement& text, const std::string& label, const Units::Parts& value, float room = leastWidth) {
    text.text = RichText::ComposeLabel(label, value.number, value.unit, Look::title, true);
    text.rect().parent()->object().Get<LayoutItem>()->width =
        std::max(room, text.PreferredWidth() * textScale + besideText);
}

std::string HeightLabel(bool isOverSea) {
    const TranslationText below = isOverSea ? Loc::Water() : Loc::Terrain();
    return Loc::HeightFromTerrain().InjectTranslation(below, "water_or_terrain").ToString();
}

// Only the size of the velocity is shown, so the number has no sign and tells nothing of the
// direction.
void ShowSpeed(TextElement& text, const TranslationText& label, const Double3& velocity) {
    Show(text, label, Units::GetSpeedParts(velocity.magnitude()));
}
}

FlightInterface& FlightInterface::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    RectTransform& panel = Make::Panel(hud, HudPlaces::readouts.landscape, HudPlaces::readouts.portrait);
    panel.object().name = "Readouts";
    panel.object().Add<FitToContent>().height = false;
    Make::InRow(panel, 0);
    FlightInterface& readouts = panel.object().Add<FlightInterface>();
    readouts.heightText = AddCell(panel);
    Make::Divider(panel);
    readouts.velocityText = AddCell(panel);
    readouts.heightRoom = leastWidth;
    // Tries both labels with an empty value. Each pass hands the room found so far back to Show,
    // which never returns less, so heightRoom ends as the wider of the two: needs of 290 and then
    // 280 leave 290.
    for (const bool isOverSea : {false, true}) {
        Show(*readouts.heightText, HeightLabel(isOverSea), {}, readouts.heightRoom);
        readouts.heightRoom = readouts.heightText->rect().parent()->object().Get<LayoutItem>()->width;
    }
    readouts.dockingInterface = DockingInterface::AddTo(area);
    readouts.burnDrawer = BurnDrawer::AddTo(area);
    readouts.minimap = MinimapInterface::AddTo(area);
    readouts.targetMenu = TransferWindowMenu::AddTo(area);
    return readouts;
}

void FlightInterface::OnLateFrame() {
    // The readouts and views keep their last state while terrain loads or no flight is there.
    if (!GameManager::main || WorldEnvironment::IsLoading()) return;
    Player* player = PlayerController::ActivePlayer();
    const ISelectable* target = Navigation::main ? Navigation::main->target.Value().get() : nullptr;
    const int chosen = ChooseTargetViews(SituationOf(player, target));
    // Applying also hides the target mark, so doing it on every frame would undo what the last one
    // drew. The field starts at 0, the same as None, so nothing is applied until a view is wanted.
    if (chosen != views) ApplyTargetViews(chosen);
    // Returns before UpdateFraming, so the framing does not move the camera while it is free. The
    // target views are not redrawn either.
    if (FreeCameraDebug::IsOn()) return DrawHeightAndVelocity(WorldView::main->viewLocation);
    UpdateFraming(player);
    if (!player) {
        // Works on a copy, so clearing the velocity leaves the location of the view itself as it
        // is.
        Location view = WorldView::main->viewLocation;
        view.vel = {};  // nobody flies here any more
        return DrawHeightAndVelocity(view);
    }
    DrawFlightInfo(*player, target);
    DrawTargetViews(*player, target);
}

// The views

FlightInterface::Situation FlightInterface::SituationOf(const Player* player, const ISelectable* target) {
    // The empty Situation has mode None, for which no view is chosen.
    if (!player || !player->inputs) return {};
    const Maneuvers* plan = player->GetManeuvers();
    return {player->inputs->control_Mode, target != nullptr, MapModeSwitcher::Mode(), plan && !plan->maneuvers.empty()};
}

// Depends on nothing but its argument. With a plan, the target adds only its menu, on the map or
// off it: 32 | 2 = 34. Without a plan, an astronaut with a target gets 2 | 8 | 16 = 26 off the map
// and 2 on it, while a rover gets 10 off the map.
int FlightInterface::ChooseTargetViews(const Situation& now) {
    using Views = TargetViews;
    switch (now.mode) {
        case Control_Mode::Direct:
        case Control_Mode::Rover:
        case Control_Mode::Astronaut:
            if (now.hasPlan) return Views::Maneuver | (now.hasTarget ? Views::TargetMenu : 0);
            if (!now.hasTarget) return Views::TrajectoryMinimap;
            if (now.isMap) return Views::TargetMenu;
            return Views::TargetMenu | Views::TargetReticle |
                   (now.mode == Control_Mode::Astronaut ? Views::TargetArrows : 0);
        case Control_Mode::Docking:
            // A plan plays no part in docking. The docking camera stays on without a target and on
            // the map; reticle and arrows need a target and no map, which makes 4 | 8 | 16 = 28.
            return Views::DockingCam | (now.hasTarget && !now.isMap ? Views::TargetReticle | Views::TargetArrows : 0);
        case Control_Mode::Aircraft:
        case Control_Mode::None: break;
    }
    return Views::None;
}

void FlightInterface::ApplyTargetViews(int chosen) {
    // Stored first, because the lines below read the field, as do the drawing methods later in the
    // frame.
    views = chosen;
    dockingInterface->SetCameraActive(views & TargetViews::DockingCam);
    burnDrawer->SetHolderActive(views & TargetViews::Maneuver);
    minimap->SetShown(views & TargetViews::TrajectoryMinimap);
    targetMenu->SetShown(views & TargetViews::TargetMenu);
    // Clears the mark left by the former choice; DrawTargetViews draws it again if the new flags
    // still ask for it.
    dockingInterface->HideTarget();
}

void FlightInterface::DrawTargetViews(const Player& player, const ISelectable* target) {
    dockingInterface->SetTargetInfoActive(target);
    // Reticle and docking camera are drawn only while the flight has cameras. The burn bar, the
    // minimap and the menu do without them.
    const bool isSeen = bool(GameManager::main->cameras);
    if (isSeen && target && views & TargetViews::TargetReticle)
        dockingInterface->DrawDockingTarget(player, *target, views & TargetViews::TargetArrows);
    if (isSeen && views & TargetViews::DockingCam) dockingInterface->DrawDockingCam(player, target);
    if (views & TargetViews::Maneuver) burnDrawer->UpdateBurnBar();
    if (views & TargetViews::TrajectoryMinimap) minimap->Draw(player);
    if (views & TargetViews::TargetMenu) {
        using Burn = TransferWindowMenu::Burn;
        // Tells the menu where the burn is to be found: above it while the burn drawer's object is
        // active, else on the map. If the Maneuver flag is not set, the menu gets None whatever
        // the drawer's state.
        const Burn planned = burnDrawer->object().activeSelf() ? Burn::Above : Burn::OnMap;
        targetMenu->DrawMenu(target, views & TargetViews::Maneuver ? planned : Burn::None);
    }
}

void FlightInterface::UpdateFraming(Player* player) {
    if (!GameManager::main->cameras) return;
    // The cast gives null for an astronaut as well as for no player, so the framing has to accept
    // a null rocket.
    framing.Update(GameManager::main->worldCamera(), dynamic_cast<Rocket*>(player), views & TargetViews::DockingCam);
}

// The numbers

void FlightInterface::DrawFlightInfo(const Player& player, const ISelectable* target) {
    const bool isRelative = player.inputs && player.inputs->isTargetRelativeSAS;
    // Both are needed: without a target the readouts fall back to height and velocity, even if the
    // directions are set to count against one.
    if (target && isRelative) DrawTargetInfo(player, *target);
    else DrawHeightAndVelocity(player.GetLocation());
}

// At 1500 m above the ground the number is that height, labelled with terrain or water; at 2500 m
// it is the location's own height under the plain label. Exactly 2000 m already counts as far.
// Passing heightRoom in both cases keeps the cell from shrinking when the label changes.
void FlightInterface::DrawHeightAndVelocity(const Location& place) {
    const double aboveGround = place.GetHeightAboveTerrain();
    const bool isNear = aboveGround < nearGround;
    const bool isOverSea = place.planet->hasOceans && place.IsTerrainBelowSeaLevel();
    const std::string label = isNear ? HeightLabel(isOverSea) : Loc::Height().ToString();
    Show(*heightText, label, Units::GetDistanceParts(isNear ? aboveGround : place.Height()), heightRoom);
    ShowSpeed(*velocityText, Loc::Velocity(), AsFlown(place).vel);
}

// The distance uses the default room, so the cell may become narrower than it is for heights. The
// relative speed is a size only and reads the same whether the two approach or part.
void FlightInterface::DrawTargetInfo(const Player& player, const ISelectable& target) {
    const double distance = TargetPositions::GetTargetDistance(player, target);
    Show(*heightText, Loc::Distance(), Units::GetDistanceParts(distance));
    ShowSpeed(*velocityText, Loc::Relative_Velocity(),
              TargetUtility::GetRelativeVelocity(player.GetLocation(), target.GetLocation()));
}
