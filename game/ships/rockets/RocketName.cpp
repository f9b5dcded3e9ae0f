// What a rocket is called. Docked ships fly under one name, and each has its own again when they part.
#include <algorithm>

#include "game/ships/parts/ShipName.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/localisation/Loc.h"

std::string Rocket::DisplayName() const { return IsDebri() ? Loc::Rocket_Debri() : Loc::Rocket(); }

bool Rocket::Bears(const std::string& name) const {
    const std::string custom = name == DisplayName() ? "" : name;
    return customName == custom ||
           std::ranges::any_of(GetModules<ShipName>(), [&](const ShipName* ship) { return ship->kept == custom; });
}

void Rocket::SetCustomName(const std::string& name) {
    const bool isBlank = name.find_first_not_of(" \t") == std::string::npos;
    const std::string before = std::exchange(customName, isBlank ? "" : name);
    for (ShipName* ship : GetModules<ShipName>())
        if (ship->kept == before) ship->kept = customName;
}

void Rocket::ClaimName(const std::string& wanted) {
    if (IsDebri()) return;
    const std::string plain = wanted.empty() ? DisplayName() : wanted;
    const auto isBorne = [&](const std::string& name) {
        return std::ranges::any_of(WorldSimulation::main->rockets(), [&](const Rocket* one) {
            return one != this && !one->IsDebri() && one->Bears(name);
        });
    };
    // What comes off "Swift 2" is the next Swift. But where there is no "Comet", "Comet 11" is a name by itself.
    const std::size_t digits = plain.find_last_not_of("0123456789") + 1;
    const std::string first = digits > 1 && plain[digits - 1] == ' ' ? plain.substr(0, digits - 1) : "";
    const std::string& series = !first.empty() && isBorne(first) ? first : plain;
    std::string name = plain;
    for (int number = 2; isBorne(name); ++number) name = series + " " + std::to_string(number);
    SetCustomName(name == DisplayName() ? "" : name);
}

// Ports keep it only where there is no command part: torn off, they are debris.
void Rocket::KeepName() {
    for (ShipName* ship : GetModules<ShipName>())
        if (!ship->kept && (IsDebri() || ship->object().Get<HasControlSwitch>())) ship->kept = customName;
}

void Rocket::TakeOwnName() {
    std::vector<ShipName*> ships = GetModules<ShipName>();
    std::erase_if(ships, [](const ShipName* ship) { return !ship->kept; });
    if (ships.empty()) {
        if (IsDebri()) customName.clear();  // its name stays with the ship
        return;
    }
    const auto bears = [](const std::string& name) {
        return [&name](const ShipName* ship) { return ship->kept == name; };
    };
    if (std::ranges::none_of(ships, bears(customName))) customName = *ships.front()->kept;
    if (!std::ranges::all_of(ships, bears(customName))) return;
    for (ShipName* ship : ships) ship->kept.reset();
}
