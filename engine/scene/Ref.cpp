#include "engine/scene/Ref.h"

#include "engine/tasks/Task.h"

// Slot 0 belongs to none. Never freed: references may be asked until the very end.
std::vector<std::uint32_t>& Object::generations = *new std::vector<std::uint32_t>{0};

namespace {
std::vector<std::uint32_t>& FreeSlots() {
    static auto& free = *new std::vector<std::uint32_t>;
    return free;
}
std::uint64_t lastNumber = 0;
}

Object::Object() : number(++lastNumber) {
    assert(Tasks::IsMainThread());
    auto& free = FreeSlots();
    if (free.empty()) {
        slot = std::uint32_t(generations.size());
        generations.push_back(1);
    } else {
        slot = free.back();
        free.pop_back();
    }
}

void Object::EndLife() {
    assert(Tasks::IsMainThread());
    if (!slot) return;
    if (++generations[slot] != 0) FreeSlots().push_back(slot);  // a slot that has run out of numbers rests for good
    slot = 0;
}

Object::~Object() { EndLife(); }
