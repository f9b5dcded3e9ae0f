#include "engine/graphics/drawing/SkyMirror.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/textures/TextureUnits.h"

void SkyMirror::Update(const Texture& cube) {
    const std::pair now(&cube, cube.timesDrawn());
    if (std::exchange(shown, now) == now) return;
    static Material material("SkyMirror");
    if (!picture)
        picture = std::make_unique<RenderTexture>(
            TextureLayout{.format = PixelFormat::Rgba16F, .width = size, .height = size, .mipmaps = true});
    material.Set("_Cube", TexturePointer(TexturePointer(), &cube));
    for (int level = 0; level < levels; ++level) {
        material.Set("_Roughness", level / (levels - 1.0));
        DirectDrawing({{*picture, {0, level}}}).Cover(material);
    }
    material.Remove("_Cube");
}

void SkyMirror::Bind() const { TextureUnits::ThingFor(*picture, TextureUnits::sky).Bind(); }
