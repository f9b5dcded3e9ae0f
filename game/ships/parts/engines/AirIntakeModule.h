// Lets air in for jet engines.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

struct AirflowData;

class AirIntakeModule final : public Component, public I_PartMenuDrawer {
public:
    float intakeArea = 0;     // m²
    Vector3 intakeNormal{0};  // the way it faces, in its own frame
    float staticFlowMultiplier = 1;
    float providedVolume = 0;  // m³

    void UpdateProvidedVolume(const AirflowData& airflow);

    int MenuPriority() const override { return 0; }
    void Draw(PartMenu& menu) override;

    static const FieldList& Fields();
};
