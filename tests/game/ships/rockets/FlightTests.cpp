/*
 * Flies, warps, splits and crashes whole ships and checks them against the laws of motion. Most
 * tests launch a rocket in a TestWorld, put it on an orbit or above the ground by hand and let the
 * world fly. Placing goes through rails or the unloaded state, after which physics takes over
 * during the flight. Coasting bundles such a start with the orbit recorded at that moment, so that
 * later places can be measured against it.
 */
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/space/time/TimewarpTo.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/TestWorld.h"

// Flown by the book: up, leaning over from 400 m on, coasting to the top, then round.
TEST(Flight, TwoStagesReachOrbit) {
    TestWorld world(true);
    Rocket& rocket = world.Launch("First orbit");
    const double radius = world.earth().radius;
    world.Fly(1);
    rocket.throttle.throttlePercent = 1;
    rocket.staging->TriggerStage();
    // Each turns true once and stays so; together they keep the stages in order and fire none of
    // them twice.
    bool boostersGone = false, upperStage = false, round = false;
    // The fullest tank of that name counts. When none is aboard the answer is 0, the same as for
    // empty ones.
    const auto fuelLeft = [&](const char* tank) {
        double most = 0;
        for (const ResourceModule* module : rocket.GetModules<ResourceModule>())
            if (module->object().name == tank) most = std::max(most, double(module->resourcePercent));
        return most;
    };
    const bool inOrbit = world.FlyUntil(
        [&] {
            const Location flight = rocket.location->Value().ToTargetRelative(false);
            const double height = flight.Height();
            const auto orbit = Orbit::TryCreateOrbit(flight, Encounters::Ignore);
            // The flag is asked first, because once the boosters are gone the list may be empty
            // and front() must not be reached.
            if (!boostersGone && !rocket.GetModules<BoosterModule>().front()->boosterOn && height > 1000) {
                rocket.staging->TriggerStage();
                boostersGone = true;
            } else if (boostersGone && !upperStage && fuelLeft("Medium_Tank") < 0.01) {
                rocket.staging->TriggerStage();
                upperStage = true;
            }
            // The way to point: from straight up to level between 400 m and 20 km.
            const double lean = std::clamp((height - 400) / 20000, 0.0, 1.0) * 85 * degrees;
            const Double3 up = flight.pos.normalized(), east = Double3::Cross(up, Double3::up).normalized();
            // The lean grows evenly with height: at 10,400 m it is half of 85, so 42.5 degrees
            // from upright. Once the round burn has begun, the ship simply points along its
            // flight.
            const Double3 aim = round ? flight.vel : up * std::cos(lean) + east * std::sin(lean);
            const Double3 nose = rocket.GetControlTransform()->transform.up();
            const Transform& control = rocket.GetControlTransform()->transform;
            // The cross product is the axis to turn about, as long as the sine of the angle that
            // is missing. Taking off twice the spin brakes in time: 0.1 off while turning towards
            // the aim at 0.05 per second gives 0, so the stick is let go.
            const Double3 off = Double3::Cross(nose, aim.normalized()) - rocket.rb->angularVelocity() * 2;  // ahead
            // Below about 1.7 degrees the stick rests, or it would twitch from side to side.
            const bool far = off.magnitude() > 0.03;
            rocket.rotation->inputAxis_Direct.stick =
                far ? Vector2(-Double3::Dot(off, control.forward()), Double3::Dot(off, control.right())) : Vector2(0);
            // Coasts once the top is at 30 km and turns to the round burn within 15 s of it. From
            // then on, and while there is no orbit to compute, the engine simply stays on.
            if (orbit && !round) {
                rocket.throttle.throttleOn = orbit->apoapsis < radius + 30000;
                const double toTop = orbit->GetNextTimeAtTrueAnomaly(flight.time, pi) - flight.time;
                round = !rocket.throttle.throttleOn && toTop < 15;
            } else rocket.throttle.throttleOn = true;
            return orbit && orbit->periapsis > radius + 25000;
        },
        900);
    EXPECT_TRUE(inOrbit);
}

