// How somebody leaves his seat, and where he then stands or floats.
#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/tasks/Task.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/menu/PartPicker.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/space/time/WorldClock.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
constexpr double bodyRadius = 0.5, soleToCentre = 0.9;  // metres, of somebody in a suit
constexpr double groundBelow = 5;                       // metres below the exit that still are a step down
constexpr double steepestGround = 60;                   // degrees: what is steeper is a wall
constexpr double besideCabin = 3;                       // metres from its axis, for who can't use his hatch
constexpr double roomForOne = 1, stepAside = 1.2;       // metres, where somebody still stands at the exit
constexpr int mostStepsAside = 10;
constexpr double hardestFall = 12;  // m/s: whoever would fall harder stays inside
constexpr double drifting = 10;     // m/s: whoever leaves a faster ship flies beside it
constexpr double nearView = 10;     // metres: from where ships are seen whole, people are dots

// People are neither wall nor floor.
bool IsPerson(const RayHit& hit) { return hit.collider->object().GetAbove<Astronaut_EVA>(true); }

// Anything but ships
std::optional<RayHit> FindObstacle(const Double3& from, const Double3& way) {
    // The length of the way is also how far is searched, so callers pass the whole path and not
    // just a direction. The sphere has the width of a body: a gap narrower than 1 m counts as
    // shut.
    const auto hits = Physics::SphereHits(from, bodyRadius, way, way.magnitude());
    const auto first = std::ranges::find_if(
        hits, [](const RayHit& hit) { return !IsPerson(hit) && !hit.collider->object().GetAbove<Rocket>(true); });
    return first == hits.end() ? std::nullopt : std::optional(*first);
}

// Who lies on his hatch would never get out: he climbs out beside the cabin. Walls and trees keep it shut.
std::optional<Double3> FindExit(const HatchModule& hatch, const Rocket& rocket, const Double3& up) {
    // The usual case is a free straight path from the doorway to the exit point. Only if that is
    // blocked is a way beside the cabin looked for.
    const Double3 exit = hatch.exitPoint->transform.position(), doorway = hatch.transform().position();
    if (!FindObstacle(doorway, exit - doorway)) return exit;
    const Transform& cabin = hatch.part->transform();
    // The point on the cabin's axis level with the doorway: the sideways part of the offset is
    // taken away. A doorway 2 m up the axis and 1 m beside it gives the point 2 m up on the axis
    // itself.
    const Double3 middle = doorway - Double3::ProjectOnPlane(doorway - cabin.position(), cabin.up());
    const auto obstacle = FindObstacle(middle, exit - middle);
    // The slope of what is hit tells ground from wall. A hillside of 30 degrees has a normal 30
    // degrees from up and is ground; a tree trunk, at about 90, is not, and the hatch stays shut.
    const bool isGround = obstacle && AngleBetween(obstacle->normal, up) < steepestGround;
    if (!isGround || !rocket.physics->IsOnGround()) return {};
    // At right angles to both the axis and up, so for a cabin that lies down it points level to
    // its side. Either side will do if a body can pass the whole 3 m.
    const Double3 aside = Double3::Cross(cabin.up(), up).normalized() * besideCabin;
    for (const Double3& way : {aside, -aside})
        if (!FindObstacle(middle, way)) return middle + way;
    return {};
}

// As the player sees the world
struct View {
    Double3 up, forward;
    // Without a world camera, up is away from the planet's centre and forward is the rocket's own.
    // With one, both are the camera's, and the ground, fall and facing tests of EVA_Exit all use
    // them.
    explicit View(const Rocket& rocket) : up(rocket.location->pos.normalized()), forward(rocket.transform().forward()) {
        if (!WorldCameras::main) return;
        const GameCamera& camera = *WorldCameras::main->worldCamera;
        up = camera.cameraSpace->transform.up();
        forward = camera.cameraHolder->transform.forward();
    }
};

void LookFromNearby() {
    if (!WorldCameras::main) return;
    double& distance = WorldCameras::main->worldCamera->distance;
    // Only ever brings the camera closer: from 50 m it goes to 10, from 6 m it stays at 6.
    distance = std::min(distance, nearView);
}

