// Portraits: one hand on the hip, a little from the side.
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/LODGroup.h"
#include "engine/graphics/SkinnedRenderer.h"
#include "game/ships/astronauts/figure/AstronautFigure.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "game/ships/icons/IconLight.h"
#include "game/ships/icons/IconRenderer.h"

namespace {
struct Framing {
    Double3 middle;  // of the picture, within the figure
    double height;   // that it shows; metres
    Double3 turn;
};
// The whole figure is shown 2 m high around 0.95 m, roughly from -0.05 to 1.95, which leaves a
// margin around the 1.8 m body. The head picture covers about 1.2 to 1.87 m.
const Framing head{{0, 1.54, 0}, 0.65, {0, -10, 0}}, whole{{0, 0.95, 0}, 2, {10, -20, 0}};
constexpr double distance = 5;
}

std::shared_ptr<RenderTexture> IconRenderer::CreateAstronautIcon(const AstronautSuit& suit, const ColorExtended& first,
                                                                 const ColorExtended& second, Vector2 size,
                                                                 bool headShot) {
    // Callers must be ready for null when no graphics are running.
    if (!Graphics::IsRunning()) return nullptr;
    // The model is built for the first picture and kept; later calls only dress it anew.
    if (!suitPreviewModel) {
        SceneObject& stand = object().AddChild("Suit Preview");
        stand.transform.SetLocalRotation(FromEuler({0, 180, 0}));  // he looks into the camera
        suitPreviewModel = AstronautFigure::AddPortrait(stand);
        // With the level group and both coarser meshes off, the finest mesh is drawn at any
        // picture size.
        suitPreviewModel->lodGroup->SetEnabled(false);
        for (const Ref<SkinnedRenderer>& coarse : {suitPreviewModel->mesh_LOD1, suitPreviewModel->mesh_LOD2})
            coarse->SetEnabled(false);
        SetIconLayer(stand);
    }
    SceneObject& stand = *suitPreviewModel->object().parent();
    stand.SetActive(true);
    suitPreviewModel->SetSuitAndColor(suit, first, second);

    const Framing& framing = headShot ? head : whole;
    const Rotation turn = FromEuler(framing.turn);
    // The camera steps back from the middle along its own line of sight, so the middle stays
    // centred whatever the turn. The projection is orthographic: distance doesn't change the size,
    // and the far plane at twice the distance puts the figure halfway.
    cam->transform().SetPose(stand.transform.PointToWorld(framing.middle) - turn * Double3::forward * distance, turn);
    cam->orthographicSize = framing.height / 2;
    cam->nearPlane = 0.1;
    cam->farPlane = distance * 2;
    light->SetSun({30, 30, 0}, 1.1);
    auto picture = Render(int(size.x), int(size.y));
    // The stand is active only while its picture is taken.
    stand.SetActive(false);
    return picture;
}
