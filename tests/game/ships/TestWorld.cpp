/*
 * Builds a flight scene from a sun, a home planet and a slab of ground at the pad, and puts
 * rockets into it. The planetarium is made main and its planets are placed before the managers and
 * the ground are added. Launch assembles a rocket at the pad and makes it the player's; LaunchAt
 * builds on it and moves the rocket. FlyUntil then runs the frames.
 */
#include "tests/game/ships/TestWorld.h"

#include "game/space/terrain/TerrainColliderManager.h"
#include "tests/game/ships/ReadyRocket.h"

namespace {
// The home planet of the game, alone and without a day, so that flights can be checked by hand.
std::vector<PlanetData> Bodies(bool withAir) {
    PlanetData sun, earth;
    sun.name = "Sun";
    sun.radius = 34785000;
    sun.gravity = 274;
    sun.isSun = true;
    earth.name = "Earth";
    earth.radius = 318550;
    earth.gravity = 9.8;
    earth.hasOrbit = true;
    earth.orbitData = {.parentBody = "Sun", .semiMajorAxis = 7480000000, .eccentricity = 0.0167};
    earth.dayLength = 19370;
    earth.timewarpHeight_Ascend = earth.timewarpHeight_Descend = 20000;
    earth.hasAtmosphere = withAir;
    earth.atmosphere.densityCurve = 6.5;
    earth.atmosphere.minHeatingVelocityMultiplier = 1.6f;
    return {sun, earth};
}
}

// `fresh` is declared ahead of the planetarium and the scene, so frames and physics are reset and
// started before either exists.
TestWorld::TestWorld(bool withAir) : planetarium(Bodies(withAir), "Earth"), scene(Scenes::New("Flight")) {
    Planetarium::main = &planetarium;
    planetarium.UpdatePlanetLocations(0);
    scene.Add("parts").Add<PartsLoader>().LoadAllPartsNow();
    SceneObject& managers = scene.Add("managers");
    managers.Add<WorldView>().SetViewLocation({0, &earth(), true, padPosition(), {}});
    managers.Add<WorldSimulation>();
    scene.Add("Solid ground").Add<TerrainColliderManager>();
    managers.Add<GameManager>();

    SceneObject& ground = scene.Add("ground");
    ground.layer = Layer::TerrainCollider;
    // Turning 270 degrees about x takes y to -z, which is up at a pad that lies at z = -radius.
    ground.transform.SetRotation(FromEuler({270, 0, 0}));
    ground.Add<TestGround>().place = padPosition();
    ground.transform.SetPosition(WorldView::FromPlanet_Pos(padPosition()));
    ground.Add<BoxCollider>([](BoxCollider& box) {
        box.size = {4000, 10, 4000};
        // Half of the 10 m thickness lies below the centre, so the top face is level with the pad.
        box.centre = {0, -5, 0};
    });
}

TestWorld::~TestWorld() {
    // The members go after this body, so main is cleared while the planetarium still exists.
    PlayerController::SetPlayer(nullptr);
    Planetarium::main = nullptr;
}

Rocket& TestWorld::Launch(const std::string& blueprint) { return Launch(ReadyRocket(blueprint)); }

Rocket& TestWorld::Launch(const BuildSave& save) {
    Rocket* rocket = RocketAssembly::CreateRocketFromBlueprint(
        save, {.position = WorldView::FromPlanet_Pos(padPosition()), .rotation = FromEuler({270, 0, 0})});
    PlayerController::SetPlayer(rocket);
    return *rocket;
}

Rocket& TestWorld::LaunchAt(const Double3& place, const BuildSave& save) {
    Rocket& rocket = Launch(save);
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    // Up is -z, so a place of {0, 0, -100} is 100 m above the pad.
    rocket.physics->SetLocationAndState({time.worldTime, &earth(), true, padPosition() + place, {}}, {270, 0, 0}, {},
                                        PhysicsLoadState::Loaded_Physics);
    return rocket;
}

bool TestWorld::FlyUntil(const std::function<bool()>& done, double seconds) {
    for (double flown = 0; flown < seconds; flown += 1 / 60.0) {
        // Asked before the frame, so a condition that already holds costs no frame at all.
        if (done()) return true;
        Frame::Run(1 / 60.0);
    }
    // The last frame ran after the last question, so it is asked once more.
    return done();
}
