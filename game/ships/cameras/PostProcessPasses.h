// Materials through which a camera's whole picture goes, one after the other, before it is graded. Each stands in it
// once; without any the camera pays nothing.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/effects/ImageEffect.h"

class Material;

class PostProcessPasses : public ImageEffect {
public:
    void AddPass(const std::shared_ptr<Material>& material);
    void RemovePass(const std::shared_ptr<Material>& material);
    const std::vector<std::shared_ptr<Material>>& passes() const { return materials; }

    void OnCreated() override { SetEnabled(!materials.empty()); }
    void Apply(const RenderTexture& picture, RenderTexture& result) override;

private:
    std::vector<std::shared_ptr<Material>> materials;
};
