// The flight's controls and readouts. First form: the keys that fly, without anything on the screen.
// The game manager calls it at its places in the frame and tells it who is flown.
#pragma once

#include "engine/scene/ComponentType.h"

class Player;

class FlightUI : public Component {
public:
    void ProcessInputs();  // while no menu is open above the controls
    void RunUpdate();
    void OpenPauseMenuOnBackButton();

    void SetTarget(Player* player);  // or none
    void ResetCountdown();

private:
    void ReadKeys(class Rocket& rocket);
};
