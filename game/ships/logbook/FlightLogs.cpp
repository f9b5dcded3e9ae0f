/*
 * Compares a vessel's present place and motion with the state kept in its branch, and adds a
 * record for each difference worth telling. A timer runs these looks; launches, dockings, walks
 * and flags are logged directly when they happen. Splits and merges move a log on to new branches
 * that inherit the state, so what was known before isn't told again. A log needs a branch before
 * anything can be added to it.
 */
#include "game/ships/logbook/FlightLogs.h"

#include <array>

#include "game/ships/logbook/BranchManager.h"
#include "game/ships/logbook/LogText.h"
#include "game/ships/players/Player.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/MathUtility.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(FlightLogs)

namespace {
constexpr double lookPause = 0.75;                       // seconds of the game between two looks
constexpr double leavingSpeed = 2, leavingHeight = 300;  // m/s, metres above the ground
constexpr int heights[] = {15000, 10000, 5000};          // metres worth telling

// As LogText reads them, by the number of the orbit state
constexpr std::array docks = {"Docked_Surface",        "Docked_Suborbital", "Docked_Orbit_Low",
                              "Docked_Orbit_Transfer", "Docked_Orbit_High", "Docked_Escape"};
constexpr std::array walks = {"EVA_Surface",        "EVA_Suborbital", "EVA_Orbit_Low",
                              "EVA_Orbit_Transfer", "EVA_Orbit_High", "EVA_Escape"};

std::size_t StateNumber(const TrackerState& state) {
    // The result indexes docks and walks, so it must stay from 0 to 5. Landed, no orbit and
    // numbers out of range all give 0, the surface.
    const int number = int(state.orbitState);
    return state.landed || number < 0 || number > int(OrbitState::Esc) ? 0 : std::size_t(number);
}

// Spreads the looks of many vessels over different frames.
double FirstPause() {
    static double share = 0;
    // Steps of 0.618 around a circle of 1 keep neighbours apart: the first share is 0.618, the
    // next 0.236. That makes first pauses of about 0.84 s and 0.55 s, within 0.375 to 1.125 s.
    share = std::fmod(share + 0.618, 1);
    return lookPause / 2 + lookPause * share;
}

double Now() { return TimewarpManager::WorldTime(); }
FlightLogs& LogsOf(const Player& player) { return *player.object().Get<FlightLogs>(); }
}

Player& FlightLogs::player() const { return *object().Get<Player>(); }
// The branch must exist, which Record checks before it looks. The reference stays good while other
// branches are added, since a map doesn't move its entries.
TrackerState& FlightLogs::state() const { return BranchManager::OfFlight().branches.Find(branch)->state; }

const TrackerState& FlightLogs::GetTrackerState() const {
    static const TrackerState none;
    const Branch* found = BranchManager::OfFlight().branches.Find(branch);
    return found ? found->state : none;
}

// How its log begins

void FlightLogs::NewSpawn(LaunchLocationId place) {
    // With planet and landing filled in, the first look compares at once instead of going through
    // SeeFirst, and standing at the launch place is no landing.
    SetBranch(BranchManager::OfFlight().branches.CreateRoot(
        Now(), {.planetName = player().location->planet->name, .landed = true}));
    AddLog(LogType::Spawn, false, {std::to_string(int(place))});
}

void FlightLogs::Load(int savedBranch) {
    Branches& branches = BranchManager::OfFlight().branches;
    // The new root has an empty state, so the first look only takes in what is there.
    SetBranch(branches.Find(savedBranch) ? savedBranch : branches.CreateRoot(Now(), {}));
}

void FlightLogs::OnSplit(Player& first, Player& second) {
    // Both pieces start from what the whole had seen; neither reports its landing or orbit a
    // second time.
    const TrackerState state = LogsOf(first).GetTrackerState();
    const auto [one, other] = BranchManager::OfFlight().branches.SplitBranch(LogsOf(first).branch, Now(), state, state);
    LogsOf(first).SetBranch(one);
    LogsOf(second).SetBranch(other);
}

