/*
 * Lays out text with real fonts and checks lines, widths, heights and the glyphs chosen. Set
 * parses the text at size 40 and hands it to the block with a font; tests about wrapping or
 * shortening then call Break with a width and options. Break can be called repeatedly on the same
 * text, and its results are read from the block's lines and letters.
 */
#include "engine/text/TextBlock.h"

#include <gmock/gmock.h>

#include "engine/text/Fonts.h"

namespace {
using testing::ElementsAre;

class TextBlockTest : public testing::Test {
protected:
    void Set(const std::string& text, const char* font = "Manrope SemiBold") {
        block.Set(MarkedText::Parse(text, 40), Fonts::Find(font));
    }
    std::vector<std::string> Lines() const {
        std::vector<std::string> texts;
        for (const TextLine& line : block.lines) {
            // Lines count in letters, the plain text in bytes. The end of the last line may lie
            // one past the last letter, where no byte is stored, so the length of the text stands
            // in.
            const auto byte = [&](int letter) {
                return letter < int(block.letters.size()) ? block.letters[letter].byte : int(block.text().plain.size());
            };
            texts.push_back(block.text().plain.substr(byte(line.first), byte(line.end) - byte(line.first)));
        }
        return texts;
    }
    TextBlock block;
};

TEST_F(TextBlockTest, WrapsBetweenWordsAndIdeographs) {
    const struct {
        const char* text;
        float width;
        std::vector<std::string> lines;
    } cases[] = {
        {"Press to fire the next stage", 300, {"Press to fire ", "the next stage"}},
        {"one\n\ntwo\n", 1000, {"one\n", "\n", "two\n", ""}},
        {"解体する。", 165, {"解体", "する。"}},  // four letters fit, but a word begins in their middle
        {"上段エンジン", 205, {"上段", "エンジン"}},
        {"フライトをやり直す", 300, {"フライトを", "やり直す"}},
        {"Alle Einstellungen", 220, {"Alle ", "Einstellungen"}},  // a little smaller, so that the word stays whole
        {"Supercalifragilistic", 200, {"Supercalif", "ragilistic"}},
    };
    for (const auto& [text, width, lines] : cases) {
        Set(text);
        block.Break(width, {.wrap = true});
        EXPECT_EQ(Lines(), lines);
        // Holds also where the text was made smaller or a word was split.
        for (const TextLine& line : block.lines) EXPECT_LE(line.width, width);
    }
}

TEST_F(TextBlockTest, ShrinksALineWhereThatKeepsItWhole) {
    Set("a bit too long");
    const float width = block.naturalWidth(), height = block.height();
    // At 0.8 of its width the text still shrinks into one line. At 0.65 that would be too small,
    // so it wraps at full size, and two lines are twice as high.
    block.Break(0.8f * width, {.wrap = true, .shrinks = true});
    EXPECT_EQ(block.lines.size(), 1u);
    EXPECT_LT(block.height(), height);
    block.Break(0.65f * width, {.wrap = true, .shrinks = true});
    EXPECT_EQ(block.lines.size(), 2u);
    EXPECT_NEAR(block.height(), 2 * height, 0.01f);
}

TEST_F(TextBlockTest, GrowsByALineForEachLine) {
    Set("one");
    const float height = block.height();
    EXPECT_NEAR(height, 40 * 1.2f, 0.01f);
    Set("one\n<size=80>two</size>\n");
    // One line of 48, one of 96 for the double size, and an empty one of 48 after the last break
    // make 192, four times 48.
    EXPECT_NEAR(block.height(), height * 4, 0.01f);
}

TEST_F(TextBlockTest, EndsLongLinesInDots) {
    Set("Vacuum engine");
    const float width = block.naturalWidth();
    block.Break(width, {.dots = true});
    EXPECT_EQ(block.letters.size(), 13u);
    // Three steps: the full width changes nothing, 0.9 of it is met by smaller letters, and at 0.8
    // letters give way to dots.
    block.Break(width * 0.9f, {.dots = true});
    EXPECT_LE(block.lines[0].width, width * 0.9f);
    EXPECT_EQ(block.letters.size(), 13u) << "a little smaller is enough";
    block.Break(width * 0.8f, {.dots = true});
    EXPECT_LE(block.lines[0].width, width * 0.8f);
    EXPECT_LT(block.letters.size(), 13u);
    EXPECT_EQ(block.letters.back().glyph, (Set("…"), block.letters[0].glyph));
}

TEST_F(TextBlockTest, BorrowsLettersFromOtherFonts) {
    // Manrope has no ●, B612 no Cyrillic, neither any ideographs.
    Set("V ● Пуск 発射");
    std::vector<int> faces;
    for (const Letter& letter : block.letters) {
        EXPECT_NE(letter.glyph, 0u) << letter.byte;
        // Only changes of face are noted, so neighbouring letters from one font count once.
        if (faces.empty() || faces.back() != letter.face->number) faces.push_back(letter.face->number);
    }
    const int own = Fonts::Find("Manrope SemiBold").face().number, ball = Fonts::Find("B612").face().number;
    ASSERT_EQ(faces.size(), 4u);
    // The face of the ideographs is only counted, not named; the test asks just that the first
    // three stretches come from the expected fonts.
    EXPECT_THAT(std::vector(faces.begin(), faces.end() - 1), ElementsAre(own, ball, own));
}

// In "क्ष" (KA, VIRAMA, SSA) the three become one glyph; in "कि" the vowel sign moves in front of its consonant.
TEST_F(TextBlockTest, ShapesDevanagari) {
    Set("क्ष");
    EXPECT_EQ(block.letters.size(), 1u);
    Set("क");
    const auto ka = block.letters[0].glyph;
    Set("कि");
    ASSERT_EQ(block.letters.size(), 2u);
    // Letters stand in the order they are drawn: the vowel sign first, the consonant second.
    EXPECT_EQ(block.letters[1].glyph, ka);
}

TEST_F(TextBlockTest, IndentsLinesAndStopsAtTabs) {
    Set("T+5 <indent=98>Liftoff of the rocket</indent>");
    block.Break(300, {.wrap = true});
    ASSERT_EQ(block.lines.size(), 2u);
    // "T+5 " fills letters 0 to 3, so letter 4 is the first of the indented text. The wrapped line
    // has to begin at the same 98.
    EXPECT_NEAR(block.letters[4].place.x, 98, 1);
    EXPECT_NEAR(block.letters[block.lines[1].first].place.x, 98, 1);
    Set("\ta");
    const float stop = block.letters[1].place.x;
    Set("i\ta");
    // A narrow letter before the tab must not move the stop.
    EXPECT_NEAR(block.letters[2].place.x, stop, 0.01f);
}

TEST_F(TextBlockTest, GivesAllFiguresTheSameRoom) {
    for (const char* font : {"B612", "Manrope Figures"}) {
        Set("111", font);
        const float narrow = block.naturalWidth();
        // In a font with figures of unequal width, "111" would come out narrower than "808".
        Set("808", font);
        EXPECT_NEAR(block.naturalWidth(), narrow, 0.01f) << font;
    }
}
}
