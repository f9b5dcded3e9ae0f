// A piece of a file that is passed on as it was read. Copies share it: it never changes.
#pragma once

#include "engine/fields/Fields.h"

struct KeptJson {
    std::shared_ptr<const Json> value;  // none: it isn't in the file
};
template <> struct FieldForm<KeptJson> : PlainForm<KeptJson> {
    static bool Write(const KeptJson& kept, Json& json);
    static void Read(const Json& json, KeptJson& kept, RefFinder*);
};
