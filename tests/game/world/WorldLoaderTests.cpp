/*
 * Checks how a resting place is fitted to the ground as it is drawn now. Mars gets level ground at
 * 50, and each record tells how high the ground was when the thing came to rest.
 */
#include "game/world/WorldLoader.h"

#include <gtest/gtest.h>

#include "game/settings/Settings.h"
#include "tests/game/planets/SolarSystem.h"

namespace {
class Plateau : public HeightSource {
public:
    double GetTerrainHeight(const Double3&) const override { return 50; }
};
}

// Ground that is drawn coarser lifts what rested on it before, but nothing that has only now been set down.
TEST(WorldLoader, OnlyWhatRestedOnOtherGroundMoves) {
    Planetarium system(planetFolder);
    Planet& mars = system.GetPlanet("Mars");
    mars.heightGenerator = std::make_unique<Plateau>();
    mars.resourceLoadState = LoadingState::Loaded;
    // The settings are shared by the whole program, so the old value is kept and put back at the
    // end.
    const int before = std::exchange(Settings::graphicsSettings.terrainTextures, 2);
    const struct {
        const char* name;
        StationaryData record;
        double rise;
    } cases[] = {{"just set down", StationaryData::New(), 0}, {"rested on finer ground", {47, {}, 0}, 3}};
    for (const auto& [name, record, rise] : cases) {
        SCOPED_TRACE(name);
        Location place{0, &mars, true, {0, mars.radius + 55, 0}, {}};
        Double3 rotation;
        StationaryData now = record;
        WorldLoader::ConvertToCurrentTerrain(place, rotation, now);
        EXPECT_NEAR(place.Height(), 55 + rise, 1e-3);
    }
    Settings::graphicsSettings.terrainTextures = before;
}
