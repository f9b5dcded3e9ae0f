/*
 * Draws a checkbox for one part and a second for its symmetrical partners. Both end in SetOn,
 * which only sets the animation's target.
 */
#include "game/ships/parts/mechanisms/ToggleModule.h"

#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartConnections.h"
#include "game/ships/parts/menu/MenuRows.h"

COMPONENT(ToggleModule)

void ToggleModule::SetOn(bool on) {
    // The target becomes 0 or 1, so IsOn changes at once, before the movement is finished.
    if (animateModule) animateModule->targetTime = on;
}

void ToggleModule::Draw(PartMenu& menu) {
    const auto isOn = [this] { return IsOn(); };
    const std::string name = toggleName.Field();
    menu.DrawCheckbox({this}, {name, isOn, [this](bool on) { SetOn(on); }});

    std::vector<Ref<ToggleModule>> all;
    for (const Part* partner : PartConnections::GetSymmetricalParts(*part))
        if (ToggleModule* toggle = partner->GetModule<ToggleModule>()) all.push_back(toggle);
    // The second box sets all toggles to one state instead of flipping each, so mixed ones come
    // into line.
    if (all.size() < 2) return;
    menu.DrawCheckbox({this}, {name + " (" + std::to_string(all.size()) + "x)", isOn, [all](bool on) {
                                   for (const auto& toggle : all)
                                       if (toggle) toggle->SetOn(on);
                               }});
}
