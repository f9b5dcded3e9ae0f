// A build of a few parts, each of them hung on an earlier one.
//
//   HandBuilt ship("Medium_Tank");
//   ship.Add("Separator", {0, 2.5f, 0}, {0, "N:0", "N:1"});
//   world.Launch(ship);
#pragma once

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
