/*
 * Builds a sheet as one column: header, scrolling rows, then a foot that exists only once a button
 * is added. New lays out the fixed parts and stores them in the component, and the other methods
 * add to these. Arrange runs when the sheet is enabled and on each frame, so width, empty mark and
 * foot columns follow changes without a call from outside.
 */
#include "game/tools/ui/ListSheet.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "game/tools/ui/widgets/ReorderingGroup.h"
#include "game/tools/ui/widgets/ScrollElement.h"

COMPONENT(ListSheet)

namespace {
// headerHeight includes the gap below the header: the area itself is 106 high.
constexpr float widest = 1240, leastHeight = 720, headerHeight = 116, rowGap = 10;

// Icon and text side by side in the middle
void Centre(UIButton& button) {
    Row& content = Make::InRow(button.rect(), 20);
    content.childAlignment = Corner::centre;
    content.padding.left = content.padding.right = Look::gap;
    content.stretchHeight = false;
    button.object().FindChild("Icon")->SetSiblingIndex(0);
}
}

ListSheet& ListSheet::New(MenuScreen& screen, const Caption& title) {
    // A button over the whole screen behind the sheet. OnClickBeside looks it up later.
    Make::Touch(Make::Content(screen)).canBeSelected = false;
    RectTransform& frame = Make::Area(Make::SafeFrame(Make::Content(screen)));
    frame.Fill(Look::margin);
    RectTransform& sheet = Make::Sheet(frame);
    sheet.Pin(Corner::centre, {0, 0}, {widest, leastHeight});
    // Only the height is fitted here; the width belongs to Arrange.
    sheet.object().Add<FitToContent>([](FitToContent& fit) {
        fit.width = false;
        fit.least.y = leastHeight;
        fit.insideParent = true;
    });
    ListSheet& made = sheet.object().Add<ListSheet>();
    Make::InColumn(sheet, rowGap).padding = {Look::margin, Look::margin, Look::margin, 0};
    made.header = Make::Area(sheet, {0, headerHeight - rowGap});
    made.title = Make::Text(*made.header, title, Look::title);
    // The 220 on the right keep the title clear of the keys.
    made.title->rect().Fill(Look::margin, 0, 220, 0);
    made.rows = Make::List(sheet, rowGap);
    return made;
}

UIButton& ListSheet::AddRow(float height) { return Make::ListRow(*rows, height); }

ListSheet::Words ListSheet::Write(UIButton& row, const std::string& name, const std::string& details, float left,
                                  float right) {
    RectTransform& place = Make::Area(row.rect());
    place.Fill(left, 0, right, 0);
    Column& column = Make::InColumn(place, 0);
    column.childAlignment = Corner::left;
    const Words words{Make::Text(place, name, Look::name), Make::Text(place, details, Look::second, Look::mist)};
    // Names stay on one line and are cut with dots, while details may wrap.
    words.name.hasTags = words.details.hasTags = words.name.wrap = false;
    words.name.endInDots = true;
    words.details.object().SetActive(!details.empty());
    return words;
}

UIButton& ListSheet::AddCall(const Caption& text, const std::string& icon) {
    UIButton& row = AddRow(112);
    row.object().Get<ImageElement>()->colour = {0, 0, 0, 0};
    ImageElement& ring = Make::Image(row.rect(), Sprite::Ring(Look::buttonRadius, 2), Look::White(0.2f));
    // Centre puts a layout on this same row. Without this, the outline would be placed beside icon
    // and text instead of around them.
    ring.object().Add<LayoutItem>().ignored = true;
    Make::Icon(row.rect(), icon, 40);
    Make::Text(row.rect(), text);
    Centre(row);
    return row;
}

void ListSheet::ScrollToTop() { rows->object().Get<ScrollElement>()->Reset(); }

UIButton& ListSheet::AddKey(const std::string& icon) {
    UIButton& key = Make::Key(*header, icon);
    key.rect().Pin(Corner::right, {0, 0}, {Look::touch, Look::touch});
    return key;
}

