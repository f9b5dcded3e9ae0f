// Says whether a command part gives control now. Crew switch it; a probe's computer always does.
#pragma once

#include "engine/scene/ComponentType.h"

class HasControlSwitch : public Component {
public:
    bool HasControl() const { return hasControl; }
    void SetHasControl(bool on);  // its rocket hears of it at once

    FIELDS(HasControlSwitch, hasControl)

private:
    bool hasControl = true;
};
