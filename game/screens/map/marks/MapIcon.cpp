/*
 * Gives a player a mark on the map's canvas. Of finds it or adds it, and Show then places, colours
 * and turns an image that is made when it is first seen. Show also stores what alpha() returns,
 * and Radius measures the image at the size Show gave it last, so Show has to run before either is
 * asked.
 */
#include "game/screens/map/marks/MapIcon.h"

#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/RigidBody.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/players/Player.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/ui/Make.h"

COMPONENT(MapIcon)

namespace {
constexpr double tiny = 0.01;   // at distance 1
constexpr double filled = 0.6;  // of an icon's width, by the mark on it
}

MapIcon& MapIcon::Of(Player& player) {
    MapIcon* icon = player.object().Get<MapIcon>();
    return icon ? *icon : player.object().Add<MapIcon>();
}

Player& MapIcon::player() const { return *object().Get<Player>(); }

Double3 MapIcon::position() const { return MapSpace::ToMapPosition(MapSpace::PlaceOf(player())); }

// Along the axes of the solar system. What is on rails keeps its turn there, and not in its body.
Double3 MapIcon::NoseDirection() const {
    const Player& of = player();
    const SceneObject* control = of.GetControlTransform();
    const RigidBody* body = of.Rigidbody();
    if (!control) return Double3::up;
    Double3 nose = control->transform.up();
    if (body && of.physics) {
        // Read from right to left: the body's turn is taken out, which leaves the nose as it lies
        // in the body, then the turn kept by physics is put on.
        nose = Inverse(body->transform().rotation()) * nose;
        nose = FromEuler(of.physics->GetRotationForSave()) * nose;
    }
    const WorldLocation& place = *of.location;
    return place.planet->ToTargetRelative_Pos(place.surfaceRelative, false, nose, place.Value().time);
}

const char* MapIcon::MarkOf(const Player& player) {
    constexpr const char* marks[] = {"mark-vessel", "mark-astronaut", "mark-flag", "mark-debris"};
    // The kind is the index, so the names must stay in the order of its values, and a new kind
    // needs a name here.
    return marks[int(player.Kind())];
}

ImageElement& MapIcon::Image() {
    if (!image) {
        image = Make::Image(*MapTextDrawer::main->object().Get<RectTransform>(), Sprite::Icon(MarkOf(player())),
                            Look::paper);
        image->rect().SetAnchors({0, 0}, {0, 0});
    }
    return *image;
}

// Where he is, if that looks smaller than his mark: it can't hide him then.
const Planet* MapIcon::TinyPlanet() const {
    const Planet* planet = player().location->planet;
    const double distance = Double3::Distance(position(), MapFocusManager::GetMapCamera().transform().position());
    // A planet with a radius of 2 on the map is tiny from beyond a distance of 200. Nearer than
    // that, null is returned and it can hide the mark.
    return planet->radius * MapSpace::scale < tiny * distance ? planet : nullptr;
}

void MapIcon::Show(const Colour& colour, float size) {
    const auto pixel = MapSpace::ToScreen(position());
    const bool isSeen = colour.a > 0 && pixel && MapEnvironment::CheckNotBlockedByPlanet(position(), TinyPlanet());
    shown = isSeen ? colour.a : 0;
    // One that was never seen gets no image just to hide it.
    if (!isSeen && !image) return;
    Image().object().SetActive(isSeen);
    if (!isSeen) return;
    const std::string mark = MarkOf(player());
    // Set in every frame, because a player's kind can change while his image stays.
    image->sprite = Sprite::Icon(mark);
    image->colour = colour;
    image->rect().SetSizeDelta(Vector2(size));
    image->rect().SetAnchoredPosition(*pixel / image->object().GetAbove<Canvas>(true)->scale());
    const Double3 nose = MapFocusManager::GetMapCamera().transform().DirectionToLocal(NoseDirection());
    // Measured from straight up, and negative because a positive turn goes counterclockwise: a
    // nose that points right gives -90. Marks other than a vessel's stay upright.
    const double turn = mark == "mark-vessel" ? -std::atan2(nose.x, nose.y) / degrees : 0;
    image->transform().SetLocalRotation(FromEuler({0, 0, turn}));
}

double MapIcon::Radius() const {
    if (!image) return 0;
    const Camera& camera = MapFocusManager::GetMapCamera();
    const double part =
        filled * image->rect().width() * image->object().GetAbove<Canvas>(true)->scale() / camera.pixelSize().y;
    const double depth = Double3::Dot(position() - camera.transform().position(), camera.transform().forward());
    // At this depth the screen is 2 * depth / projection[1][1] high, and half of the mark's share
    // is the radius, so the twos cancel. 50 units at scale 2 on 1000 pixels are a share of 0.06;
    // at depth 100 with a projection of 2 that makes 3.
    return part * depth / camera.projection()[1][1];
}

void MapIcon::OnDestroyed() {
    // The image hangs below the text drawer's object, not the player's, so it wouldn't go with
    // him.
    if (image) image->object().Destroy();
}
