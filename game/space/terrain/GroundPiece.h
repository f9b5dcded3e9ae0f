// A piece of solid ground, made on whatever thread comes first.
#pragma once

#include <atomic>
#include <memory>
#include <mutex>

#include "game/space/terrain/grid/QuadID.h"

class GroundShape;
class HeightSampler;
struct MeshData;

class GroundPiece {
public:
    GroundPiece(const QuadID& id, int quadCount, std::shared_ptr<const HeightSampler> ground)
        : id(id), quadCount(quadCount), ground(std::move(ground)) {}

    struct Result {
        std::shared_ptr<const MeshData> mesh;
        std::shared_ptr<const GroundShape> shape;
        Double3 place;  // its origin, from the planet's middle
    };
    const Result& Get();  // makes it, or waits for whoever is making it
    bool IsReady() const { return ready; }

    static Result Make(const QuadCoords& quad, const HeightSampler& ground);

private:
    const QuadID id;
    const int quadCount;
    std::shared_ptr<const HeightSampler> ground;
    std::once_flag once;
    std::atomic<bool> ready = false;
    Result result;
};