namespace {
Location OrbitAt(const Planet& planet, double height, double speedFactor = 1) {
    const double radius = planet.radius + height;
    return {
        0, const_cast<Planet*>(&planet), false, {radius, 0, 0}, {0, 0, std::sqrt(planet.mass / radius) * speedFactor}};
}

// Takes the ship out of the world before it is moved and brings it back on rails. It needs a short
// flight afterwards before tests can rely on physics.
void PutInOrbit(Rocket& rocket, const Location& place) {
    rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
    rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Loaded_Rails);
}
}

namespace {
// In physics, 60 km up. Bodies stand where the last step left them, a little behind the clock.
struct Coasting {
    // Declared first, since the rocket below is launched from it while the members are being
    // initialised.
    TestWorld world;
    TimewarpTo warpTo;
    Rocket& rocket = world.Launch("First orbit");
    Orbit orbit;

    Coasting() {
        PutInOrbit(rocket, OrbitAt(world.earth(), 60000, 1.05));
        rocket.throttle.throttleOn = false;
        world.Fly(0.5);
        // Taken after half a second of flight, so it describes the path that physics really
        // follows and not the one that was asked for.
        orbit = rocket.physics->GetTrajectory().orbits.front();
    }
    double MetresOffItsOrbit() {
        EXPECT_TRUE(rocket.PhysicsMode());
        // With the clock at 10.013 s and 0.013 s since the last step, the bodies stand where they
        // belonged at 10 s, so the orbit is asked for that time.
        const double time = world.time.worldTime - Clock::sinceStep;
        return Double3::Distance(rocket.location->pos, orbit.GetLocation(time).pos);
    }
};
}

TEST(Rails, AWarpToTheMorningEndsWhereTheOrbitLeads) {
    Coasting flight;
    const double before = flight.world.time.worldTime;
    flight.world.time.TimewarpToMorning();
    // Physics in real time returns when the warp is over; a warp that never ends fails here after
    // 60 s.
    ASSERT_TRUE(flight.world.FlyUntil([&] { return flight.world.time.realtimePhysics; }, 60));
    flight.world.Fly(0.1);
    // Shows that time was really skipped, since a warp that did nothing would stay on its orbit
    // too.
    EXPECT_GT(flight.world.time.worldTime, before + 1000);
    EXPECT_LT(flight.MetresOffItsOrbit(), 1);
}

TEST(Rails, AThousandChangesOfWarpCostNothing) {
    for (const double framesPerSecond : {20, 120}) {
        SCOPED_TRACE(framesPerSecond);
        Coasting flight;
        for (int change = 0; change < 1000; ++change) {
            // Even changes speed time up and odd ones stop it, with two frames after each. An
            // error of 0.01 m over a thousand changes allows 10 micrometres for one.
            if (change % 2) flight.world.time.StopTimewarp(false);
            else flight.world.time.AccelerateTime();
            for (int i = 0; i < 2; ++i) Frame::Run(1 / framesPerSecond);
        }
        EXPECT_LT(flight.MetresOffItsOrbit(), 0.01);
    }
}

TEST(Flight, EnginesOfAShipThatWasLeftRestUntilItIsFlownAgain) {
    Coasting flight;
    Rocket& ship = flight.rocket;
    for (EngineModule* engine : ship.GetModules<EngineModule>()) engine->engineOn = true;
    ship.throttle.throttleOn = true;
    Rocket& other = flight.world.Launch("First orbit");
    // Just 100 m above the first, so both ships stay in physics.
    PutInOrbit(other, OrbitAt(flight.world.earth(), 60100, 1.05));
    for (Rocket* flown : {&ship, &other, &ship}) {
        PlayerController::GoOverTo(*flown);
        flight.world.Fly(0.5);
        // On rails the engines might rest for another reason, so the ship has to be in physics for
        // the next check to mean anything.
        ASSERT_TRUE(ship.PhysicsMode());
        EXPECT_EQ(ship.HasBurningEngines(), flown == &ship);
    }
}

