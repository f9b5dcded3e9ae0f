/*
 * Builds the part list at the left edge of the building bay, with its category sheet and the two
 * areas where a held part can be thrown away. LoadParts fills the header and the grids from one
 * pick list and remembers how far each list was scrolled. A press on a tile becomes a tap, a
 * scroll or a drag: the tiles share pressed, downPosition and inputMode, Hold makes the choice,
 * and the release resets it. Dragged parts go to the PartBuilder and taps to PartMenuPopup.
 * OnFrame fits everything again when the screen is turned.
 */
#include "game/screens/build/menus/PartPickMenu.h"

#include "engine/canvas/Canvas.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/input/Input.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PickLists.h"
#include "game/screens/build/menus/PartMenuPopup.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/TranslationVariable.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/widgets/ScrollElement.h"

COMPONENT(PartPickMenu)

namespace {
constexpr float headerHeight = 96, inset = 12, tileHeight = 138, tileHeightUpright = 172, categoriesWidth = 420;
constexpr float pictureSide = 122;
constexpr Place topRightCorner{Corner::topRight, {0, 0}, {312, 338}};

// At the left edge, from the top to the foot
void StandAtLeftEdge(RectTransform& rect, float width) {
    rect.SetAnchors({0, 0}, {0, 1});
    rect.SetPivot({0, 0.5f});
    // The anchors span the parent's whole height, so the negative size leaves one margin free at
    // the top and one at the foot.
    rect.SetSizeDelta({width, -2 * Look::margin});
    rect.SetAnchoredPosition({Look::margin, 0});
}

// As high as what is in it
void HangFromTop(RectTransform& panel) {
    panel.SetAnchors({0, 1}, {1, 1});
    panel.SetPivot(Corner::top);
    panel.SetSizeDelta({0, 0});
    panel.SetAnchoredPosition({0, 0});
    Make::InColumn(panel).padding = {inset, inset, inset, 0};
    panel.object().Add<FitToContent>([](FitToContent& fit) {
        fit.width = false;
        fit.insideParent = true;
    });
}

RectTransform& AddDestroyArea(RectTransform& parent) {
    RectTransform& area = Make::Image(parent, Sprite::Box(Look::panelRadius), Look::coral.WithAlpha(0.24f)).rect();
    Make::Icon(area, "delete", 72).colour = Look::coral;
    area.object().SetActive(false);
    return area;
}
}

// OnFrame notices a turned screen by this width alone, so the two values must differ.
float PartPickMenu::Width() { return Screen::IsPortrait() ? 200 : 312; }

PartPickMenu& PartPickMenu::AddTo(RectTransform& bay, PartBuilder& builder) {
    PartPickMenu& menu = bay.object().AddChild("Part List").Add<PartPickMenu>();
    menu.builder = builder;
    menu.Build(bay);
    PopupManager::Register(menu);
    // The list, header and scroller come from Build, so it has to run first. The collection must
    // hold at least one pick list.
    menu.LoadParts(PickListCollection::Get().pickLists.front());
    return menu;
}

void PartPickMenu::Build(RectTransform& bay) {
    panel = Make::Panel(Make::Area(bay));
    panel->object().name = "Parts";
    HangFromTop(*panel);
    UIButton& top = Make::Touch(Make::Area(*panel));
    header = top.rect();
    top.object().Add<LayoutItem>().height = headerHeight;
    top.object().name = "Categories";
    top.onClick.Add(this, &PartPickMenu::OpenCategories);
    list = Make::List(*panel, inset);
    scroller = list->object().Get<ScrollElement>();

    BuildCategories();
    destroyArea_Pick = AddDestroyArea(bay);
    destroyArea_TopRight = AddDestroyArea(bay);
    destroyArea_TopRight->Pin(topRightCorner.corner, topRightCorner.distance, topRightCorner.size);
    // Sets the width and isShownUpright at once, since LoadParts needs both for its tiles and its
    // title.
    OnFrame();
}

// Categories

