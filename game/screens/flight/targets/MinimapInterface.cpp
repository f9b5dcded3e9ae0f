/*
 * Draws the player's present orbit as a small picture with planet, air, arc and icon, and writes
 * what lies at its two ends. Draw runs the chain: it picks an orbit, has MinimapPath work out the
 * arc and its bounds, decides whether the picture is shown, and fits a Frame around it. The
 * drawing methods then share that Frame, which takes metres from the planet's centre to canvas
 * units. They place things under flipHolder, so that a single rotation turns the whole picture.
 */
#include "game/screens/flight/targets/MinimapInterface.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Mask.h"
#include "engine/canvas/UIMeshRenderer.h"
#include "engine/frame/Clock.h"
#include "engine/graphics/Material.h"
#include "engine/math/Motion.h"
#include "game/screens/flight/FlightInterface.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/flight/targets/MinimapPath.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/LocalDeltaV.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"

COMPONENT(MinimapInterface)

namespace {
constexpr float side = 250, inset = 6, dotSize = 14, iconSize = 30, lineWidth = 5;  // its edges are soft
constexpr double slowest = 10;  // m/s over the ground: below, there is no way to show
constexpr double leap = 2;      // seconds: so long after the last touch it still is one over a bump

ImageElement& AddDisc(RectTransform& parent, const Colour& colour, float size) {
    ImageElement& disc = Make::Image(parent, Sprite::Disc(), colour);
    disc.rect().Pin(Corner::centre, {0, 0}, {size, size});
    return disc;
}
}

MinimapInterface::End MinimapInterface::AddEnd(RectTransform& panel, bool above) {
    constexpr float markSize = 26, lineHeight = 36;
    RectTransform& line = Make::Area(panel);
    // In a landscape panel of width W the line ends at 16 + W - 280 = W - 264, which leaves 8
    // units before the picture at W - 256.
    line.Pin(above ? Corner::topLeft : Corner::bottomLeft, {16, 12},
             {HudPlaces::minimap.landscape.size.x - side - 30, lineHeight});
    ImageElement& mark = Make::Icon(line, "up", markSize);
    mark.rect().Pin(Corner::left, {0, 0}, {markSize, markSize});
    TextElement& text = Make::Figures(line, "", Look::second);
    text.rect().Fill(markSize + 4, 0, 0, 0);
    text.shrinks = true;  // around the Sun, heights are long
    return {text, mark};
}

// Words like "Escape" need no mark.
void MinimapInterface::End::Show(const std::string& value, const char* icon) const {
    text->text = value;
    mark->sprite = Sprite::Icon(icon);
    // A mark is shown for a text that begins with a digit or a minus sign; an empty text hides it
    // too.
    mark->object().SetActive(value.find_first_of("-0123456789") == 0);
}

MinimapInterface& MinimapInterface::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::minimap.landscape, HudPlaces::minimap.portrait);
    panel.object().name = "Minimap";
    MinimapInterface& made = panel.object().Add<MinimapInterface>();
    RectTransform& frame = Make::Area(panel);
    frame.Pin(Corner::right, {inset, 0}, {side, side});
    frame.object().Add<Mask>().radius = Look::panelRadius - inset;
    RectTransform& turned = Make::Area(frame, {side, side});
    made.flipHolder = turned;
    // From the back to the front: air, planet, line, dots, icon. Adding them in another order
    // would let the discs cover the arc.
    made.atmosphereDisc = AddDisc(turned, {}, side);
    made.planetDisc = AddDisc(turned, {}, side);
    RectTransform& line = Make::Area(turned, {side, side});
    UIMeshRenderer& drawn = line.object().Add<UIMeshRenderer>();
    // The renderer shows the mesh that lineDrawer fills, so DrawLine has to deal with lineDrawer
    // alone.
    drawn.mesh = made.lineDrawer.mesh;
    drawn.material = std::make_shared<Material>("UI/FlatLine");
    made.lineDot_A = AddDisc(turned, Look::White(1), dotSize).rect();
    made.lineDot_B = AddDisc(turned, Look::White(1), dotSize).rect();
    ImageElement& icon = Make::Icon(turned, "mark-vessel", iconSize);
    icon.colour = Look::amber;
    made.playerIcon = icon.rect();
    made.above = AddEnd(panel, true);
    made.below = AddEnd(panel, false);
    panel.object().SetActive(false);
    return made;
}

