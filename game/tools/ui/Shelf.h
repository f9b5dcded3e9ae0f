// The choices of a menu in a shelf along the foot of the screen, so that the world stays in view: on phones from thumb
// to thumb, on desktops at the left.
//
//   Shelf& shelf = Shelf::New(Make::Content(screen));
//   shelf.Add("play", Loc::Resume_Game, Make::Main).onClick.Add(&screen, [&] { screen.Close(); });
//   shelf.Add("settings", Loc::Settings).onClick.Add(...);
#pragma once

#include "game/tools/ui/Make.h"

class Shelf : public Component {
public:
    static Shelf& New(RectTransform& screen);
    UIButton& Add(const std::string& icon, const Caption& text, Make::Purpose purpose = Make::Plain);

    void OnEnabled() override { Arrange(); }
    void OnFrame() override { Arrange(); }

private:
    void Arrange();
    bool FitWords(float cellWidth, float size);

    std::string arrangedTexts;
    float arrangedRoom = 0;
};