void PartPickMenu::BuildCategories() {
    // The panel stands in an area of its own, so the bay is two levels up.
    RectTransform& strip = Make::Area(*panel->parent()->parent());
    StandAtLeftEdge(strip, categoriesWidth);
    categories = Make::Sheet(strip);
    categories->object().name = "Category List";
    HangFromTop(*categories);
    categories->object().Get<Column>()->padding.top = inset;
    RectTransform& rows = Make::List(*categories);
    for (const PickList& one : PickListCollection::Get().pickLists) {
        UIButton& row = Make::ListRow(rows, 96);
        row.object().name = one.name;
        Make::Icon(row.rect(), "part-" + one.icon).rect().Pin(Corner::left, {20, 0}, {48, 48});
        Make::Text(row.rect(), one.GetDisplayName()).rect().Fill(84, 0, 8, 0);
        // The row keeps a reference to its pick list, so the lists in the collection must stay
        // where they are as long as the menu lives.
        row.onClick.Add(this, [this, &one] {
            LoadParts(one);
            Close();
        });
        categoryButtons[one.name] = row;
    }
    categories->object().SetActive(false);
}

void PartPickMenu::OpenCategories() {
    // Read before all popups are closed, this sheet among them. Afterwards it would look closed,
    // and a second press would open it again.
    const bool wasOpen = IsOpen();
    PopupManager::CloseAllPopups();
    categories->object().SetActive(!wasOpen);
}

void PartPickMenu::Close() { categories->object().SetActive(false); }
bool PartPickMenu::IsOpen() const { return categories->object().activeSelf(); }

void PartPickMenu::FitHeader() {
    headerIcon->object().SetActive(!isShownUpright);
    // The title gets what the insets and these two leave: 200 - 24 - 4 - 36 = 136 upright, and 312
    // - 24 - 60 - 36 = 192 otherwise.
    const float left = isShownUpright ? 4 : 60, right = 36;
    headerTitle->rect().Fill(left, 0, right, 0);
    headerTitle->wrap = isShownUpright;
    // The size is reset first, so that the width is measured with normal letters and a short title
    // does not stay tiny after a long one.
    headerTitle->size = Look::second;
    if (headerTitle->PreferredWidth() > Width() - 2 * inset - left - right) headerTitle->size = Look::tiny;
}

// The list

void PartPickMenu::LoadParts(const PickList& parts) {
    // The old list's position must be saved before its name and its rows are replaced. At the
    // first load there is no name yet and nothing to save.
    if (!currentPickList.empty()) scrollPositions[currentPickList] = scroller->PercentPosition().y;
    currentPickList = parts.name;
    PartMenuPopup::OnPickListLoaded();
    for (const auto& [name, row] : categoryButtons) row->SetOutline(name == parts.name);

    for (SceneObject* old : header->object().children()) old->Destroy();
    MakeParts::AddGlow(*header, Look::tileRadius);
    headerIcon = Make::Icon(*header, "part-" + parts.icon);
    headerIcon->rect().Pin(Corner::left, {4, 0}, {44, 44});
    headerTitle = Make::Text(*header, parts.GetDisplayName());
    headerTitle->endInDots = true;
    Make::Icon(*header, "down").rect().Pin(Corner::right, {0, 0}, {32, 32});
    FitHeader();

    // The old rows have to be gone before LayOut below measures the list.
    for (SceneObject* old : list->object().children()) old->DestroyNow();
    grids.clear();
    for (const std::string& entry : parts.parts) {
        if (entry.starts_with("(")) {
            // Cuts off the brackets: "(Engines)" has 9 characters, and the 7 from index 1 give the
            // key "Engines". Each title starts a new grid for the parts after it.
            const std::string key = entry.substr(1, entry.size() - 2);
            TextElement& line = Make::Text(*list, TranslationVariable::OfKey(key).Field(), Look::second, Look::mist);
            line.object().name = "Title";
            grids.push_back(AddGrid());
        } else if (PartsLoader::main->Find(entry)) {
            // Parts listed before any title still need a grid. Names that the loader does not know
            // are left out.
            if (grids.empty()) grids.push_back(AddGrid());
            AddPart(*grids.back(), entry, parts.showsArrows);
        }
    }
    // The scroll position is a share of the content's height, so the new rows must be laid out
    // before it is set. A list not opened before starts at 1.
    Canvas::LayOut();
    const auto left = scrollPositions.find(currentPickList);
    scroller->SetPercentPosition({0.5f, left == scrollPositions.end() ? 1 : left->second});
}

Grid& PartPickMenu::AddGrid() {
    RectTransform& rect = Make::Area(*list);
    Grid& grid = rect.object().Add<Grid>();
    grid.spacing = {inset, inset};
    grid.stretchWidth = true;
    grid.columns = isShownUpright ? 1 : 2;
    grid.cellSize = {0, isShownUpright ? tileHeightUpright : tileHeight};
    return grid;
}

