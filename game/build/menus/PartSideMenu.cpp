/*
 * Adds the side menu to the bay as a child object.
 */
#include "game/build/menus/PartSideMenu.h"

#include "engine/canvas/RectTransform.h"

COMPONENT(PartSideMenu)

PartSideMenu& PartSideMenu::AddTo(RectTransform& bay) {
    return bay.object().AddChild("Part Side Menu").Add<PartSideMenu>();
}
