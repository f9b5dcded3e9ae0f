// Brings a vessel down on canopies: first a drogue that steadies it, then the main one, half open and then full. Armed,
// it opens each by itself at the height that the player chose. Heights are over the ground, in metres.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/gear/ParachuteRig.h"

class PartParticleEffect;
struct AirflowData;
struct Location;

enum class DeploymentState {
    Packed,
    DrogueDeployed,
    MainPartiallyDeployed,
    MainFullyDeployed,
    CutFalling,    // the canopies came off and fall by themselves
    CutDestroyed,  // and are gone
};

class ParachuteModule final : public Component,
                              public I_HasPart,
                              public IInitializePartModule,
                              public I_PartVariables,
                              public I_PartMenu_Multiples<ParachuteModule> {
public:
    static constexpr float DrogueMaxDeployHeight = 10000, MainMaxDeployHeight = 5000, FullyMaxDeployHeight = 5000;

    // From the template
    struct Parachute {
        Ref<ParachuteRig> primary, drogue;
        static const FieldList& Fields();
    };
    std::vector<Parachute> parachutes;
    Ref<SceneObject> cover, packed;  // what closes it, and what is seen below
    bool hasSound = true;
    Ref<PartParticleEffect> deployVFX;

    float drogueDeployHeight_Percent = 0.5f, mainDeployHeight_Percent = 0.5f, fullyDeployHeight_Percent = 0.1f;
    bool armed = false;
    DeploymentState deploymentState = DeploymentState::Packed;

    bool IsOpen() const;  // a canopy pulls
    bool DroguesActive() const;
    bool PrimaryActive() const;

    void ActivatePart(PartEventHolder&);           // armed from now on
    bool TryAutoDeploy(const Location& location);  // true when a stage opened
    bool DeployNext();
    void Cut();
    bool HaveFallen() const;  // all open canopies lie on the ground or the sea

    // Every physics step of a rocket in air
    struct Flight {
        Double3 gravity, pointVelocity;  // of the rocket where the rope begins
        float airDensity;
        std::function<void(const Double3& force)> applyForce;
        std::function<Double3(const Double3& velocity)> getAirflowSpeed;
    };
    void RunFixedUpdate(const Flight& flight);
    Double3 AttachPoint() const;
    void OnPosVelOffset(const Double3& offset, bool isVelocityOffset);
    void ResetPosition(const Double3& parachuteVelocity);  // the rocket was put somewhere else

    void OnFrame() override { Flutter(); }
    void OnDisabled() override;
    void Initialize() override;
    SavedValues Saved() override;

    int MenuPriority() const override { return 0; }
    void Draw(const std::vector<ParachuteModule*>& modules, PartMenu& menu) override;

    static const FieldList& Fields();
    OPERATIONS(ParachuteModule, ActivatePart)

private:
    std::vector<ParachuteModule*> Partners();  // by symmetry, itself included
    void Enter(DeploymentState state);
    void Flutter() const;
    void Step(const ParachuteRig::Surroundings& around, const Double3& pointVelocity);
    void LieDown(ParachuteRig::Surroundings around, const Double3& pointVelocity);
    bool isPlacedAgain = false;  // the next step is the first there
    void ForEachShown(const std::function<void(ParachuteRig&)>& act) const;
};
