// Which way the pixels of a cube's faces look.
#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

struct CubeFace {
    glm::vec3 middle, right, up;  // the direction of a pixel is middle + right·u + up·v, both from -1 to 1

    static const CubeFace& Of(int face);
    glm::vec3 DirectionOf(float u, float v) const { return middle + right * u + up * v; }
    // As seen from the middle of the cube.
    glm::dmat4 WorldToScreen() const {
        constexpr double near = 0.01;
        return glm::transpose(
            glm::dmat4(glm::dvec4(right, 0), glm::dvec4(up, 0), {0, 0, 0, near}, glm::dvec4(middle, 0)));
    }
};

inline const CubeFace& CubeFace::Of(int face) {
    static const CubeFace faces[6] = {{{1, 0, 0}, {0, 0, -1}, {0, -1, 0}}, {{-1, 0, 0}, {0, 0, 1}, {0, -1, 0}},
                                      {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},   {{0, -1, 0}, {1, 0, 0}, {0, 0, -1}},
                                      {{0, 0, 1}, {1, 0, 0}, {0, -1, 0}},  {{0, 0, -1}, {-1, 0, 0}, {0, -1, 0}}};
    return faces[face];
}
