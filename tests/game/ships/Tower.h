// A large rocket for benches.
#pragma once

#include "tests/game/ships/TestWorld.h"

// A hundred parts and more: one engine below a tower of tanks, with fins all around.
inline BuildSave Tower(int parts) {
    BuildSave save;
    save.parts.resize(parts);
    save.nodes.resize(parts);
    save.parts[0].n = "Capsule";
    for (int i = 1; i < parts; ++i) {
        const int level = i / 5;
        save.parts[i].n = i % 5 ? "Fin" : "Short_Tank";
        const double turn = i % 5 * 90;
        save.parts[i].p = i % 5
                              ? Vector3(1.25 * std::cos(turn * degrees), -1.25 * level, 1.25 * std::sin(turn * degrees))
                              : Vector3(0, -1.25 * level, 0);
        save.parts[i].r = {0, i % 5 ? std::fmod(720 - turn, 360) : 0, 0};
        save.nodes[i] = BuildNodeSave{i % 5 ? level * 5 : (level - 1) * 5, i % 5 ? "" : "N:1", "N:0"};
    }
    return save;
}
