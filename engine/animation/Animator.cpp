/*
 * Keeps a list of the enabled animators and moves them on once a frame through the hook that Start
 * sets. Each advances its tree of nodes, puts the resulting pose on its bones and then reports the
 * events passed.
 */
#include "engine/animation/Animator.h"

#include <utility>

#include "engine/animation/AnimationNode.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(Animator, bones, rootPlace)
COMPONENT(Animator)

namespace {
std::vector<Ref<Animator>> all;
}

void Animator::Start() {
    Frame::services.animate = [] {
        // Goes through a copy, as a handler of an event may enable or disable animators and so
        // change the list.
        for (const Ref<Animator>& animator : std::vector(all)) {
            if (!animator || !animator->IsRunning()) continue;
            try {
                animator->Advance(Clock::unscaledFrameStep);
            } catch (const std::exception& error) { Log::Exception(error, animator->object().name); }
        }
    };
}

void Animator::OnEnabled() { all.emplace_back(this); }
void Animator::OnDisabled() { std::erase(all, Ref(this)); }

void Animator::Advance(double seconds) {
    if (!source) return;
    passed.clear();
    source->Advance(seconds, true, passed);
    Apply(source->Pose());
    // The bones already have their new pose here. The list is moved out first, so a handler that
    // calls Advance can't clear it under this loop.
    for (const std::string& event : std::exchange(passed, {})) onEvent(event);
}

void Animator::Show(const BoneClip& clip, double time) {
    BonePose pose;
    clip.Sample(time, pose);
    Apply(pose);
}

void Animator::Apply(const BonePose& pose) {
    for (std::size_t i = 0; i < pose.turns.size() && i < bones.size(); ++i) {
        if (!bones[i]) continue;
        if (i == 0) bones[i]->transform.SetLocalPose(rootPlace + pose.rootShift, pose.turns[i]);
        else bones[i]->transform.SetLocalRotation(pose.turns[i]);
    }
}
