// A building of the launch site that the world and the map can select. Its marker stands on its roof.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "game/space/planets/MapObjects.h"
#include "game/tools/localisation/TranslationVariable.h"

class SelectableBuilding : public Component, public ISelectable {
public:
    TranslationVariable displayName;
    Double3 size;  // below the marker, without the ground
    bool Holds(const Double3& point) const;
    std::string DisplayName() const override { return displayName.Field(); }
    Location GetLocation() const override;
    FIELDS(SelectableBuilding, displayName, size)
};
