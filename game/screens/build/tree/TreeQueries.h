// What other subjects ask about parts that lie in the bay: who hangs on whom, and who is a copy of whom.
#pragma once

#include "game/ships/parts/PartConnections.h"

const PartConnections::BuildTree& TreeOfBay();
