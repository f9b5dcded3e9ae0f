// Where a way leads into the ground, or into the sea over it: nobody follows it further.
#pragma once

#include <optional>
#include <span>

class Orbit;
class Trajectory;

std::optional<double> FindImpact(const Orbit& orbit, double after);
std::span<const Orbit> OrbitsToGround(const Trajectory& way, double from);  // none after the one that ends in it
