// Draws one picture into another through a material: image effects, copies, conversions.
#pragma once

class Material;
class RenderTexture;
class Texture;

class FullScreen {
public:
    // The shader finds the source as "_MainTex". Its vertex stage is #include "FullScreenVertex.glsl".
    static void Draw(const Texture& source, RenderTexture& target, const Material& material, int pass = 0);
    // Only where nothing has been drawn yet, into the bound target: skies. Their vertex stage is SkyVertex.glsl.
    static void DrawBehind(const Material& material);
    // As it is, fitted to the target's size.
    static void Copy(const Texture& source, RenderTexture& target);
};
