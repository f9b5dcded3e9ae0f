// A value that others watch. They hear it at once, then at every real change.
//
//   Float_Local throttle;
//   throttle.OnChange(this, &Gauge::Show);        // Show(), Show(float now) or Show(float before, float now)
//   throttle.RemoveOnChange(this, &Gauge::Show);  // not needed at the end of `this`: that drops it
//   throttle = 0.5f;                              // writing an equal value tells nobody
//
// Files and copies take the inner value only, never the listeners.
#pragma once

#include <optional>
#include <string>
#include <utility>

#include <glm/geometric.hpp>

#include "engine/fields/Fields.h"
#include "engine/math/Double3.h"
#include "engine/scene/Event.h"

template <class T> class Obs {
public:
    Obs() = default;
    explicit Obs(T value) : value(std::move(value)) {}
    Obs(const Obs& other) : value(other.value) {}
    virtual ~Obs() = default;

    const T& Value() const { return value; }
    operator const T&() const { return value; }

    virtual void SetValue(T next) {
        if (!AreEqual(value, next)) Change(std::move(next));
    }
    Obs& operator=(T next) { return SetValue(std::move(next)), *this; }
    Obs& operator=(const Obs& other) { return SetValue(other.value), *this; }

    // `who` is an owner with a method, an owner with a function, or a function alone.
    // Those without arguments are told first, then those of the new value, then those of both.
    template <class... Who> void OnChange(Who... who) { Add(ListFor(who...), {who...}); }
    // Takes out the one added last, if there is one.
    template <class... Who> void RemoveOnChange(Who... who) { ListFor(who...).Remove(who...); }

    // Compare what they hold: a.Value() == b.Value()
    bool operator==(const Obs&) const = delete;

protected:
    void Change(T next) {
        const T old = std::exchange(value, next);
        onChange();
        onChangeNew(next);
        onChangeOldNew(old, next);
    }

private:
    friend struct FieldForm<Obs>;

    static bool AreEqual(const T& a, const T& b) {
        if constexpr (std::is_same_v<T, Vector2>) return glm::dot(a - b, a - b) < 1e-10f;
        else return a == b;
    }

    void Add(Event<>& list, Callback<> added) { added(), list.Add(std::move(added)); }
    void Add(Event<T>& list, Callback<T> added) { added(value), list.Add(std::move(added)); }
    void Add(Event<T, T>& list, Callback<T, T> added) { added(value, value), list.Add(std::move(added)); }

    template <int arguments> auto& List() {
        if constexpr (arguments == 0) return onChange;
        else if constexpr (arguments == 1) return onChangeNew;
        else return onChangeOldNew;
    }
    template <class Owner, class Class, class... Takes> auto& ListFor(Owner*, void (Class::*)(Takes...)) {
        return List<sizeof...(Takes)>();
    }
    template <class F> auto& ListFor(const Object*, const F& call) { return ListFor(call); }
    template <class F> auto& ListFor(const F&) {
        return List < std::is_invocable_v<F> ? 0 : std::is_invocable_v<F, T> ? 1 : 2 > ();
    }

    T value{};
    Event<> onChange;
    Event<T> onChangeNew;
    Event<T, T> onChangeOldNew;
};

using Bool_Local = Obs<bool>;
using Int_Local = Obs<int>;
using Float_Local = Obs<float>;
using Double_Local = Obs<double>;
using String_Local = Obs<std::optional<std::string>>;
using Vector2_Local = Obs<Vector2>;  // a step shorter than 0.00001 is no change
using Double3_Local = Obs<Double3>;
using Planet_Local = Obs<Ref<class Planet>>;

// Holds something that announces its end through `Event<>& OnDestroy()`: then lets go of it, and tells.
template <class T> class Obs_Destroyable : public Obs<Ref<T>> {
public:
    using Obs<Ref<T>>::operator=;
    void SetValue(Ref<T> next) override {
        Obs<Ref<T>>::SetValue(next);
        Follow(this->Value().get());
    }

private:
    struct Hook : Object {};  // its end unhooks us

    void Follow(T* held) {
        hook = held ? std::make_unique<Hook>() : nullptr;
        if (held) held->OnDestroy().Add(hook.get(), [this] { OnValueDestroyed(); });
    }
    // The reference may equal none already: that is no reason to keep silent.
    void OnValueDestroyed() {
        hook.reset();
        this->Change(nullptr);
    }
    std::unique_ptr<Hook> hook;
};

template <class T> struct FieldForm<Obs<T>> {
    using Inner = FieldForm<T>;
    static void Copy(const Obs<T>& from, Obs<T>& to) { Inner::Copy(from.value, to.value); }
    static bool Write(const Obs<T>& obs, Json& json) { return Inner::Write(obs.value, json); }
    static void Read(const Json& json, Obs<T>& obs, RefFinder* finder) { Inner::Read(json, obs.value, finder); }
    static constexpr bool hasRefs = Inner::hasRefs;
    static void VisitRefs(Obs<T>& obs, RefVisitor& visitor) { Inner::VisitRefs(obs.value, visitor); }
};
