#include "game/environment/WorldEnvironment.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "game/environment/light/SpaceLight.h"
#include "game/environment/sky/PlanetBall.h"
#include "game/planets/Planetarium.h"
#include "game/world/StaticObject.h"
#include "game/world/WorldView.h"

COMPONENT(WorldEnvironment)

void WorldEnvironment::CreateEnvironment(Camera&, Camera& farCamera) {
    scaledCamera = farCamera;
    light = object().AddChild("Light").Add<SpaceLight>();
    for (Planet* planet : Planetarium::main->planets)
        if (!planet->isSun) planets.push_back(PlanetBall::AddTo(object(), *planet));
    // Smooth balls are there at once; terrain will take its time.
    for (Planet* planet : Planetarium::main->planets) planet->resourceLoadState = LoadingState::Loaded;
}

void WorldEnvironment::Enlarge(const std::string& name, double factor) {
    for (const Ref<PlanetBall>& planet : planets)
        if (planet->object().name == name) planet->Enlarge(factor);
}

void WorldEnvironment::PositionStaticObjects(const Location& view) { StaticObject::PositionAll(view); }

void WorldEnvironment::UpdateEnvironment(const Transform& camera) {
    scaledCamera->transform().SetPose(camera.position(), camera.rotation());
    PositionStaticObjects(WorldView::main->viewLocation);
    for (const Ref<PlanetBall>& planet : planets) planet->LookFrom(camera.position());
    light->ShineAt(WorldView::main->viewLocation, camera.position());
}

bool WorldEnvironment::IsPlanetLoaded(const Planet& planet) const {
    return planet.resourceLoadState == LoadingState::Loaded;
}

void WorldEnvironment::InstantLoadTerrain(std::optional<Double3>, std::function<void()> onLoaded) {
    if (onLoaded) onLoaded();
}
