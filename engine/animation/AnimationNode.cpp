#include "engine/animation/AnimationNode.h"

#include <cmath>

namespace {
// From the first pose so far towards the second; bones turn the short way.
void Blend(BonePose& pose, const BonePose& next, double part, const std::vector<bool>& mask = {}) {
    if (part >= 1 && mask.empty()) {
        pose = next;
        return;
    }
    if (mask.empty()) pose.rootShift += (next.rootShift - pose.rootShift) * part;
    for (std::size_t i = 0; i < pose.turns.size(); ++i)
        if (mask.empty() || mask[i]) pose.turns[i] = glm::slerp(pose.turns[i], next.turns[i], part);
}
}

// Clips

const BonePose& ClipNode::Pose() {
    clip->Sample(clip->loops && clip->length > 0 ? std::fmod(time, clip->length) : time, pose);
    return pose;
}

void ClipNode::Move(double seconds, bool isSeen, std::vector<std::string>& events) {
    const double from = std::exchange(time, time + seconds);
    if (!isSeen || clip->events.empty()) return;
    const double length = clip->loops ? clip->length : INFINITY;
    const auto firstRound = clip->loops ? std::floor(from / length) : 0;
    for (double start = clip->loops ? firstRound * length : 0; start < time; start += length)
        for (const BoneClip::Event& event : clip->events)
            if (start + event.time >= from && start + event.time < time) events.push_back(event.name);
}

// Mixers

void MixerNode::Move(double seconds, bool isSeen, std::vector<std::string>& events) {
    for (const Input& input : inputs)
        if (input.node) input.node->Advance(seconds, isSeen && input.weight > 0, events);
}

const BonePose& MixerNode::Pose() {
    double total = 0;
    for (const Input& input : inputs) {
        if (!input.node || input.weight <= 0) continue;
        const BonePose& next = input.node->Pose();
        if (next.turns.empty()) continue;
        total += input.weight;
        const bool isFirst = total == input.weight;
        Blend(pose, next,
              isFirst || pose.turns.empty() ? 1
              : kind == Layers              ? input.weight
                                            : input.weight / total,
              isFirst ? std::vector<bool>() : input.mask);
    }
    return pose;
}
