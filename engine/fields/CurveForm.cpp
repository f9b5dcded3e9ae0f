/*
 * Writes a curve as one text and reads it back key by key, with the four numbers in the same order
 * both ways.
 */
#include "engine/fields/CurveForm.h"

#include "engine/math/NumberText.h"

std::string TextForm<Curve>::Write(const Curve& curve) {
    std::string text;
    for (const auto& key : curve.keys) {
        if (!text.empty()) text += "; ";
        text += WithCommas({DecimalText(key.time, 6), DecimalText(key.value, 6), DecimalText(key.slopeIn, 6),
                            DecimalText(key.slopeOut, 6)});
    }
    return text;
}

Curve TextForm<Curve>::Read(std::string_view text) {
    Curve curve;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(';'), text.size());
        CommaTexts numbers(text.substr(0, end));
        // The braces matter: they make the four Next calls run from left to right, which function
        // arguments do not promise.
        curve.keys.push_back(
            {numbers.Next<float>(), numbers.Next<float>(), numbers.Next<float>(), numbers.Next<float>()});
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return curve;
}
