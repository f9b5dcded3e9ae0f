// Enumerations that stand in files by name. After the enumeration, outside any namespace:
//
//   enum class Tolerance { Low, High };
//   NAMED_VALUES(Tolerance, Low, High)
#pragma once

#include "engine/fields/Fields.h"

template <class T> struct NamedValue {
    std::string_view name;
    T value;
};

// A value that isn't listed is written as its number, such as "7", which ValueOf refuses unless an
// entry has that name. If two entries share a value, the first one's name is written.
template <class T, std::size_t N> std::string NameOf(const NamedValue<T> (&all)[N], T value) {
    for (const auto& one : all)
        if (one.value == value) return std::string(one.name);
    return std::to_string(std::int64_t(value));
}
// Names must match exactly, upper and lower case included. The names passed on the way are
// gathered for the error: "Mid" is none of Low, High.
template <class T, std::size_t N> T ValueOf(const NamedValue<T> (&all)[N], std::string_view name) {
    std::string known;
    for (const auto& one : all) {
        if (one.name == name) return one.value;
        known += (known.empty() ? "" : ", ") + std::string(one.name);
    }
    throw JsonError("\"" + std::string(name) + "\" is none of " + known);
}

// The name in files is the enumerator's own spelling, so renaming an enumerator makes files with
// the old name unreadable.
#define NAMED_VALUES_ENTRY(Type, value) {#value, Type::value},
#define NAMED_VALUES(Type, ...)                                                                         \
    template <> struct TextForm<Type> {                                                                 \
        static constexpr NamedValue<Type> all[] = {FIELDS_EACH(NAMED_VALUES_ENTRY, Type, __VA_ARGS__)}; \
        static std::string Write(Type value) { return NameOf(all, value); }                             \
        static Type Read(std::string_view name) { return ValueOf(all, name); }                          \
    };
