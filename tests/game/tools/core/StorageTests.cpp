/*
 * Checks paths, file names, reminders, JSON records, ordered folders, the log file and preferences
 * against real files. Most tests begin with an emptied folder, write files as a player or an
 * earlier run might have left them, and then compare the results and the text on disk. Several
 * work on state that the whole process shares, such as the session count, the log listeners and
 * the storage folder, so they put it back or stop listening when they are done.
 */
#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SafeWriter.h"
#include "engine/log/Log.h"
#include "game/ships/parts/menu/PartMenuSettings.h"
#include "game/tools/core/GameInit.h"
#include "game/tools/core/Obs.h"
#include "game/tools/core/files/AppLogger.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/OrderedFolder.h"
#include "game/tools/core/files/StorageRoots.h"

namespace {
// An empty folder for each test
FolderPath Fresh(const char* name) {
    const FolderPath folder = StorageRoots::GetPlatformRoot().GetFolder("Tests").GetFolder(name);
    // Some tests share a folder name, such as "Json" or "Ordered", and files also outlast a run,
    // so leftovers must go before the folder is made anew.
    folder.DeleteFolder();
    return folder.CreateFolder();
}

// Collects the text of what is logged while it lives, so a test can count the messages of one
// block. The listener holds this object's address, so it must be stopped before the object goes.
class LogLines {
public:
    ~LogLines() { Log::StopListening(listener); }
    std::vector<std::string> lines;

private:
    // Declared after the lines, so the vector already exists when the first message can arrive.
    int listener = Log::Listen([this](const LogLine& line) { lines.push_back(line.text); });
};

struct Tank {
    std::string name = "Tank";
    double fuel = 10;
    FIELDS(Tank, name, fuel)
};
// Mixes the kinds of fields that records hold: vectors written as text, a list of records, an
// optional, a large integer and a float. The defaults matter too, since fields that a file leaves
// out keep them.
struct Craft {
    Double3 place{1, 2, 3};
    Vector2_Local menu;
    std::vector<Tank> tanks;
    std::optional<int> stage;
    std::int64_t id = 1;
    float drag = 0.1f;
    FIELDS(Craft, place, menu, tanks, stage, id, drag)
};
}

TEST(Paths, StayInsideTheirFoldersWhateverIsTyped) {
    // A backslash counts as a slash, x/.. cancels out and the slash at the end is dropped.
    const FolderPath saving("/data\\Saving/x/../");
    EXPECT_EQ(saving.GetNormalizedPath(), "/data/Saving");
    EXPECT_EQ(saving.GetFolder("x\\y").GetNormalizedPath(), "/data/Saving/x/y");
    // The leading slash doesn't start again at the root: the text is appended to /game/Data, and
    // its .. then leads up to /game.
    EXPECT_EQ(FolderPath("/game/Data").AppendPath("/../Saving").GetNormalizedPath(), "/game/Saving");
    const std::string name = FileNameRules::GetValidName("a\\..\\..\\x", "My World");
    // The typed name holds separators and .. steps, yet it must end up as one plain name, so the
    // file's parent is still the saving folder.
    EXPECT_EQ(saving.GetFile(name).GetParentFolder().GetNormalizedPath(), "/data/Saving");

    const FilePath archive("/data/archive.tar.gz");
    EXPECT_EQ(archive.GetExtension(), "gz");
    EXPECT_EQ(archive.GetNameWithoutExtension(), "archive.tar");
    EXPECT_EQ(FilePath("/data/README").GetExtension(), "");
}

TEST(Paths, NeverLoseAFileThatIsMovedOntoItselfOrAnotherFolder) {
    const FolderPath folder = Fresh("Moves");
    const FilePath file = folder.GetFile("one/rocket.txt");
    file.WriteText("rocket");
    // Both paths mean the same file but are spelled differently. A move that cleared its target
    // first would delete the rocket here.
    file.MoveTo(folder.GetFile("one/./rocket.txt"));
    folder.GetFolder("one").Rename("one");
    EXPECT_EQ(file.ReadText(), "rocket");
    folder.GetFolder("two").CreateFolder();
    // A taken name is refused even when the folder there is empty, and the source keeps its
    // contents.
    EXPECT_THROW(folder.GetFolder("one").Rename("two"), std::runtime_error);
    EXPECT_EQ(file.ReadText(), "rocket");
}

