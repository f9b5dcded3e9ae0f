// People thrown onto flat ground, slopes, rocks and rockets, from fixed seeds.
#pragma once

#include <algorithm>
#include <random>

#include "game/space/planets/Planet.h"
#include "tests/game/ships/astronauts/Outside.h"

// The constructor throws everybody, Run waits and judges. people is declared after world, so the
// references are gone before the world is destroyed.
class Falls {
public:
    static constexpr int atOnce = 16;
    static constexpr double longest = 60;  // seconds until everybody stands

    explicit Falls(int seed, double gravity = 9.8) : dice(std::uint32_t(seed)) {
        world.earth().gravity = gravity;
        // mass is gravity times radius squared, not kilograms. It has to change with gravity, or
        // orbits would not match the fall at the ground.
        world.earth().mass = gravity * world.earth().radius * world.earth().radius;
        const Double3 rocket = world.Launch("First orbit").Position();  // whoever hits it hard may break it
        for (int i = 0; i < atOnce; ++i) {
            // A grid with 40 m between places, from -40 to 80 m: number 6 gets (40, 0). The column
            // i % 4 also picks the ground: flat, slope, rocks or the rocket.
            const Double3 place(40.0 * (i % 4 - 1), 40.0 * (i / 4 - 1), 0);
            // Each call flies for 0.3 s, so those thrown earlier are already falling while the
            // next are added.
            Astronaut_EVA& astronaut = world.PutOnGround(Between(1, 6), place.x, "P" + std::to_string(i));
            const bool ontoRocket = i % 4 == 3;
            if (!ontoRocket) AddObstacle(place, i % 4);
            const Double3 above = ontoRocket ? rocket - Double3(0, 0, 12) : At(place, Between(3, 7));
            astronaut.SetPosition(above);
            // Braces guarantee that the draws happen from left to right; arguments in parentheses
            // would not, and the same seed could give other throws.
            astronaut.SetVelocity({Between(-6, 6), Between(-6, 6), Between(2, 9)});
            astronaut.EnterRagdoll();
            people.emplace_back(astronaut);
        }
    }

    // Who doesn't stand in the end, with the reason. On a slope one may slip and fall again.
    std::vector<std::string> Run() {
        // Ends as soon as everybody stands at the same moment, otherwise after the longest time.
        world.FlyUntil([this] { return std::ranges::none_of(people, IsLost); }, longest);
        std::vector<std::string> lost;
        for (const Ref<Astronaut_EVA>& one : people)
            if (IsLost(one))
                lost.push_back(one->CustomName() + ": state " + std::to_string(int(one->State().ragdollState)) + ", " +
                               std::to_string(one->location->Height()) + " m up, " +
                               std::to_string(one->location->vel.magnitude()) + " m/s");
        return lost;
    }

    Outside world;
    std::vector<Ref<Astronaut_EVA>> people;

private:
    // The dead are out of it.
    static bool IsLost(const Ref<Astronaut_EVA>& one) {
        if (!one || !one->IsAlive()) return false;
        const double height = one->location->Height();
        const bool stands = one->State().ragdollState == RagdollState::None && one->IsGrounded();
        // Somebody who stands has his position about 1 m up. Below 0.1 m he has sunk into the
        // ground, above 60 m he has been flung away.
        return !stands || one->location->vel.IsLongerThan(0.5) || height < 0.1 || height > 60;
    }

    // Each call advances the dice, so one more draw anywhere changes all later throws of that
    // seed.
    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(dice); }
    Double3 At(const Double3& place, double height) {
        return WorldView::FromPlanet_Pos(world.padPosition() + place - Double3(0, 0, height));
    }

    void AddObstacle(const Double3& place, int kind) {
        if (kind == 0) return;
        SceneObject& object = world.scene.Add("obstacle");
        object.layer = Layer::TerrainCollider;
        object.Add<TestGround>().place = world.padPosition() + place;
        object.transform.SetPosition(At(place, 0));
        if (kind == 1) {  // a slope; up is -z
            object.transform.SetRotation(FromEuler({270, 0, 0}) * AngleAxis(Between(5, 32), Double3::forward));
            object.Add<BoxCollider>([](BoxCollider& box) { box.size = {24, 4, 24}; });
        } else
            for (int i = 0; i < 5; ++i) {
                SceneObject& rock = object.AddChild("rock");
                rock.layer = Layer::TerrainCollider;
                // The centres are at ground level, so a rock sticks out by its radius, 0.2 to 1 m.
                rock.transform.SetLocalPosition({Between(-3, 3), Between(-3, 3), 0});
                rock.Add<SphereCollider>([&](SphereCollider& ball) { ball.radius = Between(0.2, 1); });
            }
    }

    std::mt19937 dice;
};
