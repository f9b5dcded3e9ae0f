// Parts of rockets: own colours and two paints. A pattern shows the second paint on surfaces that take the first,
// where they have places for it.
//
// For hulls with a doorway, in front: height of its middle, half its width and height, radius of its corners.
#property texture _Skin_Mask black
#property float _Skin_UV_Channel 0
#property vector _Doorway 0 0 0 0
#property vector _FloorLight 0 0 0 0
#define SHEETS
#include "ShapeSurface.glsl"
#include "Sheets.glsl"

Surface PartSurface() {
    Surface surface = ShapeSurface();
    float second = texture(_Skin_Mask, _Skin_UV_Channel < 0.5 ? surfacePattern.xy : surfacePattern.zw).r;
    if (surfaceFinish.x == 1 && surfacePattern.x > 0.5) {
        surface.paint = mix(surface.paint, _Color_2.rgb, second);
        surface.smoothness = mix(surface.smoothness, _Color_2_Smoothness, second);
        surface.metal = mix(surface.metal, _Color_2_Metallic, second);
    }
    ShowSheets(surface);
    return surface;
}

// The floor of the hall lights undersides.
void ShowPart(Surface surface) {
    Show(surface);
    pixel.rgb += surface.paint * _FloorLight.rgb * max(-surface.normal.y, 0);
}

bool IsInDoorway() {
    if (_Doorway.y == 0 || shapePosition.z < 0) return false;
    vec2 beyond = abs(shapePosition.xy - vec2(0, _Doorway.x)) - _Doorway.yz + _Doorway.w;
    return length(max(beyond, 0)) < _Doorway.w && max(beyond.x, beyond.y) < _Doorway.w;
}
