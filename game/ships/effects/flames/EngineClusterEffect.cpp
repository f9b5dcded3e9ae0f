/*
 * Shares a throttle among several flames and, from three on, places one more in their middle. The
 * flames are told how many they are, then grouped by direction, and the span of a group sets place
 * and size of the common flame.
 */
#include "game/ships/effects/flames/EngineClusterEffect.h"

#include <cmath>
#include <map>

COMPONENT(EngineClusterEffect)

namespace {
constexpr std::size_t fewest = 3;

// To hundredths, so that engines that differ by a hair share a group: 0.7071 and 0.7068 both
// become 0.71.
double Rounded(double value) { return std::nearbyint(value * 100) / 100; }
}

void EngineClusterEffect::Set(float throttle, float vacuum) {
    const std::size_t count = flames.size();
    for (const Ref<FlameModule>& flame : flames)
        flame->Set_JustFlame(throttle, vacuum, count < fewest ? 1 : int(count), 0);
    if (count < fewest) return;

    // Those that blow the same way belong together; of several groups, the last one has the flame.
    std::map<std::array<double, 3>, std::vector<const Transform*>> groups;
    for (const Ref<FlameModule>& flame : flames) {
        const Double3 up = flame->transform().up();
        groups[{Rounded(up.x), Rounded(up.y), Rounded(up.z)}].push_back(&flame->transform());
    }
    // The map is sorted by x, then y, then z, so which group comes last does not depend on the
    // order of the flames.
    for (const auto& [way, group] : groups) {
        const Double3 up(way[0], way[1], way[2]);
        double radius = 0;
        Double3 centre;
        for (const Transform* a : group)
            for (const Transform* b : group) {
                // Measured across the flow: engines set further forward or back do not widen the
                // flame.
                const double apart = Double3::ProjectOnPlane(a->position() - b->position(), up).magnitude();
                if (apart <= radius) continue;
                // Two flames of scale 1 that stand 4 apart give 4 + 0.5 + 0.5 = 5.
                radius = apart + a->scale().x / 2 + b->scale().x / 2;
                centre = (a->position() + b->position()) * 0.5;
            }
        Transform& place = clusterEffect->transform();
        place.SetPose(centre, FromTo(Double3::up, up));
        place.SetLocalScale(Double3::one * radius);
        clusterEffect->Set_JustFlame(throttle, vacuum, int(group.size()), float(radius));
    }
}
