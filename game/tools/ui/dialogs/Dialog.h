// A sheet with a question or a text in the middle of the screen. Each is a screen of its own, so one can open
// over another; it is gone for good once it has closed.
#pragma once

#include "game/tools/ui/Make.h"

class Dialog : public Component {
public:
    static Dialog& New(const std::string& name);  // on the screen that is played; fill it, then open it

    RectTransform& sheet() const { return *column; }    // fields and answers stand below the text
    RectTransform& list() const { return *scrolling; }  // of the text and long choices
    TextElement& AddText(const Caption& text, float size = Look::name);
    // Closes as it says, then acts.
    UIButton& AddAnswer(RectTransform& place, const Caption& text, Make::Purpose purpose, CloseMode closeMode,
                        std::function<void()> action, const std::string& icon = "");
    void Open();
    void Close(CloseMode mode) { screen->Close(mode); }

    void OnLateFrame() override;

private:
    Ref<MenuScreen> screen;
    Ref<RectTransform> column, scrolling;
};
