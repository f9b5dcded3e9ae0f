// Maps of what the sun sees, one for each part of the view: fine near the camera, coarser further out.
#pragma once

#include <array>

#include <glm/mat4x4.hpp>

#include "engine/graphics/drawing/DrawList.h"
#include "engine/math/Bounds.h"

class Camera;
class Light;

class SunShadows {
public:
    struct Cascade {
        glm::mat4 toMap{1};  // from the world, relative to the eye, to 0..1
        float end = 0;       // distance from the camera
        float reach = 1;     // units across the map
        float depth = 1;     // units from its near to its far side
    };

    // `seen` are the bounds of all that the camera sees.
    void Draw(const Camera& camera, const Light& sun, const Bounds& seen);
    void Bind() const;
    const std::array<Cascade, 4>& cascades() const { return parts; }
    int count() const { return used; }
    void Clear() { used = 0; }

private:
    void Fit(const Camera& camera, const Light& sun, const Bounds& seen);
    void DrawCascade(int number, const Camera& camera);
    void MakeMaps();

    std::array<Cascade, 4> parts;
    std::array<Matrix4, 4> toScreen;
    int used = 0, size = 0, layers = 0;
    GpuName maps, compare, plain;
    std::array<GpuName, 4> targets;
    DrawList casters{DrawList::For::Depth};
};
