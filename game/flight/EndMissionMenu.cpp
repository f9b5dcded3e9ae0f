/*
 * Offers to end the mission once the active player has rested for a while, shows a summary and, if
 * confirmed, takes the vessel or astronaut out of the world. RunUpdate times the button; a click
 * on it opens the sheet, which remembers whom it is about and whether to leave the flight
 * afterwards. OnRecoverClicked acts on these two. AddTo has to run first, as it creates the texts
 * and buttons that the rest uses unchecked.
 */
#include "game/flight/EndMissionMenu.h"

#include "engine/frame/Clock.h"
#include "game/astronauts/EVASpawner.h"
#include "game/core/Platform.h"
#include "game/flight/GameManager.h"
#include "game/flight/HudPlaces.h"
#include "game/localisation/Loc.h"
#include "game/logbook/BranchManager.h"
#include "game/logbook/FlightLogs.h"
#include "game/logbook/MissionSummary.h"
#include "game/map/MapFocusManager.h"
#include "game/parts/crew/CrewModule.h"
#include "game/planets/Planet.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketAssembly.h"
#include "game/ui/ListSheet.h"
#include "game/world/DestroyReason.h"
#include "game/world/PlayerController.h"

COMPONENT(EndMissionMenu)

namespace {
constexpr double restTime = 2;  // seconds of rest before the button comes

std::string SummaryOf(const FlightLogs& logs) {
    // Takes the logs of the flight's branch from the branch manager, from which the summary then
    // picks.
    const auto history = BranchManager::OfFlight().branches.GetLogs(logs.branch);
    return MissionSummary::ToText(MissionSummary::Choose(history));
}

// Who comes home with the vessel
std::string CrewText(const std::vector<std::string>& names) {
    // Nobody aboard adds nothing, not even an empty line. One name has a sentence of its own; two
    // or more give their count and a list such as "A, B".
    if (names.empty()) return "";
    if (names.size() == 1) return "\n\n- " + Loc::Safely_Recovered_Astronaut().Inject(names.front(), "name").ToString();
    std::string all;
    for (const std::string& name : names) all += (all.empty() ? "" : ", ") + name;
    return "\n\n- " + Loc::Safely_Recovered_All_Astronauts()
                          .Inject(std::to_string(names.size()), "count")
                          .Inject(all, "astronaut_names")
                          .ToString();
}
}

EndMissionMenu& EndMissionMenu::AddTo(RectTransform& canvas, RectTransform& hud) {
    MenuScreen& screen = Make::Screen(canvas, "End Mission");
    EndMissionMenu& menu = screen.object().Add<EndMissionMenu>();
    main = menu;
    menu.screen = screen;
    ListSheet& sheet = ListSheet::New(screen, "");
    RectTransform& words = Make::Area(sheet.list());
    Make::InColumn(words).padding = {Look::margin, Look::margin, Look::margin, 30};
    menu.text = Make::Text(words, "");
    menu.text->font = "Manrope Figures";  // all as wide: the times stand in a column
    // Leaves the target as it is; the next Open sets it anew.
    sheet.AddButton(Loc::Cancel).onClick.Add(&screen, [&screen] { screen.Close(); });
    UIButton& recover = sheet.AddButton(Loc::Recover, Make::Main, "recover");
    recover.onClick.Add(&menu, &EndMissionMenu::OnRecoverClicked);
    screen.SelectButton(recover.object());

    // The button hangs on the HUD and not on the sheet, so it can be seen while the sheet is
    // closed.
    RectTransform& place = Make::Area(hud);
    HudPlaces::Put(place, Platform::IsPC() ? HudPlaces::endMissionAboveDial : HudPlaces::endMission);
    menu.endMissionButton = Make::Button(place, Loc::End_Mission, Make::Main, "end-mission");
    menu.endMissionButton->rect().Fill();
    menu.endMissionButton->onClick.Add(&menu, &EndMissionMenu::OnEndMissionClicked);
    // Hidden until RunUpdate has counted enough rest.
    menu.endMissionButton->object().SetActive(false);
    return menu;
}

// The button

void EndMissionMenu::RunUpdate() {
    const Player* player = PlayerController::ActivePlayer();
    const bool isRecoverable = player && player->IsRecoverable(true);
    // One frame in which the player can't be recovered sets the count back to 0, so a short stop
    // during a bounce or a slide doesn't bring up the button.
    recoverableTime = isRecoverable ? recoverableTime + Clock::frameStep : 0;
    const bool isWanted = recoverableTime > restTime;
    // Switches only on a change, not in each frame.
    if (endMissionButton->object().activeSelf() != isWanted) endMissionButton->object().SetActive(isWanted);
}

// The player may be gone by now: Describe and Recover both accept null.
void EndMissionMenu::OnEndMissionClicked() { Open(PlayerController::ActivePlayer(), true); }

// The summary

void EndMissionMenu::Open(Player* player, bool thenExit) {
    // Must come before the two lines below, since opening with words alone clears the target.
    Open(Describe(player));
    targetPlayer = player;
    exitAfterRecover = thenExit;
}

void EndMissionMenu::Open(const std::string& words) {
    // A sheet with words alone has nobody to recover, so Recover returns at once.
    targetPlayer = nullptr;
    text->text = words;
    screen->Open();
}

std::string EndMissionMenu::Describe(const Player* player) {
    const auto* logs = player ? player->object().Get<FlightLogs>() : nullptr;
    // Covers a missing player as well as one without logs.
    if (!logs) return Loc::Unimplemented_Feature();
    if (const auto* rocket = dynamic_cast<const Rocket*>(player))
        return SummaryOf(*logs) + CrewText(CrewModule::NamesAboard(*rocket));
    // An astronaut on foot comes home as a crew of one.
    return SummaryOf(*logs) + CrewText({player->DisplayName()});
}

void EndMissionMenu::OnRecoverClicked() {
    // Recovery comes before the exit, so that the vessel is gone and the crew home when the flight
    // is left.
    Recover(targetPlayer.get());
    screen->Close();
    if (exitAfterRecover) GameManager::ExitToSpaceCenter();
}

void EndMissionMenu::Recover(Player* player) {
    if (!player) return;
    // The map must let go of its target before that is destroyed; the planet it was at takes its
    // place.
    if (MapFocusManager::main && MapFocusManager::main->focusTarget.Value() == player)
        MapFocusManager::main->SetFocusTarget(player->location->planet);
    // Control is given up first too, so that no destroyed object stays the active player. Others
    // can be recovered without touching the one being flown.
    if (player->IsPlayer()) PlayerController::SetPlayer(nullptr);
    if (auto* rocket = dynamic_cast<Rocket*>(player)) {
        // The crew goes home while the rocket still exists; destroyed first, it would have nobody
        // aboard to send.
        CrewModule::SendHome(*rocket);
        RocketAssembly::DestroyRocket(*rocket, DestroyReason::Intentional);
    } else if (auto* astronaut = dynamic_cast<Astronaut_EVA*>(player)) {
        EVASpawner::DestroyAstronaut(*astronaut, false);
    }
}
