// The look inside: hulls are cut open on the viewer's side. First form: only the switch.
#pragma once

#include "game/core/Obs.h"

struct InteriorView {
    static inline Bool_Local interiorView;
};
