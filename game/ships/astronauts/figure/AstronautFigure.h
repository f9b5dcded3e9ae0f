// The body of an astronaut: bones, meshes, animator and ragdoll, made from content/astronauts/astronaut.json.
// It is a child "figure" of its object, with the origin between the soles. Template files ask for it:
//
//   "figure": "backpack"      or "seated": no backpack, no ragdoll, sitting
//
// Their fields reach what is in it: "rb/figure/hips", "rb/figure/hips/spine/chest/head".
// On "figure": AstronautSuitModel, Animator, AnimationReceiver and, with a backpack, Ragdoll.
#pragma once

#include "engine/scene/SceneObject.h"

class AstronautSuitModel;

struct AstronautFigure {
    static AstronautSuitModel& AddTo(SceneObject& parent, bool useBackpack);
    static AstronautSuitModel& AddPortrait(SceneObject& parent);  // with backpack, but it only stands there
    static SceneObject* FindBone(const AstronautSuitModel& model, std::string_view name);  // "handRight"
    static void SetPose(const AstronautSuitModel& model, std::string_view pose);           // "seated", "portrait"
};