TEST(FileNameRules, MakeTypedNamesSafeAndNew) {
    const struct {
        const char *typed, *name;
    } names[] = {{"  ", "Unnamed"},
                 {"...", "Unnamed"},
                 {"M\u00fcn/ar", "M\u00fcn_ar"},
                 {"\u706b\u661f", "\u706b\u661f"},
                 {"display_order", "display_order 1"}};
    // "display_order" gets a number because OrderedFolder keeps its order in display_order.json,
    // which an entry of that name would overwrite.
    for (const auto& [typed, name] : names) EXPECT_EQ(FileNameRules::GetValidName(typed, "Unnamed"), name);
    // Case is ignored when names are compared: "Rocket" takes the plain name, "ROCKET 1" and
    // "rocket 2" take the next two, so 3 is the first free number.
    EXPECT_EQ(FileNameRules::MakeUnique("rocket", {"Rocket", "ROCKET 1", "rocket 2"}), "rocket 3");
    EXPECT_EQ(FileNameRules::MakeUnique("\u00e9toile", {"\u00c9TOILE"}), "\u00e9toile 1");
}

TEST(Notifications, RemindAfterTheWaitOrEnoughSessions) {
    using Scope = NotificationScope;
    using namespace std::chrono_literals;
    // Asking has an effect: when the answer is yes, the showing is recorded, and later calls
    // measure the wait and the sessions from there.
    const auto due = [](std::chrono::seconds wait) {
        return StorageRoots::ShouldShowReminder("hint", wait, 5, false, Scope::Global);
    };
    // A record from an earlier run would make the first call answer no.
    StorageRoots::DeleteNotification("hint", Scope::Global);
    EXPECT_TRUE(due(72h));
    EXPECT_FALSE(due(72h));
    // A negative wait has already passed, so this shows the reminder again and starts the session
    // count afresh.
    EXPECT_TRUE(due(-1h));
    // Five more sessions are not yet enough for a limit of 5; only the sixth brings the reminder
    // before its 72 hours are over.
    GameInit::SessionCount += 5;
    EXPECT_FALSE(due(72h));
    GameInit::SessionCount += 1;
    EXPECT_TRUE(due(72h));
    GameInit::SessionCount = 0;

    const FilePath record = StorageRoots::GetNotificationFile("hint", Scope::Global);
    // A record that can't be read as a time counts as just shown. It is replaced, so that the wait
    // can run from a proper time.
    record.WriteText("yesterday");
    EXPECT_FALSE(due(72h));
    EXPECT_NE(record.ReadText(), "yesterday");
    EXPECT_FALSE(StorageRoots::TryShowOnce("hint", Scope::Global));
}

TEST(JsonWrapper, KeepsRecordsExactly) {
    const FilePath file = Fresh("Json").GetFile("craft.json");
    Craft craft;
    craft.place = {600e3, 0.1234567, -2};
    craft.menu = Vector2(120, -35.5f);
    craft.tanks.resize(1);
    craft.id = 9007199254740993;  // no double can hold it
    const std::string text = JsonWrapper::Serialize(craft, false);
    // Vectors are rounded to six significant digits, so 0.1234567 becomes 0.123457. The float 0.1
    // is written in its short form, the empty stage is left out, and the id 2^53 + 1 keeps its
    // last digit.
    EXPECT_EQ(text, R"({"place":"600000,0.123457,-2","menu":"120,-35.5","tanks":[{"name":"Tank","fuel":10.0}],)"
                    R"("id":9007199254740993,"drag":0.1})");
    JsonWrapper::SaveAsync(file, craft, true);
    // Loading right after the save must already find the new text. Texts are compared and not
    // crafts, because the place was rounded on its way out.
    EXPECT_EQ(JsonWrapper::Serialize(JsonWrapper::TryLoad<Craft>(file).value(), false), text);
}

