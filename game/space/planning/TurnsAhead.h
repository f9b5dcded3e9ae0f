// "In 2 orbits": how many whole turns pass before a time on an orbit. Empty in the first one.
#pragma once

#include <string>

class Orbit;

std::string TellTurnsAhead(const Orbit& orbit, double time);
