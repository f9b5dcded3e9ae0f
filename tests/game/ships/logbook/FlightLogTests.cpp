/*
 * Checks what flight logs tell about a vessel's journey, how histories are split and joined in
 * branches, and how a long history is shortened. No physics runs: the fixture puts a vessel in a
 * place or orbit, moves the clock and lets the logs look, and they record what changed since the
 * last look. The texts are then read back through the vessel's branch, which leads to its earlier
 * history as well.
 */
#include "game/ships/logbook/FlightLogs.h"

#include <gmock/gmock.h>

#include "game/ships/logbook/BranchManager.h"
#include "game/ships/logbook/LogText.h"
#include "game/ships/logbook/MissionSummary.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/time/TimewarpManager.h"
#include "tests/engine/TestScene.h"
#include "tests/game/space/planets/SolarSystem.h"

using testing::ElementsAre;

namespace {
// The least that a Player must answer. Its trajectory stays empty, so what the logs learn comes
// from the location.
class Vessel : public Player {
public:
    PlayerType Kind() const override { return PlayerType::Rocket; }
    void Leave(Crew) override {}
    void SetCustomName(const std::string&) override {}
    std::string DisplayName() const override { return ""; }
    SceneObject* GetControlTransform() const override { return nullptr; }
    bool IsLoaded() const override { return true; }
    const Trajectory& GetTrajectory() override { return trajectory; }
    Trajectory trajectory;
};
}

// Vessels are carried from place to place, and their logs look each time.
class FlightLogTest : public SceneTest {
protected:
    FlightLogTest() {
        // Points to the fixture's own member, so the destructor has to reset it before that member
        // is gone.
        Planetarium::main = &planetarium;
        scene.Add("world").Add<WorldSimulation>();
        for (Planet* planet : planetarium.planets) planet->resourceLoadState = LoadingState::Loaded;
    }
    ~FlightLogTest() override { Planetarium::main = nullptr; }

    Vessel& NewVessel() {
        SceneObject& object = scene.Add("vessel");
        Vessel& vessel = object.Add<Vessel>();
        // The location is set and filled before the logs are added, so they never meet a vessel
        // without a place.
        vessel.location = object.Add<WorldLocation>();
        Stand(vessel, "Earth");
        object.Add<FlightLogs>();
        return vessel;
    }
    static FlightLogs& LogsOf(Vessel& vessel) { return *vessel.object().Get<FlightLogs>(); }

    void Stand(Vessel& vessel, const char* planet) {
        Planet& ground = planetarium.GetPlanet(planet);
        vessel.location->SetValue({clock.worldTime, &ground, true, {0, 0, -ground.radius}, {}});
    }
    // At its lowest point; heights above the radius
    void Orbit(Vessel& vessel, const char* name, double periapsis, double apoapsis) {
        Planet& planet = planetarium.GetPlanet(name);
        const double low = planet.radius + periapsis, high = planet.radius + apoapsis;
        // Speed at the lowest point of an ellipse: v² = mass * (2 / r - 1 / a). With a = (low +
        // high) / 2, 1 / a becomes 2 / (low + high). The planet's mass already serves as the
        // gravitational parameter, so no constant is multiplied in. The velocity is at right
        // angles to the position, which makes this point the periapsis.
        const double speed = std::sqrt(planet.mass * (2 / low - 2 / (low + high)));
        vessel.location->SetValue({clock.worldTime, &planet, false, {0, 0, -low}, {speed, 0, 0}});
    }
    void Look(Vessel& vessel) {
        // A minute passes before each look, so records of different looks have different times.
        clock.worldTime += 60;
        LogsOf(vessel).Record();
    }
    std::vector<std::string> Texts(Vessel& vessel) {
        std::vector<std::string> texts;
        for (const LogRecord& record : BranchManager::OfFlight().branches.GetLogs(LogsOf(vessel).branch))
            texts.push_back(LogText::GetText(record));
        return texts;
    }

    Planetarium planetarium{planetFolder};
    TimewarpManager clock;
};

TEST_F(FlightLogTest, AJourneyToTheMoonAndBackIsToldAsItWent) {
    Vessel& vessel = NewVessel();
    LogsOf(vessel).NewSpawn(LaunchLocationId::LaunchPad_2);
    LogsOf(vessel).Log_Launch();
    // The number of lines already seen, so each step below compares only what it added.
    std::size_t told = Texts(vessel).size();
    // The steps build on each other and must stay in this order. The same low Moon orbit counts as
    // a capture when coming from afar and as reached when coming from the surface. An empty list
    // demands silence, as for the wide orbit around the Moon, which is not yet a capture.
    const struct {
        const char* place;
        std::function<void()> go;
        std::vector<std::string> tells;
    } ways[] = {
        {"on the pad", [&] { Stand(vessel, "Earth"); }, {}},
        {"a hop", [&] { Orbit(vessel, "Earth", 11000, 11001); }, {"Reached 10.0km altitude", "Reached 5000m altitude"}},
        {"low orbit",
         [&] { Orbit(vessel, "Earth", 30000, 31000); },
         {"Reached 15.0km altitude", "Reached low Earth orbit",
          "Passed the Karman line, leaving the atmosphere and reaching space"}},
        {"to the Moon", [&] { Orbit(vessel, "Earth", 30000, 15000000); }, {}},
        {"past the Moon", [&] { Orbit(vessel, "Moon", 20000, 9e8); }, {"Entered the sphere of influence of the Moon"}},
        {"a long way round it", [&] { Orbit(vessel, "Moon", 20000, 300000); }, {}},
        {"close to it", [&] { Orbit(vessel, "Moon", 20000, 21000); }, {"Captured into low Moon orbit"}},
        {"on the Moon", [&] { Stand(vessel, "Moon"); }, {"Landed on the surface of the Moon"}},
        {"off again", [&] { Orbit(vessel, "Moon", 20000, 21000); }, {"Reached low Moon orbit"}},
        {"home",
         [&] { Orbit(vessel, "Earth", 15000, 15000000); },
         {"Escaped the sphere of influence of the Moon", "Entered Earth's upper atmosphere"}},
        {"on Earth", [&] { Stand(vessel, "Earth"); }, {"Entered Earth's lower atmosphere"}},
    };
    for (const auto& [place, go, tells] : ways) {
        SCOPED_TRACE(place);
        go();
        Look(vessel);
        const auto all = Texts(vessel);
        EXPECT_EQ(std::vector(all.begin() + long(told), all.end()), tells);
        told = all.size();
    }
    const auto chosen = MissionSummary::Choose(BranchManager::OfFlight().branches.GetLogs(LogsOf(vessel).branch));
    EXPECT_EQ(LogText::GetText(chosen.front()), "Liftoff from Launchpad B");
}

