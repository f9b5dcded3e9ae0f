/*
 * Runs the passes of a shader as compute kernels. Run finds a kernel by name and turns a number of
 * threads into groups, which RunGroups dispatches with the material's values bound.
 */
#include "engine/graphics/shaders/ComputeShader.h"

#include <epoxy/gl.h>

#include <stdexcept>

#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/graphics/shaders/Programs.h"

int ComputeShader::FindKernel(std::string_view name) const {
    for (int i = 0; i < shader().passCount(); ++i)
        if (Programs::Pass(shader(), i).name == name) return i;
    throw std::runtime_error("shader \"" + shader().name() + "\" has no kernel \"" + std::string(name) + "\"");
}

glm::ivec3 ComputeShader::GroupSize(int kernel) const {
    glm::ivec3 size(1);
    const unsigned program = Programs::For(shader(), kernel, Programs::KeywordBits(shader(), this));
    // A program that failed to compile is 0 and leaves the size at 1, so that Run can still divide
    // by it.
    if (program) glGetProgramiv(program, GL_COMPUTE_WORK_GROUP_SIZE, &size.x);
    return size;
}

void ComputeShader::RunGroups(int kernel, int x, int y, int z) const {
    if (x < 1 || y < 1 || z < 1 || !UseMaterial(*this, kernel, {}, SurfaceValues::Colours::Linear)) return;
    glDispatchCompute(unsigned(x), unsigned(y), unsigned(z));
    glMemoryBarrier(GL_ALL_BARRIER_BITS);  // whatever is drawn from now on sees the results
}

void ComputeShader::Run(std::string_view name, int x, int y, int z) const {
    const int kernel = FindKernel(name);
    // Rounds up to whole groups: 100 threads in groups of 64 make 2 groups, so 128 threads run.
    const glm::ivec3 groups = (glm::ivec3(x, y, z) + GroupSize(kernel) - 1) / GroupSize(kernel);
    RunGroups(kernel, groups.x, groups.y, groups.z);
}
