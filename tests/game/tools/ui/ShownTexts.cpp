/*
 * Searches the texts on the canvas for faults of layout and language. TextFaultsInAllLanguages
 * loads a language, calls show and has Faults judge what is there. Faults takes its list from
 * ShownTexts, where each text comes with its ink: the part of its rectangle that is written on and
 * that the masks let through. Nothing here runs a frame, so show itself has to bring the screen to
 * the state that is to be measured.
 */
#include "tests/game/tools/ui/ShownTexts.h"

#include <algorithm>
#include <set>

#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/ImageElement.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/TextElement.h"
#include "engine/input/Input.h"
#include "engine/text/Fonts.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/localisation/TranslationBinder.h"
#include "game/tools/ui/Look.h"
#include "game/tools/ui/screens/MenuScreen.h"

namespace {
constexpr float leastSize = 12;  // pixels
constexpr float touching = 3;    // pixels that two texts may share: letters don't fill their lines

struct Shown {
    const TextElement* text;
    Rect ink;  // pixels
};

// Sides are cut off at zero, so areas that do not meet give a width or height of 0 and not a
// negative one.
Rect Shared(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.f, std::min(a.right(), b.right()) - x), std::max(0.f, std::min(a.top(), b.top()) - y)};
}

// What is written, as far as its masks let it be seen
Rect InkOf(const TextElement& text) {
    const Rect own = text.rect().rect(), world = text.rect().WorldRect();
    const float scale = own.width > 0 ? world.width / own.width : 1, top = text.CornerOfBlock().y - own.y;
    float widest = 0;
    for (const TextLine& line : text.Block().lines) widest = std::max(widest, line.width);
    // A rectangle 200 wide whose longest line is 120 has 80 to spare, so centred text begins at
    // 40. At a scale of 0.5 its ink starts 20 pixels from the left edge and is 60 wide.
    const float spare = own.width - widest;
    const float left = text.align == TextElement::Align::Left    ? 0
                       : text.align == TextElement::Align::Right ? spare
                                                                 : spare / 2;
    const float height = text.Block().height();
    Rect ink{world.x + left * scale, world.y + (top - height) * scale, widest * scale, height * scale};
    // Masks can be nested, so the way goes from the text's own object up to the root. A row
    // scrolled out of its list ends with ink of no height, and so cannot lie over anything.
    for (const SceneObject* at = &text.object(); at; at = at->parent())
        if (at->Get<Mask>()) ink = Shared(ink, at->Get<RectTransform>()->WorldRect());
    return ink;
}

// Parts are pictures. Where nothing is drawn, their names stand there.
bool StandsForPicture(const TextElement& text) {
    const SceneObject& tile = *text.object().parent();
    // The picture may be the parent or one of its children. It counts if it is slate and lies
    // under the middle of the text.
    const auto isTile = [middle = text.rect().WorldRect().centre()](const SceneObject* one) {
        const auto* image = one->Get<ImageElement>();
        return image && image->colour == Look::slate && image->rect().Contains(middle);
    };
    return isTile(&tile) || std::ranges::any_of(tile.children(), isTile);
}

std::vector<Shown> ShownTexts() {
    std::vector<Shown> shown;
    for (const CanvasTree::Element& element : CanvasTree::All()) {
        const auto* text = dynamic_cast<const TextElement*>(element.graphic);
        if (!text || text->colour.a <= 0 || text->PlainText().empty() || StandsForPicture(*text)) continue;
        shown.push_back({text, InkOf(*text)});  // also what a list hides until it is scrolled
    }
    return shown;
}

bool EndsInDots(const TextElement& text) {
    // Sets the dots in the text's own font and size to learn their glyph and face, then compares
    // them with the last letter laid out. Words that themselves end in dots are not cut.
    TextBlock dots;
    dots.Set(MarkedText::WithoutTags("…", text.size), Fonts::Find(text.font));
    const auto& letters = text.Block().letters;
    return !text.PlainText().ends_with("…") && !letters.empty() && letters.back().glyph == dots.letters[0].glyph &&
           letters.back().face == dots.letters[0].face;
}

bool IsTooSmall(const Shown& shown) {
    const float scale = shown.text->rect().WorldRect().height / shown.text->rect().height();
    return std::ranges::any_of(shown.text->Block().letters, [&](const Letter& letter) {
        return letter.kind == Letter::Kind::Glyph && letter.size * scale < leastSize;
    });
}

// Those that the language says otherwise
std::set<std::string> EnglishOnly() {
    // Compares the words and not the keys: a default text that the loaded language also uses,
    // under whatever key, is no fault.
    std::set<std::string> english, own;
    for (const auto& [key, text] : Loc::GetTranslation().fields) own.insert(text.ToString());
    for (const auto& [key, text] : TranslationBinder::CreateDefault().fields)
        if (!own.contains(text.ToString())) english.insert(text.ToString());
    return english;
}

std::string Faults() {
    const std::vector<Shown> all = ShownTexts();
    const std::set<std::string> english = EnglishOnly();
    const Rect screen{0, 0, float(Screen::width()), float(Screen::height())};
    std::string faults = all.empty() ? "nothing to read\n" : "";
    const auto report = [&](const char* fault, const Shown& one) {
        faults += fault + (": " + one.text->PlainText()) + "\n";
    };
    for (std::size_t i = 0; i < all.size(); ++i) {
        const Shown& one = all[i];
        if (EndsInDots(*one.text)) report("cut", one);
        if (IsTooSmall(one)) report("too small", one);
        // Text wholly beside the screen is not reported, and one pixel is left for rounding. On a
        // screen 1920 wide, ink from 1900 to 1950 shows 20 of its 50 pixels and is reported.
        const float seen = Shared(one.ink, screen).width;
        if (seen > 0 && seen < one.ink.width - 1) report("leaves the screen", one);
        if (english.contains(one.text->PlainText())) report("English", one);
        // Looks only at earlier texts, so each pair is reported once.
        for (std::size_t other = 0; other < i; ++other) {
            const Rect both = Shared(one.ink, all[other].ink);
            const bool onOneScreen =
                one.text->object().GetAbove<MenuScreen>() == all[other].text->object().GetAbove<MenuScreen>();
            if (onOneScreen && both.width > touching && both.height > touching)
                report(("over \"" + all[other].text->PlainText() + "\"").c_str(), one);
        }
    }
    return faults;
}
}

std::string TextFaultsInAllLanguages(const std::function<void()>& show) {
    std::string faults;
    for (const LanguageRef& language : LanguageManager::GetOfficialLanguages()) {
        // The language has to be set before show, as the texts are made or filled in there.
        LanguageManager::LoadAndSetLanguage(language);
        show();
        if (const std::string found = Faults(); !found.empty()) faults += language.codeName + "\n" + found;
    }
    LanguageManager::LoadAndSetLanguage({});
    return faults;
}
