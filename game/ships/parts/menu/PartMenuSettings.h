// Where the part menu stands on the screen, in the building bay and in flight. Every move is kept.
#pragma once

#include "game/tools/core/Obs.h"
#include "game/tools/core/SimpleSingleton.h"

class PartMenuSettings : public SimpleSingleton<PartMenuSettings> {
public:
    Vector2_Local buildPosition, worldPosition;
    FIELDS(PartMenuSettings, buildPosition, worldPosition)

private:
    void Load() override;
    void Save();
    bool loaded = false;
};