TEST(JsonWrapper, ReadsWhatIsThereAndRefusesWhatIsWrongAsAWhole) {
    const FilePath file = Fresh("Json").GetFile("craft.json");
    Craft craft;
    // The unknown "colour" is skipped, null leaves the place at its default, and the tank keeps
    // its default name because only its fuel is given.
    file.WriteText(R"({"tanks": [{"fuel": 5, "colour": "red"}], "place": null, "stage": 2})");
    EXPECT_TRUE(JsonWrapper::TryPopulate(file, craft));
    EXPECT_EQ(craft.tanks[0].name + " " + std::to_string(*craft.stage) + craft.place.ToString(), "Tank 2(1, 2, 3)");

    const struct {
        std::string text, problem;
    } broken[] = {
        {R"({"stage": 3, "tanks": [{}, {"fuel": "much"}]})", "tanks[1].fuel: a number is wanted, not a text"},
        {R"({"stage": 3, "place": "1,2"})", "place: \"1,2\" has too few values"},
        {R"({"stage": 3, "menu": "1,left"})", "menu: \"left\" in \"1,left\" is no number"},
        {"{\n  \"stage\": 3,\n  ]", "line 3, column 3"},
        {R"({"stage": 3, "tanks": [{}, {"fuel": 1, "fuel": 2}]})", "tanks[1]: \"fuel\" stands there twice"},
        {R"({"stage": 3, "place": "1,2,nan"})", "place: \"nan\" in \"1,2,nan\" is no number"},
        {R"({"stage": 3, "tanks": )" + std::string(100000, '['), "more than 200 brackets are open"},
    };
    // The texts put stage 3 ahead of the mistake, so a reader that filled in fields as it went
    // would leave 3 in the craft. It has to stay 2, from the good file above.
    for (const auto& [text, problem] : broken) {
        SCOPED_TRACE(text);
        const LogLines log;
        file.WriteText(text);
        EXPECT_FALSE(JsonWrapper::TryPopulate(file, craft));
        EXPECT_EQ(craft.stage, 2);
        EXPECT_FALSE(JsonWrapper::TryLoad<Craft>(file));
        // One message from TryPopulate and one from TryLoad.
        ASSERT_EQ(log.lines.size(), 2);
        EXPECT_TRUE(log.lines[0].starts_with(file.GetNormalizedPath() + ": " + problem)) << log.lines[0];
        EXPECT_EQ(file.ReadText(), text);
    }
    // An empty or absent file is no mistake: there is just nothing to load, and nothing is logged.
    const LogLines log;
    file.WriteText("");
    EXPECT_FALSE(JsonWrapper::TryLoad<Craft>(file));
    file.DeleteFile();
    EXPECT_FALSE(JsonWrapper::TryLoad<Craft>(file));
    EXPECT_TRUE(log.lines.empty());
}

TEST(OrderedFolder, KeepsThePlayersOrderWithNewEntriesOnTop) {
    const FolderPath folder = Fresh("Ordered");
    // Builds the list anew from disk at each call, so a change shows up only if it was saved.
    const auto listed = [&] { return OrderedFolder(folder, folder.GetFiles()); };
    using Names = std::vector<std::string>;
    for (const char* name : {"A.json", "B.json", "D 1.5.json"}) folder.GetFile(name).WriteText("{}");
    // Only "A.json" is taken from this order. C has no file, and B is given as a path and not as a
    // plain name, so B counts as new like "D 1.5". Of the new entries the later one lands on top,
    // which gives D 1.5, B, A.
    folder.GetFile("display_order.json")
        .WriteText(R"(["C.json", "A.json", "../Ordered/B.json", "", "display_order.json"])");
    EXPECT_EQ(listed().GetEntries(), (Names{"D 1.5", "B", "A"}));

    listed().MoveEntry("A", 9);  // where it was in a longer list
    EXPECT_EQ(listed().GetEntries(), (Names{"D 1.5", "B", "A"}));
    listed().MoveEntry("A", 0);
    EXPECT_EQ(listed().GetEntries(), (Names{"A", "D 1.5", "B"}));
    folder.GetFile("D 1.5.json").MoveTo(folder.GetFile("E.json"));
    // This takes B out of the order only. Its file remains, so the name "b" is still taken in the
    // next line.
    OrderedFolder(folder, folder.GetFiles()).RemoveEntry("B");
    EXPECT_EQ(listed().GetUniqueEntryName("b"), "b 1");

    for (const char* name : {"v1.3 Lander", "Z"}) folder.GetFile(std::string(name) + ".json").WriteText("{}");
    // This list knows only A and E, in the order E, A, so position 1 lies between them. B and Z
    // are not in it and come back as new entries on top. The dot in "v1.3 Lander" must not be
    // taken for an extension.
    OrderedFolder(folder, {folder.GetFile("A.json"), folder.GetFile("E.json")}).InsertEntry("v1.3 Lander", 1);
    EXPECT_EQ(listed().GetEntries(), (Names{"Z", "B", "E", "v1.3 Lander", "A"}));
}

