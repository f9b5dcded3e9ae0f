// The message line: one text that comes, stays for a moment and goes by itself. It keeps to real time, so it reads
// alike in time warp and while the game is paused.
//
//   MsgDrawer::ShowMsg(Loc::No_Target_Selected());
#pragma once

#include <string>

#include "engine/animation/Clip.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"

class RectTransform;
class TextElement;
struct Place;

class MsgDrawer : public Component {
public:
    static inline Ref<MsgDrawer> main;  // of the scene; messages of scenes without one are only heard
    static MsgDrawer& AddTo(RectTransform& canvas, const Place& landscape, const Place& portrait);
    static constexpr float belowTop = 140,
                           belowTopUpright = 520;  // of the screen: in flight, and over menus everywhere

    static void ShowMsg(const std::string& text, bool big = false);  // in place of the one before
    static void Hide();
    static bool IsFree();  // nothing is being told
    static inline Event<const std::string&, bool> onShow;

    void OnLateFrame() override;

private:
    void Fold();
    Ref<TextElement> text;
    Ref<RectTransform> pill;
    Clip msgAnimation, msgAnimationBig;
    bool isBig = false;
    float width = 0;         // of the text in one line
    double startTime = -10;  // unscaled
};
