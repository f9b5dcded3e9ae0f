// The vertex stage of shapes: each triangle brings its own colour and finish, see ShapeObject.cpp.
out vec3 worldPosition;
out vec3 worldNormal;
out vec3 shapePosition;  // along the shape's own axes
out vec4 surfaceColour;
out vec2 surfaceCoordinates;
out vec4 surfaceGlow;  // colour, strength by day
flat out vec4 surfaceFinish;  // paint 0 to 2, smoothness, metal, glow at night

void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    worldNormal = NormalToWorld(vertexNormal);
    shapePosition = vertexPosition;
    surfaceColour = vertexColour;
    surfaceCoordinates = vertexCoordinates0.xy;
    surfaceGlow = vertexCoordinates2;
    surfaceFinish = vertexCoordinates3;
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}
