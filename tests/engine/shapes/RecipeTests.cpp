/*
 * Checks the recipe language by its complaints and by where its copy words put things. Both tests
 * build through RecipeShape, whose constructor does the reading, the taking of kits and the
 * building, so a mistake at any of these stages comes out as an exception from there.
 */
#include <gmock/gmock.h>

#include "tests/engine/shapes/RecipeShape.h"

using testing::HasSubstr;
using testing::StartsWith;

TEST(Recipe, NamesFileAndLineOfAMistake) {
    // RecipeShape puts two lines ahead of the recipe, so its first line counts as 3.
    const struct {
        const char *recipe, *complaint;
    } cases[] = {
        {"box m 1,2,3\nbox wood 1,2,3", "4: no material is called 'wood'"},
        {"blob m 1", "3: no shape or kit is called 'blob'"},
        {"box m 1,two,3", "3: '1,two,3' is not a list of numbers"},
        {"box m 1,2", "3: box is written: box material w,h,d,b"},
        {"box", "3: box needs a material"},
        {"slab m 1 0,0 1,1", "3: slab is written"},
        {"box m 1,2,3 @1,2", "3: '1,2' should be x,y,z"},
        {"kit loop\n loop\nloop", "4: kit 'loop' holds itself"},
        {"x2 piece lid", "3: a piece moves by itself"},
        {"x0 box m 1,2,3", "3: 'x0': so many copies can't be made"},
        {"material m white", "3: 'white' should be a colour like #E9E6DF"},
        {"top 1", "3: top needs two numbers"},
    };
    for (const auto& [recipe, complaint] : cases) {
        SCOPED_TRACE(recipe);
        try {
            RecipeShape made(recipe);
            ADD_FAILURE() << "no complaint";
        } catch (const std::exception& problem) {
            EXPECT_THAT(problem.what(), StartsWith("Test.shape:" + std::string(complaint)));
        }
    }
}

TEST(Recipe, PutsCopiesWhereTheWordsSay) {
    // row3:1,2,3 moves the third copy twice: 0,0,2 plus 2,4,6 is 2,4,8. x4 turns by 90 degrees, so
    // the last of four stands at 270, on -x.
    const struct {
        const char* copies;
        Double3 last;  // where a copy of something at 0,0,2 ends up
    } cases[] = {
        {"x4", {-2, 0, 0}},  // round y from z over x
        {"x1+90", {2, 0, 0}},         {"fan3:45", {2, 0, 0}},        {"row3:1,2,3", {2, 4, 8}},
        {"mz", {0, 0, -2}},           {"mx row2:1,0,0", {-1, 0, 2}},  // the nearest word comes first
        {"row2:1,0,0 mx", {1, 0, 2}},
    };
    for (const auto& [copies, last] : cases) {
        SCOPED_TRACE(copies);
        const RecipeShape made("kit dot\n box m 1,1,1\n" + std::string(copies) + " dot @0,0,2");
        // The copies of the kit leave marks, the last copy's at the end; column 3 of the matrix is
        // the position.
        const glm::dvec3 place = made.shape.marks.back().place[3];
        EXPECT_LT(Double3::Distance(FromGlm(place), last), 1e-9);
    }
}
