/*
 * Hangs the fairing menu into the bay as a child object.
 */
#include "game/build/menus/FairingEditMenu.h"

#include "engine/canvas/RectTransform.h"

COMPONENT(FairingEditMenu)

FairingEditMenu& FairingEditMenu::AddTo(RectTransform& bay) {
    return bay.object().AddChild("Fairing Menu").Add<FairingEditMenu>();
}
