/*
 * Lays out menu choices as a grid of cells at the foot of the screen. New makes the grid, Add puts
 * in a cell with its icon above its words, and Arrange, run on enabling and each frame, picks
 * columns, cell size and text size. It tries the most columns first and goes down until FitWords
 * finds that the words have room. Nothing is computed again while the texts and the room stay the
 * same.
 */
#include "game/tools/ui/Shelf.h"

#include <algorithm>
#include <sstream>

#include "engine/input/Input.h"
#include "engine/text/Fonts.h"
#include "engine/text/TextBlock.h"
#include "game/tools/core/Platform.h"

COMPONENT(Shelf)

namespace {
constexpr float leastWidth = 180, widestOnDesktops = 312, narrow = 300;
constexpr float iconInset = 20, textLeft = 24, textRight = 12, textBottom = 18;

float IconSize() { return Platform::IsPC() ? 48 : 56; }

// Between ideographs, any line may end.
bool IsWhole(const std::string& word) {
    // These are the UTF-8 lead bytes of U+3000 to U+9FFF, which hold kana and ideographs.
    // Continuation bytes end at 0xBF, so they can't be mistaken for them.
    return std::none_of(word.begin(), word.end(), [](unsigned char byte) { return byte >= 0xE3 && byte <= 0xE9; });
}

float LongestWord(const TextElement& text) {
    float longest = 0;
    std::istringstream words(text.PlainText());
    for (std::string word; words >> word;) {
        if (!IsWhole(word)) continue;
        TextBlock block;
        // Measured in the text's current size, so FitWords has to set that first.
        block.Set(MarkedText::WithoutTags(word, text.size), Fonts::Find(text.font));
        longest = std::max(longest, block.naturalWidth());
    }
    return longest;
}
}

Shelf& Shelf::New(RectTransform& screen) {
    RectTransform& rect = Make::Area(screen);
    rect.Pin(Corner::bottomLeft, Vector2(Look::margin), {0, 0});
    Grid& grid = rect.object().Add<Grid>();
    grid.spacing = Vector2(Look::gap);
    grid.stretchWidth = true;
    rect.object().Add<FitToContent>().width = false;
    return rect.object().Add<Shelf>();
}

UIButton& Shelf::Add(const std::string& icon, const Caption& text, Make::Purpose purpose) {
    UIButton& cell = Make::Cell(*object().Get<RectTransform>(), purpose);
    const Colour colour = purpose == Make::Plain ? Look::paper : Look::ink;
    ImageElement& picture = Make::Icon(cell.rect(), icon);
    picture.rect().Pin(Corner::topLeft, Vector2(iconInset), Vector2(IconSize()));
    picture.colour = colour;
    TextElement& words = Make::Text(cell.rect(), text, Look::body, colour);
    words.rect().Fill(textLeft, textBottom, textRight, iconInset + IconSize());
    words.lines = TextElement::Lines::Bottom;
    return cell;
}

// As many abreast as have room for their words, in equal rows. Upright phones have three, or two if there are few.
void Shelf::Arrange() {
    RectTransform& rect = *object().Get<RectTransform>();
    const float room = rect.parent()->width() - 2 * Look::margin;
    std::string texts;
    object().ForEachBelow<TextElement>([&](const TextElement& text) { texts += text.text + "\n"; });
    // Changed words, as after a switch of language, or added cells alter the texts; the line break
    // after each makes even an empty one count.
    if (texts == arrangedTexts && room == arrangedRoom) return;
    arrangedTexts = texts;
    arrangedRoom = room;

    Grid& grid = *object().Get<Grid>();
    const bool isPC = Platform::IsPC(), isUpright = Screen::IsPortrait() && !isPC;
    // At least 1, as an empty shelf would give zero rows and a division by zero below.
    const int count = std::max(object().childCount(), 1);
    grid.cellSize.y = isPC ? 168 : isUpright ? 176 : 200;
    float width = 0;
    for (int most = isUpright ? (count <= 4 ? 2 : 3) : count; most > 0; --most) {
        const int rows = (count + most - 1) / most;
        // Evens out the rows: 5 cells with at most 4 abreast need 2 rows, so they get 3 columns
        // and stand as 3 and 2 instead of 4 and 1.
        grid.columns = (count + rows - 1) / rows;
        width = (room + Look::gap) / float(grid.columns) - Look::gap;
        if (isPC) width = std::min(width, widestOnDesktops);
        const bool isWide = width >= narrow && !isPC;
        // FitWords leaves the size it tried on the texts, so the order matters: the larger size is
        // tried first, and the loop stops with the one that fits. If none does, it ends with a
        // single column.
        if (width >= leastWidth && ((isWide && FitWords(width, Look::body)) || FitWords(width, Look::second))) break;
    }
    rect.SetWidth(float(grid.columns) * (width + Look::gap) - Look::gap);
}

// Whether none is broken, and none covers its icon
bool Shelf::FitWords(float cellWidth, float size) {
    const float width = cellWidth - textLeft - textRight;
    // What is left below the icon: 168 - 20 - 48 - 18 = 82 on desktops, and also 82 on upright
    // phones with 176 and an icon of 56.
    const float height = object().Get<Grid>()->cellSize.y - iconInset - IconSize() - textBottom;
    bool fits = true;
    // Goes on after a text that doesn't fit, so that all of them end up in the same size.
    object().ForEachBelow<TextElement>([&](TextElement& text) {
        text.size = size;
        fits &= LongestWord(text) <= width && text.PreferredHeight(width) <= height;
    });
    return fits;
}