// As at the top of a ship on its pad, whose boosters are no floor, or in one that climbs. From orbits nobody falls.
bool IsTooHigh(const Location& place, const Double3& exit, const Double3& up) {
    // The drop after which somebody lands at hardestFall, from v² / 2g. With gravity 9.8 that is
    // 144 / 19.6, about 7.3 m; with 1.6 it is 45 m.
    const double deepest = hardestFall * hardestFall / (2 * place.planet->GetGravity(place.pos).magnitude());
    // A ship slower than drifting is tested at any height, a faster one only below the planet's
    // descend height.
    const bool falls = !place.vel.IsLongerThan(drifting) || place.Height() < place.planet->timewarpHeight_Descend;
    // Something solid within the drop counts as a floor even if the ground lies deeper. Ships
    // don't, since FindObstacle passes over them.
    return falls && place.HeightAboveGround() > deepest && !FindObstacle(exit, -up * deepest);
}

// Soles on the ground, if there is some; else in the middle of the exit.
Double3 StandAt(const Double3& exit, const Double3& up) {
    const auto below = Physics::RayHits(exit, -up, groundBelow);
    // People are skipped so that nobody is put on another's head. Unlike in FindObstacle, parts of
    // ships do count as ground here.
    const auto ground = std::ranges::find_if_not(below, IsPerson);
    // Positions are of the body's centre. With ground 3 m below the exit he is placed 0.9 m above
    // it, thus 2.1 m below the exit.
    return ground == below.end() ? exit : ground->point + up * soleToCentre;
}

// Also by who swims lower down
bool IsTaken(const Double3& place, const Double3& up) {
    return std::ranges::any_of(WorldSimulation::main->astronauts(), [&](const Astronaut_EVA* one) {
        const Double3 way = one->rb->centreOfMass() - place;
        // Taken means a loaded astronaut less than 1.8 m away in height, which is one body, and
        // less than 1 m away sideways.
        return one->IsLoaded() && std::abs(Double3::Dot(way, up)) < 2 * soleToCentre &&
               Double3::ProjectOnPlane(way, up).IsShorterThan(roomForOne);
    });
}

// Each next one comes out further from the ship.
Double3 PlaceOutside(const Double3& exit, const Double3& outwards, const Double3& up) {
    Double3 place = StandAt(exit, up);
    // Each try is measured from the exit and set on the ground anew, so the row follows a slope.
    // With people at the exit and at 1.2 m, the next one stands at 2.4 m. After ten steps, at 12
    // m, the last place is used as it is.
    for (int steps = 1; steps <= mostStepsAside && IsTaken(place, up); ++steps)
        place = StandAt(exit + outwards * (steps * stepAside), up);
    return place;
}
}

// A hatch that is handed in is used at once. Otherwise a single accessible hatch, or the first one
// for a cabin with a built-in hatch, needs no question, and only the rest go through ChooseHatch.
void CrewModule::OnExitButtonClick(Seat& seat, HatchModule* hatch) {
    if (!WorldClock::IsRealtime()) return MsgDrawer::ShowMsg(Loc::Cannot_Exit_During_TW());
    if (hatch) return EVA_Exit(seat, *hatch);
    const std::vector<HatchModule*> hatches = AllAccessibleHatches();
    if (hatches.empty()) return MsgDrawer::ShowMsg(Loc::Cannot_Exit_No_Hatches());
    if (hatches.size() == 1 || builtInHatch) return EVA_Exit(seat, *hatches.front());
    ChooseHatch(seat, hatches);
}

