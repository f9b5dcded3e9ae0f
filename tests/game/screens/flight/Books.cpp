/*
 * Takes stock of a saved game and tells what differs between two of them. The constructor notes
 * where people are, counts parts by kind and opens an account for each ship and each astronaut
 * outside, with place, rotation and the remaining fields as lines of text. ChangesSince then goes
 * through the earlier books and gives a sentence per difference, leaving out what the caller names
 * as touched, though not deaths or lost parts.
 */
#include "tests/game/screens/flight/Books.h"

#include <algorithm>
#include <sstream>

#include <nlohmann/json.hpp>

#include "engine/math/NumberText.h"
#include "engine/math/Rotation.h"
#include "game/ships/saves/GameSave.h"
#include "game/space/world/ObjectPhysics.h"

namespace {
constexpr double roomToSway = 0.3;   // metres
constexpr double roomOnAnOrbit = 5;  // metres: at the edge of its reach, the Moon flies 4 in a physics step
constexpr double roomToLean = 3;     // degrees
// Applies to numbers in the lines, so 1.0004 and 1 are the same.
constexpr double rounding = 0.0005;

// Places have lines of their own; the rest goes its way without anybody's help: things cool down, springs sway, and
// whoever is flown for the first time notes from which part.
bool IsKept(const std::string& line) {
    // Lines are JSON pointers. These are matched at the start, as fields of the save itself, and
    // the second group at the end, so "/parts/3/t" is left out whatever the index.
    for (const char* one : {"/location", "/rotation", "/angularVelocity", "/stationaryData", "/trackerState", "/branch",
                            "/temperature", "/state"})
        if (line.starts_with(one)) return false;
    for (const char* one : {"/t", "/piston_position", "/controlFromHere"})
        if (line.ends_with(one)) return false;
    return true;
}

std::map<std::string, std::string> LinesOf(const Json& save) {
    std::map<std::string, std::string> lines;
    const Json flat = save.flatten();
    // Strings are taken without their quotes, so that AreSame can read numbers in them.
    for (const auto& [line, value] : flat.items())
        if (IsKept(line)) lines[line] = value.is_string() ? value.get<std::string>() : value.dump();
    return lines;
}

// Numbers may differ by what rounding does to them.
bool AreSame(const std::string& a, const std::string& b) {
    std::istringstream left(a), right(b);
    // Compares piece by piece between commas: "1,2.0001" equals "1,2", while "1,2,3" does not, as
    // one side ends early. Pieces that are not both numbers must match exactly.
    for (std::string one, other;;) {
        const bool goesOn = bool(std::getline(left, one, ','));
        if (goesOn != bool(std::getline(right, other, ','))) return false;
        if (!goesOn) return true;
        double value, otherValue;
        if (ReadNumberText(one, value) && ReadNumberText(other, otherValue) ? std::abs(value - otherValue) > rounding
                                                                            : one != other)
            return false;
    }
}

std::string NameOf(const RocketSave& ship) {
    if (!ship.rocketName.empty()) return ship.rocketName;
    std::string name = "debris of";
    for (const PartSave& part : ship.parts) name += " " + part.n;
    return name;
}
}

template <class Save> void Books::Open(const std::string& name, const Save& save) {
    std::string free = name;
    // Names are keys and must be unique: two ships called Lander become "Lander" and "Lander 2",
    // in the order of the save.
    for (int number = 2; accounts.contains(free); ++number) free = name + " " + std::to_string(number);
    Json json;
    Save::Fields().Write(&save, json);
    accounts[free] = {save.location.ToLocation(time), Double3(save.rotation), LinesOf(json)};
}

Books::Books(const GameSave& save) : time(save.worldTime) {
    // Later lists overwrite earlier ones: the registry comes first, then those aboard and those
    // outside replace what it said.
    for (const AstronautRegisterEntry& one : save.astronautRegistry)
        people[one.astronautName] = one.alive ? "at home" : "dead";
    for (const CrewWorldSave_ReadOnly& one : save.crewWorld_ReadOnly) people[one.astronautName] = "aboard";
    for (const Astronaut_EVA_Save& one : save.astronauts_EVA) {
        people[one.astronautName] = "outside";
        Open(one.astronautName, one);
    }
    for (const RocketSave& ship : save.rocketSaves) {
        Open(NameOf(ship), ship);
        for (const PartSave& part : ship.parts) ++parts[part.n];
    }
}

std::string Books::ChangeOfPlace(const Account& before, const Account& now) {
    const auto away = [](double metres, const char* from) { return std::to_string(metres) + " m from where " + from; };
    const Location& stood = before.place;
    // What stood on the ground is measured relative to the surface, so the turning of the planet
    // does not count as a move.
    if (stood.surfaceRelative && stood.vel.IsShorterThan(ObjectPhysics::landedSpeed)) {
        if (now.place.planet != stood.planet) return "on another planet";
        const double moved = Double3::Distance(now.place.GetPos_TargetRelative(true), stood.pos);
        if (moved > roomToSway) return away(moved, "it stood");
        const double turned = glm::degrees(glm::angle(Inverse(FromEuler(before.rotation)) * FromEuler(now.rotation)));
        // The angle can come out as the long way round: 358 degrees count as 2.
        return std::min(turned, 360 - turned) > roomToLean ? "turned by " + std::to_string(turned) + " degrees" : "";
    }
    // Anything else is expected to have coasted: its earlier path is followed to the time of the
    // later save, and both places are compared in solar system coordinates, which works even if
    // the planet has changed.
    const Trajectory way = Trajectory::CreateTrajectory(before.place.ToTargetRelative(false));
    const Location ahead = way.GetLocation_AllConics(now.place.time);
    const double moved = Double3::Distance(now.place.GetSolarSystemPosition(), ahead.GetSolarSystemPosition());
    return moved > roomOnAnOrbit ? away(moved, "its way led") : "";
}

std::vector<std::string> Books::ChangesSince(const Books& before, const std::set<std::string>& touched) const {
    std::vector<std::string> changes;
    for (const auto& [name, where] : before.people) {
        const auto found = people.find(name);
        const std::string now = found == people.end() ? "unknown" : found->second;
        // A death is told even of those who were touched.
        if (now != where && (now == "dead" || !touched.contains(name)))
            changes.push_back(name + " was " + where + " and is " + now);
    }
    for (const auto& [kind, count] : before.parts) {
        const auto found = parts.find(kind);
        const int left = found == parts.end() ? 0 : found->second;
        // Losses are counted over the whole game, touched ships included; a gain is not reported.
        if (left < count) changes.push_back(std::to_string(count - left) + " " + kind + " are lost");
    }
    for (const auto& [name, account] : before.accounts) {
        if (touched.contains(name)) continue;
        const auto found = accounts.find(name);
        if (found == accounts.end()) {
            changes.push_back(name + " is gone");
            continue;
        }
        const Account& now = found->second;
        if (const std::string change = ChangeOfPlace(account, now); !change.empty())
            changes.push_back(name + " is " + change);
        // Goes by the earlier lines, so a line that is new in the later save is not reported.
        for (const auto& [line, value] : account.lines) {
            const auto same = now.lines.find(line);
            const std::string is = same == now.lines.end() ? "nothing" : same->second;
            if (!AreSame(value, is)) changes.push_back(name + ": " + line + " was " + value + " and is " + is);
        }
    }
    for (const auto& [name, account] : accounts)
        if (!before.accounts.contains(name) && !touched.contains(name)) changes.push_back(name + " is new");
    return changes;
}
