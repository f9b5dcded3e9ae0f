// Everything that moves in the flight world. In which order it moves tells WorldSteps.cpp, the heart of the flight:
// it reads as the list of what happens in a physics step and in a frame.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/ships/players/Flag.h"
#include "game/space/orbits/Location.h"

class Astronaut_EVA;
class ObjectPhysics;
class Rocket;

class WorldSimulation : public Component {
public:
    static inline Ref<WorldSimulation> main;
    static inline int PhysicsFrame = 0;      // physics steps that ran
    static constexpr int callOrder = -1000;  // its step comes before all others
    WorldSimulation() { main = this; }

    // In the order they came. What is on its way out is in none of them.
    std::vector<Rocket*> rockets() const;
    std::vector<Astronaut_EVA*> astronauts() const;
    std::vector<Astronaut_EVA*> LivingAstronauts() const;  // only they are saved
    std::vector<Flag*> flags() const;
    std::vector<Player*> players() const;  // rockets, astronauts, flags
    std::vector<ObjectPhysics*> physicsObjects() const;

    void Add(Rocket& rocket);
    void Remove(Rocket& rocket);
    void Add(Astronaut_EVA& astronaut);
    void Remove(Astronaut_EVA& astronaut);
    void Add(Flag& flag);
    void Remove(Flag& flag);

    // Every frame, called by the flight scene: first what moves, then the view, then what the view changes.
    void RunUpdate_Part1();
    void RunUpdate_Part2(const Location& oldView, const Location& newView);
    void ClearWorld();  // every object, and the effects around them; nobody is flown

    void OnPhysicsStep() override;

private:
    void StepRocket(Rocket& rocket);
    void StepInPhysics(Rocket& rocket);
    void StepAstronaut(Astronaut_EVA& astronaut);
    void TryDocking();
    void MoveView_SameFrame(const Location& newView);
    void MoveView_FrameChange(const Location& oldView, const Location& newView);

    std::vector<Ref<Rocket>> rocketList;
    std::vector<Ref<Astronaut_EVA>> astronautList;
    std::vector<Ref<Flag>> flagList;
    std::vector<Ref<ObjectPhysics>> physicsList;
};
