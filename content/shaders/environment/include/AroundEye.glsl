// The whole sky around an eye, behind its planet, from the corners of a mesh that is fine where the air changes
// (SkyMeshes::Dome): vec4 AirAt(vec3 way) tells what stands there.
#property float up_ground -1

#vertex
vec3 WayTo(vec3 corner) {
    float sine = max(SineAt(corner.y + 0.5), up_ground);
    vec3 north = cross(dirUp.xyz, dirEast.xyz);
    return dirUp.xyz * sine + (dirEast.xyz * corner.x + north * corner.z) * (2 * sqrt(max(1 - sine * sine, 0)));
}

out vec4 root;  // of the fourth power: between corners, air thins out as evenly as this
void main() {
    vec3 way = WayTo(vertexPosition);
    root = sqrt(sqrt(AirAt(way)));
    float far = distance(planetCentre.xyz, cameraPosition.xyz) + atmosphereRadius;
    gl_Position = worldToScreen * vec4(way * far, 1);
}

#fragment
in vec4 root;
out vec4 pixel;
void main() {
    vec4 square = root * root;
    pixel = square * square;
}
