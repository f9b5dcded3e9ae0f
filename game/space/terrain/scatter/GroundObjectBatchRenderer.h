// All copies of one mesh, patch by patch, as one drawing. Patches come and go on a worker; what came of it is sent to
// the card once that one is done.
#pragma once

#include <map>
#include <memory>

#include "game/space/terrain/grid/QuadID.h"
#include "game/space/terrain/scatter/GroundObjectPlacement.h"

class GpuBuffer;
class Material;
class Mesh;

class GroundObjectBatchRenderer {
public:
    GroundObjectBatchRenderer(const GroundObjectScatter& scatter, std::size_t mesh);

    // Any thread, one at a time
    using Patch = std::shared_ptr<const GroundObjects>;
    void AddQuad(const QuadID& quad, Patch objects);  // a second time changes nothing
    void RemoveQuad(const QuadID& quad);
    void Rebuild(const Double3& view);  // packs the copies; places count from a point near the view

    // The main thread, while no other works on it
    void Send();

    // The main thread, once a frame
    void Render();
    int count() const { return copies; }

private:
    const std::size_t mesh;
    const bool castsShadows, fades;
    std::shared_ptr<const Mesh> shape;
    std::shared_ptr<Material> material;

    void PutIn(const GroundObjects& patch);

    // Copies keep their places in the list, so that little has to be sent when a patch comes or goes.
    std::map<QuadID, Patch> patches;
    std::vector<Patch> added;  // since it was packed
    std::vector<InstanceData> packed;
    std::vector<const GroundObjects*> owners;  // of each copy in the list; none: it is gone
    std::vector<int> holes, changed;
    Double3 origin;  // what the packed copies' places count from

    std::shared_ptr<GpuBuffer> buffer;
    Double3 sentOrigin, drawnAt;
    int copies = 0;
};
