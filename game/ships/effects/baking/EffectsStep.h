// Refuses effects with unknown names, wrong numbers or particles that outlive them.
#pragma once

#include "engine/baking/Baker.h"

void BakeEffects(BakeJob& job);
