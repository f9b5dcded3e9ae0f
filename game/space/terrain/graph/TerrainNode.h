// A planet's ground can be drawn up as a graph: nodes sample, blend and combine what flows along their connections.
// It is an editor's draft. What the game reads is the terrain definition that is made from it.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "game/space/terrain/heights/TerrainGlobalData.h"

class Planet;

// What can flow along a connection
struct HeightBuffer {};
struct ColorBuffer {};
struct MaskBuffer {};
struct BiomeMaskBuffer {};
struct GroundTexBuffer {};
struct GroundObjectsBuffer {};
struct AllBuffer {};

class TerrainNode;

struct NodePort {
    NodePort(TerrainNode* node, const char* name, const std::type_info& value);
    NodePort(const NodePort&) = delete;  // its node knows it by its place

    const char* const name;
    const std::type_info& value;
    const NodePort* source = nullptr;  // of an input: the output that it is connected to
};
template <class T> struct InputPort : NodePort {
    InputPort(TerrainNode* node, const char* name) : NodePort(node, name, typeid(T)) {}
};
template <class T> struct OutputPort : NodePort {
    OutputPort(TerrainNode* node, const char* name) : NodePort(node, name, typeid(T)) {}
};

class TerrainNode {
public:
    virtual ~TerrainNode() = default;

    int Id() const { return id; }  // its place in the graph
    std::string ToString() const;  // its class and id
    bool IsInputConnected(std::string_view port) const;

    virtual std::vector<TextureRef> GetTextureRefs() const { return {}; }  // that it reads
    virtual void SetupForPlanet(const Planet&) {}                          // works out what depends on its size

private:
    friend NodePort;
    friend class TerrainGraph;
    int id = 0;
    std::vector<const NodePort*> ports;
};

class TerrainGraph {
public:
    const Planet* planet = nullptr;

    template <class T> T& Add() {
        auto node = std::make_unique<T>();
        T& added = *node;
        added.id = int(nodes.size());
        nodes.push_back(std::move(node));
        return added;
    }
    // False: different things flow there, and the input stays unconnected.
    static bool Connect(const NodePort& output, NodePort& input) {
        input.source = output.value == input.value ? &output : nullptr;
        return input.source;
    }
    const std::vector<std::unique_ptr<TerrainNode>>& all() const { return nodes; }

private:
    std::vector<std::unique_ptr<TerrainNode>> nodes;
};
