/*
 * Places lamps by the marks of a shape and switches them with the sun. AddTo hangs them below one
 * child of the yard, which starts inactive, and adds the component that keeps it. Each frame
 * OnFrame tests the sun's height, sets that child active or not and passes the same answer to
 * shaders as _Night.
 */
#include "game/space/environment/site/SiteLamps.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Shape.h"

DEFINE_FIELDS(SiteLamps, lamps)
COMPONENT(SiteLamps)

namespace {
const Double3 deckMiddle(0, 22, 0);   // 14 above it: what the masts aim at
constexpr double lampRange = 3;       // times the way to what it lights
constexpr double lampStrength = 2.4;  // leaves as much there as sunlight

Double3 Point(const Matrix4& place, const Double3& at) { return FromGlm(glm::dvec3(place * glm::dvec4(ToGlm(at), 1))); }

Light& AddLamp(SceneObject& lamps, LightKind kind, const Double3& at, const char* colour, double strength,
               double range) {
    SceneObject& lamp = lamps.AddChild("Lamp");
    lamp.transform.SetLocalPosition(at);
    return lamp.Add<Light>([&](Light& light) {
        light.kind = kind;
        light.layers = Light::nearby;
        light.colour = Colour::FromHex(colour);
        light.strength = strength;
        // The range is scaled here by hand: at the 0.85 of flight, 32 units become 27.2.
        light.range = range * lamps.transform.scale().x;
    });
}

void AddSpot(SceneObject& lamps, const Double3& head, const Double3& target) {
    // In the yard's own units, like head and target; AddLamp scales the range made from it.
    const double way = Double3::Distance(head, target);
    Light& spot = AddLamp(lamps, LightKind::Spot, head, "#FFE4C4", lampStrength, lampRange * way);
    spot.spotAngle = 2 * 34;
    spot.transform().SetLocalRotation(LookRotation(target - head));
}

bool IsDark(const Double3& up) {
    const Light* sun = nullptr;
    for (const Light* light : Light::All())
        if (light->kind == LightKind::Sun && (!sun || light->strength > sun->strength)) sun = light;
    // A sun's forward runs along its rays, so its product with up is minus the sine of its height:
    // -1 overhead, about -0.087 at 5 degrees. Anything greater is dark, and so is a scene without
    // a sun.
    return !sun || Double3::Dot(sun->transform().forward(), up) > -std::sin(SiteLamps::lowSun * degrees);
}

void ShowNight(bool on) { Graphics::globals.Set("_Night", on ? 1.0 : 0.0); }
}

void SiteLamps::AddTo(SceneObject& yard, const Shape& shape) {
    SceneObject& lamps = yard.AddChild("Lamps");
    Matrix4 pad(1);
    for (const ShapeMark& mark : shape.marks) {
        if (mark.kit == "pad") {
            // Masts aim at the pad read last, so in the shape's marks each pad must come before
            // its masts.
            pad = mark.place;
            AddLamp(lamps, LightKind::Point, Point(pad, {0, 5, 0}), "#FFA54A", 30, 32);
            AddLamp(lamps, LightKind::Point, Point(pad, {13, 30, 11}), "#FFD29A", 12, 28);
        }
        if (mark.kit == "mast") AddSpot(lamps, Point(mark.place, {1, 30, 0}), Point(pad, deckMiddle));
    }
    lamps.SetActive(false);
    yard.Add<SiteLamps>([&](SiteLamps& keeper) { keeper.lamps = lamps; });
}

void SiteLamps::OnFrame() {
    const bool dark = IsDark(transform().up());
    if (lamps) lamps->SetActive(dark);
    ShowNight(dark);
}

// _Night is global and would stay on in the next scene.
void SiteLamps::OnDisabled() { ShowNight(false); }
