// The paint of a part: two colours, and a pattern that says where the second one shows.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"
#include "game/tools/paint/ColorExtended.h"

class PropertyBlock;
class Renderer;
struct PatternTexture;

enum class SkinPattern { White, Squares, StripesWide, StripesThin, StripesThin_Half, CheckerThin, CheckerThinner };
enum class SkinStartColor { WhiteMatte, WhiteGlossy, BlackMatte, Metal, GrayMatte, GrayGlossy };  // of the palette

class SkinModule final : public Component, public I_HasPart, public I_PartVariables, public IInitializePartModule {
public:
    // From the template: what it takes, and how a new part looks
    bool usesPatternTexture = false;  // and with it both colours
    bool usesFirstColor = false, usesSecondColors = false;
    bool usesGeneratedMeshes = false;  // its renderers come and go
    SkinPattern startPattern = SkinPattern::White;
    SkinStartColor startColorFirstIndex = SkinStartColor::WhiteGlossy;
    SkinStartColor startColorSecondIndex = SkinStartColor::GrayGlossy;

    bool UsesPatternTexture() const { return usesPatternTexture; }
    bool UsesColor1() const { return usesPatternTexture || usesFirstColor; }
    bool UsesColor2() const;

    // Set them, then apply them.
    const PatternTexture* patternTexture = nullptr;  // of the palettes
    ColorExtended color1, color2;
    void ApplySkin();
    void SetColorPreview(const ColorExtended& first, const ColorExtended& second);  // shown, not kept

    void Initialize() override;
    SavedValues Saved() override;
    void SetValues(const Texts& texts) override;

    static const FieldList& Fields();

private:
    void TakeStartValues();
    void Change(const std::function<void(PropertyBlock&)>& change);
    void ApplyColors(const ColorExtended& first, const ColorExtended& second);
    void ApplyPattern();
    bool initialized = false;
};
