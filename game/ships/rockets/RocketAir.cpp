// A rocket in the air.
#include "engine/frame/Clock.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/AirflowData.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/settings/CheatsState.h"

namespace {
constexpr float stillAir = 0.5f;  // m/s: what is slower feels no drag
}

void Rocket::MeetAir(const AirflowData& airflow) {
    if (airflow.density <= 0 || airflow.speed < stillAir || CheatsState::current.noAtmosphericDrag) return;
    const DragSample drag = DragManager::GetDrag(*this, -airflow.direction);
    // In a step it takes at most the whole speed: light debris must stop, not be thrown back.
    const double push =
        std::min(double(drag.weight * airflow.DragPressure()), rb->mass() * airflow.speed / Clock::stepLength);
    SafeForce::AddForceAtPosition(*rb, Double3(airflow.direction) * -push, Double3(drag.position));
}
