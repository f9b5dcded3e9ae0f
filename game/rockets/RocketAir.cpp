// A rocket in air and water.
#include "game/aero/AirflowData.h"
#include "game/aero/DragManager.h"
#include "game/planets/Planet.h"
#include "game/rockets/Rocket.h"
#include "game/saves/WorldSession.h"
#include "game/world/SafeForce.h"

namespace {
constexpr double waterColliderHeight = 6000;  // metres: no sea matters further up
constexpr float stillAir = 0.5f;              // m/s: what is slower feels no drag
}

void Rocket::MeetWater() {
    const bool nearWater = location->planet->hasOceans && location->Height() < waterColliderHeight;
    for (Part* part : jointGroup.parts) part->LoadWaterColliders(nearWater);
}

void Rocket::MeetAir(const AirflowData& airflow) {
    if (airflow.density <= 0 || airflow.speed < stillAir || WorldSession::Cheats().noAtmosphericDrag) return;
    const auto drag = DragManager::GetDrag(*this, -airflow.direction);
    if (drag.area <= 0) return;
    const Double3 force = Double3(airflow.direction) * double(-drag.area * airflow.DragPressure());
    SafeForce::AddForceAtPosition(*rb, force, drag.centreOfPressure);
}
