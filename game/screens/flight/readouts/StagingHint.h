// Shows new players the stage button, a few seconds into the flight and until they press it.
#pragma once

#include "game/screens/flight/readouts/HintPopup.h"

class StagingHint : public Component {
public:
    static inline Ref<StagingHint> main;  // of the flight
    static StagingHint& AddTo(RectTransform& hud, RectTransform& stageButton);

    void OnStageTriggered() { triggerStageHint->MarkAsCompleteAndClose(); }

    void OnStart() override;
    void OnFrame() override;

private:
    Ref<HintPopup> triggerStageHint;
    double startTime = 0;  // unscaled seconds
};
