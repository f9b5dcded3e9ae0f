/*
 * Records and restores the pose and motion of an astronaut's body, and writes rotations as text.
 * BoneData holds the local places and turns of a skeleton's bones by index, and can blend two
 * poses or take one from a clip. RagdollData adds the hips' position in the world and the
 * velocities of the bodies. Update fills it from a limp body, and Apply puts it back in the order
 * pose, hips, bodies, velocities.
 */
#include "game/ships/astronauts/figure/RagdollData.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/frame/Clock.h"
#include "engine/math/NumberText.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"

std::string TextForm<Rotation>::Write(const Rotation& turn) {
    const auto number = [](double value) { return DecimalText(value, 5); };
    return WithCommas({number(turn.x), number(turn.y), number(turn.z), number(turn.w)});
}

Rotation TextForm<Rotation>::Read(std::string_view text) {
    CommaTexts texts(text);
    const double x = texts.Next<double>(), y = texts.Next<double>(), z = texts.Next<double>(), w = texts.Next<double>();
    // The text has w last, but the constructor takes it first.
    const Rotation turn(w, x, y, z);
    // Five decimals leave the length slightly off 1, so it is normalised. A length of 0.1 or less,
    // such as four zeros, gives no usable direction and becomes no rotation.
    return glm::dot(turn, turn) > 0.01 ? glm::normalize(turn) : NoRotation();
}

// Poses

BoneData BoneData::Capture(const Animator& skeleton) {
    BoneData pose;
    for (const Ref<SceneObject>& bone : skeleton.bones) {
        pose.positions.push_back(bone->transform.localPosition());
        pose.rotations.push_back(bone->transform.localRotation());
    }
    return pose;
}

void BoneData::Apply(Animator& skeleton) const {
    // The shortest list decides, so a pose with fewer bones than the skeleton leaves the remaining
    // bones as they are.
    const std::size_t known = std::min({positions.size(), rotations.size(), skeleton.bones.size()});
    for (std::size_t i = 0; i < known; ++i)
        skeleton.bones[i]->transform.SetLocalPose(Double3(positions[i]), rotations[i]);
}

BoneData BoneData::Blend(const BoneData& from, const BoneData& to, double share) {
    const double t = std::clamp(share, 0.0, 1.0);
    // Starting from a copy of `from` keeps its values for bones that `to` lacks. Each pose needs
    // as many rotations as positions, since only positions are counted.
    BoneData pose = from;
    const std::size_t known = std::min(from.positions.size(), to.positions.size());
    for (std::size_t i = 0; i < known; ++i) {
        pose.positions[i] += (to.positions[i] - from.positions[i]) * float(t);
        pose.rotations[i] = glm::slerp(from.rotations[i], to.rotations[i], t);
    }
    return pose;
}

// The skeleton is borrowed: it shows the clip's start, is captured, and then gets its former pose
// back.
BoneData BoneData::SampleClipPose(Animator& skeleton, const BoneClip& clip) {
    const BoneData before = Capture(skeleton);
    skeleton.Show(clip, 0);
    const BoneData pose = Capture(skeleton);
    before.Apply(skeleton);
    return pose;
}

// Limp bodies

RagdollData RagdollData::Create(Ragdoll& ragdoll, const Animator& skeleton, const Double3& offset) {
    RagdollData data;
    data.offset = offset;
    data.Update(ragdoll, skeleton);
    return data;
}

void RagdollData::Update(Ragdoll& ragdoll, const Animator& skeleton) {
    // The bones must follow the bodies first, or the captured pose would be the one from before
    // the body's latest movement.
    ragdoll.MoveBonesToBodies();
    const RigidBody& hips = *ragdoll.bodies.front();
    // Looks one physics step ahead: at 5 m/s and a step of 0.02 s, the hips are stored 0.1 m
    // further on.
    hipsPosition = hips.transform().position() + hips.velocity() * Clock::stepLength;
    boneData = BoneData::Capture(skeleton);
    velocities.clear();
    angularVelocities.clear();
    for (const Ref<RigidBody>& body : ragdoll.bodies) {
        velocities.push_back(body->velocity());
        angularVelocities.push_back(body->angularVelocity());
    }
}

void RagdollData::Apply(Ragdoll& ragdoll, Animator& skeleton) const {
    boneData.Apply(skeleton);
    // Replaces the local place of the first bone that the pose has just set, and must come before
    // the bodies are moved to the bones.
    skeleton.bones.front()->transform.SetPosition(Double3(hipsPosition));
    ragdoll.MoveBodiesToBones();
    ApplyVelocities(ragdoll);
}

void RagdollData::ApplyVelocities(Ragdoll& ragdoll) const {
    const std::size_t known = std::min({velocities.size(), angularVelocities.size(), ragdoll.bodies.size()});
    for (std::size_t i = 0; i < known; ++i) {
        ragdoll.bodies[i]->SetVelocity(Double3(velocities[i]));
        ragdoll.bodies[i]->SetAngularVelocity(Double3(angularVelocities[i]));
    }
}