void MinimapInterface::SetShown(bool on) { object().SetActive(on); }

Vector2 MinimapInterface::Frame::Place(const Double2& point) const {
    // With a scale of 0.0001 and a middle of -1,000,000 m, the planet's centre at (0, 0) lands 100
    // units above the middle of the picture.
    return {float(point.x * scale), float((point.y - middle) * scale)};
}

// Near the ground the way counts over the ground, as if that stood still.
std::optional<Orbit> MinimapInterface::TryGetCurrentOrbit(const Player& player) {
    const Location place = player.GetLocation();
    // Above half of timewarpHeight_Descend the planned trajectory counts, and its first orbit is
    // the present one. Below, an orbit is made from place and speed over the ground. Physics must
    // be there, which Draw checks before it calls.
    if (place.Height() / place.planet->timewarpHeight_Descend > 0.5) {
        const Trajectory& way = player.physics->GetTrajectory();
        return way.orbits.empty() ? std::nullopt : std::optional(way.orbits.front());
    }
    const Double3 speed = place.GetVel_TargetRelative(true);
    if (speed.IsShorterThan(slowest)) return {};
    return Orbit::TryCreateOrbit({place.time, place.planet, false, place.GetPos_TargetRelative(true), speed},
                                 Encounters::Ignore);
}

void MinimapInterface::Draw(const Player& player) {
    const auto orbit = player.physics ? TryGetCurrentOrbit(player) : std::nullopt;
    if (!orbit) return SetShown(false);
    const Location place = player.GetLocation();
    const Planet& planet = *orbit->planet;
    const double height = place.GetHeightAboveTerrain();
    const bool isLow = height < FlightInterface::nearGround;
    // Near the ground the terrain under the player counts as the surface: 600,300 m from the
    // centre and 100 m above the terrain make 600,200 m, even where the planet's radius is 600,000
    // m.
    const double surfaceRadius = isLow ? place.Radius() - height : planet.radius;
    const auto path = MinimapPath::Find(*orbit, surfaceRadius, TimewarpManager::WorldTime());
    // A missing path counts as a touch, too. After a touch at second 100 the picture stays away
    // until second 102 has passed, so a bumpy drive doesn't make it flicker.
    if (!path || (isLow && player.physics->IsOnGround())) lastOnGround = Clock::time;
    SetShown(Clock::time > lastOnGround + leap);
    // Also guards the path below: without one lastOnGround is the present time, so the picture has
    // just been hidden.
    if (!object().activeSelf()) return;

    const double room = std::max(2 * path->width_Max, path->max_Y - path->min_Y);
    // The icon's size is left free so that it fits at the edges: 2,000,000 m of room give 220 /
    // 2,000,000 = 0.00011 units a metre. The second limit keeps the planet's radius at 100,000
    // units or less, however short the arc is.
    const Frame frame{std::min((side - iconSize) / room, 1e5 / planet.radius), (path->min_Y + path->max_Y) / 2};
    Flip(*path);
    DrawDiscs(planet, surfaceRadius, frame);
    DrawLine(*path, *orbit, frame);
    PlaceIcon(player, *orbit, frame);
}

void MinimapInterface::Flip(const MinimapPath& path) {
    // A path without a preference keeps the side that the picture is nearer to. Unflipped, the
    // lowest point is above, so the two texts change places with this value, at once, while the
    // picture still swings.
    const bool isFlipped = path.isFlipped.value_or(std::abs(DeltaAngle(flipAngle, 0)) > 90);
    // The goal is reached the short way round: from 200 degrees, 0 becomes 360, which is 160 ahead
    // and not 200 back.
    const double goal = flipAngle + DeltaAngle(flipAngle, isFlipped ? 180 : 0);
    flipAngle = SmoothDamp(float(flipAngle), float(goal), flipVelocity, 0.2f, float(Clock::frameStep));
    flipHolder->transform().SetLocalRotation(AngleAxis(flipAngle, Double3::forward));
    (isFlipped ? above : below).Show(path.apoText, "up");
    (isFlipped ? below : above).Show(path.periText, "down");
}

