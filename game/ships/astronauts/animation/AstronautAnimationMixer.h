// Blends the clips of an astronaut: standing, walking, falling and swimming on one layer, single clips in between,
// the jetpack's controls over it all. Tasks fade from one to the next; whoever starts them runs them.
#pragma once

#include <functional>

#include "engine/animation/AnimationNode.h"
#include "engine/tasks/Task.h"
#include "game/ships/astronauts/animation/AstronautAnimationReferences.h"

class Animator;

struct MixerUtility {
    // What fades out begins anew when it comes back.
    static void SetInputWeight(MixerNode& mixer, std::size_t index, float weight);
    static void SetInputWeights(MixerNode& mixer, std::initializer_list<float> weights);
};

class AstronautAnimationMixer {
public:
    enum Layer { IdleWalk, Adhoc, Falling, Swimming };
    AstronautAnimationMixer(Animator& animator, const AstronautAnimationReferences& references);

    // At once; weights from 0 to 1
    void SetSpeed(float speed);
    void SetWalkBlend(float weight);
    void SetFallingBlend(float weight);
    void SetGravityWalk(float weight, float speed);
    void SetJetpackWeight(float weight);

    // Over so many seconds
    Task<> BlendToIdleWalk(float duration) { return BlendTo(IdleWalk, duration); }
    Task<> BlendToFalling() { return BlendTo(Falling, 1); }
    Task<> BlendToSwimming() { return BlendTo(Swimming, 0.2f); }
    Task<> BlendIdleVariant(int index) { return BlendInput(idleMixer, std::size_t(index), 0.5f); }
    // Ends where the clip begins to fade out, or when he stands again.
    Task<> PlayClip(std::shared_ptr<const BoneClip> clip, float blendIn = 0.2f, float blendOut = 0.2f,
                    bool blendOutToIdle = true, float speed = 1);

private:
    using Mixer = std::shared_ptr<MixerNode>;
    Task<> BlendTo(Layer layer, float duration, std::function<void(float)> onProgress = nullptr);
    static Task<> BlendInput(Mixer mixer, std::size_t active, float duration,
                             std::function<void(float)> onProgress = nullptr);

    Mixer rootMixer, mainMixer, idleWalkMixer, idleMixer, walkMixer, fallingMixer, swimMixer, adhocMixer, jetpackMixer;
    std::size_t adhocPort = 0;  // of the newest single clip
};
