// Presses among 500 buttons, and a list of 300 rows from nothing to its first picture.
#include <benchmark/benchmark.h>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Frame.h"
#include "engine/input/ScriptedInput.h"
#include "engine/scene/Scene.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/input/TouchInput.h"

namespace {
// Resets the frame state before and after, so that one benchmark leaves nothing to the next. The
// script is a member and outlives the reset in the destructor. The new size is read in before the
// canvas is made.
struct Screenful {
    Screenful() {
        Frame::Reset();
        script.Resize(1920, 1080);
        Input::Read();
        canvas = &Canvas::New(Scenes::New("Bench")).rect();
    }
    ~Screenful() { Frame::Reset(); }
    ScriptedInput script;
    RectTransform* canvas;
};

void UiPressAmong500Buttons(benchmark::State& state) {
    Screenful screen;
    // Fills 20 rows of 25. The press at 500 across falls in column 6, which spans 432 to 502.
    for (int i = 0; i < 500; ++i)
        Make::Button(*screen.canvas, "Launch")
            .rect()
            .Pin(Corner::bottomLeft, {float(i % 25) * 72, float(i / 25) * 50}, {70, 48});
    Canvas::LayOut();
    bool isDown = false;
    for (auto _ : state) {
        screen.script.Touch(0, {500, 500});
        // Passes take turns: one presses, the next lifts, so a whole click takes two.
        if (isDown) screen.script.Lift(0);
        isDown = !isDown;
        Input::Read();
        TouchInput::GetInputs();
    }
}
BENCHMARK(UiPressAmong500Buttons)->Unit(benchmark::kMicrosecond);

void UiOpenListOf300Rows(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state) {
        RectTransform& frame = Make::Area(*screen.canvas);
        RectTransform& list = Make::List(frame);
        for (int i = 0; i < 300; ++i) {
            UIButton& row = Make::ListRow(list, 148);
            Make::Text(row.rect(), "World " + std::to_string(i));
            Make::Button(row.rect(), "Load").rect().Pin(Corner::right, {20, 0}, {200, 96});
        }
        Canvas::LayOut();
        // Clearing away is not timed, but has to happen at once, or the lists would pile up from
        // pass to pass.
        state.PauseTiming();
        frame.object().DestroyNow();
        state.ResumeTiming();
    }
}
BENCHMARK(UiOpenListOf300Rows)->Unit(benchmark::kMillisecond);
}
