// The list of all that flies, lies and stands in the world: to take over one of them, or to see it on the map.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"

class ListSheet;
class MenuScreen;
class Player;
class UIButton;
class RectTransform;
enum class CloseMode;

class FlightTrackerMenu : public Component {
public:
    static inline Ref<FlightTrackerMenu> main;  // of the flight
    static FlightTrackerMenu& AddTo(RectTransform& canvas);

    void Open();
    void Close(CloseMode mode);

    // Those at the star first, then planet by planet; debris at the end
    static std::vector<Player*> GetSortedPlayers();
    static std::string GetFlightText(const Player& player);  // "Landed on the surface of Mars"

private:
    void RebuildList();
    void AddEntry(Player& player);
    void SwitchTo(Player& player);
    void Locate(Player& player);
    void AskToClearDebris();
    void ClearDebris();

    Ref<MenuScreen> trackerScreen;
    Ref<ListSheet> trackerMenu;
    Ref<UIButton> clearDebriButton;
};
