// Everything that screens are made of, in the designed look. Each call adds one element to `parent` and returns it.
// Elements fill their parent until they are placed, or stand where its row or column puts them.
//
//   RectTransform& sheet = Make::Dialog(screen);
//   Make::Text(sheet, Loc::Clear_Area_Question, Look::name).align = TextElement::Align::Centre;
//   RectTransform& answers = Make::Answers(sheet);
//   Make::Button(answers, Loc::Cancel).onClick.Add(&screen, [&] { screen.Close(); });
//   Make::Button(answers, Loc::Delete, Make::Destroys).onClick.Add(this, &Bay::Clear);
#pragma once

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/TextElement.h"
#include "game/tools/ui/Caption.h"
#include "game/tools/ui/Look.h"
#include "game/tools/ui/screens/MenuScreen.h"
#include "game/tools/ui/screens/ScreenModeLayout.h"
#include "game/tools/ui/widgets/OptionSelector.h"
#include "game/tools/ui/widgets/ToggleButton.h"
#include "game/tools/ui/widgets/UIButton.h"
#include "game/tools/ui/widgets/UISlider.h"

namespace Corner {  // of places
constexpr Vector2 topLeft{0, 1}, top{0.5f, 1}, topRight{1, 1}, left{0, 0.5f}, centre{0.5f, 0.5f}, right{1, 0.5f},
    bottomLeft{0, 0}, bottom{0.5f, 0}, bottomRight{1, 0};
}

class Joystick;
class TextInputElement;

class Make {
public:
    // Screens. They open with `screen.Open()`; what is added to their content shows meanwhile.
    static MenuScreen& Screen(RectTransform& canvas, const std::string& name);
    static RectTransform& Content(MenuScreen& screen);
    static RectTransform& SafeFrame(RectTransform& screen);  // moves inwards where a camera or a round corner is
    static RectTransform& Dialog(MenuScreen& screen);  // a column in the middle, as high as what is in it. Lists shrink
    static TextElement& Title(RectTransform& dialog, const Caption& text);
    static RectTransform& Answers(RectTransform& dialog);  // its row of buttons

    // Surfaces. They keep presses from what lies behind them.
    static RectTransform& Panel(RectTransform& parent);  // of flight and building bay
    static RectTransform& Panel(RectTransform& parent, const Place& place);
    static RectTransform& Panel(RectTransform& parent, const Place& landscape, const Place& portrait);
    static RectTransform& Sheet(RectTransform& parent);  // of menus and dialogs

    // Arrangement
    static RectTransform& Area(RectTransform& parent, Vector2 size = Vector2(0));  // nothing to see; no size: fills
    // What is in it stands in a row or column. Keys share the room along it; others do if its stretchWidth is set.
    static Row& InRow(RectTransform& rect, float gap = Look::gap, float padding = 0);
    static Column& InColumn(RectTransform& rect, float gap = Look::gap, float padding = 0);
    static void Space(RectTransform& parent, float length);
    static void Divider(RectTransform& parent);

    // Texts and pictures
    static TextElement& Text(RectTransform& parent, const Caption& text, float size = Look::body,
                             const Colour& colour = Look::paper);
    static TextElement& Figures(RectTransform& parent, const Caption& text, float size = Look::body);  // live values
    static ImageElement& Icon(RectTransform& parent, const std::string& name, float size = 48);
    static ImageElement& Image(RectTransform& parent, const Sprite& sprite, const Colour& colour);

    // Buttons
    enum Purpose { Plain, Main, Destroys, Burns };  // one main choice a screen
    static UIButton& Button(RectTransform& parent, const Caption& text, Purpose purpose = Plain,
                            const std::string& icon = "");
    static UIButton& Key(RectTransform& parent, const std::string& icon, const Caption& caption = "");
    static UIButton& LampKey(RectTransform& parent, const std::string& icon, const Caption& caption = "");
    static UIButton& Cell(RectTransform& parent, Purpose purpose = Plain);  // a surface to write on
    static UIButton& Touch(RectTransform& parent);  // makes the whole of `parent` a button without a look

    // Values
    struct Named {
        TextElement &name, &value;
    };
    static Named Value(RectTransform& row, const Caption& name, float size);  // the value takes its room first
    static ToggleButton& Toggle(RectTransform& parent);
    static void ToggleBy(RectTransform& row, ToggleButton& toggle);  // a tap anywhere on the row turns it over
    static UISlider& Slider(RectTransform& parent, TextElement* value = nullptr);  // without a text: beside it
    static OptionSelector& Options(RectTransform& parent, std::vector<Caption> options);
    static TextInputElement& Field(RectTransform& parent);
    static Joystick& Stick(RectTransform& parent);
    static ImageElement& Bar(RectTransform& parent, const Colour& colour = Look::paper);  // set its fillAmount

    // Lists scroll by all buttons in them. SelectionGroup shows which row is chosen.
    static RectTransform& List(RectTransform& parent, float gap = Look::gap);  // returns the column of its rows
    static RectTransform& ScrollArea(RectTransform& parent);  // a list without layout: returns what slides in it
    static UIButton& ListRow(RectTransform& list, float height);
    static TextElement& Note(RectTransform& row, const Caption& text, const std::string& icon, const Colour& colour);
    static void Heading(RectTransform& list, const Caption& text);            // over a group of settings
    static RectTransform& Setting(RectTransform& list, const Caption& name);  // returns the place for its control
};
