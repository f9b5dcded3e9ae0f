// Takes small pictures with a camera and a light of its own. Pictures of parts serve lists and buttons;
// whoever has a subject of another kind places it, frames it and renders it. Lives in the base scene.
//
//   image.texture = IconRenderer::main->CreateIcon_UseCache("Main_Engine", false, {150, 150}).texture;
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/graphics/Colour.h"
#include "engine/scene/SceneObject.h"

class AstronautSuitModel;
class Camera;
class IconLight;
class Part;
class RenderTexture;

struct AstronautSuit;
struct ColorExtended;

struct Icon {
    std::shared_ptr<RenderTexture> texture;  // none: there is nothing to draw with
    std::string name;                        // of the part, for the player
};

class IconRenderer : public Component {
public:
    static inline Ref<IconRenderer> main;
    IconRenderer();
    ~IconRenderer() override;

    // Parts, on a see-through ground. Sizes in pixels; arrows show which way a separator parts.
    Icon CreateIcon_UseCache(const std::string& part, bool showArrows, Vector2 size);  // the first size asked for stays
    Icon CreateIcon_NoCache(const std::string& part, bool showArrows, Vector2 size);
    Icon CreateIcon_NoCache(const Part& from, bool showArrows, Vector2 size);

    // Somebody in his suit, on a see-through ground. None: there is nothing to draw with.
    std::shared_ptr<RenderTexture> CreateAstronautIcon(const AstronautSuit& suit, const ColorExtended& first,
                                                       const ColorExtended& second, Vector2 size, bool headShot);

    // Anything else: on the layer of icons, in the middle of the picture, as large as it allows.
    static void SetIconLayer(SceneObject& object);  // with all below it, except colliders
    // Turns in degrees. The minimum keeps small things small.
    void PositionCamera(SceneObject& subject, const Double3& cameraTurn, Vector2 size, bool hasMinimum,
                        const Double3& lightTurn, double intensity);
    std::shared_ptr<RenderTexture> Render(int width, int height, const Colour& background = {0, 0, 0, 0},
                                          std::shared_ptr<RenderTexture> texture = nullptr);

    void OnCreated() override;

private:
    Icon RenderPartIcon(Part& part, bool showArrows, Vector2 size);
    Ref<Camera> cam;
    Ref<AstronautSuitModel> suitPreviewModel;
    std::unique_ptr<IconLight> light;
    std::shared_ptr<RenderTexture> scene;  // the light of the last picture, before it became one
    std::map<std::pair<std::string, bool>, Icon> iconCache;
};
