// Nozzles that stay hot after their fire, and shine within while it burns. Hottest at the exit, along the shape's y axis.
#property vector _Flame_Color_1
#property vector _Flame_Color_2
#property float _Glow_Strength 0
#property float _Throttle 0
#property float _Nozzle_Exit 0

// Of the shape itself, whatever way it is turned
vec3 ShapeNormal() {
    vec3 inShape = normalize(cross(dFdx(shapePosition), dFdy(shapePosition)));
    return inShape * sign(dot(cross(dFdx(worldPosition), dFdy(worldPosition)), worldNormal));
}

vec3 NozzleGlow() {
    if (_Glow_Strength + _Throttle <= 0) return vec3(0);
    float hot = exp(-2.5 * max(shapePosition.y - _Nozzle_Exit, 0));
    float within = smoothstep(0.05, 0.2, -ShapeNormal().y);
    vec3 heat = mix(_Flame_Color_2.rgb, _Flame_Color_1.rgb, hot) * (_Glow_Strength * hot);
    return heat + _Flame_Color_1.rgb * (_Throttle * within * hot);
}
