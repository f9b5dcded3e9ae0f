// Every kind of node. Those of one family differ in what flows through them.
#pragma once

#include "game/space/terrain/graph/SampleData.h"
#include "game/space/terrain/graph/TerrainNode.h"
#include "game/space/terrain/scatter/GroundObjectScatter.h"

// Families: whoever looks for all of one finds them by these.
struct I_BiomeBlend {};
// Empty bases that are no templates. BiomeBlend_Base<HeightBuffer> and
// BiomeBlend_Base<ColorBuffer> share nothing but TerrainNode and this tag, so a dynamic_cast from
// TerrainNode to the tag catches the whole family, whatever flows through it.
struct I_MaskBlend {};
struct I_MapToggle {};
struct I_SampleErosion {};

// Ports are given the node itself and a name. IsInputConnected asks by such a name, as in
// ColorOperationNode::IsMasked, so whoever renames a port must change the strings that ask for it
// too.
template <class T> struct BiomeBlend_Base : TerrainNode, I_BiomeBlend {
    // Four, as HeightSampler::BiomeWeights gets four biomes out of its mask. The fifth and sixth
    // have no input here.
    InputPort<T> a{this, "a"}, b{this, "b"}, c{this, "c"}, d{this, "d"};  // one for each biome
    InputPort<BiomeMaskBuffer> biomeMask{this, "biomeMask"};
    OutputPort<T> output{this, "output"};
};
struct BiomeBlend_Height_Node : BiomeBlend_Base<HeightBuffer> {};
struct BiomeBlend_Color_Node : BiomeBlend_Base<ColorBuffer> {};
struct BiomeBlend_GroundObjects_Node : BiomeBlend_Base<GroundObjectsBuffer> {};
struct BiomeBlend_All_Node : BiomeBlend_Base<AllBuffer> {};
struct BiomeBlend_GroundTex_Node : BiomeBlend_Base<GroundTexBuffer> {
    // No other node of the family has this, so code that came by I_BiomeBlend must ask for this
    // very type before it can read it.
    float blendSoftness = 0.5f;
};

// Both sides and the result carry the same T while the mask stays a MaskBuffer, so a blend doesn't
// change the kind of what passes through.
template <class T> struct MaskBlend : TerrainNode, I_MaskBlend {
    InputPort<T> a{this, "a"}, b{this, "b"};
    InputPort<MaskBuffer> mask{this, "mask"};
    OutputPort<T> output{this, "output"};
};
struct MaskBlend_Height_Node : MaskBlend<HeightBuffer> {};
struct MaskBlend_Color_Node : MaskBlend<ColorBuffer> {};
struct MaskBlend_GroundObjects_Node : MaskBlend<GroundObjectsBuffer> {};
struct MaskBlend_All_Node : MaskBlend<AllBuffer> {};
struct MaskBlend_GroundTex_Node : MaskBlend<GroundTexBuffer> {
    float blendSoftness = 0.5f;
};

// One thing in the world, another on the map
template <class T> struct MapToggleNode : TerrainNode, I_MapToggle {
    // The same type on both sides and behind them, so nodes further on connect to the output
    // without knowing which side is in use.
    InputPort<T> world{this, "world"}, map{this, "map"};
    OutputPort<T> output{this, "output"};
};
struct MapToggleHeightNode : MapToggleNode<HeightBuffer> {};
struct MapToggleColorNode : MapToggleNode<ColorBuffer> {};
struct MapToggleMaskNode : MapToggleNode<MaskBuffer> {};

