/*
 * Searches canvases by text or object name and lists their texts in the order of drawing. The
 * fixture lays out a screen of 1800 by 900 before the tests add elements, and they ask for no
 * further layout themselves, so searches must cope with elements just added, moved or hidden. What
 * is on top follows from the order of scenes, parents and siblings.
 */
#include "engine/canvas/Canvas.h"

#include <gmock/gmock.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/TextElement.h"
#include "engine/input/ScriptedInput.h"
#include "tests/engine/TestScene.h"

namespace {
using testing::ElementsAre;

class CanvasTest : public SceneTest {
protected:
    CanvasTest() {
        script.Resize(1800, 900);
        Input::Read();
        Canvas::LayOut();
    }
    RectTransform& Add(RectTransform& parent, const char* name, Vector2 position) {
        RectTransform& rect = parent.object().AddChild(name).Add<RectTransform>();
        rect.SetAnchoredPosition(position);
        return rect;
    }
    RectTransform& AddText(RectTransform& parent, const char* text, Vector2 position = {0, 0}) {
        RectTransform& rect = Add(parent, "label", position);
        rect.object().Add<TextElement>().text = text;
        return rect;
    }

    ScriptedInput script;
    RectTransform& root = Canvas::New(scene).rect();
};

TEST_F(CanvasTest, FindsTheTopmostVisibleElement) {
    RectTransform& below = AddText(root, "Launch", {-200, 0});
    RectTransform& above = AddText(root, "<b>Launch</b>", {200, 100});
    // Both texts match, since markup is left out of the comparison, and the later sibling lies on
    // top.
    EXPECT_EQ(Canvas::Find("Launch")->element, &above.object());
    // The middle of the screen, (900, 450), plus the position (200, 100).
    EXPECT_EQ(Canvas::Find("Launch")->centre, Vector2(1100, 550));
    EXPECT_EQ(Canvas::Find("label")->element, &above.object());
    EXPECT_FALSE(Canvas::Find("Land"));

    CanvasGroup& group = above.object().Add<CanvasGroup>();
    Mask& window = Add(root, "window", {-500, 0}).object().Add<Mask>();
    // Each row has to undo its own hiding, as the next one starts with the upper text found again.
    // Off the screen means a centre at 900 + 950 = 1850, past the width of 1800. The clipped row
    // comes back by turning off the mask, not by leaving the window.
    const struct {
        const char* name;
        std::function<void()> hide, show;
    } cases[] = {
        {"inactive", [&] { above.object().SetActive(false); }, [&] { above.object().SetActive(true); }},
        {"faded out", [&] { group.opacity = 0; }, [&] { group.opacity = 1; }},
        {"off the screen",
         [&] {
             above.SetAnchoredPosition({950, 0});
         },
         [&] {
             above.SetAnchoredPosition({200, 100});
         }},
        {"clipped", [&] { above.object().SetParent(&window.object()); }, [&] { window.SetEnabled(false); }},
    };
    for (const auto& [name, hide, show] : cases) {
        SCOPED_TRACE(name);
        hide();
        EXPECT_EQ(Canvas::Find("Launch")->element, &below.object());
        show();
        EXPECT_EQ(Canvas::Find("Launch")->element, &above.object());
    }
}

TEST_F(CanvasTest, DrawsLaterSiblingsAndTheLastingSceneOnTop) {
    Scene& second = Scenes::New("Second");
    AddText(Canvas::New(second).rect(), "flight");
    RectTransform& panel = AddText(root, "panel");
    AddText(root, "dialog");
    AddText(panel, "button");
    // The second scene was made later, yet its text comes first and so lies beneath. A child
    // follows its parent and comes before the parent's next sibling.
    EXPECT_THAT(Canvas::VisibleTexts(), ElementsAre("flight", "panel", "button", "dialog"));
    // Puts the panel after the dialog, and its button goes along.
    panel.object().SetSiblingIndex(1);
    EXPECT_THAT(Canvas::VisibleTexts(), ElementsAre("flight", "dialog", "panel", "button"));
    EXPECT_GT(Canvas::DrawOrder(*panel.object().FindChild("label")), Canvas::DrawOrder(panel.object()));
}
}
