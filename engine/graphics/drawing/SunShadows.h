// Maps of what the sun sees, one for each part of the view.
#pragma once

#include <array>

#include "engine/graphics/drawing/DrawList.h"
#include "engine/graphics/drawing/ShadowFit.h"

class Camera;
class Light;

class SunShadows {
public:
    // `seen` are the bounds of all that the camera sees.
    void Draw(const Camera& camera, const Light& sun, const Bounds& seen);
    void Bind() const;
    const std::vector<ShadowFit>& cascades() const { return parts; }
    int count() const { return int(parts.size()); }
    void Clear() { parts.clear(); }

private:
    void DrawCascade(int number, const Camera& camera);
    void FindCasters(const ShadowFit& part, const Camera& camera);
    void MakeMaps();

    std::vector<ShadowFit> parts;
    Rotation drawnSun = NoRotation();
    int size = 0, layers = 0;
    GpuName maps, compare, plain;
    std::array<GpuName, 4> targets;
    DrawList casters{DrawList::For::Depth};
};
