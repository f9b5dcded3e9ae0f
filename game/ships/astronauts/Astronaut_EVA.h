// An astronaut outside every vessel. He walks, swims and flies with a jetpack; a hard knock leaves him limp until he
// gets up again. EVASpawner brings him into the world, WorldSimulation calls his steps. Metres and seconds.
//
//   Astronaut_EVA.cpp      what he answers as a player and as a body
//   AstronautTemplate.cpp  what he is made of
//   AstronautWalking.cpp   a physics step: on his feet, in the water
//   AstronautFlying.cpp    with the jetpack
//   AstronautImpacts.cpp   what he touches
//   AstronautRagdoll.cpp   falling and getting up
//   AstronautDeath.cpp     how he dies before the player's eyes
//   FlagPlanting.cpp       when and where he plants a flag
#pragma once

#include "engine/physics/RigidBody.h"
#include "engine/tasks/Task.h"
#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/aero/water/PartWater.h"
#include "game/ships/astronauts/EVA_State.h"
#include "game/ships/players/Player.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/world/IPhysicsObject.h"

class Animator;
class AstronautAnimator;
class AstronautHeat;
class AstronautSuitModel;
class CapsuleCollider;
class ContinuousAudio;
class FlightLogs;
class JetpackThrusters;
class Material;
class PartParticleEffect;
class Ragdoll;
struct AstronautRegisterEntry;
struct RayHit;

class Astronaut_EVA final : public Player, public IPhysicsObject {
public:
    static Astronaut_EVA& New(std::shared_ptr<AstronautRegisterEntry> who);  // stands nowhere yet

    std::shared_ptr<AstronautRegisterEntry> astronaut;  // in the roster
    bool IsAlive() const override;

    // What he is made of
    Ref<RigidBody> rb;  // while he isn't limp; its origin lies between the soles
    Ref<CapsuleCollider> capsuleCollider;
    Ref<AstronautSuitModel> bodyModel;
    Ref<Animator> skeleton;
    Ref<Ragdoll> ragdoll;
    Ref<AstronautAnimator> animator;
    Ref<JetpackThrusters> jetpack;
    Ref<AstronautHeat> heat;
    Ref<ContinuousAudio> audioModule;
    Ref<FlightLogs> flightLogs;
    Ref<SceneObject> rightFoot, leftFoot;
    Ref<PartParticleEffect> dust_VFX;
    PartWater waterCollider;
    ReentryColliders reentryCollider;
    Maneuvers maneuvers{*this};

    // What he can do and bear
    static constexpr double jetpackForce = 2.94;                    // m/s²; burns are planned with it
    static constexpr double acceleration = 10;                      // towards his walking speed, a second
    static constexpr double impactCrash = 5, impactCrashSpace = 5;  // he falls
    static constexpr double impactDeath = 20, landingSpeedThreshold = 4;
    static constexpr float density = 0.71f;  // of water's: head and shoulders stay out
    bool disablePickup = false;              // he stays down

    // What the player asks of him
    struct Input {
        Vector3 direction{0};  // right, up, forward; a unit vector or zero
        bool jump = false, matchVelocity = false;
    } input;

    // How he is
    const EVA_State& State() const { return state; }
    void Set_EVA_State(EVA_State saved);
    bool IsGrounded() const { return grounded; }
    bool IsSwimming() const;
    double GetGravityFactor() const;  // against 9.8 m/s²; 0 in space
    double GetWalkSpeed() const;
    double GetSwimmingSpeed() const;
    double GetJumpVelocity() const;

    // Deeds
    void ToggleJetpackMode() { SetJetpackMode(!state.jetpackMode); }
    void SetJetpackMode(bool on);
    Event<bool> OnJetpackModeChanged;
    bool CanPlantFlag() const;
    void PlantFlag();
    void EnterRagdoll();
    void StartDeathAnimation();

    // Called by the world
    void UpdatePlaybackSpeed();         // every physics step
    void RunFixedUpdate(float vacuum);  // likewise, in physics; after gravity
    void RunRailsUpdate(double seconds);
    void ShowAhead(double seconds);  // for the eye alone, as bodies do; 0 puts him back

