/*
 * Docks and undocks ships in a test world and checks what the joined ship does in between: which
 * engines burn, which stage strands a crew, which plans are kept and how a port turns to its
 * target. Most ships are built by Orbit60 and put into the same orbit near each other. Some tests
 * let the ports find each other in flight, others call MergeRockets at once to get a docked ship.
 * Parting goes through the detachModule of a port, after which the tests look at both ships again.
 */
#include <gtest/gtest.h>

#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/ships/staging/StagingOps.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/ObjectPhysics.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

namespace {
struct Orbit60 : TestWorld {
    // The core is part 0 and the port part 1, which is why onPort is joined to index 1. On the
    // side, the turn of -90 degrees about z points the port's y axis along +x, away from the core.
    Rocket& LaunchShip(const std::string& onPort = "", bool isPortOnSide = false) {
        HandBuilt save("Probe_Core");
        if (isPortOnSide) save.Add("Docking_Port", {0.5f, 0, 0}, {0, "", "N:1"}, {0, 0, -90});
        else save.Add("Docking_Port", {0, 0.5f, 0}, {0, "N:0", "N:1"});
        if (!onPort.empty()) save.Add(onPort, {0, 0.9f, 0}, {1, "N:0", "N:0"});
        return Launch(save);
    }
    // With somebody aboard, a port on the nose, and an engine that its only stage drops
    Rocket& LaunchFerry() {
        // The order of the parts matters: 0 capsule, 1 port, 2 separator, 3 tank, 4 engine. The
        // stage below takes part 2, and DockFerries joins part 1 of both ships.
        HandBuilt save("Capsule");
        save.Add("Docking_Port", {0, 1.5f, 0}, {0, "N:0", "N:1"});
        save.Add("Separator", {0, -1.5f, 0}, {0, "N:1", "N:0"});
        save.Add("Medium_Tank", {0, -4, 0}, {2, "N:1", "N:0"});
        save.Add("Main_Engine", {0, -6.5f, 0}, {3, "N:1", "N:0"});
        Rocket& ferry = Launch(save);
        ferry.GetModules<CrewModule>().front()->seats.front().SetAstronaut("Amara", 1);
        StagingData& stages = ferry.staging->data;
        StagingOps::AddPartGroup(stages, StagingOps::InsertStage(stages, 0), nullptr, {ferry.jointGroup.parts[2]});
        return ferry;
    }
    // Two of them, 30 m apart; the other one is turned by so many degrees.
    Rocket& DockFerries(double turn) {
        Rocket &own = LaunchFerry(), &other = LaunchFerry();
        PlayerController::SetPlayer(&own);
        Put(own, {}, NoRotation());
        Put(other, {0, 30, 0}, FromEuler({0, 0, turn}));
        Fly(0.1);
        // Both engines are on before the merge, so a test can see which of them the docked ship
        // holds back. The merge joins the ports directly, and the ships need not cross the 30 m.
        for (Rocket* ferry : {&own, &other}) ferry->GetModules<EngineModule>().front()->SetEngineOn(true);
        RocketAssembly::MergeRockets(own, *own.jointGroup.parts[1], other, *other.jointGroup.parts[1], "N:0", "N:0");
        return own;
    }
    void Put(Rocket& rocket, const Double3& offset, const Rotation& rotation) {
        // The speed of a circular orbit is the root of mass / radius, with mass already including
        // the gravitational constant, and it points at right angles to the way to the planet. The
        // offset changes the place but not the velocity, so ships put near each other start
        // without relative motion.
        const double radius = earth().radius + 60000;
        const Location place{
            time.worldTime, &earth(), false, Double3(0, 0, -radius) + offset, {std::sqrt(earth().mass / radius), 0, 0}};
        rocket.physics->SetLocationAndState(place, ToEuler(rotation), {}, PhysicsLoadState::Unloaded);
    }
    static DockingPort& PortOf(Rocket& rocket) { return *rocket.GetModules<DockingPort>().front(); }
    std::size_t ships() { return WorldSimulation::main->rockets().size(); }
};
}

