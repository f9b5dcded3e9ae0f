// Draws one picture into another through a material: image effects, copies, conversions.
#pragma once

class Material;
class RenderTexture;
class Texture;

class FullScreen {
public:
    // The shader finds the source as "_MainTex". Its vertex stage is #include "FullScreenVertex.glsl".
    static void Draw(const Texture& source, RenderTexture& target, const Material& material, int pass = 0);
    // As it is, fitted to the target's size.
    static void Copy(const Texture& source, RenderTexture& target);
};
