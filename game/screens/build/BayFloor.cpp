/*
 * Moves the hall so that its floor meets the foot of the build. Follow glides there frame by frame
 * and StandAtOnce jumps; both end in MoveAtOnce, which keeps the height and the hall together.
 */
#include "game/screens/build/BayFloor.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/build/PartBuilder.h"
#include "game/ships/parts/StandingBox.h"

COMPONENT(BayFloor)

namespace {
constexpr float followTime = 0.15f;  // seconds
}

void BayFloor::Follow(const PartBuilder& builder, double eye) {
    // The floor stays at least 1 m below the eye: with the foot at 0 and the eye at -3 it goes to
    // -4.
    const double foot = std::min(FootOf(builder), eye - 1);
    const float way = SmoothDamp(0, float(foot - now), speed, followTime, float(Clock::unscaledFrameStep));
    // Within a millimetre it takes the exact height, and MoveAtOnce then has nothing more to do.
    MoveAtOnce(std::abs(foot - now) < 0.001 ? foot : now + way);
}

void BayFloor::StandAtOnce(const PartBuilder& builder) {
    speed = 0;
    MoveAtOnce(FootOf(builder));
}

void BayFloor::MoveAtOnce(double height) {
    if (height == now) return;
    now = height;
    hall->transform.SetLocalPosition({0, now, 0});
}

// While a part is in hand, the floor only gives way: nothing sways that is being aimed at.
double BayFloor::FootOf(const PartBuilder& builder) const {
    Bounds all = StandingBox(builder.build_Holder.parts());
    all.Add(StandingBox(builder.inactive_Holder.parts()));
    const BuildNode* held = builder.drag_Holder.rootNode.get();
    if (held) all.Add(StandingBox(held->GetAllParts()));
    if (all.IsEmpty()) return now;
    // With the floor at 0, a held part reaching down to -1 lowers it to -1, but a lowest point at
    // 2 leaves it at 0.
    return held ? std::min(now, all.lowest.y) : all.lowest.y;
}
