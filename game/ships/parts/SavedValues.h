// What a part module saves: one table, a line a value.
//
//   SavedValues EngineModule::Saved() {
//       return {SavedFlag("engine_on", engineOn), SavedShare("throttle_limit", throttleLimit)};
//   }
//
// A new line goes to the end: older saves lack it and keep the others. Numbers become short texts that read back
// exactly. What can't be read throws, and changes nothing.
#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>
#include <string>

#include "engine/fields/Json.h"
#include "engine/math/NumberText.h"
#include "game/ships/parts/PartModules.h"

struct SavedValue {
    std::string key;
    std::function<std::string()> write;
    std::function<void(const std::string&)> read;
};

template <class T> std::string ExactText(T number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof(text), number).ptr};
}

template <class T> void ReadNumber(const std::string& text, T& number) {
    decltype(+number) read;
    if (!ReadNumberText(text, read) || !std::isfinite(read)) throw JsonError("\"" + text + "\" is no number");
    number = read;
}

// Also one that others watch
template <class T> SavedValue SavedNumber(std::string key, T& number) {
    return {std::move(key), [&number] { return ExactText(+number); },
            [&number](const std::string& text) { ReadNumber(text, number); }};
}

// 0 to 1; beyond that, the nearest
template <class T> SavedValue SavedShare(std::string key, T& share) {
    return {std::move(key), [&share] { return ExactText(+share); },
            [&share](const std::string& text) {
                ReadNumber(text, share);
                share = std::clamp(share, T(0), T(1));
            }};
}

// A whole number or a named state: one that doesn't exist changes nothing.
template <class T> SavedValue SavedChoice(std::string key, T& choice, int first, int last) {
    return {std::move(key), [&choice] { return std::to_string(int(choice)); },
            [&choice, first, last](const std::string& text) {
                int read = first;
                ReadNumber(text, read);
                if (read < first || read > last) throw JsonError("there is no " + text);
                choice = T(read);
            }};
}

// Switches: some are saved as 1 and 0, others as words.
SavedValue SavedFlag(std::string key, bool& flag);
SavedValue SavedWord(std::string key, bool& flag);  // read in any letter case, with blanks around it
