// A popup with a column of choices, made on the spot.
//
//   MenuGenerator::Open("", {{{.text = Loc::Rename, .action = [] { ... }}}, {}, {{.text = Loc::Delete, ...}}});
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/tools/ui/Make.h"

class MenuGenerator {
public:
    struct Option {
        Caption text;
        std::function<void()> action;  // after closing
        CloseMode closeMode = CloseMode::Current;
        bool enabled = true;
        std::string icon;
        Make::Purpose purpose = Make::Plain;
    };
    static void Open(const Caption& infoText, const std::vector<std::optional<Option>>& options);  // none: a gap
};
