// All effects that parts can carry.
#pragma once

#include "game/effects/PartParticleEffect.h"
#include "game/effects/VfxParticleSystem.h"
