// The list of parts at the left edge. Pulled sideways, a part comes out of it; pulled up or down, the list scrolls.
// Its header opens the categories.
#pragma once

#include <map>

#include "engine/scene/SceneObject.h"
#include "game/tools/ui/screens/PopupManager.h"

class Grid;
class ImageElement;
class PartBuilder;
class RectTransform;
class ScrollElement;
class TextElement;
class UIButton;
struct HoldData;
struct PickList;

class PartPickMenu : public Component, public IPopup {
public:
    static PartPickMenu& AddTo(RectTransform& bay, PartBuilder& builder);

    void LoadParts(const PickList& list);
    void OpenCategories();
    void Close() override;  // the categories
    bool IsOpen() const override;

    // Where a part that is let go is destroyed: over the list and beside it, and in the upper right corner.
    bool InsideDestroyAreas(Vector2 position) const;
    void ShowDestroyAreas(bool on);

    RectTransform* window() const { return panel.get(); }
    static float Width();  // canvas units
    void OnFrame() override;

private:
    void Build(RectTransform& bay);
    void BuildCategories();
    void FitHeader();
    Grid& AddGrid();
    void AddPart(Grid& grid, const std::string& name, bool showsArrows);
    void Hold(const std::string& part, const HoldData& hold);

    enum class PickInputMode { Undetermined, ScrollPickList, DragPart } inputMode = PickInputMode::Undetermined;
    Vector2 downPosition{0};
    Ref<UIButton> pressed;  // the first, if fingers are on several

    Ref<PartBuilder> builder;
    Ref<RectTransform> panel, header, list, categories, destroyArea_Pick, destroyArea_TopRight;
    Ref<ImageElement> headerIcon;
    Ref<TextElement> headerTitle;
    Ref<ScrollElement> scroller;
    std::vector<Ref<Grid>> grids;
    std::map<std::string, Ref<UIButton>> categoryButtons;
    std::string currentPickList;
    std::map<std::string, float> scrollPositions;  // where each list was left
    bool isShownUpright = false;
};
