/*
 * Reads the patterns and standard colours from the game's content and the player's own colours
 * from two files in the settings folder, all while the component is constructed. Other code
 * reaches the result through main. The custom collections write their own changes back; the rest
 * is only loaded here.
 */
#include "game/tools/paint/ColorPalettes.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/textures/Texture.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"

COMPONENT(ColorPalettes)

namespace {
struct Palettes {
    std::vector<PatternTexture> patterns;
    std::vector<ColorExtended> parts, astronaut;
    FIELDS(Palettes, patterns, parts, astronaut)
};

CustomColorCollection Load(const std::string& name) {
    CustomColorCollection collection(StorageRoots::GetSettingsFolder().GetFile(name));
    collection.Load();
    return collection;
}
}

ColorPalettes::ColorPalettes()
    : customColors_Parts(Load("Custom_Colors_Collection_Parts.json")),
      customColors_Astronaut(Load("Custom_Colors_Collection_Astronaut.json")) {
    main = this;
    // Without a readable palette file value() throws: the game's own content must be there, while
    // a missing file of custom colours just gives an empty list.
    Palettes palettes =
        JsonWrapper::TryLoad<Palettes>(FilePath((Files::Content() / "paint/palettes.json").string())).value();
    patternTextures = std::move(palettes.patterns);
    standardColors_Parts = std::move(palettes.parts);
    standardColors_Astronaut = std::move(palettes.astronaut);
    for (PatternTexture& pattern : patternTextures) {
        pattern.patternTexture = Texture::Load("paint/" + pattern.name + ".png", PixelFormat::Rgba8);
        pattern.patternTexture->anisotropy = 8;
    }
}

// The pointer leads into patternTextures and holds only as long as that vector is left alone. The
// fallback needs at least one pattern in the list.
const PatternTexture* ColorPalettes::Pattern(const std::string& name) const {
    const auto found = std::ranges::find(patternTextures, name, &PatternTexture::name);
    return found != patternTextures.end() ? &*found : &patternTextures.front();
}

std::shared_ptr<Material> ColorPalettes::ColorPreviewMaterialInstance() {
    return std::make_shared<Material>("UI/ColorPreview");
}
