/*
 * Decides when the hint for the stage button is wanted. AddTo hangs the popup beside the button,
 * OnStart notes the time, and OnFrame asks for the hint once the wait is over, until it is done.
 */
#include "game/screens/flight/readouts/StagingHint.h"

#include "engine/frame/Clock.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"

COMPONENT(StagingHint)

namespace {
constexpr double patience = 5;  // seconds
constexpr float aboveEngineKeys = 126;
}

StagingHint& StagingHint::AddTo(RectTransform& hud, RectTransform& stageButton) {
    StagingHint& hint = hud.object().Add<StagingHint>();
    // On desktops the stages stand above the button, and the keys of the engines to its right, lower down.
    const auto side = Platform::IsPC() ? ArrowPopup::ArrowDirection::Right : ArrowPopup::ArrowDirection::Up;
    RectTransform& control = Make::Area(stageButton);
    // Leaves out the lowest part of the button's area, so that the card points at the stages and
    // not at the engine keys.
    if (Platform::IsPC()) control.Fill(0, aboveEngineKeys, 0, 0);
    hint.triggerStageHint = HintPopup::AddTo(hud, Loc::Hint_Trigger_Stage, control, side);
    hint.triggerStageHint->Initialize("Game_Hint_Trigger_Stage");
    main = hint;
    return hint;
}

void StagingHint::OnStart() { startTime = Clock::unscaledTime; }

void StagingHint::OnFrame() {
    // Once the hint is done, this component switches itself off and asks no more.
    if (triggerStageHint->hasBeenShown) SetEnabled(false);
    else if (Clock::unscaledTime > startTime + patience) {
        const Rocket* rocket = PlayerController::ActiveRocket();
        // Asked each frame, so the wish is also withdrawn: without a rocket, without control or
        // with no stages left, the hint is no longer wanted.
        triggerStageHint->Show(rocket && rocket->hasControl && !rocket->staging->data.stages.empty());
    }
}
