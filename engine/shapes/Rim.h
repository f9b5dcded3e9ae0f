// What plates have round their faces: a profile (how far outside, how far along) led round an outline.
#pragma once

#include "engine/shapes/Body.h"

template <class F> void AddRim(Body& body, const CornerPath& outline, const Trace& profile, F place) {
    std::vector<Trace> rings;
    for (const Trace::Vertex& step : profile.vertices) rings.push_back(outline.Draw(-step.at.x));
    body.AddGrid(profile, rings[0], [&](std::uint32_t i, std::uint32_t j) {
        const auto& [at, normal] = rings[i].vertices[j];
        const Trace::Vertex& step = profile.vertices[i];
        return place(Double3(at.x, at.y, step.at.y),
                     Double3(normal.x * step.normal.x, normal.y * step.normal.x, step.normal.y));
    });
}
