// The column of keys beside the part list: menu, crew, cover and paint of what is selected. First form: it has none.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"

class Part;
class RectTransform;

enum class SideMenuState { Closed, Pattern, Color1, Color2, PartMenu, CrewMenu };

class PartSideMenu : public Component {
public:
    static inline Ref<PartSideMenu> main;
    PartSideMenu() { main = this; }
    static PartSideMenu& AddTo(RectTransform& bay);  // takes its place on the screen

    // The selection changed. Parts that left it get their own paint back.
    void UpdateSelectMenu(const std::vector<Part*>& /*left*/) {}
    void SetSubMenu(SideMenuState, int /*swatch*/, bool /*close*/) {}
    bool OnEmptyClick() { return true; }  // whether the click is free to clear the selection
    SideMenuState CurrentState() const { return SideMenuState::Closed; }
};
