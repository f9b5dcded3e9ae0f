// Asks for one line of text: the name of a world, a blueprint, an astronaut.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game/tools/ui/Caption.h"
#include "game/tools/ui/screens/MenuScreen.h"

class TextInputMenu {
public:
    struct Request {
        Caption title, confirmText;
        std::function<void(const std::string& text)> onConfirm;
        std::string text;               // to begin with
        std::string backText;           // shown while the field is empty
        bool useBackAsDefault = false;  // and taken, if it stays empty
        int characterLimit = 50;
        std::optional<Caption> cancelText;  // none: "Cancel"
        CloseMode confirmCloseMode = CloseMode::Current, cancelCloseMode = CloseMode::Current;
    };
    static void Open(const Request& request);
};
