// Named layers: cameras, lights and rays choose what they see by them.
#pragma once

#include <string_view>

namespace Layer {
enum : int { Default, TerrainCollider, UI, PartIcon, Interior, ColliderMesh, Scaled, Map, IgnoreRays };

int Find(std::string_view name);  // -1 when there is none
int Mask(std::string_view name);  // 0 when there is none
constexpr int Mask(int layer) { return 1 << layer; }
constexpr int all = ~0;
constexpr int forRays = ~(1 << IgnoreRays);
}