TEST(Rails, TwoShipsThatTouchStayOnTheirWayThroughEveryWarp) {
    TestWorld world;
    const HandBuilt tank("Medium_Tank");
    Location place = OrbitAt(world.earth(), 60000);
    Rocket& ship = world.Launch(tank);
    PutInOrbit(ship, place);
    // Drifting together at 0.1 m/s, the tanks close a gap of a centimetre in a tenth of a second,
    // so they already touch at the first check.
    place.pos += Double3{2.51, 0, 0}, place.vel -= Double3{0.1, 0, 0};
    PutInOrbit(world.Launch(tank), place);
    for (int warps = 0; warps < 20; ++warps) {
        world.Fly(0.5);
        ASSERT_TRUE(ship.IsTouching());
        // Sends both onto rails in the middle of the contact; the next flight brings them back
        // into physics, twenty times in all.
        for (ObjectPhysics* one : WorldSimulation::main->physicsObjects())
            one->SwitchState(PhysicsLoadState::Loaded_Rails);
    }
    const Orbit& orbit = ship.physics->GetTrajectory().orbits.front();
    // The orbit began as a circle. Speed gained from the contact at each return would add up and
    // pull its highest and lowest points apart.
    EXPECT_LT(orbit.apoapsis - orbit.periapsis, 200);
}

TEST(Rails, OnlyWhatIsNearTheGroundCanHaveLanded) {
    TestWorld world;
    Planet& earth = world.earth();
    // Kepler's third law solved for the radius at which one turn takes as long as the planet's
    // day. A ship there stands still above the ground without having landed.
    const double synchronous = std::cbrt(earth.mass * std::pow(earth.dayLength / (2 * pi), 2));
    const struct {
        const char* name;
        double radius;
        bool landed;
    } cases[] = {{"on the pad", earth.radius + 10, true}, {"in synchronous orbit", synchronous, false}};
    for (const auto& [name, radius, landed] : cases) {
        SCOPED_TRACE(name);
        // Both begin at rest over the turning ground. For the one in orbit the location is then
        // converted to the frame that does not turn, where it moves at orbital speed.
        const Location still = Location{0, &earth, true, {0, 0, -radius}, {}}.ToTargetRelative(landed);
        EXPECT_EQ(ObjectPhysics::CreateRailsTrajectory(still).trajectory.stationary, landed);
    }
}

TEST(Rails, NothingIsSeenWhereTheWorldStopsTurningWithTheGround) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(0.1);
    rocket.throttle.throttlePercent = 1;
    rocket.staging->TriggerStage();
    const Double3 up = -Double3::forward;
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    // At 200 m/s it climbs some 600 m in the 3 s below, starting from 4700 m. The last check
    // confirms that it has passed the height where the view stops turning with the ground.
    rocket.physics->SetLocationAndState({0, &world.earth(), true, up * (world.earth().radius + 4700), up * 200},
                                        {270, 0, 0}, {}, PhysicsLoadState::Loaded_Physics);
    world.Fly(0.02);  // the view follows
    float glow = 0;
    double outOfView = 0;
    const bool cooled = world.FlyUntil(
        [&] {
            const Double3 middle = WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos);
            const Double3 seen = rocket.rb->centreOfMass() + Double3(PlayerController::SwitchOffset());
            outOfView = std::max(outOfView, Double3::Distance(seen, middle));
            float now = 0;
            for (const EngineModule* engine : rocket.GetModules<EngineModule>())
                now = std::max(now, engine->effects.heatGlow);
            // exchange stores the new glow and returns the old one, so this is true as soon as the
            // nozzles are darker than a frame ago: 0.2 after 0.3 ends the flight and fails the
            // test.
            return now < std::exchange(glow, now);
        },
        3);
    EXPECT_FALSE(cooled);
    EXPECT_GT(glow, 0);
    EXPECT_LT(outOfView, 0.01);
    EXPECT_FALSE(WorldView::main->viewLocation.surfaceRelative);
}

TEST(Split, NothingIsGainedWhenASpinningRocketBreaks) {
    Coasting flight;
    Rocket& rocket = flight.rocket;
    rocket.rb->SetAngularVelocity({0.5, 0.2, 1});
    // Sums mass times velocity over all rockets, so pieces that fly apart still add up to what the
    // whole one had.
    const auto momentum = [] {
        Double3 sum;
        for (const Rocket* piece : WorldSimulation::main->rockets()) sum += piece->rb->velocity() * piece->rb->mass();
        return sum;
    };
    const Double3 before = momentum();
    // No time passes between the two readings, so gravity and engines add nothing, and any
    // difference comes from the split itself.
    rocket.staging->TriggerStage();
    rocket.staging->TriggerStage();
    ASSERT_GT(WorldSimulation::main->rockets().size(), 1u);
    EXPECT_LT(Double3::Distance(momentum(), before), 1e-3);
}

