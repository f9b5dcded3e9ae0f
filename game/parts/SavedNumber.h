// Numbers in the saved variables of part modules: short texts that read back exactly.
#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string>
#include <vector>

#include "engine/math/NumberText.h"

template <class T> std::string SavedNumber(T value) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof(text), value).ptr};
}

// What is missing or no finite number changes nothing.
template <class T> void ReadSavedNumber(const std::vector<std::string>& values, std::size_t index, T& number) {
    T read;
    if (index < values.size() && ReadNumberText(values[index], read) && std::isfinite(read)) number = read;
}

// 0 to 1; beyond that, the nearest
template <class T> void ReadSavedShare(const std::vector<std::string>& values, std::size_t index, T& share) {
    ReadSavedNumber(values, index, share);
    share = std::clamp(share, T(0), T(1));
}

inline std::string SavedFlag(bool value) { return value ? "1" : "0"; }
inline void ReadSavedFlag(const std::vector<std::string>& values, std::size_t index, bool& flag) {
    if (index < values.size()) flag = values[index] == "1";
}

// Other switches are saved as words.
inline std::string SavedWord(bool value) { return value ? "True" : "False"; }
inline void ReadSavedWord(const std::vector<std::string>& values, std::size_t index, bool& flag) {
    if (index >= values.size()) return;
    std::string word = values[index];
    std::ranges::transform(word, word.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    if (word == "true" || word == "false") flag = word == "true";
}
