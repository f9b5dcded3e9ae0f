/*
 * Draws white shapes on a small black screen, reads the pixels back and compares their brightness
 * or area with what geometry gives. Show runs a frame with the input, layout and drawing hooks
 * that the fixture sets, then keeps a copy of the screen, so a change to an element is seen only
 * after the next Show.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/TextElement.h"
#include "engine/input/ScriptedInput.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
// 64 pixels wide and high, one for each unit, over black.
class CanvasPictureTest : public PictureTest {
protected:
    CanvasPictureTest() {
        script.Resize(64, 64);
        // 64 units along 64 pixels make a unit one pixel, so places in the tests can be read as
        // pixels.
        canvas.referenceResolution = 64;
        Frame::services.readInput = Input::Read;
        Frame::services.layOut = Canvas::LayOut;
        Overlay::draw = Canvas::Draw;
    }
    // The hook is no member, so it does not go with the fixture by itself.
    ~CanvasPictureTest() override { Overlay::draw = {}; }

    ImageElement& Add(RectTransform& parent, Rect place, Sprite sprite = Sprite::Box()) {
        RectTransform& rect = parent.object().AddChild("").Add<RectTransform>();
        rect.Pin({0, 0}, {place.x, place.y}, place.size());
        ImageElement& image = rect.object().Add<ImageElement>();
        image.sprite = std::move(sprite);
        return image;
    }
    void Show() {
        RunFrames(1);
        picture = Graphics::Screen().Read();
    }
    int RedAt(int x, int y) const { return picture.At(x, y).x; }
    double MeanRed() const {
        double sum = 0;
        for (const auto& pixel : picture.pixels) sum += pixel.x;
        return sum / double(picture.pixels.size());
    }

    ScriptedInput script;
    Canvas& canvas = Canvas::New(scene);
    Image picture;
};

TEST_F(CanvasPictureTest, OpacityOfGroupsMultiplies) {
    ImageElement& image = Add(canvas.rect(), {10, 10, 20, 20});
    image.colour = {1, 1, 1, 0.8f};
    CanvasGroup& group = canvas.object().Add<CanvasGroup>();
    Show();
    // 0.8 * 255 = 204, and half of that once the group is at 0.5.
    EXPECT_NEAR(RedAt(20, 20), 204, 1);
    group.opacity = 0.5f;
    Show();
    EXPECT_NEAR(RedAt(20, 20), 102, 1);
    EXPECT_EQ(RedAt(30, 20), 0) << "the edge lies on a whole pixel";
}

TEST_F(CanvasPictureTest, MasksClipWithRoundCorners) {
    ImageElement& window = Add(canvas.rect(), {0, 0, 32, 32});
    window.colour.a = 0;
    Mask& mask = window.object().Add<Mask>();
    // Half the side of 32, so the window becomes a disc around (16, 16). The middle of pixel (2,
    // 2) lies about 19 from there, beyond the radius, that of (16, 1) only 14.5.
    mask.radius = 16;
    Add(window.rect(), {0, 0, 64, 64});
    Show();
    EXPECT_EQ(RedAt(16, 1), 255);
    EXPECT_EQ(RedAt(2, 2), 0) << "outside the round corner";
    EXPECT_EQ(RedAt(40, 16), 0);
    mask.SetEnabled(false);
    Show();
    EXPECT_EQ(RedAt(40, 16), 255);
}

// The share of white pixels is the shape's area.
TEST_F(CanvasPictureTest, ShapesCoverTheirArea) {
    // The round box loses four corners, together a square of 40 less a disc of radius 20: 1600 -
    // 400 * pi. The ring reaches from 20 to 30, which gives pi * (900 - 400).
    const struct {
        const char* name;
        Sprite sprite;
        ImageElement::Fill fill;
        float amount;
        double area;
    } cases[] = {{"box", Sprite::Box(), ImageElement::Fill::Right, 1, 3600},
                 {"round box", Sprite::Box(20), ImageElement::Fill::Right, 1, 3600 - 400 * (4 - pi)},
                 {"disc", Sprite::Disc(), ImageElement::Fill::Right, 1, 900 * pi},
                 {"half a disc", Sprite::Disc(), ImageElement::Fill::Up, 0.5f, 450 * pi},
                 {"ring", Sprite::Ring(30, 10), ImageElement::Fill::Right, 1, 500 * pi},
                 {"third of a ring", Sprite::Ring(30, 10), ImageElement::Fill::Clockwise, 1 / 3.0f, 500 * pi / 3}};
    ImageElement& image = Add(canvas.rect(), {2, 2, 60, 60});
    for (const auto& [name, sprite, fill, amount, area] : cases) {
        image.sprite = sprite;
        image.fillDirection = fill;
        image.fillAmount = amount;
        Show();
        // Grey edge pixels count by their share of 255, so the sum is an area in pixels.
        EXPECT_NEAR(MeanRed() / 255 * 64 * 64, area, area * 0.01) << name;
    }
}

TEST_F(CanvasPictureTest, TextIsSharpOnWholePixels) {
    // Placed off the pixel grid, at 0.3 and 0.4, so the edges are sharp only if the text is moved
    // onto whole pixels.
    TextElement& text =
        Add(canvas.rect(), {0.3f, 0.4f, 60, 60}).object().AddChild("").Add<RectTransform>().object().Add<TextElement>();
    text.object().parent()->Get<ImageElement>()->colour.a = 0;
    text.rect().Fill();
    text.text = "E";
    text.size = 50;
    Show();
    int whole = 0, soft = 0;
    // Walks up one column through the letter: above 250 a row is whole, from 6 to 250 it is soft,
    // and darker rows add nothing to either count.
    for (int y = 0; y < 64; ++y) (RedAt(14, y) > 250 ? whole : soft) += RedAt(14, y) > 5;
    EXPECT_GT(whole, 10);
    EXPECT_LE(soft, 6) << "at most one grey row at each edge of the three bars";
}
}
