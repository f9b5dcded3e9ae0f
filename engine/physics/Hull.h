// The convex solid around some points. Copies share one and the same, so a part and its thousand copies cost once.
// In files a list of points: ["0,0,0", "1,0,0", "0,1,0", "0,0,1"].
#pragma once

#include <memory>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/physics/Filling.h"

struct MeshData;

class Hull {
public:
    Hull();  // no solid at all
    explicit Hull(std::vector<Double3> points);

    const std::vector<Double3>& points() const;
    // Made when first asked for, once for all copies
    std::shared_ptr<const MeshData> mesh() const;  // its outside
    const Filling& filling() const;

private:
    struct Shared;
    std::shared_ptr<Shared> shared;
};

template <> struct FieldForm<Hull> : PlainForm<Hull> {
    static bool Write(const Hull& hull, Json& json);
    static void Read(const Json& json, Hull& hull, RefFinder* finder);
};
