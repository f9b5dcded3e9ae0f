// The house order: engine/ knows no game, and game headers include only what stands before them.
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <regex>
#include <set>

#include <gtest/gtest.h>

#include "tests/SourceFolder.h"

namespace {
namespace fs = std::filesystem;

// The rooms of game/ in their order, as the map lists them: "tools/core", "tools/driving", …
std::vector<std::string> Rooms() {
    std::ifstream map(fs::path(sourceFolder) / "docs/architecture.md");
    std::vector<std::string> rooms;
    std::string floor;
    // True between the line that starts with "game/ " and the next line that starts in the first
    // column.
    bool inside = false;
    for (std::string line; std::getline(map, line);) {
        const auto start = line.find_first_not_of(' ');
        // Lines in the first column open or close the section; blank lines give npos and are
        // passed over below.
        if (start == 0) inside = line.starts_with("game/ ");
        if (!inside || start == 0 || start == std::string::npos) continue;
        // Without a space after the name, `find` gives npos and substr takes the rest of the line.
        const std::string name = line.substr(start, line.find(' ', start) - start);
        // Two spaces of indent mean a floor, more mean a room on it. Floors carry their slash: "
        // tools/" and then "    core" give "tools/core". Room names need to stand without one, or
        // they wouldn't equal what RoomOf returns.
        if (start == 2) floor = name;
        else rooms.push_back(floor + name);
    }
    return rooms;
}

// Read before main runs. That works because sourceFolder is a constant pointer to a literal, set
// before any such initialisation.
const std::vector<std::string> order = Rooms();

// A folder that isn't on the map gets order.size(), one past the last place.
int PlaceOf(const std::string& folder) { return int(std::find(order.begin(), order.end(), folder) - order.begin()); }

// "game/ships/parts/Part.h" -> "ships/parts"
std::string RoomOf(const std::string& path) {
    // In the example the floor starts at 5 and the slash that ends the room is at 16, so 11
    // characters are taken. The path must have two folders below its first.
    const auto floor = path.find('/') + 1;
    return path.substr(floor, path.find('/', path.find('/', floor) + 1) - floor);
}

template <class F> void ForEachLine(const fs::path& folder, F use) {
    const fs::path root = sourceFolder;
    for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
        const std::string ending = entry.path().extension();
        if (ending != ".h" && ending != ".cpp") continue;
        const std::string path = fs::relative(entry.path(), root);
        std::ifstream file(entry.path());
        int number = 0;
        // Counts up before use, so places read "path:1" for the first line, as editors number
        // them.
        for (std::string line; std::getline(file, line);) use(path, line, path + ":" + std::to_string(++number));
    }
}

template <class F> void ForEachInclude(const fs::path& folder, F use) {
    ForEachLine(folder, [&](const std::string& path, const std::string& line, const std::string& place) {
        // `#include "` is 10 characters long, so the path starts at 10 and ends before the last
        // quote. Includes in angle brackets are passed over.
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
        // Source files may include from any room; only headers are bound to the order.
        if (!path.ends_with(".h") || !included.starts_with("game/")) return;
        const std::string room = RoomOf(path), other = RoomOf(included);
        // The assertion leaves just this call, so the walk goes on to the next include. An unknown
        // folder on the included side fails the check below instead, since its place lies behind
        // all others.
        ASSERT_LT(PlaceOf(room), int(order.size())) << place << ": an unknown folder";
        EXPECT_LE(PlaceOf(other), PlaceOf(room)) << place << " includes " << included;
    });
}

// The linker keeps one function for two classes of one name, and says nothing.
TEST(Headers, GiveEachClassANameOfItsOwn) {
    // The whole line has to match from its first column. Forward declarations fall out by their
    // semicolon, and nested types by their indent.
    const std::regex definition(
        R"((?:template <.*> )?(?:class|struct|union|enum|enum class) (\w+)(?: final)?(?: :[^;{]*)? ?(?:\{.*)?)");
    std::map<std::string, std::string> places;
    for (const char* folder : {"engine", "game", "tests"})
        ForEachLine(folder, [&](const std::string& path, const std::string& line, const std::string& place) {
            std::smatch name;
            if (!path.ends_with(".h") || !std::regex_match(line, name, definition)) return;
            // try_emplace keeps the first place when the name is there already, so both can be
            // named in the message.
            const auto [first, isNew] = places.try_emplace(name[1], place);
            EXPECT_TRUE(isNew) << name[1] << " stands at " << first->second << " and " << place;
        });
    // Guards the test itself: if the pattern or the folders stopped matching, no duplicates would
    // be found and all would seem well.
    EXPECT_GT(places.size(), 500u);
}

// Rooms that include each other, directly or round a circle, are read, built and changed as one. Their number may only
// fall. No circle leaves its floor: there the linker watches.
TEST(Includes, FewRoomsLeanOnEachOther) {
    std::map<std::string, std::map<std::string, std::string>> included;  // first place of each
    ForEachInclude("game", [&](const std::string& path, const std::string& other, const std::string& place) {
        // Source files count here too, unlike in the test of the order.
        if (other.starts_with("game/")) included[RoomOf(path)].try_emplace(RoomOf(other), place);
    });

    int pairs = 0;
    std::string seen;
    for (const auto& [room, others] : included)
        for (const auto& [other, place] : others) {
            // `room >= other` drops a room's includes of itself and lets each pair count once,
            // from its lesser name. Looking up `included[other]` may add an empty entry during the
            // walk, which a std::map allows without disturbing its iterators.
            if (room >= other || !included[other].contains(room)) continue;
            seen += "\n  " + room + ", " + other + ": " + place + ", " + included[other][room];
            ++pairs;
        }
    EXPECT_LE(pairs, 25) << "rooms that include each other:" << seen;

    std::map<std::string, std::set<std::string>> reached;
    const std::function<void(const std::string&, const std::string&)> walk = [&](const std::string& from,
                                                                                 const std::string& room) {
        // Goes on only from rooms that are new to `from`, which is what ends the recursion on a
        // circle. A room gets into its own set only if some way leads back to it.
        for (const auto& [other, place] : included[room])
            if (reached[from].insert(other).second) walk(from, other);
    };
    for (const std::string& room : order) walk(room, room);
    std::vector<std::string> largest;
    for (const std::string& room : order) {
        std::vector<std::string> circle;
        // A circle is made of the rooms that this one reaches and that reach it in turn. If A
        // includes B, B includes C and C includes A, all three are in reached[A] and each reaches
        // A, so its size is 3.
        for (const std::string& other : reached[room])
            if (reached[other].contains(room)) circle.push_back(other);
        if (circle.size() > largest.size()) largest = circle;
    }
    EXPECT_LE(largest.size(), 12u) << "the largest circle: " << testing::PrintToString(largest);
}
