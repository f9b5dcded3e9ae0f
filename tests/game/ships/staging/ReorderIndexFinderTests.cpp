/*
 * Checks which entry FindNearest picks for a position in a list that runs downwards from 0.
 * Spacers take up room but are never the answer.
 */
#include "game/ships/staging/ReorderIndexFinder.h"

#include <gtest/gtest.h>

TEST(ReorderIndexFinder, FindsTheEntryWhoseMiddleIsNearest) {
    using Item = ReorderItem<int>;
    const std::vector<Item> list = {Item::Object(1, 100), Item::Spacer(10), Item::Object(2, 100)};  // -50 and -160
    const struct {
        const char* name;
        float position;
        int found;
    } cases[] = {{"above all", 500, 1}, {"below all", -500, 2}, {"nearer to the first", -104, 1}, {"halfway", -105, 2}};
    // At -104 the middles are 54 and 56 away. At -105 both are 55 away, and the later entry wins.
    for (const auto& [name, position, found] : cases) EXPECT_EQ(FindNearest(list, position, -1), found) << name;
    EXPECT_EQ(FindNearest<int>({Item::Spacer(10)}, 0, -1), 0);
}
