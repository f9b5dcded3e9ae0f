/*
 * Links the menu and boarding to the cabins that can be reached from here on foot. Both start from
 * GetAccessibleCrewModules and hand this airlock's hatch on, so that people pass through this
 * door.
 */
#include "game/ships/parts/crew/AirlockModule.h"

#include <algorithm>

#include "game/ships/astronauts/menu/CrewSeatElement.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/crew/TraversableModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

DEFINE_FIELDS(AirlockModule, hatch)
COMPONENT(AirlockModule)

std::vector<CrewModule*> AirlockModule::GetAccessibleCrewModules() const {
    // Stays empty if this object has no TraversableModule; then the menu has no crew rows and
    // Board reports that there is no access.
    std::vector<CrewModule*> crews;
    if (TraversableModule* inside = object().Get<TraversableModule>())
        for (const TraversableModule* room : inside->GetInteriorallyConnectedModulesInNetwork())
            if (CrewModule* crew = room->object().Get<CrewModule>()) crews.push_back(crew);
    return crews;
}

void AirlockModule::Draw(PartMenu& menu) {
    constexpr int mostRows = 10;
    if (menu.type != PartMenu::World) return;
    // For a player who is outside, boarding is the one row.
    if (SceneState::IsPlayerOnEva())
        return menu.DrawButton({}, {.text = [] { return Loc::Board().ToString(); },
                                    .onClick = [this] { Board(); },
                                    .worksWithoutControl = true});
    // Counts taken seats only, across all cabins; from the eleventh on, nothing more is drawn.
    int rows = 0;
    for (CrewModule* crew : GetAccessibleCrewModules())
        for (std::size_t seat = 0; seat < crew->seats.size(); ++seat)
            if (crew->seats[seat].HasAstronaut() && ++rows <= mostRows)
                CrewSeatElement::Draw(menu, *crew, int(seat), hatch.get());
}

void AirlockModule::Board() {
    const auto crews = GetAccessibleCrewModules();
    // Takes the first cabin in the list with a free seat, passing over full ones.
    const auto withRoom = std::ranges::find_if(crews, &CrewModule::AnySeatsAvailable);
    if (withRoom == crews.end()) return MsgDrawer::ShowMsg(Loc::Cannot_Board_No_Airlock_Access());
    (*withRoom)->EVA_Board(hatch.get());
}
