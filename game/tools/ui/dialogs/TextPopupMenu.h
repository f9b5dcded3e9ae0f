// Shows a text until the player has read it.
#pragma once

#include <functional>
#include <optional>

#include "game/tools/ui/Caption.h"

class TextPopupMenu {
public:
    static void ShowText(const Caption& text, const std::optional<Caption>& buttonText = {},  // none: "Close"
                         std::function<void()> onClosed = {});
};
