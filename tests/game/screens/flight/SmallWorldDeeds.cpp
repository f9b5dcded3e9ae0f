/*
 * Tells what each deed does and whose names it touches. A deed picks ships that suit it, flies one
 * through the moves of SmallWorld, checks what matters to it on the way and returns the names that
 * may differ in the books. An empty optional says that nobody can do it now, which sends Do to the
 * deed named as its third entry; an empty set says that it was done and nobody may have changed.
 * Ships are told apart by name, so new ones are numbered, and most deeds end in an orbit of their
 * own, out of the way of the next.
 */
#include <algorithm>

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/graphics/textures/ReadBack.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/flight/cheats/TeleportMenu.h"
#include "game/screens/map/PlanetSelectMenu.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/LandingLegModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/core/files/FolderPath.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "tests/game/screens/flight/SmallWorld.h"

// None of these needs another deed first: each brings its own ship. Their names are what `before`
// refers to below, letter for letter.
const std::vector<SmallWorld::Deed> SmallWorld::opening = {
    {"a launch to orbit", &SmallWorld::LaunchToOrbit},
    {"a landing on Earth", [](SmallWorld& world) { return world.LaunchTo("Earth"); }},
    {"a landing on the Moon", [](SmallWorld& world) { return world.LaunchTo("Moon"); }},
    {"a landing on Mars", [](SmallWorld& world) { return world.LaunchTo("Mars"); }},
};

// The third entry may itself depend on another: climbing in needs a walk on Mars, and that a
// landing on Mars. A deed without one has to find somebody by itself, or Do reports a failure at
// once.
const std::vector<SmallWorld::Deed> SmallWorld::deeds = {
    {"a docking", &SmallWorld::Dock, "a launch to orbit"},
    {"an undocking", &SmallWorld::Undock, "a docking"},
    {"a walk in space", &SmallWorld::WalkInSpace, "a launch to orbit"},
    {"a walk on Earth", [](SmallWorld& world) { return world.WalkOn("Earth"); }, "a landing on Earth"},
    {"a walk on the Moon", [](SmallWorld& world) { return world.WalkOn("Moon"); }, "a landing on the Moon"},
    {"a walk on Mars", [](SmallWorld& world) { return world.WalkOn("Mars"); }, "a landing on Mars"},
    {"climbing in", &SmallWorld::ClimbIn, "a walk on Mars"},
    {"a lift-off", &SmallWorld::LiftOff, "a landing on the Moon"},
    {"a way out of the Moon's reach", &SmallWorld::LeaveTheMoon, "a launch to orbit"},
    {"a ship left in the air", &SmallWorld::LeaveInTheAir, "a landing on Mars"},
    {"a stage dropped late", &SmallWorld::DropAStageLate},
    {"a climb given up", &SmallWorld::GiveUpAClimb},
    {"a way home side by side", &SmallWorld::ComeHomeSideBySide, "a launch to orbit"},
    {"a launch after a teleport", &SmallWorld::LaunchAfterATeleport},
    {"a look at another ship", &SmallWorld::SwitchShips},
    {"a time warp", &SmallWorld::LetTimePass},
    {"a quicksave", &SmallWorld::Quicksave},
    {"loading it", &SmallWorld::LoadQuicksave, "a quicksave"},
    {"half a minute taken back", &SmallWorld::RevertHalfAMinute},
    {"a visit to the space centre", &SmallWorld::VisitTheSpaceCentre},
    {"a launch taken back", &SmallWorld::RevertALaunch},
};

