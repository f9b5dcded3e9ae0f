// What hung in the air of the building bay comes down before the launch: to the ground, or onto what lies below it.
#pragma once

#include <vector>

class Part;

void LowerToGround(const std::vector<std::vector<Part*>>& ships);
