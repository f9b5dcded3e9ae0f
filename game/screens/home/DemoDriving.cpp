// How scripts look at planets, in the terrain's demonstration:
//
//   look Earth 45 -35 20000 0 25 9
//
// From latitude 45, longitude -35, 20 km above the ground, to the north (90: east), 25 degrees down, at 9 o'clock
// there.
#include "engine/scene/AtStart.h"
#include "game/screens/home/DemoView.h"
#include "game/screens/home/TerrainDemoScene.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/TeleportTarget.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
using Command = DrivingScript::Command;

Task<> Look(DrivingScript&, Command command) {
    // Word 0 is the command itself, so the planet is word 1 and the numbers are words 2 to 7. The
    // command is taken by value: it lives in the coroutine, and this reference to it stays valid
    // across the waits.
    const auto number = [&](std::size_t word) { return DrivingScript::Number(command, word); };
    const Ref<TerrainDemoScene> demo = TerrainDemoScene::main;
    if (!demo) throw DrivingScript::Wrong(command, "only the scene TerrainDemo looks at planets");
    const TeleportTarget target{.planet = &Planetarium::main->GetPlanet(command.words[1]),
                                .latitude = number(2),
                                .longitude = number(3),
                                .surfaceHeight = number(4)};
    // The time comes first, because the planets' locations and the viewpoint are both worked out
    // from it.
    demo->clock.worldTime = DemoView::TimeOfHour(*target.planet, target.SurfaceDirection(), number(7));
    Planetarium::main->UpdatePlanetLocations(demo->clock.worldTime);
    // Worked out anew at each call: once to say where terrain is needed, and again when the ground
    // there has loaded.
    const auto place = [&] { return target.GetLocation(demo->clock.worldTime, 0); };
    co_await demo->worldEnvironment->InstantLoadTerrainIE(place().GetSolarSystemPosition(), {});
    // The scene can be closed while the terrain loads, so the reference is checked again.
    if (!demo) co_return;
    DemoView::From(*demo->cameras->worldCamera, place(), number(5), number(6));
    co_await RealSeconds(0.1);
}

AT_START {
    DrivingScript::AddCommand({"look", "look PLANET LATITUDE LONGITUDE METRES HEADING DOWN HOUR", 7, 7, {}, Look});
};
}
