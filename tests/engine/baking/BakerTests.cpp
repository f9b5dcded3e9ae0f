/*
 * Bakes small text files from one scratch folder into another and looks at what lands there. The
 * single step turns notes into upper case and writes down each source it is called for, so a test
 * can tell a fresh bake from a skipped one. Each test starts and ends without the scratch folder.
 */
#include "engine/baking/Baker.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/files/Files.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class BakerTest : public testing::Test {
protected:
    BakerTest() { fs::remove_all(root); }
    ~BakerTest() override { fs::remove_all(root); }

    void Write(const fs::path& file, const std::string& text) {
        fs::create_directories((from / file).parent_path());
        std::ofstream(from / file) << text;
    }
    std::vector<std::string> BakeAll() {
        // Cleared first, so the list holds just the names from the last run.
        baked.clear();
        return Bake(from, to, steps);
    }

    const fs::path root = Files::Storage() / "a baker", from = root / "content", to = root / "baked";
    std::vector<std::string> baked;
    std::vector<BakeStep> steps = {{"notes", ".txt", ".upper", [this](BakeJob& job) {
                                        // Noted before the text is checked, so a source that fails
                                        // is listed too.
                                        baked.push_back(job.source.filename());
                                        std::string text = Files::ReadText(job.source);
                                        if (text == "bad") throw std::runtime_error("line 1: bad note");
                                        std::transform(text.begin(), text.end(), text.begin(), ::toupper);
                                        std::ofstream(job.result) << text;
                                        // Each note names this file, which lies outside their
                                        // folder and need not exist yet; once it appears, all of
                                        // them must be baked again.
                                        job.alsoReads.push_back(from / "shared.txt");
                                    }}};
};

TEST_F(BakerTest, BakesClaimedFilesAndCopiesTheRest) {
    Write("notes/deep/a b.txt", "hello");
    Write("other/a.txt", "hello");
    EXPECT_THAT(BakeAll(), IsEmpty());
    EXPECT_EQ(Files::ReadText(to / "notes/deep/a b.upper"), "HELLO");
    EXPECT_EQ(Files::ReadText(to / "other/a.txt"), "hello");
}

TEST_F(BakerTest, BakesAgainOnlyWhatChanged) {
    Write("notes/a.txt", "a");
    Write("notes/b.txt", "b");
    BakeAll();
    BakeAll();
    EXPECT_THAT(baked, IsEmpty());
    // The new text differs in length too, not just in the time of writing.
    Write("notes/b.txt", "longer");
    BakeAll();
    EXPECT_THAT(baked, ElementsAre("b.txt"));
    Write("shared.txt", "read by both");
    BakeAll();
    EXPECT_THAT(baked, ElementsAre("a.txt", "b.txt"));
    steps[0].version = 2;
    BakeAll();
    EXPECT_THAT(baked, ElementsAre("a.txt", "b.txt"));
}

TEST_F(BakerTest, RemovesWhatHasNoSourceAnyMore) {
    Write("notes/a.txt", "a");
    Write("kept.txt", "kept");
    BakeAll();
    fs::remove(from / "notes/a.txt");
    BakeAll();
    EXPECT_FALSE(fs::exists(to / "notes/a.upper"));
    EXPECT_TRUE(fs::exists(to / "kept.txt"));
}

TEST_F(BakerTest, NamesFileAndPlaceOfABrokenOneAndBakesTheOthers) {
    Write("notes/a.txt", "bad");
    Write("notes/b.txt", "good");
    // The step throws only the part after the path; the path in front is added by Bake.
    EXPECT_THAT(BakeAll(), ElementsAre((from / "notes/a.txt").string() + ": line 1: bad note"));
    EXPECT_EQ(Files::ReadText(to / "notes/b.upper"), "GOOD");
    BakeAll();
    EXPECT_THAT(baked, ElementsAre("a.txt")) << "a broken file is tried again";
}

TEST(RunTool, ThrowsWithWhatTheProgramComplainedAbout) {
    EXPECT_NO_THROW(RunTool({"true"}));
    for (const std::vector<std::string>& words :
         {std::vector<std::string>{"ls", "/no such folder"}, {"no-such-program"}}) {
        // The pattern below lacks its first letter, so it fits No and no alike. The second program
        // is spelt with hyphens, so there the match has to come from the reason given, not from
        // the name.
        try {
            RunTool(words);
            ADD_FAILURE() << words[0];
        } catch (const std::exception& problem) { EXPECT_THAT(problem.what(), HasSubstr("o such ")); }
    }
}
