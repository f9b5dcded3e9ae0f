/*
 * Holds the lists of rockets, astronauts, flags and physics objects that the steps and frames
 * walk. Each getter returns a new vector of plain pointers, so the lists may change during a walk.
 * Rockets and astronauts stand in two lists, their own and that of the physics objects, and Add
 * and Remove keep both in step.
 */
#include "game/ships/players/WorldSimulation.h"

#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/Flag.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/ObjectPhysics.h"

COMPONENT(WorldSimulation)

namespace {
// Rockets come and go in every walk: walk a copy, and pass over what is on its way out.
template <class T> std::vector<T*> Present(const std::vector<Ref<T>>& list) {
    // Marks are tested once, while copying. Whoever is marked later stays in the copy, so walks
    // that may end objects have to test again.
    std::vector<T*> present;
    for (const Ref<T>& one : list)
        if (one && !one->IsMarked()) present.push_back(one.get());
    return present;
}
}

std::vector<Rocket*> WorldSimulation::rockets() const { return Present(rocketList); }
std::vector<Astronaut_EVA*> WorldSimulation::astronauts() const { return Present(astronautList); }
std::vector<Astronaut_EVA*> WorldSimulation::LivingAstronauts() const {
    auto living = astronauts();
    std::erase_if(living, [](const Astronaut_EVA* astronaut) { return !astronaut->IsAlive(); });
    return living;
}
std::vector<Flag*> WorldSimulation::flags() const { return Present(flagList); }
std::vector<Player*> WorldSimulation::players() const {
    // Grouped by kind: rocket A, flag F and rocket B, added in this order, come out as A, B, F.
    std::vector<Player*> all;
    for (Rocket* rocket : rockets()) all.push_back(rocket);
    for (Astronaut_EVA* astronaut : astronauts()) all.push_back(astronaut);
    for (Flag* flag : flags()) all.push_back(flag);
    return all;
}
std::vector<ObjectPhysics*> WorldSimulation::physicsObjects() const { return Present(physicsList); }

void WorldSimulation::Add(Rocket& rocket) {
    rocketList.push_back(rocket);
    // The physics must be set by now: Present passes over an empty reference, and the rocket would
    // be missing from physicsObjects().
    physicsList.push_back(rocket.physics);
}
void WorldSimulation::Remove(Rocket& rocket) {
    std::erase(rocketList, Ref(rocket));
    std::erase(physicsList, rocket.physics);
}
void WorldSimulation::Add(Astronaut_EVA& astronaut) {
    astronautList.push_back(astronaut);
    physicsList.push_back(astronaut.physics);
}
void WorldSimulation::Remove(Astronaut_EVA& astronaut) {
    std::erase(astronautList, Ref(astronaut));
    std::erase(physicsList, astronaut.physics);
}
void WorldSimulation::Add(Flag& flag) { flagList.push_back(flag); }
void WorldSimulation::Remove(Flag& flag) { std::erase(flagList, Ref(flag)); }
