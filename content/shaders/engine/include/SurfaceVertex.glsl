// The usual vertex stage of surfaces.
out vec3 worldPosition;
out vec3 worldNormal;
out vec4 surfaceColour;
out vec2 surfaceCoordinates;
flat out int surfaceLayer;

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    surfaceColour = vertexColour;
    surfaceCoordinates = vertexCoordinates0.xy;
    surfaceLayer = int(objectExtra.x);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}
