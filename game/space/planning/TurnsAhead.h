// How many whole turns of an orbit pass before a time on it.
#pragma once

#include <string>

class Orbit;

int TurnsAhead(const Orbit& orbit, double time);
std::string TellTurnsAhead(const Orbit& orbit, double time);  // "In 2 orbits"; empty in the first one
