// How a camera's opening is cut: it is marked in the stencil, around the thing and down to the floor it stands on.
// What may hide the thing is drawn twice: outside the mark as usual, and within it as if the camera stood right before
// the thing.
#pragma once

#include "engine/graphics/drawing/View.h"

class Renderer;

class OpeningCut {
public:
    explicit OpeningCut(const Camera& camera);
    bool MayHide(const Renderer& renderer) const;
    void Mark(const View& view) const;

    static constexpr int mark = 1;
    static void LookPast(bool on);  // all that is drawn from now on

private:
    const Camera& camera;
    double start = 0;  // metres along the view; 0: nothing is open
};
