// Shows a text until the player has read it.
#pragma once

#include <functional>
#include <optional>

#include "game/ui/Label.h"

class TextPopupMenu {
public:
    static void ShowText(const Label& text, const std::optional<Label>& buttonText = {},  // none: "Close"
                         std::function<void()> onClosed = {});
};
