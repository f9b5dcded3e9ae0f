/*
 * Runs act and turns a std::exception into a log entry, a popup and false; other thrown types pass
 * through.
 */
#include "game/tools/ui/dialogs/TryOrTell.h"

#include "engine/log/Log.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"

bool TryOrTell(const std::function<void()>& act) {
    try {
        act();
        return true;
    } catch (const std::exception& problem) {
        Log::Error(problem.what());
        TextPopupMenu::ShowText(problem.what());
        return false;
    }
}
