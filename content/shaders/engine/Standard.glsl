// Two paints and a mask that says where the second one goes. Tests and benches measure other shaders against it.
#property colour _Color_1 #E9E6DF
#property float _Color_1_Smoothness 0.5
#property float _Color_1_Metallic 0
#property colour _Color_2 #46525F
#property float _Color_2_Smoothness 0.45
#property float _Color_2_Metallic 0
#property float _Second 0
#property texture _Skin_Mask black
#property colour _EmissionColor #000000

#fragment
#include "Lighting.glsl"
in vec3 worldPosition;
in vec3 worldNormal;
in vec4 surfaceColour;
in vec2 surfaceCoordinates;
flat in int surfaceLayer;
out vec4 pixel;

void main() {
    float second = max(_Second, texture(_Skin_Mask, surfaceCoordinates).r);
    vec3 paint = mix(_Color_1.rgb, _Color_2.rgb, second) * surfaceColour.rgb;
    vec2 finish = mix(vec2(_Color_1_Smoothness, _Color_1_Metallic), vec2(_Color_2_Smoothness, _Color_2_Metallic), second);
    Surface surface = Surface(worldPosition, normalize(worldNormal), paint, finish.x, finish.y);
    pixel = vec4(Lit(surface, surfaceLayer, ShadeHere(DistanceOf(gl_FragCoord.z), surface.normal)) + _EmissionColor.rgb, 1);
}
