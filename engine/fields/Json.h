// JSON without its weight: most files only pass values along. Include <nlohmann/json.hpp> where you build some.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

#include <nlohmann/json_fwd.hpp>

using Json = nlohmann::ordered_json;  // fields keep their declared order

// A value of the wrong kind, with the place it stands at: "modules[2].thrust: a number is wanted, not a text".
class JsonError : public std::runtime_error {
public:
    explicit JsonError(std::string problem, std::string place = "");
    JsonError Within(std::string_view outer) const;  // the same error, seen from one level further out

private:
    std::string problem, place;
};

// Throws a JsonError that names line and column.
Json ParseJson(std::string_view text);
std::string WriteJson(const Json& json, bool pretty);

namespace json {
bool IsNone(const Json& json);
std::size_t Size(const Json& json);  // of an array; anything else is a JsonError
const Json& At(const Json& json, std::size_t index);
Json& Append(Json& json);                                     // makes it an array
const Json* Find(const Json& json, const std::string& name);  // of an object; anything else is a JsonError
Json& Put(Json& json, const std::string& name);               // makes it an object
void ForEach(const Json& json, void (*visit)(const std::string&, const Json&, void*), void* data);
void Remove(Json& json, const std::string& name);
void MakeArray(Json& json, std::size_t room = 0);
void MakeObject(Json& json, std::size_t room = 0);

void Write(Json& json, bool value);
void Write(Json& json, std::int64_t value);
void Write(Json& json, std::uint64_t value);
void Write(Json& json, double value);
void Write(Json& json, float value);  // the shortest text that reads back as the same float
void Write(Json& json, const std::string& value);
bool ReadBool(const Json& json);
std::int64_t ReadInteger(const Json& json, std::int64_t lowest, std::int64_t highest);
std::uint64_t ReadUnsigned(const Json& json, std::uint64_t highest);
double ReadNumber(const Json& json);
const std::string& ReadText(const Json& json);
}
