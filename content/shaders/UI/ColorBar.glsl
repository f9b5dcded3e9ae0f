// What the sliders of the colour picker lead through: all hues, or one colour from pale or dark to full.
#property float _Bar 0
#property float _Hue 0
#property float _Saturation 1
#property float _Brightness 1
#include "InterfaceShape.glsl"

vec3 FromHue(float hue) { return clamp(abs(fract(hue + vec3(1, 2.0 / 3, 1.0 / 3)) * 6 - 3) - 1, 0, 1); }

void main() {
    float along = clamp(PlaceInShape().x, 0, 1);
    vec3 colour = vec3(along, 1, 1);  // hue, saturation, value
    if (_Bar == 1) colour = vec3(_Hue, along, max(_Brightness, 0.3));
    if (_Bar == 2) colour = vec3(_Hue, _Saturation, along);
    pixel = vec4(colour.z * mix(vec3(1), FromHue(colour.x), colour.y), surfaceColour.a * CoverHere());
}
