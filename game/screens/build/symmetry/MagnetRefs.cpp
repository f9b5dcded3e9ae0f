/*
 * Registers the component that lists a part's points by reference.
 */
#include "game/screens/build/symmetry/MagnetRefs.h"

COMPONENT(MagnetRefs)
