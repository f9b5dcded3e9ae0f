// Looks for the right burn by halving a range of them: of speeds along the flight,
// or of directions in which to leave a planet. The caller says which half to go on with.
#pragma once

#include <functional>

#include "game/space/orbits/Orbit.h"

// A way out of a planet's care, and the orbit around its parent that follows.
struct EscapePath {
    Orbit escape, beyond;
};

template <class Way> struct BurnTests {
    std::function<bool(const Way&)> isTooWeak;  // go on with stronger ones
    std::function<bool(const Way&)> fits;       // asked of the last one
};

// Burns along the flight, from a crawl up to `topSpeed`
struct BurnRange {
    Location start;
    double topSpeed;
    Location After(double share) const;
};

// The change of speed at `start` that leads there
double BurnOf(const Orbit& way, const Location& start);

// Ways that stay around the planet
std::optional<Orbit> SearchOrbit(const BurnRange& burns, const BurnTests<Orbit>& tests);
// Ways that leave the planet, but not its parent
std::optional<EscapePath> SearchEscape(const BurnRange& burns, const BurnTests<EscapePath>& tests);
// Escapes that touch `orbit`, wherever that suits best, and end up flying towards `exitAngle` on it.
std::optional<EscapePath> SearchEscapeFrom(const Orbit& orbit, double time, double exitAngle,
                                           const BurnTests<EscapePath>& tests);
