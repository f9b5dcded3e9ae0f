// A part of the flight HUD. FlightUI hands it the player that is flown and asks it every frame, in the order in which
// the panels were made.
#pragma once

#include "engine/scene/SceneObject.h"

class Player;

class FlightPanel : public Component {
public:
    virtual bool IsFor(const Player* player) const;  // else it is hidden; by default: any rocket
    virtual void SetShown(bool on) { object().SetActive(on); }
    virtual void SetTarget(Player* /*player*/) {}  // or none
    virtual void SetEnabled(bool /*hasControl*/) {}
    virtual void ProcessInputs() {}  // every frame, while no menu is open above the controls
    virtual void RunUpdate() {}      // every frame, after the world has moved
};
