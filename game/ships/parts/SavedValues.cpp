/*
 * Carries a module's table to and from texts, and holds the two kinds of switch. Each call asks
 * Saved() for a fresh table, whose entries reach into the module's own fields.
 */
#include "game/ships/parts/SavedValues.h"

#include "engine/log/Log.h"

std::vector<std::string> I_PartVariables::Keys() {
    std::vector<std::string> keys;
    for (SavedValue& value : Saved()) keys.push_back(std::move(value.key));
    return keys;
}

std::vector<std::pair<std::string, std::string>> I_PartVariables::Values() {
    SavedValues table = Saved();
    std::vector<std::pair<std::string, std::string>> values;
    values.reserve(table.size());
    for (SavedValue& value : table) values.emplace_back(std::move(value.key), value.write());
    return values;
}

// Texts belong to entries by position. With three entries and two texts, the third value stays as
// it is. An entry that throws is logged and the rest are still read.
void I_PartVariables::SetValues(const Texts& texts) {
    const SavedValues table = Saved();
    for (std::size_t i = 0; i < std::min(table.size(), texts.size()); ++i) try {
            if (texts[i]) table[i].read(*texts[i]);
        } catch (const std::exception& problem) {
            Log::Warning("The saved \"" + table[i].key + "\" changes nothing: " + problem.what());
        }
}

SavedValue SavedFlag(std::string key, bool& flag) {
    return {std::move(key), [&flag] { return flag ? "1" : "0"; },
            [&flag](const std::string& text) { flag = text == "1"; }};
}

SavedValue SavedWord(std::string key, bool& flag) {
    return {std::move(key), [&flag] { return flag ? "True" : "False"; },
            [&flag](std::string text) {
                // Blanks go wherever they stand, so " True " becomes "true".
                std::erase_if(text, [](unsigned char letter) { return std::isspace(letter); });
                for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
                // Thrown before the flag is touched, which keeps its old value.
                if (text != "true" && text != "false") throw JsonError("\"" + text + "\" is neither true nor false");
                flag = text == "true";
            }};
}
