/*
 * Projects a place in the scene onto the canvas and arranges a mark, one or two captioned values
 * and, for docking, two drift arrows around it. Each Draw method first calls PlaceReticle, which
 * moves the mark and lets PlaceTexts look for a free side, and then ShowTexts, which reads the
 * alignment that PlaceTexts has left on the texts: the order matters. GetArrowLength serves both
 * Arrow::Draw and PlaceTexts, so the texts avoid a side by the same rule that draws an arrow
 * there. targetMiddle must be up to date before a Draw call, because PlaceTexts compares it with
 * the place of the mark.
 */
#include "game/screens/flight/targets/TargetReticle.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/PlayerController.h"
#include "game/tools/core/RichText.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/FreePlace.h"
#include "game/tools/ui/Make.h"

COMPONENT(TargetReticle)

namespace {
// Both numbers leave about 50 units between the mark's centre and the texts. At textScale the
// texts are 300 * 0.7 = 210 wide and (2 * 92 + 20) * 0.7 = 143 high, so 156 - 105 = 51 remain
// beside the mark and 120 - 71 = 49 above or below it.
constexpr Vector2 infoTextOffset{156, 120};  // from the reticle to the middle of the texts beside or below it
constexpr float reticleSize = SelectionMenu::reticleSize, textWidth = 300, textHeight = 92, textGap = 20,
                textScale = 0.7f, shadeMargin = 2 * Look::gap, valueSize = 45;
constexpr float arrowValueSize = 30, arrowGap = 100, lengthOfOne = 50, textAboveLine = 20;

std::string Label(const TranslationText& caption, const Units::Parts& value) {
    return RichText::ComposeLabel(caption.ToString(), value.number, value.unit, valueSize, true);
}
std::string DistanceLabel(double distance) { return Label(Loc::Distance(), Units::GetDistanceParts(distance)); }

// Whichever way he lies
Rect SeenAt(const Astronaut_EVA& one) {
    constexpr double tall = 1.9;  // metres, with helmet
    const Transform& figure = one.rb->transform();
    const Camera& camera = *GameManager::main->worldCamera().cam;
    const Double3 feet = camera.WorldToScreen(figure.position()),
                  head = camera.WorldToScreen(figure.position() + figure.up() * tall);
    // A square around the middle of the body, with the projected length from feet to head as its
    // side, covers him standing, lying or upside down without asking for his rotation.
    const Double3 middle = (feet + head) * 0.5;
    const float size = float(std::hypot(head.x - feet.x, head.y - feet.y));
    return {float(middle.x) - size / 2, float(middle.y) - size / 2, size, size};
}

// Behind texts: clouds and hulls are as white as they are.
RectTransform& AddShade(RectTransform& parent) {
    return Make::Image(parent, Sprite::Box(Look::tileRadius), Look::glass).rect();
}

TextElement& AddText(RectTransform& parent, Vector2 edge) {
    TextElement& text = Make::Figures(parent, "");
    text.rect().Pin(edge, {0, 0}, {textWidth, textHeight});
    return text;
}
}

TargetReticle& TargetReticle::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Target Reticle";
    TargetReticle& made = area.object().Add<TargetReticle>();
    made.holder = area;
    made.screenReticle = Make::Icon(area, "reticle", reticleSize).rect();
    RectTransform& texts = Make::Area(area);
    texts.Pin(Corner::centre, {0, 0}, {textWidth, textHeight * 2 + textGap});
    texts.transform().SetLocalScale(Double3::one * textScale);
    made.infoTextHolder = texts;
    made.infoShade = AddShade(texts);
    made.distanceText = AddText(texts, Corner::top);
    made.forwardVelocityText = AddText(texts, Corner::bottom);
    made.velocity_X = AddArrow(area);
    made.velocity_Y = AddArrow(area);
    // Comes last because it reaches into both arrows, which have to exist by then.
    made.ToggleShow(false);
    return made;
}

