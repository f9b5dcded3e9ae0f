/*
 * Measures each late frame how deep the camera is below the sea of the view's planet, and adds or
 * removes a colouring pass to match. Before the pass is added, its material gets the ocean's
 * colours, the upward direction, the depth and the ground's height at the camera.
 */
#include "game/screens/flight/cameras/UnderwaterEffect.h"

#include "engine/graphics/Material.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/cameras/PostProcessPasses.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"

COMPONENT(UnderwaterEffect)

namespace {
constexpr double lensReach = 0.5;  // metres: so close above the sea, the picture's lower part lies in it
}

void UnderwaterEffect::OnCreated() { underwaterColorMaterial = std::make_shared<Material>("Underwater"); }

void UnderwaterEffect::OnLateFrame() {
    if (WorldEnvironment::IsLoading()) return;
    Location camera = WorldView::main->viewLocation;
    if (!camera.planet) return;
    camera.time = TimewarpManager::WorldTime();
    // The camera stands off from the view location, so its own position is what counts.
    camera.pos = WorldView::ToPlanet_Pos(transform().position());
    const double depth = HeightSource::seaLevel - camera.Height();
    // Depth is negative above the sea: at 0.3 metres up it is -0.3 and the pass stays, at 0.6
    // metres it goes.
    if (!camera.planet->hasOceans || depth < -lensReach) return postProcess->RemovePass(underwaterColorMaterial);
    UpdateMaterial(camera, depth);
    postProcess->AddPass(underwaterColorMaterial);
}

void UnderwaterEffect::UpdateMaterial(const Location& camera, double depth) {
    const OceanData& ocean = camera.planet->oceanData;
    const Double3 up = camera.pos.normalized();
    Material& water = *underwaterColorMaterial;
    water.Set("_ColorShallow", Colour(ocean.shallowColor));
    water.Set("_ColorDeep", Colour(ocean.deepColor));
    water.Set("upDir", up);
    water.Set("_Depth", depth);
    water.Set("_TerrainDepth", camera.GetTerrainHeight());
}
