/*
 * Cuts away what stands between a camera and the thing its opening shows. The constructor finds
 * how far along the view the cut reaches, MayHide picks the renderers it concerns, Mark draws the
 * mark and prepares two views, and LookPast switches between them. Those views belong to the whole
 * file, so LookPast uses what the last effective Mark left there.
 */
#include "engine/graphics/drawing/OpeningCut.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/scene/SceneObject.h"

namespace {
View usual, past;
double nearest = 1;  // depth of what the second one sees nearest, as the first one counts

// The smallest value of the box along `way`, without visiting its eight corners: a box of size 2
// around x = 10 gives 10 - 1 = 9 along x.
double LeastAlong(const Bounds& box, const Double3& way) {
    const Double3 half = box.size() * 0.5;
    return Double3::Dot(box.centre(), way) - std::abs(half.x * way.x) - std::abs(half.y * way.y) -
           std::abs(half.z * way.z);
}
}

OpeningCut::OpeningCut(const Camera& camera) : camera(camera) {
    const Opening& opening = camera.opening;
    if (!opening.IsOpen()) return;
    const Transform& eye = camera.transform();
    const double away = Double3::Dot(opening.middle - eye.position(), eye.forward()) - opening.depth;
    // If the cut would end before the near plane, `start` stays 0 and nothing is opened.
    if (away > camera.nearPlane) start = away;
}

bool OpeningCut::MayHide(const Renderer& renderer) const {
    const Opening& opening = camera.opening;
    if (start == 0 || !renderer.castsShadows || renderer.object().IsBelow(*opening.thing)) return false;
    const auto isPartOf = [&](const Ref<SceneObject>& one) { return one && renderer.object().IsBelow(*one); };
    if (std::ranges::any_of(opening.whole, isPartOf)) return false;
    const Transform& eye = camera.transform();
    // Both sides are measured from the world's origin, hence the eye's own share on the right. One
    // corner before the cut is enough.
    return LeastAlong(renderer.bounds(), eye.forward()) < Double3::Dot(eye.position(), eye.forward()) + start;
}

void OpeningCut::Mark(const View& view) const {
    if (start == 0) return;
    const double near = camera.nearPlane, far = camera.farPlane;
    // Depth runs backwards, 1 at the near plane and 0 at the far one. With near 1, far 101 and
    // start 2 this is 99 / 200 = 0.495.
    nearest = near * (far - start) / (start * (far - near));
    usual = past = view;
    // Lines 0, 1 and 3 of the projection stay; depth becomes 1 at `start`, so that all before it is cut off.
    for (int column = 0; column < 4; ++column) past.worldToScreen[column][2] /= float(nearest);

    static const Material marks("Opening");
    static const PropertyName middle("_Middle"), foot("_Foot"), up("_Up"), reach("_Reach"), until("_Start");
    const Opening& opening = camera.opening;
    const Double3 eye = camera.transform().position();
    PropertyBlock own;
    own.Set(middle, opening.middle - eye);
    own.Set(foot, opening.foot - eye);
    own.Set(up, opening.up);
    own.Set(reach, opening.reach);
    own.Set(until, start);
    CoverTarget(marks, 0, own);
}

void OpeningCut::LookPast(bool on) {
    (on ? past : usual).Send();
    // Squeezes the past view's depths back to the scale of the usual one, so that both can be
    // compared in one buffer: 1 at the cut is stored as `nearest`.
    glDepthRange(0, on ? nearest : 1);
}
