// One slice or face of a texture, drawn into another of any format and size.
#keywords FLAT ARRAY CUBE
#property texture _Flat
#property textures _Array
#property cube _Cube
#property int _Slice 0
#property int _Mip 0
#depth off
#include "FullScreen.glsl"

vec3 FaceDirection(int face, vec2 p) {
    if (face == 0) return vec3(1, -p.y, -p.x);
    if (face == 1) return vec3(-1, -p.y, p.x);
    if (face == 2) return vec3(p.x, 1, p.y);
    if (face == 3) return vec3(p.x, -1, -p.y);
    return face == 4 ? vec3(p.x, -p.y, 1) : vec3(-p.x, -p.y, -1);
}

void main() {
#if defined(ARRAY)
    pixel = textureLod(_Array, vec3(coordinates, _Slice), _Mip);
#elif defined(CUBE)
    pixel = textureLod(_Cube, FaceDirection(_Slice, coordinates * 2 - 1), _Mip);
#else
    pixel = textureLod(_Flat, coordinates, _Mip);
#endif
}