// The holder is the arrow's outer end and points along it; the line lies behind it.
TargetReticle::Arrow TargetReticle::AddArrow(RectTransform& area) {
    RectTransform& end = Make::Area(area);
    end.Pin(Corner::centre, {0, 0}, {0, 0});
    RectTransform& line = Make::Image(end, Sprite::Box(2), Look::amber).rect();
    // Pinned by its right end with no width yet: Arrow::Draw sets the width, and the line then
    // grows backwards from the tip towards the reticle.
    line.Pin(Corner::right, {0, 0}, {0, 5});
    RectTransform& tip = Make::Image(end, Sprite::Icon("mark-vessel"), Look::amber).rect();
    tip.Pin(Corner::centre, {0, 0}, {34, 34});
    tip.transform().SetLocalRotation(FromEuler({0, 0, -90}));
    RectTransform& label = AddShade(line);
    label.Pin(Corner::centre, {0, 0}, {0, 0});
    TextElement& text = Make::Figures(label, "");
    text.align = TextElement::Align::Centre;
    return {end, line, label, text};
}

void TargetReticle::ToggleShow(bool on) {
    object().SetActive(on);
    if (on) return;
    // Only the docking variant updates the arrows. Left active, they would come back with old
    // values when the reticle is next shown through another Draw method.
    for (const Arrow& arrow : {velocity_X, velocity_Y}) arrow.holder->object().SetActive(false);
}

void TargetReticle::DrawDistance(const Double3& place, double distance) {
    PlaceReticle(place);
    ShowTexts(DistanceLabel(distance), "");
}

void TargetReticle::DrawPlanetTarget(const Double3& place, double distance, const std::string& planet) {
    PlaceReticle(place);
    ShowTexts(Label(Loc::Planet(), {planet, ""}), DistanceLabel(distance));
}

void TargetReticle::DrawDistanceAndRelativeVelocity(const Double3& place, double distance, double speed) {
    PlaceReticle(place);
    ShowTexts(DistanceLabel(distance), Label(Loc::Relative_Velocity(), Units::GetSpeedParts(speed)));
}

void TargetReticle::DrawDistanceAndDockingVelocity(const Double3& place, double distance, const Double3& velocity) {
    // The drift goes along so that the texts keep off the sides where the arrows below will stand.
    const Vector2 origin = PlaceReticle(place, Vector2(float(velocity.x), float(velocity.y)));
    // z is positive while the distance grows, but the caption speaks of forward speed: closing in
    // with z = -0.5 shows 0.5 m/s.
    ShowTexts(DistanceLabel(distance), Label(Loc::Forward_Velocity(), Units::GetSpeedParts(-velocity.z)));
    // Draw takes a speed without sign, so the sign goes into the direction. A drift of x = -2
    // becomes speed 2 pointing left.
    velocity_X.Draw(std::abs(velocity.x), origin, {velocity.x < 0 ? -1 : 1, 0});
    velocity_Y.Draw(std::abs(velocity.y), origin, {0, velocity.y < 0 ? -1 : 1});
}

Vector2 TargetReticle::OnScreen(const Double3& place) const {
    const Double3 pixel = GameManager::main->worldCamera().cam->WorldToScreen(place);
    return holder->ToLocal({float(pixel.x), float(pixel.y)});
}

Vector2 TargetReticle::PlaceReticle(const Double3& place, Vector2 drift) {
    const Vector2 at = OnScreen(place);
    screenReticle->SetLocalPosition(at);
    PlaceTexts(at, drift);
    return at;
}

