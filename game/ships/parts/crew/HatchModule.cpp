/*
 * Opens and shuts a hatch's door by giving its animator a target of 1 or 0, and offers the same as
 * a checkbox. Without an animator both do nothing.
 */
#include "game/ships/parts/crew/HatchModule.h"

#include "game/ships/parts/menu/PartMenu.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(HatchModule)

void HatchModule::SetOpen(bool open, Pace pace) {
    if (!openCloseAnimator) return;
    const float target = open, before = openCloseAnimator->targetTime;
    const bool isThere = openCloseAnimator->time.Value() == target;
    // A repeated call ends here, except that AtOnce still makes a moving door jump to its end,
    // without a second sound.
    if (before == target && (isThere || pace == Pace::Slowly)) return;
    openCloseAnimator->targetTime = target;
    if (pace == Pace::AtOnce) openCloseAnimator->time = target;
    if (OneShotAudio* audio = (open ? hatchOpenAudio : hatchCloseAudio).get(); audio && before != target) audio->Play();
}

void HatchModule::Draw(PartMenu& menu) {
    if (!openCloseAnimator) return;
    menu.DrawCheckbox({this}, {.label = Loc::Open_Door(),
                               .get = [this] { return openCloseAnimator->IsOpening(); },
                               .set = [this](bool open) { SetOpen(open); },
                               .worksWithoutControl = true});
}
