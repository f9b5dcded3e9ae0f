/*
 * Adds up everything that shakes the camera into one number. Add puts a shock into a shared list,
 * already weakened by its distance from the view at that moment. Now drops the shocks that are
 * over, sums the rest and adds the engines of the active rocket.
 */
#include "game/ships/cameras/CameraShake.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/WorldView.h"

namespace {
constexpr double feltWithin = 3000;  // metres

struct ShakeEffect {
    double strength, duration, startTime;
    bool IsOver() const { return Clock::time > startTime + duration; }
    double Now() const {
        // Fades from full strength to exactly nothing: 1 at the start, about 0.13 halfway, 1/10 -
        // 0.1 = 0 at the end. A shock without duration would divide by zero and stays at its
        // start.
        const double part = duration > 0 ? (Clock::time - startTime) / duration : 0;
        return strength * (1 / (9 * part + 1) - 0.1 * part);
    }
};
std::vector<ShakeEffect> shakes;

double ThrustOf(const Rocket& rocket) {
    double thrust = 0;
    for (const EngineModule* engine : rocket.GetModules<EngineModule>())
        thrust += double(engine->thrust) * engine->CurrentThrottle();
    for (const BoosterModule* booster : rocket.GetModules<BoosterModule>())
        if (booster->boosterOn) thrust += booster->thrust;
    return thrust;
}

double ShakeOf(const Rocket& rocket) {
    const double thrust = ThrustOf(rocket);
    const auto blocks = rocket.GetModules<RcsModule>();
    const bool steers =
        std::any_of(blocks.begin(), blocks.end(), [](auto* block) { return block->TotalThrottle() > 0; });
    // Any thrust from 1 upwards brings the full 0.03: a thrust of 100 gives 0.007 + 0.03 = 0.037,
    // with steering 0.047.
    return thrust * 0.00007 + std::clamp(thrust, 0.0, 1.0) * 0.03 + (steers ? 0.01 : 0);
}
}

void CameraShake::Add(float strength, float seconds, const Double3& position) {
    if (!WorldView::main) return;
    const double away = Double3::Distance(position, WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos));
    // A shock 750 metres away keeps three quarters of its strength, one beyond 3000 metres none.
    shakes.push_back({strength * std::clamp(1 - away / feltWithin, 0.0, 1.0), seconds, Clock::time});
}

double CameraShake::Now() {
    std::erase_if(shakes, [](const ShakeEffect& shake) { return shake.IsOver(); });
    double sum = 0;
    for (const ShakeEffect& shake : shakes) sum += shake.Now();
    if (const auto* rocket = PlayerController::ActiveRocket()) sum += ShakeOf(*rocket);
    return sum;
}

void CameraShake::Clear() { shakes.clear(); }
