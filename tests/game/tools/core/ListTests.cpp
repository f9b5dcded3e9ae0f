/*
 * Checks the list helpers at their edges, such as indexes outside the list, NaN and empty lists,
 * and a dictionary whose JSON holds a key twice.
 */
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "game/tools/core/ListUtility.h"
#include "game/tools/core/SerializedDictionary.h"

TEST(Lists, TakeItemsAtAnyIndex) {
    std::vector<int> list{1, 2, 3};
    // Indexes outside go to the nearer end: -5 to the front, 9 to the back.
    InsertClamped(list, -5, 0);
    InsertClamped(list, 9, 4);
    EXPECT_EQ(list, (std::vector{0, 1, 2, 3, 4}));
    MoveToEnd(list, 1);
    EXPECT_EQ(list, (std::vector{0, 2, 3, 4, 1}));
    list.clear();
    // Index 2 of an empty list first needs two zeros before it.
    InsertPadded(list, 2, 7);
    EXPECT_EQ(list, (std::vector{0, 0, 7}));
}

TEST(Lists, FindTheFirstOfTheGreatest) {
    const float nan = NAN;
    std::vector<float> values{nan, 3, 7, 7, nan, 1};
    const auto itself = [](float value) { return value; };
    // NaN compares false with everything, so a maximum that started from the first item would
    // never leave it.
    EXPECT_EQ(MaxBy(values, itself), &values[2]);
    values.clear();
    EXPECT_EQ(MaxBy(values, itself), nullptr);
    EXPECT_EQ(GetRandomItem(values), nullptr);
}

TEST(SerializedDictionary, AnswersWithTheFirstEntryOfAKey) {
    enum class Info { Plain, Warning };
    SerializedDictionary<Info, std::string> colours;
    SerializedDictionary<Info, std::string>::Fields().Read(
        ParseJson(R"({"items": [{"key": 0, "value": "blue"}, {"key": 0, "value": "green"}]})"), &colours);
    EXPECT_EQ(colours[Info::Plain], "blue");
    EXPECT_THROW(colours[Info::Warning], std::out_of_range);
}
