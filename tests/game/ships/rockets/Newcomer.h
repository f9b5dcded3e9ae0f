// Flies a ready-made rocket as newcomers do: the throttle as they find it, one lean, then "prograde". Each empty
// stage goes a little late.
#pragma once

#include <algorithm>

#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/saves/RocketSave.h"
#include "tests/game/ships/TestWorld.h"

inline constexpr const char* readyRockets[] = {"First orbit",   "Moon lander",        "Mars explorer",
                                               "Rover carrier", "Space station core", "Station visitor"};

// The constructor launches the ship and fires its first stage, then the caller flies it with
// ClimbUntil and LeanOver, which look after the stages at every check. The world is held by
// reference and has to outlive the pilot.
class Newcomer {
public:
    Newcomer(TestWorld& world, const std::string& name, bool isResumed) : world(world), rocket(&world.Launch(name)) {
        world.Fly(1);
        if (isResumed) {  // the ship comes from its save
            // Saved before the ship is destroyed. The old pointer is dead after that, so it is
            // replaced, and the new ship is made the player's.
            const RocketSave saved(*rocket);
            RocketAssembly::DestroyRocket(*rocket, DestroyReason::Intentional, Crew::GoesHome);
            rocket = &saved.CreateRocket(world.time.worldTime);
            PlayerController::SetPlayer(rocket);
            world.Fly(1);
        }
        if (const auto cabins = rocket->GetModules<CrewModule>(); !cabins.empty())
            cabins.front()->seats.front().SetAstronaut("Amara", 1);
        rocket->throttle.throttleOn = true;
        TriggerStage();
        parts = rocket->jointGroup.parts.size();
    }

    bool ClimbUntil(const std::function<bool()>& done, double seconds) {
        return world.FlyUntil(
            [&] {
                // Compared before staging and counted again after it, so that a dropped stage is
                // no loss, but a part that breaks off between two checks is.
                isWhole &= rocket->jointGroup.parts.size() == parts;
                Stage();
                parts = rocket->jointGroup.parts.size();
                // A lost part ends the climb as well, so true doesn't yet mean that the goal was
                // reached; isWhole tells.
                return done() || !isWhole;
            },
            seconds);
    }
    // With the keys alone, then "prograde"
    void LeanOver(double lean) {
        const auto leanOf = [&](const Double3& way) { return AngleBetween(way, rocket->location->pos); };
        ClimbUntil(
            [&] {
                const double left = lean - leanOf(rocket->GetControlTransform()->transform.up());
                // The stick is let go at 0.1 rad/s and pushed again below it, so the ship turns
                // slowly and doesn't swing far past the lean.
                rocket->inputs->inputAxis_Direct.stick.x = left > 0 && spin() < 0.1;  // short taps
                return left <= 0;
            },
            20);
        rocket->inputs->inputAxis_Direct.stick = {};
        // The goal is never met, so this flies on for 1.5 seconds, staging as usual.
        ClimbUntil([] { return false; }, 1.5);
        rocket->inputs->sas_Mode = StabilizationMode::Prograde;
    }
    double height() const { return rocket->location->Height(); }
    double spin() const { return rocket->rb->angularVelocity().magnitude(); }

    TestWorld& world;
    Rocket* rocket;
    bool isWhole = true;
    int timesAsked = 0;  // by the stage key, whether he means it
    double late = 2;     // seconds until an empty stage goes

private:
    void Stage() {
        const auto burning = std::ranges::count_if(rocket->GetModules<EngineModule>(), &EngineModule::isOn) +
                             std::ranges::count_if(rocket->GetModules<BoosterModule>(), &BoosterModule::boosterOn);
        // lit is the most that burned at once since the last trigger. With three burning the clock
        // is held; when one goes out, 2 < 3 lets it run, and after `late` seconds the next stage
        // goes. A stage that lights nothing is followed in the same way, and a closed throttle
        // holds the clock.
        if (!rocket->throttle.throttleOn || (burning > 0 && burning >= lit)) {
            lit = std::max(lit, burning);
            wentOut = Clock::time;
        } else if (Clock::time > wentOut + late) {
            TriggerStage();
        }
    }
    void TriggerStage() {
        // Asked before the trigger, as the answer is about the stage that is about to go.
        timesAsked += rocket->staging->WouldStrandItsCrew();
        rocket->staging->TriggerStage();
        lit = 0;
        wentOut = Clock::time;
    }
    std::size_t parts = 0;
    std::ptrdiff_t lit = 0;
    double wentOut = 0;
};
