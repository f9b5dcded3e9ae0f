/*
 * Offers the recovery of a vessel, reports what it did and then takes it out of the flight.
 * RunUpdate shows a button once the flown player has been recoverable for long enough, and its
 * click hands that player to Open, which fills in the log and the crew, remembers the player and
 * opens the screen. The recover button passes the remembered player to Recover, closes the screen
 * and, if Open was told so, leaves for the space center. AddTo has to run before Open, SetTarget
 * or RunUpdate, as it makes the elements they write to.
 */
#include "game/screens/flight/EndMissionMenu.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/menu/AstronautMenu.h"
#include "game/ships/logbook/BranchManager.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/logbook/MissionSummary.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/ListSheet.h"

COMPONENT(EndMissionMenu)

namespace {
constexpr double restTime = 2;  // seconds of rest before the button comes

constexpr float portraitSize = 100, aroundPortraits = 14;
// A limit for the pictures only: CrewText still names everybody, so a crew of six shows four
// portraits and six names.
constexpr std::size_t mostPortraits = 4;

std::string SummaryOf(const Player* player) {
    const auto* logs = player ? player->object().Get<FlightLogs>() : nullptr;
    if (!logs) return Loc::Unimplemented_Feature();
    const auto history = BranchManager::OfFlight().branches.GetLogs(logs->branch);
    const std::string text = MissionSummary::ToText(MissionSummary::Choose(history));
    // Drops the line breaks at the front, so "\n\nLanded" is cut from index 2. Where the text is
    // empty or nothing but line breaks, the search gives npos, which substr would answer with an
    // exception; the smaller value, the size, gives an empty string instead.
    return text.substr(std::min(text.find_first_not_of('\n'), text.size()));
}

// Who comes home with the vessel
std::vector<std::string> CrewOf(const Player* player) {
    // The cast of a null player is null too, so null falls through to the next check and gives an
    // empty list, as does anything that is neither a rocket nor an astronaut. ShowCrew hides its
    // row for an empty list.
    if (const auto* rocket = dynamic_cast<const Rocket*>(player)) return CrewModule::NamesAboard(*rocket);
    if (!player || player->Kind() != PlayerType::Astronaut) return {};
    return {player->CustomName()};
}

// Expects at least one name, which ShowCrew makes sure of. One name takes the wording for a single
// astronaut; two names A and B give the count "2" and the list "A, B".
std::string CrewText(const std::vector<std::string>& names) {
    if (names.size() == 1) return Loc::Safely_Recovered_Astronaut().Inject(names.front(), "name");
    std::string all;
    for (const std::string& name : names) all += (all.empty() ? "" : ", ") + name;
    return Loc::Safely_Recovered_All_Astronauts()
        .Inject(std::to_string(names.size()), "count")
        .Inject(all, "astronaut_names");
}

// The slate box is made first and remains as a blank portrait where there is no astronaut manager,
// no entry of that name or no picture.
void AddPortrait(RectTransform& row, const std::string& name) {
    RectTransform& frame = Make::Area(row, Vector2(portraitSize));
    Make::Image(frame, Sprite::Box(Look::tileRadius), Look::slate);
    const auto entry = AstronautManager::main ? AstronautManager::main->GetAstronautByName(name) : nullptr;
    if (const auto picture = entry ? AstronautMenu::MakePortrait(*entry) : nullptr)
        Make::Image(frame, Sprite::Box(Look::tileRadius), {}).texture = picture;
}
}

EndMissionMenu& EndMissionMenu::AddTo(RectTransform& canvas, RectTransform& hud) {
    MenuScreen& screen = Make::Screen(canvas, "End Mission");
    EndMissionMenu& menu = screen.object().Add<EndMissionMenu>();
    main = menu;
    menu.screen = screen;
    ListSheet& sheet = ListSheet::New(screen, Loc::Mission_Report);
    RectTransform& words = Make::Area(sheet.list());
    Make::InColumn(words).padding = {Look::margin, Look::margin, Look::margin, 0};
    menu.log = Make::Text(words, "");
    menu.log->font = "Manrope Figures";  // all as wide: the times stand in a column
    menu.AddCrew(*sheet.object().Get<RectTransform>());
    // Leaves the player in the world. The remembered target stays set until the next Open replaces
    // it.
    sheet.AddButton(Loc::Cancel).onClick.Add(&screen, [&screen] { screen.Close(); });
    UIButton& recover = sheet.AddButton(Loc::Recover, Make::Main, "recover");
    recover.onClick.Add(&menu, &EndMissionMenu::OnRecoverClicked);
    screen.SelectButton(recover.object());

    // The button fills an area of its own, because SetTarget moves the button by placing its
    // parent.
    RectTransform& place = Make::Area(hud);
    menu.endMissionButton = Make::Button(place, Loc::End_Mission, Make::Main, "end-mission");
    menu.endMissionButton->rect().Fill();
    menu.endMissionButton->onClick.Add(&menu, &EndMissionMenu::OnEndMissionClicked);
    menu.endMissionButton->object().SetActive(false);
    // Gives the area its first place. This must come after the button is made, since SetTarget
    // finds the area through it.
    menu.SetTarget(nullptr);
    return menu;
}

