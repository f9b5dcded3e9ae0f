/*
 * Moves an astronaut to a free seat in another cabin of the same ship. Open settles who goes,
 * ChooseTarget lets the player tap a cabin, and MoveTo checks the tap and swaps the seats. The
 * clicks come later than these calls, so the callbacks keep a Ref to the cabin and the astronaut's
 * name, and MoveTo looks everything up again.
 */
#include "game/ships/parts/crew/CrewMoveMenu.h"

#include <algorithm>

#include "game/ships/cameras/InteriorView.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/menu/PartPicker.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

void CrewModule::OpenMoveCrewMenu() { CrewMoveMenu::Open(*this); }

void CrewMoveMenu::Open(CrewModule& from) {
    const std::vector<std::string> names = from.CrewNames();
    // With one person aboard there is nothing to ask, so the list is skipped.
    if (names.size() == 1) return ChooseTarget(from, names.front());
    PartMenu& menu = *PartSelection::main->partMenu;
    menu.Open([&] {
        menu.DrawTitle(Loc::Choose_Astronaut_To_Move());
        for (const std::string& name : names)
            menu.DrawButton({}, {.text = [name] { return name; },
                                 .onClick =
                                     [crew = Ref(from), name] {
                                         if (crew) ChooseTarget(*crew, name);
                                     },
                                 .worksWithoutControl = true});
        menu.DrawSpace(10);
        menu.DrawButton({}, {.text = [] { return Loc::Cancel().ToString(); },
                             .onClick = [&menu] { menu.Close(); },
                             .worksWithoutControl = true});
    });
}

void CrewMoveMenu::ChooseTarget(CrewModule& from, const std::string& name) {
    std::vector<Part*> cabins;
    for (const CrewModule* crew : from.GetWalkableCrewModules()) cabins.push_back(crew->part);
    PartPicker::StartPicking(
        {.title = Loc::Moving_Astronaut().Inject(name, "name").ToString(),
         .sourcePart = from.part,
         .candidates = cabins,
         .isValid = [](const Part& part) { return part.GetModule<CrewModule>()->AnySeatsAvailable(); },
         .onPick =
             [crew = Ref(from), name](Part* picked) {
                 if (crew) MoveTo(*crew, name, picked);
                 else PartPicker::Close();
             },
         .onEnd = [before = InteriorView::interiorView.Value()] { InteriorView::interiorView = before; }});
    // The options above have already stored the old setting for onEnd. Switched on before that,
    // the interior view would stay on after picking.
    InteriorView::interiorView = true;
    MsgDrawer::ShowMsg(Loc::Choose_Crew_Module_For().Inject(name, "name"));
}

void CrewMoveMenu::MoveTo(CrewModule& from, const std::string& name, Part* picked) {
    CrewModule* to = picked ? picked->object().Get<CrewModule>() : nullptr;
    const auto leaves = std::ranges::find(from.seats, name, &CrewModule::Seat::Astronaut);
    // These cases end the picking without a word: no crew module was tapped, it is the same one,
    // or the astronaut has left his seat meanwhile. The refusals below show a message and leave
    // the picker open, so that the player can tap another cabin.
    if (!to || to == &from || leaves == from.seats.end()) return PartPicker::Close();
    const auto rocketOf = [](const CrewModule& crew) { return crew.object().GetAbove<Rocket>(true); };
    if (rocketOf(*to) != rocketOf(from)) return MsgDrawer::ShowMsg(Loc::Cant_Move_Between_Ships());
    // The first seat speaks for the whole module, which therefore needs at least one.
    if (to->seats.front().externalSeat) return MsgDrawer::ShowMsg(Loc::Cant_Move_To_External());
    const auto cabins = from.GetWalkableCrewModules();
    if (std::ranges::find(cabins, to) == cabins.end()) return MsgDrawer::ShowMsg(Loc::Crew_Module_Inaccessible());
    const auto free = std::ranges::find_if_not(to->seats, &CrewModule::Seat::HasAstronaut);
    if (free == to->seats.end()) return MsgDrawer::ShowMsg(Loc::Crew_Module_Full());
    // Read before the seat is emptied, so that he takes his own fuel along. All refusals lie
    // above, so a refused move changes nothing.
    const double fuel = leaves->fuelPercent;
    leaves->RemoveAstronaut();
    free->SetAstronaut(name, fuel);
    PartPicker::Close();
    MsgDrawer::ShowMsg(Loc::Moved_Astronaut_To().Inject(name, "name").Inject(to->part->GetDisplayName(), "place"));
}
