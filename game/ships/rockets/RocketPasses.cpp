// What the world simulation asks of a rocket in every frame and physics step.
#include "game/ships/rockets/Rocket.h"

void Rocket::FixedUpdate_Modules(const AirflowData& airflow, const Double3& gravity) {
    RunEngines(airflow);
    RunGear(gravity);
}

void Rocket::FixedUpdate_Drag(const AirflowData& airflow, const Double3& gravity) {
    OpenParachutes(airflow, gravity);
    MeetAir(airflow);
}