// On the left, unless an arrow points there, a panel or the target's body lies there, the own ship comes from there, or
// the screen ends; where no side is free, at the nearest place that is
void TargetReticle::PlaceTexts(Vector2 reticle, Vector2 drift) {
    using Align = TextElement::Align;
    // Just below the 0.06 at which an arrow appears: before one can show on the left, the right
    // side has already become the first choice. Without drift the texts prefer the left.
    const bool onLeft = drift.x > -0.05f;
    const float side = onLeft ? -1 : 1;
    const struct {
        Vector2 offset;
        Align align;
    } places[] = {{{infoTextOffset.x * side, 0}, onLeft ? Align::Right : Align::Left},
                  {{infoTextOffset.x * -side, 0}, onLeft ? Align::Left : Align::Right},
                  {{0, -infoTextOffset.y}, Align::Centre},
                  {{0, infoTextOffset.y}, Align::Centre}};
    std::vector<Rect> panels = FreePlace::Panels(FlightUI::main->object());
    if (const auto* person = dynamic_cast<const Astronaut_EVA*>(PlayerController::ActivePlayer()))
        panels.push_back(SeenAt(*person));  // beside his ship, he floats right below its mark
    const Rect screen = holder->WorldRect();
    // Really moves and aligns the texts, since their world rectangle can only be read once they
    // stand there. The place tried last therefore remains when the method returns, and ShowTexts
    // relies on the alignment set here.
    const auto put = [&](const auto& place) {
        infoTextHolder->SetLocalPosition(reticle + place.offset);
        for (const auto& text : {distanceText, forwardVelocityText}) text->align = place.align;
        return infoTextHolder->WorldRect();
    };
    // The offsets lie along one axis, so the product is the drift towards that side. A drift away
    // from it is negative and counts as no arrow.
    const auto hasArrow = [&](Vector2 offset) { return GetArrowLength(glm::dot(glm::normalize(offset), drift)) > 0; };
    const Vector2 body = OnScreen(targetMiddle) - reticle;
    // Rules out a side if the target's middle lies within about 45 degrees of its axis (0.7 is
    // roughly the cosine), and by the absolute value the opposite side too, from where the own
    // ship comes. With the body at (200, 0) left and right drop out, while below and above stay.
    // If the body is less than half a reticle away, no side is ruled out.
    const auto isOnShip = [&](Vector2 offset) {
        return std::abs(glm::dot(glm::normalize(offset), body)) > std::max(reticleSize / 2, 0.7f * glm::length(body));
    };
    for (const auto& place : places) {
        const Rect texts = put(place);
        if (hasArrow(place.offset) || isOnShip(place.offset)) continue;
        if (screen.Encloses(texts) && FreePlace::IsFree(texts, panels)) return;
    }
    if (!screen.Contains(screenReticle->WorldRect().centre())) return;  // nor are they
    // Starts from the place below the mark and looks for the nearest free one. Both rectangles are
    // in world coordinates, so their difference is added to the world position, not to the local
    // one.
    const Rect beside = put(places[2]), free = FreePlace::Near(beside, panels, screen, 0);
    infoTextHolder->transform().SetPosition(infoTextHolder->transform().position() +
                                            Double3(free.x - beside.x, free.y - beside.y, 0));
}

void TargetReticle::ShowTexts(const std::string& first, const std::string& second) {
    distanceText->text = first;
    forwardVelocityText->text = second;
    // A single text stands in the middle of the holder; with a second one it moves to the top to
    // make room below.
    distanceText->rect().Pin(second.empty() ? Corner::centre : Corner::top, {0, 0}, {textWidth, textHeight});
    const Vector2 edge = distanceText->align == TextElement::Align::Left    ? Corner::left
                         : distanceText->align == TextElement::Align::Right ? Corner::right
                                                                            : Corner::centre;
    // The shade follows the wider of the two texts, not the full textWidth, and lies at the edge
    // to which they are aligned.
    const float width = std::max(distanceText->PreferredWidth(), forwardVelocityText->PreferredWidth()),
                height = second.empty() ? textHeight : 2 * textHeight + textGap;
    infoShade->Pin(edge, {-shadeMargin, 0}, {width + 2 * shadeMargin, height + 2 * Look::gap});
}

// Grows by one step with every doubling of the speed.
double TargetReticle::GetArrowLength(double speed) {
    if (speed < 0.06) return 0;
    return lengthOfOne * (speed < 1 ? speed + 1 : std::log2(speed) + 2);
}

void TargetReticle::Arrow::Draw(double speed, Vector2 origin, Vector2 direction) const {
    const float length = float(GetArrowLength(speed));
    holder->object().SetActive(length > 0);
    if (length == 0) return;
    line->SetWidth(length);
    // The holder is the outer end, so the line of this length begins arrowGap from the reticle. At
    // 1 m/s it runs from 100 to 200 units.
    holder->SetLocalPosition(origin + direction * (length + arrowGap));
    const double angle = std::atan2(direction.y, direction.x) / degrees;
    holder->transform().SetLocalRotation(AngleAxis(angle, Double3::forward));

    const Units::Parts value = Units::GetSpeedParts(speed);
    text->text = RichText::ComposeValue(value.number, value.unit, arrowValueSize);
    const Vector2 size(text->PreferredWidth() + 2 * Look::gap, arrowValueSize + Look::gap);
    label->SetSize(size);
    label->transform().SetLocalRotation(AngleAxis(-angle, Double3::forward));  // upright, clear of the line
    // How far the upright label reaches across the line: its height on a horizontal arrow, its
    // width on a vertical one. Half of it plus textAboveLine keeps the same gap in both cases.
    const float across = std::abs(direction.x) * size.y + std::abs(direction.y) * size.x;
    label->SetLocalPosition({-length / 2, textAboveLine + across / 2});
}
