// A great window of single panes, none of which hangs quite straight: one of them catches the sun.
#property vector _Pane 10 11.5 0 102.5  // width, height, and where one begins, along z and y
#include "Noise.glsl"
#include "ShapeSurface.glsl"

void main() {
    Surface surface = ShapeSurface();
    vec2 pane = floor((shapePosition.zy - _Pane.zw) / _Pane.xy);
    vec2 lean = vec2(Random(pane), Random(pane + 3.7)) - 0.5;
    surface.normal = normalize(surface.normal + 0.09 * vec3(0, lean.y, lean.x));
    surface.paint *= 0.88 + 0.2 * Random(pane + 7.1);
    Show(surface);
}
