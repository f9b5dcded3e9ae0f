#include "game/ui/Shelf.h"

#include <algorithm>

#include "engine/input/Input.h"

COMPONENT(Shelf)

namespace {
constexpr float leastWidth = 180, narrow = 300;
}

Shelf& Shelf::New(RectTransform& screen) {
    RectTransform& rect = Make::Area(screen);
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
    const Colour colour = purpose == Make::Plain ? Look::paper : Look::ink;
    ImageElement& picture = Make::Icon(cell.rect(), icon, 56);
    picture.rect().Pin(Corner::topLeft, {20, 20}, {56, 56});
    picture.colour = colour;
    TextElement& words = Make::Text(cell.rect(), text, Look::body, colour);
    words.rect().Fill(24, 18, 12, 80);
    words.lines = TextElement::Lines::Bottom;
    return cell;
}

// One row where there is room; upright, three abreast, or two if there are few.
void Shelf::Arrange() {
    Grid& grid = *object().Get<Grid>();
    const RectTransform& rect = *object().Get<RectTransform>();
    const int count = object().childCount();
    const int room = std::max(int((rect.width() + Look::gap) / (leastWidth + Look::gap)), 1);
    const bool isUpright = Screen::IsPortrait();
    grid.columns = std::max(isUpright ? (count <= 4 ? 2 : 3) : std::min(count, room), 1);
    grid.cellSize.y = isUpright ? 176 : 200;
    const bool isNarrow = (rect.width() + Look::gap) / float(grid.columns) < narrow;
    object().ForEachBelow<TextElement>([&](TextElement& text) { text.size = isNarrow ? Look::second : Look::body; });
}
