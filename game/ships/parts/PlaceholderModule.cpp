#include "game/ships/parts/PlaceholderModule.h"

#include "game/ships/parts/Part.h"
#include "game/ships/parts/menu/PartMenu.h"

COMPONENT(PlaceholderModule)

void PlaceholderModule::OnStart() { part->displayName = "Placeholder part"; }

void PlaceholderModule::Draw(PartMenu& menu) {
    menu.DrawDescription("Placeholder part for the currently missing \"" + partName + "\" part");
}
