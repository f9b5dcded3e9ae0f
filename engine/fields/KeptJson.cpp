/*
 * Copies a JSON tree into a shared constant and back; without one, Write leaves json untouched and
 * answers false.
 */
#include "engine/fields/KeptJson.h"

#include <nlohmann/json.hpp>

bool FieldForm<KeptJson>::Write(const KeptJson& kept, Json& json) {
    if (kept.value) json = *kept.value;
    return bool(kept.value);
}

void FieldForm<KeptJson>::Read(const Json& json, KeptJson& kept, RefFinder*) {
    kept.value = std::make_shared<const Json>(json);
}
