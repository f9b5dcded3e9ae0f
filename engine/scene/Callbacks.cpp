#include "engine/scene/Callbacks.h"

#include <map>

#include "engine/log/Log.h"
#include "engine/scene/Scene.h"

namespace {
struct Entry {
    Component* component;  // null once it is gone
    std::uint64_t id;      // rises: a list is always in order of creation
};
// By call order. A component that only wants its start leaves the lists once it has started.
using Lists = std::map<int, std::vector<Entry>>;
Lists lists[3];
bool gaps = false;
int rounds = 0;  // being run right now

std::vector<std::function<void()>> endings;  // in the order they were asked for
std::vector<std::unique_ptr<Object>> buried;

bool Wants(const ComponentType& type, int kind) { return type.has[kind] || type.starts; }
}

void Callbacks::Add(Component& component) {
    const ComponentType& type = component.type();
    for (int kind = 0; kind < 3; ++kind)
        if (Wants(type, kind)) lists[kind][type.order].push_back({&component, component.id()});
}

void Callbacks::Remove(Component& component) {
    const ComponentType& type = component.type();
    for (int kind = 0; kind < 3; ++kind) {
        if (!Wants(type, kind)) continue;
        auto& list = lists[kind][type.order];
        const auto entry = std::lower_bound(list.begin(), list.end(), component.id(),
                                            [](const Entry& e, std::uint64_t id) { return e.id < id; });
        if (entry != list.end() && entry->id == component.id()) entry->component = nullptr, gaps = true;
    }
}

void Callbacks::Run(CallbackKind kind) {
    const int k = int(kind);
    struct Round {
        std::vector<Entry>* list;
        std::size_t size;
    };
    std::vector<Round> round;
    for (auto& [order, list] : lists[k])
        if (!list.empty()) round.push_back({&list, list.size()});
    ++rounds;
    for (const auto& [list, size] : round)
        for (std::size_t i = 0; i < size; ++i) {
            Component* component = (*list)[i].component;
            if (!component || !component->running) continue;
            try {
                if (!component->started) {
                    component->started = true;
                    component->OnStart();
                    if (!component->running) continue;
                }
                if (!component->type().has[k]) (*list)[i].component = nullptr, gaps = true;
                else if (kind == CallbackKind::Frame) component->OnFrame();
                else if (kind == CallbackKind::LateFrame) component->OnLateFrame();
                else component->OnPhysicsStep();
            } catch (const std::exception& error) { Log::Exception(error, component->type().name); }
        }
    --rounds;
}

void Callbacks::CloseGaps() {
    if (!gaps || rounds) return;
    for (Lists& byOrder : lists)
        for (auto& [order, list] : byOrder) std::erase_if(list, [](const Entry& entry) { return !entry.component; });
    gaps = false;
}

void Sweep::AtNext(std::function<void()> end) { endings.push_back(std::move(end)); }

void Sweep::Run() {
    for (const auto& end : std::exchange(endings, {})) end();
    Callbacks::CloseGaps();
    if (!rounds) buried.clear();
}

void Sweep::Bury(std::unique_ptr<Object> ended) { buried.push_back(std::move(ended)); }
