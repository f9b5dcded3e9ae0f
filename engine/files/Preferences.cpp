/*
 * Keeps the preferences as one JSON object in memory and writes it whole after each change. Get
 * and Set both go through All(), which loads the file when it is first needed.
 */
#include "engine/files/Preferences.h"

#include <cassert>

#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"
#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"

namespace {
std::filesystem::path File() { return Files::Storage() / "preferences.json"; }

Json Load(const std::filesystem::path& file) {
    // A write still on its way must land first, or old values would be read.
    SafeWriter::WaitFor(file);
    if (!std::filesystem::exists(file)) return Json::object();
    // Outside the try: a file that can't be read at the moment throws and stays where it is, and
    // only one with wrong content is moved aside.
    const std::string text = Files::ReadText(file);
    try {
        Json loaded = ParseJson(text);
        if (loaded.is_object()) return loaded;
        throw JsonError("an object is wanted");
    } catch (const std::exception& problem) {
        const std::string aside = file.string() + ".unreadable";
        Log::Warning(file.string() + ": " + problem.what() + ". Kept as " + aside);
        SafeWriter::Move(file, aside);
        return Json::object();
    }
}

Json& All() {
    assert(Tasks::IsMainThread());
    static Json all;
    static std::filesystem::path loaded;
    // Loads again when the storage folder has changed. The path is noted last, so a load that
    // throws is tried again at the next call.
    if (loaded != File()) all = Load(File()), loaded = File();
    return all;
}

template <class T> T Get(const std::string& name, T fallback, bool (Json::*isRight)() const) {
    const auto found = All().find(name);
    return found != All().end() && ((*found).*isRight)() ? found->get<T>() : fallback;
}

void Set(const std::string& name, Json value) {
    All()[name] = std::move(value);
    // The background thread gets its own copy, so later changes on the main thread can't disturb
    // it while it makes the text.
    SafeWriter::WriteLater(File(), [all = All()] { return WriteJson(all, true); });
}
}

std::int64_t Preferences::GetInt(const std::string& name, std::int64_t fallback) {
    return Get(name, fallback, &Json::is_number_integer);
}
std::string Preferences::GetText(const std::string& name, const std::string& fallback) {
    return Get(name, fallback, &Json::is_string);
}

void Preferences::SetInt(const std::string& name, std::int64_t value) { Set(name, value); }
void Preferences::SetText(const std::string& name, const std::string& value) { Set(name, value); }
