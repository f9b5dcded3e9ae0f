/*
 * Builds a tree of mixers and hands its root to the animator; from then on the figure is steered
 * by weights and speeds alone. Pairs of clips sit at the bottom, mainMixer chooses among the four
 * states above them, and the root lays the jetpack's masked clip on top. Setters change weights at
 * once, while tasks start from the weights they find and move them frame by frame. Two tasks on
 * mainMixer at the same time would write the same weights.
 */
#include "game/ships/astronauts/animation/AstronautAnimationMixer.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "game/tools/core/scene/CoroutineUtility.h"

namespace {
constexpr float unseen = 0.001f;

std::shared_ptr<MixerNode> Mix(std::initializer_list<std::shared_ptr<AnimationNode>> inputs,
                               MixerNode::Kind kind = MixerNode::Shares) {
    auto mixer = std::make_shared<MixerNode>(inputs.size(), kind);
    std::size_t index = 0;
    // The first input starts with the full weight and the others with none, so a fresh tree shows
    // idleGround.
    for (const auto& node : inputs) mixer->Connect(index, node, index == 0 ? 1 : 0), ++index;
    return mixer;
}

std::shared_ptr<AnimationNode> Play(const AstronautAnimationReferences::Clip& clip) {
    return std::make_shared<ClipNode>(clip);
}

// The pose that a clip had when another one took its place
class Still final : public AnimationNode {
public:
    explicit Still(BonePose pose) : pose(std::move(pose)) {}
    const BonePose& Pose() override { return pose; }

private:
    // Does nothing, so time can't change the kept pose.
    void Move(double, bool, std::vector<std::string>&) override {}
    BonePose pose;
};
}

void MixerUtility::SetInputWeight(MixerNode& mixer, std::size_t index, float weight) {
    MixerNode::Input& input = mixer.input(index);
    if (input.node) {
        // At 0.001 or less the node stops and goes back to its start; an empty input only takes
        // the weight.
        input.node->playing = weight > unseen;
        if (!input.node->playing) input.node->Rewind();
    }
    input.weight = weight;
}

void MixerUtility::SetInputWeights(MixerNode& mixer, std::initializer_list<float> weights) {
    std::size_t index = 0;
    for (const float weight : weights) SetInputWeight(mixer, index++, weight);
}

AstronautAnimationMixer::AstronautAnimationMixer(Animator& animator, const AstronautAnimationReferences& clips)
    : idleMixer(Mix({Play(clips.idleGround), Play(clips.idleGround2)})),
      walkMixer(Mix({Play(clips.gravityWalk), Play(clips.spaceWalk)})),
      fallingMixer(Mix({Play(clips.fallingSoft), Play(clips.fallingHard)})),
      swimMixer(Mix({Play(clips.swimIdle), Play(clips.swimForward)})),
      adhocMixer(Mix({nullptr, nullptr})),
      jetpackMixer(Mix({Play(clips.jetPackControls)})) {
    // These three are built in the body because members are initialized in the order of
    // declaration, and they are declared before the mixers they take as inputs.
    idleWalkMixer = Mix({idleMixer, walkMixer});
    // The order must match the enum Layer, whose values are used as indices here.
    mainMixer = Mix({idleWalkMixer, adhocMixer, fallingMixer, swimMixer});
    rootMixer = Mix({mainMixer, jetpackMixer}, MixerNode::Layers);
    rootMixer->input(1).mask = clips.jetpackAvatarMask;
    animator.source = rootMixer;
}

void AstronautAnimationMixer::SetSpeed(float speed) { rootMixer->speed = speed; }

void AstronautAnimationMixer::SetWalkBlend(float weight) {
    // Walking and swimming share one blend, so 0.3 gives 0.7 idle and 0.3 moving in both,
    // whichever is seen.
    MixerUtility::SetInputWeights(*idleWalkMixer, {1 - weight, weight});
    MixerUtility::SetInputWeights(*swimMixer, {1 - weight, weight});
}

void AstronautAnimationMixer::SetFallingBlend(float weight) {
    MixerUtility::SetInputWeights(*fallingMixer, {1 - weight, weight});
}

void AstronautAnimationMixer::SetGravityWalk(float weight, float speed) {
    // Weight 1 is all gravityWalk and 0 all spaceWalk; the speed applies to both.
    MixerUtility::SetInputWeights(*walkMixer, {weight, 1 - weight});
    walkMixer->speed = speed;
}

