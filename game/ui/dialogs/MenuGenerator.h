// A popup with a column of choices, made on the spot.
//
//   MenuGenerator::Open("", {{{.text = Loc::Rename, .action = [] { ... }}}, {}, {{.text = Loc::Delete, ...}}});
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/ui/Caption.h"
#include "game/ui/screens/MenuScreen.h"

class MenuGenerator {
public:
    struct Option {
        Caption text;
        std::function<void()> action;  // after closing
        CloseMode closeMode = CloseMode::Current;
        bool enabled = true;
        std::string icon;
        std::string font;  // for the names of languages
    };
    static void Open(const Caption& infoText, const std::vector<std::optional<Option>>& options);  // none: a gap
};
