#include "game/ships/aero/DragModule.h"

#include "engine/log/Log.h"
#include "game/ships/parts/Part.h"

// Asked of the objects themselves: a fairing changes its module when it opens.
DragModule* DragModule::Of(const Part& part) {
    std::vector<DragModule*> modules = part.object().GetAllBelow<DragModule>(true);
    std::erase_if(modules, [](const DragModule* module) { return module->IsMarked(); });
    if (modules.size() == 1) return modules.front();
    Log::Error("Part " + part.object().name + " has " + std::to_string(modules.size()) +
               " drag modules. It should have a single one.");
    return nullptr;
}
