/*
 * Shared steps for saving and renaming in a list of saves: they turn typed text into a valid file
 * name and settle clashes with entries that exist. SaveUnder writes at once or after a question.
 */
#include "game/ships/saves/menus/ISaveListSource.h"

#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"

void ISaveListSource::SaveUnder(const std::string& wanted, const std::string& fallback, const Caption& question,
                                std::function<void(const std::string&)> write) {
    const std::string name = FileNameRules::GetValidName(wanted, fallback);
    const auto writeIt = [this, name, write] {
        return TryOrTell([&] {
            write(name);
            GetOrderedFolder().InsertEntry(name, 0);
        });
    };
    for (const std::string& entry : GetOrderedFolder().GetEntries()) {
        // MakeUnique leaves the name alone when it doesn't clash with this entry.
        if (FileNameRules::MakeUnique(name, {entry}) == name) continue;
        const auto replace = [this, entry, name, writeIt] {
            // The old spelling goes after the new file is written, so a failed write loses
            // nothing. The source must still exist when the player answers.
            if (writeIt() && entry != name) TryOrTell([&] { Delete(entry); });
        };
        return ConfirmMenu::Open({.text = question,
                                  .confirmText = Loc::Overwrite,
                                  .confirmAction = replace,
                                  .confirmCloseMode = CloseMode::Stack});
    }
    writeIt();
}

std::optional<std::string> ISaveListSource::NewNameFor(const std::string& oldName, const std::string& wanted,
                                                       const std::string& fallback) const {
    // Compared as typed, before the name is made valid.
    if (wanted == oldName) return std::nullopt;
    return GetOrderedFolder().GetUniqueEntryName(FileNameRules::GetValidName(wanted, fallback));
}
