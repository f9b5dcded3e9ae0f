/*
 * Ports enter themselves in their node's list as they are built, and the node later searches that
 * list by name. An unknown name counts as unconnected.
 */
#include "game/space/terrain/graph/TerrainNode.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>

NodePort::NodePort(TerrainNode* node, const char* name, const std::type_info& value) : name(name), value(value) {
    // Ports can be members of a node because its base class, which holds the list, is built before
    // them.
    node->ports.push_back(this);
}

std::string TerrainNode::ToString() const {
    // The demangler allocates the name with malloc, so free has to release it.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr), std::free);
    return std::string(name.get()) + " " + std::to_string(id);
}

bool TerrainNode::IsInputConnected(std::string_view port) const {
    return std::any_of(ports.begin(), ports.end(),
                       [&](const NodePort* one) { return one->name == port && one->source; });
}
