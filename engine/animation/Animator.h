// Moves the bones of a figure: every frame they take the pose that comes out of what it plays.
// Disabled, it leaves them alone and stands still. It runs in real time: pause and time warp come through the speeds
// of its nodes.
#pragma once

#include "engine/animation/BoneClip.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"

class AnimationNode;

class Animator : public Component {
public:
    static const FieldList& Fields();
    static void Start();  // takes its place in the frame

    std::vector<Ref<SceneObject>> bones;    // in the order of the clips, the root first
    Double3 rootPlace;                      // of the first bone at rest, against what it hangs on
    std::shared_ptr<AnimationNode> source;  // what it plays; none: the bones stay

    Event<const std::string&> onEvent;  // each keyed event that a clip passes while it is seen

    void Show(const BoneClip& clip, double time);  // at once, whether it is enabled or not
    void Advance(double seconds);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply(const BonePose& pose);
    std::vector<std::string> passed;
};
