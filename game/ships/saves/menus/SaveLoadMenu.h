// The list of quicksaves or blueprints, and the question for the name of a new one.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/ComponentType.h"
#include "game/ships/saves/menus/Thumbnails.h"

class ISaveListSource;
class ListSheet;
class MenuScreen;
class RectTransform;
class ReorderElement;
class ReorderingGroup;
class SelectionGroup;
class UIButton;

class SaveLoadMenu : public Component {
public:
    static inline Ref<SaveLoadMenu> main;  // of the scene
    static SaveLoadMenu& AddTo(RectTransform& canvas, std::unique_ptr<ISaveListSource> source);

    // A blank name becomes the default one if that is to be used.
    void OpenSaveMenu(const std::string& defaultName = "", bool useDefaultWhenBlank = false);
    void OpenLoadMenu();
    void OpenToLoadNewest();  // it is chosen, and Return loads it

    void RemoveCachedSprite(const std::string& name) { thumbnails.Forget(name); }  // its picture has changed

    void OnFrame() override;

private:
    void AddButtons();
    void RefreshList();
    void AddElement(const std::string& name);
    std::string Selected() const;  // empty: none
    void Rename();
    void Delete();
    void Load();
    void OnReorder(ReorderElement& moved);

    std::unique_ptr<ISaveListSource> source;
    Thumbnails thumbnails;
    double lastDeleteTime = 0;  // real time; 0: never

    Ref<MenuScreen> menu;
    Ref<ListSheet> sheet;
    Ref<ReorderingGroup> reorderingGroup;
    Ref<SelectionGroup> radioGroup;
    Ref<UIButton> deleteButton, renameButton, loadButton;
};
