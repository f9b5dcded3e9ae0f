/*
 * Switches the thrusters with a sound and shows messages about them and the ignition; the toggle
 * goes through the setter, so it is heard too, and its message reads the new state.
 */
#include "game/ships/rockets/Throttle.h"

#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

void Throttle::SetRCSOn(bool on) {
    rcsOn = on;
    SoundPlayer::PlayUIClip({on ? "rcsStart" : "rcsStop"});
}

void Throttle::TellIgnition() const {
    MsgDrawer::ShowMsg(Loc::Ignition().ToString() + ": " + (throttleOn ? Loc::On() : Loc::Off()).ToString());
}

void Throttle::ToggleRCS() {
    SetRCSOn(!rcsOn);
    MsgDrawer::ShowMsg(rcsOn ? Loc::RCS_On() : Loc::RCS_Off());
}
