// Somebody who builds without a plan: parts of all kinds go on and off, are moved, turned, copied and staged.
// The same seed builds the same.
#pragma once

#include <random>

#include "game/ships/staging/StagingOps.h"
#include "tests/game/screens/build/TestBay.h"

// The first difference between two builds; empty when there is none.
inline std::string Difference(const BuildSave& a, const BuildSave& b) {
    if (a.parts.size() != b.parts.size())
        return std::to_string(a.parts.size()) + " parts, not " + std::to_string(b.parts.size());
    if (a.inactiveNodeTrees != b.inactiveNodeTrees) return "others wait aside";
    for (std::size_t i = 0; i < a.parts.size(); ++i) {
        const PartSave &one = a.parts[i], &other = b.parts[i];
        const std::string which = "part " + std::to_string(i) + ", " + other.n;
        if (one.n != other.n || one.f != other.f || one.d != other.d) return which + " is another one";
        if (glm::distance(one.p, other.p) > 2e-3f) return which + " lies elsewhere";
        // The turn between both is measured rather than the angles compared, as one attitude has
        // several spellings: {0, 0, 0} and {0, 0, 360} are the same.
        if (AngleBetween(FromEuler(Double3(one.r)), FromEuler(Double3(other.r))) > 0.05) return which + " is turned";
        const auto link = [](const auto& node) { return node ? TextForm<BuildNodeSave>::Write(*node) : ""; };
        if (link(a.nodes[i]) != link(b.nodes[i]))
            return which + " hangs on " + link(a.nodes[i]) + ", not " + link(b.nodes[i]);
    }
    // Spells the groups as text, such as " group 0 1 cluster 2 3", so that one comparison covers
    // kind, order and members and the text can go into the message.
    const auto groups = [](const BuildSave& save) {
        std::string text;
        for (const SymmetryOriginSave& origin : save.symmetryOrigins) {
            text += origin.engineCluster ? " cluster" : " group";
            for (const int index : origin.partIndices) text += " " + std::to_string(index);
        }
        return text;
    };
    if (groups(a) != groups(b)) return "groups" + groups(a) + ", not" + groups(b);
    // A bar opens each stage, so " | 3 4 | 0" has two, and an empty stage still shows. Groups
    // within a stage run together.
    const auto stages = [](const BuildSave& save) {
        std::string text;
        for (const auto& stage : save.stages->stages) {
            text += " |";
            for (const StageGroupSave& group : stage)
                for (const int index : group.partIndices) text += " " + std::to_string(index);
        }
        return text;
    };
    if (stages(a) != stages(b)) return "stages" + stages(a) + ", not" + stages(b);
    return "";
}

// Picks edits at random and keeps in states a picture of the build after each one that counts as
// an undo step, with the starting build in front. A test can then undo and compare backwards
// through states, so an edit that does nothing must return before Remember.
class RandomPlayer {
public:
    explicit RandomPlayer(int seed)
        : bay(seed % 2 ? TestBay::Begin::AsItWas : TestBay::Begin::Empty), random(unsigned(seed)) {
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, BuildSymmetry::SymmetryCounts[Pick(4)], false);
    }

    // One edit. Every undo step that it makes adds what the bay looked like after it.
    void Edit() {
        const auto& parts = bay.builder().build_Holder.parts();
        // Five of twelve choices place a part, so the build tends to grow. In an empty bay placing
        // is the one choice, since AnyPart needs a part to draw.
        const int choice = parts.empty() ? 0 : Pick(12);
        if (choice <= 4) return Place();
        if (choice <= 6) return PickUpAndDrop();
        if (choice == 7) return Delete();
        if (choice == 8) return Change([](BuildNode& node) { node.MoveBy({0, 0.3125, 0}, false); }, "Move part");
        if (choice == 9)
            return Change([](BuildNode& node) { node.RotateBy({1, 2, 3}, Double3::up, 15, false); }, "Rotate part");
        if (choice == 10) return ChangeSymmetry();
        SortStages();
    }

    TestBay bay;

private:
    std::mt19937 random;

public:
    // Members are made in the order of their declaration, so this first picture is taken once the
    // bay stands.
    std::vector<BuildSave> states = {BuildInBay::Create({})};