namespace {
constexpr double besideHisShip = 20;  // metres: from there he gets back in

Rocket& Flown() { return *PlayerController::ActiveRocket(); }

bool Stands(const Rocket& ship) {
    // The nose has to be within 30° of straight up, so a landed ship that lies on its side doesn't
    // stand. Filters with !Stands therefore take it in along with those in orbit.
    const Double3 nose = FromEuler(ship.physics->GetRotationForSave()) * Double3::up;
    return ObjectPhysics::IsLanded(ship.location->Value(), true) && AngleBetween(nose, ship.location->pos) < 30;
}

template <class Module> bool Has(const BuildSave& build) {
    return std::ranges::any_of(build.parts, [](const PartSave& part) {
        // A build knows its parts by name only, so the loaded kind of part is searched for the
        // module. A name that isn't found counts as not having it.
        const Part* kind = PartsLoader::main->Find(part.n);
        return kind && kind->object().GetBelow<Module>(true);
    });
}

// The ready-made rockets that are made for something
std::vector<BuildSave> ReadyMade(const std::function<bool(const BuildSave&)>& isWanted) {
    std::vector<BuildSave> builds;
    for (const FilePath& file : FolderPath((Files::Content() / "blueprints").string()).GetFiles()) {
        // Pictures and the display order lie in the same folder as the blueprints. Files that
        // can't be read as a build are left out, too. Callers pass the result on to Any, which
        // needs at least one entry.
        if (file.GetExtension() == "png" || file.GetNameWithoutExtension() == "display_order") continue;
        const auto build = JsonWrapper::TryLoad<BuildSave>(file);
        if (build && isWanted(*build)) builds.push_back(*build);
    }
    return builds;
}

std::set<std::string> WithCrew(const Rocket& ship) {
    const std::vector<std::string> crew = CrewModule::NamesAboard(ship);
    std::set<std::string> names(crew.begin(), crew.end());
    names.insert(ship.CustomName());
    return names;
}

// The one that is farthest out: nothing is in the way there.
DockingPort* FreePort(const Rocket& ship) {
    std::vector<DockingPort*> ports = ship.GetModules<DockingPort>();
    std::erase_if(ports, [](const DockingPort* port) { return port->isOccupied(); });
    // How far a port lies from the centre of mass in the direction it faces: one on the nose, 5
    // ahead, scores 5, and one that faces inwards scores less than 0. With no free port
    // max_element returns the end, hence the null.
    const auto reach = [&](const DockingPort* port) {
        return Double3::Dot(port->transform().up(), port->transform().position() - ship.rb->centreOfMass());
    };
    const auto best = std::ranges::max_element(ports, {}, reach);
    return best == ports.end() ? nullptr : *best;
}

// By which two ships are one
DockingPort* UsedPort(const Rocket& ship) {
    // Ordinary joints of the build don't count: the joint has to hang on this port's own magnet,
    // and the part on its other side has to have a docking port as well.
    for (DockingPort* port : ship.GetModules<DockingPort>())
        for (const Joint& joint : ship.jointGroup.GetJoints(*port->part))
            if (joint.GetMagnet(*port->part) == port->magnetRef &&
                joint.GetOtherPart(*port->part).GetModule<DockingPort>())
                return port;
    return nullptr;
}

bool IsAnybodyBeside(const Rocket& ship) {
    return std::ranges::any_of(WorldSimulation::main->astronauts(), [&](const Astronaut_EVA* one) {
        // Positions are relative to a planet, so they can be compared only when both have the same
        // one.
        return one->location->planet == ship.location->planet &&
               (one->location->ToTargetRelative_Pos(true) - ship.location->ToTargetRelative_Pos(true))
                   .IsShorterThan(50);
    });
}

// `asked` is the question put to each cabin, such as HasCrew or AnySeatsAvailable. A cabin whose
// hatches are all blocked is passed over, since nobody could get through.
CrewModule* CabinWith(const Rocket& ship, bool (CrewModule::*asked)() const) {
    for (CrewModule* cabin : ship.GetModules<CrewModule>())
        if ((cabin->*asked)() && cabin->HasAccessibleHatch()) return cabin;
    return nullptr;
}
}

// Something with a docking port goes to an orbit of its own.
SmallWorld::Touched SmallWorld::LaunchToOrbit() {
    // Never being ready, it drops all its stages. LeaveThePad has taken it to an orbit already;
    // the second trip takes it away from whatever parted from it there.
    const auto names = Launch(ReadyMade(Has<DockingPort>), [](const Rocket&) { return false; });
    GoToOrbit("Earth");
    return names;
}

