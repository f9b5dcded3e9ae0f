// What the engine knows of a component class: its name in files, its fields, which callbacks it has.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/scene/Component.h"

enum class CallbackKind { PhysicsStep, Frame, LateFrame };

// An operation that stored actions can name. It takes nothing, or what the event is about.
struct Operation {
    std::string name;
    const std::type_info* takes;  // null: nothing
    void (*call)(Component&, void* about);

    template <auto method, class T> static Operation Of(std::string name, void (T::*)()) {
        return {name, nullptr, [](Component& component, void*) { (static_cast<T&>(component).*method)(); }};
    }
    template <auto method, class T, class A> static Operation Of(std::string name, void (T::*)(A&)) {
        return {name, &typeid(A), [](Component& component, void* about) {
                    (static_cast<T&>(component).*method)(*static_cast<A*>(about));
                }};
    }
};

struct ComponentType {
    std::string name;
    int order = 0;
    bool has[3] = {};  // by CallbackKind
    bool starts = false;
    std::unique_ptr<Component> (*make)() = nullptr;
    const FieldList* fields = nullptr;
    std::vector<Operation> operations;
    int number = 0;

    template <class T> static const ComponentType& Of();
    static const ComponentType* Find(std::string_view name);
    static int Register(ComponentType& type);

    // The component as a T (a class or an interface), or null. The cast is looked up once for each pair of types.
    template <class T> T* Cast(Component* component) const;

private:
    static std::string NameOf(const std::type_info& type);
    static int NextTarget();
    static constexpr std::ptrdiff_t unknown = PTRDIFF_MIN, none = PTRDIFF_MIN + 1;
    mutable std::vector<std::ptrdiff_t> casts;  // from Component* to each asked type
};

template <class T> const ComponentType& ComponentType::Of() {
    static ComponentType& type = []() -> ComponentType& {
        static ComponentType made;
        made.name = NameOf(typeid(T));
        made.order = T::callOrder;
        made.has[0] = !std::is_same_v<decltype(&T::OnPhysicsStep), void (Component::*)()>;
        made.has[1] = !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;
        made.has[2] = !std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>;
        made.starts = !std::is_same_v<decltype(&T::OnStart), void (Component::*)()>;
        if constexpr (!std::is_abstract_v<T>)
            made.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        if constexpr (requires { T::Fields(); }) made.fields = &T::Fields();
        if constexpr (requires { T::Operations(); }) made.operations = T::Operations();
        made.number = Register(made);
        return made;
    }();
    return type;
}

template <class T> T* ComponentType::Cast(Component* component) const {
    if constexpr (std::is_same_v<std::remove_const_t<T>, Component>) return component;
    else {
        static const int target = NextTarget();
        if (int(casts.size()) <= target) casts.resize(target + 1, unknown);
        std::ptrdiff_t& offset = casts[target];
        if (offset == unknown) {
            T* found = dynamic_cast<T*>(component);
            offset = found ? reinterpret_cast<const char*>(found) - reinterpret_cast<const char*>(component) : none;
        }
        return offset == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + offset);
    }
}

// Lets template files name the class. Once, in its .cpp.
#define COMPONENT(Type) [[maybe_unused]] static const int registered##Type = ComponentType::Of<Type>().number;

// Inside the class: the operations that stored actions may call.
#define OPERATIONS(Type, ...) \
    static std::vector<Operation> Operations() { return {FIELDS_EACH(OPERATION_ENTRY, Type, __VA_ARGS__)}; }
#define OPERATION_ENTRY(Type, operation) Operation::Of<&Type::operation>(#operation, &Type::operation),