void MinimapInterface::DrawDiscs(const Planet& planet, double surfaceRadius, const Frame& frame) const {
    const Colour& colour = planet.mapData.textColor;
    const auto draw = [&](ImageElement& disc, double radius, float alpha) {
        disc.colour = {colour.r, colour.g, colour.b, alpha};
        disc.rect().SetSize(Vector2(float(2 * radius * frame.scale)));
        // The planet's centre is the origin of the path's points, so both discs are centred there.
        disc.rect().SetLocalPosition(frame.Place({0, 0}));
    };
    draw(*planetDisc, surfaceRadius, 0.5f);
    atmosphereDisc->object().SetActive(planet.hasAtmosphere);
    if (planet.hasAtmosphere) draw(*atmosphereDisc, planet.radius + planet.atmosphere.height, 0.15f);
}

void MinimapInterface::DrawLine(const MinimapPath& path, const Orbit& orbit, const Frame& frame) {
    std::vector<Double3> points;
    for (const Double2& point : path.BuildPoints(orbit, frame.scale))
        points.push_back({point.x, point.y - frame.middle * frame.scale, 0});
    lineDrawer.DrawPoints(points, true, Look::White(0.5f), Look::White(0.5f), lineWidth / 2);
    lineDrawer.CompleteDrawn();
    const auto place = [&](RectTransform& dot, const std::optional<double>& angle) {
        dot.object().SetActive(angle.has_value());
        // Unlike the line's points these are in metres, so they go through Place.
        if (angle) dot.SetLocalPosition(frame.Place(MinimapPath::GetPointAtTrueAnomaly(orbit, *angle)));
    };
    place(*lineDot_A, path.dotA);
    place(*lineDot_B, path.dotB);
}

// A rocket points where its nose does, against its flight; astronauts stay upright.
void MinimapInterface::PlaceIcon(const Player& player, const Orbit& orbit, const Frame& frame) const {
    const double angle = orbit.GetTrueAnomaly(TimewarpManager::WorldTime());
    playerIcon->SetLocalPosition(frame.Place(MinimapPath::GetPointAtTrueAnomaly(orbit, angle)));
    const auto turnTo = [&](double degreesLeft) {
        playerIcon->transform().SetLocalRotation(AngleAxis(degreesLeft, Double3::forward));
    };
    // Undoes the rotation of flipHolder, under which the icon hangs.
    if (player.Kind() == PlayerType::Astronaut) return turnTo(-flipAngle);
    const SceneObject* control = player.GetControlTransform();
    if (!control) return;
    // Brings the orbital axes into the frame of the view, in which the ship's nose is given; the
    // dot products below need both in one.
    const Location place = player.GetLocation().ToTargetRelative(WorldView::main->viewLocation.surfaceRelative);
    const OrbitalFrame axes = LocalDeltaV::GetOrbitalFrame(place);
    const Vector3 nose = control->transform.up().ToVector3();
    const double along = glm::dot(nose, axes.prograde), across = glm::dot(nose, axes.normal),
                 inwards = glm::dot(nose, axes.radial);
    // The picture has one sideways direction for two real ones, so their joint length is kept and
    // the sign of their sum picks the side. With along 0.6, across 0 and inwards 0.8 the nose
    // stands 53 degrees off the flight.
    const double aside = std::copysign(std::hypot(across, inwards), across + inwards);
    const Double2 flight =
        Kepler::GetVelocityDirection(Kepler::GetEccentricAnomalyFromTrueAnomaly(angle, orbit.ecc), orbit.ecc);
    turnTo((std::atan2(flight.y, flight.x) + std::atan2(aside, along)) / degrees);
}
