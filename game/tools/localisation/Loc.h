// Every text that the player reads, in the current language, a function for each key:
//
//   message.Show(Loc::Out_Of_Fuel());
//   title.text = Loc::Landed_On_The_Surface().InjectPlanet(planet.GetDisplayName());
//
// The keys and their English texts stand in content/Translations/English.txt: add new ones there.
// Main thread only.
#pragma once

#include "game/tools/localisation/TranslationText.h"

class Zarvo_Translation;

class Loc {
public:
#define TEXT(key) \
    static TranslationText key() { return Text(#key); }
#include "game/tools/localisation/TextKeys.inc"
#undef TEXT

    // The whole table of the current language, exchanged by the language manager
    static const Zarvo_Translation& GetTranslation();
    static void Use(std::shared_ptr<const Zarvo_Translation> translation);  // none: English

private:
    static TranslationText Text(std::string_view key);
};