// Written directly, so unlike SetInputWeight a weight of 0 neither stops nor rewinds the jetpack's
// clip.
void AstronautAnimationMixer::SetJetpackWeight(float weight) { rootMixer->input(1).weight = weight; }

// Out of the water his arms stop crawling at once: half round the shoulder there is no short way to anywhere.
Task<> AstronautAnimationMixer::BlendTo(Layer layer, float duration, std::function<void(float)> onProgress) {
    swimMixer->speed = layer == Swimming ? 1 : 0;
    return BlendInput(mainMixer, layer, duration, std::move(onProgress));
}

Task<> AstronautAnimationMixer::BlendInput(Mixer mixer, std::size_t active, float duration,
                                           std::function<void(float)> onProgress) {
    std::vector<float> start;
    // Starting from the present weights lets a blend take over from an unfinished one without a
    // jump. An active input at 0.4 stands at 0.7 halfway, and weights that add up to 1 go on doing
    // so.
    for (std::size_t i = 0; i < mixer->inputCount(); ++i) start.push_back(mixer->input(i).weight);
    const std::function<void(float)> blend = [&](float progress) {
        for (std::size_t i = 0; i < start.size(); ++i) {
            const float target = i == active ? 1 : 0;
            MixerUtility::SetInputWeight(*mixer, i, start[i] + std::clamp(progress, 0.0f, 1.0f) * (target - start[i]));
        }
        if (onProgress) onProgress(progress);
    };
    // The lambda refers to locals of this coroutine, so the fade has to be awaited here while they
    // still exist.
    co_await CoroutineUtility::Lerp(duration, blend);
}

Task<> AstronautAnimationMixer::PlayClip(std::shared_ptr<const BoneClip> clip, float blendIn, float blendOut,
                                         bool blendOutToIdle, float speed) {
    if (!clip) {
        Log::Error("AnimationClip given is null");
        co_return;
    }
    const auto playing = std::make_shared<ClipNode>(clip);
    playing->speed = speed;
    // The two ports take turns: if the newest clip is on 0, `old` becomes 0 and the new clip goes
    // to 1.
    const std::size_t old = std::exchange(adhocPort, (adhocPort + 1) % 2), port = adhocPort;
    // A clip that is still seen moves on while this one fades in, or the figure would jump. Of two that are just
    // changing places, the pose between them stays.
    if (mainMixer->input(Adhoc).weight <= unseen) adhocMixer->input(old).node = nullptr;
    else if (adhocMixer->input(port).node && adhocMixer->input(port).weight > unseen)
        adhocMixer->input(old).node = std::make_shared<Still>(adhocMixer->Pose());
    // The old port now stands for all that was seen, be it a clip or the kept pose. That pose has
    // to be taken before Connect replaces the clip on the other port, as it contains both.
    adhocMixer->input(old).weight = 1;
    adhocMixer->Connect(port, playing, 0);

    const std::function<void(float)> takeOver = [this, port](float progress) {
        // The new port rises as the old one falls: with port 1 and progress 0.25 the weights are
        // 0.75 and 0.25.
        MixerUtility::SetInputWeights(*adhocMixer,
                                      {port == 0 ? progress : 1 - progress, port == 1 ? progress : 1 - progress});
    };
    co_await BlendTo(Adhoc, blendIn, takeOver);
    // Measured on the clip's own time, which already runs during the fade in. A clip of 2 s with
    // both fades at 0.2 is held until 1.6; one shorter than its fades isn't held at all.
    const double hold = clip->length - double(blendIn + blendOut);
    while (playing->time < hold) co_await NextFrame();
    adhocMixer->Connect(old, nullptr, 0);
    // Without a fade to idle the Adhoc layer keeps its weight until another blend takes it away.
    if (!blendOutToIdle) co_return;
    // Swimming isn't touched, since the blend to Adhoc has already brought it to 0.
    const std::function<void(float)> fadeOut = [this](float progress) {
        MixerUtility::SetInputWeight(*mainMixer, IdleWalk, progress);
        MixerUtility::SetInputWeight(*mainMixer, Adhoc, 1 - progress);
        MixerUtility::SetInputWeight(*mainMixer, Falling, 0);
    };
    co_await CoroutineUtility::Lerp(blendOut, fadeOut);
}
