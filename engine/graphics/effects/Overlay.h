// Flat pictures over the finished scene: what the interface is drawn with.
// Places are pixels from the lower left corner of the target. Colours are as designed (sRGB) and blend that way,
// so 78% of a dark glass looks as it does in a drawing program.
//
//   Overlay::draw = [] { Overlay overlay; overlay.Draw(panels, {.material = glass.get()}); };
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include <glm/gtc/type_precision.hpp>
#include <glm/vec4.hpp>

#include "engine/graphics/GpuName.h"
#include "engine/math/Rotation.h"

class Material;
class Mesh;
class PropertyBlock;
class RenderTexture;
class Texture;

struct OverlayVertex {
    Vector2 position;
    Vector2 coordinates;  // in the texture, from its lower left corner
    glm::u8vec4 colour{255, 255, 255, 255};
    glm::vec4 extra{0, 0, 0, 0};  // free for the material's shader
};

// Triangles that stay on the card until they are set anew: an unchanged interface uploads nothing.
class OverlayMesh {
public:
    void Set(std::span<const OverlayVertex> vertices, std::span<const std::uint32_t> indices);
    int indexCount() const { return count; }

private:
    friend class Overlay;
    int count = 0;
    std::size_t vertexRoom = 0, indexRoom = 0;
    GpuName vertices, indices, layout;
};

struct PixelRectangle {
    int x = 0, y = 0, width = 0, height = 0;
};

// Masks: shapes drawn with Raise count the stencil up, those with Lower take it back.
// Everything else shows only where the stencil equals `level`.
struct OverlayStencil {
    enum class Action : std::uint8_t { None, Raise, Lower } action = Action::None;
    int level = 0;
    bool showsMask = true;  // off: the mask's own shape leaves no colour
};

struct OverlayLook {
    const Material* material = nullptr;     // none: texture × colour
    const Texture* texture = nullptr;       // "_MainTex" in place of the material's
    const PropertyBlock* values = nullptr;  // of this drawing alone, before the material's
    std::optional<PixelRectangle> clip;
    OverlayStencil stencil = {};
    float opacity = 1;
};

class Overlay {
public:
    Overlay();  // over the screen
    explicit Overlay(RenderTexture& target);
    ~Overlay();

    void Draw(const OverlayMesh& mesh, const OverlayLook& look, int firstIndex = 0, int indexCount = -1);
    void Draw(const Mesh& mesh, const Matrix4& toPixels, const OverlayLook& look);

    // Called in every frame, after the cameras.
    static std::function<void()> draw;

    // The drawn scene without the interface, blurred. Made when it is first asked for in a frame.
    // To keep one, copy it.
    static const Texture& Backdrop();

private:
    friend class Graphics;
    static void BeginFrame();
    void Bind() const;
    bool Prepare(const OverlayLook& look, const glm::mat4& toPixels);
    RenderTexture& target;
    glm::vec4 object[4];  // place, opacity and pixel size, as the vertex stage reads them
};
