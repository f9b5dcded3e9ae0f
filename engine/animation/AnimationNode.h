// What a figure plays is a tree: clips at its ends, mixers between, the animator asks the root.
//
//   auto walk = std::make_shared<MixerNode>(2);
//   walk->Connect(0, std::make_shared<ClipNode>(slow), 1);
//   walk->Connect(1, std::make_shared<ClipNode>(fast), 0);
//   walk->speed = 0.5;                       // of all below it; so does `playing`
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/BoneClip.h"

class AnimationNode {
public:
    virtual ~AnimationNode() = default;
    double speed = 1;
    bool playing = true;

    // Moves on by so many seconds, if it plays. Where it is seen, events that it passes join the list.
    void Advance(double seconds, bool isSeen, std::vector<std::string>& events) {
        if (playing) Move(seconds * speed, isSeen, events);
    }
    virtual void Rewind() {}
    virtual const BonePose& Pose() = 0;  // of now; empty when there is none yet

private:
    virtual void Move(double seconds, bool isSeen, std::vector<std::string>& events) = 0;
};

class ClipNode final : public AnimationNode {
public:
    explicit ClipNode(std::shared_ptr<const BoneClip> clip) : clip(std::move(clip)) {}
    const std::shared_ptr<const BoneClip> clip;
    double time = 0;  // seconds; runs on beyond the end

    void Rewind() override { time = 0; }
    const BonePose& Pose() override;

private:
    void Move(double seconds, bool isSeen, std::vector<std::string>& events) override;
    BonePose pose;
};

class MixerNode final : public AnimationNode {
public:
    // Shares: each input counts by its part of all weights; without any, the last pose stays.
    // Layers: each input covers those before it, as far as its weight and its mask say.
    enum Kind { Shares, Layers };
    explicit MixerNode(std::size_t inputs, Kind kind = Shares) : kind(kind), inputs(inputs) {}

    // While an input is seen, its bones keep to the side on which they joined the others: that was the short way.
    // An arm that swings on over the top would otherwise leap to the other side.
    struct Input {
        std::shared_ptr<AnimationNode> node;  // none: counts nothing
        float weight = 0;
        std::vector<bool> mask;  // of layers: the bones that it moves; empty: all
        BonePose pose;           // its last one; without turns while it isn't seen
    };
    void Connect(std::size_t input, std::shared_ptr<AnimationNode> node, float weight) {
        inputs[input].node = std::move(node), inputs[input].weight = weight;
        inputs[input].pose.turns.clear();
    }
    std::size_t inputCount() const { return inputs.size(); }
    Input& input(std::size_t index) { return inputs[index]; }

    const BonePose& Pose() override;

private:
    void Move(double seconds, bool isSeen, std::vector<std::string>& events) override;
    void Blend(Input& input, double part);
    const Kind kind;
    std::vector<Input> inputs;
    BonePose pose;
};
