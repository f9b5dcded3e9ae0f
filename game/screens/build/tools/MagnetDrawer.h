// Marks free attachment points while a part is held. Draw anew in every frame: Reset, the points, HideOthers.
#pragma once

#include "engine/math/Rotation.h"
#include "engine/scene/SceneObject.h"

class Magnet;
class Part;

class MagnetDrawer : public Component {
public:
    void Reset() { used = 0; }
    void DrawMagnet(const Part& part, const Magnet& magnet);
    void DrawMagnet(const Double3& position, const Rotation& rotation, float size);
    void HideOthers();

private:
    std::vector<Ref<SceneObject>> markers;
    std::size_t used = 0;
};