TEST(Stages, AreKnownToStrandACrewThatNothingElseBringsHome) {
    const struct {
        const char* name;
        double speed;  // of the speed of a circle
        bool isCrewed;
        std::size_t stages;
        bool strands, isHome = true;
        std::vector<const char*> onCapsule = {};
    } cases[] = {{"a capsule in orbit", 1, true, 1, true},
                 {"another engine goes along", 1, true, 2, false},
                 {"nobody aboard", 1, false, 1, false},
                 {"on the way down", 0.9, true, 1, false},
                 {"on the way down to another world", 0.9, true, 1, true, false},
                 {"thrusters go along", 1, true, 1, false, true, {"Thruster_Block", "RCS_Tank"}},
                 {"but not their tank", 1, true, 1, true, true, {"Thruster_Block"}},
                 {"thrusters don't land there", 0.9, true, 1, true, false, {"Thruster_Block", "RCS_Tank"}}};
    for (const auto& [name, speed, isCrewed, stages, strands, isHome, onCapsule] : cases) {
        SCOPED_TRACE(name);
        TestWorld world;
        BuildSave build = ReadyRocket("First orbit");
        const auto capsule = std::ranges::find(build.parts, "Capsule", &PartSave::n) - build.parts.begin();
        for (const char* part : onCapsule) {
            // A copy of the capsule with another name has its place and turn already right. The
            // node added below ties it to the capsule and keeps the two lists equally long.
            build.parts.push_back(build.parts[capsule]);
            build.parts.back().n = part;
            build.nodes.push_back(BuildNodeSave{int(capsule), "", ""});
        }
        Rocket& rocket = world.Launch(build);
        if (isCrewed) rocket.GetModules<CrewModule>().front()->seats.front().SetAstronaut("Amara", 1);
        PutInOrbit(rocket, OrbitAt(world.earth(), 60000, speed));
        world.Fly(0.5);
        // Makes another world the home, so that coming down on this one no longer counts as
        // bringing the crew back.
        if (!isHome) world.planetarium.originPlanet = world.planetarium.rootPlanet;
        // Keeps as many of the first stages as the case asks for, as if the others had gone
        // already.
        rocket.staging->data.stages.resize(stages);
        EXPECT_EQ(rocket.staging->WouldStrandItsCrew(), strands);
        rocket.NoteCarried();  // by what it has just let go
        EXPECT_EQ(rocket.staging->WouldStrandItsCrew(), strands);
    }
}

TEST(Rails, TheOriginFollowsWithoutATrace) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    PutInOrbit(rocket, OrbitAt(world.earth(), 60000));
    world.Fly(0.5);
    int moves = 0, contacts = 0;
    WorldView::main->onPositionOffset.Add([&](const Double3&) { ++moves; });
    rocket.rb->onContactEnter.Add([&](const Contact&) { ++contacts; });
    for (int frame = 0; frame < 600; ++frame) {
        // The semi-major axis depends on the orbit's energy alone. It stays the same along the
        // way, so a jump in place or speed when the origin moves would show up at once.
        const double energy = Orbit(rocket.location->Value()).sma;
        Frame::Run(1 / 60.0);
        EXPECT_NEAR(Orbit(rocket.location->Value()).sma, energy, 0.5);
        // In the scene's own coordinates the rocket must stay near zero, however far it travels
        // around the planet.
        EXPECT_LT(rocket.rb->transform().position().magnitude(), 1000);
    }
    // Without moves of the origin during these ten seconds the checks above would have tested
    // nothing.
    EXPECT_GT(moves, 10);
    EXPECT_EQ(contacts, 0);
}

