// What a world owns, as its save tells it: every ship with its parts and its fuel, everybody who lives, and where they
// all are. Two books of one world tell what has changed in between.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/math/Double3.h"
#include "game/space/orbits/Location.h"

struct GameSave;

class Books {
public:
    explicit Books(const GameSave& save);

    // A line for all that is no longer as it was, though nobody in `touched` explains it. Who flies is where his way of
    // then leads. Whatever was touched, nobody may die and no part may be lost.
    std::vector<std::string> ChangesSince(const Books& before, const std::set<std::string>& touched) const;

private:
    struct Account {
        Location place;
        Double3 rotation;
        std::map<std::string, std::string> lines;  // "/parts/3/d/resource_percent": "0.5"
    };
    template <class Save> void Open(const std::string& name, const Save& save);
    static std::string ChangeOfPlace(const Account& before, const Account& now);

    double time;
    std::map<std::string, Account> accounts;    // ships and people outside, by name
    std::map<std::string, std::string> people;  // everybody: at home, aboard, outside or dead
    std::map<std::string, int> parts;           // of the whole world, by kind
};
