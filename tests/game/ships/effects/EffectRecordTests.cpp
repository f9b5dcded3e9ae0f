// The promises of game/ships/effects/EffectRecords.h.
#include "game/ships/effects/EffectRecords.h"

#include <gmock/gmock.h>

#include "engine/files/Files.h"

// Each text breaks one rule, and the error must name the place as well as the fault. Only a part
// of the message is compared, so it may say more.
TEST(EffectRecords, BrokenOnesAreRefusedWithTheirPlace) {
    const struct {
        const char *json, *problem;
    } cases[] = {
        {R"({"systems": {"Dust": {"sprit": "puff"}}})", "systems.Dust: \"sprit\" is unknown"},
        {R"({"systems": {"Dust": {"sprite": "puf"}}})", "systems.Dust.sprite: \"puf\" is none of puff"},
        {R"({"systems": {"Dust": {"life": [3, 2]}}})", "systems.Dust.life: the first number is above the second"},
        {R"({"systems": {"Dust": {"colours": [[0, "white", 1, 0]]}}})", "colours[0]: a colour like"},
        {R"({"systems": {"Dust": {"rate": 1e300}}})", "systems.Dust.rate: the number is out of all bounds"},
        {R"({"effects": {"bump": {"systems": ["Dust"]}}})", "effects.bump: \"Dust\" is no system"},
        {R"({"systems": {"Dust": {"life": 8}}, "effects": {"bump": {"systems": ["Dust"], "duration": 5}}})",
         "effects.bump: \"Dust\" lives longer than the effect"},
        {R"({"trails": {"Dust": {"rate": 8}}})", "trails.Dust: \"rate\" is unknown"},
    };
    // The try is the whole body of the loop. A text that is read without complaint reaches
    // ADD_FAILURE, and the remaining cases still run.
    for (const auto& [json, problem] : cases) try {
            EffectRecords::Read(json);
            ADD_FAILURE() << json;
        } catch (const std::exception& error) { EXPECT_THAT(error.what(), testing::HasSubstr(problem)); }
}

// Reads the real content file, so a broken record there fails this test too. Further effects in
// the file do no harm, and dustVFX and dust_VFX are two separate entries.
TEST(EffectRecords, TheGameHasEveryEffectThatItNames) {
    const EffectRecords records = EffectRecords::Read(Files::ReadText(Files::Content() / "effects/effects.json"));
    for (const char* name :
         {"explosionVFX", "destructionVFX", "splash_VFX", "partTerrainBump", "detach_VFX", "deployVFX", "dustVFX",
          "dust_VFX", "groundEffect", "waterBlastEffect", "FlameTrenchSmoke"})
        EXPECT_TRUE(records.effects.contains(name)) << name;
}
