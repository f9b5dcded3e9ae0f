// Every component, record and template descriptor names its own fields once, in order.
// Copying object trees, template files, scene set-up and JSON all read that one list.
//
//   struct JointRecord {
//       int a = 0, b = 0;
//       FIELDS(JointRecord, a, b)                      // inside the class, or:
//       static const FieldList& Fields();              // here, and in the .cpp
//   };                                                 // DEFINE_FIELDS(JointRecord, a, b)
//
// The .cpp form is for fields whose types the header only names.
// DEFINE_FIELDS_FROM(Type, Base, ...) begins with the fields of the base class.
// An own kind of value joins in with a FieldForm, or a TextForm if it is one short text in files:
// see TextForms.h, where vectors have theirs.
#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/fields/Json.h"
#include "engine/fields/TextForms.h"
#include "engine/scene/Ref.h"

class Component;

// A reference inside a field, whatever it refers to.
class RefSlot {
public:
    virtual Object* Get() const = 0;
    virtual void Set(Object* target) = 0;  // one of the wrong type gives none

protected:
    ~RefSlot() = default;
};

// Turns the texts that stand for references in files into objects. Files without references need none.
class RefFinder {
public:
    virtual class SceneObject* FindObject(const std::string& path) = 0;

protected:
    ~RefFinder() = default;
};

class RefVisitor {
public:
    virtual void Visit(RefSlot& slot) = 0;

protected:
    ~RefVisitor() = default;
};

struct FieldType {
    void (*copy)(const void* from, void* to);
    bool (*write)(const void* value, Json& json);  // false: none, to be left out
    void (*read)(const Json& json, void* value, RefFinder* finder);
    void (*visitRefs)(void* value, RefVisitor& visitor);  // null: holds no references
};

struct Field {
    std::string name;
    const FieldType* type;
    void* (*in)(void* owner);  // for components, the owner is passed as a Component*
    bool saved = true;         // else copied, but in no file
};

class FieldList {
public:
    std::vector<Field> all;

    void Copy(const void* from, void* to) const;
    void Write(const void* owner, Json& json) const;  // exact names, declared order, none values left out
    // Unknown names and none values are ignored, missing names keep what is there.
    // A wrong type throws a JsonError; nothing else in `owner` can then be relied on.
    void Read(const Json& json, void* owner, RefFinder* finder = nullptr) const;
    void VisitRefs(void* owner, RefVisitor& visitor) const;
    const Field* Find(std::string_view name) const;

    static FieldList Make(std::vector<Field> own, const FieldList* base = nullptr);
};

// For what is copied with its owner but has no place in files.
template <class T> struct CopiedForm {
    static void Copy(const T& from, T& to) { to = from; }
    static bool Write(const T&, Json&) { return false; }
    static void Read(const Json&, T&, RefFinder*) {}
    static constexpr bool hasRefs = false;
    static void VisitRefs(T&, RefVisitor&) {}
};

template <class T>
concept HasFields = requires {
    { T::Fields() } -> std::convertible_to<const FieldList&>;
};
template <class T>
concept HasTextForm = requires(const T& value) {
    TextForm<T>::Write(value);
};

template <class T> struct FieldForm;
template <class T> const FieldType& FieldTypeOf();

template <class T> struct PlainForm {
    static void Copy(const T& from, T& to) { to = from; }
    static constexpr bool hasRefs = false;
    static void VisitRefs(T&, RefVisitor&) {}
};

