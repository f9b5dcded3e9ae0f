// Paints the colours of a quad, once for all pictures that it is in.
#depth off
#property float _Radius 300000
#property float _Texel 1
#property float _Steeper 1
#property vector _CubeMiddle
#property vector _CubeAlong
#property vector _CubeAcross
#include "GroundTints.glsl"
#include "FullScreen.glsl"
#include "Relief.glsl"
#include "GroundColour.glsl"

void main() {
    vec2 place = (coordinates * 256 - 0.5) / 255, cube = place * 2 - 1;  // the outermost texels lie on its sides
    vec3 up = normalize(_CubeMiddle.xyz + cube.x * _CubeAlong.xyz + cube.y * _CubeAcross.xyz);
    Relief relief = ReliefAt(place, 0);
    float steep = dot(mat3(_Along.xyz, _Up.xyz, _Across.xyz) * relief.normal, up);
    float slope = sqrt(max(1 - steep * steep, 0)) / max(steep, 0.01) / _Steeper;
    pixel = GroundColour(up, relief.height, slope, _Texel);
}