    // What every player answers
    PlayerType Kind() const override { return PlayerType::Astronaut; }
    void Leave(Crew crew) override;
    std::string CustomName() const override;
    void SetCustomName(const std::string& name) override;
    std::string DisplayName() const override;
    SceneObject* GetControlTransform() const override;
    bool IsLoaded() const override;
    RigidBody* Rigidbody() const override { return rb.get(); }
    double restSpeed() const override { return 0.2; }
    const Trajectory& GetTrajectory() override;
    const Maneuvers* GetManeuvers() const override { return &maneuvers; }
    Maneuvers* GetManeuvers() override { return &maneuvers; }
    std::optional<double> GetAcceleration() const override { return jetpackForce; }

    // What moves him
    bool PhysicsMode() const override { return physicsMode; }
    void SetPhysicsMode(bool on) override;
    void SetLoaded(bool loaded) override;
    SceneObject& HolderObject() const override { return rb->object(); }
    Double3 Position() const override;
    Double3 Rotation() const override;
    Double3 Velocity() const override { return ActiveBody().velocity(); }
    Double3 AngularVelocity() const override { return ActiveBody().angularVelocity(); }
    void SetPosition(const Double3& position) override;
    void SetRotation(const Double3& rotation) override;
    void SetVelocity(const Double3& velocity) override;
    void SetAngularVelocity(const Double3& velocity) override;
    bool IsLimp() const { return state.ragdollState == RagdollState::Ragdoll; }
    Double3 Up() const;  // away from the planet, in the scene
    bool IsTouching() const override;
    void SetSolid(bool solid) override;
    void NoteCarried();  // by ground, a ship or water, in this physics step
    void OnEnterPhysics() override {}
    void OnPositionOffset(const Double3&) override {}
    void OnVelocityOffset(const Double3&) override {}
    void DestroyFromRails() override;
    bool IsLeftBehind() const override { return !IsPlayer() && IsAlive(); }

    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    RigidBody& ActiveBody() const;
    SceneObject& hips() const;
    struct Heading {
        Double3 forward, right;  // along the ground
    };
    Heading View() const;  // as the camera looks
    void UpdateControl();
    void UpdateBodies();  // which of them move, and which are there

    // A physics step
    struct Surroundings;
    void StandOnWhatCarries();
    Surroundings LookAround() const;
    void Walk(const Surroundings& now);
    void JumpOrHop(const Surroundings& now);
    void TurnTowards(const Double3& forward, const Double3& up, double degreesPerSecond);
    bool Fly(const Surroundings& now, float vacuum);  // true while it can be heard
    Double3 MatchVelocity() const;
    void TurnWhileFlying(const Double3& up);
    void TellAnimator(const Surroundings& now);
    bool ProbeGround(int* layer = nullptr) const;  // right below his feet

    // Touching
    void OnContactEnter(const Contact& contact);
    void OnContactStay(const Contact& contact);
    void UpdateGrounded(const Contact& contact);
    double ImpactSpeed(const Contact& contact) const;

    // Steps that can be heard and seen
    void ListenToClips();
    void OnJump();
    void OnLowGStep(bool right);
    void OnGravityStep();

    // Limp, and up again
    void RestoreRagdoll(const RagdollData& saved);
    void SettleRagdoll();
    void RunRagdoll();
    std::optional<RayHit> BelowHips() const;  // up to 5 m
    std::optional<double> HeightOfHips() const;
    void StartPickupGround();
    void StartPickupFlying();
    void StandAt(const Double3& place, const ::Rotation& turn, const Double3& velocity);
    Task<> GetUpFromGround(BoneData from, bool faceUp);
    Task<> GetUpInFlight(BoneData from);
    void ResetToIdle();
    void StopDeeds();  // getting up, planting a flag

    Task<> PlantFlagIE();

    // Death
    Task<> Die();
    Task<> Fade(double seconds, double from, double to);
    void SetDeathFade(double level);
    void ResetDeathEffects();

    EVA_State state;
    bool physicsMode = false, isSolid = true;

    // From below, as of the last physics step
    bool grounded = false;
    bool touchesGround = false;  // solid ground, not a vessel
    Double3 surfaceVelocity;     // of what he stands on
    struct {
        bool below = false, ground = false;
        Double3 velocity;
    } touched;            // since then
    int lastTouch = -10;  // physics frame

    Double3 lastVelocity;                             // when the last step began
    double jumpStartTime = -10, jumpAskedTime = -10;  // game time
    bool walkJumpRequested = false;

    Double3 ragdollCenterOffset;  // from the hips to the centre of mass of who stands
    BoneData getUpBackPose, getUpFrontPose, preRagdollPose;
    Routine pickUpRoutine, plantRoutine;
    double pickUpStartTime = 0;

    std::shared_ptr<Material> deathFade;  // while he dies before the player's eyes
};
