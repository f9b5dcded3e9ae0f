// One camera's picture of the scene, from finding what it sees to the finished pixels.
#pragma once

#include <glm/mat4x4.hpp>

#include "engine/graphics/drawing/SurfaceValues.h"
#include "engine/math/Rotation.h"

class Camera;
class Mesh;
class Renderer;
class RenderTexture;

class SceneDrawing {
public:
    explicit SceneDrawing(Camera& camera);
    void Run();

private:
    // One sub-mesh in one pass; equal neighbours are drawn together.
    struct Item {
        int queue, sortingOrder;
        float distance;  // of see-through ones: further ones are drawn first
        unsigned program;
        SurfaceValues::Place values;
        const Mesh* mesh;
        int subMesh;
        bool mirrored;
        const Shader* shader;
        int pass;
        int object;  // its place in `objects`
        bool LooksLike(const Item& other) const;
    };
    // Where an object is, as the vertex stage reads it: three rows of its matrix, relative to the camera.
    struct ObjectPose {
        glm::vec4 rows[3];
        glm::vec4 extra{0, 0, 0, 0};
    };

    void FindVisible();
    void AddItems(const Renderer& renderer, const Matrix4& toWorld);
    void Sort();
    void SendView();
    void ClearTarget();
    void Draw(int firstQueue, int endQueue);

    Camera& camera;
    RenderTexture& target;
    Double3 eye;
    Matrix4 worldToScreen;  // from the camera's place, along the axes of the world
    std::vector<Item> items;
    std::vector<ObjectPose> objects, sorted;
};
