// The sheet of lists and reports: worlds, saves, vessels, the summary of a mission. A title with a key or two, what
// scrolls below it, and buttons at the foot. As high as all that, if the screen is.
//
//   ListSheet& sheet = ListSheet::New(screen, Loc::Worlds);
//   UIButton& row = sheet.AddRow();
//   sheet.AddButton(Loc::Load, Make::Main, "load").onClick.Add(...);
#pragma once

#include "game/tools/ui/Make.h"

class ReorderingGroup;

class ListSheet : public Component {
public:
    static ListSheet& New(MenuScreen& screen, const Caption& title);
    void ShowWhenEmpty(const std::string& icon);

    UIButton& AddRow(float height = 148);
    struct Words {
        TextElement &name, &details;  // the details on two lines where one is too short
    };
    static Words Write(UIButton& row, const std::string& name, const std::string& details, float left, float right);
    UIButton& AddCall(const Caption& text, const std::string& icon);  // an outlined row that asks for something new
    RectTransform& list() const { return *rows; }
    void ScrollToTop();
    UIButton& AddKey(const std::string& icon);  // beside the title
    UIButton& AddButton(const Caption& text, Make::Purpose purpose = Make::Plain, const std::string& icon = "");

    // What a message may cover: between the title and its keys, or on narrow sheets above the foot. From the sheet's
    // upper left corner, down.
    Rect RoomForMessages() const;

    void OnClickBeside(const std::function<void()>& act);  // beside rows and buttons

    // Rows with a ReorderElement can be dragged to another place.
    ReorderingGroup& MakeSortable();

    void OnEnabled() override { Arrange(); }
    void OnFrame() override { Arrange(); }

private:
    void Arrange();
    Ref<RectTransform> header, rows, foot;
    Ref<TextElement> title;
    Ref<SceneObject> emptyMark;
};
