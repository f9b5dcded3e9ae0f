// How parts look that wait aside: each material has a see-through counterpart, made when it is first needed.
#pragma once

#include <memory>

class Material;
class Renderer;

class MaterialSets {
public:
    static void Show(Renderer& mesh, bool active);  // what has no counterpart stays as it is
};
