/*
 * Shows log lines in a window on the screen. Lines from the log go into a locked queue, and while
 * the window is open each frame moves some of them into the message list, measuring their height
 * once. Redraw then works out from these heights which messages are in view and gives just those a
 * text element from the pool. stickToBottom decides whether the view follows new lines: scrolling
 * clears it, and reaching the bottom sets it again.
 */
#include "game/screens/developer/DebugConsole.h"

#include <algorithm>
#include <mutex>

#include "game/tools/settings/DevelopmentMode.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/widgets/ScrollElement.h"

COMPONENT(DebugConsole)

namespace {
constexpr float minHeight = 350, spacing = 5, messagePadding = 10, margin = 10;
constexpr std::size_t maxMessages = 500, mostWaiting = 50;
// Measuring text takes time, so a full queue of 50 is spread over three frames: 22, 22 and 6.
constexpr int mostAFrame = 22;

Colour ColourOf(LogLevel level) {
    return level == LogLevel::Info ? Look::paper : level == LogLevel::Warning ? Look::amber : Look::coral;
}
}

// While nobody looks, the first ones wait and the others are dropped.
class DebugConsole::Waiting {
public:
    void Add(const LogLine& line) {
        const std::lock_guard guard(lock);
        if (lines.size() < mostWaiting) lines.push_back(line);
    }
    // Takes the oldest lines first, and fewer than asked for if there are not that many.
    std::vector<LogLine> Take(std::size_t most) {
        const std::lock_guard guard(lock);
        const auto end = lines.begin() + std::ptrdiff_t(std::min(most, lines.size()));
        std::vector<LogLine> taken(lines.begin(), end);
        lines.erase(lines.begin(), end);
        return taken;
    }

private:
    std::mutex lock;
    std::deque<LogLine> lines;
};

// Building

DebugConsole& DebugConsole::AddTo(RectTransform& canvas) {
    RectTransform& area = Make::Area(canvas);
    area.object().name = "Debug Console";
    DebugConsole& made = area.object().Add<DebugConsole>();
    // The window must be built before the change handler is attached, since that handler uses the
    // button and the console.
    made.Build(area);
    made.pendingLogs = std::make_shared<Waiting>();
    // The listener shares ownership of the queue and doesn't touch the console, so a line logged
    // on another thread never reaches into the elements of the screen.
    made.subscription = Log::Listen([waiting = made.pendingLogs](const LogLine& line) { waiting->Add(line); });
    DevelopmentMode::isOn().OnChange(&made, &DebugConsole::OnDevelopmentModeChanged);
    return made;
}

void DebugConsole::Build(RectTransform& area) {
    RectTransform& place = Make::Panel(area, {Corner::topRight, {20, 240}, {Look::touch, Look::touch}});
    UIButton& show = Make::Key(place, "developer");
    show.object().name = "developer";
    show.onClick.Add(this, &DebugConsole::Show);
    showConsoleButton = show;

    console = Make::Sheet(area);
    console->SetAnchors({0, 1}, {1, 1});
    // The pivot lies on the top edge, so a new height moves only the lower edge.
    console->SetPivot({0.5f, 1});
    console->SetSizeDelta({-2 * Look::margin, minHeight});
    console->SetAnchoredPosition({0, -Look::margin});
    RectTransform& buttons = Make::Area(*console);
    buttons.Pin(Corner::topRight, {8, 8}, {4 * 80, 72});
    Make::InRow(buttons, 0);
    AddButton(buttons, "delete", &DebugConsole::Clear);
    AddButton(buttons, "down", &DebugConsole::ScrollToBottom);
    Make::Key(buttons, "move").onHold.Add(this, &DebugConsole::Resize);
    AddButton(buttons, "close", &DebugConsole::Hide);

    RectTransform& frame = Make::Area(*console);
    frame.Fill(margin, margin, margin, 88);
    logHolder = Make::ScrollArea(frame);
    scroller = *logHolder->object().Get<ScrollElement>();
    scroller->onScroll = [this] {
        stickToBottom = false;
        Redraw();
    };
    const auto addText = [this]() -> TextElement& {
        TextElement& text = Make::Text(*logHolder, "", 22);
        text.hasTags = false;
        text.wrap = true;
        text.lines = TextElement::Lines::Top;
        return text;
    };
    // Made by the same function as the visible entries, so that font size and wrapping agree and
    // the measured heights fit.
    measurer = addText();
    entryPool = std::make_unique<ItemPool<Ref<TextElement>>>([addText] { return Ref<TextElement>(addText()); },
                                                             [](auto& entry) { entry->object().SetActive(false); });
    console->object().SetActive(false);
}