UIButton& ListSheet::AddButton(const Caption& text, Make::Purpose purpose, const std::string& icon) {
    // Made with the first button, so it comes after the rows in the sheet's column. The cell width
    // is only a start, as the grid stretches it; Arrange sets the columns.
    if (!foot) {
        foot = Make::Area(*object().Get<RectTransform>());
        Grid& grid = foot->object().Add<Grid>();
        grid.spacing = {rowGap, rowGap};
        grid.cellSize = {100, Look::touch};
        grid.stretchWidth = true;
    }
    UIButton& button = Make::Button(*foot, text, purpose, icon);
    if (!icon.empty()) Centre(button);
    return button;
}

Rect ListSheet::RoomForMessages() const {
    constexpr float least = 260;
    const Vector2 sheet = object().Get<RectTransform>()->size();
    const auto keys =
        std::ranges::count_if(header->object().children(), [](const SceneObject* one) { return one->Get<UIButton>(); });
    // The first margins are the sheet's padding and the title's inset. With a sheet 1240 wide, a
    // title of 300 and one key, left is 360 and right 1104: 744 are free, so the message goes into
    // the header.
    const float left = 2 * Look::margin + title->PreferredWidth() + Look::margin,
                right = sheet.x - 2 * Look::margin - float(keys) * Look::touch;
    if (right - left >= least) return {left, 0, right - left, headerHeight - rowGap};
    const float below = foot ? foot->height() + rowGap : 0;
    // Counted from the top, ending right above the foot. A sheet of 700 by 720 with a foot of 96
    // gives below 106 and the place {40, 478, 620, 116}.
    return {2 * Look::margin, sheet.y - Look::margin - below - headerHeight, sheet.x - 4 * Look::margin, headerHeight};
}

void ListSheet::OnClickBeside(const std::function<void()>& act) {
    // Sheet and list frame have buttons of their own that catch presses, so each needs the action
    // too. The search for the screen's button starts at the parent, or it would find the sheet's
    // own.
    RectTransform& sheet = *object().Get<RectTransform>();
    for (const SceneObject* place : {&sheet.object(), &rows->parent()->object()})
        place->Get<UIButton>()->onClick.Add(this, act);
    sheet.parent()->object().GetAbove<UIButton>(true)->onClick.Add(this, act);
}

ReorderingGroup& ListSheet::MakeSortable() {
    RectTransform& frame = *rows->parent();
    return rows->object().Add<ReorderingGroup>([&](ReorderingGroup& group) {
        group.layoutMode = ReorderLayoutMode::Vertical;
        // Holder and indicator stand in the frame, not among the rows, where the column would lay
        // them out and Arrange would count them as content.
        group.heldHolder = Make::Area(frame);
        group.positionIndicator = Make::Area(frame, {widest, 148});
        group.positionIndicator->object().SetActive(false);
        group.scrollElement = rows->object().Get<ScrollElement>();
        group.scrollVertical = true;
        group.scrollSpeed = 900;
        group.scrollAreaMargin = 60;
    });
}

void ListSheet::ShowWhenEmpty(const std::string& icon) {
    // Beside the rows, not in them: there it would count as a row, and Arrange would hide it at
    // once.
    ImageElement& picture = Make::Icon(*rows->parent(), icon, 144);
    picture.colour = Look::White(0.12f);
    emptyMark = picture.object();
}

// As wide as is good to read, and no wider than the screen. Upright, the buttons stand two by two.
void ListSheet::Arrange() {
    RectTransform& sheet = *object().Get<RectTransform>();
    sheet.SetWidth(std::min(widest, sheet.parent()->width()));
    if (emptyMark) emptyMark->SetActive(rows->object().childCount() == 0);
    if (!foot) return;
    // Hidden buttons don't count, so they leave no empty column. If all are hidden, the clamp
    // still gives one. Four visible ones stand in four columns in landscape and in two in
    // portrait.
    const int count = int(std::ranges::count_if(foot->object().children(), &SceneObject::activeSelf));
    foot->object().Get<Grid>()->columns = std::clamp(count, 1, Screen::IsPortrait() ? 2 : 9);
}
