// The usual vertex stage of surfaces.
out vec3 worldPosition;
out vec3 worldNormal;
out vec4 surfaceColour;
out vec4 surfaceCoordinates;

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    surfaceColour = vertexColour;
    surfaceCoordinates = vertexCoordinates0;
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}
