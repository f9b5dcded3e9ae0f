/*
 * Keeps one flat list of the active elements of all canvases and remakes it when a count of
 * changes differs from the last one seen. All compares those counts, Rebuild walks the scenes, and
 * Add numbers each element by its place in the list. The number is also stored in the
 * RectTransform, which lets NumberOf answer without a search.
 */
#include "engine/canvas/CanvasTree.h"

#include <tuple>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Mask.h"
#include "engine/scene/Scene.h"

namespace {
std::vector<CanvasTree::Element> elements, before;
std::tuple<unsigned, std::uint64_t, std::size_t> seen;  // what the list was made from
unsigned changes = 0;

template <class T> T* Running(const SceneObject& object) {
    T* part = object.Get<T>();
    return part && part->IsRunning() ? part : nullptr;
}
}

const std::vector<CanvasTree::Element>& CanvasTree::All() {
    std::uint64_t moves = 0;
    for (const auto& scene : Scenes::All()) moves += scene->treeVersion;
    if (const std::tuple now(CanvasPart::changes, moves, Scenes::All().size()); now != seen) {
        seen = now;
        Rebuild();
    }
    return elements;
}

unsigned CanvasTree::version() {
    All();
    return changes;
}

// The scene loaded first holds what outlives the others: its interface lies on top.
void CanvasTree::Rebuild() {
    // The old list is kept for the comparison below, and the two vectors reuse each other's
    // memory.
    std::swap(elements, before);
    elements.clear();
    const auto& scenes = Scenes::All();
    for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene)
        for (int i = 0; i < (*scene)->rootCount(); ++i)
            if ((*scene)->root(i).Get<Canvas>()) Add((*scene)->root(i), -1);
    if (elements != before) ++changes;  // much that comes and goes in a scene is no part of its canvas
}

// Objects without a RectTransform get no entry; their children count as those of the nearest entry
// above. A root with two children, the first with a child of its own, gets the numbers 0 to 3 and
// the ends 4, 3, 3, 4.
void CanvasTree::Add(SceneObject& object, int parent) {
    if (!object.IsActive()) return;
    RectTransform* rect = object.Get<RectTransform>();
    const int number = int(elements.size());
    if (rect) {
        rect->number = number;
        elements.push_back({rect, parent, 0, Running<Graphic>(object), Running<LayoutGroup>(object),
                            Running<FitToContent>(object), Running<LayoutItem>(object), Running<Mask>(object),
                            Running<CanvasGroup>(object)});
    }
    for (int i = 0; i < object.childCount(); ++i) Add(object.child(i), rect ? number : parent);
    // Reached by index, since the recursion may have moved the vector's memory.
    if (rect) elements[number].end = int(elements.size());
}

int CanvasTree::NumberOf(const SceneObject& object) {
    const RectTransform* rect = object.IsActive() ? object.Get<RectTransform>() : nullptr;
    if (!rect) return -1;
    const auto& all = All();
    const int number = rect->number;
    // The stored number may stem from an earlier list, so it counts only if that entry points back
    // to this rect.
    return number >= 0 && number < int(all.size()) && all[number].rect == rect ? number : -1;
}
