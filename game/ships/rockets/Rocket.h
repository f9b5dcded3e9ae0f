// A vessel in flight: parts held together by joints, moved as one body.
// RocketAssembly makes, splits, joins and ends rockets; WorldSimulation calls the passes here.
#pragma once

#include <cassert>

#include "engine/physics/RigidBody.h"
#include "game/ships/aero/DragManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/JointGroup.h"
#include "game/ships/rockets/Throttle.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/world/IPhysicsObject.h"

class EngineModule;
class HeatManager;
class ResourceManager;
class RocketControl;
class RocketStaging;
struct AirflowData;

class Rocket final : public Player, public IPhysicsObject {
public:
    const JointGroup& jointGroup = structure;  // changed by SetJointGroup alone
    Ref<SceneObject> partHolder;               // all parts hang below it; its body moves them
    Ref<RigidBody> rb;
    Ref<RocketControl> rotation;  // its steering: inputs, wheels, gimbals, thrusters
    Ref<RocketStaging> staging;
    Ref<ResourceManager> resourceManager;
    Ref<HeatManager> heatManager;
    Throttle throttle;
    Maneuvers maneuvers{*this};

    mutable std::optional<RocketDrag> drag;  // none: to be worked out
    float radius = 0;                        // around the centre of mass, metres
    bool hasFlown = false;

    // Parts
    void SetJointGroup(JointGroup group);  // a new set of parts: everything that follows from it is worked out anew
    void UpdateHasControl();
    void OnPartDestroyed(Part& part);  // leaves the staging
    void RecalculateControlPoint();
    bool IsDebri() const;  // nothing to fly it from, crewed or not
    // Of two that came apart, who lasts, is flown and keeps the name: people first, then what can be flown.
    enum class Worth { Scrap, Craft, Crewed };
    Worth worth() const;
    // Modules of the live parts, by class or interface. The list is the caller's own.
    template <class T> std::vector<T*> GetModules() const;
    std::vector<Part*> GetSymmetryGroup(const Part& part) const;  // itself included; empty without symmetry
    template <class T> std::vector<T*> GetSymmetryGroup(const Part& part) const;

    // Its name
    bool Bears(const std::string& name) const;  // itself, or a ship that is docked to it
    void ClaimName(const std::string& wanted);  // for lists and the map; with a number if another ship bears it
    void KeepName();                            // before it docks: its command parts remember it
    void TakeOwnName();                         // after something came off

    // Every frame
    void Update_Modules();
    bool Update_TryDock();  // true when a port docked

    // Every physics step in physics, in this order
    void FixedUpdate_Modules(const AirflowData& airflow, const Double3& gravity);
    void FixedUpdate_Drag(const AirflowData& airflow, const Double3& gravity);
    void UpdateCenterOfMass();
    void SaveVelocityForDestruction();
    void CheckIfUnderSurface();
    // Every physics step on rails
    void FixedUpdate_Timewarp();

    // What every player answers
    PlayerType Kind() const override { return IsDebri() ? PlayerType::Debri : PlayerType::Rocket; }
    void Leave(Crew crew) override;
    void StayBehind() override;
    std::string CustomName() const override { return customName; }
    void SetCustomName(const std::string& name) override;
    std::string DisplayName() const override;
    SceneObject* GetControlTransform() const override;
    bool IsLoaded() const override;
    RigidBody* Rigidbody() const override { return rb.get(); }
    bool HasFlown() const override { return hasFlown; }
    const Trajectory& GetTrajectory() override;
    double restSpeed() const override { return hasSplashedIntoWater ? 0.5 : Player::restSpeed(); }  // afloat, it bobs
    const Maneuvers* GetManeuvers() const override { return &maneuvers; }
    Maneuvers* GetManeuvers() override { return &maneuvers; }
    bool HasBurningEngines() const override;
    bool FliesItsPlan() const override;
    std::optional<double> GetAcceleration() const override;
    void OnTargetLost() override;

    // What moves it
    bool PhysicsMode() const override;
    void SetPhysicsMode(bool on) override;
    void SetLoaded(bool loaded) override;
    SceneObject& HolderObject() const override { return *partHolder; }
    Double3 Position() const override;
    Double3 Rotation() const override;
    Double3 Velocity() const override { return rb->velocity(); }
    Double3 AngularVelocity() const override { return rb->angularVelocity(); }
    void SetPosition(const Double3& position) override;
    void SetRotation(const Double3& rotation) override;
    void SetVelocity(const Double3& velocity) override { rb->SetVelocity(velocity); }
    void SetAngularVelocity(const Double3& velocity) override { rb->SetAngularVelocity(velocity); }
    bool IsTouching() const override;
    void SetSolid(bool solid) override { rb->SetSolid(solid); }
    bool StandsOnWheels() const;  // one is enough
    void NoteCarried();           // by ground, springs, wheels or water, in this physics step
    void OnEnterPhysics() override;
    void OnPositionOffset(const Double3& shift) override;
    void OnVelocityOffset(const Double3& change) override;
    void DestroyFromRails() override;
    bool IsLeftBehind() const override;

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override { UpdateDynamicCollision(); }
    void OnDisabled() override;

private:
    // Shares of a physics step, each in a file of its own
    void RunEngines(const AirflowData& airflow);
    bool PushesThePlayer() const;
    std::vector<const EngineModule*> EnginesThatPushBack() const;
    double NextStageAcceleration() const;
    void RunGear(const Double3& gravity);
    void OpenParachutes(const AirflowData& airflow, const Double3& gravity);
    bool HangsOnCanopies() const;
    void MeetAir(const AirflowData& airflow);

    float FindRadius() const;
    void HandleImpact(const Contact& contact);
    void BreakOnImpact(Part& part, float tolerance);
    // False: they meet as everywhere.
    bool MeetLoosePiece(Part& part, const Rocket& other, const Double3& relativeVelocity, double closing);
    void UpdateDynamicCollision();
    bool NeedsDynamicCollision() const;

    bool Owns(const Component& module) const;

    JointGroup structure;
    std::string customName;
    Double3 savedVelocity, savedSpin;  // before the last step's contacts
    int lastTouch = -10;               // physics frame
    bool dynamicCollision = false;
    bool idles = false;  // left with its engines on: they stand still until it is flown again

    mutable ModuleCache modules;  // until the parts change
};

template <class T> std::vector<T*> Rocket::GetModules() const {
    const std::vector<T*>& all = modules.Get<T>([this] {
        std::vector<T*> found;
        for (const Part* part : jointGroup.parts)
            part->object().ForEachBelow<T>([&](T& module) { found.push_back(&module); }, true);
        return found;
    });
    if constexpr (std::is_polymorphic_v<T>) assert(all.empty() || Owns(dynamic_cast<const Component&>(*all.front())));
    return all;
}

template <class T> std::vector<T*> Rocket::GetSymmetryGroup(const Part& part) const {
    std::vector<T*> group;
    for (const Part* other : GetSymmetryGroup(part))
        if (T* one = other->object().Get<T>()) group.push_back(one);
    return group;
}
