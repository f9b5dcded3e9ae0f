// Parts the rocket at one attachment point of its part and pushes the halves apart: a separator,
// or the undocking half of a docking port.
#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/effects/ParticleEffects.h"
#include "game/ships/parts/PartModules.h"

class Magnet;

class DetachModule final : public Component, public I_PartVariables, public I_PartMenu_Multiples<DetachModule> {
public:
    // From the template
    std::string magnetRef;
    float detachForce = 0;         // an impulse, in kN s
    float detachForcePercent = 1;  // share of it that is used; saved
    bool isDockingPort = false;
    Ref<PartParticleEffect> detach_VFX;

    Event<> onDetach;  // after each separation that split the rocket

    void Detach(PartEventHolder&);
    static void UpdateControlFromHere(Rocket& rocket);  // leaves at most one module in control

    SavedValues Saved() override;
    int MenuPriority() const override { return -100; }
    void Draw(const std::vector<DetachModule*>& separators, PartMenu& menu) override;

    FIELDS(DetachModule, magnetRef, detachForce, detachForcePercent, isDockingPort, detach_VFX)
    OPERATIONS(DetachModule, Detach)

private:
    void KeepPlayer(Rocket& rocket, Rocket& cutOff, const Double3& centreBefore) const;
    static void LetPass(const Part& part, const Part& other, bool isAtSide, bool isHeldUp);
    void Push(const Part& part, const Magnet& magnet, const Part& other) const;
};
