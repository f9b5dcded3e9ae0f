// All effects that parts can carry.
#pragma once

#include "game/ships/effects/PartParticleEffect.h"
#include "game/ships/effects/VfxParticleSystem.h"
