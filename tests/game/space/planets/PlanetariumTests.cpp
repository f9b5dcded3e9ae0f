/*
 * Loads the game's planet files and checks the sky and the data they make. Sky turns the positions
 * of bodies at a given time into heights above an observer's horizon, and with it the tests judge
 * when a morning is. Other tests check the tree of planets and moons, and the switch that takes
 * the air away. ProblemWith breaks one file in a copy of the folder and gives back the complaint,
 * so the files themselves stay untouched.
 */
#include "game/space/planets/Planetarium.h"

#include <fstream>

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "game/space/time/Mornings.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/settings/DevToggles.h"
#include "tests/game/space/planets/SolarSystem.h"

namespace {
// What the sky looks like from the space centre, or another place. Degrees.
struct Sky {
    explicit Sky(Planetarium& system, std::string_view ground = "Earth", const Double3& up = {0, 0, -1})
        : system(system), ground(system.GetPlanet(ground)), up(up.normalized()) {}
    Planetarium& system;
    Planet& ground;
    // Fixed to the turning ground, not to space, and of length 1, as the sums below need.
    const Double3 up;

    Double3 Towards(std::string_view body, double time) {
        // Positions are kept for one moment only, so they have to be set before they are read.
        // This moves the bodies of the shared system, too.
        system.UpdatePlanetLocations(time);
        const Double3 place =
            ground.SpaceToSurface_Pos(system.GetPlanet(body).solarSystemPosition - ground.solarSystemPosition, time);
        // The line from the planet's centre is shifted to the observer on the surface. For a near
        // body such as the moon this makes a difference.
        return (place - up * ground.radius).normalized();
    }
    double HeightOf(std::string_view body, double time) {
        // 0 is the horizon, 90 straight overhead, and below 0 the body is hidden by the ground.
        return std::asin(Double3::Dot(Towards(body, time), up)) / degrees;
    }
    // The ground moves east.
    bool IsInTheEast(std::string_view body, double time) {
        // Something at rest on the ground still moves in space, and that motion points east. Only
        // the sign is used later, so its length does not matter.
        const Double3 east = ground.SpaceToSurface_Pos(ground.SurfaceToSpace_Vel({}, up, time), time);
        return Double3::Dot(Towards(body, time), east) > 0;
    }
};

std::string ProblemWith(const std::string& file, const std::string& old, const std::string& changed) {
    // The process number keeps tests that run at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("planets" + std::to_string(getpid()));
    std::filesystem::copy(planetFolder, folder, std::filesystem::copy_options::recursive);
    std::string text = Files::ReadText(folder / file);
    // A file that no longer contains the old text would leave nothing to break; replace would then
    // throw because of the position npos.
    EXPECT_NE(text.find(old), std::string::npos) << old;
    text.replace(text.find(old), old.size(), changed);
    // The stream is a temporary, closed at the end of this line, so the text is on disk before the
    // planets are loaded.
    std::ofstream(folder / file) << text;
    std::string problem = "none";
    try {
        Planetarium system(folder);
    } catch (const std::exception& error) { problem = error.what(); }
    std::filesystem::remove_all(folder);
    return problem;
}
}

TEST(Planetarium, ANewWorldBeginsInTheMorning) {
    Planetarium system(planetFolder);
    Sky sky(system);
    EXPECT_NEAR(sky.HeightOf("Sun", newWorld), 26, 1);
    EXPECT_TRUE(sky.IsInTheEast("Sun", newWorld));
    EXPECT_NEAR(sky.HeightOf("Moon", newWorld), 30, 1);
    EXPECT_FALSE(sky.IsInTheEast("Moon", newWorld));
    // The lit share from the angle between moon and sun: together in the sky it is 0, opposite
    // each other 1, and 120 degrees apart (1 + 0.5) / 2 = 0.75.
    const double lit = (1 - Double3::Dot(sky.Towards("Moon", newWorld), sky.Towards("Sun", newWorld))) / 2;
    EXPECT_NEAR(lit, 0.75, 0.05);
}

TEST(Planetarium, EveryBodyShowsTheWayItGoes) {
    Planetarium system(planetFolder);
    system.UpdatePlanetLocations(newWorld);
    for (Planet* planet : system.planets) {
        SCOPED_TRACE(planet->name);
        const Trajectory& way = planet->GetTrajectory();
        // A body without an orbit has an empty list, yet its way must still tell where it is.
        EXPECT_EQ(way.orbits.size(), planet->hasOrbit ? 1u : 0u);
        EXPECT_LT(Double3::Distance(way.GetLocation(newWorld).pos, planet->location.pos), 1e-3);
    }
}