// Always in view, below the log that scrolls
void EndMissionMenu::AddCrew(RectTransform& sheet) {
    crew = Make::Area(sheet);
    ImageElement& ring = Make::Image(*crew, Sprite::Ring(Look::buttonRadius, 2), Look::mint);
    // Keeps the ring out of the row, where it would otherwise take a slot beside the portraits and
    // the text instead of framing them.
    ring.object().Add<LayoutItem>().ignored = true;
    const auto inRow = [](RectTransform& rect, float gap, float padding) {
        Row& row = Make::InRow(rect, gap, padding);
        row.stretchHeight = false;
        row.childAlignment = Corner::left;
    };
    inRow(*crew, Look::margin, aroundPortraits);
    portraits = Make::Area(*crew);
    inRow(*portraits, Look::gap, 0);
    crewText = Make::Text(*crew, "", Look::body, Look::mint);
}

// Runs at each Open, so the portraits of the report before are removed first, even when nobody is
// aboard this time.
void EndMissionMenu::ShowCrew(const std::vector<std::string>& names) {
    crew->object().SetActive(!names.empty());
    for (SceneObject* old : portraits->object().children()) old->DestroyNow();
    if (names.empty()) return;
    for (std::size_t i = 0; i < std::min(names.size(), mostPortraits); ++i) AddPortrait(*portraits, names[i]);
    crewText->text = CrewText(names);
}

// The button

// Below an astronaut there is no dial, and his hatch is above it.
void EndMissionMenu::SetTarget(Player* player) {
    // Being on foot is asked before the platform, so an astronaut's button has one place on all
    // platforms. A null player counts as not on foot.
    const bool isOnFoot = player && player->Kind() == PlayerType::Astronaut;
    HudPlaces::Put(*endMissionButton->rect().parent(), isOnFoot           ? HudPlaces::endMissionOnFoot
                                                       : Platform::IsPC() ? HudPlaces::endMissionAboveDial
                                                                          : HudPlaces::endMission);
}

void EndMissionMenu::RunUpdate() {
    const Player* player = PlayerController::ActivePlayer();
    const bool isRecoverable = player && player->IsRecoverable(true);
    // A single frame in which the player is not recoverable sets the count back to zero, so a
    // vessel that bounces has to rest the full time again. The limit itself is not enough: at
    // exactly 2 seconds the button is still hidden.
    recoverableTime = isRecoverable ? recoverableTime + Clock::frameStep : 0;
    const bool isWanted = recoverableTime > restTime;
    endMissionButton->object().SetActive(isWanted);
}

void EndMissionMenu::OnEndMissionClicked() { Open(PlayerController::ActivePlayer(), true); }

// The summary

void EndMissionMenu::Open(Player* player, bool thenExit) {
    log->text = SummaryOf(player);
    ShowCrew(CrewOf(player));
    // Kept for OnRecoverClicked, so that the one taken out is the one the report describes, even
    // if another player has become active in the meantime.
    targetPlayer = player;
    exitAfterRecover = thenExit;
    screen->Open();
}

void EndMissionMenu::OnRecoverClicked() {
    // With no player this does nothing, yet the screen still closes and the exit still follows.
    Recover(targetPlayer.get());
    screen->Close();
    if (exitAfterRecover) GameManager::ExitToSpaceCenter();
}

void EndMissionMenu::Recover(Player* player) {
    if (!player) return;
    // The map's focus and the control are given up before the player leaves, so neither is left on
    // something that is gone, and the planet is read while the player is still there.
    if (MapFocusManager::main && MapFocusManager::main->focusTarget.Value() == player)
        MapFocusManager::main->SetFocusTarget(player->location->planet);
    if (player->IsPlayer()) PlayerController::SetPlayer(nullptr);
    if (player->Kind() != PlayerType::Flag) player->Leave(Crew::GoesHome);  // flags stay where they stand
}
