/*
 * Checks how a language is chosen, what it changes, and what the player is told when a custom file
 * is incomplete or broken. The tests write files into the custom translations folder, choose a
 * language by its code name and then look at the texts from Loc. The chosen language and the popup
 * handler are shared by the whole process, so the fixture sets them up and puts them back around
 * each test.
 */
#include "game/tools/localisation/LanguageManager.h"

#include <gtest/gtest.h>

#include "engine/text/Fonts.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"

namespace {
// Catches the two ways in which the manager speaks: the popup for files it refuses, and the report
// for files it loads with gaps.
class Languages : public testing::Test {
public:
    const FolderPath folder = StorageRoots::GetCustomTranslationsFolder();
    std::string popup, report;

    Languages() {
        LanguageManager::showPopup = [this](const std::string& text) { popup = text; };
    }
    ~Languages() override {
        // Goes first, since the handler holds this object's address and English is still loaded
        // below.
        LanguageManager::showPopup = nullptr;
        folder.DeleteFolder();
        LanguageManager::LoadAndSetLanguage({});
    }

    void Choose(const std::string& codeName, bool custom = false) {
        // Cleared so that both tell about this choice only.
        popup = report = "";
        LanguageManager::LoadAndSetLanguage({codeName, custom}, [this](const std::string& text) { report = text; });
    }
};
}

TEST_F(Languages, CustomFilesAreOfferedBelowTheOfficialOnes) {
    const auto official = LanguageManager::GetAvailableLanguages();
    EXPECT_EQ(official.size(), 19);
    for (const char* name : {"Example.txt", "READ_ME.txt", "Notes.TXT", "German.txt"})
        folder.GetFile(name).WriteText("");
    const auto all = LanguageManager::GetAvailableLanguages();
    // The 19 official ones, an empty entry that parts the two groups, and German. The example, the
    // read-me and the file ending in .TXT are not offered.
    ASSERT_EQ(all.size(), 21);
    EXPECT_FALSE(all[19]);
    EXPECT_EQ(all[20]->displayName, "German (Custom)");
    EXPECT_EQ(LanguageManager::GetDisplayName({"German", false}), "Deutsch");
    EXPECT_EQ(LanguageManager::GetDisplayName({"Klingon", false}), "-");
    EXPECT_EQ(LanguageManager::GetDisplayName({}), "English");
}

TEST_F(Languages, ChangeTextsAndFont) {
    int changes = 0;
    LanguageManager::OnLanguageChanged.Add([&] { ++changes; });
    // Taken before the language changes. A text that was already fetched keeps its words, so it
    // must be fetched again to follow the language.
    const TranslationText kept = Loc::Cancel();
    Choose("Japanese");
    EXPECT_EQ(Loc::Cancel().ToString(), "キャンセル");
    // Japanese and Chinese share this character's code but draw it differently, so the font for it
    // depends on the language.
    EXPECT_EQ(&Fonts::Find("Manrope Bold").FaceFor(U'直'), &Fonts::Find("NotoSansJP-VF SDF").face());
    EXPECT_EQ(Fonts::Find("B612").entry.name, "Manrope Figures");
    EXPECT_EQ(kept.ToString(), "Cancel");
    Choose("German");
    // The sentence picks the form of the moon's name that it needs, here the genitive "des
    // Mondes".
    EXPECT_EQ(Loc::Landed_On_The_Surface().InjectPlanet(Loc::Moon()).ToString(),
              "Auf der Oberfläche des Mondes gelandet");
    EXPECT_EQ(&Fonts::Find("Manrope Bold").FaceFor(U'直'), &Fonts::Find("NotoSansSC-VF SDF").face());
    EXPECT_EQ(Fonts::Find("B612").entry.name, "B612");
    EXPECT_EQ(changes, 2);
    // The handler refers to a local variable, and the fixture loads a language once more after
    // this test has ended.
    LanguageManager::OnLanguageChanged.Clear();
}

TEST_F(Languages, EnglishStandsInWithoutAWord) {
    // This file really exists one folder up, so a code name with ../ would find it if it were
    // simply used as a path.
    folder.GetParentFolder().GetFile("Outside.txt").WriteText("[General]\nCancel=x");
    const LanguageRef cases[] = {{""}, {"Klingon"}, {"Vanished", true}, {"../Outside", true}};
    for (const LanguageRef& language : cases) {
        // Starting from German shows that English is actually set, and not just left over.
        Choose("German");
        Choose(language.codeName, language.custom);
        EXPECT_EQ(Loc::Cancel().ToString(), "Cancel") << language.codeName;
        EXPECT_EQ(popup + report, "") << language.codeName;
    }
}

TEST_F(Languages, ReportWhatACustomFileLacksAndHasTooMuch) {
    LanguageManager::Start({});
    // Start has put the example there. It has all the keys, so an unchanged copy gives no report.
    std::string text = folder.GetFile("Example.txt").ReadText();
    folder.GetFile("Mine.txt").WriteText(text);
    Choose("Mine", true);
    EXPECT_EQ(report, "");

    // Only the key is replaced and its = stays, so one change makes a key that is missing and one
    // that is unknown.
    text.replace(text.find("Cancel="), 6, "Stop");
    folder.GetFile("Mine.txt").WriteText(text);
    Choose("Mine", true);
    EXPECT_EQ(report,
              "Your custom translation is out of date\n(English will be used for missing translations)\n\n"
              "\nMissing:\nGeneral / Cancel\n\nUnnecessary:\nGeneral / Stop\n");
    EXPECT_EQ(Loc::Cancel().ToString(), "Cancel");
}

TEST_F(Languages, BrokenFilesAreToldAbout) {
    const struct {
        const char* name;
        // Holds its own length, because the binary case contains zero bytes. Literals are split
        // after a hex escape where the next letter, such as c or E, would otherwise be read as
        // part of it.
        std::string text;
        bool isRefused;
    } cases[] = {
        {"unfinished section", "[General]\nCancel=x\n[Home", true},
        {"another encoding",
         "[General]\nCancel=Zur\xFC"
         "ck",
         true},
        {"half a letter", "[General]\nCancel=x\xE3\x81", true},
        {"binary",
         std::string("\x7F"
                     "ELF\0\0\1",
                     7),
         true},
        {"endless value",
         [] {
             // A repeated key adds a line to its value, so this makes one value of 100,000 lines.
             std::string text = "[General]\n";
             for (int i = 0; i < 100'000; ++i) text += "Cancel=x\n";
             return text;
         }(),
         true},
        {"unknown keys only",
         [] {
             std::string text = "[General]\n";
             for (int i = 0; i < 50'000; ++i) text += std::to_string(i) + "=\n";
             return text;
         }(),
         false},
        {"empty", "", false},
    };
    for (const auto& [name, text, isRefused] : cases) {
        SCOPED_TRACE(name);
        folder.GetFile("Broken.txt").WriteText(text);
        Choose("Broken", true);
        // Each file is told about in just one way: refused ones in the popup, the others in the
        // report.
        EXPECT_EQ(popup.empty(), !isRefused);
        EXPECT_EQ(report.empty(), isRefused);
        // Listing all 50,000 unknown keys would take far more than this, so the report has to
        // shorten them.
        EXPECT_LT(report.size(), 100'000);
        EXPECT_EQ(Loc::Cancel().ToString(), "Cancel");
    }
}
