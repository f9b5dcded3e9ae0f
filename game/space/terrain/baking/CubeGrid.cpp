/*
 * Numbers the texels of six square faces in one sequence, as (face * size + y) * size + x, and
 * leads from such numbers to directions and neighbours and back. The constructor works out the
 * directions and then the groups of border texels that lie at the same place, which Join evens
 * out. PartsOf narrows round caps down to rectangles on the faces, and InBands spreads rows over
 * threads. Work given to ForEach runs on several threads at once, so it must not write where other
 * texels do.
 */
#include "game/space/terrain/baking/CubeGrid.h"

#include <atomic>
#include <map>

#include <glm/geometric.hpp>

#include "engine/math/Rotation.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/heights/CubeFaceUV.h"

namespace {
// The first and last texel fall on the edges, so size must be at least 2.
Double3 OnCube(int face, int x, int y, int size) {
    return CubeFaceUV{face, double(x) / (size - 1), double(y) / (size - 1)}.CubePosition();
}

// The axes of a face: across, down, outwards.
struct Face {
    Double3 across, down, out;
    explicit Face(int face) : out(CubeFaceUV{face, 0.5, 0.5}.CubePosition()) {
        across = CubeFaceUV{face, 1, 0.5}.CubePosition() - out;
        down = CubeFaceUV{face, 0.5, 1}.CubePosition() - out;
    }
};

// Which part of a face's line a cone covers, from -1 to 1. False: none
bool Span(double along, double outwards, double angle, double& from, double& to) {
    const double length = std::hypot(along, outwards);
    // The cone looks wider the further its middle leans out of the plane of these two axes. With
    // along 0.3, outwards 0.4 and a sine of 0.25, half is 30 degrees around 36.9, which gives 0.12
    // to 1. A cone that takes in the third axis itself gets a quarter turn to both sides.
    const double half = std::sin(angle) < length ? std::asin(std::sin(angle) / length) : pi / 2;
    const double middle = std::atan2(along, outwards);
    // A face ends 45 degrees from its middle, where the tangent is 1.
    if (middle - half > pi / 4 || middle + half < -pi / 4) return false;
    from = std::tan(std::max(middle - half, -pi / 4));
    to = std::tan(std::min(middle + half, pi / 4));
    return true;
}
}

CubeGrid::CubeGrid(int size) : size(size), directions(6 * size * size) {
    Tasks::InParallel(6 * size, [&](std::size_t first, std::size_t end) {
        for (int row = int(first); row < int(end); ++row)
            for (int x = 0; x < size; ++x)
                directions[row * size + x] = OnCube(row / size, x, row % size, size).normalized();
    });
    FindShared();
}

void CubeGrid::FindShared() {
    std::map<std::array<int, 3>, std::vector<int>> places;
    for (int face = 0; face < 6; ++face)
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; x += y == 0 || y == size - 1 ? 1 : size - 1) {
                // The loops visit the outline alone: the first and last row in full, else both
                // ends. Rounding gives the same key to a place reached from two or three faces.
                const Double3 at = OnCube(face, x, y, size) * (size - 1);
                places[{int(std::lround(at.x)), int(std::lround(at.y)), int(std::lround(at.z))}].push_back(
                    (face * size + y) * size + x);
            }
    for (auto& [place, texels] : places) shared.push_back(std::move(texels));
}

int CubeGrid::Nearest(const Double3& direction) const {
    const CubeFaceUV at = CubeFaceUV::Of(direction);
    return (at.face * size + int(std::lround(at.v * (size - 1)))) * size + int(std::lround(at.u * (size - 1)));
}

int CubeGrid::Beside(int texel, int across, int down) const {
    const int x = texel % size + across, y = texel / size % size + down, face = texel / size / size;
    if (x >= 0 && x < size && y >= 0 && y < size) return texel + down * size + across;
    // The plane of the face goes on past its edge; the direction through that point leads to the
    // neighbouring face.
    return Nearest(OnCube(face, x, y, size));
}

void CubeGrid::ForEach(const std::function<void(int)>& act) const {
    InBands(6 * size, [&](int first, int end) {
        for (int texel = first * size; texel < end * size; ++texel) act(texel);
    });
}

// Small ones, shared out as they are done: some are much more work than others.
void CubeGrid::InBands(int rows, const std::function<void(int, int)>& work) {
    constexpr int height = 32;
    const int count = (rows + height - 1) / height;
    std::atomic<int> next = 0;
    Tasks::InParallel(count, [&](std::size_t, std::size_t) {
        // The ranges handed in are ignored: a call takes bands until none is left. 100 rows make 4
        // bands, the last from 96 to 100.
        for (int band; (band = next++) < count;) work(band * height, std::min(rows, (band + 1) * height));
    });
}

std::vector<CubeGrid::Part> CubeGrid::PartsOf(const std::vector<Cap>& caps) const {
    std::vector<Part> parts;
    const auto texel = [this](double at) { return (at + 1) / 2 * (size - 1); };
    for (int cap = 0; cap < int(caps.size()); ++cap)
        for (int face = 0; face < 6; ++face) {
            const auto& [middle, angle] = caps[cap];
            // Whole faces do no harm here: ForEachIn still measures the distance of each texel.
            if (angle >= pi / 4) {
                parts.push_back({cap, face, 0, size - 1, 0, size - 1});
                continue;
            }
            const Face axes(face);
            const double out = Double3::Dot(middle, axes.out);
            double left, right, top, bottom;
            if (!Span(Double3::Dot(middle, axes.across), out, angle, left, right) ||
                !Span(Double3::Dot(middle, axes.down), out, angle, top, bottom))
                continue;
            // Rounded outwards, so that no texel at the rim is lost.
            parts.push_back({cap, face, std::max(0, int(texel(left))), std::min(size - 1, int(texel(right)) + 1),
                             std::max(0, int(texel(top))), std::min(size - 1, int(texel(bottom)) + 1)});
        }
    return parts;
}

std::vector<float> CubeGrid::Blurred(const std::vector<float>& map) const {
    std::vector<float> blurred(map.size());
    ForEach([&](int texel) {
        float sum = 0;
        for (int down = -1; down <= 1; ++down)
            for (int across = -1; across <= 1; ++across)
                sum += map[Beside(texel, across, down)] * float((2 - std::abs(down)) * (2 - std::abs(across)));
        // Weights 1, 2, 1 each way add up to 16; the texel itself counts 4.
        blurred[texel] = sum / 16;
    });
    return blurred;
}
