// Work for the graphics card: a shader file whose passes have a #compute stage. Each pass is a kernel with a name.
// Values, buffers and textures are set by the names that the file gives them. A copy has values of its own.
//
//   ComputeShader scan("VisibleParts");
//   scan.Set("IdInput", picture);
//   scan.Set("VisibleIds", buffer);
//   scan.Run("ScanForVisibleParts", picture->width(), picture->height());
#pragma once

#include <glm/vec3.hpp>

#include "engine/graphics/Material.h"

class ComputeShader : public Material {
public:
    using Material::Material;

    int FindKernel(std::string_view name) const;  // throws when there is none
    glm::ivec3 GroupSize(int kernel) const;       // threads that run as one

    void RunGroups(int kernel, int x, int y = 1, int z = 1) const;
    // At least so many threads: the kernel itself must leave out those beyond.
    void Run(std::string_view kernel, int x, int y = 1, int z = 1) const;
};
