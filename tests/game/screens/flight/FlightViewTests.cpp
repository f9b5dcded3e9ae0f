// What the player sees of a flight, without a window.
#include "engine/graphics/Camera.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/flight/controls/PlayerSwitching.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/cameras/HillsInSight.h"
#include "game/ships/cameras/ShipInSight.h"
#include "game/ships/cameras/WalkerInSight.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/scatter/Clearing.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/ui/MsgDrawer.h"
#include "tests/game/ships/aero/SeaWorld.h"
#include "tests/game/ships/astronauts/Outside.h"

// The orbit counts, not just the height: at 2 descent heights a round orbit keeps the ground
// below, a faster one that leaves doesn't. At 3.1 heights the old answer stands, so `before`
// decides there and the view doesn't flip to and fro.
TEST(FlightView, TheGroundIsBelowUntilTheOrbitIsHigh) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    const double radius = world.earth().radius, low = world.earth().timewarpHeight_Descend;
    const struct {
        const char* name;
        double height, speed;  // in descent heights; of a round orbit there, going level
        bool before, groundBelow;
    } cases[] = {
        {"near the ground", 0.5, 1, false, true},
        {"thrown up", 2, 0.3, false, true},
        {"low orbit", 2, 1, false, true},
        {"high orbit", 5, 1, true, false},
        {"leaving", 2, 1.5, true, false},
        {"falling from far", 9, 0, true, false},
        {"at the edge, from below", 3.1, 1, true, true},
        {"at the edge, from above", 3.1, 1, false, false},
    };
    for (const auto& [name, height, speed, before, groundBelow] : cases) {
        SCOPED_TRACE(name);
        // A round orbit needs the speed sqrt(mass / away), so mass already holds the gravitational
        // constant. Of the factors in the table, 1.5 is more than the root of 2, about 1.41, so
        // that ship escapes; 0.3 falls back into the planet.
        const double away = radius + height * low, round = std::sqrt(world.earth().mass / away);
        world.time.worldTime += 1;
        rocket.location->SetValue({world.time.worldTime, &world.earth(), false, {0, 0, -away}, {round * speed, 0, 0}});
        const Location place = rocket.location->Value();
        EXPECT_EQ(WorldCameraController::SurfaceView_Game(&rocket, &place, before), groundBelow);
    }
}

TEST(FlightView, AWalkerIsHiddenByWhatStandsBetween) {
    Outside world;
    const Astronaut_EVA& walker = world.PutOnGround();
    SceneObject &eye = world.scene.Add("Eye"), &wall = world.scene.Add("Wall");
    eye.Add<Camera>();
    const WalkerInSight& sight = eye.Add<WalkerInSight>();
    const Double3 towards = walker.rb->transform().forward(), here = walker.Position();
    // The eye is 20 in front of him: a wall 10 in front stands halfway between them, one at -10
    // lies beyond him.
    eye.transform.SetPosition(here + towards * 20);
    wall.Add<BoxCollider>([](BoxCollider& box) { box.size = Double3::one * 3; });
    const struct {
        const char* name;
        double away;
        int layer;
        bool hidden;
    } cases[] = {
        {"a wall between", 10, Layer::Default, true},
        {"behind him", -10, Layer::Default, false},
        {"a hill", 10, Layer::TerrainCollider, false},
    };
    for (const auto& [name, away, layer, hidden] : cases) {
        SCOPED_TRACE(name);
        wall.layer = layer;
        wall.transform.SetPosition(here + towards * away);
        EXPECT_EQ(sight.IsHidden(walker), hidden);
    }
}

TEST(FlightView, PlantsFadeBeforeAShipThatStandsOnTheGround) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.scene.Add("Eye").Add<ShipInSight>();
    world.Fly(3);
    // Clearing::now is static, and ShipInSight on the eye keeps it up while frames run. The gap
    // has to have its middle at the ship's centre of mass.
    EXPECT_GT(Clearing::now.open, 0.9);
    EXPECT_LT(Double3::Distance(Clearing::now.middle, rocket.rb->centreOfMass()), 0.1);
    rocket.rb->SetVelocity(world.padPosition().normalized() * 40);
    world.Fly(3);
    EXPECT_EQ(Clearing::now.open, 0);
}

namespace {
// A wall of hills north of the pad
struct Ridge : HeightSource {
    static constexpr double away = 60, height = 40;
    Ridge() { maxTerrainHeight = height; }
    double GetTerrainHeight(const Double3& direction) const override {
        const double north = direction.normalized().y * 318550;
        // Shaped like a roof: 40 high at 60 north, 20 at 50 and 70, nothing up to 40 and from 80
        // on. Without std::max the slopes would run on below zero.
        return height * std::max(0.0, 1 - std::abs(north - away) / 20);
    }
};
}

TEST(FlightView, HillsBetweenLiftTheCameraAboveThem) {
    TestWorld world;
    world.earth().heightGenerator = std::make_unique<Ridge>();
    const Double3 pad = world.padPosition(), up = pad.normalized(), ship = pad + up * 2;
    const struct {
        const char* name;
        double north, height, least, most;
    } cases[] = {
        {"behind the ridge", 100, 10, 20, 35},  // its crest stands 32° high
        {"before it", 35, 10, 0, 0},           {"on the other side", -100, 10, 0, 0},
        {"high above it", 100, 90, 0, 0},      {"looking up on level ground", -50, -20, 0, 0},
    };
    for (const auto& [name, north, height, least, most] : cases) {
        SCOPED_TRACE(name);
        const Double3 eye = ship + Double3::up * north + up * height;
        // From the ship, 2 above the pad, the crest is 38 up and 60 away: atan(38 / 60), about
        // 32°. The first eye stands at atan(10 / 100), about 6°, which leaves some 26°. At 90 high
        // it stands at 42°, above the crest already.
        const double rise = DegreesOverHills(WorldView::FromPlanet_Pos(ship), WorldView::FromPlanet_Pos(eye));
        EXPECT_GE(rise, least);
        EXPECT_LE(rise, most);
    }
}