TEST(Planetarium, WarpingToTheMorningFindsOneAllYearRound) {
    Planetarium system(planetFolder);
    Planetarium::main = &system;
    Sky sky(system);
    TimewarpManager clock;
    TimewarpTo warpTo;
    clock.worldTime = newWorld;
    for (int day = 0; day < 400; ++day) {
        clock.TimewarpToMorning();
        const double morning = warpTo.warp->targetTime;
        // The clock stands exactly on the last morning from the second day on. Finding that same
        // one again would keep the loop in place.
        EXPECT_GT(morning, clock.worldTime);
        EXPECT_NEAR(sky.HeightOf("Sun", morning), 27.5, 2.5) << day;
        EXPECT_TRUE(sky.IsInTheEast("Sun", morning));
        // The warp is ended before the clock is set by hand, so that each day starts without one.
        clock.StopTimewarp(false);
        clock.worldTime = morning;
    }
    // The system is local to this test, so the global pointer must not be left on it.
    Planetarium::main = nullptr;
}

TEST(Planetarium, AMorningComesWhereverOneStands) {
    Planetarium system(planetFolder);
    const struct {
        const char* body;
        Double3 up;
        double height;  // of the sun: it climbs no higher on the far north's way round
    } cases[] = {
        {"Earth", {1, 0, 0}, 27.5}, {"Moon", {0, 0, -1}, 27.5}, {"Moon", {1, 0.5, 0}, 27.5}, {"Moon", {0.1, 1, 0}, 5}};
    for (const auto& [body, up, height] : cases) {
        SCOPED_TRACE(body);
        Sky sky(system, body, up);
        for (double now = newWorld; now < newWorld + 4e5; now += 1e5) {
            // An empty answer throws here, and the test fails.
            const double morning = Mornings::NextAt({now, &sky.ground, true, sky.up * sky.ground.radius}, now).value();
            EXPECT_GT(morning, now);
            // Somewhat more than one turn is allowed: while a body turns it also moves on round
            // the sun, so the sun need not be back after exactly one.
            EXPECT_LT(morning, now + 1.2 * sky.ground.dayLength);
            EXPECT_NEAR(sky.HeightOf("Sun", morning), height, 4);
            EXPECT_TRUE(sky.IsInTheEast("Sun", morning));
        }
    }
}

TEST(Planetarium, DevelopersCanTakeTheAirAway) {
    const Double3 low{0, 0, -Planetarium(planetFolder).originPlanet->radius};
    for (const bool off : {false, true}) {
        DevToggles::disableAtmospheres.value = off;
        // A new system is loaded after each change of the switch, and the density is read at
        // ground level.
        EXPECT_EQ(Planetarium(planetFolder).originPlanet->GetAirDensity(low) == 0, off);
    }
    // The switch is shared by the whole program and would take the air from later tests.
    DevToggles::disableAtmospheres.value = false;
}

TEST(Planetarium, PutsMoonsBesideTheirPlanets) {
    Planetarium system(planetFolder);
    system.UpdatePlanetLocations(5e6);
    const Planet &mars = system.GetPlanet("Mars"), &phobos = system.GetPlanet("Phobos");
    EXPECT_EQ(phobos.solarSystemPosition, mars.solarSystemPosition + phobos.location.pos);
    // With an eccentricity of 0.016 the distance swings by at most that share of 469 km, about 7.5
    // km, to either side.
    EXPECT_NEAR(phobos.location.Radius(), 469e3, 0.016 * 469e3);
    EXPECT_TRUE(mars.IsInsideSOI(phobos.solarSystemPosition));
    // Sun, Mars, Phobos: two steps down from the star.
    EXPECT_EQ(phobos.orbitalDepth, 2);
    system.DirectInitialize();
    EXPECT_EQ(mars.satellites.size(), 2u);
}

TEST(Planetarium, NamesTheFaultInAPlanetFile) {
    // A value that cannot be read, such as a word for a number, is reported under the file's name.
    // One that can be read but does not fit is reported under the body's name.
    const struct {
        const char *file, *old, *changed, *problem;
    } cases[] = {
        {"Moon.json", "\"Earth\"", "\"Urth\"", "Moon: orbitData.parentBody: there is no body called Urth"},
        {"Earth.json", "\"Sun\"", "\"Moon\"", "Earth: orbitData.parentBody: the parents lead round in a circle"},
        {"Mars.json", "169500", "-169500", "Mars: radius: a number above 0 is wanted"},
        {"Mars.json", "0.0934", "1.0934", "Mars: orbitData.eccentricity: a number from 0 to below 1 is wanted"},
        {"Mars.json", "169500", "\"wide\"", "Mars.json: radius: "},
        {"Moon.json", "TidallyLocked", "Tidally", "Moon.json: rotationType: there is no rotation type called Tidally"},
        {"Moon.json", "TidallyLocked", "TidallyLockedToFirstMoon", "Moon: rotationType: it has no moon to turn with"},
        {"Moon.json", "\"hasOrbit\": true", "\"hasOrbit\": false", "Moon: "},
    };
    // Only a part of the message has to match. The second call to ProblemWith, for the text, runs
    // only when the check fails.
    for (const auto& [file, old, changed, problem] : cases)
        EXPECT_NE(ProblemWith(file, old, changed).find(problem), std::string::npos)
            << ProblemWith(file, old, changed) << "\n is not about " << problem;
}
