/*
 * Splits text with tags in angle brackets into plain text and stretches, each with its first byte,
 * style and sprite. Parse cuts at each '<' and hands the tag to Tags, which keeps the open values
 * in piles; `begin` then starts a stretch in the style on top of them. What Tags refuses stays in
 * the text as written.
 */
#include "engine/text/MarkedText.h"

#include <charconv>

namespace {
std::optional<float> Number(std::string_view text) {
    float value;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be a number: "12px" and an empty text give nothing.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}

// The text within quotes after `name=`, or nothing.
std::string Quoted(std::string_view tag, std::string_view name) {
    const auto at = tag.find(std::string(name) + "=\"");
    if (at == std::string_view::npos) return "";
    const auto start = at + name.size() + 2, end = tag.find('"', start);
    return end == std::string_view::npos ? "" : std::string(tag.substr(start, end - start));
}

// Every kind of tag has a pile of its own, so that they may cross.
class Tags {
public:
    explicit Tags(float size) : baseSize(size) {}

    // Returns whether the tag was understood; on false the piles are unchanged and Parse shows the
    // tag as text.
    bool Take(std::string_view tag) {
        if (tag.starts_with('/')) return Close(tag.substr(1));
        const auto sign = tag.find('=');
        const std::string_view kind = tag.substr(0, sign);
        const std::string_view value = sign == std::string_view::npos ? "" : tag.substr(sign + 1);
        if (kind == "b" && value.empty()) return ++bold, true;
        if (kind == "color") return OpenColour(value);
        if (kind == "size" && value.ends_with('%')) {
            const auto percent = Number(value.substr(0, value.size() - 1));
            // Of the base size, not the size now open: with base 20, 50% gives 10 even inside a
            // size of 40.
            return percent && (sizes.push_back(baseSize * *percent / 100), true);
        }
        std::vector<float>* const pile = PileOf(kind);
        const auto number = Number(value);
        return pile && number && (pile->push_back(*number), true);
    }

    TextStyle Style() const {
        const auto top = [](const auto& pile, auto none) { return pile.empty() ? none : pile.back(); };
        return {top(sizes, baseSize), colours.empty() ? std::nullopt : std::optional(colours.back()), bold > 0,
                top(spacings, 0.0f), top(indents, 0.0f)};
    }

private:
    std::vector<float>* PileOf(std::string_view kind) {
        return kind == "size" ? &sizes : kind == "cspace" ? &spacings : kind == "indent" ? &indents : nullptr;
    }
    bool OpenColour(std::string_view value) {
        try {
            colours.push_back(Colour::FromHex(value));
            // A value that FromHex throws on makes the tag plain text and doesn't end the parsing.
            return true;
        } catch (const std::exception&) { return false; }
    }
    // A known closing tag with nothing open is still taken, so it vanishes from the text and
    // changes nothing.
    bool Close(std::string_view kind) {
        if (kind == "b") return bold -= bold > 0, true;
        if (kind == "color") return colours.empty() || (colours.pop_back(), true);
        std::vector<float>* const pile = PileOf(kind);
        return pile && (pile->empty() || (pile->pop_back(), true));
    }

    const float baseSize;
    int bold = 0;
    std::vector<float> sizes, spacings, indents;
    std::vector<Colour> colours;
};
}

MarkedText MarkedText::WithoutTags(std::string_view text, float size) {
    MarkedText result{std::string(text), {{0, {}, ""}}};
    result.stretches[0].style.size = size;
    return result;
}

MarkedText MarkedText::Parse(std::string_view text, float size) {
    MarkedText result;
    Tags tags(size);
    const auto begin = [&](std::string sprite) {
        const TextStyle style = tags.Style();
        auto& stretches = result.stretches;
        // A stretch that got no text is dropped before the styles are compared. In "a<b></b>c" the
        // bold one goes, and "c" carries on the stretch of "a".
        if (!stretches.empty() && stretches.back().start == int(result.plain.size())) stretches.pop_back();
        const bool goesOn =
            !stretches.empty() && sprite.empty() && stretches.back().sprite.empty() && stretches.back().style == style;
        if (!goesOn) stretches.push_back({int(result.plain.size()), style, std::move(sprite)});
    };
    // Gives even an empty text its one stretch, at 0.
    begin("");
    while (!text.empty()) {
        const auto open = text.find('<');
        result.plain += text.substr(0, open);
        if (open == std::string_view::npos) break;
        text.remove_prefix(open);
        const auto close = text.find('>');
        // Without a closing bracket the tag is empty, which Take refuses, so "a < b" keeps its
        // sign.
        const std::string_view tag = close == std::string_view::npos ? "" : text.substr(1, close - 1);
        if (tag.starts_with("sprite=")) {
            begin(Quoted(tag, "sprite") + "/" + Quoted(tag, "name"));
            // The blank holds the sprite's place in the plain text; the next `begin` keeps the
            // following text out of its stretch.
            result.plain += ' ';
            begin("");
        } else if (tags.Take(tag)) {
            begin("");
        } else {
            // Passes over the sign alone, so that a real tag further on is still found: in "2 < 3
            // <b>" the second one works.
            result.plain += '<';
            text.remove_prefix(1);
            continue;
        }
        // `close` is a real place here, as a tag without an end was refused above.
        text.remove_prefix(close + 1);
    }
    return result;
}
