// For balls around a planet, drawn by the way of each glance: normalize(worldPosition).
#vertex
out vec3 worldPosition;
void main() {
    worldPosition = ObjectToWorld(vertexPosition);
    gl_Position = worldToScreen * vec4(worldPosition, 1);
}

#fragment
in vec3 worldPosition;
out vec4 pixel;
