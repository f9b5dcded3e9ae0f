// Somebody walks to another cabin of the ship: the player says who, then taps the cabin.
#pragma once

#include <string>

class CrewModule;
class Part;

class CrewMoveMenu {
public:
    static void Open(CrewModule& from);

private:
    static void ChooseTarget(CrewModule& from, const std::string& name);
    static void MoveTo(CrewModule& from, const std::string& name, Part* picked);
};