// Something with legs or wheels stands there; on the Moon something that can lift off again.
SmallWorld::Touched SmallWorld::LaunchTo(const std::string& planet) {
    const auto hasGear = [&](const BuildSave& build) {
        return Has<LandingLegModule>(build) || (planet != "Moon" && Has<WheelModule>(build));
    };
    const auto names = Launch(ReadyMade(hasGear), [](const Rocket& ship) {
        // Stages are dropped only until the legs are out, so that those left can still be used.
        // all_of says yes to an empty list, hence the check before it: a ship on wheels is never
        // ready and drops every stage.
        const auto legs = ship.GetModules<LandingLegModule>();
        return !legs.empty() && std::ranges::all_of(legs, &LandingLegModule::IsDeployed);
    });
    Land(planet);
    return names;
}

// One of them
std::set<std::string> SmallWorld::Launch(const std::vector<BuildSave>& builds, bool (*isReady)(const Rocket&)) {
    GameManager::main->Launch({Any(builds), LaunchLocationId::LaunchPad_2});
    for (CrewModule* cabin : Flown().GetModules<CrewModule>())
        if (!cabin->HasCrew()) cabin->ValuesMissing();  // no cabin flies empty
    return LeaveThePad(isReady);
}

// Until it is done with its stages. Whatever can be flown by then has a name of its own.
std::set<std::string> SmallWorld::LeaveThePad(bool (*isReady)(const Rocket&)) {
    Fly(0.2);
    GoToOrbit("Earth");
    DropStages(isReady);
    std::set<std::string> names;
    // Whatever has a body now and isn't debris came from this launch. Its number makes the name
    // unique, "First orbit" becoming "First orbit 7", for instance; both the books and the
    // tracker's buttons go by that name.
    for (Rocket* ship : Ships([](Rocket& ship) { return ship.PhysicsMode(); })) {
        ship->SetCustomName(ship->CustomName() + " " + std::to_string(++places));
        names.merge(WithCrew(*ship));
    }
    return names;
}

SmallWorld::Touched SmallWorld::Dock() {
    const auto ships = Ships([](Rocket& ship) { return !Stands(ship) && FreePort(ship); });
    if (ships.size() < 2) return {};
    Rocket &own = *ships[0], &other = *ships[1];
    const std::set<std::string> both{own.CustomName(), other.CustomName()};
    SwitchTo(own);
    Location near = own.physics->GetLocation();
    // Just 100 farther out than the flown ship, the other one is near enough to get a body, which
    // the moves below work on.
    near.pos += near.pos.normalized() * 100;
    other.physics->SetLocationAndState(near, {}, {}, PhysicsLoadState::Unloaded);
    Fly(0.1);
    const Transform &port = FreePort(own)->transform(), &opposite = FreePort(other)->transform();
    // First the turn, then the shift: turning moves the port, and the shift is reckoned from where
    // it is afterwards. In the end both ports face each other 0.3 apart, at the same speed, and
    // the magnets do the rest.
    other.SetRotation(ToEuler(FromTo(opposite.up(), -port.up()) * FromEuler(other.Rotation())));
    other.SetPosition(other.Position() + port.position() + port.up() * 0.3 - opposite.position());
    other.SetVelocity(own.Velocity());
    // The reference becomes empty when the guest is taken up into the other ship, and that is the
    // sign that they have docked.
    const Ref<Rocket> guest = other;
    EXPECT_TRUE(FlyUntil([&] { return !guest; }, 20)) << "they don't dock";
    return both;
}

SmallWorld::Touched SmallWorld::Undock() {
    const auto ships = Ships([](Rocket& ship) { return UsedPort(ship); });
    if (ships.empty()) return {};
    SwitchTo(*ships[0]);
    std::set<std::string> names{Flown().CustomName()};
    PartEventHolder holder;
    UsedPort(Flown())->detachModule->Detach(holder);
    Fly(1);
    // Which of the two keeps the old name isn't known beforehand, so everything with a body is
    // noted, debris included. A part without a name would be lost to the books.
    for (const Rocket* ship : WorldSimulation::main->rockets())
        if (ship->PhysicsMode()) names.insert(ship->CustomName());
    EXPECT_FALSE(names.contains("")) << "a ship has lost its name";
    GoToOrbit("Earth");  // away from the other one
    return names;
}

