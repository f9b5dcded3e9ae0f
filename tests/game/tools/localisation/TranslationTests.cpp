// Promises about the translations that come with the game, and about those that players write.
#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <regex>
#include <set>

#include "engine/files/Files.h"
#include "engine/text/Fonts.h"
#include "engine/text/Shaping.h"
#include "game/tools/localisation/TranslationBinder.h"

namespace {
// Joins the keys into one text, so that a failed comparison names them. No keys give an empty
// text.
std::string Names(const std::vector<FieldReference>& keys) {
    std::string names;
    for (const FieldReference& key : keys) names += key.group + "/" + key.name + " ";
    return names;
}

// Whatever grammatical form they ask for
std::set<std::string> Placeholders(const TranslationText& text) {
    // Matches %planet% as well as %planet{2}%. Only the first group, the name, is collected,
    // because a translation may need another grammatical form than the English text.
    static const std::regex placeholder("%(\\w+)(\\{\\d+\\})?%");
    std::set<std::string> names;
    for (const auto& [form, words] : text.variants())
        for (std::sregex_iterator found(words.begin(), words.end(), placeholder), end; found != end; ++found)
            names.insert((*found)[1]);
    return names;
}

// Gives back the letters that no font can draw, over all forms of the text. An empty result means
// that everything can be shown.
std::string LettersWithoutFont(const TranslationText& text) {
    std::string lacking;
    for (const auto& [form, words] : text.variants())
        for (int byte = 0; byte < int(words.size());) {
            // NextLetter moves byte on past the whole letter, which may take several bytes, so its
            // start is kept for cutting it out.
            const int start = byte;
            const char32_t letter = NextLetter(words, byte);
            // FaceFor may hand back a face that lacks the letter too, so the face is asked again.
            // Line breaks and tabs need no picture.
            if (letter != '\n' && letter != '\t' && !Fonts::Find("Manrope SemiBold").FaceFor(letter).Has(letter))
                lacking += words.substr(start, byte - start);
        }
    return lacking;
}
}

TEST(Translations, TheExampleHasAllThatTheEnglishListHasButItsComments) {
    std::istringstream list(Files::ReadText(Files::Content() / "Translations/English.txt"));
    const std::string example = TranslationBinder::Export(TranslationBinder::CreateDefault());
    std::istringstream exported(example);
    for (std::string wanted, line; std::getline(list, wanted);) {
        // Indented comments are notes to translators and are not exported. The exported text must
        // not move on here, or the following lines would no longer match.
        if (wanted.starts_with("    # ")) continue;
        std::getline(exported, line);
        ASSERT_EQ(line, wanted);
    }
    // The example must also load without gaps, since players start their own files from it.
    const LoadedTranslation loaded = TranslationBinder::Load(example);
    EXPECT_EQ(Names(loaded.missing) + Names(loaded.unknown), "");
}

// Texts that are missing show in English: ./test lists them, ALL_TRANSLATED=1 ./test fails.
TEST(Translations, EachShippedOneIsComplete) {
    // Counts for each key how many languages lack it.
    std::map<std::string, int> missing;
    for (const auto& file : std::filesystem::directory_iterator(Files::Content() / "Translations")) {
        if (file.path().extension() != ".txt") continue;
        SCOPED_TRACE(file.path().filename());
        const LoadedTranslation loaded = TranslationBinder::Load(Files::ReadText(file));
        for (const FieldReference& key : loaded.missing) ++missing[key.name];
        // An unknown key fails at once, unlike a missing one, which only goes into the list at the
        // end.
        EXPECT_EQ(Names(loaded.unknown), "");
        for (const auto& [key, english] : TranslationBinder::CreateDefault().fields) {
            // Keys that the file lacks are in the table too, with their English text, so this
            // finds every key.
            const TranslationText& translated = loaded.table.fields.at(key);
            // A placeholder that is lost or misspelt would leave a gap or raw % signs in the
            // sentence.
            EXPECT_EQ(Placeholders(translated), Placeholders(english)) << key;
            EXPECT_FALSE(translated.ToString().empty()) << key;
            EXPECT_EQ(LettersWithoutFont(translated), "") << key;
        }
    }
    if (missing.empty()) return;
    std::string list = "Not translated yet:";
    for (const auto& [key, languages] : missing) list += " " + key + " (" + std::to_string(languages) + ")";
    if (std::getenv("ALL_TRANSLATED")) ADD_FAILURE() << list;
    else std::puts(list.c_str());
}

TEST(Translations, AFileMayGiveAsMuchAsItLikes) {
    // Mixes good lines with odd ones: a key ahead of all sections, a key in the wrong section and
    // forms that are no numbers. None of them may stop the good ones from loading.
    const LoadedTranslation loaded = TranslationBinder::Load(
        "Cancel=no section\n[General]\nCancel=Abbrechen\n[Home]\nCancel=x\n"
        "[Planet Names]\nSun{1}=der Sonne\nEarth=Erde\nMoon{ 1=x\nMars{x}=Mars\n");
    // Cancel belongs to General, so the one under Home is unknown. The line without a section is
    // passed over without a word.
    EXPECT_EQ(Names(loaded.unknown), "Home/Cancel Planet Names/Mars{x} ");
    EXPECT_EQ(loaded.missing.size(), TranslationBinder::CreateDefault().fields.size() - 3);
    const auto& texts = loaded.table.fields;
    EXPECT_EQ(texts.at("Cancel").ToString(), "Abbrechen");
    // Only form 1 of the sun is given, and the plain text falls back on it. Earth goes the other
    // way: its plain text serves for form 2.
    EXPECT_EQ(texts.at("Sun").ToString(), "der Sonne");
    EXPECT_EQ(texts.at("Earth").GetVariant(2), "Erde");
    // Not in the file at all, so it stays English.
    EXPECT_EQ(texts.at("Close").ToString(), "Close");
}
