// The sub-menus in which the player paints: patterns, colours, and the colours that he mixes himself.
#include <algorithm>

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/PartSideMenu.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/paint/ColorPicker.h"
#include "game/tools/paint/ColorPreviewShader.h"
#include "game/tools/paint/ColorSwatchButton.h"
#include "game/tools/ui/Make.h"

namespace {
// Gone at once from the grid, and for good when the click that led here is over.
template <class T> void Clear(RectTransform& grid) {
    // T decides what goes. OpenColors asks for ColorSwatchButton, so the create key, which stands
    // in the same grid as the player's own colours, survives.
    for (T* swatch : grid.object().GetAllBelow<T>(true)) {
        swatch->object().SetActive(false);
        swatch->object().Destroy();
    }
}
}

void PartSideMenu::Change(const std::function<void(SkinModule&)>& change) {
    std::vector<Component*> modules;
    // Skins that are gone are left out here and again below, so the undo step and the change cover
    // the same ones.
    for (const Ref<SkinModule>& skin : selectedSkins)
        if (skin) modules.push_back(skin.get());
    // The edits run inside the callback so that they belong to the recorded step; an edit made
    // outside would escape undo. The change only sets values, and ApplySkin then makes them
    // visible.
    UndoManager::RecordPartChange(modules, [&] {
        for (const Ref<SkinModule>& skin : selectedSkins)
            if (skin) {
                change(*skin);
                skin->ApplySkin();
            }
    });
}

// Patterns

void PartSideMenu::OpenPatterns() {
    texturesMenu->object().SetActive(true);
    // The buttons are made anew with each opening, so the old ones must go or they would pile up.
    Clear<UIButton>(*texturesHolder);
    for (const PatternTexture& pattern : ColorPalettes::main->patternTextures) {
        UIButton& button = Make::Cell(*texturesHolder);
        button.object().name = pattern.name;
        ImageElement& picture = Make::Image(button.rect(), Sprite::Box(8), {});
        ColorPreviewShader::ApplyToGraphic(picture, pattern);
        picture.rect().Fill(10);
        // Both this reference and the pointer kept by the skins lead into the palette's list, so
        // its elements must stay where they are in memory.
        button.onClick.Add(this, [this, &pattern] {
            Change([&](SkinModule& skin) {
                // A mixed selection is fine: skins that take no pattern are left as they are.
                if (skin.usesPatternTexture) skin.patternTexture = &pattern;
            });
            Close();
            // Renews the picture on the key. The list is empty because no part has left the
            // selection.
            UpdateSelectMenu({});
        });
    }
}

// Colours

int PartSideMenu::StandardCount() const { return int(ColorPalettes::main->standardColors_Parts.size()); }

ColorExtended PartSideMenu::ColorAt(int index) const {
    const ColorPalettes& palettes = *ColorPalettes::main;
    // One numbering runs over both lists: with 10 standard colours, index 9 is the last of them
    // and index 12 is number 2 of the player's own, counted from 0. The range isn't checked, so
    // callers must stay below the total. The result is a copy and outlives changes to the palette.
    return index < StandardCount() ? palettes.standardColors_Parts[std::size_t(index)]
                                   : palettes.customColors_Parts.colors[std::size_t(index - StandardCount())];
}

void PartSideMenu::OpenColors(ColorKey& key, int swatch) {
    colorMenu->object().SetActive(true);
    // These buttons outlive each rebuild, and their old actions hold the key and index of the last
    // opening. Left in place, one click would run old and new actions together. Edit and delete
    // stay off until AddSwatch meets a chosen colour of the player's own.
    for (const Ref<UIButton>& button : {createButton, editButton, deleteButton}) button->onClick.Clear();
    for (const Ref<UIButton>& button : {editButton, deleteButton}) button->SetEnabled(false);
    for (const Ref<RectTransform>& grid : {builtInColorsHolder, customColorsHolder}) Clear<ColorSwatchButton>(*grid);

    // Reset before the loop, in which AddSwatch sets it again for the chosen swatch. With -1 as
    // the wanted number none matches, and nothing is chosen.
    selectedIndex = -1;
    const int count = StandardCount() + int(ColorPalettes::main->customColors_Parts.colors.size());
    for (int i = 0; i < count; ++i) AddSwatch(key, i, i == swatch);
    // Moves the create key behind the swatches that were just added.
    createButton->object().SetSiblingIndex(customColorsHolder->object().childCount() - 1);
    createButton->onClick.Add(this, [this, &key] { CreateCustomColor(key); });
    // Makes a previewed colour final when the player leaves. selectedIndex is read when the
    // callback runs, not now, so setting it to -1 in the meantime cancels this.
    onSubMenuClosed = [this, &key](bool isRebuild) {
        if (selectedIndex >= 0 && !isRebuild) Apply(key, ColorAt(selectedIndex));
    };
}

