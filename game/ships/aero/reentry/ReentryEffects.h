// What is seen of a ship in hot or thick air: plasma or shock around it, a glowing skin, and their light.
#pragma once

#include "game/ships/aero/reentry/ComputeBufferList.h"
#include "game/ships/aero/reentry/ObjectData.h"

class Light;
class SceneObject;
class Texture;
struct ExtraDrawing;

class ReentryEffects {
public:
    // Every frame, also with no ship left: what has cooled down stops glowing. Lamps hang below `home`.
    void Show(const std::vector<ObjectData>& objects, const std::shared_ptr<const Texture>& atlas, bool mapMode,
              SceneObject& home);

private:
    void DrawAround(const ObjectData& object, const std::shared_ptr<const Texture>& atlas);
    void DrawPlasmaSurface(const ObjectData& object, ExtraDrawing drawing);
    void SetSkinGlow(const std::vector<ObjectData>& objects);
    void SetLights(const std::vector<ObjectData>& objects, SceneObject& home);

    ComputeBufferList bufferList;
    std::vector<Ref<Player>> playersInReentryBefore;
    std::vector<Ref<Light>> lights;
};
