/*
 * Builds an astronaut's body as a tree of scene objects from AstronautDesign. Each figure starts
 * with its bones, which are then handed to the meshes and, for one with a backpack, to the
 * animator and the ragdoll. Seated figures and portraits get no animator; SetPose turns their
 * bones once instead. Renderers and animator list the bones in the design's order, so an index
 * means the same bone in each. Template files reach AddTo through the "figure" entry registered at
 * start.
 */
#include "game/ships/astronauts/figure/AstronautFigure.h"

#include <map>

#include "engine/animation/Animator.h"
#include "engine/graphics/LODGroup.h"
#include "engine/graphics/SkinnedRenderer.h"
#include "engine/physics/BodyJoint.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Template.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/astronauts/animation/AnimationReceiver.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"

namespace {
constexpr double height = 1.8, reach = 1.4;  // metres: upright; from the hips, in whatever pose

struct Bone {
    SceneObject* object;
    Double3 joint;
};
using Bones = std::map<std::string, Bone>;

// Joints are given in the space of the upright figure, so a bone's local position is the
// difference from its parent's joint: 1.2 m below a parent at 1.0 m gives 0.2. Parents must come
// before their children in the design, or bones.at throws. A bone without a parent hangs on the
// figure itself.
Bones AddBones(SceneObject& figure) {
    Bones bones;
    for (const AstronautDesign::Bone& bone : AstronautDesign::Get().bones) {
        const Bone above = bone.parent.empty() ? Bone{&figure, {}} : bones.at(bone.parent);
        SceneObject& object = above.object->AddChild(bone.name);
        object.transform.SetLocalPosition(bone.joint - above.joint);
        bones[bone.name] = {&object, bone.joint};
    }
    return bones;
}

void AddMeshes(AstronautSuitModel& model, const Bones& bones) {
    // The group stays disabled until its three levels are filled in, so it isn't active with an
    // incomplete list.
    LODGroup& levels = model.object().Add<LODGroup>([](LODGroup& group) { group.SetEnabled(false); });
    levels.size = height;
    for (Ref<SkinnedRenderer>* level : {&model.mesh_LOD0, &model.mesh_LOD1, &model.mesh_LOD2}) {
        // The count of levels so far numbers the objects: "mesh 0" to "mesh 2", finest first.
        SceneObject& object = model.object().AddChild("mesh " + std::to_string(levels.levels.size()));
        SkinnedRenderer& renderer = object.Add<SkinnedRenderer>();
        renderer.reach = reach;
        for (const AstronautDesign::Bone& bone : AstronautDesign::Get().bones) {
            // Bones and joints are parallel lists: each bone goes with the place of its joint in
            // the upright figure.
            renderer.bones.emplace_back(bones.at(bone.name).object);
            renderer.joints.push_back(bone.joint);
        }
        *level = renderer;
        levels.levels.emplace_back(renderer);
    }
    levels.SetEnabled(true);
    model.lodGroup = levels;
}

AstronautSuitModel& AddModel(SceneObject& figure, const Bones& bones, bool useBackpack) {
    AstronautSuitModel& model = figure.Add<AstronautSuitModel>();
    model.model = figure;
    model.useBackpack = useBackpack;
    AddMeshes(model, bones);
    return model;
}

// Each body hangs on that of the nearest bone above that has one.
void AddRagdoll(SceneObject& figure, const Bones& bones) {
    Ragdoll& ragdoll = figure.Add<Ragdoll>();
    ragdoll.holder = figure.AddChild("ragdoll");
    // The bodies lie in an inactive holder, so building the figure doesn't make it limp.
    ragdoll.holder->SetActive(false);
    std::map<const SceneObject*, RigidBody*> bodies;
    for (const AstronautDesign::Body& from : AstronautDesign::Get().ragdoll) {
        const auto [bone, joint] = bones.at(from.bone);
        SceneObject& object = ragdoll.holder->AddChild(from.bone);
        object.transform.SetLocalPosition(joint);
        RigidBody& body = object.Add<RigidBody>();
        body.SetMass(from.mass);
        object.Add<CapsuleCollider>([&, &joint = joint](CapsuleCollider& capsule) {
            // The design measures `from` and `to` from the soles, but the capsule is centred
            // relative to the joint. They mark the centres of the round ends, hence the two radii
            // in the height: 0.9 to 1.2 with radius 0.1 and a joint at 1.0 gives a centre at 0.05
            // and a height of 0.5.
            capsule.centre = {0, (from.from + from.to) / 2 - joint.y, 0};
            capsule.height = from.to - from.from + 2 * from.radius;
            capsule.radius = from.radius;
            capsule.surface = SurfaceMaterial{0.8, 0.8};
        });
        // Only bodies made so far are found, so the design must list a body before those that hang
        // on it. Bones without a body are skipped. Reaching the figure means there is none above,
        // and the body gets no joint: it is the root of the ragdoll.
        const SceneObject* above = bone->parent();
        while (above != &figure && !bodies.contains(above)) above = above->parent();
        if (above != &figure)
            object.Add<BodyJoint>([&, &joint = joint](BodyJoint& hung) {
                hung.connectedBody = bodies.at(above);
                // Measured from the joint of the body above, where that body has its origin.
                hung.place = joint - bones.at(above->name).joint;
                hung.lowest = from.lowest;
                hung.highest = from.highest;
            });
        bodies[bone] = &body;
        // Bones and bodies are filled in pairs, so the same index gives a bone and its body.
        ragdoll.bones.emplace_back(bone);
        ragdoll.bodies.emplace_back(body);
    }
}

// Not a bone: saved poses pass over what is called so.
SceneObject& AddFlag(const Bones& bones) {
    const auto& place = AstronautDesign::Get().flagInHand;
    SceneObject& flag = bones.at(place.bone).object->AddChild("BP_Handle_Flag");
    flag.transform.SetLocalPose(place.at, FromEuler(place.turn));
    AddShape(flag, Shapes::Get("Flag"));
    // Hidden until the animator's ShowFlag turns it on.
    flag.SetActive(false);
    return flag;
}

void AddAnimation(SceneObject& figure, const Bones& bones) {
    Animator& animator = figure.Add<Animator>();
    // The clips are loaded with the bone names in this same order, so the two must stay in step.
    for (const AstronautDesign::Bone& bone : AstronautDesign::Get().bones)
        animator.bones.emplace_back(bones.at(bone.name).object);
    animator.rootPlace = AstronautDesign::Get().bones.front().joint;
    AnimationReceiver& receiver = figure.Add<AnimationReceiver>();
    // The references are set in this callback because AstronautAnimator uses the animator and the
    // receiver unchecked when it starts.
    figure.Add<AstronautAnimator>([&](AstronautAnimator& moves) {
        moves.animator = animator;
        moves.animationReceiver = receiver;
        moves.flagAnimationObject = AddFlag(bones);
    });
}

AT_START {
    Template::Extend("figure", [](const std::string& kind, SceneObject& object) {
        if (kind != "backpack" && kind != "seated") throw JsonError("a figure is \"backpack\" or \"seated\"");
        AstronautFigure::AddTo(object, kind == "backpack");
    });
};

// Searches depth first, counting the object itself, and returns the first match or null. The
// ragdoll repeats bone names under its holder; AddTo adds it after the bones, so that in order of
// adding the real bone is met first.
SceneObject* FindBelow(SceneObject& object, std::string_view name) {
    if (object.name == name) return &object;
    for (SceneObject* child : object.children())
        if (SceneObject* found = FindBelow(*child, name)) return found;
    return nullptr;
}
}

