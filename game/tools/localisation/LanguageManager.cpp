/*
 * Switches the language of the game. LoadAndSetLanguage looks the wanted language up in the list,
 * reads and checks its file, hands the table to Loc, fits the fonts and then tells the listeners.
 * A missing language or an unreadable file ends in an empty pointer, which Loc takes as English.
 * Start does this for the saved language and has the example file written.
 */
#include "game/tools/localisation/LanguageManager.h"

#include <cassert>
#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "engine/text/Fonts.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/localisation/TranslationBinder.h"

namespace fs = std::filesystem;

namespace {
// Gives the entry of the current list, whose font and display name count, whatever the caller's
// reference holds.
std::optional<LanguageRef> FindAvailable(const LanguageRef& wanted) {
    for (const auto& language : LanguageManager::GetAvailableLanguages())
        if (language && language->IsSame(wanted)) return language;
    return std::nullopt;
}

fs::path FileOf(const LanguageRef& language) {
    const std::string name = language.codeName + ".txt";
    if (!language.custom) return Files::Content() / "Translations" / name;
    return StorageRoots::GetCustomTranslationsFolder().GetFile(name).ToPathString();
}

// Counts down the bytes that must still follow a lead byte. "é" is C3 A9: C3 asks for one more,
// and A9 begins with the bits 10 that it needs. A zero byte is refused, and so is a text that ends
// within a letter.
bool IsUtf8Text(std::string_view text) {
    int following = 0;
    for (const unsigned char byte : text) {
        if (following > 0) {
            if ((byte & 0xC0) != 0x80) return false;
            --following;
        } else if (byte >= 0xC2 && byte < 0xF5) following = byte < 0xE0 ? 1 : byte < 0xF0 ? 2 : 3;
        else if (byte >= 0x80 || byte == 0) return false;
    }
    return following == 0;
}

std::string ReadTranslation(const fs::path& file) {
    constexpr int longest = 500'000;  // bytes: ten times a whole translation
    // Asked before reading, so that a huge file is not first taken into memory.
    if (fs::file_size(file) > longest) throw std::runtime_error("too long for a translation");
    std::string text = Files::ReadText(file);
    if (!IsUtf8Text(text)) throw std::runtime_error("not a text in UTF-8");
    return text;
}

std::string Describe(const LoadedTranslation& loaded) {
    std::string text =
        "Your custom translation is out of date\n"
        "(English will be used for missing translations)\n\n";
    const auto list = [&](const std::string& title, const std::vector<FieldReference>& keys) {
        if (keys.empty()) return;
        text += "\n" + title + "\n";
        constexpr std::size_t longest = 1000;  // what a popup can show of a file that is no translation at all
        for (std::size_t i = 0; i < std::min(keys.size(), longest); ++i)
            text += keys[i].group + " / " + keys[i].name + "\n";
        if (keys.size() > longest) text += "...\n";
    };
    list("Missing:", loaded.missing);
    list("Unnecessary:", loaded.unknown);
    return text;
}

std::string AllWords(const Zarvo_Translation& translation) {
    std::string words;
    for (const auto& [key, text] : translation.fields) words += text.ToString();
    return words;
}

// None if there is no file of the language, or no sound one.
std::shared_ptr<const Zarvo_Translation> Load(const LanguageRef& language, const LanguageManager::Report& report) {
    const fs::path file = FileOf(language);
    // A missing file is not treated as an error: no log entry and no popup.
    if (!fs::exists(file)) return nullptr;
    try {
        LoadedTranslation loaded = TranslationBinder::Load(ReadTranslation(file));
        const bool isOutOfDate = !(loaded.missing.empty() && loaded.unknown.empty());
        if (report && isOutOfDate && language.custom) report(Describe(loaded));  // who plays can't mend the others
        return std::make_shared<Zarvo_Translation>(std::move(loaded.table));
    } catch (const std::exception& problem) {
        Log::Exception(problem, file);
        // Loc still has the former language here, so the popup speaks that one.
        if (LanguageManager::showPopup) LanguageManager::showPopup(Loc::Could_Not_Load_Language());
        return nullptr;
    }
}
}

void LanguageManager::Start(const LanguageRef& saved) {
    LoadAndSetLanguage(saved);
    // GetAvailableLanguages passes over this name, so the example is not offered as a language.
    SafeWriter::WriteLater(StorageRoots::GetCustomTranslationsFolder().GetFile("Example.txt").ToPathString(),
                           [] { return TranslationBinder::Export(TranslationBinder::CreateDefault()); });
}

void LanguageManager::LoadAndSetLanguage(const LanguageRef& wanted, const Report& report) {
    assert(Tasks::IsMainThread());
    const auto language = FindAvailable(wanted);
    const auto texts = language ? Load(*language, report) : nullptr;
    // Must come before the next two steps: the words for the fonts are collected from Loc, and
    // listeners expect the new texts there.
    Loc::Use(texts);
    // A table was loaded only if the language was found, so its font can be read then; when
    // English stands in, the font stays empty.
    Fonts::FitTo(AllWords(Loc::GetTranslation()), texts ? language->overrideFont : "");
    OnLanguageChanged();
}