TEST(Docking, BringsTwoShipsTogetherAndKeepsThemApartAfterwards) {
    for (const float mass : {0.2f, 20.f}) {
        SCOPED_TRACE(mass);
        Orbit60 world;
        Rocket &own = world.LaunchShip(), &other = world.LaunchShip();
        for (Rocket* one : {&own, &other}) one->jointGroup.parts.front()->mass = mass;
        PlayerController::SetPlayer(&own);
        world.Put(own, {}, NoRotation());
        // This is 3.1 m ahead of the own nose, 0.3 m aside and 10 degrees short of facing it, so
        // the ports have to pull the ships into line.
        world.Put(other, {0.3, 2 * 0.55 + 2, 0}, FromEuler({0, 0, 170}));
        world.Fly(0.1);
        ASSERT_TRUE(own.PhysicsMode() && other.PhysicsMode());
        const Double3 lateral = own.rb->angularVelocity();
        EXPECT_EQ(lateral, Double3::zero);
        if (mass > 1) {  // heavy ones come slowly: push them
            // The other ship is on the +y side, so 0.2 m/s towards -y brings it closer.
            other.rb->SetVelocity(other.rb->velocity() - Double3(0, 0.2, 0));
        }
        ASSERT_TRUE(world.FlyUntil([&] { return world.ships() == 1; }, 40));
        const auto ports = own.GetModules<DockingPort>();
        ASSERT_EQ(ports.size(), 2u);
        EXPECT_LT((ports[0]->transform().position() - ports[1]->transform().position()).magnitude(), 0.001);
        EXPECT_TRUE(ports[0]->isOccupied() && ports[1]->isOccupied());

        PartEventHolder holder;
        ports[0]->detachModule->Detach(holder);
        ASSERT_EQ(world.ships(), 2u);
        EXPECT_TRUE(own.IsPlayer()) << "he stays in his ship";
        // The ships part with their ports close together. A minute gives them time to be drawn
        // together again, which must not happen.
        world.Fly(60);
        EXPECT_EQ(world.ships(), 2u) << "they caught each other again";
    }
}

// Else those beside them would pull the ships together again.
TEST(Docking, AllPortsRestWhenShipsPart) {
    Orbit60 world;
    HandBuilt save("Plate", {0, 0.4f, 0});
    // Ports 1 and 2 sit 1.2 m apart on the plate, and port 3 hangs on port 1 as its docked
    // partner. Port 2 has no partner, yet it must rest as well when the others part.
    save.Add("Docking_Port", {0, 0.4f, 0.6f}, {0, "N:2", "N:1"}, {180, 0, 0});
    save.Add("Docking_Port", {0, 0.4f, -0.6f}, {0, "N:3", "N:1"}, {180, 0, 0});
    save.Add("Docking_Port", {0, -0.4f, 0.6f}, {1, "N:0", "N:0"});
    Rocket& ship = world.Launch(save);
    world.Put(ship, {}, NoRotation());
    world.Fly(6);
    PartEventHolder holder;
    Orbit60::PortOf(ship).detachModule->Detach(holder);
    ASSERT_EQ(world.ships(), 2u);
    for (const Rocket* one : WorldSimulation::main->rockets())
        for (const DockingPort* port : one->GetModules<DockingPort>()) EXPECT_FALSE(port->canDock());
}

TEST(Docking, TheFlownShipPushesAndNobodyPushesAgainstIt) {
    const struct {
        const char* name;
        double turn;
        bool isFlownFromOther, isOwnOff, ownBurns, otherBurns;
    } cases[] = {{"nose to nose", 180, false, false, true, false},
                 {"nose to nose, flown from the other one", 180, true, false, false, true},
                 {"nose to nose, the own engine off", 180, false, true, false, true},
                 {"side by side", 0, false, false, true, true}};
    // At 180 degrees the engines push against each other, so the flown ship's engine burns, or the
    // other one if that is switched off. At 0 degrees they push the same way and both burn.
    for (const auto& [name, turn, isFlownFromOther, isOwnOff, ownBurns, otherBurns] : cases) {
        SCOPED_TRACE(name);
        Orbit60 world;
        Rocket& ship = world.DockFerries(turn);
        const auto seats = ship.GetModules<ControlModule>();
        // One seat has control: index 0, the own ship's, or 1 for the other one. The control point
        // is then worked out again from these flags.
        for (int i = 0; i < 2; ++i) seats[i]->controlFromHere = i == int(isFlownFromOther);
        ship.RecalculateControlPoint();
        const auto engines = ship.GetModules<EngineModule>();
        if (isOwnOff) engines[0]->SetEngineOn(false);
        world.Fly(0.1);
        EXPECT_EQ(engines[0]->isOn, ownBurns);
        EXPECT_EQ(engines[1]->isOn, otherBurns);

        PartEventHolder holder;
        ship.GetModules<DockingPort>().front()->detachModule->Detach(holder);
        for (EngineModule* engine : engines) {
            PlayerController::SetPlayer(engine->rocket.get());
            world.Fly(0.1);
            // An engine held back while docked burns again once its ship is flown. The condition
            // is false just for engines[0] in the third case, where it had been switched off by
            // hand.
            EXPECT_EQ(engine->isOn, engine != engines[0] || !isOwnOff) << "undocked, each burns when it is flown";
        }
    }
}

TEST(Docking, AStageThatStrandsOneOfTheCrewsIsKnown) {
    Orbit60 world;
    RocketStaging& staging = *world.DockFerries(180).staging;
    for (const char* whose : {"the other one's", "his own"}) {
        // Each ferry brought a stage that drops its tank and engine. The question is about the
        // next stage, so it comes before the trigger, and the second stage must be reported as
        // well once the first has fired.
        EXPECT_TRUE(staging.WouldStrandItsCrew()) << whose;
        staging.TriggerStage();
    }
}

