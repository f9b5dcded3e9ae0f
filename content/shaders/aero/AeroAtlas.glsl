// Ships as the wind sees them: how many metres each spot lies down the stream, and the number of its part.
#property int _Id 0
#cull off

#vertex
out float depth;
void main() {
    vec3 place = ObjectToWorld(vertexPosition);
    depth = place.z;
    gl_Position = worldToScreen * vec4(place, 1);
}

#fragment
in float depth;
out vec4 pixel;
void main() { pixel = vec4(depth, _Id, 0, 1); }
