// One world in the list: its name, when and how long it was played, and what can be done with it.
#pragma once

#include "game/ships/saves/WorldFolder.h"
#include "game/tools/ui/ListSheet.h"

class WorldElement : public Component {
public:
    static WorldElement& AddTo(ListSheet& sheet, WorldFolder world);
    const std::string& Name() const { return world.worldName; }

    Ref<UIButton> playButton;

    // "Last played: 3h 12m ago" over "Playtime: 14.6 hours"; ticks are local time
    static std::string PlaytimeText(const WorldState& state, std::int64_t nowTicks);

private:
    void Setup(const WorldState& state);
    void OpenOptions();
    void Enter();
    WorldFolder world{""};
};
