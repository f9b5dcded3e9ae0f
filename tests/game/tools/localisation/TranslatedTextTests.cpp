/*
 * Checks that a label shows the text its selector names and follows a change of language, even
 * while its button is switched off.
 */
#include "game/tools/localisation/TranslatedText.h"

#include "engine/canvas/TextElement.h"
#include "game/tools/localisation/LanguageManager.h"
#include "tests/engine/TestScene.h"

class TranslatedTextTest : public SceneTest {
protected:
    // The language outlives the scene, so later tests would otherwise start with the last one
    // chosen.
    ~TranslatedTextTest() override { LanguageManager::LoadAndSetLanguage({}); }
};

TEST_F(TranslatedTextTest, FollowsTheLanguageEvenWhileHidden) {
    const TranslationVariable resolution(TranslationText::FromString("1920x1080"));
    // An empty selector and the key "None" leave the designed text alone, while a misspelt key
    // empties it. Plain text reads the same in both languages.
    const struct {
        TranslationVariable shown;
        const char *english, *german;
    } cases[] = {
        {{}, "designed", "designed"},
        {resolution, "1920x1080", "1920x1080"},
        {TranslationVariable::OfKey("Cancel"), "Cancel", "Abbrechen"},
        {TranslationVariable::OfKey("None"), "designed", "designed"},
        {TranslationVariable::OfKey("Misspelt"), "", ""},
    };
    for (const auto& [shown, english, german] : cases) {
        SCOPED_TRACE(shown.key);
        SceneObject& button = scene.Add("button");
        TextElement& text = button.AddChild("label").Add<TextElement>();
        text.text = "designed";
        // The selector is set while the component is being added, so it is there before the first
        // frame.
        button.Add<TranslatedText>([&](TranslatedText& made) { made.selector = shown; });
        RunFrames(1);
        EXPECT_EQ(text.text, english);
        // Hidden before the language changes, and no frame runs after that, so the text must
        // change at once.
        button.SetActive(false);
        LanguageManager::LoadAndSetLanguage({"German"});
        EXPECT_EQ(text.text, german);
        LanguageManager::LoadAndSetLanguage({});
    }
}
