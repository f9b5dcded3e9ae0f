// The stages of a rocket in flight.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/staging/StagingData.h"

class Part;

class RocketStaging : public Component {
public:
    StagingData data;
    bool hasLaunched = false;    // the stage button was used
    bool editStageMode = false;  // the player sorts the stages

    void TriggerStage();  // fires the last stage; it leaves the list first
    // Whether firing it takes all engines from somebody, where no way leads home by itself
    bool WouldStrandItsCrew() const;
    StagingData Split(const std::vector<Part*>& parts);  // the stages of what separates
    void Merge(const StagingData& other);                // they fire before its own
    void RemovePart(Part& part);                         // it was destroyed
};
