/*
 * Fetches a JSON object of settings through Online and answers typed lookups from it. All state
 * sits in one `service`: Fetch fills `fetched`, Renew copies that into `active`, and the getters
 * read `active` alone. The first fetch, by InitAsync, activates nothing, so until a Renew succeeds
 * lookups find the defaults. Before a first success they give the caller's fallback instead.
 */
#include "game/screens/online/RemoteConfig.h"

#include <map>
#include <optional>

#include <nlohmann/json.hpp>

#include "engine/log/Log.h"
#include "engine/math/NumberText.h"
#include "game/screens/online/CloudServiceInit.h"
#include "game/screens/online/Online.h"

namespace {
using Values = std::map<std::string, std::string>;

struct Service {
    Values active, fetched;
    bool isStarted = false;
    bool hasFetched = false;  // ever, with success
} service;

Values GetDefaults() { return {{"test_value", "not bob"}, {"android_demo_version", "0"}, {"ios_demo_version", "0"}}; }

Values ReadValues(const std::string& text) {
    Values values;
    const auto keep = [](const std::string& key, const Json& value, void* into) {
        std::string word = WriteJson(value, false);
        // A JSON string would keep its quotes and escapes, so it is read as plain text. The rest
        // stays as written: 5 becomes "5" and true becomes "true", which GetBool looks for.
        if (word.starts_with('"')) word = json::ReadText(value);
        (*static_cast<Values*>(into))[key] = word;
    };
    json::ForEach(ParseJson(text), keep, &values);
    return values;
}

Task<bool> Fetch() {
    const HttpAnswer answer = co_await Online::Get(Online::Address() + "/config.json");
    std::string problem = answer.problem;
    if (answer.arrived) try {
            // Assigned after the whole text was read: if that throws, the values of the last good
            // fetch remain, and the problem makes this fetch count as failed though an answer
            // arrived.
            service.fetched = ReadValues(answer.text);
        } catch (const std::exception& error) { problem = error.what(); }
    const bool worked = answer.arrived && problem.empty();
    Log::Info(std::string("RemoteConfig fetched: ") + (worked ? "True" : "False") +
              (problem.empty() ? "" : " (" + problem + ")"));
    co_return worked;
}

Task<> InitAsync() {
    Log::Info("Initializing RemoteConfig");
    service.isStarted = true;
    service.active = GetDefaults();
    const bool worked = co_await Fetch();
    if (worked) service.hasFetched = true;
}

Task<> Renew(std::function<void(bool)> onComplete) {
    const bool worked = co_await Fetch();
    if (worked) {
        // Merges instead of replacing: a key that the server no longer sends keeps its last value,
        // or its default.
        for (const auto& [key, value] : service.fetched) service.active[key] = value;
        service.hasFetched = true;
    }
    if (onComplete) onComplete(worked);
}

std::optional<std::string> Find(const std::string& key) {
    // This comes before the look into `active`, so until a fetch succeeds even a key with a
    // default gives nothing, and the caller's fallback wins.
    if (!service.hasFetched) {
        Log::Warning("RemoteConfig: Fetch not completed");
        return {};
    }
    const auto found = service.active.find(key);
    return found == service.active.end() ? std::nullopt : std::optional(found->second);
}

template <class T> T NumberOr(const std::string& key, T fallback) {
    const auto text = Find(key);
    T value;
    // `value` has no start value: it may be read only after ReadNumberText succeeded. A missing
    // key and a text that is no number both give the fallback.
    return text && ReadNumberText(*text, value) ? value : fallback;
}
}

void RemoteConfig::Init() {
    service = {};
    CloudServiceInit::WhenReady([] { Tasks::Start(InitAsync()); });
}

void RemoteConfig::FetchAndActivate(std::function<void(bool)> onComplete) {
    // `isStarted` is set when InitAsync begins, not in Init. Before that, the callback gets false
    // at once, within this call.
    if (service.isStarted) Tasks::Start(Renew(std::move(onComplete)));
    else if (onComplete) onComplete(false);
}

std::string RemoteConfig::GetString(const std::string& key, const std::string& fallback) {
    return Find(key).value_or(fallback);
}
std::int64_t RemoteConfig::GetLong(const std::string& key, std::int64_t fallback) { return NumberOr(key, fallback); }
double RemoteConfig::GetDouble(const std::string& key, double fallback) { return NumberOr(key, fallback); }
bool RemoteConfig::GetBool(const std::string& key, bool fallback) {
    const auto text = Find(key);
    // A key that exists never gives the fallback: "True" or "yes" counts as false.
    return text ? *text == "true" || *text == "1" : fallback;
}
