// Where clouds lie around a planet, and how thick: for themselves and for their shadows. Ways lead out from the planet's
// middle, along the axes of the ground; lengths are metres.
#property cube _Cubemap white
#property texture _Tex1 white
#property vector _Data1 180 1
#property vector _Offset1
#property float _CloudRadius 320000
#property float _CloudCoverOffset 0.5
#property float _CloudSharpness 6
#property float _CubemapCoverStrength 1
#property float _Layer1_CoverStrength 0
#property vector _Eye 0 1 0
#property vector _LightDir 0 1 0

const float wholeTurn = 6.2831853;

// In turns around the equator, and around an axis that leaves the poles flat.
vec4 Around(vec3 way) {
    vec2 high = asin(clamp(way.yz, -1, 1));
    return vec4(atan(way.x, way.z), high.x, atan(way.x, way.y), high.y) / wholeTurn;
}

// Small numbers, so that nothing trembles; the seam lies behind the planet.
vec4 AroundFromEye(vec3 way) {
    vec4 away = Around(way) - Around(_Eye.xyz);
    return away - round(away);
}

// Of tiles, at the eye.
vec4 TileStart(vec4 offset, float count) { return fract((Around(_Eye.xyz) + offset.xyxy) * count); }

// Which of a tile's sizes shows a metre away, when so many go round.
float SizeOf(sampler2D tile, float count) {
    return log2(0.002 * textureSize(tile, 0).x * max(count, 1) / (wholeTurn * _CloudRadius));
}

float Ease(float x) { return x = clamp(x, 0, 1), x * x * (3 - 2 * x); }
