/*
 * Gives each part of an assembly its place in the firing order. The constructor picks the pilot's
 * part, then walks the tree once from the root, cutting it into sections at the separators in line
 * and noting what hangs on side separators. Places can be worked out only after that walk, since
 * an engine found late changes the counts of sections seen early. Last, the tree is walked from
 * the pilot outwards, to add to each separator's place what opening it costs.
 */
#include "game/screens/build/StageOrder.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <vector>

#include "game/screens/build/PartKinds.h"
#include "game/screens/build/tree/BuildNode.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/rockets/ControlModule.h"

namespace {
// The command part that the player has chosen, else a cabin: empty seats are filled at the launch. Else a probe.
const BuildNode& PilotOf(BuildNode& root) {
    // Only a higher rank replaces the choice, so the first of equals wins, and without any command
    // part it stays the root.
    const BuildNode* pilot = &root;
    int best = 0;
    root.ForEach([&](const BuildNode& node) {
        const auto* control = node.part->GetModule<ControlModule>();
        if (!control) return;
        const auto* cabin = node.part->GetModule<CrewModule>();
        const int rank = control->controlFromHere ? 4 : !cabin ? 1 : cabin->HasCrew() ? 3 : 2;
        if (rank > best) pilot = &node, best = rank;
    });
    return *pilot;
}

bool OpensAt(const Part& part, const Magnet* point) {
    const auto* joint = part.GetModule<DetachModule>();
    return joint && !joint->isDockingPort && point && part.GetMagnetRef(point) == joint->magnetRef;
}

// What holds together when all separators in line are open
struct Section {
    bool burns = false, hasLegs = false;
    std::vector<int> above{};
    std::optional<int> stagesAfter{};
};

// What hangs on a side separator
struct SideLoad {
    const BuildNode* first;
    SideLoad* carrier;
    int section;  // beside which it hangs
    bool burns = false, canFly = false;
};

struct Assembly {
    const BuildNode& pilot;
    struct Where {
        int section;
        SideLoad* sideLoad;
        bool operator==(const Where&) const = default;
    };
    std::unordered_map<const BuildNode*, Where> places{};
    // A deque, because `places`, `carried` and `carrier` keep pointers to its elements, and
    // growing at the end doesn't move them.
    std::deque<SideLoad> sideLoads{};
    std::unordered_map<const BuildNode*, const SideLoad*> carried{};  // by their side separators
    std::vector<Section> sections{1};
    struct Joint {
        int below, above;
        bool freesEngine;
    };
    std::unordered_map<const BuildNode*, Joint> joints{};  // by the separators that open them

    void Walk(const BuildNode& node, Where where) {
        places[&node] = where;
        // Good only until the children are walked: Across may add to `sections`, which can move
        // them all.
        Section& section = sections[std::size_t(where.section)];
        const bool burns = PartKinds::IsEngine(*node.part), canFly = node.part->GetModuleCount<ControlModule>() > 0;
        // A side load shares the section of its carrier, so its engines make that section burn as
        // well, but its legs don't count.
        section.burns |= burns;
        section.hasLegs |= !where.sideLoad && PartKinds::IsLeg(*node.part);
        for (SideLoad* load = where.sideLoad; load; load = load->carrier) load->burns |= burns, load->canFly |= canFly;
        for (const auto& child : node.children) Walk(*child, Across(node, *child, where));
    }

    Where Across(const BuildNode& node, const BuildNode& child, Where where) {
        const bool opensAbove = OpensAt(*node.part, child.parentMagnet);
        if (opensAbove && PartKinds::IsSideSeparator(*node.part)) {
            carried[&node] = where.sideLoad = &sideLoads.emplace_back(SideLoad{&child, where.sideLoad, where.section});
            return where;
        }
        // Either end of a connection can be the separator that opens there: the parent was tested
        // above, the child is tested here.
        if (!opensAbove && !OpensAt(*child.part, child.myMagnet)) return where;
        sections.emplace_back();
        const int there = int(sections.size()) - 1;
        opensAbove ? AddJoint(node, child.parentMagnet, where.section, child, child.myMagnet, there)
                   : AddJoint(child, child.myMagnet, there, node, child.parentMagnet, where.section);
        return {there, where.sideLoad};
    }

    // What lies has its nose where the pilot's is.
    void AddJoint(const BuildNode& separator, const Magnet* point, int own, const BuildNode& other,
                  const Magnet* otherPoint, int beyond) {
        const Double3 way = DirectionOf(*separator.part, *point);
        const Double3 up = std::abs(way.y) > 0.5 ? Double3::up : pilot.part->transform().up();
        // A separator that opens upwards stays with the section below, one that opens downwards
        // with the section above.
        const bool isUp = Double3::Dot(way, up) > 0;
        const Joint joint{isUp ? own : beyond, isUp ? beyond : own,
                          isUp && PartKinds::IsNozzle(*other.part, otherPoint)};
        joints[&separator] = joint;
        sections[std::size_t(joint.below)].above.push_back(joint.above);
    }

