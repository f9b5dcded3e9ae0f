/*
 * Turns translation files into tables and back. ParseEntries reads a text through IniTextParser
 * and gathers the numbered forms of a key into one entry. English() does so once for the built-in
 * texts, and the rest is measured by them: Load starts from their table and compares the file with
 * their keys, Export walks through them for order and layout.
 */
#include "game/tools/localisation/TranslationBinder.h"

#include <charconv>
#include <optional>

#include "engine/log/Log.h"
#include "game/tools/localisation/IniTextParser.h"

// Stands outside the unnamed namespace, where it would declare another variable, private to this
// file.
extern const char* const englishTexts;

namespace {
struct Key {
    std::string name;
    int form = 0;
    bool isNumbered = false;
};

// "Earth" or "Earth{1}". What is no number between the braces belongs to the name.
std::optional<Key> ReadKey(const std::string& text) {
    // "Earth{1}" gives the name "Earth" and form 1, "Earth{x}" is a name as a whole, and "Earth{1"
    // lacks its end and gives none.
    const std::size_t open = text.rfind('{');
    if (open == text.npos) return Key{text};
    if (!text.ends_with('}')) return std::nullopt;
    Key key{text.substr(0, open), 0, true};
    const char* const end = text.data() + text.size() - 1;
    const auto [read, error] = std::from_chars(text.data() + open + 1, end, key.form);
    return error == std::errc() && read == end ? key : Key{text};
}

// The texts of a file by key, with the layout of each key's first line.
struct Entry {
    TranslationText::Variants variants;
    bool isNumbered = false;
    int blankLinesBefore = 0;
};
using Entries = NamedList<NamedList<Entry>>;  // by section and key

Entries ParseEntries(std::string_view text) {
    Entries entries;
    for (const auto& [group, section] : IniTextParser::Parse(text).sections)
        for (const auto& [written, line] : section.entries) {
            const auto key = ReadKey(written);
            if (!key) {
                Log::Error("Wrong Translation key syntax:" + written);
                continue;
            }
            Entry& entry = entries.GetOrAdd(group).GetOrAdd(key->name);
            if (entry.variants.empty()) entry.blankLinesBefore = line.blankLinesBefore;
            entry.isNumbered |= key->isNumbered;
            // "Earth" and "Earth{0}" are the same form; the later one wins.
            entry.variants[key->form] = line.value;
        }
    return entries;
}

const Entries& English() {
    static const Entries english = ParseEntries(englishTexts);
    return english;
}

const Entry* Find(const Entries& entries, const std::string& group, const std::string& name) {
    const auto* const section = entries.Find(group);
    return section ? section->Find(name) : nullptr;
}
}

const Zarvo_Translation& TranslationBinder::CreateDefault() {
    static const Zarvo_Translation english = [] {
        Zarvo_Translation table;
        // The table has names without sections, so a name must be unique in the whole English
        // list: emplace would keep the first of two.
        for (const auto& [group, section] : English())
            for (const auto& [name, entry] : section) table.fields.emplace(name, TranslationText(entry.variants));
        return table;
    }();
    return english;
}

LoadedTranslation TranslationBinder::Load(std::string_view text) {
    const Entries file = ParseEntries(text);
    LoadedTranslation loaded{CreateDefault(), {}, {}};
    for (const auto& [group, section] : English())
        for (const auto& [name, english] : section) {
            // A key of the file replaces all English forms of it together, not single ones. One
            // that stands in another section is not found here: it stays English and is reported
            // as missing, and below as unknown.
            if (const Entry* const entry = Find(file, group, name))
                loaded.table.fields[name] = TranslationText(entry->variants);
            else loaded.missing.push_back({group, name});
        }
    for (const auto& [group, section] : file)
        for (const auto& [name, entry] : section)
            if (!Find(English(), group, name)) loaded.unknown.push_back({group, name});
    return loaded;
}

std::string TranslationBinder::Export(const Zarvo_Translation& table) {
    IniData file;
    for (const auto& [group, section] : English())
        for (const auto& [name, layout] : section) {
            const auto& variants = table.fields.at(name).variants();
            const bool isNumbered = layout.isNumbered || variants.size() > 1;
            // Used up by the first form: with 1 blank line, "Earth{0}" gets it and "Earth{1}" gets
            // none.
            int blankLines = layout.blankLinesBefore;
            for (const auto& [form, text] : variants) {
                const std::string key = isNumbered ? name + "{" + std::to_string(form) + "}" : name;
                file.sections.GetOrAdd(group).entries.GetOrAdd(key) = {
                    .value = text, .blankLinesBefore = std::exchange(blankLines, 0)};
            }
        }
    return IniTextParser::ToText(file);
}
