#include "engine/fields/Json.h"

#include <charconv>
#include <cmath>

#include <nlohmann/json.hpp>

JsonError::JsonError(std::string problem, std::string place)
    : std::runtime_error(place.empty() ? problem : place + ": " + problem),
      problem(std::move(problem)),
      place(std::move(place)) {}

JsonError JsonError::Within(std::string_view outer) const {
    const bool joined = place.empty() || place[0] == '[';
    return JsonError(problem, std::string(outer) + (joined ? "" : ".") + place);
}

Json ParseJson(std::string_view text) {
    try {
        return Json::parse(text, nullptr, true, true);
    } catch (const nlohmann::json::parse_error& error) {
        std::size_t line = 1, column = 1;
        for (std::size_t i = 0; i + 1 < error.byte && i < text.size(); ++i)
            text[i] == '\n' ? ++line, column = 1 : ++column;
        std::string what = error.what();
        const auto cause = what.rfind(": ");
        throw JsonError("line " + std::to_string(line) + ", column " + std::to_string(column) +
                        (cause == std::string::npos ? "" : what.substr(cause)));
    }
}

std::string WriteJson(const Json& json, bool pretty) {
    return json.dump(pretty ? 2 : -1, ' ', false, Json::error_handler_t::replace);
}

namespace json {
namespace {
[[noreturn]] void WrongKind(const char* wanted, const Json& json) {
    throw JsonError(std::string(wanted) + " is wanted, not " +
                    (json.is_string()    ? "a text"
                     : json.is_object()  ? "an object"
                     : json.is_array()   ? "a list"
                     : json.is_boolean() ? "true or false"
                     : json.is_null()    ? "none"
                                         : "a number"));
}
}

bool IsNone(const Json& json) { return json.is_null(); }
std::size_t Size(const Json& json) { return json.is_array() ? json.size() : (WrongKind("a list", json), 0); }
const Json& At(const Json& json, std::size_t index) { return json[index]; }
Json& Append(Json& json) { return json.push_back(nullptr), json.back(); }
const Json* Find(const Json& json, const std::string& name) {
    if (!json.is_object()) WrongKind("an object", json);
    const auto found = json.find(name);
    return found == json.end() ? nullptr : &*found;
}
Json& Put(Json& json, const std::string& name) { return json[name]; }
void ForEach(const Json& json, void (*visit)(const std::string&, const Json&, void*), void* data) {
    if (!json.is_object()) WrongKind("an object", json);
    for (const auto& [name, value] : json.items()) visit(name, value, data);
}
void Remove(Json& json, const std::string& name) { json.erase(name); }
void MakeArray(Json& json, std::size_t room) {
    json = Json::array();
    json.get_ref<Json::array_t&>().reserve(room);
}
void MakeObject(Json& json, std::size_t room) {
    json = Json::object();
    json.get_ref<Json::object_t&>().reserve(room);
}

void Write(Json& json, bool value) { json = value; }
void Write(Json& json, std::int64_t value) { json = value; }
void Write(Json& json, std::uint64_t value) { json = value; }
void Write(Json& json, double value) { json = value; }
void Write(Json& json, float value) {
    char text[32];
    const auto end = std::to_chars(text, text + sizeof text, value).ptr;
    double shortest = value;
    if (std::isfinite(value)) std::from_chars(text, end, shortest);
    json = shortest;
}
void Write(Json& json, const std::string& value) { json = value; }

bool ReadBool(const Json& json) {
    return json.is_boolean() ? json.get<bool>() : (WrongKind("true or false", json), false);
}
std::int64_t ReadInteger(const Json& json, std::int64_t lowest, std::int64_t highest) {
    if (!json.is_number_integer()) WrongKind("a whole number", json);
    const bool tooLarge = json.is_number_unsigned() && json.get<std::uint64_t>() > std::uint64_t(highest);
    if (tooLarge || json.get<std::int64_t>() > highest || json.get<std::int64_t>() < lowest)
        throw JsonError(json.dump() + " is out of range");
    return json.get<std::int64_t>();
}
std::uint64_t ReadUnsigned(const Json& json, std::uint64_t highest) {
    if (!json.is_number_integer()) WrongKind("a whole number", json);
    if ((!json.is_number_unsigned() && json.get<std::int64_t>() < 0) || json.get<std::uint64_t>() > highest)
        throw JsonError(json.dump() + " is out of range");
    return json.get<std::uint64_t>();
}
double ReadNumber(const Json& json) { return json.is_number() ? json.get<double>() : (WrongKind("a number", json), 0); }
const std::string& ReadText(const Json& json) {
    if (!json.is_string()) WrongKind("a text", json);
    return json.get_ref<const std::string&>();
}
}
