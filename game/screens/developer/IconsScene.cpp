// All pictures of parts as lists show them, and the patterns and colours that parts can wear: --scene Icons
#include "engine/canvas/Canvas.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/paint/ColorPreviewShader.h"
#include "game/tools/ui/Make.h"

namespace {
// Side of a grid cell in canvas units. The sizes of pictures are taken from it.
constexpr float tile = 152;

RectTransform& AddTile(RectTransform& grid) {
    RectTransform& rect = Make::Area(grid);
    Make::Image(rect, Sprite::Box(Look::tileRadius), Look::slate);
    return rect;
}

void AddPicture(RectTransform& grid, const std::shared_ptr<Texture>& texture) {
    ImageElement& picture = Make::Image(AddTile(grid), Sprite::Box(), {});
    picture.texture = texture;
    // Leaves a border of 4 on each side, so the slate tile shows around the picture. OnStart uses
    // the same tile - 8 to size the texture.
    picture.rect().Pin(Corner::centre, {0, 0}, {tile - 8, tile - 8});
}

// Starts a frame late, when the window has its size.
class IconSheet : public Component {
public:
    Ref<RectTransform> grid;
    void OnStart() override {
        // Renders each icon at the pixels it will cover, so it is not stretched: at a canvas scale
        // of 1.5 that is 144 * 1.5 = 216.
        const float pixels = (tile - 8) * grid->object().GetAbove<Canvas>()->scale();
        for (const Part* part : PartsLoader::main->parts()) {
            const bool hasArrows = part->object().FindChild("Icon Arrows");
            // Runs once without arrows, and a second time with them only if the part has any.
            for (int arrows = 0; arrows <= int(hasArrows); ++arrows)
                AddPicture(*grid, IconRenderer::main->CreateIcon_NoCache(*part, arrows, {pixels, pixels}).texture);
        }
        for (const PatternTexture& pattern : ColorPalettes::main->patternTextures) {
            ImageElement& picture = Make::Image(AddTile(*grid), Sprite::Box(), {});
            picture.rect().Fill(20);
            ColorPreviewShader::ApplyToGraphic(picture, pattern);
        }
        for (const ColorExtended& color : ColorPalettes::main->standardColors_Parts) {
            ImageElement& ball = Make::Image(AddTile(*grid), Sprite::Disc(), {});
            ball.rect().Pin(Corner::centre, {0, 0}, {90, 90});
            ColorPreviewShader::ApplyToGraphic(ball, color);
        }
    }
};
COMPONENT(IconSheet)

void BuildIcons(Scene& scene) {
    SceneObject& base = scene.Add("Base");
    // All three go in before the sheet, whose OnStart reads the main of each. The parts are loaded
    // at once, so the list is complete by then.
    base.Add<ColorPalettes>();
    base.Add<PartsLoader>().LoadAllPartsNow();
    base.Add<IconRenderer>();
    RectTransform& canvas = Canvas::New(scene).rect();
    RectTransform& sheet = Make::Area(canvas);
    sheet.Fill(16);
    Grid& grid = sheet.object().Add<Grid>();
    // Eleven tiles and ten gaps come to 11 * 152 + 10 * 8 = 1752 units of width.
    grid.columns = 11;
    grid.cellSize = Vector2(tile);
    grid.spacing = Vector2(8);
    sheet.object().Add<IconSheet>().grid = sheet;
}

AT_START { Scenes::Register("Icons", BuildIcons); };
}
