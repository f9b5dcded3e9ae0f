/*
 * Plays clips and blends them into one pose. Time comes down from the root through Move, which
 * also gathers the names of passed events. Pose then goes down the same tree, and each mixer
 * blends what its inputs return. The poses are references to the nodes' own fields, so the next
 * call of Pose overwrites them.
 */
#include "engine/animation/AnimationNode.h"

#include <cmath>
#include <utility>

#include "engine/animation/Between.h"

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
    // An event on the new time is left to the next step. In a loop of 2 s, a step from 1.9 to 2.1
    // checks the rounds that start at 0 and 2, so an event at 0 is met at 2. Without looping, the
    // infinite length ends this after one round.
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
    for (Input& input : inputs) {
        const BonePose* next = input.node && input.weight > 0 ? &input.node->Pose() : nullptr;
        if (!next || next->turns.empty()) {
            input.pose.turns.clear();
            continue;
        }
        total += input.weight;
        const bool isFirst = total == input.weight, isNew = input.pose.turns.empty();
        const std::vector<Rotation>& others = isFirst ? next->turns : pose.turns;
        input.pose.turns.resize(next->turns.size());
        for (std::size_t i = 0; i < next->turns.size(); ++i)
            input.pose.turns[i] = OnSideOf(isNew ? others[i] : input.pose.turns[i], next->turns[i]);
        input.pose.rootShift = next->rootShift;
        // The first input seen is taken whole, whatever its weight and mask. Shares then go by the
        // weights so far: 1, 1 and 2 blend in with 1/2 and 2/4, which leaves 1/4, 1/4 and 1/2.
        if (isFirst) pose = input.pose;
        else Blend(input, kind == Layers ? input.weight : input.weight / total);
    }
    return pose;
}

void MixerNode::Blend(Input& input, double part) {
    if (input.mask.empty()) pose.rootShift += (input.pose.rootShift - pose.rootShift) * part;
    for (std::size_t i = 0; i < pose.turns.size(); ++i)
        if (input.mask.empty() || input.mask[i]) pose.turns[i] = Between(pose.turns[i], input.pose.turns[i], part);
    if (part >= 1) input.pose.turns.clear();  // nothing is seen of the others: it may join them anew
}
