/*
 * Collects the fires that burn in a scene and turns them into a few point lights. Shine keeps one
 * record per owner. Late in each frame Together melts near fires into shared lamps, and
 * OnLateFrame copies those onto real lights. The component lives on a root object of the scene,
 * which the first call of Shine makes.
 */
#include "game/ships/effects/flames/FireLamps.h"

#include <algorithm>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/scene/Scene.h"

COMPONENT(FireLamps)

namespace {
constexpr double together = 0.2;  // of its range: fires that are nearer burn as one
constexpr double byDay = 0.45;    // what is left of them for eyes that are used to sunlight
constexpr float blinding = 13;    // strength: more would bleach the pad and all on it

double Seen() {
    static const PropertyName night("_Night");  // as the lamps of the launch site see it
    return Graphics::globals.Number(night) > 0.5f ? 1 : byDay;
}

float Power(const Vector3& light) { return light.x + light.y + light.z; }
}

FireLamps& FireLamps::Of(const Component& fire) {
    Scene& scene = fire.object().scene();
    SceneObject* home = scene.FindRoot("Fire Lamps");
    return home ? *home->Get<FireLamps>() : scene.Add("Fire Lamps").Add<FireLamps>();
}

void FireLamps::Shine(const Component& owner, const Double3& place, const Vector3& colour, double strength,
                      double range) {
    std::vector<Fire>& fires = Of(owner).fires;
    const auto found = std::ranges::find_if(fires, [&](const Fire& fire) { return fire.owner == &owner; });
    // An owner without a record that shines with nothing needs none. A known one is overwritten
    // with zero light, and Together drops it.
    if (found == fires.end() && strength <= 0) return;
    Fire& fire = found == fires.end() ? fires.emplace_back() : *found;
    // The offset is kept along the owner's axes, so the lamp moves and turns with the owner
    // between two calls.
    fire = {owner, owner.transform().DirectionToLocal(place - owner.transform().position()), colour * float(strength),
            range};
}

std::vector<FireLamps::Lamp> FireLamps::Together() {
    // Fires without power must go first: the weighted mean below would divide by zero for them.
    std::erase_if(fires, [](const Fire& fire) { return !fire.owner || Power(fire.light) <= 0; });
    std::vector<Lamp> found;
    for (const Fire& fire : fires) {
        if (!fire.owner->IsRunning()) continue;
        const Transform& at = fire.owner->transform();
        const Double3 place = at.position() + at.DirectionToWorld(fire.offset);
        const auto near = std::ranges::find_if(found, [&](const Lamp& lamp) {
            // Ranges of 100 and 60 melt together when the places are less than 20 apart.
            return (lamp.place - place).IsShorterThan(together * std::max(lamp.range, fire.range));
        });
        Lamp& lamp = near == found.end() ? found.emplace_back() : *near;
        const double weight = Power(fire.light);
        // Mean place by power: weight 1 at 0 m and weight 3 at 4 m give 3 m. A new lamp has weight
        // 0 and takes the fire's own place.
        lamp.place = (lamp.place * lamp.weight + place * weight) / (lamp.weight + weight);
        lamp.weight += weight;
        // Light falls with the square of the way in ranges: who shines further needs less of it.
        const double range = std::max(lamp.range, fire.range);
        // When ranges 100 and 200 meet, the lamp gets 200 and the light of the first counts a
        // quarter. A new lamp has range 0, so its empty light adds nothing.
        const auto part = [&](double own) { return float(own * own / (range * range)); };
        lamp.light = lamp.light * part(lamp.range) + fire.light * part(fire.range);
        lamp.range = range;
    }
    // Strongest first, so that the cut to the limit drops the weakest.
    std::ranges::sort(found, std::greater(), &Lamp::weight);
    if (found.size() > most) found.resize(most);
    return found;
}

void FireLamps::OnLateFrame() {
    const std::vector<Lamp> wanted = Together();
    const double seen = wanted.empty() ? 0 : Seen();
    while (lamps.size() < wanted.size())
        lamps.emplace_back(object().AddChild("Lamp").Add<Light>([](Light& light) {
            light.kind = LightKind::Point;
            light.castsShadows = false;
            light.layers = Light::nearby;
        }));
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        // Lamps beyond those wanted are switched off and kept for later frames.
        lamps[i]->SetEnabled(i < wanted.size());
        if (i >= wanted.size()) continue;
        const Lamp& lamp = wanted[i];
        // The floor keeps the division below from failing on black light.
        const float brightest = std::max({lamp.light.x, lamp.light.y, lamp.light.z, 1e-6f});
        lamps[i]->transform().SetPosition(lamp.place);
        lamps[i]->colour = Colour::FromLinear(glm::vec4(lamp.light / brightest, 1));
        // The cap comes before the daylight factor: 20 becomes 13 at night and 5.85 by day.
        lamps[i]->strength = std::min(brightest, blinding) * seen;
        lamps[i]->range = lamp.range;
    }
}
