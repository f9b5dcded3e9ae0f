// What the values of parts mean, for those who ask.
#pragma once

#include <string>

#include "game/tools/ui/dialogs/HelpType.h"

class HelpTexts {
public:
    static std::string GetHelpText(HelpType type);
};