// Within 0.2 of the surface the camera moves to 0.2 on the side where it was wanted: 0.05 below
// becomes 0.2 below. Farther off it stays where it is.
TEST(FlightView, TheCameraKeepsOutOfTheWatersSurface) {
    SeaWorld world;
    GameCamera& camera = GameCamera::AddTo(world.scene, "Camera");
    camera.distance = 10;  // looking straight down
    const double sea = HeightSource::seaLevel;
    const struct {
        double wanted, kept;
    } cases[] = {{sea + 3, sea + 3}, {sea + 0.05, sea + 0.2}, {sea - 0.05, sea - 0.2}, {sea - 3, sea - 3}};
    for (const auto& [wanted, kept] : cases) {
        const Double3 up = world.padPosition().normalized();
        // The camera hangs `distance` above its focus, so the focus goes 10 below the wanted
        // place: for sea + 3 it lies at sea - 7.
        camera.focusPoint = WorldView::FromPlanet_Pos(world.padPosition() + up * (wanted - camera.distance));
        camera.PositionCamera(true);
        const Double3 place = WorldView::ToPlanet_Pos(camera.cameraHolder->transform.position());
        EXPECT_NEAR(place.magnitude() - world.earth().radius, kept, 1e-3);
    }
}

TEST(FlightView, AChangeOfPlayerGlides) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(1);
    const Double3 before = WorldView::main->viewLocation.pos;
    // The jump of 30 wears off in a quarter of a second. At an even pace 0.1 s would leave 30 × (1
    // - 0.1 / 0.25) = 18, within the bounds of 15 and 30.
    PlayerController::SetOffset({0, 30, 0}, 0.25f);
    world.Fly(0.1);
    const double soon = Double3::Distance(WorldView::main->viewLocation.pos, before);
    EXPECT_GT(soon, 15);
    EXPECT_LT(soon, 30);
    world.Fly(3);
    EXPECT_LT(Double3::Distance(WorldView::main->viewLocation.pos, rocket.location->pos), 0.11);
}

TEST(FlightView, NobodyFarAwayIsTakenOver) {
    TestWorld world;
    Rocket &other = world.Launch("First orbit"), &own = world.Launch("First orbit");
    std::string told;
    struct : Object {
    } listener;
    MsgDrawer::onShow.Add(&listener, [&](const std::string& text, bool) { told = text; });
    // Two radii from the middle are one radius above the ground. ToNext must keep the present
    // player then, and say why.
    const double away = 2 * world.earth().radius;
    other.physics->SetLocationAndState({0, &world.earth(), false, {away, 0, 0}, {0, 0, 1000}}, {}, {},
                                       PhysicsLoadState::Unloaded);
    PlayerSwitching::ToNext();
    EXPECT_EQ(PlayerController::ActivePlayer(), &own);
    EXPECT_EQ(told, "No nearby Players to control");
}

TEST(FlightView, NobodyFliesSpentBoosters) {
    TestWorld world;
    Rocket& ship = world.Launch("First orbit");
    for (int stage = 0; stage < 2; ++stage) ship.staging->TriggerStage(), world.Fly(0.2);
    // With nothing cast off there would be nobody to pass over, and the test would prove nothing.
    ASSERT_GT(WorldSimulation::main->rockets().size(), 1u);
    PlayerSwitching::ToNext();
    EXPECT_EQ(PlayerController::ActivePlayer(), &ship);
}

TEST(FlightView, ShocksAreFeltNearby) {
    TestWorld world;
    const Double3 here = WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos);
    // What is felt falls evenly with distance: 0.8 × (1 - 1500 / 3000) = 0.4. Beyond 3000 it stays
    // 0 and doesn't turn negative.
    const struct { double away, felt; } cases[] = {{0, 0.8}, {1500, 0.4}, {3000, 0}, {9000, 0}};
    for (const auto& [away, felt] : cases) {
        CameraShake::Clear();
        CameraShake::Add(0.8f, 2, here + Double3::up * away);
        EXPECT_NEAR(CameraShake::Now(), felt, 1e-6);
    }
    // Shakes are kept in static state: one left over would be felt in the next test.
    CameraShake::Clear();
}

TEST(Ground, CarriesWhatComesDownFarFromThePad) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(2);
    const double standing = rocket.location->Height();
    // The direction has length 1 as it stands, since 0.36 + 0.64 = 1. The ship starts 0.3 above
    // the height measured on the pad and has to come down to that same height here.
    const Double3 up = Double3(0.6, 0, -0.8), place = up * (world.earth().radius + standing + 0.3);
    rocket.physics->SetLocationAndState({world.time.worldTime, &world.earth(), true, place, {}},
                                        ToEuler(FromTo(Double3::up, up)), {}, PhysicsLoadState::Unloaded);
    world.Fly(5);
    // It was put there as Unloaded; the body has to be back before its velocity can be asked.
    ASSERT_TRUE(rocket.PhysicsMode());
    EXPECT_NEAR(rocket.location->Height(), standing, 0.1);
    EXPECT_LT(rocket.rb->velocity().magnitude(), 0.01);
}