// Nobody is let out high above the ground or against a wall: then the next ship is asked.
Rocket* SmallWorld::StepOut(std::vector<Rocket*> ships) {
    std::ranges::shuffle(ships, random);
    for (Rocket* ship : ships) {
        SwitchTo(*ship);
        // Callers pass only ships that have a crewed cabin with an open way out, so neither the
        // cabin nor the seat can be missing here.
        CrewModule& cabin = *CabinWith(*ship, &CrewModule::HasCrew);
        const auto seat = std::ranges::find_if(cabin.seats, &CrewModule::Seat::HasAstronaut);
        cabin.OnExitButtonClick(*seat, cabin.AllAccessibleHatches().front());
        // A refused exit leaves the ship as the active player; that is how it is noticed.
        if (!ship->IsPlayer()) return ship;
    }
    return nullptr;
}

// Out and in again
SmallWorld::Touched SmallWorld::WalkInSpace() {
    Rocket* ship = StepOut(Ships([](Rocket& ship) { return CabinWith(ship, &CrewModule::HasCrew) && !Stands(ship); }));
    if (!ship) return {};
    // After StepOut the active player is the astronaut, no longer the ship.
    const std::string who = PlayerController::ActivePlayer()->CustomName();
    Fly(2);
    EXPECT_TRUE(Board(*ship)) << who << " doesn't get in";
    return {{ship->CustomName(), who}};
}

// Once round the ship
SmallWorld::Touched SmallWorld::WalkOn(const std::string& planet) {
    const Rocket* ship = StepOut(Ships([&](Rocket& ship) {
        return CabinWith(ship, &CrewModule::HasCrew) && Stands(ship) && ship.location->planet->name == planet &&
               !IsAnybodyBeside(ship);  // whoever drops out of a high hatch may fall on him
    }));
    if (!ship) return {};
    const Player& walker = *PlayerController::ActivePlayer();
    const std::string who = walker.CustomName();
    // One second in each of the four directions makes a square that ends about where it began.
    for (const char key : {'w', 'd', 's', 'a'}) Hold(key, 1);
    FlyUntil([&] { return walker.location->vel.IsShorterThan(0.1); }, 10);  // steps are long on the Moon
    EXPECT_TRUE(walker.IsPlayer());
    EXPECT_LT(Double3::Distance(walker.location->pos, ship->location->pos), besideHisShip)
        << who << " has left " << ship->CustomName() << " behind";
    return {{ship->CustomName(), who}};
}

SmallWorld::Touched SmallWorld::ClimbIn() {
    const auto people = WorldSimulation::main->astronauts();
    if (people.empty()) return {};
    Astronaut_EVA& who = *Any(people);
    const std::string name = who.CustomName();
    SwitchTo(who);
    FlyUntil([&] { return who.hasControl.Value(); }, 10);
    // Only ships with a body are near enough to be asked, and the first that takes him in ends the
    // search. If none does, he is still named as touched, as he has been moved about.
    for (Rocket* ship : Ships([](Rocket& ship) { return ship.PhysicsMode(); }))
        if (Board(*ship)) return {{ship->CustomName(), name}};
    ADD_FAILURE() << name << " doesn't get in";
    return {{name}};
}

bool SmallWorld::Board(Rocket& ship) {
    // The astronaut ceases to exist as a player of his own once he is aboard, which empties the
    // reference. Without a free seat behind an open hatch nothing is tried, and the answer is
    // false.
    const Ref<Player> who = PlayerController::ActivePlayer();
    if (CrewModule* cabin = CabinWith(ship, &CrewModule::AnySeatsAvailable)) cabin->EVA_Board(nullptr);
    Fly(1);  // the hatch swings shut
    return !who;
}