void FlightLogs::OnMerge(Player& first, Player& second) {
    FlightLogs& logs = LogsOf(first);
    // Only the state of the vessel that goes on is kept. That of the second ends with its old
    // branch.
    const TrackerState state = logs.GetTrackerState();
    logs.SetBranch(BranchManager::OfFlight().branches.MergeBranches(logs.branch, LogsOf(second).branch, Now(), state));
}

// Events

void FlightLogs::AddLog(LogType type, bool isTold, std::vector<std::string> data) {
    // The planet is the one the vessel is at now, so the record of a planet change carries the new
    // one.
    const LogRecord log{type, player().location->planet->name, MathUtility::RoundToDigits(Now(), 1), std::move(data)};
    BranchManager::OfFlight().branches.Find(branch)->events.push_back(log);
    // Records of other vessels are kept too, but without a message.
    if (isTold && player().IsPlayer()) MsgDrawer::ShowMsg(LogText::GetText(log));
}

void FlightLogs::Log_Launch() { AddLog(LogType::Launch, false); }
void FlightLogs::Log_Docking() { AddLog(LogType::Dock, true, {docks[StateNumber(state())]}); }
void FlightLogs::Log_PlantFlag() { AddLog(LogType::PlantedFlag, true); }

void FlightLogs::Log_SpaceWalk() {
    const bool stands = player().location->vel.IsShorterThan(leavingSpeed);  // his ship may still sway
    const std::size_t number = stands ? 0 : StateNumber(state());
    // At home, walks on the surface or on a suborbital path are too common to note; elsewhere each
    // one counts.
    if (number > 1 || !IsAtHome()) AddLog(LogType::SpaceWalk, true, {walks[number]});
}

// One look

void FlightLogs::OnStart() { Start(KeepRecording()); }

Task<> FlightLogs::KeepRecording() {
    // Only the first wait differs; after that the vessel keeps its own rhythm.
    for (double wait = FirstPause();; wait = lookPause) {
        co_await Seconds(wait);
        Record();
    }
}

void FlightLogs::Record() {
    if (!BranchManager::OfFlight().branches.Find(branch)) return;
    if (state().planetName.empty()) return SeeFirst();
    Record_PlanetChange();
    // Must come before the orbit, which reads the landed flag set here.
    Record_Landed();
    Record_Height();
    Record_Orbit();
    Record_Atmosphere();
}

// Where a log begins in the middle of a flight, all that is there already is no event.
void FlightLogs::SeeFirst() {
    TrackerState& seen = state();
    seen.planetName = player().location->planet->name;
    // Set before the orbit state, which is None for whatever has landed.
    seen.landed = IsLandedNow();
    seen.lastHeight = player().location->Height();
    seen.orbitState = seen.previousOrbitState = GetState(seen.landed);
    seen.atmosphereState = GetState();
}

void FlightLogs::Record_PlanetChange() {
    const std::string now = player().location->planet->name, before = state().planetName;
    if (now == before) return;
    AddLog(LogType::PlanetChange, true, {before, now});
    state().planetName = now;
}

bool FlightLogs::IsLandedNow() const {
    const WorldLocation& place = *player().location;
    // Landing takes rest, but leaving takes both speed and height. A hop at 50 m/s that stays
    // below 300 m is still landed, so coming down from it is no new landing.
    if (!state().landed) return player().IsAtRest();
    return place.vel.IsShorterThan(leavingSpeed) || place.GetHeightFromTerrain() < leavingHeight;
}

void FlightLogs::Record_Landed() {
    const bool now = IsLandedNow();
    // The exchange stands first so that the flag is updated even where nothing is logged, as at
    // home or on takeoff.
    if (now == std::exchange(state().landed, now) || !now || IsAtHome()) return;
    const Double3& place = player().location->pos;
    AddLog(LogType::Landed, true,
           {std::to_string(int(place.x)), std::to_string(int(place.y)), std::to_string(int(place.z))});
}

