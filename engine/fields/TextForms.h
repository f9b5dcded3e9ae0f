// Small values that stand in files as one short text: "12.5,40".
//
//   template <> struct TextForm<JointSave> {
//       static std::string Write(const JointSave& joint) { return WithCommas({...}); }
//       static JointSave Read(std::string_view text) {
//           CommaTexts texts(text);
//           return {texts.Next<int>(), texts.Next<std::string>()};   // in braces: read in this order
//       }
//   };
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/math/Double3.h"

template <class T> struct TextForm;

std::string WithCommas(std::initializer_list<std::string> texts);

// Takes a text apart at every comma. More texts than are asked for do no harm.
class CommaTexts {
public:
    explicit CommaTexts(std::string_view text) : all(text), rest(text) {}
    bool IsBlank() const { return all.find_first_not_of(" \t\r\n") == std::string_view::npos; }
    template <class T> T Next();  // int, float, double or std::string. A JsonError when it is missing or no number

private:
    std::string_view all, rest;
    bool ended = false;
};

// Up to 4 decimals. A blank text is the zero vector.
template <> struct TextForm<Vector2> {
    static std::string Write(const Vector2& v);
    static Vector2 Read(std::string_view text);
};
template <> struct TextForm<Vector3> {
    static std::string Write(const Vector3& v);
    static Vector3 Read(std::string_view text);
};
// Up to 6 decimals.
template <> struct TextForm<Double3> {
    static std::string Write(const Double3& v);
    static Double3 Read(std::string_view text);
};
