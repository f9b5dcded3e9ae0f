/*
 * Scales its object evenly on all axes from one size to another, frame by frame, and disables
 * itself at the end.
 */
#include "engine/animation/ScaleAnimation.h"

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

COMPONENT(ScaleAnimation)

void ScaleAnimation::Play(double small, double large, double duration, const Curve& curve) {
    from = small, to = large, seconds = duration, progress = curve;
    start = Clock::unscaledTime;
    // Enabled before the first step, since that step may already be the last: with a duration of 0
    // it jumps to the end and stops.
    SetEnabled(true);
    OnFrame();
}

void ScaleAnimation::OnFrame() {
    const double done = seconds > 0 ? std::min((Clock::unscaledTime - start) / seconds, 1.0) : 1;
    transform().SetLocalScale(Double3::one * (from + (to - from) * double(progress.At(float(done)))));
    if (done == 1) Stop();
}
