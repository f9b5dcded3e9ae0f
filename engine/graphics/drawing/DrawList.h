// What is drawn in one go: sorted so that the card changes its ways as seldom as possible,
// with equal things drawn together.
#pragma once

#include <glm/vec4.hpp>

#include "engine/graphics/drawing/SurfaceValues.h"
#include "engine/math/Rotation.h"

class Material;
class Mesh;
class Renderer;
struct ExtraDrawing;

class DrawList {
public:
    enum class For { Colours, Depth };
    explicit DrawList(For purpose) : purpose(purpose) {}

    void Begin(const Double3& eye, const PropertyBlock& globals);
    void Add(const Renderer& renderer);
    void Add(const ExtraDrawing& drawing);
    void Send();  // sorts, and gives everything to the card
    void Draw(int firstQueue, int endQueue);
    int drawCount = 0, materialChanges = 0;  // of the last Draw

    static constexpr int cutout = 2450,
                         transparent = 2500;  // queues from which on there are holes or see-through things

private:
    // How a material is drawn in this list.
    struct Look {
        const Shader* shader;
        int queue;
        std::uint64_t keywords;
        SurfaceValues::Place values;
    };
    // One sub-mesh in one pass; equal neighbours are drawn together.
    struct Item {
        int queue, sortingOrder;
        float distance;
        int pass;
        unsigned program;
        SurfaceValues::Place values;
        const Mesh* mesh;
        int subMesh;  // -1: all
        bool mirrored;
        int object;
        const Shader* shader;
        const ExtraDrawing* extra;
        bool LooksLike(const Item& other) const;
        bool operator<(const Item& other) const;
    };
    // Where an object is, as the vertex stage reads it: three rows of its matrix, relative to the camera.
    struct ObjectPose {
        glm::vec4 rows[3], extra;
    };

    const Look& LookOf(const Material& material);
    Look MakeLook(const Material& material, const PropertyBlock* ofMaterial, const PropertyBlock* ofRenderer);
    bool AddWholeMesh(const Renderer& renderer, const Item& item);
    void AddSubMesh(const Renderer& renderer, int subMesh, Item item);
    void DrawRun(std::size_t first, std::size_t end);
    void DrawExtra(const Item& item, std::size_t place);

    const For purpose;
    Double3 eye;
    const PropertyBlock* globals = nullptr;
    std::unordered_map<const Material*, Look> looks;
    SurfaceValues values;
    std::vector<Item> items;
    std::vector<ObjectPose> objects, sorted;
    GpuName buffer;
};
