/*
 * Turns the elements of the CanvasTree into batches and draws them. Each frame first works out
 * what elements inherit, then lets those paint that differ from their last painting. Batches are
 * joined anew only if something was painted or the tree changed; otherwise the former ones are
 * drawn again. Contexts and tree elements share their index.
 */
#include "engine/canvas/drawing/CanvasDrawing.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/drawing/GlyphAtlas.h"
#include "engine/canvas/drawing/Painted.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/input/Input.h"

void CanvasDrawing::Draw() {
    CollectContexts();
    if (PaintChanged()) JoinBatches();
    DrawBatches();
}

void CanvasDrawing::CollectContexts() {
    const auto& all = CanvasTree::All();
    contexts.resize(all.size());
    clips.Begin();
    for (std::size_t i = 0; i < all.size(); ++i) {
        const CanvasTree::Element& element = all[i];
        Context& context = contexts[i];
        // Takes a copy of the parent's context, so parents have to stand before their children in
        // the tree's list. A root starts with its canvas's scale and clip 0, the one that hides
        // nothing.
        context = element.parent < 0 ? Context{1, element.rect->object().Get<Canvas>()->scale(), 0}
                                     : contexts[element.parent];
        // Opacities multiply: a group of 0.5 within another of 0.5 shows at 0.25.
        if (element.opacity) context.opacity *= element.opacity->opacity;
        // The new clip lies within the inherited one and holds for the element itself as well as
        // for those below it.
        if (element.mask) context.clip = clips.Add(clips.At(context.clip).Within(*element.mask, *element.rect));
    }
}

bool CanvasDrawing::PaintChanged() {
    const auto& all = CanvasTree::All();
    // An element that was removed or moved in order paints nothing by itself, yet the batches must
    // be joined again.
    bool changed = treeVersion != CanvasTree::version();
    treeVersion = CanvasTree::version();
    // Painting may fill the atlas, which moves all its pictures: then everybody paints again.
    for (int attempt = 0; attempt < 2; ++attempt) {
        for (std::size_t i = 0; i < all.size(); ++i)
            if (all[i].graphic) changed |= Paint(all[i], contexts[i]);
        if (atlasVersion == GlyphAtlas::version()) break;
        atlasVersion = GlyphAtlas::version();
        // An opacity of -1 makes the comparison in Paint fail, so each graphic fetches its new
        // places in the atlas. If the second round changes the atlas too, the mark stays for the
        // next frame.
        for (const CanvasTree::Element& element : all)
            if (element.graphic) element.graphic->painted->opacity = -1;
    }
    return changed;
}

bool CanvasDrawing::Paint(const CanvasTree::Element& element, const Context& context) {
    Graphic& graphic = *element.graphic;
    Graphic::Painted& last = *graphic.painted;
    const std::uint32_t place = element.rect->transform().version();
    // Asked before the comparisons and in any case, because it also notes the present state as
    // painted.
    const bool looksNew = graphic.TakeChanges();
    if (!looksNew && last.place == place && last.size == element.rect->size() && last.opacity == context.opacity &&
        last.clip == context.clip)
        return false;
    last.place = place;
    last.size = element.rect->size();
    last.opacity = context.opacity;
    last.clip = context.clip;
    last.picture = graphic.OwnPicture();
    last.corners.clear();
    Painter painter(*element.rect, context.opacity, context.scale, last.corners);
    // An invisible element keeps no corners, and JoinBatches passes over it.
    if (context.opacity > 0) graphic.Paint(painter);
    return true;
}

void CanvasDrawing::JoinBatches() {
    corners.clear();
    batches.clear();
    for (const CanvasTree::Element& element : CanvasTree::All()) {
        if (!element.graphic) continue;
        const Graphic::Painted& part = *element.graphic->painted;
        if (part.corners.empty() && !(part.picture.mesh && part.opacity > 0)) continue;
        // Only neighbours in the tree's order are joined, which keeps what lies on top on top. The
        // batch of a mesh points to its element in the tree's list, another reason to join again
        // when the tree changes.
        if (batches.empty() || batches.back().picture != part.picture || batches.back().clip != part.clip ||
            part.picture.mesh)
            batches.push_back({part.picture, part.clip, int(corners.size() / 4), 0, false, &element});
        corners.insert(corners.end(), part.corners.begin(), part.corners.end());
        batches.back().quads += int(part.corners.size() / 4);
        batches.back().wantsBlur |= element.graphic->WantsBlur();
    }
    // The indices follow the same pattern for any content, so the list just grows and is used up
    // to the number of quads. Quad 1 gives 4, 5, 6, 4, 6, 7.
    for (std::uint32_t quad = std::uint32_t(triangles.size() / 6); quad < corners.size() / 4; ++quad)
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(quad * 4 + corner);
    mesh.Set(corners, std::span(triangles).first(corners.size() / 4 * 6));
}

void CanvasDrawing::DrawBatches() {
    static const PropertyName letters("_Letters"), backdrop("_Backdrop"), screenSize("_ScreenSize");
    if (batches.empty()) return;
    // The blurred backdrop is fetched once for the batches together, and not at all if none wants
    // it.
    const bool wantsBlur = std::any_of(batches.begin(), batches.end(), [](const Batch& one) { return one.wantsBlur; });
    const TexturePointer blurred(TexturePointer(), wantsBlur ? &Overlay::Backdrop() : nullptr);
    Overlay overlay;
    for (const Batch& batch : batches) {
        if (batch.picture.mesh) {
            DrawMesh(overlay, batch);
            continue;
        }
        Material& material = clips.MaterialFor(batch.clip);
        material.Set(letters, GlyphAtlas::texture());
        if (batch.wantsBlur) material.Set(backdrop, blurred);
        material.Set(screenSize, Vector2(Screen::width(), Screen::height()));
        // A graphic's own material replaces the one of the clip, but still gets the latter's
        // values, among them the letters and the round corners.
        const Material* own = batch.picture.material;
        overlay.Draw(mesh,
                     {.material = own ? own : &material,
                      .texture = batch.picture.texture,
                      .values = own ? &material : nullptr,
                      .clip = clips.At(batch.clip).box},
                     batch.firstQuad * 6, batch.quads * 6);
    }
}

void CanvasDrawing::DrawMesh(Overlay& overlay, const Batch& batch) {
    static const Material plain("InterfacePlainMesh");
    static const PropertyName tint("_Tint");
    // Clip 0 hides nothing, so a mesh that is not maskable ignores the masks above it.
    const int clip = batch.picture.clips ? batch.clip : 0;
    // A block for this mesh alone: the tint must not get into the material that other batches of
    // the clip use.
    PropertyBlock values = clips.MaterialFor(clip);
    values.Set(tint, batch.element->graphic->colour);
    overlay.Draw(*batch.picture.mesh, batch.element->rect->transform().localToWorld(),
                 {.material = batch.picture.material ? batch.picture.material : &plain,
                  .values = &values,
                  .clip = clips.At(clip).box,
                  .opacity = batch.element->graphic->painted->opacity});
}
