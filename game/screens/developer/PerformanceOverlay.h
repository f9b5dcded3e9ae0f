// Frame rates, memory and machine in a corner of the screen, while the toggle "Frame statistics" is on.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/screens/developer/FrameStatistics.h"

class RectTransform;
class TextElement;

class PerformanceOverlay : public Component {
public:
    static inline Ref<PerformanceOverlay> main;
    static PerformanceOverlay& AddTo(RectTransform& canvas);
    void TryShow();  // or hides it

    void OnFrame() override;

private:
    std::string Describe() const;

    Ref<TextElement> text;
    FrameStatistics statistics;
    double lastTextTime = 0;
};
