// What happens to a widget. Listeners choose whether they want the value; those that don't are told first.
//
//   save.onClick.Add(this, &SaveMenu::Save);                // dropped when `this` is destroyed
//   slider.onHold.Add(this, [](const HoldData& hold) { ... });
//   quit.onClick.Add([] { ... });                           // no owner: lives as long as the widget
#pragma once

#include "engine/scene/Event.h"

template <class T> class UIEvent {
public:
    template <class... Who> void Add(Who... who) { ListFor(who...).Add(who...); }
    template <class... Who> void Remove(Who... who) { ListFor(who...).Remove(who...); }  // the one added last
    void Clear() { plain.Clear(), valued.Clear(); }
    int ListenerCount() const { return int(plain.size() + valued.size()); }

    void operator()(const T& value) {
        plain();
        valued(value);
    }

private:
    template <class Owner, class Class, class... Takes> auto& ListFor(Owner*, void (Class::*)(Takes...)) {
        if constexpr (sizeof...(Takes) == 0) return plain;
        else return valued;
    }
    template <class F> auto& ListFor(const Object*, const F& call) { return ListFor(call); }
    template <class F> auto& ListFor(const F&) {
        if constexpr (std::is_invocable_v<F>) return plain;
        else return valued;
    }

    Event<> plain;
    Event<const T&> valued;
};