// Shifts a colour by what its alpha says about something else
template <class T> struct ApplyAlphaMod_Base_Node : TerrainNode {
    // Strength starts at 0 here but at 1 in ApplyAlphaModHeightAndGroundTexNode. Whoever exchanges
    // two of these for the joint node must carry the numbers over and not leave them to the
    // defaults.
    float strength = 0, offset = 0;
    InputPort<ColorBuffer> colorInput{this, "colorInput"}, offsetColor{this, "offsetColor"};
    InputPort<T> alphaModSource{this, "alphaModSource"};
    OutputPort<ColorBuffer> colorOutput{this, "colorOutput"};
};
struct ApplyAlphaModHeightNode : ApplyAlphaMod_Base_Node<HeightBuffer> {};
struct ApplyAlphaModGroundTexNode : ApplyAlphaMod_Base_Node<GroundTexBuffer> {
    int a = 0;
};
// Takes both sources in one node, with a strength, an offset and an offset colour for each. It
// doesn't derive from ApplyAlphaMod_Base_Node, so a change to that base doesn't reach it.
struct ApplyAlphaModHeightAndGroundTexNode : TerrainNode {
    int a = 0;
    float strength_Height = 1, offset_Height = 0, strength_GroundTex = 1, offset_GroundTex = 0;
    InputPort<ColorBuffer> colorInput{this, "colorInput"};
    InputPort<HeightBuffer> heightInput{this, "heightInput"};
    InputPort<ColorBuffer> offsetColorHeight{this, "offsetColorHeight"};
    InputPort<GroundTexBuffer> groundTexInput{this, "groundTexInput"};
    InputPort<ColorBuffer> offsetColorGroundTex{this, "offsetColorGroundTex"};
    OutputPort<ColorBuffer> colorOutput{this, "colorOutput"};
};
// Without an input it can only stand at the start of a chain, with nothing but its own fields to
// go by.
struct GetAlphaModColor : TerrainNode {
    Colour a, b;
    float strength = 0;
    OutputPort<ColorBuffer> colorOutput{this, "colorOutput"};
};

// Maps, tiled or all around the planet
template <class T, NodeType type> struct SampleNode_Base : TerrainNode {
    Sample sample;
    HeightmapShaderData sampler;
    OutputPort<T> output{this, "output"};

    // Tells the sample its kind, for code that holds the Sample and not the node. This runs before
    // the constructor of a derived node, which may then change the sample further, as
    // SampleGroundTexNode does.
    SampleNode_Base() { sample.nodeType_Editor = type; }
    std::vector<TextureRef> GetTextureRefs() const override {
        // Goes by the template argument and not by sample.nodeType_Editor, so a later change of
        // that field has no effect here. A height or mask node asks for CPU_R, a colour, tint or
        // ground node for no copy.
        const bool isColour = type == NodeType::SampleGround || type == NodeType::SampleColor;
        return sample.GetTextureRefs(isColour ? CpuCopyMode::None : CpuCopyMode::CPU_R, CpuCopyMode::None);
    }
    // Virtual in a template: each pair of T and type that is used needs its definition. If that
    // sits in a source file, a new pair must be instantiated there or it won't link.
    void SetupForPlanet(const Planet& planet) override;
};
struct SampleHeightNode : SampleNode_Base<HeightBuffer, NodeType::SampleHeight> {};
struct SampleMaskNode : SampleNode_Base<MaskBuffer, NodeType::SampleMask> {};
// Has the same base as SampleColorNode, down to the NodeType, so sample.nodeType_Editor can't tell
// the two apart. Only the class can.
struct SampleTintNode : SampleNode_Base<ColorBuffer, NodeType::SampleColor> {};
struct SampleColorNode : SampleNode_Base<ColorBuffer, NodeType::SampleColor> {};
struct SampleGroundTexNode : SampleNode_Base<GroundTexBuffer, NodeType::SampleGround> {
    // Replaces whatever sampleType a Sample starts with. It is a plain field, so it can still be
    // changed afterwards.
    SampleGroundTexNode() { sample.sampleType = SampleType::Tile; }
};
// Stands outside SampleNode_Base because it has a cubemap and no Sample. Code that handles all
// sampling nodes by way of their Sample doesn't meet it.
struct SampleBiomeMaskNode : TerrainNode {
    Cubemap_Ref biomeCubemap;
    HeightmapShaderData sampler;
    OutputPort<BiomeMaskBuffer> output{this, "output"};
    std::vector<TextureRef> GetTextureRefs() const override;
    // Nothing here depends on the planet: the sampler goes back to its initial values, however
    // often this is called.
    void SetupForPlanet(const Planet&) override { sampler = {}; }
};
// One height goes in and two results come out, a colour and a biome mask. The mask has the type
// that the biomeMask input of the biome blends takes.
struct TemperatureVegetationNode : TerrainNode {
    Cubemap_Ref vegetationTexture;
    Texture2D_Ref diffuseLookup, biomeLookup;
    Vector2 heightRange{0, 0}, heightTempRange{0, 0};
    float latTempOffset = 0;
    InputPort<HeightBuffer> height{this, "height"};
    OutputPort<ColorBuffer> diffuseOut{this, "diffuseOut"};
    OutputPort<BiomeMaskBuffer> biomeOut{this, "biomeOut"};
    std::vector<TextureRef> GetTextureRefs() const override;
};
struct SampleGroundObjectsNode : TerrainNode {
    std::vector<GroundObjectScatter> groundObjects;
    OutputPort<GroundObjectsBuffer> output{this, "output"};
};

