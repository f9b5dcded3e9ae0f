// What every shader knows. Places are relative to the camera, along the axes of the world.
layout(std140, binding = 0) uniform View {
    mat4 worldToScreen;
    mat4 screenToWorld;
    mat4 worldToView;     // x right, y up, z forward
    vec4 cameraPosition;  // in the world
    vec4 viewPixels;      // width, height and 1 ÷ both
    vec4 viewPlanes;      // near, far, 1 in parallel views
    vec4 viewDistance;    // see DistanceOf
    vec4 viewReach;       // half the width and height that are seen, at distance 1 or in a parallel view
    vec4 clockTime;       // seconds: scaled, real, of this frame
};

// Along the view, from the depth that the card keeps.
float DistanceOf(float depth) {
    return viewPlanes.z > 0 ? viewDistance.y - depth * viewDistance.x : viewDistance.x / (depth + viewDistance.y);
}

#ifdef VERTEX
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec4 vertexColour;
layout(location = 3) in vec4 vertexCoordinates0;
layout(location = 4) in vec4 vertexCoordinates1;
layout(location = 5) in vec4 vertexCoordinates2;
layout(location = 6) in vec4 vertexCoordinates3;
layout(location = 8) in vec4 objectRow0;
layout(location = 9) in vec4 objectRow1;
layout(location = 10) in vec4 objectRow2;
layout(location = 11) in vec4 objectExtra;  // its layer
invariant gl_Position;

vec3 ObjectToWorld(vec3 point) {
    vec4 place = vec4(point, 1);
    return vec3(dot(objectRow0, place), dot(objectRow1, place), dot(objectRow2, place));
}

// Stays upright on the surface when the object is stretched or mirrored.
vec3 NormalToWorld(vec3 normal) {
    vec3 a = objectRow0.xyz, b = objectRow1.xyz, c = objectRow2.xyz;
    vec3 turned = vec3(dot(cross(b, c), normal), dot(cross(c, a), normal), dot(cross(a, b), normal));
    return turned * sign(dot(a, cross(b, c)));
}
#endif
