// A build of a few parts, each of them hung on an earlier one.
//
//   HandBuilt ship("Medium_Tank");
//   ship.Add("Separator", {0, 2.5f, 0}, {0, "N:0", "N:1"});
//   world.Launch(ship);
#pragma once

#include <cmath>

#include "engine/math/Rotation.h"
#include "game/ships/blueprint/BuildSave.h"

struct HandBuilt : BuildSave {
    explicit HandBuilt(const std::string& first, const Vector3& place = Vector3(0)) {
        PartSave& part = parts.emplace_back();
        part.n = first, part.p = place;
        nodes.emplace_back();
    }
    PartSave& Add(const std::string& name, const Vector3& place, const BuildNodeSave& on = {0, "", "N:0"},
                  const Vector3& turn = Vector3(0)) {
        PartSave& part = parts.emplace_back();
        part.n = name, part.p = place, part.r = turn;
        nodes.push_back(on);
        return part;
    }
};

// A tank on four legs, which are out
inline HandBuilt LanderOnLegs() {
    HandBuilt save("Short_Tank");
    save.parts[0].d.emplace()["resource_percent"] = "0.1";
    for (int i = 0; i < 4; ++i) {
        const Vector3 place(1.25 * std::cos(90 * i * degrees), 0.3, 1.25 * std::sin(90 * i * degrees));
        save.Add("Small_Leg", place, {0, "", "N:0"}, {0, -90.f * i, 0}).d = {
            {"animation_time", "1.5"}, {"animation_speed", "1"}, {"enabled", "1"}, {"piston_position", "1"}};
    }
    return save;
}
