/*
 * Builds a row of cells along the bottom of a screen and fits its grid to the words in them. New
 * makes the area with its Grid, and Add puts a cell with a picture and a text into it. Arrange
 * then counts the cells, takes the width of the longest word from MeasureWords, and sets the
 * columns, the cell height and the text size. It works on the children present at that moment, so
 * cells added later count from the next call on.
 */
#include "game/ui/Shelf.h"

#include <algorithm>
#include <sstream>

#include "engine/input/Input.h"
#include "engine/text/Fonts.h"
#include "engine/text/TextBlock.h"

COMPONENT(Shelf)

namespace {
// The two text insets serve both to place the words in Add and to work out the least cell width in
// Arrange, so the two stay in step.
constexpr float leastWidth = 180, narrow = 300, textLeft = 24, textRight = 12;

float WidthOf(const std::string& word, const std::string& font, float size) {
    TextBlock block;
    block.Set(MarkedText::WithoutTags(word, size), Fonts::Find(font));
    return block.naturalWidth();
}
}

Shelf& Shelf::New(RectTransform& screen) {
    RectTransform& rect = Make::Area(screen);
    // Anchored to both lower corners with the pivot at the bottom, so the shelf follows the
    // screen's width less a margin on either side and grows upwards as rows are added.
    rect.SetAnchors({0, 0}, {1, 0});
    rect.SetPivot({0.5f, 0});
    rect.SetSizeDelta({-2 * Look::margin, 0});
    rect.SetAnchoredPosition({0, Look::margin});
    Grid& grid = rect.object().Add<Grid>();
    grid.spacing = {Look::gap, Look::gap};
    grid.stretchWidth = true;
    rect.object().Add<FitToContent>().width = false;
    return rect.object().Add<Shelf>();
}

UIButton& Shelf::Add(const std::string& icon, const Caption& text, Make::Purpose purpose) {
    UIButton& cell = Make::Cell(*object().Get<RectTransform>(), purpose);
    // Plain cells get light content; the other purposes get ink, to stand out from their filled
    // ground.
    const Colour colour = purpose == Make::Plain ? Look::paper : Look::ink;
    ImageElement& picture = Make::Icon(cell.rect(), icon, 56);
    picture.rect().Pin(Corner::topLeft, {20, 20}, {56, 56});
    picture.colour = colour;
    TextElement& words = Make::Text(cell.rect(), text, Look::body, colour);
    words.rect().Fill(textLeft, 18, textRight, 80);
    words.lines = TextElement::Lines::Bottom;
    return cell;
}

// So that no word is broken. Some languages have long ones.
void Shelf::MeasureWords() {
    // The joined text is the key of the cache: while it is unchanged, the costly measuring is
    // skipped. The blank after each text keeps its last word from running into the first of the
    // next.
    std::string all;
    object().ForEachBelow<TextElement>([&](TextElement& text) { all += text.PlainText() + " "; });
    if (all == measured) return;
    measured = all;
    longestWord = 0;
    std::istringstream words(all);
    for (std::string word; words >> word;)
        longestWord = std::max(longestWord, WidthOf(word, Look::textFont, Look::second));
}

// One row where there is room, else equal ones; upright, three abreast, or two if there are few.
void Shelf::Arrange() {
    MeasureWords();
    Grid& grid = *object().Get<Grid>();
    const RectTransform& rect = *object().Get<RectTransform>();
    const int count = object().childCount();
    const float least = std::max(leastWidth, longestWord + textLeft + textRight);
    // n cells need n - 1 gaps, hence one gap added to the width before dividing. A shelf too thin
    // for a single cell still gets one column.
    const int room = std::max(int((rect.width() + Look::gap) / (least + Look::gap)), 1);
    const int rows = (count + room - 1) / room;
    const bool isUpright = Screen::IsPortrait();
    // Lying, the cells are shared out evenly: 7 cells with room for 5 give 2 rows and (7 + 1) / 2
    // = 4 columns, so 4 and 3 rather than 5 and 2. With no cells, rows is 0, and the two calls of
    // max prevent a division by zero and a column count below 1.
    grid.columns = std::max(isUpright ? (count <= 4 ? 2 : 3) : (count + rows - 1) / std::max(rows, 1), 1);
    grid.cellSize.y = isUpright ? 176 : 200;
    const bool isNarrow = (rect.width() + Look::gap) / float(grid.columns) < narrow;
    object().ForEachBelow<TextElement>([&](TextElement& text) { text.size = isNarrow ? Look::second : Look::body; });
}
