// A record that is worth nothing without some of its fields. A file that lacks one is unreadable, like one cut in half;
// else a wrong letter in a name would empty the record, and the next save would keep it so.
//
//   struct GameSave { static constexpr const char* needed[] = {"worldTime", "rocketSaves"}; ... };
//   template <> struct FieldForm<GameSave> : NeededFields<GameSave> {};   // right behind the record
#pragma once

#include "engine/fields/Fields.h"

template <class T> struct NeededFields {
    static void Copy(const T& from, T& to) { T::Fields().Copy(&from, &to); }
    static bool Write(const T& value, Json& json) { return T::Fields().Write(&value, json), true; }
    static void Read(const Json& json, T& value, RefFinder* finder) {
        for (const char* name : T::needed) {
            const Json* found = json::Find(json, name);
            if (!found || json::IsNone(*found)) throw JsonError("\"" + std::string(name) + "\" is missing");
        }
        T::Fields().Read(json, &value, finder);
    }
    static constexpr bool hasRefs = true;
    static void VisitRefs(T& value, RefVisitor& visitor) { T::Fields().VisitRefs(&value, visitor); }
};
