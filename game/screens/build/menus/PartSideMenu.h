// The column of keys beside the part list: settings, cover and paint of what is selected, with all its copies. A colour
// that the player mixed is shown on the parts as soon as he points at it, and kept when he leaves the colours.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/tools/paint/ColorExtended.h"
#include "game/tools/ui/screens/PopupManager.h"

class ColorPicker;
class ColorSwatchButton;
class CrewModule;
class KeyGroup;
class ImageElement;
class Part;
class PartMenu;
class RectTransform;
class SkinModule;
class UIButton;

enum class SideMenuState { Closed, Pattern, Color1, Color2, PartMenu, CrewMenu };

class PartSideMenu : public Component, public IPopup {
public:
    static inline Ref<PartSideMenu> main;
    PartSideMenu() { main = this; }
    static PartSideMenu& AddTo(RectTransform& bay);  // takes its place on the screen

    // The selection changed. Parts that left it get their own paint back.
    void UpdateSelectMenu(const std::vector<Part*>& left);

    // The only place where sub-menus open and close. A swatch can be chosen at once, by its number; `isRebuild`: the
    // same colours open again, so nothing is decided yet.
    void SetSubMenu(SideMenuState state, int swatch, bool isRebuild);
    void ToggleSubMenu(SideMenuState wanted);
    void Close() override { SetSubMenu(SideMenuState::Closed, -1, false); }
    bool IsOpen() const override { return subMenuState != SideMenuState::Closed; }
    bool OnEmptyClick();  // whether the click is free to clear the selection
    SideMenuState CurrentState() const { return subMenuState; }
    float PaintingReach() const;  // from the left edge, while patterns or colours are open

private:
    using Slot = ColorExtended SkinModule::*;  // colour 1 or 2
    struct ColorKey {
        Slot slot;
        SideMenuState state;
        Ref<UIButton> button;
        Ref<ImageElement> preview;
    };

    // Building
    void AddKeys(RectTransform& bay);
    void AddPopups(RectTransform& bay);
    UIButton& AddKey(const std::string& name, SideMenuState state);

    // Selection
    static std::vector<Part*> SelectedWithCopies();
    static std::vector<Part*> WithCopies(const std::vector<Part*>& parts);
    static std::vector<Ref<SkinModule>> SkinsOf(const std::vector<Part*>& parts);
    bool CanOpen(SideMenuState state) const;
    void Change(const std::function<void(SkinModule&)>& change);  // of all selected skins, in one undo step
    void CycleCover();
    static CrewModule* SelectedCrew();  // none: the first selected part has no seats
    void OpenPartMenu();
    void OpenCrewMenu();
    void NoticeItsEnd(UIButton& key);

    // Patterns and colours
    void OpenPatterns();
    void OpenColors(ColorKey& key, int swatch);
    void AddSwatch(ColorKey& key, int index, bool isChosen);
    ColorExtended ColorAt(int index) const;  // standard ones first, then the player's own
    int StandardCount() const;
    void OnSwatchClicked(ColorKey& key, int index);
    void Preview(ColorKey& key, const ColorExtended& color);
    void Apply(ColorKey& key, const ColorExtended& color);
    void Restore(ColorKey& key);

    void CreateCustomColor(ColorKey& key);
    void EditCustomColor(ColorKey& key, int index);
    void DeleteCustomColor(ColorKey& key, int index);

    SideMenuState subMenuState = SideMenuState::Closed;
    std::vector<Ref<SkinModule>> selectedSkins;  // read anew with every change of menu or selection
    std::function<void(bool isRebuild)> onSubMenuClosed;
    int selectedIndex = -1;  // swatch

    Ref<KeyGroup> keys;
    Ref<PartMenu> partInfoMenu;
    Ref<UIButton> partMenuButton, crewMenuButton, coverToggleButton, patternButton, createButton, editButton,
        deleteButton;
    Ref<ImageElement> patternPreview;
    ColorKey colorKeys[2];
    Ref<RectTransform> texturesMenu, texturesHolder, colorMenu, builtInColorsHolder, customColorsHolder;
    Ref<ColorPicker> colorPickerMenu;
};
