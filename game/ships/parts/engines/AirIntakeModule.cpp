/*
 * Works out how much air an intake takes in from the flow around it, and shows this in the part
 * menu beside its area.
 */
#include "game/ships/parts/engines/AirIntakeModule.h"

#include <algorithm>

#include "engine/fields/TextForms.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/space/planets/AirflowData.h"
#include "game/tools/core/scene/TransformUtility.h"

DEFINE_FIELDS(AirIntakeModule, intakeArea, intakeNormal, staticFlowMultiplier)
COMPONENT(AirIntakeModule)

void AirIntakeModule::UpdateProvidedVolume(const AirflowData& airflow) {
    const Double3 normal = TransformUtility::TransformVectorUnscaled(transform(), Double3(intakeNormal));
    // The 0.2 is leeway for a slanting flow: a product of 0.8 already counts in full, 0 still
    // gives 0.2, and from -0.2 down only the static flow is left.
    const double facing = std::clamp(Double3::Dot(Double3(airflow.direction), normal) + 0.2, 0.0, 1.0);
    providedVolume = float(intakeArea * airflow.density * (staticFlowMultiplier + airflow.speed * facing));
}

void AirIntakeModule::Draw(PartMenu& menu) {
    menu.DrawStat(
        Label(Loc::Intake_Area()), [this] { return Units::ToAreaString(intakeArea, true); }, HelpType::None);
    if (menu.type == PartMenu::World)
        menu.DrawStat(
            Label(Loc::Intake_Volume()), [this] { return Units::ToVolumeString(providedVolume, true); },
            HelpType::None);
}
