// What an astronaut outside is doing, as the file of his world keeps it.
#pragma once

#include <optional>

#include "game/ships/astronauts/figure/RagdollData.h"

enum class RagdollState { None, Ragdoll, Pickup };  // on his feet or flying; limp; getting up

struct EVA_State {
    bool jetpackMode = false;
    float airtime = 0;  // seconds since he last stood on something
    RagdollState ragdollState = RagdollState::None;
    float ragdollTime = 0;                   // seconds
    std::optional<RagdollData> ragdollData;  // as he lay or fell in the last physics step
    FIELDS(EVA_State, jetpackMode, airtime, ragdollState, ragdollTime, ragdollData)
};
