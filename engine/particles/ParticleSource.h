// Where particles begin and which way they fly, along the axes of their object.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Ref.h"

class Renderer;

// Drawn evenly between both ends.
struct Span {
    float from = 0, to = 0;

    constexpr Span() = default;
    constexpr Span(float from, float to) : from(from), to(to) {}
    constexpr Span(float both) : from(both), to(both) {}
    float Draw() const;
};

struct ParticleSource {
    enum class Shape {
        Point,   // anywhere
        Ball,    // outwards
        Cone,    // along the up axis
        Ring,    // outwards, raised by 40 to 100 % of the angle
        Surface  // of a mesh, outwards
    };
    Shape shape = Shape::Point;
    float radius = 0, angle = 0;  // metres, degrees
    Ref<const Renderer> surface;  // in the scene, wherever it stands

    struct Start {
        Double3 place, way;
        bool inScene = false;  // else along the axes of the object
    };
    Start Draw() const;

private:
    Start DrawFromSurface() const;
};

float Chance();  // 0 to 1
