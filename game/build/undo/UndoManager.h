// What the player did in the building bay, so that it can be taken back. First form: changes happen, none is kept.
#pragma once

#include <functional>
#include <vector>

class BuildNode;
class Component;
class CoverModule;
struct Double3;

class UndoManager {
public:
    using Modules = std::vector<Component*>;

    // A change of part settings, at once. Outside the building bay it only happens.
    static void RecordPartChange(const Modules&, const std::function<void()>& change) { change(); }
    // One that goes on for a while, like a pull at a slider
    static void RecordPartChange_Start(const Modules&) {}
    static void RecordPartChange_AfterStep(const Modules&) {}
    // A cover that is put on or taken off; its copies follow in the same step.
    static void RecordToggleCover(CoverModule&, int /*oldMode*/, int /*newMode*/, bool /*newStep*/) {}

    static void RecordMove(BuildNode&, const Double3&) {}
    static void RecordRotate(BuildNode&, const Double3&, const Double3&, double) {}
};
