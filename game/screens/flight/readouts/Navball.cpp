/*
 * Draws the attitude ball and lays marks on it for the flight directions and the next burn. AddTo
 * builds the widgets once; RunUpdate then takes the control transform and location of the player
 * and feeds them to the marks and to the shader's matrix. OnBall turns a direction into a place on
 * the ball, UpdateIcon turns that place into position, size and opacity, and ToPaint turns the
 * painted horizon to match. Marks and paint must get the same aircraft flag, or they would
 * disagree about up and down.
 */
#include "game/screens/flight/readouts/Navball.h"

#include <algorithm>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/Material.h"
#include "engine/math/Directions.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/flight/readouts/NavballLetters.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/planets/FlownSpeed.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/LocalDeltaV.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/Platform.h"

COMPONENT(Navball)

namespace {
constexpr float markerRadius = 0.86f;  // of the ball's: marks near the rim stay on it
constexpr float iconSize = 40, discSize = 52;

// Nose up becomes nose towards the viewer.
Rotation ToViewer() { return AngleAxis(270, Double3::right); }

// Against the target, if the player steers by it and moves against it; else his own.
std::optional<OrbitalFrame> TargetFrame(const Player& player, const Location& place) {
    // Three things must hold: the player's inputs ask for target-relative steering, navigation
    // exists, and its target is itself a Player. A target of another kind fails the cast and gives
    // an empty result, as does a relative speed of 0.01 or less, which has no useful direction.
    const bool wanted = player.inputs && player.inputs->isTargetRelativeSAS && Navigation::main;
    const auto* target = wanted ? dynamic_cast<Player*>(Navigation::main->target.Value().get()) : nullptr;
    if (!target || !TargetUtility::GetRelativeVelocity(place, target->GetLocation()).IsLongerThan(0.01)) return {};
    return LocalDeltaV::GetOrbitalFrame_TargetRelative(place, target->GetLocation());
}
}

Navball& Navball::AddTo(RectTransform& hud) {
    RectTransform& ball = Make::Image(hud, Sprite::Disc(), {}).rect();
    ball.object().name = "Navball";
    HudPlaces::Put(ball, Platform::IsPC() ? HudPlaces::dialBall : HudPlaces::navball);
    Navball& made = ball.object().Add<Navball>();
    made.ballMaterial = std::make_shared<Material>("UI/Navball");
    made.ballMaterial->Set("_Words", NavballLetters::Paint());
    // The image and the component share one material, so the matrix set in RunUpdate shows without
    // touching the image again.
    ball.object().Get<ImageElement>()->material = made.ballMaterial;
    // Later marks lie over earlier ones, so prograde covers the other flight marks where they
    // meet, and the burn covers prograde.
    made.retrograde = AddAxis(ball, "retrograde", Look::amber);
    made.antiNormal = AddAxis(ball, "anti-normal", Look::violet);
    made.radialOut = AddAxis(ball, "radial-out", Look::mint);
    made.normal = AddAxis(ball, "normal", Look::violet);
    made.radialIn = AddAxis(ball, "radial-in", Look::mint);
    made.prograde = AddAxis(ball, "prograde", Look::amber);
    made.nextManeuver = AddAxis(ball, "maneuver", Look::paper);
    RectTransform& wings = Make::Image(ball, Sprite::Box(), {}).rect();  // fixed, over the marks
    wings.object().Get<ImageElement>()->material = std::make_shared<Material>("UI/Wings");
    wings.Pin(Corner::centre, {0, 0}, {120, 44});
    return made;
}

Navball::Axis Navball::AddAxis(RectTransform& ball, const char* icon, const Colour& colour) {
    RectTransform& place = Make::Area(ball);
    place.object().name = std::string("Mark ") + icon;
    place.Pin(Corner::centre, {0, 0}, Vector2(discSize));
    ImageElement& disc = Make::Image(place, Sprite::Disc(), Look::ink);
    ImageElement& image = Make::Icon(place, icon, iconSize);
    image.colour = colour;
    return {place, disc, image};
}

void Navball::RunUpdate() {
    const SceneObject* from = player ? player->GetControlTransform() : nullptr;
    // Without a control transform there is nothing to measure against, so the ball keeps its last
    // picture.
    if (!from) return;
    const Location place = player->GetLocation(), flown = AsFlown(place);
    const auto against = TargetFrame(*player, place);
    SetManeuverMarker(from->transform);
    // A target frame has already passed its own speed test. The player's own flight needs at least
    // slowestWithDirection, or its marks would jump about at rest.
    SetOrbitMarkers(from->transform, against ? *against : LocalDeltaV::GetOrbitalFrame(flown),
                    against || !flown.vel.IsShorterThan(slowestWithDirection));
    ballMaterial->Set("_RotationMatrix", ToPaint(from->transform, place.pos, InAircraft()));
}

