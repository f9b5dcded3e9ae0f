// All copies of one mesh, patch by patch, as one drawing.
#pragma once

#include <map>
#include <memory>

#include "game/terrain/grid/QuadID.h"
#include "game/terrain/scatter/GroundObjectPlacement.h"

class GpuBuffer;
class Material;
class Mesh;

class GroundObjectBatchRenderer {
public:
    GroundObjectBatchRenderer(const GroundObjectScatter& scatter, std::size_t mesh);

    using Patch = std::shared_ptr<const GroundObjects>;
    void AddQuad(const QuadID& quad, Patch objects);  // a second time changes nothing
    void RemoveQuad(const QuadID& quad);

    // Once a frame: packs what changed and draws. `view` and its up direction are on the planet.
    void Render(const Double3& view);
    int count() const { return copies; }

private:
    void Rebuild();

    const std::size_t mesh;
    const bool castsShadows;
    std::shared_ptr<const Mesh> shape;
    std::shared_ptr<Material> material;
    std::map<QuadID, Patch> patches;
    std::shared_ptr<GpuBuffer> buffer;
    Double3 origin;  // what the copies' places count from: a point near the view
    int copies = 0;
    bool isStale = false;
};