// The bones must exist before anything else, since meshes, flag, animator and ragdoll all look
// them up by name.
AstronautSuitModel& AstronautFigure::AddTo(SceneObject& parent, bool useBackpack) {
    SceneObject& figure = parent.AddChild("figure");
    const Bones bones = AddBones(figure);
    AstronautSuitModel& model = AddModel(figure, bones, useBackpack);
    if (useBackpack) {
        AddAnimation(figure, bones);
        AddRagdoll(figure, bones);
    } else SetPose(model, "seated");
    return model;
}

// The suit is drawn with its backpack, but with no animator to move the bones the pose set here
// stays.
AstronautSuitModel& AstronautFigure::AddPortrait(SceneObject& parent) {
    SceneObject& figure = parent.AddChild("figure");
    AstronautSuitModel& model = AddModel(figure, AddBones(figure), true);
    SetPose(model, "portrait");
    return model;
}

SceneObject* AstronautFigure::FindBone(const AstronautSuitModel& model, std::string_view name) {
    return model.model ? FindBelow(*model.model, name) : nullptr;
}

// The name must be one of the design's poses, and the bones it turns must exist in the figure.
// Bones that the pose doesn't mention keep their present turn, so one pose laid over another mixes
// with it.
void AstronautFigure::SetPose(const AstronautSuitModel& model, std::string_view name) {
    const AstronautDesign& design = AstronautDesign::Get();
    const AstronautDesign::Pose& pose = design.poses.find(name)->second;
    for (const auto& [bone, turn] : pose.turns) FindBone(model, bone)->transform.SetLocalRotation(FromEuler(turn));
    const AstronautDesign::Bone& root = design.bones.front();
    // Set from the joint rather than added to the present position, so repeating a pose doesn't
    // move the root further.
    FindBone(model, root.name)->transform.SetLocalPosition(root.joint + pose.rootShift);
}
