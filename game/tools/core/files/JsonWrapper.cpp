/*
 * Moves records between memory and JSON files through their field descriptions, without knowing
 * their types. The templates in the header supply the description and a scratch object to read
 * into.
 */
#include "game/tools/core/files/JsonWrapper.h"

#include <nlohmann/json.hpp>

#include "engine/files/SafeWriter.h"
#include "engine/log/Log.h"

std::string JsonWrapper::Serialize(const FieldType& type, const void* data, bool pretty) {
    Json json;
    type.write(data, json);
    return WriteJson(json, pretty);
}

void JsonWrapper::SaveAsync(const FilePath& file, const FieldType& type, std::shared_ptr<const void> data,
                            bool pretty) {
    // `type` is captured by reference and must outlive the pending write; the shared pointer keeps
    // the data alive.
    SafeWriter::WriteLater(file.ToPathString(),
                           [&type, data = std::move(data), pretty] { return Serialize(type, data.get(), pretty); });
}

bool JsonWrapper::Read(const FilePath& file, const FieldType& type, void* target, const Check& check) {
    if (!file.FileExists()) return false;
    // Outside the try: a failed read reaches the caller, while broken content is logged below.
    const std::string text = file.ReadText();
    try {
        if (text.find_first_not_of(" \t\r\n") == std::string::npos) return false;
        const Json json = ParseJson(text);
        if (json.is_null()) return false;
        type.read(json, target, nullptr);
        // Runs after the fields are filled, so a refused target is already changed. LoadWith and
        // PopulateWith then discard it.
        if (check) check();
        return true;
    } catch (const std::exception& error) {
        Log::Exception(error, file.GetNormalizedPath());
        return false;
    }
}

bool JsonWrapper::TryRead(const FilePath& file, const FieldType& type, void* target, const Check& check) {
    try {
        return Read(file, type, target, check);
    } catch (const std::exception& refusal) {
        Log::Error(refusal.what());
        return false;
    }
}
