// The skin of a ship in the fire, red-hot wherever the wind meets it first.
#property int _Aero_Is_In_Reentry 0
#property float _Aero_Intensity 0
#property vector _Airstream_Direction
#property matrix _Aero_Depth_Matrix
#property texture _Aero_Depth_Tex black

vec3 AeroGlow(vec3 position, vec3 normal) {
    if (_Aero_Is_In_Reentry == 0) return vec3(0);
    float facing = smoothstep(0, 0.9, dot(normal, _Airstream_Direction.xyz));
    vec3 there = (_Aero_Depth_Matrix * vec4(position + cameraPosition.xyz + _Airstream_Direction.xyz * 0.2, 1)).xyz;
    float met = 1 - smoothstep(0.05, 0.4, there.z - textureLod(_Aero_Depth_Tex, there.xy, 0).r);
    return mix(vec3(0.5, 0.04, 0.01), vec3(0.8, 0.22, 0.05), facing) * facing * met * _Aero_Intensity;
}
