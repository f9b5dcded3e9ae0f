// Anything drawn in a rectangle of the interface. Set the fields whenever you like: equal values cost nothing.
#pragma once

#include <memory>
#include <optional>

#include "engine/canvas/CanvasPart.h"
#include "engine/graphics/Colour.h"

class Material;
class Mesh;
class Painter;
class RectTransform;
class Texture;
struct OverlayVertex;

class Graphic : public CanvasPart {
public:
    static const FieldList& Fields();
    Colour colour;  // tints the picture

    RectTransform& rect() const;

    // What it would like to measure, in canvas units: across is 0, up is 1. None: any size will do.
    virtual std::optional<float> PreferredSize(int) const { return {}; }
    virtual bool CanShrink() const { return false; }

    // For the canvas: whether its fields have changed since the last call, and how it looks.
    virtual bool TakeChanges() = 0;
    virtual void Paint(Painter& painter) const = 0;
    // What it brings along to be drawn with; a mesh is drawn in place of what was painted.
    struct Picture {
        const Texture* texture = nullptr;
        const Material* material = nullptr;
        const Mesh* mesh = nullptr;
        bool clips = true;  // whether masks count for the mesh
        bool operator==(const Picture&) const = default;
    };
    virtual Picture OwnPicture() const { return {}; }
    virtual bool WantsBlur() const { return false; }  // of the picture behind

protected:
    Graphic();
    ~Graphic() override;

private:
    friend class CanvasDrawing;
    struct Painted;
    std::unique_ptr<Painted> painted;
};
