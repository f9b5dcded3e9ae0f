// A list of callbacks, called in the order they were added.
//
//   engine.onIgnition.Add(this, &FlameEffect::Show);   // dropped when `this` is destroyed
//   engine.onIgnition.Remove(this, &FlameEffect::Show);
//   engine.onIgnition.Add([] { ... });                 // no owner: lives as long as the event
#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <type_traits>
#include <vector>

#include "engine/scene/Ref.h"

// A function and whom it belongs to. Two are equal when owner and method are.
template <class... Args> class Callback {
public:
    Callback(std::function<void(Args...)> call) : call(std::move(call)) {}

    template <class F>
    requires(!std::is_member_function_pointer_v<F>) Callback(const Object* owner, F call)
        : owner(owner), address(owner), call(std::move(call)) {}

    // The owner may be a plain object; only an Object's end is noticed by itself.
    template <class T, class Base, class... Takes>
    Callback(T* owner, void (Base::*method)(Takes...)) : address(static_cast<Base*>(owner)) {
        if constexpr (std::is_base_of_v<Object, T>) this->owner = Lifeline(owner);
        static_assert(sizeof(method) <= sizeof(key));
        std::memcpy(key.data(), &method, sizeof(method));
        call = [owner, method](Args... args) {
            if constexpr (sizeof...(Takes) == 0) (owner->*method)();
            else (owner->*method)(args...);
        };
    }

    void operator()(Args... args) const { call(args...); }
    bool IsDropped() const { return owner.IsSet() && !owner.IsAlive(); }
    bool operator==(const Callback& other) const {
        return address && address == other.address && key == other.key && owner == other.owner;
    }

private:
    Lifeline owner;
    const void* address = nullptr;
    std::array<char, 16> key{};
    std::function<void(Args...)> call;
};

template <class... Args> class Event {
public:
    Event() = default;
    // Listeners belong to one event: a copy starts without any.
    Event(const Event&) {}
    Event& operator=(const Event&) { return *this; }

    template <class... Parts> void Add(Parts&&... parts) {
        if (callbacks.size() == callbacks.capacity()) RemoveDropped();
        callbacks.emplace_back(std::forward<Parts>(parts)...);
    }

    // Takes out the one added last, if there is one.
    template <class... Parts> void Remove(Parts&&... parts) {
        const Callback<Args...> wanted(std::forward<Parts>(parts)...);
        for (auto i = callbacks.rbegin(); i != callbacks.rend(); ++i)
            if (*i == wanted) {
                callbacks.erase(std::next(i).base());
                return;
            }
    }
    void Clear() { callbacks.clear(); }
    bool IsEmpty() const { return callbacks.empty(); }
    std::size_t size() const { return callbacks.size(); }

    // Listeners may add and remove listeners: this call still reaches those it began with.
    void operator()(Args... args) {
        RemoveDropped();
        if (callbacks.empty()) return;
        const auto called = callbacks;
        for (const auto& callback : called)
            if (!callback.IsDropped()) callback(args...);
    }

private:
    void RemoveDropped() {
        std::erase_if(callbacks, [](const auto& callback) { return callback.IsDropped(); });
    }
    std::vector<Callback<Args...>> callbacks;
};
