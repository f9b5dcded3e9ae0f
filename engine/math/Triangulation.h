// Joins scattered points to triangles that are as far from slivers as can be (after Delaunay).
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Double3.h"

// Three indices a triangle. With x to the right and y up they run clockwise. Left out: points marked as ignored,
// points that lie on one another, and all when they lie on a line.
std::vector<std::uint32_t> Triangulate(const std::vector<Vector2>& points, const std::vector<bool>& ignored = {});
