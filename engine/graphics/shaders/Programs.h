// Shader code on the graphics card, compiled when it is first needed.
#pragma once

#include <string>

#include "engine/graphics/shaders/ShaderFile.h"

class Material;

class Programs {
public:
    // Defines CARD: fewer values are handed over from corners to pixels, which would all fit only where processors
    // draw.
    static inline bool forCard = false;

    // Keywords as bits, in the order of the shader's own list.
    static std::uint64_t KeywordBits(const Shader& shader, const Material* material);

    // For drawing depth alone, `depthOnly` leaves out the colours. 0 when the code is broken: that is logged once.
    static unsigned For(const Shader& shader, int pass, std::uint64_t keywords, bool depthOnly = false);

    // Compiling takes longer than a frame may. So that nobody has to wait when a flame lights up or a map opens,
    // programs are made for lamps that are on and off while they may change, and those of a material before it is first
    // seen.
    static inline bool lampsMayChange = false;
    static void MakeReady(const Material& material);
    static int made() { return count; }  // since the start

    static const ShaderPass& Pass(const Shader& shader, int pass) { return shader.passes[pass]; }
    static int BlockSize(const Shader& shader) { return shader.blockSize; }

private:
    static GpuName Make(const Shader& shader, const ShaderPass& pass, std::uint64_t keywords, bool depthOnly);
    static inline int count = 0;
};
