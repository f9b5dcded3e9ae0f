// What tanks hold and engines burn.
#pragma once

#include "engine/fields/Names.h"

enum class ResourceType { Liquid_Fuel, Solid_Fuel, RCS_Fuel };
NAMED_VALUES(ResourceType, Liquid_Fuel, Solid_Fuel, RCS_Fuel)
