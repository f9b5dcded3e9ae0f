// The list of worlds, in the order that the player gave them. He enters, renames and deletes them here.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"

class ListSheet;
class MenuScreen;
class OrderedFolder;
class RectTransform;
class ReorderElement;
class ReorderingGroup;

class WorldsMenu : public Component {
public:
    static inline Ref<WorldsMenu> main;  // of the scene
    static WorldsMenu& AddTo(RectTransform& canvas);

    void Open();
    // By name: a row is gone as soon as another screen has covered the list.
    static void EnterWorld(const std::string& name);
    static void RenameWorld(const std::string& name);  // asks for the new one
    static void DeleteWorld(const std::string& name);  // asks first
    static void OnWorldCreated(const std::string& name);

private:
    void RebuildList();
    void AddWorld(const std::string& name);
    void TryInRow(const std::function<void()>& add);
    void OnReorder(ReorderElement& moved);
    static OrderedFolder LoadOrder();

    Ref<MenuScreen> menuScreen;
    Ref<ListSheet> sheet;
    Ref<ReorderingGroup> reorderingGroup;
};
