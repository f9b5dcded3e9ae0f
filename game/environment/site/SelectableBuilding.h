// A building of the launch site that the world and the map can select. A marker stands where it stands.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"
#include "game/planets/MapObjects.h"

class SelectableBuilding : public Component, public ISelectable {
public:
    std::string codeName;
    std::string DisplayName() const override { return codeName; }
    Location GetLocation() const override;
    FIELDS(SelectableBuilding, codeName)
};
