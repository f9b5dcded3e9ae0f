/*
 * Renders the build to a square PNG. The live parts themselves are photographed, not a copy, so a
 * guard object changes their layers and outlines for the length of the capture and puts them back
 * at its end. After the file is written, the menu's cached sprite for that blueprint is dropped.
 */
#include "game/screens/build/menus/BlueprintIconCapture.h"

#include "engine/graphics/effects/Outline.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/tools/core/files/FilePath.h"

namespace {
const Double3 cameraTurn(15, -30, 0), lightTurn(25, 5, 0);  // degrees
constexpr double lightStrength = 1.2;

// Outlines stay out of the picture. Afterwards all is as it was, whatever happens.
class Sitting {
public:
    explicit Sitting(SceneObject& subject) {
        // Only outlines that were on are noted, so the destructor doesn't switch on others.
        for (Outline* outline : subject.GetAllBelow<Outline>())
            if (outline->IsEnabled()) outlines.push_back(outline), outline->SetEnabled(false);
        // Must come before SetIconLayer, or the icon layer would be remembered as the original
        // one.
        Remember(subject);
        IconRenderer::SetIconLayer(subject);
    }
    ~Sitting() {
        for (const auto& [object, layer] : layers) object->layer = layer;
        for (Outline* outline : outlines) outline->SetEnabled(true);
    }
    // A copy would restore the same objects a second time.
    Sitting(const Sitting&) = delete;

private:
    void Remember(SceneObject& object) {
        layers.emplace_back(&object, object.layer);
        for (SceneObject* child : object.children()) Remember(*child);
    }
    std::vector<std::pair<SceneObject*, int>> layers;
    std::vector<Outline*> outlines;
};
}

void BlueprintIconCapture::CaptureRocket(const std::string& blueprint, const FilePath& file) {
    const BuildHolder& build = BuildManager::main->builder->build_Holder;
    // With an empty bay or no renderer nothing is written, and a picture already on disk stays.
    if (!IconRenderer::main || !build.HasNodes()) return;
    SceneObject& subject = *build.holder;
    // Lives to the end of the function, so the parts are restored even if rendering or writing
    // throws.
    const Sitting sitting(subject);
    IconRenderer& studio = *IconRenderer::main;
    studio.PositionCamera(subject, cameraTurn, {Resolution, Resolution}, true, lightTurn, lightStrength);
    file.WriteText(studio.Render(Resolution, Resolution)->Read().ToPng());
    if (SaveLoadMenu::main) SaveLoadMenu::main->RemoveCachedSprite(blueprint);
}
