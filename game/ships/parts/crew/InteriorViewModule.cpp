/*
 * Switches a part between its closed hull and a view inside. Refresh sets layers, materials,
 * shadows and the visibility of the inside, and runs when the interior view setting changes or the
 * door starts or ends a move. While the view is on, OnLateFrame moves the cut along with the
 * camera. Values of a single part travel in property blocks, because the hull materials are
 * shared.
 */
#include "game/ships/parts/crew/InteriorViewModule.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Layers.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/mechanisms/ToggleModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/tools/core/scene/HierarchyUtility.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"

DEFINE_FIELDS(InteriorViewModule, objectsThatSwitchLayers, objectsThatGetDisabled, exteriorHatch, doorway,
              doorwayCorner)
COMPONENT(InteriorViewModule)

void InteriorViewModule::OnStart() {
    for (Renderer* renderer : Hull()) {
        PropertyBlock block = renderer->block();
        if (renderer->object().name == "shell") block.Set("_Doorway", glm::vec4(doorway, doorwayCorner));
        renderer->SetBlock(std::move(block));
    }
    InteriorView::interiorView.OnChange(this, &InteriorViewModule::Refresh);
    if (AnimationModule* door = exteriorHatch ? exteriorHatch->openCloseAnimator.get() : nullptr) {
        // The start of a move has to show the inside before the door gives sight of it; the end
        // hides it again once the door is shut.
        door->onAnimationStart.Add(this, &InteriorViewModule::Refresh);
        door->onAnimationComplete.Add(this, &InteriorViewModule::Refresh);
    }
}

bool InteriorViewModule::IsDoorClosed() const {
    const AnimationModule* door = exteriorHatch ? exteriorHatch->openCloseAnimator.get() : nullptr;
    // Both values count: a door that begins to open is still at time 0 but has target 1, and one
    // that is closing has target 0 but a time above it. Without a door the part counts as closed.
    return !door || (door->time <= 0.001f && door->targetTime <= 0.001f);
}

std::vector<Renderer*> InteriorViewModule::Hull() const {
    std::vector<Renderer*> hull;
    for (const auto& piece : objectsThatSwitchLayers)
        if (piece)
            for (Renderer* renderer : piece->GetAllBelow<Renderer>(true)) hull.push_back(renderer);
    return hull;
}

void InteriorViewModule::Refresh() {
    // One pair for all parts, made at first use. A value set on these materials would show on
    // every hull.
    static const auto closed = std::make_shared<Material>("Part_Basic_Hull"),
                      open = std::make_shared<Material>("Part_Basic_Open");
    const bool isOn = InteriorView::interiorView;
    // The cut is needed only with the view on. Refresh itself comes through the listeners, which
    // must reach it while the module is disabled, or the view could not be switched on again.
    SetEnabled(isOn);
    for (const auto& hull : objectsThatSwitchLayers)
        if (hull)
            HierarchyUtility::SetLayerRecursivelyExcept(*hull, isOn ? Layer::Interior : Layer::Default,
                                                        Layer::ColliderMesh);
    for (Renderer* renderer : Hull()) {
        for (auto& material : renderer->materials) material = isOn ? open : closed;
        renderer->castsShadows = !isOn;
    }
    for (const auto& inside : objectsThatGetDisabled)
        if (inside) inside->SetActive(isOn || !IsDoorClosed());
}

void InteriorViewModule::OnLateFrame() {
    if (const Camera* eye = InteriorView::eye.get()) CutOpenTowards(eye->transform().position());
}

// Along the part's axis; what lies nearer to the viewer goes.
void InteriorViewModule::CutOpenTowards(const Double3& eye) const {
    constexpr double beforeAxis = 0.1;  // metres
    const Transform& frame = transform();
    const Double3 way = Double3::ProjectOnPlane(eye - frame.position(), frame.up()).normalized();
    const Double3 from = frame.position() + way * beforeAxis;
    for (Renderer* renderer : Hull()) {
        const Transform& shape = renderer->transform();
        // The cutting plane in the renderer's own space: xyz is its normal, w the normal's product
        // with a point on it. For an unscaled renderer at the part's origin and a viewer along x,
        // that is (1, 0, 0) and 0.1, so what has x above 0.1 is on the viewer's side.
        const Double3 place = shape.PointToLocal(from), ahead = shape.PointToLocal(from + way) - place;
        // Starting from the present block keeps the _Doorway value from OnStart.
        PropertyBlock block = renderer->block();
        block.Set("_Cut", glm::vec4(ahead.ToVector3(), float(Double3::Dot(ahead, place))));
        renderer->SetBlock(std::move(block));
    }
}

void InteriorViewModule::Draw(PartMenu& menu) {
    if (object().GetBelow<ToggleModule>(true) || SceneState::IsPlayerOnEva()) return;
    menu.DrawSpace(10);
    menu.DrawCheckbox({this}, {.label = Loc::Show_Interior(),
                               .get = [] { return InteriorView::interiorView.Value(); },
                               .set = [](bool on) { InteriorView::interiorView = on; },
                               .worksWithoutControl = true});
}
