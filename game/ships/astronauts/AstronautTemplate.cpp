// What an astronaut is made of. His object is always there; "rb" below it, with all that can be seen and touched, only
// while the view is near.
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Ragdoll.h"
#include "engine/scene/Scene.h"
#include "game/ships/astronauts/AstronautHeat.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/ships/astronauts/figure/AstronautFigure.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "game/ships/effects/ParticleEffects.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"

namespace {
// The body's origin is at his feet; heights below are measured from there.
constexpr double bodyHeight = 1.8, bodyRadius = 0.45, bodyWidth = 0.36, bodyMass = 0.2;

void AddBody(Astronaut_EVA& astronaut) {
    SceneObject& holder = astronaut.object().AddChild("rb");
    astronaut.rb = holder.Add<RigidBody>();
    astronaut.rb->SetMass(bodyMass);
    // Position answers with this point while he stands, so his place in the world is one metre
    // above his soles.
    astronaut.rb->SetCentreOfMass({0, 1, 0});
    // Contacts cannot tip him over. TurnTowards alone turns him while he stands.
    astronaut.rb->SetTurning(false);
    // Held still until SetPhysicsMode lets physics move him, through UpdateBodies.
    astronaut.rb->SetKinematic(true);
    SceneObject& middle = holder.AddChild("collider");
    // Half his height, 0.9, puts the middle of the capsule at his waist and its lower end at the
    // soles.
    middle.transform.SetLocalPosition({0, bodyHeight / 2, 0});
    astronaut.capsuleCollider = middle.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
        capsule.height = bodyHeight;
        capsule.radius = bodyRadius;
    });
}

// Water and wind meet a box as tall as he is; nothing solid does.
void AddOutline(Astronaut_EVA& astronaut) {
    SceneObject& outline = astronaut.rb->object().AddChild("outline");
    // This box exists just long enough to have its mesh made. Left in place, it would be a second
    // solid shape around him.
    BoxCollider& box = outline.Add<BoxCollider>([](BoxCollider& one) {
        one.centre = {0, bodyHeight / 2, 0};
        one.size = {bodyWidth, bodyHeight, bodyWidth};
    });
    // The mesh must be made before the box is destroyed in the next step; water and heat then
    // share the same shape.
    const std::vector<ColliderMesh> shape{{outline, PartColliderUtility::CreateBoxMesh(box)}};
    box.DestroyNow();
    astronaut.waterCollider.CreateColliders(shape);
    astronaut.reentryCollider.CreateColliders(shape);
}

// Needs the body, since the model hangs below it. The skeleton, ragdoll and animator all sit on
// the model's own object.
void AddFigure(Astronaut_EVA& astronaut) {
    AstronautSuitModel& model = AstronautFigure::AddTo(astronaut.rb->object(), true);
    astronaut.bodyModel = model;
    astronaut.skeleton = model.object().Get<Animator>();
    astronaut.ragdoll = model.object().Get<Ragdoll>();
    astronaut.rightFoot = AstronautFigure::FindBone(model, "footRight");
    astronaut.leftFoot = AstronautFigure::FindBone(model, "footLeft");
    astronaut.animator = model.object().Get<AstronautAnimator>();
}

void AddDust(Astronaut_EVA& astronaut) {
    SceneObject& place = astronaut.rb->object().AddChild("dust");
    astronaut.dust_VFX = place.Add<PartParticleEffect>([](PartParticleEffect& dust) {
        dust.effect = "dust_VFX";
        dust.inheritVelocityMultiplier = 0;
    });
}

// Needs both the body and the figure: nozzles are placed in the body's frame but hang from a bone
// of the model.
void AddJetpack(Astronaut_EVA& astronaut) {
    JetpackThrusters& jetpack = astronaut.object().Add<JetpackThrusters>();
    jetpack.Initialize(astronaut);
    // Flames hang from the chest and so follow its animation, while the thrusters keep their fixed
    // places in the body's frame for reckoning the push.
    SceneObject& back = *AstronautFigure::FindBone(*astronaut.bodyModel, "chest");
    for (const AstronautDesign::Nozzle& nozzle : AstronautDesign::Get().jetpackNozzles) {
        SceneObject& flame = back.AddChild("nozzle");
        // The design gives places relative to his body, so they are turned into scene places
        // before the flame is posed. A nozzle that blows straight down leaves its flame unturned.
        flame.transform.SetPose(astronaut.rb->transform().PointToWorld(nozzle.place),
                                FromTo(-Double3::up, nozzle.exhaust));
        jetpack.thrusters.push_back(
            {.position = nozzle.place, .direction = nozzle.exhaust, .effect = flame.Add<FlameModule>()});
    }
    astronaut.jetpack = jetpack;
    astronaut.audioModule = astronaut.object().Add<ContinuousAudio>();
    astronaut.audioModule->audioConfig = {"jetpack"};
}
}

Astronaut_EVA& Astronaut_EVA::New(std::shared_ptr<AstronautRegisterEntry> who) {
    SceneObject& object = WorldView::main->object().scene().Add("Astronaut");
    // Switched off while it is put together. Otherwise OnEnabled and OnStart could run before the
    // body, ragdoll and jetpack they use are there.
    object.SetActive(false);
    Astronaut_EVA& made = object.Add<Astronaut_EVA>();
    // The entry is shared with whoever else holds it: his name and whether he lives are read from
    // it, not copied into him.
    made.astronaut = std::move(who);
    made.location = object.Add<WorldLocation>();
    made.physics = object.Add<ObjectPhysics>();
    made.physics->loader = object.Add<DistanceLoader>();
    made.physics->loader->location = made.location;
    made.physics->location = made.location;
    made.physics->physicsObject = &made;
    made.inputs = object.Add<PlayerInputs>();
    made.inputs->control_Mode = Control_Mode::Astronaut;
    made.flightLogs = object.Add<FlightLogs>();
    made.heat = object.Add<AstronautHeat>();
    made.heat->astronaut = made;
    // The order matters: the outline, the figure and the dust hang below the body, and the jetpack
    // needs the figure's chest.
    AddBody(made);
    AddOutline(made);
    AddFigure(made);
    AddJetpack(made);
    AddDust(made);
    // Only now does he join the world simulation, with every part in place.
    object.SetActive(true);
    return made;
}
