// Makes the card ready to draw something single with a material.
#pragma once

#include <functional>

#include "engine/graphics/shaders/PassState.h"
#include "engine/graphics/shaders/SurfaceValues.h"

class Material;

// `change` may adapt how pixels meet the picture. False when the shader is broken.
bool UseMaterial(
    const Material& material, int pass, const PropertyBlock& own, SurfaceValues::Colours colours,
    const std::function<void(PassState&)>& change = [](PassState&) {});

// One triangle over the whole target.
struct CoverOptions {
    bool onlyBehind = false;  // only where nothing has been drawn yet
    SurfaceValues::Colours colours = SurfaceValues::Colours::Linear;
};
void CoverTarget(const Material& material, int pass, const PropertyBlock& own, const CoverOptions& options = {});