void CrewModule::ChooseHatch(Seat& seat, const std::vector<HatchModule*>& hatches) {
    // The seat must be an element of this module's seats, or the subtraction means nothing. The
    // callbacks run later, so they keep the index and look the seat up again, along with whether
    // cabin and hatch still exist and somebody sits there.
    const int index = int(&seat - seats.data());
    const auto leave = [crew = Ref(this), index](const Ref<HatchModule>& hatch) {
        if (crew && hatch && crew->seats[index].HasAstronaut()) crew->EVA_Exit(crew->seats[index], *hatch);
    };
    std::vector<Part*> parts;
    for (const HatchModule* hatch : hatches) parts.push_back(hatch->part);
    // The extra button takes the first hatch as the closest, so it relies on the order in which
    // AllAccessibleHatches lists them.
    PartPicker::StartPicking({.title = Loc::Choosing_Exit_Hatch(),
                              .drawExtra =
                                  [leave, nearest = Ref(hatches.front())](PartMenu& menu) {
                                      menu.DrawButton({},
                                                      {.text = [] { return Loc::Exit_From_Closest_Hatch().ToString(); },
                                                       .onClick =
                                                           [leave, nearest] {
                                                               leave(nearest);
                                                               PartPicker::Close();
                                                           },
                                                       .worksWithoutControl = true});
                                  },
                              .candidates = parts,
                              .onPick =
                                  [leave, parts](Part* part) {
                                      HatchModule* hatch = part ? part->GetModule<HatchModule>() : nullptr;
                                      // A hatch outside the list gets a message and the picking
                                      // goes on. A tap on no part, or on one without a hatch, just
                                      // ends it.
                                      if (hatch && std::ranges::find(parts, part) == parts.end())
                                          return MsgDrawer::ShowMsg(Loc::Hatch_Not_Accessible_From_Seat());
                                      // The coroutine captures nothing and takes its values as
                                      // parameters, which are copied into its frame. Captures
                                      // would die with the temporary lambda, before the wait is
                                      // over.
                                      if (hatch)
                                          hatch->Start([](auto leave, Ref<HatchModule> hatch) -> Task<> {
                                              co_await NextPhysicsStep();
                                              leave(hatch);
                                          }(leave, hatch));
                                      PartPicker::Close();
                                  }});
    MsgDrawer::ShowMsg(Loc::Choose_Exit_Hatch_For().Inject(seat.Astronaut, "name"));
}

// Every refusal comes before the first change, so somebody who can't leave still has his seat and
// the hatch is as it was. The module has to be below a Rocket, which is used unchecked.
void CrewModule::EVA_Exit(Seat& seat, HatchModule& hatch) {
    Rocket& rocket = *object().GetAbove<Rocket>(true);
    const View view(rocket);
    const auto wayOut = FindExit(hatch, rocket, view.up);
    if (!wayOut) return MsgDrawer::ShowMsg(Loc::Hatch_Is_Obscured());

    const Double3 exit = *wayOut;
    // Starts as the ship's own location, so the astronaut keeps its velocity. Only the position is
    // replaced: first by the exit, for the height test, then by the place where he really comes
    // out.
    Location place = rocket.physics->GetLocation();
    place.pos = WorldView::ToPlanet_Pos(exit);
    if (IsTooHigh(place, exit, view.up)) return MsgDrawer::ShowMsg(Loc::Too_High_To_Exit());
    const Double3 facing = Double3::ProjectOnPlane(view.forward, view.up).normalized();
    const Double3 outwards = Double3::ProjectOnPlane(exit - hatch.transform().position(), view.up);
    // A hatch that opens upwards has hardly any sideways direction to step along. If the exit is,
    // say, 0.2 m beside the doorway, the way he faces is used instead.
    const bool opensUpwards = outwards.IsShorterThan(bodyRadius);
    place.pos = WorldView::ToPlanet_Pos(PlaceOutside(exit, opensUpwards ? facing : outwards.normalized(), view.up));

    const bool floats = place.vel.IsLongerThan(drifting);
    // On an external seat he has been using his own suit, so its fuel and the part's temperature
    // go with him. From inside a cabin he starts with a full tank.
    const double fuel = seat.externalSeat ? seat.fuelPercent : 1;
    const float temperature = seat.externalSeat ? part->temperature : 0;
    // Has to come before the seat is emptied, since the name is read from it.
    Astronaut_EVA* astronaut =
        EVASpawner::CreateAstronaut(seat.Astronaut, place, ToEuler(LookRotation(facing, view.up)), {}, fuel,
                                    temperature, StationaryData::New(), {.jetpackMode = floats});
    seat.RemoveAstronaut();
    hatch.SetOpen(true, HatchModule::Pace::AtOnce);
    FlightLogs::OnSplit(rocket, *astronaut);
    astronaut->flightLogs->Log_SpaceWalk();
    PlayerController::SetPlayer(astronaut);
    if (floats && Navigation::main) {  // he finds back
        Navigation::main->SetTarget(&rocket);
        astronaut->inputs->isTargetRelativeSAS = true;
    }
    PlayerController::SetOffset(rocket.rb->centreOfMass() - exit, 1);
    LookFromNearby();
    PartSelection::LetGo();
    SoundPlayer::PlaySFXClip({"astronautExitCapsule"}, transform());
}
