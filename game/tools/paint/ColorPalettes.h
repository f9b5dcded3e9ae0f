// The patterns and colours that the player can choose from (content/paint), and those he added. Lives in the base
// scene.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/paint/CustomColorCollection.h"
#include "game/tools/paint/PatternTexture.h"

class Material;

class ColorPalettes : public Component {
public:
    static inline Ref<ColorPalettes> main;
    ColorPalettes();

    std::vector<PatternTexture> patternTextures;
    const PatternTexture* Pattern(const std::string& name) const;  // an unknown one gives the first

    std::vector<ColorExtended> standardColors_Parts, standardColors_Astronaut;
    CustomColorCollection customColors_Parts, customColors_Astronaut;

    static std::shared_ptr<Material> ColorPreviewMaterialInstance();  // a new one each time
};
