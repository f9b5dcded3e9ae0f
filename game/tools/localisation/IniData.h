// A translation file as a document: texts by section and key, in order, with the comments and blank lines around them.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

// Keeps the order in which names were first set.
template <class T> class NamedList {
public:
    T& GetOrAdd(const std::string& name) {
        const auto [place, isNew] = places.try_emplace(name, all.size());
        if (isNew) all.emplace_back(name, T());
        return all[place->second].second;
    }
    const T* Find(const std::string& name) const {
        const auto place = places.find(name);
        return place == places.end() ? nullptr : &all[place->second].second;
    }
    auto begin() const { return all.begin(); }
    auto end() const { return all.end(); }
    bool empty() const { return all.empty(); }

private:
    std::vector<std::pair<std::string, T>> all;
    std::unordered_map<std::string, std::size_t> places;
};

struct IniEntry {
    std::string value;                                 // lines are parted by "\n"
    std::optional<std::string> comment, afterComment;  // before its line, behind its value
    int blankLinesBefore = 0;
};

struct IniSection {
    NamedList<IniEntry> entries;
    std::optional<std::string> comment;
    int blankLinesBefore = 0;
};

struct IniData {
    IniSection globals;  // what stood before the first section: never written
    NamedList<IniSection> sections;
};
