/*
 * Turns text into a JSON tree and back, and lets other files reach into a tree without the full
 * library header. ParseJson runs the library's event parser over the text; Builder puts each value
 * straight into the result, and a syntax mistake travels back as a Mistake to get its line and
 * column. The Read functions in the json namespace check the kind of a value first and report a
 * wrong one through WrongKind as a JsonError.
 */
#include "engine/fields/Json.h"

#include <charconv>
#include <cmath>

#include <nlohmann/json.hpp>

// The base is built first, so it still reads both parameters before they are moved into the
// members.
JsonError::JsonError(std::string problem, std::string place)
    : std::runtime_error(place.empty() ? problem : place + ": " + problem),
      problem(std::move(problem)),
      place(std::move(place)) {}

// "thrust" within "modules[2]" gives "modules[2].thrust", and "[2].thrust" within "modules" gives
// the same: an index is joined without a dot. An empty place becomes just the outer one.
JsonError JsonError::Within(std::string_view outer) const {
    const bool joined = place.empty() || place[0] == '[';
    return JsonError(problem, std::string(outer) + (joined ? "" : ".") + place);
}

namespace {
constexpr std::size_t mostOpen = 200;  // brackets inside each other

// Carries a syntax mistake out of the parser to ParseJson, which has the text to count lines in.
struct Mistake {
    std::size_t letter;  // the first is 1
    std::string what;
};

// Builds the value as the text is read, and refuses what the library takes: a name that an object has twice, of which
// one would be lost, and endless nesting.
class Builder : public nlohmann::json_sax<Json> {
public:
    // With nothing open yet, the outermost value goes right into the root.
    explicit Builder(Json& root) : next(&root) {}

    bool null() override { return Put(nullptr); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(number_integer_t value) override { return Put(value); }
    bool number_unsigned(number_unsigned_t value) override { return Put(value); }
    bool number_float(number_float_t value, const string_t&) override { return Put(value); }
    bool string(string_t& value) override { return Put(std::move(value)); }
    bool binary(binary_t& value) override { return Put(std::move(value)); }

    bool start_object(std::size_t) override { return Open(Json::object()); }
    bool start_array(std::size_t) override { return Open(Json::array()); }
    bool end_object() override { return open.pop_back(), true; }
    bool end_array() override { return open.pop_back(), true; }
    bool key(string_t& name) override {
        auto& object = open.back()->get_ref<Json::object_t&>();
        const std::size_t before = object.size();
        // A new name adds a null element for the coming value to fill. A known name adds nothing,
        // so the size stays as it was: in {"a":1,"a":2} it is 1 before and after the second "a".
        next = &object[name];
        if (object.size() == before) throw JsonError("\"" + name + "\" stands there twice", Place());
        return true;
    }
    bool parse_error(std::size_t letter, const std::string&, const nlohmann::detail::exception& error) override {
        throw Mistake{letter, error.what()};
    }

private:
    template <class T> bool Put(T&& value) { return *Next() = std::forward<T>(value), true; }
    // In a list each value gets a new last element; elsewhere it goes where the last key, or the
    // root, points.
    Json* Next() { return !open.empty() && open.back()->is_array() ? &json::Append(*open.back()) : next; }
    bool Open(Json&& empty) {
        // The 201st bracket throws before anything is put in its place.
        if (open.size() == mostOpen) throw JsonError("more than " + std::to_string(mostOpen) + " brackets are open");
        // Must come before the push: Next() looks at the innermost container, which is still the
        // parent here.
        Json* made = Next();
        *made = std::move(empty);
        open.push_back(made);
        return true;
    }
    // Where it reads: in each open list and object the last element.
    std::string Place() const {
        std::string path;
        // Leaves out the innermost container, as the error is about that one as a whole. For a
        // name that is twice in the first object of "modules" this gives "modules[0]".
        for (std::size_t i = 0; i + 1 < open.size(); ++i) {
            if (open[i]->is_array()) path += "[" + std::to_string(open[i]->size() - 1) + "]";
            else path += (path.empty() ? "" : ".") + open[i]->get_ref<Json::object_t&>().back().first;
        }
        return path;
    }

    // From the outermost to the innermost. Growing a list or object can move its elements, but
    // only the innermost one grows, so the pointers to those around it stay valid.
    std::vector<Json*> open;
    Json* next;
};
}

Json ParseJson(std::string_view text) {
    Json result;
    Builder builder(result);
    try {
        // The last two arguments refuse anything behind the value and skip comments.
        Json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, true, true);
        return result;
    } catch (const Mistake& mistake) {
        std::size_t line = 1, column = 1;
        for (std::size_t i = 0; i + 1 < mistake.letter && i < text.size(); ++i)
            text[i] == '\n' ? ++line, column = 1 : ++column;
        const auto cause = mistake.what.rfind(": ");
        throw JsonError("line " + std::to_string(line) + ", column " + std::to_string(column) +
                        (cause == std::string::npos ? "" : mistake.what.substr(cause)));
    }
}

std::string WriteJson(const Json& json, bool pretty) {
    // An indent of -1 puts everything on one line. Bytes that are no UTF-8 are replaced; the
    // library would otherwise throw and nothing could be saved.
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
// The index must be below Size(json); it isn't checked here.
const Json& At(const Json& json, std::size_t index) { return json[index]; }
// A null becomes a list by the push. The reference holds until the list has to grow beyond its
// room.
Json& Append(Json& json) { return json.push_back(nullptr), json.back(); }
// A missing name gives nullptr, but a name whose value is null gives a pointer to that null.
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
// Drops what json held. Room for all elements to come also keeps references from Append valid
// while they are added.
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
// Goes through the shortest text, as 0.1f widened to a double would be written as
// 0.10000000149011612; read back from "0.1" it is written as 0.1. Infinity and NaN skip this step.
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
    // Compared as unsigned first: 18446744073709551615 would turn into -1 as a signed number and
    // could pass the range check.
    const bool tooLarge = json.is_number_unsigned() && json.get<std::uint64_t>() > std::uint64_t(highest);
    if (tooLarge || json.get<std::int64_t>() > highest || json.get<std::int64_t>() < lowest)
        throw JsonError(json.dump() + " is out of range");
    return json.get<std::int64_t>();
}
std::uint64_t ReadUnsigned(const Json& json, std::uint64_t highest) {
    if (!json.is_number_integer()) WrongKind("a whole number", json);
    // The sign is checked first, since -1 would turn into the largest unsigned number.
    if ((!json.is_number_unsigned() && json.get<std::int64_t>() < 0) || json.get<std::uint64_t>() > highest)
        throw JsonError(json.dump() + " is out of range");
    return json.get<std::uint64_t>();
}
// Takes whole numbers too; beyond 2^53 they may be rounded.
double ReadNumber(const Json& json) { return json.is_number() ? json.get<double>() : (WrongKind("a number", json), 0); }
const std::string& ReadText(const Json& json) {
    if (!json.is_string()) WrongKind("a text", json);
    return json.get_ref<const std::string&>();
}
}
