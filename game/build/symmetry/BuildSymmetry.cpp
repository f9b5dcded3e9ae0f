/*
 * Gives an empty list of copies for whatever part is asked.
 */
#include "game/build/symmetry/BuildSymmetry.h"

COMPONENT(BuildSymmetry)

std::vector<Part*> BuildSymmetry::GetSymmetricalParts(const Part&) const { return {}; }
