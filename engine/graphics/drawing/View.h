// The view that shaders are told about, and what lies in it.
#pragma once

#include <array>

#include "engine/math/Bounds.h"

class Camera;

// As Engine.glsl declares it. Places are relative to the eye.
struct View {
    glm::mat4 worldToScreen, screenToWorld, worldToView;
    glm::vec4 cameraPosition;
    glm::vec4 pixels;    // width, height and 1 ÷ both
    glm::vec4 planes;    // near, far, 1 in parallel views
    glm::vec4 distance;  // how depth becomes distance
    glm::vec4 reach;     // half the width and height that are seen, at distance 1 or in a parallel view
    glm::vec4 time;

    static View Of(const Camera& camera, glm::ivec2 size);
    static View Plain(const Matrix4& toScreen, glm::ivec2 size);  // without a camera
    void Send() const;                                            // for all draws from now on
    static const View& Sent();
};

// Tells what may be seen. Boxes are in the world.
class ViewVolume {
public:
    ViewVolume(const Matrix4& worldToScreen, const Double3& eye, bool nearIsOpen = false);
    bool Touches(const Bounds& box) const;

private:
    std::array<glm::dvec4, 6> planes;  // a·x + b·y + c·z + d is positive inside
    int count = 0;
    Double3 eye;
};