void PartPickMenu::AddPart(Grid& grid, const std::string& name, bool showsArrows) {
    RectTransform& tile = Make::Area(*grid.object().Get<RectTransform>());
    tile.object().name = name;
    Make::Image(tile, Sprite::Box(Look::tileRadius), Look::slate);
    const float pixels = Platform::IsPC() ? 300 : 150;
    // Without a renderer there is no texture, and the tile shows the part's name instead.
    const Icon icon = IconRenderer::main ? IconRenderer::main->CreateIcon_UseCache(name, showsArrows, {pixels, pixels})
                                         : Icon{nullptr, PartsLoader::main->Find(name)->GetDisplayName()};
    if (icon.texture) {
        ImageElement& picture = Make::Image(tile, Sprite::Box(), {});
        picture.texture = icon.texture;
        picture.rect().Pin(Corner::centre, {0, 0}, Vector2(pictureSide));
    } else {
        TextElement& text = Make::Text(tile, icon.name, Look::small);
        text.rect().Fill(8);
        text.align = TextElement::Align::Centre;
    }
    MakeParts::AddGlow(tile, Look::tileRadius);
    UIButton& button = tile.object().Add<UIButton>();
    button.noClickSound = true;
    // The list may move only once Hold has taken the press for a scroll; during a drag it stays
    // still.
    scroller->RegisterScrolling(button, [this] { return inputMode == PickInputMode::ScrollPickList; });
    button.onDown.Add(this, [this, &button](const DownData& down) {
        // Only one tile can be pressed at a time. A second finger is ignored, as it would
        // overwrite the shared state of the first.
        if (pressed) return;
        pressed = button;
        downPosition = down.position;
    });
    button.onHold.Add(this, [this, &button, name](const HoldData& hold) {
        if (pressed == &button) Hold(name, hold);
    });
    button.onUp.Add(this, [this, &button, name, &tile](const ClickData& up) {
        if (pressed != &button) return;
        pressed = nullptr;
        // Reads the mode and resets it in one step, so that the next press starts undecided
        // whichever branch follows.
        const auto mode = std::exchange(inputMode, PickInputMode::Undetermined);
        if (mode == PickInputMode::DragPart) builder->DropHeld(up.position);  // also after a pull as quick as a click
        else if (up.isClick || up.isStationaryRelease) PartMenuPopup::PartIconTappedOn(name, tile);
    });
}

void PartPickMenu::Hold(const std::string& part, const HoldData& hold) {
    if (inputMode == PickInputMode::DragPart) return builder->OnDrag(hold.position);
    const Vector2 way = hold.position - downPosition;
    // The squared way is compared, so the pull must be longer than 2: (1, 1) gives 2 and stays
    // undecided, (2, 1) gives 5 and is judged. Once it is a scroll it stays one until the release.
    if (inputMode == PickInputMode::ScrollPickList || glm::dot(way, way) <= 4) return;
    // A scroll must go more than twice as far up or down as sideways: (3, 7) scrolls, since 3.5 is
    // more than 3, while (4, 7) takes the part.
    if (std::abs(way.y) * 0.5f > std::abs(way.x)) {
        inputMode = PickInputMode::ScrollPickList;
        return;
    }
    inputMode = PickInputMode::DragPart;
    builder->TakeNewPart(part, hold.position);
}

// Places

bool PartPickMenu::InsideDestroyAreas(Vector2 position) const {
    // Everything left of the strip's right edge counts, the margins too, at whatever height. Only
    // the positions are tested, not whether the areas are shown.
    return position.x < destroyArea_Pick->WorldRect().right() || destroyArea_TopRight->Contains(position);
}

void PartPickMenu::ShowDestroyAreas(bool on) {
    destroyArea_Pick->object().SetActive(on);
    destroyArea_TopRight->object().SetActive(on);
}

void PartPickMenu::OnFrame() {
    // The panel takes its width from its parent, so after a change this holds again and the rest
    // is skipped in most frames.
    if (panel->width() == Width()) return;
    isShownUpright = Screen::IsPortrait();
    StandAtLeftEdge(*panel->parent(), Width());
    StandAtLeftEdge(*destroyArea_Pick, Width());
    for (const Ref<Grid>& grid : grids) {
        // The grids are reshaped in place, which keeps the tiles and a running press. The values
        // must match those in AddGrid.
        grid->columns = isShownUpright ? 1 : 2;
        grid->cellSize.y = isShownUpright ? tileHeightUpright : tileHeight;
    }
    // There is no title yet when Build calls this, before the first LoadParts.
    if (headerTitle) FitHeader();
}