void FlightLogs::Record_Height() {
    // Kept on every planet, though only home tells heights. From 9000 to 15500 m in one look tells
    // 15000 and 10000; after a descent, the same height can be told again.
    const double height = player().location->Height(), before = std::exchange(state().lastHeight, height);
    if (!IsAtHome()) return;
    for (const int reached : heights)
        if (before <= reached && reached < height) AddLog(LogType::ReachedHeight, true, {std::to_string(reached)});
}

void FlightLogs::Record_Orbit() {
    using enum OrbitState;
    const OrbitState now = GetState(state().landed), old = state().orbitState, older = state().previousOrbitState;
    if (now == old) return;
    const char* event = nullptr;
    if (now == High && old == Esc) event = "Capture_High_Orbit";
    if (now == High && old == Trans) event = "Reached_High_Orbit";
    if (now == Low && (old == None || old == Sub)) event = "Reached_Low_Orbit";
    // The state before the last one tells where the vessel came from: Esc, Trans, Low is a
    // capture, while High, Trans, Low is a descent.
    if (now == Low && old == Trans) event = older == Esc ? "Capture_Low_Orbit" : "Descend_Low_Orbit";
    if (event) AddLog(LogType::Orbit, true, {event});
    // Moved on even when the change has no event, such as Low to Trans, since later events depend
    // on it.
    state().previousOrbitState = old;
    state().orbitState = now;
}

void FlightLogs::Record_Atmosphere() {
    using enum AtmosphereState;
    const AtmosphereState now = GetState(), old = std::exchange(state().atmosphereState, now);
    const auto is = [&](AtmosphereState from, AtmosphereState to) { return old == from && now == to; };
    const auto add = [&](const char* event) { AddLog(LogType::Atmosphere, true, {event}); };
    if (is(Upper, Lower)) add("Entered_Lower_Atmosphere");
    if (is(Outside, Upper)) add("Entered_Upper_Atmosphere");
    if (is(Lower, Upper) && !IsAtHome()) add("Left_Lower_Atmosphere");
    // At home, leaving the air has a record type of its own.
    if (is(Upper, Outside)) IsAtHome() ? AddLog(LogType::ReachedKarmanLine, true) : add("Left_Upper_Atmosphere");
}

bool FlightLogs::IsAtHome() const { return player().location->planet == Planetarium::main->originPlanet; }

AtmosphereState FlightLogs::GetState() const {
    const Planet& planet = *player().location->planet;
    const double height = player().location->Height();
    // Each limit belongs to the layer below it: exactly at the top of the atmosphere is still
    // Upper.
    if (!planet.hasAtmosphere || height > planet.atmosphere.height) return AtmosphereState::Outside;
    return height > planet.atmosphere.upperAtmosphereHeight ? AtmosphereState::Upper : AtmosphereState::Lower;
}

// By the lowest point that time warp allows
OrbitState FlightLogs::GetState(bool landed) const {
    using enum OrbitState;
    if (landed) return None;
    const auto orbit = Orbit::TryCreateOrbit(player().location->Value().ToTargetRelative(false), Encounters::Ignore);
    if (!orbit) return None;
    const double lowest = orbit->planet->lowestOrbit();
    // A path that would leave the SOI but is heading down to a low periapsis counts as Sub, since
    // it gets there first; on the way up the same path is Esc.
    const bool isLow = orbit->periapsis < lowest, comesDown = isLow && player().location->VerticalVelocity() < 0;
    if (orbit->apoapsis > orbit->planet->SOI && !comesDown) return Esc;
    if (isLow) return Sub;
    if (orbit->periapsis > 2.5 * lowest) return High;
    // With lowest at 1000, a periapsis of 1200 is Low with an apoapsis of 1400 and Trans with one
    // of 1600. A periapsis of 2600 was High already.
    return orbit->apoapsis > 1.5 * lowest ? Trans : Low;
}