TEST_F(FlightLogTest, PiecesThatDockAgainTellTheirCommonPastOnce) {
    Vessel &ship = NewVessel(), &lander = NewVessel();
    LogsOf(ship).NewSpawn(LaunchLocationId::LaunchPad_1);
    Orbit(ship, "Moon", 20000, 21000);
    Look(ship);
    const auto common = Texts(ship);
    // Three lines exist before the split; they must show up once, not twice, after the merge.
    ASSERT_EQ(common.size(), 3u);
    FlightLogs::OnSplit(ship, lander);
    Stand(lander, "Moon");
    Look(lander);
    // The ship climbs and returns while the lander is down. The expected story holds no line about
    // this, only the landing and the docking.
    Orbit(ship, "Moon", 400000, 410000);
    Look(ship);
    Orbit(ship, "Moon", 20000, 21000);
    Look(ship);
    FlightLogs::OnMerge(ship, lander);
    // Logged after the merge, so it follows the joined history.
    LogsOf(ship).Log_Docking();
    auto expected = common;
    expected.insert(expected.end(), {"Landed on the surface of the Moon", "Docked in low Moon orbit"});
    EXPECT_EQ(Texts(ship), expected);
}

TEST_F(FlightLogTest, ALogThatBeginsInFlightTellsNothingOfWhatWasBefore) {
    Vessel& old = NewVessel();
    Orbit(old, "Moon", 20000, 21000);
    // Continues a branch that has no records. The first look must take the orbit as the present
    // state and not tell it as something just reached.
    LogsOf(old).Load(17);
    Look(old);
    EXPECT_TRUE(Texts(old).empty());
    EXPECT_EQ(LogsOf(old).GetTrackerState().GetStatusText(), "In flight in Low Moon orbit");
}

TEST(Branches, AFileWithGapsOrCirclesStillHasAHistory) {
    const LogRecord first{LogType::Spawn, "Earth"}, second{LogType::Landed, "Moon"};
    Branches branches;
    // Its parent 99 does not exist, so the history begins here.
    branches.all[3] = {.parentA = 99, .events = {first}};
    // Branches 4 and 5 name each other as parents. Collecting the logs must come to an end all the
    // same and keep both events; the exact number is left open.
    branches.all[4] = {.parentA = 3, .parentB = 5, .events = {second}};
    branches.all[5] = {.parentA = 4, .events = {second}};
    EXPECT_GE(branches.GetLogs(4).size(), 2u);
    EXPECT_GE(branches.GetLogs(5).size(), 2u);
    EXPECT_EQ(branches.GetLogs(3).size(), 1u);
    EXPECT_TRUE(branches.GetLogs(99).empty());
    branches.KeepOnly({3});
    EXPECT_EQ(branches.all.size(), 1u);
}

TEST(MissionSummary, LongStoriesLeaveSmallStepsOut) {
    const auto at = [](double time, LogType type, std::vector<std::string> data = {}) {
        return LogRecord{type, "Earth", time, std::move(data)};
    };
    std::vector<LogRecord> history{at(10, LogType::Spawn, {"10"}),           at(20, LogType::Launch),
                                   at(60, LogType::ReachedHeight, {"5000"}), at(90, LogType::ReachedHeight, {"10000"}),
                                   at(130, LogType::ReachedKarmanLine),      at(5000, LogType::Landed)};
    // Five of the six records remain. With a seventh, the history counts as long and is cut down
    // to four.
    EXPECT_EQ(MissionSummary::Choose(history).size(), 5u) << "all but the start on the pad";
    history.push_back(at(5001, LogType::PlantedFlag));
    const auto chosen = MissionSummary::Choose(history);
    ASSERT_EQ(chosen.size(), 4u);
    const std::string text = MissionSummary::ToText(chosen);
    EXPECT_TRUE(text.starts_with("\n<size=40>")) << text;
    // Times count from the launch at 20, not from the spawn at 10: the Karman line at 130 becomes
    // 00:01:50, and the landing at 5000 becomes 01:23:00.
    for (const char* part :
         {"00:00:00", "<indent=290>Mission start at Runway 1</indent>\n", "00:01:50", "\n\n", "01:23:00"})
        EXPECT_THAT(text, testing::HasSubstr(part));
}