TEST(Impact, AHardLandingBreaksTheRocketAndWhatIsLeftComesToRest) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(0.1);
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    const Double3 up = -Double3::forward;
    rocket.physics->SetLocationAndState({0, &world.earth(), true, up * (world.earth().radius + 300), up * -70},
                                        {270, 0, 0}, {}, PhysicsLoadState::Loaded_Physics);
    const std::size_t parts = rocket.jointGroup.parts.size();
    world.Fly(60);
    std::size_t left = 0;
    for (Rocket* piece : WorldSimulation::main->rockets()) {
        // The pieces are added up, so parts that merely came loose still count, and a smaller sum
        // means that some were destroyed.
        left += piece->jointGroup.parts.size();
        EXPECT_LT(piece->rb->velocity().magnitude(), 1);
        // A piece that sank through the ground might be at rest as well, so its height is checked
        // too.
        EXPECT_GT(piece->location->Height(), -1);
    }
    EXPECT_LT(left, parts);
}

// A nozzle grazes the interstage that it slides out of, and a booster the ship that it leaves.
TEST(Impact, ShipsMaySlideAlongEachOther) {
    for (const bool meet : {false, true}) {
        TestWorld world;
        const HandBuilt tank("Medium_Tank");
        const Location orbit = OrbitAt(world.earth(), 60000);
        // Either 30 m/s along the tank with 1 m/s towards it, or 30 m/s straight at it. The speed
        // is nearly the same in both cases; what differs is how much of it goes into the contact.
        const Double3 along{0, meet ? 0. : 30., 0}, towards{meet ? -30. : -1., 0, 0};
        for (const bool second : {false, true}) {
            Location place = orbit;
            if (second) place.pos += Double3{2.55, 0, 0}, place.vel += along + towards;
            PutInOrbit(world.Launch(tank), place);
        }
        world.Fly(2);
        std::size_t left = 0;
        for (const Rocket* ship : WorldSimulation::main->rockets()) left += ship->jointGroup.parts.size();
        // Each ship is a single tank, so two parts left means that both survived, which must hold
        // just for the sliding pair.
        EXPECT_EQ(left == 2, !meet) << left;
    }
}

// An empty stage, thrown up through the air a little askew
TEST(Flight, FinsKeepTheHeavyEndBehind) {
    for (const int fins : {0, 4}) {
        TestWorld world(true);
        BuildSave save;
        const auto add = [&](const char* name, const Double3& place, float turn, const char* joint) {
            PartSave& part = save.parts.emplace_back();
            part.n = name, part.p = place, part.r = {0, turn, 0};
            save.nodes.emplace_back();
            // The first part is the root and keeps an empty node. The others hang on part 0, by a
            // named node or, when the name is empty, on its side.
            if (save.parts.size() > 1) save.nodes.back() = BuildNodeSave{0, joint, *joint ? "N:1" : "N:0"};
        };
        add("Medium_Tank", {}, 0, "");
        // An empty tank is light, so the air has more say over how it turns.
        save.parts.front().d.emplace()["resource_percent"] = "0";
        add("Nose_Cone", {0, 2.5, 0}, 0, "N:0");
        // Spread evenly around the tank: four fins sit at 0, 90, 180 and 270 degrees, each turned
        // to face outwards. With none the loop adds nothing.
        for (int i = 0; i < fins; ++i)
            add("Wing", AngleAxis(i * 90, Double3::up) * Double3{1.25, 1.25, 0}, float(i) * 90, "");
        Rocket& rocket = world.Launch(save);
        world.Fly(0.1);
        const Double3 up = -Double3::forward;
        rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
        // 270 would point the nose straight up, so 275 is the 5 degrees askew that the air can
        // either correct or make worse.
        rocket.physics->SetLocationAndState({0, &world.earth(), true, up * (world.earth().radius + 300), up * 250},
                                            {275, 0, 0}, {}, PhysicsLoadState::Loaded_Physics);
        double worst = 0;
        world.FlyUntil(
            [&] {
                // Angle between the nose and the flight. The function returns false throughout, so
                // the whole 4 s are flown and the worst moment counts.
                worst = std::max(worst, AngleBetween(rocket.partHolder->transform.up(), rocket.location->vel));
                return false;
            },
            4);
        // Beyond 90 degrees the rocket has swung round to fly tail first. That has to happen
        // without fins and must not happen with them.
        EXPECT_EQ(worst > 90, fins == 0) << worst;
    }
}