    // The most that can burn one after the other on any way up
    int StagesAfter(int index) {
        Section& section = sections[std::size_t(index)];
        // Kept after the first call, so it mustn't be asked for before Walk is done. With three
        // burning sections in line the top one gets 0, the middle one 1 and the bottom one 2.
        if (!section.stagesAfter) {
            section.stagesAfter = 0;
            for (const int above : section.above)
                section.stagesAfter = std::max(*section.stagesAfter, StagesFrom(above));
        }
        return *section.stagesAfter;
    }
    int StagesFrom(int index) { return StagesAfter(index) + int(sections[std::size_t(index)].burns); }

    // The highest count of any burning section, which is the first to burn; 0 when nothing burns.
    int Lowest() {
        int lowest = 0;
        for (int i = 0; i < int(sections.size()); ++i)
            if (sections[std::size_t(i)].burns) lowest = std::max(lowest, StagesAfter(i));
        return lowest;
    }

    // What can fly by itself is a booster only beside the lowest stage. Further up it is a load, as a rover is
    // everywhere.
    bool IsCargo(const SideLoad& load) { return load.canFly && (!load.burns || StagesAfter(load.section) < Lowest()); }
    bool IsInCargo(const SideLoad* load) { return load && (IsCargo(*load) || IsInCargo(load->carrier)); }

    int StagesAfter(const BuildNode& node) {
        const Where& where = places.at(&node);
        // A side separator goes by the load it holds, any other part by the load it sits in.
        const auto own = carried.find(&node);
        const SideLoad* load = own == carried.end() ? where.sideLoad : own->second;
        while (load && load->carrier) load = load->carrier;
        // The outermost load decides, so what hangs on a booster goes with the lowest stage, too.
        if (load && load->burns && !IsCargo(*load)) return Lowest();
        const auto found = joints.find(&node);
        if (found == joints.end()) return StagesAfter(where.section);
        const auto& [below, above, freesEngine] = found->second;
        // With three burning sections in line, the separator above the bottom one gets
        // StagesFrom(middle) = 2. The bottom engines have 2 as well, and its kind puts it after
        // them. If nothing burns below and no engine is freed, it shares the count of the section
        // above and opens once that one's engines are lit.
        return sections[std::size_t(below)].burns || freesEngine ? StagesFrom(above) : StagesAfter(above);
    }

    StageOrder::Place PlaceOf(const BuildNode& node) {
        const Part& part = *node.part;
        // This asks about the load that the part sits in, not one that it holds. So the separator
        // that frees a cargo still gets a real count, while all inside waits.
        const int stages = IsInCargo(places.at(&node).sideLoad) ? StageOrder::onceFree : StagesAfter(node);
        if (PartKinds::IsSideSeparator(part)) return SideSeparatorPlace(node, stages);
        if (PartKinds::IsParachute(part)) return ParachutePlace(places.at(&node), stages);
        return {stages, PartKinds::IsCover(part)       ? StageOrder::Cover
                        : PartKinds::IsSeparator(part) ? StageOrder::Separator
                        : PartKinds::IsLeg(part)       ? StageOrder::Leg
                                                       : StageOrder::Other};
    }

    StageOrder::Place SideSeparatorPlace(const BuildNode& separator, int stages) {
        const auto found = carried.find(&separator);
        if (found == carried.end()) return {stages, StageOrder::SideSeparator};
        const SideLoad& load = *found->second;
        return {stages, IsCargo(load) ? StageOrder::Separator : StageOrder::SideSeparator, {}, load.first};
    }

    StageOrder::Place ParachutePlace(const Where& where, int stages) {
        // The pilot may sit in a load himself.
        if (where == places.at(&pilot)) return {std::min(stages, 0), StageOrder::Parachute};
        if (where.sideLoad && !where.sideLoad->canFly)
            return {stages, StageOrder::SideSeparator, {}, where.sideLoad->first};
        // Legs on the lowest stage don't make a lander: its parachutes keep their own kind and
        // fire last of their stage.
        const bool isLander = sections[std::size_t(where.section)].hasLegs && stages < Lowest();
        return {stages, isLander ? StageOrder::Leg : StageOrder::Parachute};
    }
};
}

StageOrder::StageOrder(BuildNode& root) {
    Assembly assembly{PilotOf(root)};
    assembly.Walk(root, {0, nullptr});
    for (const auto& [node, where] : assembly.places) places[node] = assembly.PlaceOf(*node);
    CountLosses(assembly.pilot, nullptr);
}

// Counts this part and all that lies beyond it as seen from the pilot, through the parent as well
// as the children, as the pilot needn't be the root. With pilot, separator, tank and engine in a
// row, the separator's loss is {1, 3}. Needs `places` to be filled.
std::pair<int, int> StageOrder::CountLosses(const BuildNode& node, const BuildNode* towardsPilot) {
    std::pair<int, int> lost{PartKinds::IsEngine(*node.part), 1};
    const auto add = [&](const BuildNode* next) {
        if (!next || next == towardsPilot) return;
        const auto [engines, parts] = CountLosses(*next, &node);
        lost.first += engines, lost.second += parts;
    };
    add(node.parent);
    for (const auto& child : node.children) add(child.get());
    if (PartKinds::IsSeparator(*node.part)) places.at(&node).loss = lost;
    return lost;
}
