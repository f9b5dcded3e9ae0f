/*
 * Keeps the table from names to component types and hands out the numbers by which Cast remembers
 * its offsets.
 */
#include "engine/scene/ComponentType.h"

#include <map>

#include <cxxabi.h>

namespace {
// Made at first use: COMPONENT registers types during static initialisation, when a global map
// here might not exist yet.
std::map<std::string, const ComponentType*, std::less<>>& Known() {
    static std::map<std::string, const ComponentType*, std::less<>> known;
    return known;
}
}

std::string ComponentType::NameOf(const std::type_info& type) {
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    const std::string text = name ? name : type.name();
    std::free(name);
    // Scopes are dropped: `a::Beacon` becomes `Beacon`.
    const auto scope = text.rfind("::");
    return scope == std::string::npos ? text : text.substr(scope + 2);
}

int ComponentType::Register(ComponentType& type) {
    Known().emplace(type.name, &type);
    return int(Known().size());
}

int ComponentType::NextTarget() {
    static int last = -1;
    return ++last;
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = Known().find(name);
    return found == Known().end() ? nullptr : found->second;
}
