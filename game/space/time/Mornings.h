// When the sun next stands in the east, high enough to see by. World times, seconds.
#pragma once

#include <optional>

class Planet;
struct Location;

namespace Mornings {
double NextAtSpaceCentre(const Planet& home, double now);
// Where the sun stays low all day, it is as bright as it gets there. None where it doesn't climb at all.
std::optional<double> NextAt(const Location& ground, double now);
}
