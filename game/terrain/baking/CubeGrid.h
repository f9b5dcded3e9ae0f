// The texels of a planet's global maps: six faces, their outermost texels right on the cube's edges, where faces share
// them.
#pragma once

#include <functional>
#include <vector>

#include "engine/math/Double3.h"

class CubeGrid {
public:
    explicit CubeGrid(int size);

    const int size;
    int count() const { return 6 * size * size; }
    Double3 DirectionOf(int texel) const { return Double3(directions[texel]); }
    int Nearest(const Double3& direction) const;
    int Beside(int texel, int across, int down) const;  // also over an edge

    // On all cores
    void ForEach(const std::function<void(int texel)>& act) const;
    // What lies within an angle, in radians
    template <class F> void Around(const Double3& middle, double angle, F use) const;

    // Texels that faces share get their mean, number by number.
    template <class T> void Join(std::vector<T>& map) const {
        for (const std::vector<int>& same : shared) {
            T sum{};
            for (const int texel : same) sum += map[texel];
            sum = sum * (1.0f / float(same.size()));
            for (const int texel : same) map[texel] = sum;
        }
    }
    std::vector<float> Blurred(const std::vector<float>& map) const;

private:
    struct Part {
        int face, left, right, top, bottom;
    };
    std::vector<Part> PartsAround(const Double3& middle, double angle) const;
    void FindShared();

    std::vector<Vector3> directions;
    std::vector<std::vector<int>> shared;
};

template <class F> void CubeGrid::Around(const Double3& middle, double angle, F use) const {
    const Vector3 to = middle;
    const float reach = float(2 * std::sin(std::min(angle, 3.14159) / 2));  // straight through the ground
    for (const Part& part : PartsAround(middle, angle))
        for (int y = part.top; y <= part.bottom; ++y)
            for (int x = part.left; x <= part.right; ++x) {
                const int texel = (part.face * size + y) * size + x;
                const Vector3 way = directions[texel] - to;
                const float away = glm::dot(way, way);
                if (away < reach * reach) use(texel, std::sqrt(away));
            }
}
