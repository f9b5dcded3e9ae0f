// Asks a question that has two answers.
//
//   ConfirmMenu::Open({.text = Loc::Remove_Flag_Q, .confirmText = Loc::Remove_Flag, .confirmAction = [] { ... }});
#pragma once

#include <functional>
#include <optional>

#include "game/tools/ui/Make.h"

class ConfirmMenu {
public:
    struct Question {
        Caption text, confirmText;
        std::function<void()> confirmAction;
        CloseMode confirmCloseMode = CloseMode::Current;
        std::optional<Caption> cancelText;  // none: "Cancel"
        std::function<void()> cancelAction;
        CloseMode cancelCloseMode = CloseMode::Current;
        Make::Purpose purpose = Make::Main;  // of the confirming button: Make::Destroys for what can't be undone
    };
    static void Open(const Question& question);
};
