// Finds what is wrong with a solar system before anybody flies in it.
#pragma once

#include <vector>

struct PlanetData;

// Throws with the name of the body and the field of the first fault.
void CheckPlanets(const std::vector<PlanetData>& bodies);