// Up past its neighbours, until the scene has moved along. A push helps: a real climb takes minutes. It begins above
// the ground, or the dampers in the feet would eat half of it, and a weak ship would fall back.
SmallWorld::Touched SmallWorld::LiftOff() {
    const auto ships = Ships([](Rocket& ship) {
        return Stands(ship) && ship.hasControl && !ship.GetModules<LandingLegModule>().empty() &&
               !IsAnybodyBeside(ship);
    });
    if (ships.empty()) return {};
    SwitchTo(*Any(ships));
    Rocket& ship = Flown();
    ship.throttle.throttleOn = true;
    ship.throttle.throttlePercent = 1;
    for (EngineModule* engine : ship.GetModules<EngineModule>()) engine->SetEngineOn(true);
    // An open canopy would hold the ship back, and an armed one could still open on the way.
    for (ParachuteModule* canopy : ship.GetModules<ParachuteModule>()) canopy->armed = false, canopy->Cut();
    const Double3 up = ship.location->pos.normalized();
    ship.SetPosition(ship.Position() + up * 2);
    ship.SetVelocity(ship.Velocity() + up * 150);
    // At 150 alone, 1500 would take the whole 10 s even without gravity, so the engines have to do
    // their share. The trip to orbit follows either way.
    FlyUntil([&] { return ship.location->Height() > 1500; }, 10);
    ship.throttle.throttleOn = false;
    GoToOrbit("Earth");  // around Mars it might meet Phobos
    return {{ship.CustomName()}};
}

// Slowly, on the side to which the Moon flies, without a time warp
SmallWorld::Touched SmallWorld::LeaveTheMoon() {
    const auto ships = Ships([](Rocket& ship) { return !Stands(ship); });
    if (ships.empty()) return {};
    Rocket& ship = *Any(ships);
    SwitchTo(ship);
    GoToOrbit("Moon");
    Planet& moon = *ship.location->planet;
    // The ship starts 100 inside the edge of the Moon's reach and flies outwards at 100, so it
    // crosses after about a second. The 50 sideways gives its path a slant.
    const Double3 ahead = moon.location.vel.normalized(), aside = Double3::Cross(ahead, Double3::up);
    ship.physics->SetLocationAndState(
        {TimewarpManager::WorldTime(), &moon, false, ahead * (moon.SOI - 100), ahead * 100 + aside * 50}, {}, {},
        PhysicsLoadState::Unloaded);
    Fly(0.5);
    // These books are taken half a second in, about 50 before the edge. The second comparison,
    // after the crossing, names nobody: changing from the Moon to the Earth must not alter the
    // ship's path, nor anything else.
    if (BooksAgree({ship.CustomName()})) {
        EXPECT_TRUE(FlyUntil([&] { return ship.location->planet != &moon; }, 5));
        Fly(0.5);
        BooksAgree({});
    }
    GoToOrbit("Earth");
    return {{ship.CustomName()}};
}

// Falling towards another one, and left for that: there it stays until it is flown again.
SmallWorld::Touched SmallWorld::LeaveInTheAir() {
    const auto standing = Ships(Stands);
    if (standing.empty()) return {};
    Rocket& below = *Any(standing);
    const auto others =
        Ships([&](Rocket& ship) { return &ship != &below && ship.hasControl && !IsAnybodyBeside(ship); });
    if (others.empty()) return {};
    Rocket& ship = *Any(others);
    SwitchTo(below);
    Location high = below.physics->GetLocation().ToTargetRelative(true);
    const Double3 up = high.pos.normalized();
    // Between 200 and 2199 above the other ship, coming down at 30.
    high.pos += up * (200 + random() % 2000), high.vel = up * -30;
    ship.physics->SetLocationAndState(high, {}, {}, PhysicsLoadState::Unloaded);
    SwitchTo(ship);
    Fly(1);
    SwitchTo(below);
    const auto height = [&] { return ship.location->Height(); };
    const double left = height();
    const std::string name = ship.CustomName();
    const Ref<Rocket> waiting = ship;
    Fly(10);
    // Ten seconds of falling at 30 or more would be at least 300, so a tenth is room enough for
    // rounding. The reference also shows whether the ship has been lost.
    if (!waiting || std::abs(height() - left) > 0.1)
        return ADD_FAILURE() << name << " falls, though nobody flies it", std::set{name};
    SwitchTo(ship);
    Fly(1);
    // Flown again, it has a second in which it should fall about 30; 3 is enough to tell.
    EXPECT_LT(height(), left - 3) << name << " doesn't fall on";
    GoToOrbit("Earth");
    return {{name}};
}

