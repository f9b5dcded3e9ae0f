// Parts of rockets: own colours and two paints. A pattern shows the second paint on surfaces that take the first,
// where they have places for it.
#property texture _Skin_Mask black
#property float _Skin_UV_Channel 0
#include "ShapeSurface.glsl"
#include "NozzleGlow.glsl"

void main() {
    Surface surface = ShapeSurface();
    float second = texture(_Skin_Mask, _Skin_UV_Channel < 0.5 ? surfacePattern.xy : surfacePattern.zw).r;
    if (surfaceFinish.x == 1 && surfacePattern.x > 0.5) {
        surface.paint = mix(surface.paint, _Color_2.rgb, second);
        surface.smoothness = mix(surface.smoothness, _Color_2_Smoothness, second);
        surface.metal = mix(surface.metal, _Color_2_Metallic, second);
    }
    Show(surface);
    pixel.rgb += NozzleGlow();
}
