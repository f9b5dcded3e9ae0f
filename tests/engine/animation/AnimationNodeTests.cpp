/*
 * Advances and samples a mixer with clip nodes beneath it, and checks the events it reports and
 * the pose it returns. Clips for the pose tests hold one key per bone, so each is a fixed turn
 * about x that is read back in degrees. The event test builds its own clip, with events but no
 * tracks.
 */
#include "engine/animation/AnimationNode.h"

#include <gtest/gtest.h>

#include "engine/math/Rotation.h"

namespace {
constexpr std::size_t bones = 2;

// Two bones, both turned about x
std::shared_ptr<ClipNode> Turned(double angle) {
    BoneClip clip;
    clip.boneCount = bones;
    for (std::size_t bone = 0; bone < bones; ++bone)
        clip.tracks.push_back({bone, {0}, {AngleAxis(angle, Double3::right)}});
    return std::make_shared<ClipNode>(std::make_shared<BoneClip>(clip));
}

double AngleOf(const BonePose& pose, std::size_t bone) {
    // Up turned by an angle a about x is (0, cos a, sin a), so atan2 gives a back, between -180
    // and 180.
    const Double3 up = pose.turns.at(bone) * Double3::up;
    return std::atan2(up.z, up.y) / degrees;
}
}

TEST(AnimationNode, TellsEachEventThatASeenClipPasses) {
    BoneClip steps;
    steps.length = 1;
    steps.loops = true;
    steps.events = {{0, "right"}, {0.5, "left"}};
    const auto clip = std::make_shared<BoneClip>(steps);
    // The event at the start of a stretch counts, the one at its end does not: half as fast, 8 *
    // 0.125 * 0.5 stops exactly at 0.5 and has told only the event at 0. One long frame of 3.25
    // passes 0, 0.5, 1 and so on up to 3, which makes 7.
    const struct {
        const char* name;
        double frame;
        int frames;
        double speed;
        float weight;
        bool plays;
        std::size_t events;
    } cases[] = {
        {"short frames", 0.125, 8, 1, 1, true, 2},   {"across its end", 0.75, 2, 1, 1, true, 3},
        {"one long frame", 3.25, 1, 1, 1, true, 7},  {"half as fast", 0.125, 8, 0.5, 1, true, 1},
        {"weight nothing", 0.125, 8, 1, 0, true, 0}, {"paused above", 0.125, 8, 1, 1, false, 0},
    };
    for (const auto& [name, frame, frames, speed, weight, plays, count] : cases) {
        SCOPED_TRACE(name);
        MixerNode mixer(1);
        mixer.Connect(0, std::make_shared<ClipNode>(clip), weight);
        mixer.speed = speed;
        mixer.playing = plays;
        std::vector<std::string> events;
        for (int i = 0; i < frames; ++i) mixer.Advance(frame, true, events);
        EXPECT_EQ(events.size(), count);
    }
}

TEST(AnimationNode, BlendsByShareTheShortWay) {
    const struct {
        const char* name;
        double first, second;
        float firstWeight, secondWeight;
        double result;
    } cases[] = {
        {"half and half", 0, 90, 1, 1, 45},
        {"a quarter", 0, 80, 0.3f, 0.1f, 20},
        {"one alone", 30, 90, 0.2f, 0, 30},
        {"over the back", 170, -160, 1, 1, -175},
    };
    for (const auto& [name, first, second, firstWeight, secondWeight, result] : cases) {
        SCOPED_TRACE(name);
        MixerNode mixer(3);  // the last input stays empty
        mixer.Connect(0, Turned(first), firstWeight);
        mixer.Connect(1, Turned(second), secondWeight);
        // Weight on an input without a node must take no share, or the results above would shift.
        mixer.input(2).weight = 1;
        EXPECT_NEAR(AngleOf(mixer.Pose(), 0), result, 0.05);
        mixer.input(0).weight = mixer.input(1).weight = 0;
        EXPECT_NEAR(AngleOf(mixer.Pose(), 0), result, 0.05) << "without any weight the last pose stays";
    }
}

TEST(AnimationNode, ALayerCoversOnlyItsBones) {
    MixerNode mixer(2, MixerNode::Layers);
    mixer.Connect(0, Turned(10), 1);
    mixer.Connect(1, Turned(50), 0.5f);
    // Bone 0 keeps the 10 of the layer below; bone 1 goes half of the way from 10 to 50.
    mixer.input(1).mask = {false, true};
    EXPECT_NEAR(AngleOf(mixer.Pose(), 0), 10, 0.05);
    EXPECT_NEAR(AngleOf(mixer.Pose(), 1), 30, 0.05);
}