bool Navball::InAircraft() const { return player->inputs && player->inputs->control_Mode == Control_Mode::Aircraft; }

// Directions

Rotation Navball::ConvertSurfaceRelative_Quaternion(const Player& player, bool surfaceRelative) {
    const WorldLocation& place = *player.location;
    if (surfaceRelative == place.surfaceRelative) return NoRotation();
    const Rotation toSpace = place.planet->GetLocalToGlobalQuaternion(TimewarpManager::WorldTime());
    return surfaceRelative ? Inverse(toSpace) : toSpace;
}

// ToViewer sends the nose, which is y, to z = -1, so a direction straight ahead lands at x = y =
// 0, the middle. For aircraft only y is mirrored, which leaves the depth and so the visibility of
// a mark unchanged.
Double3 Navball::OnBall(const Transform& control, const Double3& direction, bool inAircraft) {
    const Double3 seen = ToViewer() * control.DirectionToLocal(Unit(direction));
    return inAircraft ? Double3(seen.x, -seen.y, seen.z) : seen;
}

// The added 1/11 keeps a mark alive a little past the rim: z = -1 is clamped to 1, the rim at z =
// 0 still gives about 0.09, and z = 1/11 gives 0.
double Navball::FacingOf(const Double3& onBall) { return std::clamp(-Unit(onBall).z + 1 / 11.0, 0.0, 1.0); }

void Navball::Axis::UpdateIcon(const Double3& onBall, bool shown) const {
    const double facing = FacingOf(onBall);
    const bool isSeen = shown && facing > 0;
    place->object().SetActive(isSeen);
    if (!isSeen) return;
    // Read anew each time, so marks follow a resized ball. At a width of 200 the radius is 86, not
    // 100.
    const float radius = place->parent()->width() / 2 * markerRadius;
    place->SetAnchoredPosition(Vector2(float(onBall.x), float(onBall.y)) * radius);
    place->transform().SetLocalScale(Double3::one * (0.65 + 0.35 * facing));
    // Opacity stays full until facing falls below 0.1, then fades to nothing, so a mark doesn't
    // vanish at a stroke. At the rim it is about 0.91.
    disc->colour.a = image->colour.a = float(std::min(facing / 0.1, 1.0));
}

void Navball::SetOrbitMarkers(const Transform& control, const OrbitalFrame& frame, bool visible) {
    // Opposite marks share one conversion: OnBall only turns and mirrors, so the negated result is
    // the place of the opposite direction.
    const auto show = [&](const Axis& along, const Axis& against, const Vector3& direction) {
        const Double3 seen = OnBall(control, Double3(direction), InAircraft());
        along.UpdateIcon(seen, visible);
        against.UpdateIcon(-seen, visible);
    };
    show(prograde, retrograde, frame.prograde);
    show(normal, antiNormal, frame.normal);
    show(radialIn, radialOut, frame.radial);
}

// Burns are planned against the stars; below 5 km everything here turns with the ground.
void Navball::SetManeuverMarker(const Transform& control) {
    const Maneuvers* plan = player->GetManeuvers();
    if (!plan || plan->maneuvers.empty()) return nextManeuver.UpdateIcon({}, false);
    // The rotation is wanted from space to the player's frame, hence the inverse. It is no
    // rotation at all while the location is already in space.
    const Rotation toPlayersFrame = Inverse(ConvertSurfaceRelative_Quaternion(*player, false));
    const Double3 burn(plan->maneuvers.front()->cachedBurn.remainingDeltaV);
    nextManeuver.UpdateIcon(OnBall(control, toPlayersFrame * burn, InAircraft()), true);
}

// Builds the way from painted directions to the viewer and returns its inverse, since the shader
// starts from a point on the seen ball. With the player at (1, 0, 0) up is x, east is (0, 0, 1)
// and north is y.
glm::mat4 Navball::ToPaint(const Transform& control, const Double3& position, bool inAircraft) {
    const Double3 up = position.normalized();
    Double3 east = Unit(Double3::Cross(up, Double3::up));
    if (east == Double3::zero) east = Double3::right;  // on a pole every way leads along the equator
    // LookRotation puts east on z, while the paint has it on x; the quarter turn about up makes up
    // for that and brings north to z.
    const Rotation ball = ToViewer() * LookRotation(control.DirectionToLocal(east), control.DirectionToLocal(up)) *
                          AngleAxis(270, Double3::up);
    const glm::mat4 toPaint(glm::mat4_cast(glm::quat(Inverse(ball))));
    // Scaling on the right mirrors y before the rotation, the same flip that OnBall gives the
    // marks.
    return inAircraft ? glm::scale(toPaint, {1, -1, 1}) : toPaint;
}
