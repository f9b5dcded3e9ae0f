/*
 * Works out what would go wrong with each part in flight or for its crew, and keeps a pool of
 * signs that say so. UpdateWarnings collects the texts of the nodes through GetWarnings, merges
 * equal texts of siblings into one sign and ties each sign to a part. UpdateUI then moves the
 * signs to where their parts appear on the screen, and has to run again whenever the camera or a
 * part moves. Clear puts the signs to sleep without destroying them, so that the next update can
 * use them again.
 */
#include "game/screens/build/menus/BuildWarnings.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/build/symmetry/SymmetryOrigin.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/AirlockModule.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/crew/TraversableModule.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"

COMPONENT(BuildWarnings)

namespace {
// In flight, all that is joined to the engine feeds it. A tank on its nozzle is no help.
bool LacksFuel(const BuildNode& node, const EngineModule& engine) {
    // One tank of the engine's own resource type is enough. An engine without a consumer matches
    // no tank and so counts as lacking fuel.
    const auto feeds = [&](const BuildNode& neighbour) {
        return std::ranges::any_of(neighbour.part->GetModules<ResourceModule>(), [&](const ResourceModule* tank) {
            return engine.consumer && tank->resourceType == engine.consumer->resourceType;
        });
    };
    const Magnet* nozzle = node.part->GetMagnetByRef(engine.nozzleMagnetRef);
    // Only direct neighbours are asked: the parent, and the children that do not hang on the
    // nozzle magnet.
    return !(node.parent && feeds(*node.parent)) && std::ranges::none_of(node.children, [&](const auto& child) {
        return child->parentMagnet != nozzle && feeds(*child);
    });
}

// What parts in time may stand there, also below a whole cluster.
bool IsObstructed(const BuildNode& node, const std::string& nozzle) {
    const Magnet* point = node.part->GetMagnetByRef(nozzle);
    const BuildNode* below = point ? node.TryGetChildOnMagnet(*point) : nullptr;
    // In a cluster the part below may hang on a magnet of the parent instead of on this nozzle. A
    // node with a clusterMagnet must therefore have a parent, as it is dereferenced unchecked.
    if (!below && node.clusterMagnet) below = node.parent->TryGetChildOnMagnet(*node.clusterMagnet);
    // An empty nozzle is free, and so is one with a separator below it.
    return below && !PartKinds::IsSeparator(*below->part);
}

// A free docking port is a way out, too.
bool HasNoWayOut(const CrewModule& crew) {
    // The crew's own hatch is enough. Only without one are the connected rooms searched for an
    // unoccupied docking port, and with no TraversableModule there are no rooms to search.
    if (crew.HasAccessibleHatch()) return false;
    TraversableModule* inside = crew.object().Get<TraversableModule>();
    return !inside || std::ranges::none_of(inside->GetInteriorallyConnectedModulesInNetwork(), [](const auto* room) {
        const DockingPort* port = room->part->template GetModule<DockingPort>();
        return port && !port->isOccupied();
    });
}
}

// The checks are independent, so one part can collect several warnings. They come in a fixed
// order, which lets UpdateWarnings compare the joined texts of two parts directly.
std::vector<std::string> BuildWarnings::GetWarnings(const BuildNode& node) {
    std::vector<std::string> warnings;
    if (const auto* engine = node.part->GetModule<EngineModule>()) {
        if (LacksFuel(node, *engine)) warnings.push_back(Loc::No_Fuel_Source().ToString() + "!");
        if (IsObstructed(node, engine->nozzleMagnetRef)) warnings.push_back(Loc::Engine_Obstructed().ToString() + "!");
    }
    if (const auto* booster = node.part->GetModule<BoosterModule>())
        if (IsObstructed(node, booster->nozzleMagnetRef))
            warnings.push_back(Loc::Booster_Obstructed().ToString() + "!");
    if (const auto* airlock = node.part->GetModule<AirlockModule>())
        if (airlock->GetAccessibleCrewModules().empty())
            warnings.push_back(Loc::Airlock_Inaccessible().ToString() + "!");
    if (const auto* crew = node.part->GetModule<CrewModule>())
        if (HasNoWayOut(*crew)) warnings.push_back(Loc::No_Crew_Airlock().ToString() + "!");
    return warnings;
}

BuildWarnings& BuildWarnings::AddTo(RectTransform& bay) {
    RectTransform& area = Make::Area(bay);
    area.object().name = "Warnings";
    return area.object().Add<BuildWarnings>();
}

BuildWarnings::Label BuildWarnings::AddLabel() {
    RectTransform& pill =
        Make::Image(*object().Get<RectTransform>(), Sprite::Box(Look::buttonRadius), Look::glass).rect();
    pill.object().Get<ImageElement>()->showsBlur = true;
    // With the pivot in the middle, the position set in UpdateUI is the centre of the sign.
    pill.SetPivot({0.5f, 0.5f});
    pill.object().Add<FitToContent>();
    Row& row = Make::InRow(pill, Look::panelGap);
    row.padding = {20, 8, 20, 8};
    row.childAlignment = {0, 0.5f};
    RectTransform& icon = Make::Area(pill, {34, 34});
    Make::Icon(icon, "warning", 34).colour = Look::coral;
    icon.object().Get<LayoutItem>()->width = 34;
    TextElement& text = Make::Text(pill, "", Look::second, Look::coral);
    text.wrap = false;
    return {pill, text, nullptr};
}

void BuildWarnings::UpdateWarnings(const std::vector<BuildNode*>& nodes) {
    Clear();
    // Neighbours with the same trouble share a sign: else one would hide the next, and the parts, too.
    struct Sign {
        const BuildNode* first;
        std::string lines;
        int count;
    };
    std::vector<Sign> signs;
    for (const BuildNode* node : nodes) {
        std::string lines;
        for (const std::string& warning : GetWarnings(*node)) lines += (lines.empty() ? "" : "\n") + warning;
        if (lines.empty()) continue;
        // Only nodes with the same parent and exactly the same joined text share a sign. Nodes
        // without a parent are not merged, which the test below sees to.
        const auto shared = std::ranges::find_if(
            signs, [&](const Sign& sign) { return sign.first->parent == node->parent && sign.lines == lines; });
        if (shared != signs.end() && node->parent) ++shared->count;
        else signs.push_back({node, lines, 1});
    }
    while (labels.size() < signs.size()) labels.push_back(AddLabel());
    // The pool only grows. Labels beyond the number of signs keep the empty part that Clear gave
    // them.
    for (std::size_t i = 0; i < signs.size(); ++i) {
        labels[i].part = signs[i].first->part;
        // Three siblings with the same trouble give one sign on the first of them, and its text
        // starts with "3x ". The count stands before the first line only.
        labels[i].text->text = (signs[i].count > 1 ? std::to_string(signs[i].count) + "x " : "") + signs[i].lines;
    }
    UpdateUI();
}

void BuildWarnings::UpdateUI() {
    const Camera& lens = *BuildManager::main->camera().cam;
    for (const Label& label : labels) {
        const Part* part = label.part.get();
        // A label without a part gets a zero place, so the depth test that hides parts behind the
        // camera hides it as well.
        const Double3 place =
            part ? lens.WorldToScreen(part->transform().PointToWorld(Double3(part->centerOfMass))) : Double3();
        label.pill->object().SetActive(place.z > 0);
        if (place.z > 0) label.pill->transform().SetPosition({place.x, place.y, 0});
    }
}

void BuildWarnings::Clear() {
    for (Label& label : labels) {
        label.part = nullptr;
        label.pill->object().SetActive(false);
    }
}
