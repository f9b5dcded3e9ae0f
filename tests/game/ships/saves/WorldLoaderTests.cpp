/*
 * Saves rockets and flags over ground of a known height, changes the ground or the record of it,
 * and checks where they are after loading. What rested has to rest on the ground there is now, and
 * what flew has to keep its orbit. The correction comes when an object's physics is loaded, so the
 * tests switch that state by hand. The ground and the quality setting are set apart from each
 * other, and a test that changes one must change the other to match.
 */
#include "game/space/world/WorldLoader.h"

#include "game/space/world/places/StaticObject.h"
#include "game/tools/settings/Settings.h"
#include "tests/game/ships/saves/SavedWorld.h"

namespace {
// Every quality has ground of its own: a metre higher each, and steeper.
class StepGround final : public HeightSource {
public:
    explicit StepGround(int quality) : quality(quality) {}
    // The same at every place: 5 at quality 0, and 7 at quality 2.
    double GetTerrainHeight(const Double3&) const override { return 5 + quality; }

private:
    const int quality;
};

class WorldLoaderTest : public SavesTest {
protected:
    WorldLoaderTest() { Use(0); }
    // The settings outlive the test, so the next one would otherwise start with this quality.
    ~WorldLoaderTest() override { Settings::graphicsSettings.terrainTextures = 0; }
    void Use(int quality) { Settings::graphicsSettings.terrainTextures = quality; }
    // Puts the ground in and marks it as loaded. A new SavedWorld has an Earth of its own and
    // needs this again.
    static void LayGround(SavedWorld& world, int quality) {
        world.earth().heightGenerator = std::make_unique<StepGround>(quality);
        world.earth().resourceLoadState = LoadingState::Loaded;
    }
};
}

TEST_F(WorldLoaderTest, WhatStillSlidesWhenNobodyLooksHasLanded) {
    const struct {
        double speed;
        bool landed;
    } cases[] = {{0, true}, {3, true}, {12, false}};
    for (const auto& [speed, landed] : cases) {
        SCOPED_TRACE(speed);
        SavedWorld world;
        LayGround(world, 0);
        Rocket& rocket = world.Launch("First orbit");
        world.Fly(1);
        rocket.SetVelocity(Double3::right * speed);
        world.Fly(0.02);
        // Made while the rocket still slides, before it is unloaded. Unloading and loading each
        // have to judge the speed themselves, and must come to the same answer.
        const GameSave save = GameSave::Create();
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        EXPECT_EQ(rocket.GetTrajectory().stationary, landed);
        GameSave::Load(save, false);
        EXPECT_EQ(world.rocket().GetTrajectory().stationary, landed);
    }
}

TEST_F(WorldLoaderTest, FlagsStandOnTheGroundWithoutARecordOfIt) {
    for (const double height : {0., 5.}) {  // from smooth planets, and from real ones
        SavedWorld world;
        LayGround(world, 0);
        // The direction has length 1, as 0.36 + 0.64 is 1, so the flag is exactly this height
        // above the radius.
        const Location place{0, &world.earth(), true, Double3(0.6, 0, -0.8) * (world.earth().radius + height), {}};
        FlagSave save;
        save.location = LocationSave(place);
        save.CreateFlag(0);
        StaticObject::PositionAll(place);
        // The ground is at 5, so the flag saved at 0 is lifted and the one saved at 5 stays.
        EXPECT_NEAR(WorldSimulation::main->flags()[0]->location->Height(), 5, 1e-3) << height;
    }
}

TEST_F(WorldLoaderTest, WhatStoodStandsOnTheNewGroundAndWhatFlewFliesOn) {
    std::optional<SavedWorld> world(std::in_place);
    LayGround(*world, 0);
    Rocket& standing = world->Launch("First orbit");
    Rocket& flying = world->Launch("First orbit");
    Location orbit = flying.location->Value().ToTargetRelative(false);
    orbit.pos = {0, 0, -(world->earth().radius + 30000)};
    // The speed of a circular orbit, with mass already holding the gravitational constant. It is
    // at right angles to the position, so the radius stays the same in flight and can be compared
    // at the end.
    orbit.vel = {std::sqrt(world->earth().mass / orbit.pos.magnitude()), 0, 0};
    flying.physics->SetLocationAndState(orbit, {}, {}, PhysicsLoadState::Unloaded);
    world->Fly(1);
    const double before = standing.location->Height(), radius = flying.location->Radius();
    PlayerController::SetPlayer(&standing);
    GameSave save = GameSave::Create();
    EXPECT_EQ(save.rocketSaves[0].stationaryData.terrainMip, 0);

    Use(2);
    LayGround(*world, 2);
    GameSave::Load(save, false);
    const auto rockets = WorldSimulation::main->rockets();
    GameSave::Create();  // saving before they were near changes nothing
    // Still the old height, as its physics has not been loaded over the new ground.
    EXPECT_NEAR(rockets[0]->location->Height(), before, 0.1);
    rockets[0]->physics->SwitchState(PhysicsLoadState::Loaded_Physics);
    rockets[0]->physics->RunFixedUpdate();
    // The ground went from 5 to 7, and the rocket rises by the same 2.
    EXPECT_NEAR(rockets[0]->location->Height(), before + 2, 0.1);
    EXPECT_EQ(rockets[0]->physics->stationaryData.terrainMip, 2);
    rockets[1]->physics->SwitchState(PhysicsLoadState::Loaded_Physics);
    rockets[1]->physics->RunFixedUpdate();
    EXPECT_NEAR(rockets[1]->location->Radius(), radius, 5);
}

TEST_F(WorldLoaderTest, WhoRestedInAnOlderVersionRestsOnTodaysGround) {
    const struct {
        const char* name;
        double then, sunk;  // metres: how much lower the ground was, and how deep the ship is in it
    } cases[] = {{"nothing has changed", 0, 0}, {"higher ground", 4, 0}, {"lower ground", -8, 0}, {"sunk", 0, 30}};
    for (const auto& [name, then, sunk] : cases) {
        SCOPED_TRACE(name);
        SavedWorld world;
        LayGround(world, 0);
        const double before = world.Launch("First orbit").location->Height();
        world.Fly(1);
        GameSave save = GameSave::Create();
        // Makes the save say that the ground was lower than it is. With 4, today's ground is 4
        // above the recorded one, so the ship has to come up by 4; with -8 it goes down by 8.
        save.rocketSaves[0].stationaryData.terrainHeight -= float(then);
        // Shortens the way from the planet's centre by about 30 and keeps the direction.
        save.rocketSaves[0].location.position =
            save.rocketSaves[0].location.position * (1 - sunk / world.earth().radius);
        GameSave::Load(save, false);
        Rocket& ship = world.rocket();
        // The second visit shows that the correction is made once: if it were added again, the
        // ship would be off by another 4 or 8.
        for (int visits = 0; visits < 2; ++visits) {
            ship.physics->SwitchState(PhysicsLoadState::Loaded_Physics);
            if (sunk > 0) EXPECT_GT(ship.location->Height(), 5);
            else EXPECT_NEAR(ship.location->Height(), before + then, 0.1);
            ship.physics->SwitchState(PhysicsLoadState::Unloaded);
        }
    }
}
