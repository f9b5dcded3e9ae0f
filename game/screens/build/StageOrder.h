// In which order the parts of one assembly fire, as long as the player doesn't sort them:
//
//   Stages burn from the lowest up, boosters with the lowest.
//   A separator opens when the stage below it has burnt, or to free an engine above it. Any other lets go of a load:
//   it opens when the stage that carries the load burns.
//   Of several, the one that costs the pilot least opens first.
//   His own parachutes come last, those of a lander with its legs, those of boosters as they come off.
//   What can fly by itself is a load, too, if it hangs beside an upper stage: it fires nothing before it is free.
#pragma once

#include <unordered_map>
#include <utility>

class BuildNode;

class StageOrder {
public:
    explicit StageOrder(BuildNode& root);

    enum Kind { Parachute, Separator, Cover, Leg, SideSeparator, Other };  // of one stage, the last fires first
    static constexpr int onceFree = -1;
    struct Place {
        int stagesAfter = 0;  // that burn after it; or `onceFree`
        Kind kind = Other;
        std::pair<int, int> loss{};       // of a separator: the engines and parts that go with it
        const BuildNode* load = nullptr;  // what hangs on a side separator: for that one, and for parachutes there
    };
    const Place& PlaceOf(const BuildNode& node) const { return places.at(&node); }

private:
    std::pair<int, int> CountLosses(const BuildNode& node, const BuildNode* towardsPilot);

    std::unordered_map<const BuildNode*, Place> places;
};