UIButton& DebugConsole::AddButton(RectTransform& row, const char* icon, void (DebugConsole::*action)()) {
    UIButton& button = Make::Key(row, icon);
    button.onClick.Add(this, action);
    return button;
}

// The window

void DebugConsole::OnDevelopmentModeChanged() {
    showConsoleButton->rect().parent()->object().SetActive(DevelopmentMode::isOn() && !console->object().activeSelf());
}

// The window is switched on first, because the handler reads its state to hide the button.
void DebugConsole::Show() {
    console->object().SetActive(true);
    OnDevelopmentModeChanged();
    Redraw();
}

void DebugConsole::Hide() {
    console->object().SetActive(false);
    OnDevelopmentModeChanged();
}

// Lines still waiting in the queue are not touched and will appear with the next frames.
void DebugConsole::Clear() {
    messages.clear();
    stickToBottom = true;
    Redraw();
}

void DebugConsole::ScrollToBottom() {
    stickToBottom = true;
    scroller->SetPercentPosition({0.5f, 0});
}

// Downwards it grows.
void DebugConsole::Resize(const HoldData& hold) {
    // The drag is turned into the units of the parent. Downwards is negative, hence the minus: a
    // height of 400 and a way of -30 give 430. It never goes below minHeight.
    const double way = console->parent()->transform().VectorToLocal({0, hold.drag.delta.y, 0}).y;
    console->SetHeight(std::max(minHeight, console->height() - float(way)));
    Redraw();
}

// Lines

void DebugConsole::OnFrame() {
    if (!console->object().activeSelf()) return;
    const Vector2 before = scroller->PercentPosition();
    if (before.y <= 0) stickToBottom = true;
    // TakeMessages stands first so that it runs in any case; the other way round, following the
    // bottom would keep new lines from being taken.
    if (TakeMessages() || stickToBottom) Redraw();
}

bool DebugConsole::TakeMessages() {
    const auto lines = pendingLogs->Take(mostAFrame);
    for (const LogLine& line : lines) {
        measurer->text = line.text + "\n" + line.stackTrace;
        // Measured at the present width and then kept with the message.
        const float height = measurer->PreferredHeight(logHolder->width()) + messagePadding;
        messages.push_back({measurer->text, line.level, height});
        if (messages.size() > maxMessages) messages.pop_front();
    }
    measurer->text.clear();
    return !lines.empty();
}

void DebugConsole::Redraw() {
    float total = 2 * margin;
    for (const Message& message : messages) total += message.height + spacing;
    logHolder->SetHeight(total);
    // Position 1 is the top and 0 the bottom. With a total of 900 and room for 300, 600 are
    // hidden; at 0.25 the view starts at 450 and ends at 750. If everything fits, it starts at 0.
    const float room = logHolder->parent()->height(), hidden = total - room;
    if (stickToBottom) scroller->SetPercentPosition({0.5f, hidden > 0 ? 0 : 1});
    const float top = hidden > 0 ? (1 - scroller->PercentPosition().y) * hidden : 0;

    // All entries go back to the pool and are hidden, so each one used below has to be switched on
    // again.
    entryPool->Reset();
    float y = margin;
    for (const Message& message : messages) {
        // A message counts as visible if any part of it overlaps the view. Those above it only
        // move y on, and the loop ends once y has passed the lower edge.
        if (y + message.height >= top && y <= top + room) {
            TextElement& entry = *entryPool->GetNext();
            entry.object().SetActive(true);
            entry.text = message.text;
            entry.colour = ColourOf(message.level);
            entry.rect().SetAnchors({0, 1}, {1, 1});
            entry.rect().SetPivot({0.5f, 1});
            entry.rect().SetSizeDelta({0, message.height});
            entry.rect().SetAnchoredPosition({0, -y});
        }
        y += message.height + spacing;
        if (y > top + room) break;
    }
}

void DebugConsole::OnDestroyed() { Log::StopListening(subscription); }
