// Places are pixels of the target. The last row of the object holds opacity and pixel size.
out vec4 surfaceColour;
out vec2 coordinates;
out vec4 extra;

void main() {
    surfaceColour = vertexColour * vec4(1, 1, 1, objectExtra.x);
    coordinates = vertexCoordinates0.xy;
    extra = vertexCoordinates1;
    gl_Position = vec4(ObjectToWorld(vertexPosition).xy * objectExtra.zw - 1, 0, 1);
}
