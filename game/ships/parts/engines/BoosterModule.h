// A solid booster: it carries its own fuel, burns at full thrust and can't be switched off.
// Seconds, tonnes; only `thrust` is in tonnes-force.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/effects/ParticleEffects.h"
#include "game/ships/effects/flames/EngineEffects.h"
#include "game/ships/parts/PartModules.h"
#include "game/tools/audio/ContinuousAudio.h"

class BoosterModule final : public Component,
                            public I_PartVariables,
                            public I_HasRocket,
                            public IInitializePartModule,
                            public I_HasPart,
                            public I_PartMenu_Multiples<BoosterModule>,
                            public I_PartLoadListener {
public:
    // From the template
    float thrust = 0;
    float fullWetMass = 1;
    float dryMassPercent = 0.1f;  // share of fullWetMass that is structure
    float efficiency_Isp = 170;
    EngineEffects effects;
    std::string nozzleMagnetRef;
    Ref<ContinuousAudio> audioModule;

    bool boosterOn = false;  // burning
    double fuelPercent = 1;  // 0 empty, 1 full

    double FuelMass() const { return double(fullWetMass) * (1 - dryMassPercent); }  // when full
    double BurnRate() const { return double(thrust) / efficiency_Isp; }
    void SetResourcePercent(double percent);
    void ApplyMass();

    void IgniteBooster(PartEventHolder&);
    void SetBoosterOn(bool on);

    // Passes
    void RunFixedUpdate(float vacuumExpansion);
    void RunUpdate();
    void RunTimewarpUpdate();

    void Initialize() override;
    int InitializePriority() const override { return 8; }
    void Load(bool loaded) override;
    SavedValues Saved() override;
    int MenuPriority() const override { return -50; }
    void Draw(const std::vector<BoosterModule*>& boosters, PartMenu& menu) override;

    FIELDS(BoosterModule, thrust, fullWetMass, dryMassPercent, efficiency_Isp, effects, nozzleMagnetRef, audioModule)
    OPERATIONS(BoosterModule, IgniteBooster)

private:
    void BurnOut();

    float lastVacuumExpansion = 0;
    bool outOfFuelMsgPending = false;
};
