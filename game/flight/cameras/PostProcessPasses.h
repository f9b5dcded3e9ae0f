// Materials through which a camera's whole picture goes, one after the other. First form: none changes it.
#pragma once

#include <memory>

#include "engine/scene/ComponentType.h"

class Material;

class PostProcessPasses : public Component {
public:
    void AddPass(const std::shared_ptr<Material>&) {}  // once
    void RemovePass(const std::shared_ptr<Material>&) {}
};
