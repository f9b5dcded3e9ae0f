#include "game/screens/build/PartKinds.h"

#include <algorithm>

#include "game/screens/build/PickLists.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/LandingLegModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/parts/mechanisms/SplitModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"

bool PartKinds::IsParachute(const Part& part) { return part.GetModuleCount<ParachuteModule>() > 0; }

bool PartKinds::IsSeparator(const Part& part) {
    const auto* joint = part.GetModule<DetachModule>();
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

bool PartKinds::IsStaged(const Part& part) { return part.onPartUsed.count() > 0; }
