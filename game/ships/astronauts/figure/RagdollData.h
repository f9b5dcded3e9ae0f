// How the limbs of an astronaut lie and move: what it takes to let him fall on after a break.
#pragma once

#include <vector>

#include "engine/fields/Fields.h"
#include "engine/math/Rotation.h"

class Animator;
class BoneClip;
class Ragdoll;

// In files "x,y,z,w"
template <> struct TextForm<Rotation> {
    static std::string Write(const Rotation& turn);
    static Rotation Read(std::string_view text);
};

// A pose: every bone of the skeleton against the one above it. It fits only the skeleton it was taken from.
struct BoneData {
    std::vector<Vector3> positions;
    std::vector<Rotation> rotations;

    static BoneData Capture(const Animator& skeleton);
    static BoneData Blend(const BoneData& from, const BoneData& to, double share);
    static BoneData SampleClipPose(Animator& skeleton, const BoneClip& clip);  // its first moment
    void Apply(Animator& skeleton) const;

    FIELDS(BoneData, positions, rotations)
};

struct RagdollData {
    Vector3 hipsPosition{0};  // in the scene, where they will be after the next step
    Vector3 offset{0};        // from the hips to his centre of mass when he fell
    BoneData boneData;
    std::vector<Vector3> velocities, angularVelocities;  // of each body

    static RagdollData Create(Ragdoll& ragdoll, const Animator& skeleton, const Double3& offset);
    void Update(Ragdoll& ragdoll, const Animator& skeleton);
    void Apply(Ragdoll& ragdoll, Animator& skeleton) const;
    void ApplyVelocities(Ragdoll& ragdoll) const;

    FIELDS(RagdollData, hipsPosition, offset, boneData, velocities, angularVelocities)
};
