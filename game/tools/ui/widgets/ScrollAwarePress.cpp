/*
 * Decides whether a press on an entry of a scrolling list is a click, a grip on the entry or a
 * scroll. The three listeners of a button share one Watcher: Begin resets it, Hold calls Decide
 * each frame until the meaning is clear, and End finishes what was chosen. Once clear, the meaning
 * stays until the pointer goes up.
 */
#include "game/tools/ui/widgets/ScrollAwarePress.h"

#include <memory>

#include "engine/canvas/RectTransform.h"
#include "engine/frame/Clock.h"
#include "game/tools/core/Platform.h"
#include "game/tools/ui/widgets/ScrollElement.h"
#include "game/tools/ui/widgets/UIButton.h"

namespace {
constexpr float clearMovement = 25;  // pixels
constexpr double patience = 0.2;     // seconds

class Watcher {
public:
    Watcher(ScrollElement& scroller, ScrollAwarePress::Press press) : scroller(scroller), press(std::move(press)) {}

    void Begin(const DownData& down) {
        meaning = Unclear;
        start = down.position;
        startTime = Clock::unscaledTime;
    }

    void Hold(const HoldData& hold) {
        const bool wasUnclear = meaning == Unclear;
        if (wasUnclear) Decide(hold);
        // The first report carries the whole way since the press, which nobody has received yet:
        // from x 100 to 130 the delta is 30.
        if (meaning == Entry && press.onHold)
            press.onHold(wasUnclear ? HoldData{hold.position, {hold.position - start}} : hold);
        if (meaning == Scrolling) scroller.Drag(hold.drag.delta);
    }

    void End(const ClickData& up) {
        // Takes back the count from Decide, also when the button vanished under the pointer.
        if (meaning == Scrolling) --scroller.holding;
        if (meaning == Entry && press.onUp) press.onUp(up);
        if (meaning == Unclear && up.isRelease && press.onClick) press.onClick(up);
        meaning = None;
    }

private:
    void Decide(const HoldData& hold) {
        const Vector2 way = glm::abs(hold.position - start);
        const bool hasMoved = glm::length(way) > clearMovement;
        const auto& list = *scroller.object().Get<RectTransform>();
        const bool canScroll = !Platform::IsPC() && list.height() > list.parent()->height();  // a mouse has a wheel
        // An entry that slides sideways waits for movement while the list can scroll, however long
        // that takes, and is gripped at once when it can't. Other entries are gripped after 0.2
        // seconds.
        const bool isDue = press.slidesSideways ? !canScroll : Clock::unscaledTime - startTime > patience;
        // For an entry that slides sideways, a way of (30, 10) grips it and (10, 30) scrolls the
        // list.
        if (hasMoved && canScroll && !(press.slidesSideways && way.x > way.y)) {
            meaning = Scrolling;
            ++scroller.holding;
        } else if (hasMoved || isDue) {
            meaning = Entry;
            if (press.onDown) press.onDown({hold.position});
        }
    }

    ScrollElement& scroller;  // every listener goes with it
    const ScrollAwarePress::Press press;
    enum { None, Unclear, Scrolling, Entry } meaning = None;
    Vector2 start{0};
    double startTime = 0;
};
}

void ScrollAwarePress::Register(UIButton& button, ScrollElement& scroller, Press press) {
    const auto watcher = std::make_shared<Watcher>(scroller, std::move(press));
    button.onDown.Add(&scroller, [watcher](const DownData& down) { watcher->Begin(down); });
    button.onHold.Add(&scroller, [watcher](const HoldData& hold) { watcher->Hold(hold); });
    button.onUp.Add(&scroller, [watcher](const ClickData& up) { watcher->End(up); });
}