// Many a beginner's first way home: he forgets the last stage until flames show.
SmallWorld::Touched SmallWorld::DropAStageLate() {
    const auto isFirstOrbit = [](const BuildSave& build) { return build.saveName == "First orbit"; };
    // One stage is kept, the one he forgets.
    const auto names =
        Launch(ReadyMade(isFirstOrbit), [](const Rocket& ship) { return ship.staging->data.stages.size() == 1; });
    const Planet& earth = *Flown().location->planet;
    const Double3 up = Flown().location->pos.normalized(), ahead = Double3::Cross(up, Double3::up).normalized();
    // 1700 along the ground and 250 down, with the nose turned against the flight, so that the
    // ship comes in engine first. Retrograde hold keeps it that way.
    const Double3 velocity = ahead * 1700 - up * 250, nose = Flown().GetControlTransform()->transform.up();
    Flown().physics->SetLocationAndState(
        {TimewarpManager::WorldTime(), Flown().location->planet, false, up * (earth.radius + 19900), velocity},
        ToEuler(FromTo(nose, -velocity) * Flown().rb->transform().rotation()), {}, PhysicsLoadState::Unloaded);
    Flown().inputs->sas_Mode = StabilizationMode::Retrograde;
    // From 200 to 899, so the stage goes at another moment of the descent with each seed.
    const double late = 200 + random() % 700;  // degrees
    const auto isHot = [&] {
        ReadBack::Finish();
        return std::ranges::any_of(Flown().jointGroup.parts, [&](Part* part) { return part->temperature > late; });
    };
    EXPECT_TRUE(FlyUntil(isHot, 60));
    Flown().throttle.throttleOn = true;
    Flown().throttle.throttlePercent = 1;
    Fly(0.1);
    // If the engine weren't burning before the stage goes, the check for burning engines after it
    // would prove nothing.
    EXPECT_TRUE(Flown().HasBurningEngines());
    Flown().staging->TriggerStage();
    Fly(0.1);
    const auto burnsOn = [](const Rocket* ship) { return !ship->IsPlayer() && ship->HasBurningEngines(); };
    EXPECT_TRUE(std::ranges::none_of(WorldSimulation::main->rockets(), burnsOn)) << "what he let go pushes him";
    const Ref<Rocket> cabin = Flown();
    // The cabin may be destroyed on the way, so the reference is asked before its height.
    FlyUntil([&] { return ReadBack::Finish(), !cabin || cabin->location->Height() < 8000; }, 200);
    if (!cabin) return ADD_FAILURE() << "the last stage has taken the cabin along", names;
    GoToOrbit("Earth");
    ClearDebris();
    return names;
}

bool SmallWorld::Climb(const BuildSave& build, double height) {
    LaunchFromTheBay(build);
    const Ref<Rocket> ship = Flown();
    // Counted before the first stage is lit: from then on fewer parts, or no ship at all, mean
    // damage. The answer says only that nothing broke; after 100 s it is true even if the height
    // wasn't reached.
    const std::size_t parts = ship->jointGroup.parts.size();
    ship->throttle.throttlePercent = 1;
    ship->staging->TriggerStage();
    const auto isHurt = [&] { return !ship || ship->jointGroup.parts.size() < parts; };
    FlyUntil([&] { return isHurt() || ship->location->Height() > height; }, 100);
    return !isHurt();
}

