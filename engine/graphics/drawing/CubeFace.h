// Which way the pixels of a cube's faces look.
#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

struct CubeFace {
    glm::vec3 middle, right, up;  // the direction of a pixel is middle + right·u + up·v, both from -1 to 1

    static const CubeFace& Of(int face);
    glm::vec3 DirectionOf(float u, float v) const { return middle + right * u + up * v; }
    // From the picture of this face to directions, as a view's screenToWorld.
    glm::mat4 ScreenToWorld() const {
        return {glm::vec4(right, 0), glm::vec4(up, 0), glm::vec4(0), glm::vec4(middle, 1)};
    }
};

inline const CubeFace& CubeFace::Of(int face) {
    static const CubeFace faces[6] = {{{1, 0, 0}, {0, 0, -1}, {0, -1, 0}}, {{-1, 0, 0}, {0, 0, 1}, {0, -1, 0}},
                                      {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},   {{0, -1, 0}, {1, 0, 0}, {0, 0, -1}},
                                      {{0, 0, 1}, {1, 0, 0}, {0, -1, 0}},  {{0, 0, -1}, {-1, 0, 0}, {0, -1, 0}}};
    return faces[face];
}
