// The clips that an astronaut moves by, by their names in content/astronauts/clips.json.
#pragma once

#include "engine/animation/BoneClip.h"

struct AstronautAnimationReferences {
    using Clip = std::shared_ptr<const BoneClip>;
    std::vector<bool> jetpackAvatarMask;  // by bone: moved by the jetpack's clip
    Clip jetPackControls, idleGround, idleGround2, idleSpace, gravityWalk, spaceWalk, fallingSoft, fallingHard, landing,
        jump, swimIdle, swimForward, getUpFront, getUpBack, plantFlag;

    static const AstronautAnimationReferences& Get();
};
