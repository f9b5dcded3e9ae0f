/*
 * Places its object at the target plus an offset, either anew each frame or once at the start by
 * becoming the target's child.
 */
#include "game/tools/core/scene/FollowTarget.h"

#include "engine/canvas/RectTransform.h"

DEFINE_FIELDS(FollowTarget, target, localOffset, mode)
COMPONENT(FollowTarget)

void FollowTarget::OnStart() {
    if (mode != Mode::AsChildWithLocalOffset || !target) return;
    object().SetParent(&target->object());
    object().Get<RectTransform>()->SetAnchoredPosition(Vector2(localOffset));
    // Otherwise OnFrame would overwrite the anchored position.
    SetEnabled(false);
}

void FollowTarget::OnFrame() {
    if (target) transform().SetPosition(transform().VectorToWorld(target->transform().position() + localOffset));
}
