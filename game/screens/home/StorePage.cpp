/*
 * Finds the store's page for this platform, marks it with the demonstration's campaign and opens
 * it.
 */
#include "game/screens/home/StorePage.h"

#include <nlohmann/json.hpp>

#include "engine/fields/Json.h"
#include "engine/files/Files.h"
#include "engine/http/OpenLink.h"
#include "engine/log/Log.h"
#include "game/tools/core/Platform.h"

std::string StorePage::Address() {
    const auto file = Files::Content() / "store.json";
    if (!std::filesystem::exists(file)) return "";
    try {
        // A missing entry throws just as broken JSON does; both end as a warning in the log and an
        // empty address.
        const std::string page = ParseJson(Files::ReadText(file)).at(Platform::IsPC() ? "store" : "maker");
        return page.empty() ? "" : page + "?utm_source=demo&utm_medium=in_game&utm_campaign=terrain_demo";
    } catch (const std::exception& problem) {
        Log::Warning(file.string() + ": " + problem.what());
        return "";
    }
}

void StorePage::Open() { OpenLink(Address()); }
