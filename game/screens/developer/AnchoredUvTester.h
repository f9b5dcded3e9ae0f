// A turning ball under tiles that lie flat below the eye, as fine ground does: they must stay where they are on it.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/space/terrain/quads/paint/DetailFrame.h"

class Material;

class AnchoredUvTester : public Component {
public:
    static AnchoredUvTester& AddTo(SceneObject& place, double radius);
    void OnLateFrame() override;

private:
    double radius = 1;
    DetailFrame frame;
    std::shared_ptr<Material> material;
};
