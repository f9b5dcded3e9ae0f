// Opens saved flights. At another quality of the terrain the ground's heights are finer or coarser than they were, so
// the player is asked before; WorldLoader.h sets down anew what rests there.
#pragma once

#include <functional>

#include "game/tools/core/scene/Journey.h"

struct GameSave;

enum class HeightmapChangeChoice { Convert, OldSettings, Unchanged };

struct OpeningSaves {
    // Somebody can be flown, or a save leads back to him.
    static bool IsFlightLeft();
    // To the flight as it was left
    static void GoToFlight(Journey journey = {});

    struct Asking {
        bool isChangingScene = false;  // the caller goes to another scene anyway
        bool offersBackup = false;
    };
    using Continue = std::function<void(HeightmapChangeChoice)>;
    // Continues at once unless the quality has changed. "Cancel" never continues.
    static void CheckHeightmapChange(const GameSave& save, const Continue& onContinue, Asking asking);
    // Replaces the flight that runs. If the save can't be brought back whole, that flight is there again, and the
    // player reads why.
    static bool TryLoadIntoFlight(const GameSave& save);
};
