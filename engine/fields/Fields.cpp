/*
 * Walks a type's list of fields to copy, save, load or search an owner, reaching each value
 * through the field's own `in` and `type`.
 */
#include "engine/fields/Fields.h"

FieldList FieldList::Make(std::vector<Field> own, const FieldList* base) {
    FieldList list;
    if (base) list.all = base->all;
    for (Field& field : own) list.all.push_back(std::move(field));
    return list;
}

void FieldList::Copy(const void* from, void* to) const {
    // `in` takes a plain void*, so const is cast away only to find the field.
    for (const Field& field : all) field.type->copy(field.in(const_cast<void*>(from)), field.in(to));
}

void FieldList::Write(const void* owner, Json& json) const {
    json::MakeObject(json, all.size());
    for (const Field& field : all) {
        if (!field.saved) continue;
        Json& value = json::Put(json, field.name);
        // The writer needs a place before it can say that there is no value, so an unused place is
        // taken out again.
        if (!field.type->write(field.in(const_cast<void*>(owner)), value)) json::Remove(json, field.name);
    }
}

void FieldList::Read(const Json& json, void* owner, RefFinder* finder) const {
    for (const Field& field : all) {
        const Json* value = field.saved ? json::Find(json, field.name) : nullptr;
        if (!value || json::IsNone(*value)) continue;
        // Each level adds its field's name to a passing error, which spells the path to the wrong
        // value.
        try {
            field.type->read(*value, field.in(owner), finder);
        } catch (const JsonError& error) { throw error.Within(field.name); }
    }
}

void FieldList::VisitRefs(void* owner, RefVisitor& visitor) const {
    for (const Field& field : all)
        if (field.type->visitRefs) field.type->visitRefs(field.in(owner), visitor);
}

const Field* FieldList::Find(std::string_view name) const {
    for (const Field& field : all)
        if (field.name == name) return &field;
    return nullptr;
}