TEST(Docking, KeepsAPlanAndWhoIsLeftInTheAirWaitsThere) {
    const struct {
        double height, burnTime;
        bool isToCome;
    } cases[] = {{2.2, 1000, true}, {3000, -1000, false}};
    for (const auto& [height, burnTime, isToCome] : cases) {
        SCOPED_TRACE(height);
        Orbit60 world;
        const auto launch = [&](double aside, const char* who) -> Rocket& {
            HandBuilt save = LanderOnLegs();
            save.Add("Capsule", {0, 2, 0}, {0, "N:0", "N:1"});
            // The port goes on the side that faces the other ship: with aside = -3 it sits at x =
            // 1.3 and points to +x, with 3 it is mirrored. The lander fills the indices 0 to 4, so
            // the capsule is 5 and the port 6, as the merge below expects.
            save.Add("Docking_Port", {aside < 0 ? 1.3f : -1.3f, 2, 0}, {5, "", "N:1"},
                     {0, 0, aside < 0 ? -90.f : 90.f});
            Rocket& ship = world.LaunchAt({aside, 0, -height}, save);
            ship.GetModules<CrewModule>().front()->seats.front().SetAstronaut(who, 1);
            return ship;
        };
        Rocket &own = launch(-3, "Amara"), &other = launch(3, "Liam");
        const Orbit way(Location{0, &world.earth(), false, {500e3, 0, 0}, {0, 0, 1400}});
        other.maneuvers.InsertNode(way, burnTime, nullptr).SetLocalDeltaV({50, 0, 0});
        PlayerController::SetPlayer(&own);
        if (height < 10) world.Fly(3);
        RocketAssembly::MergeRockets(own, *own.jointGroup.parts[6], other, *other.jointGroup.parts[6], "N:0", "N:0");
        // The plan was made for the other ship and must pass to the own one. A burn at 1000 s is
        // kept, one at -1000 s has gone by and is dropped, so the size is 1 or 0.
        EXPECT_EQ(own.maneuvers.maneuvers.size(), isToCome);
        world.Fly(0.5);
        world.earth().hasTerrain = world.earth().hasAtmosphere = true;
        PartEventHolder holder;
        Orbit60::PortOf(own).detachModule->Detach(holder);
        const auto ships = WorldSimulation::main->rockets();
        // The guest is whichever ship is not flown, so the order of the list does not matter.
        const Rocket& guest = *(ships[0]->IsPlayer() ? ships[1] : ships[0]);
        const double before = guest.location->Height();
        world.Fly(3);
        // The low guest stands on the ground. The high one has to hang at about 3000 m, where 3 s
        // of free fall would take it down far more than 0.3 m.
        EXPECT_NEAR(guest.location->Height(), before, 0.3);
        EXPECT_EQ(guest.physics->IsOnGround(), height < 10);
    }
}

TEST(Docking, TurnsItsPortToTheTargetWhereverItIs) {
    for (const bool isOnSide : {false, true}) {
        SCOPED_TRACE(isOnSide);
        Orbit60 world;
        Navigation navigation;
        Rocket &own = world.LaunchShip("", isOnSide), &other = world.LaunchShip();
        PlayerController::SetPlayer(&own);
        own.inputs->control_Mode = Control_Mode::Docking;
        world.Put(own, {}, NoRotation());
        world.Put(other, {20, 30, 5}, NoRotation());
        navigation.SetTarget(&other);
        world.Fly(0.1);
        DockingPort* turned = DockingQueries::GetPortBesideNose();
        // A port on the nose gives null here, as the ship can simply point its nose. A port on the
        // side is returned itself.
        EXPECT_EQ(turned, isOnSide ? &Orbit60::PortOf(own) : nullptr);
        world.Fly(30);
        // The way is taken from where both ships are after the 30 s, so a drift between them does
        // not spoil the angle.
        const Double3 way = other.rb->transform().position() - own.rb->transform().position();
        EXPECT_LT(AngleBetween(Orbit60::PortOf(own).transform().up(), way), 2);
    }
}

TEST(Docking, WaitsForThePortsCoverToComeOff) {
    Orbit60 world;
    Rocket& ship = world.LaunchShip("Port_Cover");
    world.Put(ship, {}, NoRotation());
    // The port gets the same 6 s with the cover on and after it has come off, so the cover makes
    // the difference and not the wait.
    world.Fly(6);
    EXPECT_FALSE(Orbit60::PortOf(ship).canDock());
    Part& cover = *ship.jointGroup.parts.back();
    const float whole = DragManager::GetDrag(ship, {0, -1, 0}).weight;
    EXPECT_GT(whole, 0);
    Part::ActivatePart(cover);
    world.Fly(6);
    EXPECT_EQ(world.ships(), 3u) << "two halves";
    EXPECT_TRUE(Orbit60::PortOf(ship).canDock());
    for (Rocket* piece : WorldSimulation::main->rockets()) {
        if (piece == &ship) continue;
        EXPECT_GT((piece->rb->transform().position() - ship.rb->transform().position()).magnitude(), 5);
        Part::ActivatePart(*piece->jointGroup.parts.front());  // a piece never splits again
    }
    EXPECT_EQ(world.ships(), 3u);
}