// Landmarks
struct SampleLandmark_Base : TerrainNode {
    Texture2D_Ref texture_A;
    LandmarkSample landmarkData;
    HeightmapShaderData sampler;
    void SetupForPlanet(const Planet& planet) override;

protected:
    // The base holds the first texture and the placement, but not the numbers, so each kind of
    // landmark hands over its own. Being pure, it must not be called from the base's constructor,
    // when the derived part doesn't exist yet.
    virtual LandmarkSample::Values ValuesOfSample() const = 0;
};
struct SampleLandmarkHeightNode : SampleLandmark_Base {
    Texture2D_Ref texture_B, texture_C;
    float startHeight = 0, endHeight = 100, alphaModStrength = 1, alphaModOffset = 0;
    OutputPort<HeightBuffer> output{this, "output"};
    InputPort<MaskBuffer> landmarkEdgeBlend{this, "landmarkEdgeBlend"};
    std::vector<TextureRef> GetTextureRefs() const override;

protected:
    LandmarkSample::Values ValuesOfSample() const override {
        // Goes by position, and all four are floats, so the compiler wouldn't notice two of them
        // swapped.
        return {startHeight, endHeight, alphaModStrength, alphaModOffset};
    }
};
struct SampleLandmarkMaskNode : SampleLandmark_Base {
    OutputPort<MaskBuffer> output{this, "output"};
    std::vector<TextureRef> GetTextureRefs() const override;

protected:
    LandmarkSample::Values ValuesOfSample() const override {
        // A mask has no height range and no alpha to change. It says so with a marker because 0
        // wouldn't do: that is an ordinary start height.
        constexpr float none = LandmarkSample::Values::none;
        return {none, none, none, none};
    }
};

// Traces of running water, below a slope
struct ErosionTiles {
    float slopeThreshold = 200, transitionZone = 100;
    int angleRepeatCount = 12, tileRepeatCount = 0;
    // Starts at 0 and is the divisor in SampleErosionHeightNode::AspectRatio, so it has to be set
    // before that is called.
    float tileSize = 0;  // metres
};
// The tile settings come from a base that is no template, so they can be passed on as ErosionTiles
// without knowing T.
template <class T> struct SampleErosion_Base : TerrainNode, ErosionTiles, I_SampleErosion {
    Texture2D_Ref texture_A;
    InputPort<HeightBuffer> inputHeight{this, "inputHeight"};
    OutputPort<T> output{this, "output"};
    void SetupForPlanet(const Planet& planet) override;
};
struct SampleErosionHeightNode : SampleErosion_Base<HeightBuffer> {
    Texture2D_Ref texture_B;
    float startHeight = 0, endHeight = 0, alphaModStrength = 0, alphaModOffset = 0;
    // Height range in percent of the tile's size: from 10 to 30 metres on tiles of 50 gives 20 /
    // 50 * 100 = 40. It is negative where endHeight lies below startHeight.
    float AspectRatio() const { return (endHeight - startHeight) / tileSize * 100; }
    std::vector<TextureRef> GetTextureRefs() const override;
};
struct SampleErosionColorNode : SampleErosion_Base<ColorBuffer> {
    std::vector<TextureRef> GetTextureRefs() const override;
};
// Besides the height that all erosion nodes take, this one has a colour coming in.
// SampleErosionColorNode, of the same base, has none.
struct SampleErosionTintNode : SampleErosion_Base<ColorBuffer> {
    float neutralizeColor = 1, applyStrength = 1;
    Colour neutralizeColorValue{0, 0, 0, 0};
    InputPort<ColorBuffer> input{this, "input"};
    std::vector<TextureRef> GetTextureRefs() const override;
};

