// First form: it looks nowhere.
#include "game/map/MapFocusManager.h"

#include "game/flight/GameManager.h"
#include "game/flight/cameras/GameCamera.h"

COMPONENT(MapFocusManager)

Camera& MapFocusManager::GetMapCamera() { return *GameManager::main->worldCamera().cam; }
// Only the target is used; the inputs are not kept.
void MapFocusManager::Initialize(ScreenInputs&, ISelectable* target) { SetFocusTarget(target); }
// The optional position is ignored, so a focus is nothing more than its target. A null target is
// passed on like any other.
void MapFocusManager::SetFocusTarget(ISelectable* target, std::optional<Double3>) {
    focusTarget = Ref<ISelectable>(target);
}
void MapFocusManager::RunUpdate() {}
// The same default place whatever the focus target is, so choosing a target doesn't move the view.
Double3 MapFocusManager::GetFocusPos_SolarSystem() const { return {}; }
void MapFocusManager::UpdateCameraMinZoom() {}
void MapFocusManager::ProcessClick() {}
void MapFocusManager::HitSelectable(ISelectable&, const Double3&, bool) {}
void MapFocusManager::OnEmptyClick() {}
// An empty optional means that no orbit was hit, and the null pointer below says the same for
// orbits and manoeuvres.
std::optional<MapFocusManager::OrbitHit> MapFocusManager::RaycastOrbit(const Orbit&, Vector2) { return {}; }
std::unique_ptr<MapOrbitPoint> MapFocusManager::RaycastOrbitsAndManeuvers(Craft*, Vector2) { return {}; }
