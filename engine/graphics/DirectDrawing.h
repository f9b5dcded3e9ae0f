// Draws at once, without a camera: image effects, baked textures, the faces of cubes.
//
//   DirectDrawing({{*diffuse}, {*normals}}).Draw(quad, material, 0, place);   // fills both
//   FullScreen::Draw(picture, *half, blur);
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/graphics/shaders/PropertyBlock.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/math/Rotation.h"

class Material;
class Mesh;
struct View;

struct DrawTarget {
    const RenderTexture& texture;
    Slice slice = {};
};

class DirectDrawing {
public:
    // `toScreen` takes places to x and y from -1 to 1 and z from 1 (near) to 0. Without it, shaders know the view of
    // the camera that is being drawn.
    explicit DirectDrawing(const std::vector<DrawTarget>& targets, const std::optional<Matrix4>& toScreen = {});
    ~DirectDrawing();

    void Draw(const Mesh& mesh, const Material& material, int pass = 0, const Matrix4& place = Matrix4(1),
              const PropertyBlock& own = {});
    void Into(int x, int y, int width, int height);  // what follows fills that part, in pixels
    // A triangle over everything. For shaders with #include "FullScreenVertex.glsl", or SkyVertex.glsl.
    void Cover(const Material& material, int pass = 0, const PropertyBlock& own = {});

private:
    std::vector<DrawTarget> targets;
    GpuName together;  // several targets at once
    std::unique_ptr<View> before;
};

class FullScreen {
public:
    // The shader finds the source as "_MainTex".
    static void Draw(const Texture& source, const RenderTexture& target, const Material& material, int pass = 0);
    static void Copy(const Texture& source, const RenderTexture& target);  // fitted to the target's size
};
