// Changes between the world and the map: which cameras draw, and who hears of fingers and mouse.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/core/Obs.h"

class MapModeSwitcher : public Component {
public:
    static inline Ref<MapModeSwitcher> main;  // of the flight scene
    MapModeSwitcher() { main = this; }
    static bool Mode() { return main && main->mapMode; }  // whether the map shows

    Bool_Local mapMode;
    void ToggleMapMode();  // by the player

    void OnStart() override;

private:
    void OnMapModeToggled();
    Task<void> UpdateMinZoomNextFrame();
};
