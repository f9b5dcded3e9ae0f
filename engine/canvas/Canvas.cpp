/*
 * Fits canvases to the screen, starts layout and drawing for all of them, and looks up what can be
 * seen. The searches walk the flat list of CanvasTree, so its order decides which match is
 * topmost. Visibility is judged at one point only, the middle of an element.
 */
#include "engine/canvas/Canvas.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/LayoutPass.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/TextElement.h"
#include "engine/canvas/drawing/CanvasDrawing.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

DEFINE_FIELDS(Canvas, referenceResolution, leastSize, leastScale)
COMPONENT(Canvas)

namespace {
// Its middle is on the screen, unclipped, and nothing has faded it out.
bool IsVisible(const CanvasTree::Element& element) {
    const Rect place = element.rect->WorldRect(), screen{0, 0, float(Screen::width()), float(Screen::height())};
    if (place.width == 0 || place.height == 0 || !screen.Contains(place.centre())) return false;
    if (element.graphic && element.graphic->colour.a <= 0) return false;
    // The climb starts at the element itself, so a group on the same object counts too.
    for (const SceneObject* at = &element.rect->object(); at; at = at->parent())
        if (const auto* group = at->Get<CanvasGroup>(); group && group->IsRunning() && group->opacity <= 0)
            return false;
    return !Mask::Hides(element.rect->object(), place.centre());
}
}

// The RectTransform goes on first, because OnCreated fits the canvas through rect().
Canvas& Canvas::New(Scene& scene) {
    SceneObject& root = scene.Add("Canvas");
    root.Add<RectTransform>();
    return root.Add<Canvas>();
}

RectTransform& Canvas::rect() const { return *object().Get<RectTransform>(); }

// With the default fields, a screen of 1920 by 1080 gives 1920 / 1800 = 1.07 pixels per unit. If
// leastSize is {1000, 1200}, the height allows only 1080 / 1200 = 0.9, and that wins. leastScale
// is applied last, so it holds even where leastSize then no longer fits.
float Canvas::scale() const {
    const Vector2 pixels(Screen::width(), Screen::height()), fitting = pixels / leastSize;
    return std::max(std::min({std::max(pixels.x, pixels.y) / referenceResolution, fitting.x, fitting.y}), leastScale);
}

// The size is in units and the position in pixels; at a scale of 2, a screen 1920 wide makes the
// canvas 960 units wide.
void Canvas::FitToScreen() {
    const Vector2 pixels(Screen::width(), Screen::height());
    rect().SetSize(pixels / scale());
    transform().SetLocalScale({scale(), scale(), 1});
    transform().SetLocalPosition({pixels.x / 2, pixels.y / 2, 0});
}

void Canvas::LayOut() {
    // Canvases take their new size before the pass, which hands their room down.
    for (const CanvasTree::Element& element : CanvasTree::All())
        if (element.parent < 0) element.rect->object().Get<Canvas>()->FitToScreen();
    LayoutPass::Run();
}

void Canvas::Draw() {
    static CanvasDrawing drawing;
    drawing.Draw();
}

int Canvas::DrawOrder(const SceneObject& element) { return CanvasTree::NumberOf(element); }

// Walks from the top down. A matching text returns at once, even if an element with that name lies
// higher; the name counts only when no visible text matches, and then the topmost one.
std::optional<Canvas::Sight> Canvas::Find(std::string_view textOrName) {
    const auto& all = CanvasTree::All();
    const CanvasTree::Element* named = nullptr;
    for (auto element = all.rbegin(); element != all.rend(); ++element) {
        if (!IsVisible(*element)) continue;
        const auto* text = dynamic_cast<const TextElement*>(element->graphic);
        if (text && text->PlainText() == textOrName)
            return Sight{element->rect->object(), element->rect->WorldRect().centre()};
        if (!named && element->rect->object().name == textOrName) named = &*element;
    }
    if (!named) return {};
    return Sight{named->rect->object(), named->rect->WorldRect().centre()};
}

std::vector<std::string> Canvas::VisibleTexts() {
    std::vector<std::string> texts;
    for (const CanvasTree::Element& element : CanvasTree::All())
        if (const auto* text = dynamic_cast<const TextElement*>(element.graphic); text && IsVisible(element))
            texts.push_back(text->PlainText());
    return texts;
}
