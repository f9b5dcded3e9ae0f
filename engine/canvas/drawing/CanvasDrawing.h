// Draws all canvases with as few calls as possible. Elements keep their triangles until they change;
// a frame in which nothing has changed builds and uploads nothing.
#pragma once

#include <vector>

#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/drawing/ClipArea.h"
#include "engine/graphics/effects/Overlay.h"

class CanvasDrawing {
public:
    void Draw();

private:
    // What an element takes over from those above it
    struct Context {
        float opacity = 1, scale = 1;
        int clip = 0;
    };
    struct Batch {
        Graphic::Picture picture;
        int clip, firstQuad, quads;
        bool wantsBlur;
        const CanvasTree::Element* element;  // of a mesh, which is drawn alone
    };

    void CollectContexts();
    bool PaintChanged();
    bool Paint(const CanvasTree::Element& element, const Context& context);
    void JoinBatches();
    void DrawBatches();
    void DrawMesh(Overlay& overlay, const Batch& batch);

    std::vector<Context> contexts;  // by element
    ClipList clips;
    std::vector<Batch> batches;
    std::vector<OverlayVertex> corners;
    std::vector<std::uint32_t> triangles;
    OverlayMesh mesh;
    unsigned treeVersion = 0, atlasVersion = 0;
};
