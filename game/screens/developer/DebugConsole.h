// The log on the screen, for development mode: a button opens the window, which keeps the newest lines in view until
// someone scrolls up. Only the lines in view have elements of their own.
#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/log/Log.h"
#include "engine/scene/ComponentType.h"
#include "game/tools/core/ItemPool.h"

class RectTransform;
class ScrollElement;
class TextElement;
class UIButton;
struct HoldData;

class DebugConsole : public Component {
public:
    static DebugConsole& AddTo(RectTransform& canvas);

    void Show();
    void Hide();
    void Clear();
    void ScrollToBottom();

    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Message {
        std::string text;
        LogLevel level;
        float height;
    };
    class Waiting;  // lines that any thread may add

    void Build(RectTransform& canvas);
    UIButton& AddButton(RectTransform& row, const char* icon, void (DebugConsole::*action)());
    void Resize(const HoldData& hold);
    bool TakeMessages();  // false: there were none
    void Redraw();
    void OnDevelopmentModeChanged();

    std::shared_ptr<Waiting> pendingLogs;
    int subscription = 0;
    std::deque<Message> messages;  // oldest first
    std::unique_ptr<ItemPool<Ref<TextElement>>> entryPool;
    bool stickToBottom = true;

    Ref<RectTransform> console, logHolder;
    Ref<ScrollElement> scroller;
    Ref<TextElement> measurer;
    Ref<UIButton> showConsoleButton;
};
