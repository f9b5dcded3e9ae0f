// The samples that a piece of ground is made from: 17 by 17 points, drawn and solid ground alike.
#pragma once

#include <array>
#include <stdexcept>

#include <glm/vec4.hpp>

#include "game/space/terrain/heights/HeightSampler.h"
#include "game/space/terrain/heights/TerrainProjection.h"

// Positions are metres from the quad's origin, which is a place on the planet near it.
struct TerrainBuildVertex {
    Vector3 position;
    float height = 0;   // above the planet's radius
    Vector3 direction;  // from the planet's middle
    Vector2 uv;         // in the quad's texture of 256 texels: from middle to middle of its outermost ones
    glm::vec4 groundWeightsABCD;
    Vector2 groundWeightsEF;
};

// Looks at a list of cells, row after row, as at a square. Not its owner.
template <class T> struct QuadGrid {
    int width = 0, count = 0;
    T* cells = nullptr;

    T& GetRef(int x, int y) const {
        const int index = x + y * width;
        if (index < 0 || index >= count) throw std::out_of_range("There is no such cell in the grid.");
        return cells[index];
    }
};

struct QuadHeightSampler {
    static constexpr int width = 17;
    using Cells = std::array<TerrainBuildVertex, width * width>;  // x runs along the quad's u, y along its v

    // Any thread. clampToSea: what lies below the sea comes out at its level.
    // Returns the origin: what positions count from, metres from the planet's middle.
    static Double3 SampleGrid(const QuadCoords& quad, const HeightSampler& ground, bool clampToSea, Cells& cells);
    static QuadGrid<TerrainBuildVertex> View(Cells& cells) { return {width, int(cells.size()), cells.data()}; }
};
