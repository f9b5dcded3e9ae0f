// 500 elements, 40 of them texts, as a busy flight screen has them.
#include <benchmark/benchmark.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/TextElement.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/ScriptedInput.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "tests/Allocations.h"

namespace {
// Holds a canvas, laid out and drawn, for one benchmark: 20 panels with 24 elements each make 500,
// and the first two rows of every panel are texts, which makes 40. The destructor's body runs
// before the members go, so the script is still there during the reset.
struct Screenful {
    Screenful() {
        Frame::Reset();
        Window::Open({.size = {64, 64}, .hidden = true});  // so that filling pixels takes no time
        Graphics::Start();
        // The canvas is measured for this size, while the window has only 64 by 64 pixels.
        script.Resize(1920, 1080);
        Input::Read();
        RectTransform& root = Canvas::New(Scenes::New("Bench")).rect();
        for (int column = 0; column < 20; ++column) {
            RectTransform& panel = root.object().AddChild("panel").Add<RectTransform>();
            panel.Pin({0, 1}, {column * 88.0f, 10}, {80, 900});
            panel.object().Add<ImageElement>().sprite = Sprite::Box(20);
            panel.object().Add<Column>().spacing = {0, 4};
            for (int row = 0; row < 24; ++row) {
                SceneObject& element = panel.object().AddChild("element");
                element.Add<RectTransform>().SetSize({80, 30});
                if (row > 1) element.Add<ImageElement>().sprite = Sprite::Box(8);
                else texts.push_back(&element.Add<TextElement>());
            }
        }
        // Done once here, so that the loops do not pay for the first layout and drawing.
        Canvas::LayOut();
        Canvas::Draw();
    }
    ~Screenful() { Frame::Reset(); }
    ScriptedInput script;
    std::vector<TextElement*> texts;
};

void CanvasWithLiveTexts(benchmark::State& state) {
    Screenful screen;
    int value = 0;
    for (auto _ : state) {
        // The count runs on over all passes, so each text changes in each pass; with 40 texts the
        // numbers repeat after 25 passes.
        for (TextElement* text : screen.texts) text->text = std::to_string(++value % 1000) + "m/s";
        Canvas::LayOut();
        Canvas::Draw();
    }
}
BENCHMARK(CanvasWithLiveTexts)->Unit(benchmark::kMicrosecond);

void CanvasLayout(benchmark::State& state) {
    Screenful screen;
    // Nothing changes between the passes, so this times a layout that finds everything in place.
    for (auto _ : state) Canvas::LayOut();
}
BENCHMARK(CanvasLayout)->Unit(benchmark::kMicrosecond);

void CanvasUnchanged(benchmark::State& state) {
    Screenful screen;
    Canvas::Draw();
    const std::size_t before = Allocations();
    for (auto _ : state) {
        Canvas::LayOut();
        Canvas::Draw();
    }
    // An average over all passes; what was allocated before the loop is subtracted.
    state.counters["allocations"] = double(Allocations() - before) / double(state.iterations());
}
BENCHMARK(CanvasUnchanged)->Unit(benchmark::kMicrosecond);

void CanvasTopmostUnderAPoint(benchmark::State& state) {
    Screenful screen;
    const auto elements = Scenes::FindAll<RectTransform>();
    for (auto _ : state) {
        const RectTransform* top = nullptr;
        // Below zero, so that an element of order 0 can win too; of equal orders the first one
        // found stays.
        int order = -1;
        for (const RectTransform* element : elements)
            if (element->Contains({500, 700}))
                if (const int own = Canvas::DrawOrder(element->object()); own > order) top = element, order = own;
        // Keeps the compiler from dropping a search whose result is not used.
        benchmark::DoNotOptimize(top);
    }
}
BENCHMARK(CanvasTopmostUnderAPoint)->Unit(benchmark::kMicrosecond);
}
