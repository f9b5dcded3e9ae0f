// The house order: engine/ knows no game, and game headers include only what stands before them.
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

#include <gtest/gtest.h>

#include "tests/SourceFolder.h"

namespace {
namespace fs = std::filesystem;

// The rooms of game/ in their order, as the map lists them.
std::vector<std::string> Rooms() {
    std::ifstream map(fs::path(sourceFolder) / "docs/architecture.md");
    std::vector<std::string> rooms;
    bool inside = false;
    for (std::string line; std::getline(map, line);) {
        if (inside && line.starts_with("  ")) rooms.push_back(line.substr(2, line.find(' ', 2) - 2));
        else inside = line.starts_with("game/ ");
    }
    return rooms;
}

const std::vector<std::string> order = Rooms();

int PlaceOf(const std::string& folder) { return int(std::find(order.begin(), order.end(), folder) - order.begin()); }

// "game/parts/Part.h" -> {"game", "parts"}
std::pair<std::string, std::string> HouseAndRoom(const std::string& path) {
    const auto house = path.find('/'), room = path.find('/', house + 1);
    return {path.substr(0, house), room == std::string::npos ? "" : path.substr(house + 1, room - house - 1)};
}

template <class F> void ForEachLine(const fs::path& folder, F use) {
    const fs::path root = sourceFolder;
    for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
        const std::string ending = entry.path().extension();
        if (ending != ".h" && ending != ".cpp") continue;
        const std::string path = fs::relative(entry.path(), root);
        std::ifstream file(entry.path());
        int number = 0;
        for (std::string line; std::getline(file, line);) use(path, line, path + ":" + std::to_string(++number));
    }
}

template <class F> void ForEachInclude(const fs::path& folder, F use) {
    ForEachLine(folder, [&](const std::string& path, const std::string& line, const std::string& place) {
        if (line.starts_with("#include \"")) use(path, line.substr(10, line.rfind('"') - 10), place);
    });
}
}

TEST(Includes, TheEngineKnowsNoGame) {
    ForEachInclude("engine", [](const std::string&, const std::string& included, const std::string& place) {
        EXPECT_FALSE(included.starts_with("game/")) << place;
    });
}

TEST(Includes, GameHeadersIncludeOnlyWhatStandsBeforeThem) {
    ForEachInclude("game", [](const std::string& path, const std::string& included, const std::string& place) {
        if (!path.ends_with(".h") || !included.starts_with("game/")) return;
        const std::string room = HouseAndRoom(path).second, other = HouseAndRoom(included).second;
        ASSERT_LT(PlaceOf(room), int(order.size())) << place << ": an unknown folder";
        EXPECT_LE(PlaceOf(other), PlaceOf(room)) << place << " includes " << included;
    });
}

// The linker keeps one function for two classes of one name, and says nothing.
TEST(Headers, GiveEachClassANameOfItsOwn) {
    const std::regex definition(
        R"((?:template <.*> )?(?:class|struct|union|enum|enum class) (\w+)(?: final)?(?: :[^;{]*)? ?(?:\{.*)?)");
    std::map<std::string, std::string> places;
    for (const char* folder : {"engine", "game", "tests"})
        ForEachLine(folder, [&](const std::string& path, const std::string& line, const std::string& place) {
            std::smatch name;
            if (!path.ends_with(".h") || !std::regex_match(line, name, definition)) return;
            const auto [first, isNew] = places.try_emplace(name[1], place);
            EXPECT_TRUE(isNew) << name[1] << " stands at " << first->second << " and " << place;
        });
    EXPECT_GT(places.size(), 500u);
}

// A pair that includes each other is read, built and changed as one room. Their number may only fall.
TEST(Includes, FewRoomsLeanOnEachOther) {
    std::map<std::pair<std::string, std::string>, std::string> included;  // first place of each
    ForEachInclude("game", [&](const std::string& path, const std::string& other, const std::string& place) {
        if (other.starts_with("game/"))
            included.try_emplace({HouseAndRoom(path).second, HouseAndRoom(other).second}, place);
    });
    int pairs = 0;
    std::string seen;
    for (const auto& [rooms, place] : included) {
        const auto back = included.find({rooms.second, rooms.first});
        if (rooms.first >= rooms.second || back == included.end()) continue;
        seen += "\n  " + rooms.first + ", " + rooms.second + ": " + place + ", " + back->second;
        ++pairs;
    }
    EXPECT_LE(pairs, 27) << "rooms that include each other:" << seen;
}
