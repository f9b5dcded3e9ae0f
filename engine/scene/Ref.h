// Checked references. A Ref to something destroyed equals none, wherever it is kept.
// Keep Refs across frames, never raw pointers to scene objects or components.
#pragma once

#include <cassert>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <vector>

// Anything that can be destroyed while others still refer to it. Main thread only.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    std::uint64_t id() const { return number; }  // rises with creation, never used again
    bool IsMarked() const { return marked; }     // destroyed at the next sweep; works until then

    // Sees components through their interfaces too.
    template <class T> static const Object* From(const T* target) {
        if constexpr (std::is_base_of_v<Object, T>) return target;
        else return dynamic_cast<const Object*>(target);
    }

    virtual ~Object();

protected:
    Object();
    void EndLife();  // every reference to it is none from now on
    bool marked = false;

private:
    template <class> friend class Ref;
    friend class Lifeline;
    friend class SceneObject;
    friend class Scenes;
    static std::vector<std::uint32_t>& generations;  // by slot; moves on when the owner of the slot is gone

    std::uint64_t number;
    std::uint32_t slot;
};

// Tells whether an object still lives, without saying which type it is.
class Lifeline {
public:
    Lifeline() = default;
    explicit Lifeline(const Object* object)
        : slot(object ? object->slot : 0), generation(object ? Object::generations[object->slot] : 0) {}
    bool IsAlive() const { return generation && Object::generations[slot] == generation; }
    bool IsSet() const { return generation != 0; }
    bool operator==(const Lifeline&) const = default;

private:
    std::uint32_t slot = 0, generation = 0;
};

template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target(target), life(target ? Object::From(target) : nullptr) {}
    Ref(T& target) : Ref(&target) {}
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.get())) {}

    T* get() const { return life.IsAlive() ? target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        assert(life.IsAlive() && "ask first whether it is still there");
        return *get();
    }
    explicit operator bool() const { return life.IsAlive(); }

    template <class U> bool operator==(const Ref<U>& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }
    bool operator==(std::nullptr_t) const { return !life.IsAlive(); }

private:
    T* target = nullptr;
    Lifeline life;
};