// What works on a single thing
enum class ColorBlendMode { AlphaBlended };
struct ColorOperationNode : TerrainNode {
    ColorBlendMode blendMode = ColorBlendMode::AlphaBlended;
    InputPort<ColorBuffer> original{this, "original"}, add{this, "add"};
    InputPort<MaskBuffer> landmarkEdgeBlend_Optional{this, "landmarkEdgeBlend_Optional"};
    OutputPort<ColorBuffer> result{this, "result"};
    // Asks by name, so the string must stay equal to the one given to the port above.
    bool IsMasked() const { return IsInputConnected("landmarkEdgeBlend_Optional"); }
};
// The order differs from MaskOperationType: Multiply is 4 here and 2 there, Min 2 here and 3
// there. Numbers of one must not be read as the other, and new entries belong at the end if
// numbers are kept anywhere.
enum class HeightOperationType { Add, Set, Min, Max, Multiply };
struct HeightOperationNode : TerrainNode {
    HeightOperationType operation = HeightOperationType::Add;
    InputPort<HeightBuffer> original{this, "original"}, add{this, "add"};
    InputPort<MaskBuffer> landmarkEdgeBlend_Optional{this, "landmarkEdgeBlend_Optional"};
    OutputPort<HeightBuffer> result{this, "result"};
    bool IsMasked() const { return IsInputConnected("landmarkEdgeBlend_Optional"); }
};
enum class MaskOperationType { Add, Subtract, Multiply, Min, Max };
// Unlike the operations on colours and heights it has no optional mask. Subtract is the one
// operation for which it matters which input is a and which is b.
struct MaskOperationNode : TerrainNode {
    MaskOperationType operation = MaskOperationType::Add;
    InputPort<MaskBuffer> a{this, "a"}, b{this, "b"};
    OutputPort<MaskBuffer> output{this, "output"};
};
struct HeightMaskData_ShaderData {
    float startHeight = 0, blendZoneSize = 100, clampMin = 0, clampMax = 1;
    float reductionFromSlope = 0, reductionFromPolarInclination = 0;
};
struct HeightMaskNode : TerrainNode {
    HeightMaskData_ShaderData a;
    InputPort<HeightBuffer> input{this, "input"};
    OutputPort<MaskBuffer> output{this, "output"};
};
struct ColorPostProcessing {
    float brightness = 0, contrast = 0, saturation = 0, temperature = 0, hueShift = 0;
};
struct PostProcessingNode : TerrainNode {
    ColorPostProcessing data;
    InputPort<ColorBuffer> input{this, "input"};
    OutputPort<ColorBuffer> output{this, "output"};
};

// The end of the graph: it has inputs for the four kinds of result and no output, so nothing can
// follow it.
struct FinalOutputNode : TerrainNode {
    float minHeight = 0, maxHeight = 0;
    InputPort<HeightBuffer> height{this, "height"};
    InputPort<ColorBuffer> color{this, "color"};
    InputPort<GroundTexBuffer> groundTex{this, "groundTex"};
    InputPort<GroundObjectsBuffer> groundObjects{this, "groundObjects"};
};
// Has no ports, so it can't be connected to anything. It is still a TerrainNode, and code that
// walks all nodes has to expect it.
struct Note : TerrainNode {
    std::string text;
};