// The next one leaves the pad at once, below all that came off the first.
SmallWorld::Touched SmallWorld::GiveUpAClimb() {
    const auto builds =
        ReadyMade([](const BuildSave& build) { return Has<CrewModule>(build) && Has<ParachuteModule>(build); });
    // Somewhere from 200 to 2999 up.
    if (!Climb(Any(builds), 200 + random() % 2800))
        return ADD_FAILURE() << "it breaks on its way up", std::set<std::string>();
    const std::vector<std::string> crew = CrewModule::NamesAboard(Flown());
    // From 0.3 to 0.8 s in steps of a tenth, so the stages come off in quick succession.
    const double pause = 0.3 + random() % 6 * 0.1;
    while (!Flown().staging->data.stages.empty()) Flown().staging->TriggerStage(), Fly(pause);
    EXPECT_EQ(CrewModule::NamesAboard(Flown()), crew);
    EXPECT_FALSE(Flown().GetModules<ParachuteModule>().empty());
    // The next climb goes by way of the space centre and loads the scene anew, so the cabin can be
    // found again only by this name, not by a reference kept from before.
    const std::string cabin = Flown().CustomName() + " " + std::to_string(++places);
    Flown().SetCustomName(cabin);
    std::set<std::string> names = WithCrew(Flown());
    if (!Climb(Any(builds), 1500)) return ADD_FAILURE() << "the next one breaks on its way up", names;
    names.merge(LeaveThePad([](const Rocket&) { return false; }));
    const auto waiting = Ships([&](Rocket& ship) { return ship.CustomName() == cabin; });
    if (waiting.empty()) return ADD_FAILURE() << cabin << " doesn't wait in the air", names;
    SwitchTo(*waiting.front());
    GoToOrbit("Earth");
    return names;
}

// The player flies one of two. The other one waits above the air, though he is so near.
SmallWorld::Touched SmallWorld::ComeHomeSideBySide() {
    const auto ships = Ships([](Rocket& ship) { return !Stands(ship) && ship.hasControl && !IsAnybodyBeside(ship); });
    if (ships.size() < 2) return {};
    Rocket &own = *ships[0], &other = *ships[1];
    const std::set<std::string> both{own.CustomName(), other.CustomName()};
    SwitchTo(own);
    GoToOrbit("Earth");
    const Planet& earth = *own.location->planet;
    const Double3 up = own.location->pos.normalized(), aside = Double3::Cross(up, Double3::up).normalized();
    // Falling at 250 for 5 s covers 1250, from 20300 to about 19050, well below the 19500 asked of
    // the flown ship. The other one, 300 to the side, may not sink below 19900.
    Location high{TimewarpManager::WorldTime(), own.location->planet, false, up * (earth.radius + 20300), up * -250};
    for (Rocket* ship : {&own, &other}) {
        ship->physics->SetLocationAndState(high, {}, {}, PhysicsLoadState::Unloaded);
        high.pos += aside * 300;
    }
    Fly(5);
    EXPECT_LT(own.location->Height(), 19500);
    EXPECT_GT(other.location->Height(), 19900) << other.CustomName() << " falls, though nobody flies it";
    // Both go back to orbits of their own, or they would be left falling for the next deed.
    for (Rocket* ship : {&own, &other}) SwitchTo(*ship), GoToOrbit("Earth");
    return both;
}

// A cabin goes to the Moon, and once more to the pad, with the same crew: those on the Moon stay there.
SmallWorld::Touched SmallWorld::LaunchAfterATeleport() {
    BuildSave build;
    build.saveName = "Cabin";
    build.parts.resize(1);
    build.parts[0].n = "Capsule";
    build.nodes.resize(1);
    LaunchFromTheBay(build);
    Rocket& first = Flown();
    first.SetCustomName(first.CustomName() + " " + std::to_string(++places));
    const std::vector<std::string> crew = CrewModule::NamesAboard(first);
    EXPECT_FALSE(crew.empty());
    // Saved from the real part, the build now carries the same people as the cabin that goes to
    // the Moon.
    build.parts[0] = PartSave(*first.jointGroup.parts[0]);
    SceneObject& teleport = TeleportMenu::main->object();
    TeleportMenu::main->OpenAndReset();
    Press(teleport, "Earth");
    Press(PlanetSelectMenu::main->object(), "Moon");
    Press(teleport, Loc::Surface());
    Press(teleport, Loc::Teleport());
    WaitForTheGround();
    EXPECT_EQ(first.location->planet->name, "Moon");
    // This launch stays in the same scene, so `first` is still valid afterwards. Always being
    // ready, the new cabin drops no stages.
    std::set<std::string> names = Launch({build}, [](const Rocket&) { return true; });
    EXPECT_EQ(CrewModule::NamesAboard(first), crew) << "the next launch has taken them";
    names.merge(WithCrew(first));
    return names;
}

