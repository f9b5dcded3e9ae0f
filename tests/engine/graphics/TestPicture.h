// A small scene to draw without a window. The context is made once for all tests.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/window/Window.h"
#include "tests/engine/TestScene.h"

// Base of tests that look at pixels. It opens a hidden window, starts the graphics and gives the
// camera a texture whose numbers can be read back.
class PictureTest : public SceneTest {
protected:
    PictureTest() {
        // The function is static and outlives a test, and one set by an earlier test may refer to
        // locals that are gone.
        Overlay::draw = {};
        Window::Open({.size = {64, 64}, .hidden = true});
        Graphics::Start();
        // Half floats keep values above 1, which 8 bits would cut off.
        camera.target = std::make_shared<RenderTexture>(64, 64, PixelFormat::Rgba16F);
        camera.clear = CameraClear::Colour;
    }

    // Gives each of the six faces four corners of its own, 24 in all, since a corner shared by
    // three faces could not hold three normals. The box reaches from -half to half.
    static MeshData Box(Vector3 half) {
        MeshData data;
        data.subMeshes.resize(1);
        for (int axis = 0; axis < 3; ++axis)
            for (const float side : {-1.0f, 1.0f}) {
                Vector3 normal(0), across(0);
                normal[axis] = side;
                across[(axis + 1) % 3] = 1;
                // For the normal (1, 0, 0) across is (0, 1, 0) and up is (0, 0, 1). With the
                // opposite side up flips too, which keeps the winding of the faces alike when seen
                // from outside.
                const Vector3 up = glm::cross(normal, across);
                // Indices count through the whole mesh, so the second face uses 4, 5, 6 and 4, 6,
                // 7.
                const auto first = std::uint32_t(data.positions.size());
                for (const Vector2 corner : {Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, 1)}) {
                    data.positions.push_back((normal + across * corner.x + up * corner.y) * half);
                    data.normals.push_back(normal);
                }
                for (const std::uint32_t index : {0, 1, 2, 0, 2, 3}) data.subMeshes[0].push_back(first + index);
            }
        return data;
    }

    Renderer& AddBox(Double3 position, Vector3 half = Vector3(1)) {
        SceneObject& object = scene.Add("Box");
        object.transform.SetPosition(position);
        return object.Add<Renderer>([&](Renderer& renderer) {
            renderer.mesh = std::make_shared<Mesh>(Box(half));
            renderer.materials = {std::make_shared<Material>("Standard")};
        });
    }

    // Draws anew at each call and needs a camera with a target. Rows follow one another: in a
    // target 64 wide, pixel (3, 2) is number 2 * 64 + 3 = 131.
    glm::vec4 PixelAt(int x, int y) {
        camera.Render();
        return camera.target->ReadNumbers()[std::size_t(y * camera.target->width() + x)];
    }

    // Member initialisers run before the constructor's body, so the camera exists before the
    // window is open and the graphics have started.
    Camera& camera = scene.Add("Camera").Add<Camera>();
};
