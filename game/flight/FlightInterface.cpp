/*
 * Fills two text cells at the top of the HUD after the frame's movement and tells the world camera
 * where to frame the vessel. AddTo builds the row and keeps both texts. OnLateFrame tries
 * DrawTargetInfo first and falls back to DrawHeightAndVelocity when that returns false, so one of
 * the two writes both cells in a frame. Without a player the cells keep their last text, while the
 * framing is still updated.
 */
#include "game/flight/FlightInterface.h"

#include <algorithm>

#include "game/core/RichText.h"
#include "game/core/numbers/Units.h"
#include "game/flight/GameManager.h"
#include "game/flight/HudPlaces.h"
#include "game/flight/cameras/GameCamera.h"
#include "game/flight/cameras/WorldCameras.h"
#include "game/flight/controls/PlayerController.h"
#include "game/localisation/Loc.h"
#include "game/planets/Planet.h"
#include "game/planning/Navigation.h"
#include "game/rockets/Rocket.h"

COMPONENT(FlightInterface)

namespace {
constexpr double nearGround = 2000;  // metres: below, heights count from the ground
constexpr float leastWidth = 270, besideText = 56;

TextElement& AddCell(RectTransform& panel) {
    RectTransform& cell = Make::Area(panel);
    cell.object().Add<LayoutItem>().width = leastWidth;
    TextElement& text = Make::Figures(cell, "");
    text.rect().Fill(besideText / 2, 0, 0, 4);
    return text;
}

// Works on texts made by AddCell, whose parent holds the LayoutItem. The text is set before it is
// measured, and the cell grows with it: a preferred width of 200 gives 256 and stays at 270, one
// of 240 gives 296.
void Show(TextElement& text, const std::string& label, const Units::Parts& value) {
    text.text = RichText::ComposeLabel(label, value.number, value.unit, Look::title, true);
    text.rect().parent()->object().Get<LayoutItem>()->width = std::max(leastWidth, text.PreferredWidth() + besideText);
}

void ShowSpeed(TextElement& text, const TranslationText& label, const Double3& velocity) {
    Show(text, label, Units::GetSpeedParts(velocity.magnitude(), true, false));
}
}

FlightInterface& FlightInterface::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::readouts.landscape, HudPlaces::readouts.portrait);
    panel.object().name = "Readouts";
    panel.object().Add<FitToContent>().height = false;
    Make::InRow(panel, 0);
    FlightInterface& readouts = panel.object().Add<FlightInterface>();
    readouts.heightText = AddCell(panel);
    Make::Divider(panel);
    readouts.velocityText = AddCell(panel);
    return readouts;
}

void FlightInterface::OnLateFrame() {
    const Player* player = PlayerController::ActivePlayer();
    if (player && !DrawTargetInfo(*player)) DrawHeightAndVelocity(player->GetLocation());
    UpdateFraming(player);
}

// Rockets fly in the middle of the screen, what stands on the ground lower.
void FlightInterface::UpdateFraming(const Player* player) {
    if (!GameManager::main || !GameManager::main->cameras) return;
    // The cast of a null player gives null, so having nobody to fly is framed at 0.4 as well.
    const bool isRocket = dynamic_cast<const Rocket*>(player);
    GameManager::main->worldCamera().targetFramingCenter = {0.5f, isRocket ? 0.5f : 0.4f};
}

void FlightInterface::DrawHeightAndVelocity(const Location& place) {
    const double aboveGround = place.GetHeightAboveTerrain();
    // The comparison is strict: at 1999 m above ground that height is shown, at 2000 m the cell
    // changes to Height() with the plain label.
    const bool isNear = aboveGround < nearGround;
    const TranslationText below = place.IsTerrainBelowSeaLevel() ? Loc::Water() : Loc::Terrain();
    const std::string label =
        isNear ? Loc::HeightFromTerrain().InjectTranslation(below, "water_or_terrain").ToString() : Loc::Height();
    Show(*heightText, label, Units::GetDistanceParts(isNear ? aboveGround : place.Height(), true, true));
    ShowSpeed(*velocityText, Loc::Velocity(), place.vel);
}

bool FlightInterface::DrawTargetInfo(const Player& player) {
    if (!player.inputs || !player.inputs->isTargetRelativeSAS || !Navigation::main) return false;
    ISelectable* target = Navigation::main->target.Value().get();
    // Both casts give null when no target is set, which ends in the same false as a target of
    // another kind.
    const auto* craft = dynamic_cast<Craft*>(target);
    const auto* planet = dynamic_cast<Planet*>(target);
    if (!craft && !planet) return false;
    const Location there = craft ? craft->GetLocation() : planet->location, here = player.GetLocation();
    const double distance = (there.GetSolarSystemPosition() - here.GetSolarSystemPosition()).magnitude();
    Show(*heightText, Loc::Distance(), Units::GetDistanceParts(distance, true, true));
    // The target's velocity is brought into the player's frame before subtracting; otherwise the
    // turning of the planet could enter the difference. Its sign doesn't matter, as only the
    // magnitude is shown.
    ShowSpeed(*velocityText, Loc::Relative_Velocity(), there.GetVel_TargetRelative(here.surfaceRelative) - here.vel);
    return true;
}
