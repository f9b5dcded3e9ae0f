// When does a path enter a moon's sphere of influence?
#pragma once

#include <optional>

class Orbit;
class Planet;

// The first moment between two times; none when the moon is not met. Both circle the same planet.
std::optional<double> FindMeeting(const Orbit& path, const Planet& moon, double from, double to);
