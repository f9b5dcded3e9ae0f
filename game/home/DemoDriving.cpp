// How scripts look at planets, in the terrain's demonstration:
//
//   look Earth 45 -35 20000 0 25 9   # from latitude 45, longitude -35, 20 km above the ground, to the north (90:
//   east),
//                                    # 25 degrees downwards, at 9 o'clock there
#include "game/developer/DrivingScript.h"
#include "game/environment/WorldEnvironment.h"
#include "game/flight/cameras/WorldCameras.h"
#include "game/home/DemoView.h"
#include "game/home/TerrainDemoScene.h"
#include "game/planets/Planetarium.h"
#include "game/planning/TeleportTarget.h"

namespace {
using Command = DrivingScript::Command;

constexpr double wholeTurn = 2 * std::numbers::pi;

// Hours since midnight where that direction is up
double HourAt(const Planet& planet, const Double3& up, double time) {
    // The sun lies at the origin of the solar system, so the negated position points from the
    // planet to it.
    Double3 noon = planet.SpaceToSurface_Pos(-planet.solarSystemPosition, time);
    // Without its height the direction tells the angle around the axis alone, so latitude and
    // season don't shift the hour.
    noon.y = 0;
    // The angle from noon runs from minus half a turn to half a turn, so the result lies between 0
    // and 24: a quarter turn gives 12 + 6 = 18, or 6 the other way.
    return 12 +
           24 * std::atan2(Double3::Dot(up, Double3::Cross(noon, Double3::up)), Double3::Dot(up, noon)) / wholeTurn;
}

// Tries 2000 moments over a little more than one rotation and keeps the nearest. A planet turning
// 0.001 radians a second gives about 7540 seconds, in steps of 3.77.
double TimeOfHour(const Planet& planet, const Double3& up, double hour) {
    constexpr int steps = 2000;
    const double turned = planet.GetPlanetRotation(DemoView::evening + 1) - planet.GetPlanetRotation(DemoView::evening);
    const double day = 1.2 * wholeTurn / std::abs(turned);  // seen from the sun it is a little longer
    double best = DemoView::evening, nearest = 24;
    for (int i = 0; i < steps; ++i) {
        const double time = DemoView::evening + day * i / steps;
        // HourAt reads the planet's current position, so it must be moved for each try. It is left
        // at the last one tried, which is why Look updates the locations again.
        Planetarium::main->UpdatePlanetLocations(time);
        // Takes the short way round the clock: 23.5 against 0.5 is 1 hour off, not 23.
        const double off = std::abs(std::remainder(HourAt(planet, up, time) - hour, 24));
        if (off < nearest) nearest = off, best = time;
    }
    return best;
}

Task<> Look(DrivingScript&, Command command) {
    const auto number = [&](std::size_t word) { return DrivingScript::Number(command, word); };
    const Ref<TerrainDemoScene> demo = TerrainDemoScene::main;
    if (!demo) throw DrivingScript::Wrong(command, "only the scene TerrainDemo looks at planets");
    const TeleportTarget target{.planet = &Planetarium::main->GetPlanet(command.words[1]),
                                .latitude = number(2),
                                .longitude = number(3),
                                .surfaceHeight = number(4)};
    demo->clock.worldTime = TimeOfHour(*target.planet, target.SurfaceDirection(), number(7));
    Planetarium::main->UpdatePlanetLocations(demo->clock.worldTime);
    // Reads the clock at each call, so the camera below is placed for the time after loading.
    const auto place = [&] { return target.GetLocation(demo->clock.worldTime, 0); };
    co_await demo->worldEnvironment->InstantLoadTerrainIE(place().GetSolarSystemPosition(), {});
    // The scene may have closed while the terrain loaded.
    if (!demo) co_return;
    DemoView::From(*demo->cameras->worldCamera, place(), number(5), number(6));
    co_await RealSeconds(0.1);
}

// The comma expression registers the command while the constant is initialised, so nothing has to
// call it.
const bool known =
    (DrivingScript::AddCommand({"look", "look PLANET LATITUDE LONGITUDE METRES HEADING DOWN HOUR", 7, 7, {}, Look}),
     true);
}
