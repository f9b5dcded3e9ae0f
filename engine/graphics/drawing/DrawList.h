// Gathers what a view shows: for each object its pieces, with the shaders and values they are drawn with.
#pragma once

#include "engine/graphics/drawing/DrawQueue.h"
#include "engine/graphics/drawing/View.h"

class Camera;
class Material;
class Mesh;
class Renderer;

class DrawList {
public:
    enum class For { Colours, Depth };
    explicit DrawList(For purpose) : purpose(purpose) {}

    // Places are relative to the camera; without a volume, everything is drawn.
    void Begin(const Camera& camera, const ViewVolume* volume);
    void Add(const Renderer& renderer, bool opens = false);
    void Add(const ExtraDrawing& drawing);
    void Send() { queue.Send(); }
    void Draw(int firstQueue, int endQueue) { queue.Draw(firstQueue, endQueue, purpose == For::Depth); }

private:
    // How a material is drawn in this list
    struct Look {
        const Shader* shader;
        int queue;
        std::uint64_t keywords;
        SurfaceValues::Place values;
    };
    const Look& LookOf(const Material& material);
    Look MakeLook(const Material& material, const PropertyBlock* ofMaterial, const PropertyBlock* ofRenderer);

    const Mesh& ChooseMesh(const Renderer& renderer, const Matrix4& place) const;
    void FindVisibleParts(const Matrix4& place);
    void AddParts(DrawItem item, int subMesh);
    bool AddWholeMesh(const Renderer& renderer, DrawItem item);
    void AddSubMesh(const Renderer& renderer, int subMesh, DrawItem item);

    const For purpose;
    const Camera* camera = nullptr;
    Double3 eye;
    const ViewVolume* volume = nullptr;
    DrawQueue queue;
    std::unordered_map<const Material*, Look> looks;

    // Of the object that is being added
    const Mesh* mesh = nullptr;
    std::vector<const MeshOnCard::Part*> visible;
};
