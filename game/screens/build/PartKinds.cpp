/*
 * Sorts parts into kinds, mostly by the modules they carry; side separators go by name and staged
 * parts by their listeners. The answers are worked out on each call and nothing is stored, so they
 * follow changes to the part.
 */
#include "game/screens/build/PartKinds.h"

#include <algorithm>

#include "game/screens/build/PickLists.h"
#include "game/screens/build/symmetry/SymmetryOrigin.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/LandingLegModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/parts/mechanisms/SplitModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"

bool PartKinds::IsParachute(const Part& part) { return part.GetModuleCount<ParachuteModule>() > 0; }

bool PartKinds::IsSeparator(const Part& part) {
    const auto* joint = part.GetModule<DetachModule>();
    // A docking port's joint doesn't count, but a cover on the same part still does.
    return (joint && !joint->isDockingPort) || IsCover(part);
}

bool PartKinds::IsCover(const Part& part) {
    return part.GetModuleCount<FairingModule>() > 0 || part.GetModuleCount<SplitModule>() > 0;
}

bool PartKinds::IsSideSeparator(const Part& part) {
    const auto& names = PickListCollection::Get().sideSeparators;
    return std::ranges::find(names, part.object().name) != names.end();
}

bool PartKinds::IsLeg(const Part& part) { return part.GetModuleCount<LandingLegModule>() > 0; }

bool PartKinds::IsEngine(const Part& part) {
    return part.GetModuleCount<EngineModule>() > 0 || part.GetModuleCount<BoosterModule>() > 0;
}

bool PartKinds::IsNozzle(const Part& part, const Magnet* point) {
    // A cluster point counts whatever the part's modules say; other points must match the
    // reference that an engine or booster names.
    if (dynamic_cast<const ClusterMagnet*>(point)) return true;
    const std::string reference = part.GetMagnetRef(point);
    const auto* engine = part.GetModule<EngineModule>();
    const auto* booster = part.GetModule<BoosterModule>();
    return (engine && engine->nozzleMagnetRef == reference) || (booster && booster->nozzleMagnetRef == reference);
}

// Engines hang below and stand on top, ports look out at the sides.
bool PartKinds::SuitsSurface(const Part& held, const Part& target, const Double3& normal) {
    // The absolute value treats top and bottom alike. For unit vectors, 0.7 lies near 45 degrees:
    // a dot product of -0.9 is level, 0.3 is a side.
    const bool isLevel = std::abs(Double3::Dot(normal, target.transform().up())) > 0.7;
    if (held.GetModule<EngineModule>()) return isLevel;
    return !isLevel || !held.GetModule<DockingPort>();
}

// Counts listeners, so the answer holds only once the part's modules have subscribed.
bool PartKinds::IsStaged(const Part& part) { return part.onPartUsed.count() > 0; }
