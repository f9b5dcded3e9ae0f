// Makes an effect mesh from a model: the edges of its underside, stacked in rings that rise and spread.
#pragma once

#include "engine/graphics/Renderer.h"

class ReentryMeshGenerator final : public Component {
public:
    Ref<Renderer> input, output;
    int arrayCount = 8;                                       // rings; two at least
    float normalOffset = 0.1f, initialNormalOffset = 0.1f;    // metres that the last ring and the first are pushed out
    float startVelocity = 0.5f, accelerationStrength = 0.1f;  // metres of rise, evenly and ever faster

    void Rebuild();
    void OnFrame() override { Rebuild(); }

    FIELDS(ReentryMeshGenerator, input, output, arrayCount, normalOffset, initialNormalOffset, startVelocity,
           accelerationStrength)

private:
    std::size_t edgeCount = 0;
};