void PartSideMenu::AddSwatch(ColorKey& key, int index, bool isChosen) {
    const bool isCustom = index >= StandardCount();
    ColorSwatchButton& swatch = ColorSwatchButton::AddTo(isCustom ? *customColorsHolder : *builtInColorsHolder);
    swatch.SetColor(ColorAt(index));
    swatch.button->onClick.Add(this, [this, &key, index] { OnSwatchClicked(key, index); });
    if (!isChosen) return;
    selectedIndex = index;
    swatch.SetSelected(true);
    Preview(key, ColorAt(index));
    if (!isCustom) return;
    editButton->SetEnabled(true);
    deleteButton->SetEnabled(true);
    // The captured index holds until the palette changes; each change to it is followed by a
    // rebuild that makes new actions.
    editButton->onClick.Add(this, [this, &key, index] { EditCustomColor(key, index); });
    deleteButton->onClick.Add(this, [this, &key, index] { DeleteCustomColor(key, index); });
}

// A standard colour is taken at once. One of the player's own is shown first; a second click lets go of it.
void PartSideMenu::OnSwatchClicked(ColorKey& key, int index) {
    if (index < StandardCount()) {
        // Otherwise Close would run the callback and put the colour previewed before on top of
        // this one.
        selectedIndex = -1;
        Apply(key, ColorAt(index));
        return Close();
    }
    const bool wasChosen = selectedIndex == index;
    if (wasChosen) Restore(key);
    // The sub-menu is rebuilt to move the mark and the edit keys. It counts as a rebuild so that
    // the colour chosen before isn't applied on the way.
    SetSubMenu(key.state, wasChosen ? -1 : index, true);
}

void PartSideMenu::Preview(ColorKey& key, const ColorExtended& color) {
    for (const Ref<SkinModule>& skin : selectedSkins) {
        if (!skin) continue;
        const bool isFirst = key.slot == &SkinModule::color1;
        // Both colours are passed, so the one that isn't edited is given as the skin has it. The
        // stored colours stay untouched, which is why Restore can end a preview with ApplySkin
        // alone.
        skin->SetColorPreview(isFirst ? color : skin->color1, isFirst ? skin->color2 : color);
    }
    ColorPreviewShader::ApplyToGraphic(*key.preview, color);
}

void PartSideMenu::Apply(ColorKey& key, const ColorExtended& color) {
    const bool isWorn =
        std::ranges::all_of(selectedSkins, [&](const auto& skin) { return !skin || (*skin).*key.slot == color; });
    // If all skins already have the colour, only the preview has to end, and no empty undo step is
    // made. An empty selection takes this path too.
    if (isWorn) return Restore(key);
    Change([&](SkinModule& skin) { skin.*key.slot = color; });
    ColorPreviewShader::ApplyToGraphic(*key.preview, color);
}

void PartSideMenu::Restore(ColorKey& key) {
    for (const Ref<SkinModule>& skin : selectedSkins)
        if (skin) skin->ApplySkin();
    // The first skin again stands for the selection; if it is gone, the key keeps its picture.
    if (!selectedSkins.empty() && selectedSkins.front())
        ColorPreviewShader::ApplyToGraphic(*key.preview, (*selectedSkins.front()).*key.slot);
}

// Colours of the player's own

