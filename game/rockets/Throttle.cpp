/*
 * Switches the RCS with a sound; ToggleRCS goes through SetRCSOn and then adds a message about the
 * new state.
 */
#include "game/rockets/Throttle.h"

#include "game/audio/SoundPlayer.h"
#include "game/localisation/Loc.h"
#include "game/ui/MsgDrawer.h"

void Throttle::SetRCSOn(bool on) {
    rcsOn = on;
    SoundPlayer::PlayUIClip({on ? "rcsStart" : "rcsStop"});
}

void Throttle::ToggleRCS() {
    SetRCSOn(!rcsOn);
    MsgDrawer::ShowMsg(rcsOn ? Loc::RCS_On() : Loc::RCS_Off());
}
