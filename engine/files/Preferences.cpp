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
    SafeWriter::WaitFor(file);
    if (!std::filesystem::exists(file)) return Json::object();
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
    if (loaded != File()) all = Load(File()), loaded = File();
    return all;
}

}

std::int64_t Preferences::GetInt(const std::string& name, std::int64_t fallback) {
    const auto found = All().find(name);
    return found != All().end() && found->is_number_integer() ? found->get<std::int64_t>() : fallback;
}

void Preferences::SetInt(const std::string& name, std::int64_t value) {
    All()[name] = value;
    SafeWriter::WriteLater(File(), [all = All()] { return WriteJson(all, true); });
}
