// Colours the flight's picture while its camera is below the sea, or half in it.
#pragma once

#include <memory>

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Location.h"

class Material;
class PostProcessPasses;

class UnderwaterEffect : public Component {
public:
    Ref<PostProcessPasses> postProcess;

    void OnCreated() override;
    void OnLateFrame() override;  // when the camera has moved

private:
    void UpdateMaterial(const Location& camera, double depth);
    std::shared_ptr<Material> underwaterColorMaterial;
};
