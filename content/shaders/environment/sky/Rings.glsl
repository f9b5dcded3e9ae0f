// Dust and ice around a planet: a texture from the inner to the outer edge, dark where the planet's shadow falls.
#queue transparent
#blend alpha
#depth test
#cull off
#property texture _RingTexture white
#property colour _Color #FFFFFF
#property vector _LightDir 1 0 0
#property float _LightIntensity 1.65
#property float _Radius 1
#property vector _Planet

#vertex
out vec3 worldPosition;
out vec3 shapePosition;
out vec2 coordinates;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    shapePosition = vertexPosition;
    coordinates = vertexCoordinates0.xy;
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
in vec3 worldPosition;
in vec3 shapePosition;
in vec2 coordinates;
out vec4 pixel;

// Part of a ray that a ball blocks: 1 inside, soft over the last percent.
float Blocked(vec3 from, vec3 way, float radius) {
    float along = -dot(from, way);
    return along > 0 ? smoothstep(radius * 1.005, radius * 0.995, length(from + way * along)) : 0;
}

void main() {
    vec4 dust = texture(_RingTexture, vec2(clamp(length(coordinates) - 1, 0.001, 0.999), 0.5)) * _Color;
    float away = length(worldPosition), behind = 0;
    vec3 way = worldPosition / away, middle = _Planet.xyz;
    if (dot(middle, way) < away) behind = Blocked(-middle, way, _Planet.w);
    float light = _LightIntensity * (0.25 + 0.5 * abs(_LightDir.y)) * (1 - Blocked(shapePosition, _LightDir.xyz, _Radius));
    pixel = vec4(dust.rgb * light, dust.a * (1 - behind));
}
