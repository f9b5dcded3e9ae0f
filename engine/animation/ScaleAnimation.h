// Grows or shrinks its object along a curve, in real time. Stopped on the way, the object stays as large as it is.
#pragma once

#include "engine/math/Motion.h"
#include "engine/scene/ComponentType.h"

class ScaleAnimation : public Component {
public:
    void Play(double from, double to, double seconds, const Curve& progress);  // the curve runs from 0 to 1
    void Stop() { SetEnabled(false); }

    void OnFrame() override;

private:
    double from = 1, to = 1, seconds = 0, start = 0;
    Curve progress;
};
