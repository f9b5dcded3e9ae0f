// Where a way comes nearest to the target: a dotted line from there to where the target will be at that time.
#pragma once

class ISelectable;
class Orbit;

class ClosestApproachDrawer {
public:
    static const Orbit* TryGetOrbit(ISelectable* one);  // that it follows now; none for what follows none

    static void DrawClosestApproach(const Orbit& way, const Orbit& target, double start);
};
