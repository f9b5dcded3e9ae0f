// How the player pulls a fairing into shape.
#include "engine/graphics/Camera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/tools/audio/SoundPlayer.h"

// Square to the axis and to the line towards the first camera, so it points to the edge of the
// fairing as the player sees it and turns with the view. Without a camera it is zero, which leaves
// GetOutwardPosition on the axis.
Double3 FairingModule::GetOutwardDirection() const {
    if (Camera::All().empty()) return {};
    const Double3 view = (Camera::All().front()->transform().position() - transform().position()).normalized();
    return Double3::Cross(view, transform().up()).normalized();
}

Double3 FairingModule::GetOutwardPosition(int side, float minWidth) const {
    // One scale serves all directions, so the object must be scaled evenly.
    const double size = transform().scale().x, height = baseHeight + profile.GetHeight();
    // Lies 0.05 inside the edge. A top narrower than minWidth is treated as that wide: 0.3 with a
    // minimum of 0.5 gives 0.45.
    const double beside = (std::max(profile.TopWidth(), minWidth) - 0.05) * side;
    return transform().position() + (transform().up() * height + GetOutwardDirection() * beside) * size;
}

Double3 FairingModule::HandlePosition() const {
    // With a cone the handle moves from the rim to the point of the cone, on the axis.
    if (profile.coneMode == ConeMode::None) return GetOutwardPosition(1, 0);
    return transform().PointToWorld({0, baseHeight + profile.GetHeight() + profile.coneHeight, 0});
}

std::vector<ShapeAnchor> FairingModule::GetShapeAnchors() {
    const auto pull = [](bool (FairingProfile::*way)(float)) {
        return [way](Part& part, float step) {
            FairingModule* fairing = part.GetModule<FairingModule>();
            // When the profile answers false, the meshes stay as they are and no sound plays.
            if (!fairing || !(fairing->profile.*way)(step)) return;
            fairing->UpdateMeshesAndMass();
            SoundPlayer::PlayUIClip({"fairingDrag"});
        };
    };
    const auto place = [this] { return HandlePosition(); };
    return {{place, [this] { return transform().up(); }, [] { return true; }, pull(&FairingProfile::PullHeight)},
            {place, [this] { return GetOutwardDirection(); }, [this] { return profile.coneMode == ConeMode::None; },
             pull(&FairingProfile::PullWidth)}};
}
