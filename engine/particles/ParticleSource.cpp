/*
 * Draws random starting places and directions for particles. Draw chooses by shape and hands
 * surfaces to DrawFromSurface, whose hits on a triangle are in world space and marked true, while
 * the other starts lie around zero. All randomness comes from Chance, whose one state is shared,
 * so an extra draw anywhere shifts every later result.
 */
#include "engine/particles/ParticleSource.h"

#include "engine/graphics/Renderer.h"
#include "engine/math/Rotation.h"
#include "engine/scene/SceneObject.h"

// At least 0 and below 1, which the index picks in DrawFromSurface rely on. The 24 bits kept fit a
// float exactly. The state must not be 0, since shifts and xors would leave it there.
float Chance() {
    static std::uint32_t state = 0x9E3779B9u;
    state ^= state << 13, state ^= state >> 17, state ^= state << 5;
    return float(state >> 8) / float(1 << 24);
}

float Span::Draw() const { return from + (to - from) * Chance(); }

namespace {
Double3 AnyWay() {
    // An even height spreads directions evenly over the sphere; an even angle from the pole would
    // crowd them at the poles.
    const double height = 2 * Chance() - 1, turn = 2 * pi * Chance(), side = std::sqrt(1 - height * height);
    return {side * std::cos(turn), height, side * std::sin(turn)};
}
}

ParticleSource::Start ParticleSource::Draw() const {
    const double turn = 2 * pi * Chance();
    const Double3 out(std::cos(turn), 0, std::sin(turn));
    switch (shape) {
        case Shape::Point: return {{}, AnyWay()};
        case Shape::Ball: {
            const Double3 way = AnyWay();
            // The cube root fills the volume evenly: half of the places lie beyond 0.79 of the
            // radius.
            return {way * (radius * std::cbrt(Chance())), way};
        }
        case Shape::Cone: {  // what starts further out flies further out
            // The square root fills the disc evenly. Chance 0.25 gives part 0.5: half the radius
            // and half the angle.
            const double part = std::sqrt(Chance()), tilt = angle * part * degrees;
            return {out * (radius * part), out * std::sin(tilt) + Double3::up * std::cos(tilt)};
        }
        case Shape::Ring: {
            // Between 40 and 100 percent of the angle: 50 gives a rise of 20 to 50 degrees.
            const double rise = angle * (0.4 + 0.6 * Chance()) * degrees;
            return {out * radius, out * std::cos(rise) + Double3::up * std::sin(rise)};
        }
        case Shape::Surface: return DrawFromSurface();
    }
    return {};
}

// Large triangles get more: of a few that come up, the largest is taken by its share.
ParticleSource::Start ParticleSource::DrawFromSurface() const {
    // Without a usable mesh it starts like a Point.
    if (!surface || !surface->mesh || surface->mesh->data().subMeshes.empty()) return {{}, AnyWay()};
    const MeshData& data = surface->mesh->data();
    const Matrix4& place = surface->transform().localToWorld();
    const auto corner = [&](std::uint32_t index) {
        return FromGlm(glm::dvec3(place * glm::dvec4(glm::dvec3(data.positions[index]), 1)));
    };
    Start best{{}, AnyWay()};
    double passed = 0;
    for (int tries = 0; tries < 8; ++tries) {
        const auto& triangles = data.subMeshes[std::size_t(Chance() * float(data.subMeshes.size()))];
        const std::size_t count = triangles.size() / 3;
        if (count == 0) continue;
        const std::size_t first = std::size_t(Chance() * float(count)) * 3;
        const Double3 a = corner(triangles[first]), b = corner(triangles[first + 1]), c = corner(triangles[first + 2]);
        const Double3 normal = Double3::Cross(b - a, c - a);
        const double size = normal.magnitude();
        passed += size;
        // `passed` already holds this size, so the first triangle with an area is always taken.
        // Later ones replace it by their share: after size 1, one of size 3 wins three times in
        // four. Sizes are twice the area, which cancels out.
        if (size <= 0 || Chance() * passed > size) continue;
        // The root keeps places from crowding at corner a. The three weights add up to 1, so the
        // place stays within the triangle.
        const double u = std::sqrt(Chance()), v = Chance();
        best = {a * (1 - u) + b * (u * (1 - v)) + c * (u * v), normal / size, true};
    }
    return best;
}
