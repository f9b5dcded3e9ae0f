/*
 * Lets ships fall straight down, all parts of one by the same distance. The lowest point of all
 * ships is taken as the ground, and a ship falls to it or onto the box of one below. They go from
 * the lowest up, because each drop builds on the finished drops of those before.
 */
#include "game/ships/rockets/LowerToGround.h"

#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/StandingBox.h"

namespace {
struct Ship {
    const std::vector<Part*>* parts;
    Bounds box;
    double drop = 0;  // metres
};

// Stretches its own copy endlessly up and down, so only the ground plan decides.
bool IsInWay(Bounds below, const Bounds& above) {
    below.lowest.y = -Bounds::far;
    below.highest.y = Bounds::far;
    return below.Meets(above);
}
}

void LowerToGround(const std::vector<std::vector<Part*>>& ships) {
    std::vector<Ship> upwards;
    for (const std::vector<Part*>& parts : ships)
        if (const Bounds box = StandingBox(parts); !box.IsEmpty()) upwards.push_back({&parts, box});
    std::ranges::sort(upwards, {}, [](const Ship& ship) { return ship.box.lowest.y; });
    for (auto ship = upwards.begin(); ship != upwards.end(); ++ship) {
        // The most it can fall. With no ships the loop never gets here, so front() is there.
        ship->drop = ship->box.lowest.y - upwards.front().box.lowest.y;
        for (auto below = upwards.begin(); below != ship; ++below) {
            if (!IsInWay(below->box, ship->box)) continue;
            const double gap = std::max(0.0, ship->box.lowest.y - below->box.highest.y);
            // Boxes keep their old heights, so the fall of the one below is added. Over a box that
            // spans 15 to 20 and drops 5, a ship at 26 may fall 5 + 6 = 11. Overlapping boxes
            // count as a gap of 0.
            ship->drop = std::min(ship->drop, below->drop + gap);
        }
        for (Part* part : *ship->parts)
            part->transform().SetPosition(part->transform().position() - Double3::up * ship->drop);
    }
}