TEST(OrderedFolder, RenamesInPlace) {
    const FolderPath folder = Fresh("Ordered");
    for (const char* name : {"Base 1.5", "Base 2"}) folder.GetFolder(name).CreateFolder();
    OrderedFolder order(folder, folder.GetFolders());
    order.MoveEntry("Base 1.5", 0);
    folder.GetFolder("Base 1.5").Rename("Base");
    // The folder already has its new name here, while the order still holds the old one and finds
    // the entry by it.
    order.RenameEntry("Base 1.5", "Base");
    EXPECT_EQ(OrderedFolder(folder, folder.GetFolders()).GetEntries(), (std::vector<std::string>{"Base", "Base 2"}));
}

TEST(AppLogger, WritesEverythingUpToItsEnd) {
    const FilePath file = Fresh("Logs").GetFile("run.txt");
    file.WriteText("earlier run\n");
    {
        // The file is read only after this block, when the logger's destructor must have written
        // whatever was still waiting.
        AppLogger logger(file);
        for (int i = 0; i < 45; ++i) Log::Warning("Low fuel " + std::to_string(i));
    }
    const std::string text = file.ReadText();
    EXPECT_TRUE(text.starts_with("earlier run\n[Warning] "));
    EXPECT_TRUE(text.ends_with("\nLow fuel 44\n\n"));
    // A message takes three line ends: after its heading, after its text and for the blank line.
    // With the one from the earlier run that makes 136.
    EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), 1 + 45 * 3);
}

TEST(PartMenuSettings, RemembersMovesAndLeavesABrokenFileAlone) {
    const FilePath file = StorageRoots::GetSettingsFolder().GetFile("PartMenuPosition.json");
    // Written before the settings are first asked for, as they read their file when they are
    // created. "left" is no position, so loading fails and must not replace the player's text with
    // defaults.
    file.WriteText(R"({"buildPosition": "left"})");
    PartMenuSettings& settings = PartMenuSettings::GetInstance();
    EXPECT_EQ(file.ReadText(), R"({"buildPosition": "left"})");
    // Assigning the field is enough to write the file; there is no separate call to save.
    settings.buildPosition = Vector2(120, -35.5f);
    EXPECT_EQ(file.ReadText(), R"({"buildPosition":"120,-35.5","worldPosition":"0,0"})");
}

TEST(Preferences, OutliveTheProgramAndPutABrokenFileAside) {
    const auto before = Files::Storage();
    // Waiting writes are finished first, or they could be lost or land in the other folder.
    // Reading a value while the storage is elsewhere makes Preferences drop what it holds, so the
    // next read after switching back loads the file again.
    const auto runAgain = [&] {  // a new run reads from disk
        SafeWriter::Finish();
        Files::UseStorage(before / "elsewhere");
        Preferences::GetInt("", 0);
        Files::UseStorage(before);
    };
    Preferences::SetInt("SessionCount", 7);
    runAgain();
    EXPECT_EQ(Preferences::GetInt("SessionCount", -1), 7);

    const FilePath file((before / "preferences.json").string());
    file.WriteText(R"({"SessionCount": "seven"})");
    runAgain();
    // The file is valid JSON but the value has the wrong type, so the caller's fallback 5 is
    // returned.
    EXPECT_EQ(Preferences::GetInt("SessionCount", 5), 5);
    file.WriteText("{broken");
    runAgain();
    EXPECT_EQ(Preferences::GetInt("SessionCount", -1), -1);
    // A file that can't be parsed is kept under a longer name, so that later writes don't destroy
    // what the player might still rescue.
    EXPECT_EQ(FilePath(file.ToPathString() + ".unreadable").ReadText(), "{broken");
}
