/*
 * Paints the renderers of a part by writing two colours and a pattern into their property blocks.
 * The values come from the template's start choices or from saved texts and rest in color1, color2
 * and patternTexture. ApplySkin sends them out through Change, which picks the renderers and does
 * nothing before TakeStartValues has run. Reading saved values only fills the fields, so ApplySkin
 * has to follow before they show.
 */
#include "game/ships/parts/shapes/SkinModule.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/tools/paint/ColorPalettes.h"

NAMED_VALUES(SkinPattern, White, Squares, StripesWide, StripesThin, StripesThin_Half, CheckerThin, CheckerThinner)
NAMED_VALUES(SkinStartColor, WhiteMatte, WhiteGlossy, BlackMatte, Metal, GrayMatte, GrayGlossy)
DEFINE_FIELDS(SkinModule, usesPatternTexture, usesFirstColor, usesSecondColors, usesGeneratedMeshes, startPattern,
              startColorFirstIndex, startColorSecondIndex)
COMPONENT(SkinModule)

namespace {
// Indexed by the number of the enum value, so both lists must keep the same order: StripesWide is
// 2 and takes "Pattern_1".
constexpr const char* patterns[] = {"Pattern_0", "Pattern_4", "Pattern_1", "Pattern_3",
                                    "Pattern_2", "Pattern_5", "Pattern_6"};  // by SkinPattern

// All parts, also while they are see-through
bool IsPaintable(const Renderer& renderer) {
    // The checks run in this order because the first material can only be asked for its shader
    // once it is known to exist.
    return !renderer.materials.empty() && renderer.materials[0] &&
           renderer.materials[0]->shader().name().starts_with("Part_Basic");
}

std::string FormatColor(const ColorExtended& color) {
    return WithCommas({ExactText(color.h), ExactText(color.s), ExactText(color.v), ExactText(color.smoothness),
                       ExactText(color.metal)});
}
}

bool SkinModule::UsesColor2() const {
    // With a pattern, the pattern alone decides and usesSecondColors is ignored. Without one, a
    // second colour counts only beside a first.
    return usesPatternTexture ? patternTexture && patternTexture->usesSecondColor : usesFirstColor && usesSecondColors;
}

void SkinModule::TakeStartValues() {
    // Callers check that there are palettes before they come here.
    const ColorPalettes& palettes = *ColorPalettes::main;
    patternTexture = palettes.Pattern(patterns[int(startPattern)]);
    color1 = palettes.standardColors_Parts[std::size_t(startColorFirstIndex)];
    color2 = palettes.standardColors_Parts[std::size_t(startColorSecondIndex)];
    initialized = true;
}

void SkinModule::Initialize() {
    if (!ColorPalettes::main) return;  // nothing to paint with
    // Values read by SetValues have set the flag already, so the start look does not replace them.
    if (!initialized) TakeStartValues();
    ApplySkin();
}

void SkinModule::ApplySkin() {
    ApplyColors(color1, color2);
    ApplyPattern();
}

void SkinModule::SetColorPreview(const ColorExtended& first, const ColorExtended& second) {
    ApplyColors(first, second);
}

void SkinModule::Change(const std::function<void(PropertyBlock&)>& change) {
    if (!initialized || !part) return;
    for (Renderer* renderer :
         usesGeneratedMeshes ? part->object().GetAllBelow<Renderer>(true) : part->GetModules<Renderer>()) {
        if (!IsPaintable(*renderer)) continue;
        // The block is read, changed and put back, so that colours and pattern, which arrive in
        // separate passes, do not wipe each other out.
        PropertyBlock block = renderer->block();
        change(block);
        renderer->SetBlock(std::move(block));
    }
}

void SkinModule::ApplyColors(const ColorExtended& first, const ColorExtended& second) {
    if (!UsesColor1()) return;
    // With one colour in use it fills both places of the pair, so the unused second one cannot
    // show.
    Change([&](PropertyBlock& block) { ColorExtended::SetPair(block, first, UsesColor2() ? second : first); });
}

void SkinModule::ApplyPattern() {
    if (!usesPatternTexture || !patternTexture) return;
    static const PropertyName mask("_Skin_Mask"), channel("_Skin_UV_Channel");
    Change([&](PropertyBlock& block) {
        block.Set(mask, TexturePointer(patternTexture->patternTexture));
        block.Set(channel, double(patternTexture->skin_UV_Channel));
    });
}

SavedValues SkinModule::Saved() {
    const auto colour = [](const char* key, ColorExtended& color) {
        // Both functions hold a reference to the colour in this module, so the table must not
        // outlive it.
        return SavedValue{key, [&color] { return FormatColor(color); },
                          [&color](const std::string& text) { color = TextForm<ColorExtended>::Read(text); }};
    };
    return {{"pattern_tex", [this] { return patternTexture ? patternTexture->name : ""; },
             [this](const std::string& name) { patternTexture = ColorPalettes::main->Pattern(name); }},
            colour("color_1", color1),
            colour("color_2", color2)};
}

void SkinModule::SetValues(const Texts& texts) {
    if (!ColorPalettes::main) return;
    // Start values go in first, so that what the texts do not set falls back to the template and
    // not to an earlier paint.
    TakeStartValues();
    I_PartVariables::SetValues(texts);
}
