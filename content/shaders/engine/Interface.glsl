// Everything on a canvas: shapes, letters, pictures and blurred glass.
#include "InterfaceShape.glsl"
#property texture _Letters white
#property texture _Backdrop black
#property vector _ScreenSize 1 1 1 1

void main() {
    pixel = surfaceColour;
    if (KindHere() == LETTER) {
        pixel.a *= texture(_Letters, coordinates).r * InsideMasks();
        return;
    }
    if (KindHere() == TEXTURED) pixel *= texture(_MainTex, PlaceInShape());
    if (KindHere() == BLURRED) {
        vec2 halfPixel = 0.5 / textureSize(_Backdrop, 0);  // beyond it, the picture would begin anew
        vec3 behind = texture(_Backdrop, clamp(gl_FragCoord.xy / _ScreenSize.xy, halfPixel, 1 - halfPixel)).rgb;
        pixel = vec4(mix(behind, pixel.rgb, pixel.a), LineHere());  // opacity stands in the place of the line
        pixel.a *= Cover(ToBox(coordinates, extra.xy, extra.z)) * InsideMasks();
    } else {
        pixel.a *= CoverHere();
    }
}
