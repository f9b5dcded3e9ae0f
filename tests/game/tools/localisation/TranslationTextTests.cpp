/*
 * Fills the placeholders of a translated sentence and compares the outcome with the expected text.
 * FromString makes the sentence, InjectPlanet puts in the numbered forms of a planet's name,
 * Inject puts in a plain value under one name, and ToString gives the result.
 */
#include "game/tools/localisation/TranslationText.h"

#include <gtest/gtest.h>

TEST(TranslationText, FillsPlaceholdersInOnePass) {
    const auto earth = TranslationText({{0, "Earth"}, {1, "Earth's"}, {2, "the Earth"}});
    const auto mars = TranslationText({{0, "Mars"}, {1, "Mars's"}});
    // Has no form 0, so a plain %planet% falls back to form 1. That form contains placeholders
    // itself, and they must come out unfilled.
    const auto odd = TranslationText({{1, "%planet% of %planet{1}%"}});
    const struct {
        const char* text;
        TranslationText planet;
        const char* filled;
    } cases[] = {
        {"Entered %planet{1}% lower atmosphere", earth, "Entered Earth's lower atmosphere"},
        {"Landed on the surface of %planet{2}%", earth, "Landed on the surface of the Earth"},
        {"Landed on the surface of %planet{2}%", mars, "Landed on the surface of Mars"},
        {"%planet%, %planet{0}%, %planet%", mars, "Mars, Mars, Mars"},
        {"%planet{}% %planet{99999999999}%", mars, "Mars Mars"},
        {"100%planet%, %%planet%%", mars, "100Mars, %Mars%"},
        {"%planet{1% %planets% %Planet%", mars, "%planet{1% %planets% %Planet%"},
        {"%planet%!", odd, "%planet% of %planet{1}%!"},
        {"to %planet%", TranslationText(), "to "},
    };
    for (const auto& [text, planet, filled] : cases)
        EXPECT_EQ(TranslationText::FromString(text).InjectPlanet(planet).ToString(), filled) << text;
}

TEST(TranslationText, FillsSeveralPlaceholdersOneAfterTheOther) {
    const auto text = TranslationText::FromString("Recovered %count% (%names%, %count%)");
    // The %count% brought in by the names arrives after count was filled, so it stays as written.
    EXPECT_EQ(text.Inject("2", "count").Inject("Ann, %count%", "names").ToString(), "Recovered 2 (Ann, %count%, 2)");
    EXPECT_EQ(TranslationText::FromString("%a{0}%").Inject("x", "a").ToString(), "%a{0}%");
}