template <class T>
requires(!HasTextForm<T> && (std::is_arithmetic_v<T> || std::is_enum_v<T> ||
                             std::is_same_v<T, std::string>)) struct FieldForm<T> : PlainForm<T> {
    static bool Write(const T& value, Json& json) {
        if constexpr (std::is_enum_v<T>) json::Write(json, std::int64_t(value));
        else if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T> || std::is_same_v<T, std::string>)
            json::Write(json, value);
        else if constexpr (std::is_signed_v<T>) json::Write(json, std::int64_t(value));
        else json::Write(json, std::uint64_t(value));
        return true;
    }
    static void Read(const Json& json, T& value, RefFinder*) {
        if constexpr (std::is_enum_v<T>) value = T(json::ReadInteger(json, INT32_MIN, INT32_MAX));
        else if constexpr (std::is_same_v<T, bool>) value = json::ReadBool(json);
        else if constexpr (std::is_same_v<T, std::string>) value = json::ReadText(json);
        else if constexpr (std::is_floating_point_v<T>) value = T(json::ReadNumber(json));
        else if constexpr (std::is_signed_v<T>)
            value = T(json::ReadInteger(json, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
        else value = T(json::ReadUnsigned(json, std::numeric_limits<T>::max()));
    }
};

template <class T>
requires HasTextForm<T>
struct FieldForm<T> : PlainForm<T> {
    static bool Write(const T& value, Json& json) { return json::Write(json, TextForm<T>::Write(value)), true; }
    static void Read(const Json& json, T& value, RefFinder*) { value = TextForm<T>::Read(json::ReadText(json)); }
};

template <class T>
requires(HasFields<T> && !HasTextForm<T>) struct FieldForm<T> {
    static void Copy(const T& from, T& to) { T::Fields().Copy(&from, &to); }
    static bool Write(const T& value, Json& json) { return T::Fields().Write(&value, json), true; }
    static void Read(const Json& json, T& value, RefFinder* finder) { T::Fields().Read(json, &value, finder); }
    static constexpr bool hasRefs = true;
    static void VisitRefs(T& value, RefVisitor& visitor) { T::Fields().VisitRefs(&value, visitor); }
};

template <class T> struct FieldForm<Ref<T>> : PlainForm<Ref<T>> {
    struct Slot final : RefSlot {
        Ref<T>& ref;
        explicit Slot(Ref<T>& ref) : ref(ref) {}
        Object* Get() const override { return const_cast<Object*>(Object::From(ref.get())); }
        void Set(Object* target) override { ref = dynamic_cast<T*>(target); }
    };
    // References stand only in templates, as the path from the template's root: "bell", "door/handle", "".
    static bool Write(const Ref<T>&, Json&) { return false; }
    static void Read(const Json& json, Ref<T>& value, RefFinder* finder) {
        SceneObject* found = finder ? finder->FindObject(json::ReadText(json)) : nullptr;
        if constexpr (std::is_same_v<std::remove_const_t<T>, SceneObject>) value = found;
        else value = found ? FindOn<T>(found) : nullptr;
    }
    template <class U, class Owner = SceneObject> static U* FindOn(Owner* object) { return object->template Get<U>(); }
    static constexpr bool hasRefs = true;
    static void VisitRefs(Ref<T>& value, RefVisitor& visitor) {
        Slot slot(value);
        visitor.Visit(slot);
    }
};

// Lists. A none among the elements of a list of optionals or pointers stands as null.
template <class T> struct FieldForm<std::vector<T>> {
    static void Copy(const std::vector<T>& from, std::vector<T>& to) {
        to.clear();
        to.resize(from.size());
        for (std::size_t i = 0; i < from.size(); ++i) {
            if constexpr (std::is_same_v<T, bool>) to[i] = from[i];
            else FieldForm<T>::Copy(from[i], to[i]);
        }
    }
    static bool Write(const std::vector<T>& value, Json& json) {
        json::MakeArray(json, value.size());
        for (const T& one : value) FieldForm<T>::Write(one, json::Append(json));
        return true;
    }
    static void Read(const Json& json, std::vector<T>& value, RefFinder* finder) {
        std::vector<T> read(json::Size(json));
        for (std::size_t i = 0; i < read.size(); ++i) {
            const Json& from = json::At(json, i);
            if (json::IsNone(from)) continue;
            try {
                if constexpr (std::is_same_v<T, bool>) read[i] = json::ReadBool(from);
                else FieldForm<T>::Read(from, read[i], finder);
            } catch (const JsonError& error) { throw error.Within("[" + std::to_string(i) + "]"); }
        }
        value = std::move(read);
    }
    static constexpr bool hasRefs = FieldForm<T>::hasRefs;
    static void VisitRefs(std::vector<T>& value, RefVisitor& visitor) {
        if constexpr (hasRefs)
            for (T& one : value) FieldForm<T>::VisitRefs(one, visitor);
    }
};

template <class T, std::size_t N> struct FieldForm<std::array<T, N>> {
    static void Copy(const std::array<T, N>& from, std::array<T, N>& to) {
        for (std::size_t i = 0; i < N; ++i) FieldForm<T>::Copy(from[i], to[i]);
    }
    static bool Write(const std::array<T, N>& value, Json& json) {
        json::MakeArray(json);
        for (const T& one : value) FieldForm<T>::Write(one, json::Append(json));
        return true;
    }
    static void Read(const Json& json, std::array<T, N>& value, RefFinder* finder) {
        if (json::Size(json) != N)
            throw JsonError(std::to_string(N) + " values are wanted, not " + std::to_string(json::Size(json)));
        for (std::size_t i = 0; i < N; ++i) FieldForm<T>::Read(json::At(json, i), value[i], finder);
    }
    static constexpr bool hasRefs = FieldForm<T>::hasRefs;
    static void VisitRefs(std::array<T, N>& value, RefVisitor& visitor) {
        if constexpr (hasRefs)
            for (T& one : value) FieldForm<T>::VisitRefs(one, visitor);
    }
};

template <class T> struct FieldForm<std::map<std::string, T>> : PlainForm<std::map<std::string, T>> {
    static bool Write(const std::map<std::string, T>& value, Json& json) {
        json::MakeObject(json);
        for (const auto& [name, one] : value) FieldForm<T>::Write(one, json::Put(json, name));
        return true;
    }
    static void Read(const Json& json, std::map<std::string, T>& value, RefFinder* finder) {
        struct Target {
            std::map<std::string, T> read;
            RefFinder* finder;
        } target{{}, finder};
        json::ForEach(
            json,
            [](const std::string& name, const Json& one, void* data) {
                Target& to = *static_cast<Target*>(data);
                if (json::IsNone(one)) return;
                try {
                    FieldForm<T>::Read(one, to.read[name], to.finder);
                } catch (const JsonError& error) { throw error.Within(name); }
            },
            &target);
        value = std::move(target.read);
    }
};

// One that may be absent. Absent ones are left out of files.
template <class T> struct FieldForm<std::optional<T>> {
    static void Copy(const std::optional<T>& from, std::optional<T>& to) {
        if (from) FieldForm<T>::Copy(*from, to.emplace());
        else to.reset();
    }
    static bool Write(const std::optional<T>& value, Json& json) { return value && FieldForm<T>::Write(*value, json); }
    static void Read(const Json& json, std::optional<T>& value, RefFinder* finder) {
        T read{};
        FieldForm<T>::Read(json, read, finder);
        value = std::move(read);
    }
    static constexpr bool hasRefs = FieldForm<T>::hasRefs;
    static void VisitRefs(std::optional<T>& value, RefVisitor& visitor) {
        if constexpr (hasRefs)
            if (value) FieldForm<T>::VisitRefs(*value, visitor);
    }
};

// Shared things, like meshes and materials: the copy refers to the same one.
template <class T> struct FieldForm<std::shared_ptr<T>> : CopiedForm<std::shared_ptr<T>> {};

// Owned records: copied deeply.
template <class T>
requires(!std::is_polymorphic_v<T>) struct FieldForm<std::unique_ptr<T>> {
    static void Copy(const std::unique_ptr<T>& from, std::unique_ptr<T>& to) {
        to = from ? std::make_unique<T>() : nullptr;
        if (from) FieldForm<T>::Copy(*from, *to);
    }
    static bool Write(const std::unique_ptr<T>& value, Json& json) {
        return value && FieldForm<T>::Write(*value, json);
    }
    static void Read(const Json& json, std::unique_ptr<T>& value, RefFinder* finder) {
        auto read = std::make_unique<T>();
        FieldForm<T>::Read(json, *read, finder);
        value = std::move(read);
    }
    static constexpr bool hasRefs = FieldForm<T>::hasRefs;
    static void VisitRefs(std::unique_ptr<T>& value, RefVisitor& visitor) {
        if constexpr (hasRefs)
            if (value) FieldForm<T>::VisitRefs(*value, visitor);
    }
};

// Things that many share and nobody changes: copies point to the same one. Set by code, never by a file.
template <class T> struct FieldForm<std::shared_ptr<const T>> : PlainForm<std::shared_ptr<const T>> {
    static bool Write(const std::shared_ptr<const T>&, Json&) { return false; }
    static void Read(const Json&, std::shared_ptr<const T>&, RefFinder*) {}
};

template <class T> const FieldType& FieldTypeOf() {
    using Form = FieldForm<T>;
    static constexpr FieldType type{
        [](const void* from, void* to) { Form::Copy(*static_cast<const T*>(from), *static_cast<T*>(to)); },
        [](const void* value, Json& json) { return Form::Write(*static_cast<const T*>(value), json); },
        [](const Json& json, void* value, RefFinder* finder) { Form::Read(json, *static_cast<T*>(value), finder); },
        Form::hasRefs ? [](void* value, RefVisitor& visitor) { Form::VisitRefs(*static_cast<T*>(value), visitor); }
                      : static_cast<void (*)(void*, RefVisitor&)>(nullptr)};
    return type;
}

template <class Type> Type* OwnerOf(void* owner) {
    if constexpr (std::is_base_of_v<Component, Type>) return static_cast<Type*>(static_cast<Component*>(owner));
    else return static_cast<Type*>(owner);
}

#define FIELDS_PARENS ()
#define FIELDS_EXPAND(...) FIELDS_EXPAND4(FIELDS_EXPAND4(FIELDS_EXPAND4(__VA_ARGS__)))
#define FIELDS_EXPAND4(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__)))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__)))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__)))
#define FIELDS_EXPAND1(...) __VA_ARGS__
// entry(Type, x) for each x
#define FIELDS_EACH(entry, Type, ...) __VA_OPT__(FIELDS_EXPAND(FIELDS_NEXT(entry, Type, __VA_ARGS__)))
#define FIELDS_NEXT(entry, Type, first, ...) \
    entry(Type, first) __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(entry, Type, __VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_NEXT

#define FIELDS_ENTRY(Type, field)                          \
    ::Field{#field, &FieldTypeOf<decltype(Type::field)>(), \
            [](void* owner) -> void* { return &OwnerOf<Type>(owner)->field; }},
#define FIELDS_UNSAVED_ENTRY(Type, field)                  \
    ::Field{#field, &FieldTypeOf<decltype(Type::field)>(), \
            [](void* owner) -> void* { return &OwnerOf<Type>(owner)->field; }, false},

#define FIELDS(Type, ...)                                                                              \
    static const FieldList& Fields() {                                                                 \
        static const FieldList list = FieldList::Make({FIELDS_EACH(FIELDS_ENTRY, Type, __VA_ARGS__)}); \
        return list;                                                                                   \
    }
#define DEFINE_FIELDS(Type, ...)                                                                       \
    const FieldList& Type::Fields() {                                                                  \
        static const FieldList list = FieldList::Make({FIELDS_EACH(FIELDS_ENTRY, Type, __VA_ARGS__)}); \
        return list;                                                                                   \
    }
#define DEFINE_FIELDS_FROM(Type, Base, ...)                                                   \
    const FieldList& Type::Fields() {                                                         \
        static const FieldList list =                                                         \
            FieldList::Make({FIELDS_EACH(FIELDS_ENTRY, Type, __VA_ARGS__)}, &Base::Fields()); \
        return list;                                                                          \
    }
// UNPACK((a, b)) style: fields that are copied with a tree but stand in no file.
#define DEFINE_FIELDS_UNSAVED(Type, saved, unsaved)                                                 \
    const FieldList& Type::Fields() {                                                               \
        static const FieldList list =                                                               \
            FieldList::Make({FIELDS_EACH(FIELDS_ENTRY, Type, FIELDS_EXPAND1 saved)                  \
                                 FIELDS_EACH(FIELDS_UNSAVED_ENTRY, Type, FIELDS_EXPAND1 unsaved)}); \
        return list;                                                                                \
    }