SmallWorld::Touched SmallWorld::SwitchShips() {
    const auto others = Ships([](Rocket& ship) { return !ship.IsPlayer(); });
    if (others.empty()) return {};
    SwitchTo(*Any(others));
    // Done, with nobody touched: a bare {} would tell Do that nobody could do it.
    return {std::set<std::string>()};
}

// What has just come down sways for a while, and holds the clock back.
SmallWorld::Touched SmallWorld::LetTimePass() {
    Fly(10);
    // One to 24 hours ahead. A refused warp counts as a deed that can't be done.
    if (!TimewarpTo::main->TimewarpToTime(TimewarpManager::WorldTime() + 3600 * (1 + random() % 24), false, 4))
        return {};
    FlyUntil([] { return !TimewarpTo::main->warp; }, 30);
    return {std::set<std::string>()};
}

SmallWorld::Touched SmallWorld::Quicksave() {
    QuicksaveList::WriteQuicksave("Now");
    // The books of this moment are kept beside the save, as later deeds replace `books`.
    quicksave = std::make_unique<Books>(GameSave::Create());
    return {std::set<std::string>()};
}

SmallWorld::Touched SmallWorld::LoadQuicksave() {
    if (!quicksave) return {};
    QuicksaveList().Load("Now");
    // From here on the world is measured against the save, not against what was there just before.
    // It is a copy, so the same quicksave can be loaded again.
    books = std::make_unique<Books>(*quicksave);
    Fly(3);
    return {std::set<std::string>()};
}

// Back to the save before the last two, whatever has happened since
SmallWorld::Touched SmallWorld::RevertHalfAMinute() {
    SwitchTo(*Any(Ships([](Rocket& ship) { return !IsAnybodyBeside(ship); })));  // it may stay at the Moon
    // One save more than the number of steps back. Were that number 2, saves 0, 1 and 2 would be
    // made, and two back from the newest is save 0, written before the trip to the Moon. Reverting
    // must undo that trip.
    for (int steps = 0; steps <= RevertBackups::halfAMinute; ++steps) {
        PersistentSaves::main->SaveRunningWorld({.addRevertBackup = true});
        if (steps == 0) GoToOrbit("Moon");
    }
    // Taken from the backup itself before it is loaded, so the comparison shows whether the game
    // really goes back to it.
    books = std::make_unique<Books>(*RevertBackups::TryLoadBackup(RevertBackups::halfAMinute));
    GamePauseMenu::Revert30S();
    Fly(3);
    return std::set<std::string>();
}

SmallWorld::Touched SmallWorld::VisitTheSpaceCentre() {
    GameManager::ExitToSpaceCenter();
    WaitFor(SceneType::Hub);
    OpeningSaves::GoToFlight();
    WaitFor(SceneType::Game);
    // Leaving and coming back goes through saving and loading, and nothing may be different after
    // it.
    return std::set<std::string>();
}

// As players do
void SmallWorld::LaunchFromTheBay(const BuildSave& build) {
    GameManager::ExitToSpaceCenter();
    WaitFor(SceneType::Hub);
    // The launch below finds its rocket in this saved build, so it has to be written before the
    // flight scene loads.
    PersistentSaves::main->SaveBuildPersistent(build, true);
    SceneLoader::main->LoadScene(SceneType::Game, {.launch = true, .launchLocationId = LaunchLocationId::LaunchPad_2});
    WaitFor(SceneType::Game);
}

// Then the rocket stands there again, in the world of that time, and leaves the pad.
SmallWorld::Touched SmallWorld::RevertALaunch() {
    LaunchFromTheBay(Any(ReadyMade([](const BuildSave&) { return true; })));
    GoToOrbit("Moon");
    // This only brings up a question; the button pressed next answers it.
    GamePauseMenu::RevertToLaunch();
    Press(ScreenManager::main->currentScreen->object(), Loc::Revert_To_Launch());
    WaitForTheGround();
    // The trip to the Moon is gone with the revert, so only the names given from here on count as
    // touched.
    return LeaveThePad([](const Rocket&) { return false; });
}
