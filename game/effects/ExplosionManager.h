// Explosions keep their places on the planet while the scene's origin moves. First form: there are none to move;
// parts show their own end through the particle effects.
#pragma once

struct ExplosionManager {
    static void UpdateEffectPositions() {}
    static void DestroyAllEffects() {}
};
