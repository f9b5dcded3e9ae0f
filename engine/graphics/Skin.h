// What holds a corner of a mesh that bends: up to three bones. Kept in its second coordinates.
#pragma once

#include <array>

#include <glm/vec4.hpp>

struct Skin {
    std::array<int, 3> bones{};
    std::array<float, 3> shares{1, 0, 0};  // their sum is 1

    static constexpr int mostBones = 18;  // of a figure; Suit.glsl knows it too
    glm::vec4 Packed() const {
        return {float(bones[0] + 32 * (bones[1] + 32 * bones[2])), shares[0], shares[1], shares[2]};
    }
};