private:
    // Gives 0 to count - 1; count must be above zero. A plain remainder is used with std::mt19937,
    // whose numbers are the same everywhere, which the standard distributions do not promise.
    int Pick(int count) { return int(random() % unsigned(count)); }
    Part& AnyPart() {
        const auto& parts = bay.builder().build_Holder.parts();
        return *parts[std::size_t(Pick(int(parts.size())))];
    }
    void Remember() { states.push_back(BuildInBay::Create({})); }

    // On something that is there, or somewhere else
    Vector2 Goal(const std::string& name) {
        // One goal in ten, and any goal in an empty bay, is a loose point with x from 600 to 1099
        // and y from 300 to 699.
        if (bay.builder().build_Holder.parts().empty() || Pick(10) == 0)
            return {float(600 + Pick(500)), float(300 + Pick(400))};
        // Target and point are drawn at random, and occupied or unsuitable points are skipped;
        // after 20 tries the middle of the screen has to do.
        for (int tries = 0; tries < 20; ++tries) {
            Part& target = AnyPart();
            const Magnet& point = target.magnetData[std::size_t(Pick(int(target.magnetData.size())))];
            if (!PartsLoader::main->Find(name)->magnetData.front().Is(Regular))
                return bay.OnScreen(target.transform().PointToWorld(Double3(target.centerOfMass)));
            if (point.occupied) continue;
            if (point.Is(SurfaceAttachReceive))
                return bay.OnScreen(target.transform().PointToWorld(Double3(point.position)));
            if (point.Is(Regular)) return bay.PlaceFor(name, target, target.GetMagnetRef(&point));
        }
        return {900, 500};
    }
    // Keeps drops well inside the 1800 by 1000 screen; Place and PickUpAndDrop give up before
    // touching the bay otherwise.
    bool IsFree(Vector2 goal) const { return goal.x > 450 && goal.x < 1450 && goal.y > 50 && goal.y < 950; }

    void Place() {
        static const char* const names[] = {"Short_Tank",     "Main_Engine", "Vacuum_Engine", "Separator",
                                            "Side_Separator", "Booster",     "Fin",           "Parachute",
                                            "Thruster_Block", "Plate",       "Medium_Tank"};
        const std::string name = names[Pick(std::size(names))];
        const Vector2 goal = Goal(name);
        if (!IsFree(goal)) return;
        if (Pick(2) == 0) bay.symmetry().SetConfiguration(SymmetryMode::Radial, 1, false);
        bay.Pull(name, goal);
        Remember();
    }

    void PickUpAndDrop() {
        const Part& part = AnyPart();
        const Vector2 goal = Goal(part.object().name);
        if (!IsFree(goal)) return;
        bay.PickUp(part, goal);
        // The press may not have brought anything along; without a drop there is no step, so
        // nothing is remembered.
        if (!bay.builder().IsHoldingPart(false)) return;
        bay.builder().DropHeld(goal);
        Remember();
    }

    void Delete() {
        bay.builder().SetPartSelected(AnyPart());
        if (Pick(2) == 0) bay.builder().SetPartSelected(AnyPart());
        bay.builder().DestroyAllSelected();
        Remember();
    }

    void Change(const std::function<void(BuildNode&)>& change, const char* name) {
        // The step is opened first, so that the change is recorded in it.
        UndoManager::CreateNewStep(name);
        change(*bay.builder().build_Holder.TryGetNode(AnyPart()));
        Remember();
    }

    void ChangeSymmetry() {
        const int count = BuildSymmetry::SymmetryCounts[Pick(4)];
        bay.symmetry().SetConfiguration(Pick(4) == 0 ? SymmetryMode::Mirror : SymmetryMode::Radial, count, false);
        BuildNode& node = *bay.builder().build_Holder.TryGetNode(AnyPart());
        const auto connection = BuildSymmetry::TryGetAttachData(node);
        // Setting the symmetry alone is not remembered as a step; putting a connected part on
        // again under the new setting is.
        if (!connection || Pick(2) == 0) return;
        bay.builder().Reattach(*connection);
        Remember();
    }

    void SortStages() {
        StagingData& data = bay.builder().staging->target;
        const int count = int(data.stages.size());
        if (count < 2) return;
        const int from = Pick(count), to = Pick(count);
        const auto& groups = data.stages[std::size_t(from)]->groups;
        // An empty stage is removed. A group moves only between two different stages; with from
        // equal to to, the stage is put in its own place, and that is remembered as a step too.
        if (groups.empty()) StagingOps::RemoveStage(data, from);
        else if (from == to || Pick(2) == 0) StagingOps::ReorderStage(data, from, to, true);
        else StagingOps::ReorderPartGroup(data, from, to, Pick(int(groups.size())), 0, true);
        Remember();
    }
};
