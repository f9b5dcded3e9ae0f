#include "engine/scene/Callbacks.h"

#include <map>
#include <utility>

#include "engine/log/Log.h"

struct Callbacks::Entry {
    Component* component;  // null once it is gone
    std::uint64_t id;      // rises: a list is always in order of creation
    bool stays;            // has this callback; else it only waits here for its start
};

namespace {
using Entry = Callbacks::Entry;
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
        if (Wants(type, kind)) lists[kind][type.order].push_back({&component, component.id(), type.has[kind]});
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

// Out of the way of the fast path: most components started long ago.
bool Callbacks::Begin(std::vector<Entry>& list, std::size_t at) {
    Component& component = *list[at].component;
    if (!component.started) {
        component.started = true;
        component.OnStart();  // may add components, and so move the list
    }
    if (!list[at].stays) list[at].component = nullptr, gaps = true;
    return list[at].component && component.running;
}

template <int kind> void Callbacks::Run(std::vector<Entry>& list, std::size_t size) {
    for (std::size_t i = 0; i < size; ++i) {
        Component* component = list[i].component;
        if (!component || !component->running) continue;
        try {
            if (!component->started || !list[i].stays)
                if (!Begin(list, i)) continue;
            if constexpr (kind == int(CallbackKind::Frame)) component->OnFrame();
            else if constexpr (kind == int(CallbackKind::LateFrame)) component->OnLateFrame();
            else component->OnPhysicsStep();
        } catch (const std::exception& error) { Log::Exception(error, component->type().name); }
    }
}

void Callbacks::Run(CallbackKind kind) {
    // Those who were there when the round began; newcomers wait for the next.
    std::vector<std::pair<std::vector<Entry>*, std::size_t>> round;
    for (auto& [order, list] : lists[int(kind)])
        if (!list.empty()) round.emplace_back(&list, list.size());
    ++rounds;
    for (const auto& [list, size] : round) {
        if (kind == CallbackKind::Frame) Run<int(CallbackKind::Frame)>(*list, size);
        else if (kind == CallbackKind::LateFrame) Run<int(CallbackKind::LateFrame)>(*list, size);
        else Run<int(CallbackKind::PhysicsStep)>(*list, size);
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
