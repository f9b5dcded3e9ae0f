// The texels of a planet's global maps: six faces, their outermost texels right on the cube's edges, where faces share
// them.
#pragma once

#include <functional>
#include <vector>

#include <glm/geometric.hpp>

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
    // Round places on the planet. Calls use(number of the cap, texel, distance through the ground in radii) for all
    // that lies in one, on all cores; each texel hears of its caps in their order.
    struct Cap {
        Double3 middle;
        double angle;  // from there to its rim, radians
    };
    template <class F> void ForEachIn(const std::vector<Cap>& caps, F use) const;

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
    struct Part {  // of a face that a cap may cover
        int cap, face, left, right, top, bottom;
    };
    std::vector<Part> PartsOf(const std::vector<Cap>& caps) const;
    static void InBands(int rows, const std::function<void(int first, int end)>& work);
    void FindShared();

    std::vector<Vector3> directions;
    std::vector<std::vector<int>> shared;
};

template <class F> void CubeGrid::ForEachIn(const std::vector<Cap>& caps, F use) const {
    const std::vector<Part> parts = PartsOf(caps);
    InBands(6 * size, [&](int first, int end) {
        for (const Part& part : parts) {
            const int begin = std::max(part.top, first - part.face * size);
            const int last = std::min(part.bottom, end - 1 - part.face * size);
            if (begin > last) continue;
            const Vector3 middle = caps[part.cap].middle;
            const float reach = float(2 * std::sin(std::min(caps[part.cap].angle, 3.14159) / 2));
            for (int y = begin; y <= last; ++y)
                for (int x = part.left; x <= part.right; ++x) {
                    const int texel = (part.face * size + y) * size + x;
                    const Vector3 way = directions[texel] - middle;
                    const float away = glm::dot(way, way);
                    if (away < reach * reach) use(part.cap, texel, std::sqrt(away));
                }
        }
    });
}