void PartSideMenu::CreateCustomColor(ColorKey& key) {
    colorMenu->object().SetActive(false);
    // The number the new colour gets at the end of the list: with 10 standard colours and 3 of the
    // player's own, 13. It has to be counted before Add, or it would be one too high.
    const int added = StandardCount() + int(ColorPalettes::main->customColors_Parts.colors.size());
    colorPickerMenu->Open(
        {0, 0, 1, 0.35f, 0}, Loc::Create(), [this, &key](const ColorExtended& color) { Preview(key, color); },
        [this, &key, added](bool confirmed, const ColorExtended& color) {
            if (confirmed) ColorPalettes::main->customColors_Parts.Add(color);
            else Restore(key);
            // A confirmed colour is chosen and previewed by the rebuild; the parts take it only
            // when the player leaves the colours.
            SetSubMenu(key.state, confirmed ? added : -1, true);
        });
}

// Every part of the build that wears the colour goes with it.
void PartSideMenu::EditCustomColor(ColorKey& key, int index) {
    // Says which of a skin's two colours follow the edit; both may. The Ref lets a skin that
    // vanishes while the picker is open be skipped.
    struct Wearer {
        Ref<SkinModule> skin;
        bool first, second;
        void Show(const ColorExtended& color) const {
            if (skin) skin->SetColorPreview(first ? color : skin->color1, second ? color : skin->color2);
        }
    };
    const ColorExtended old = ColorAt(index);
    std::vector<Wearer> wearers;
    const auto add = [&](SkinModule& skin, bool isSelected) {
        const bool editsFirst = key.slot == &SkinModule::color1;
        // A selected skin counts even if it doesn't wear the colour yet, because so far it is only
        // previewed on it. Take a selected skin with red and blue, and blue being edited through
        // the first key: both of its colours follow.
        const Wearer wearer{skin, skin.color1 == old || (isSelected && editsFirst),
                            skin.color2 == old || (isSelected && !editsFirst)};
        if (wearer.first || wearer.second) wearers.push_back(wearer);
    };
    for (const Ref<SkinModule>& skin : SkinsOf(BuildManager::main->builder->build_Holder.parts()))
        add(*skin, std::ranges::find(selectedSkins, skin) != selectedSkins.end());

    colorMenu->object().SetActive(false);
    colorPickerMenu->Open(
        old, Loc::Apply(),
        [&key, wearers](const ColorExtended& color) {
            for (const Wearer& wearer : wearers) wearer.Show(color);
            ColorPreviewShader::ApplyToGraphic(*key.preview, color);
        },
        [this, &key, index, old, wearers](bool confirmed, const ColorExtended& mixed) {
            const ColorExtended color = mixed.Rounded();  // as it is kept, so that the parts still match it
            std::vector<Component*> skins;
            // Done on cancel as well, where it brings back the old paint. On confirmation it ends
            // the preview before the change is recorded.
            for (const Wearer& wearer : wearers)
                if (wearer.skin) wearer.skin->ApplySkin(), skins.push_back(wearer.skin.get());
            if (confirmed)
                UndoManager::RecordPartChange(skins, [&] {
                    // The change to the palette is recorded inside the change to the parts, so
                    // that undo takes back both and the parts still match a colour in the list.
                    const EditColor edit{old, color};
                    edit.Apply(false);
                    UndoManager::RecordAction(edit);
                    for (const Wearer& wearer : wearers) {
                        if (!wearer.skin) continue;
                        if (wearer.first) wearer.skin->color1 = color;
                        if (wearer.second) wearer.skin->color2 = color;
                        wearer.skin->ApplySkin();
                    }
                });
            SetSubMenu(key.state, index, true);
        });
}

void PartSideMenu::DeleteCustomColor(ColorKey& key, int index) {
    // Only the palette loses the colour; parts that wear it keep it.
    ColorPalettes::main->customColors_Parts.Remove(ColorAt(index));
    Restore(key);
    // Goes on to the player's colour before it, if there is one: with 10 standard colours,
    // deleting 12 chooses 11, but deleting 10 would give 9, a standard one, so nothing is chosen.
    // It has to count as a rebuild, since selectedIndex still names the removed colour and may lie
    // past the end.
    SetSubMenu(key.state, index - 1 >= StandardCount() ? index - 1 : -1, true);
}
