/*
 * Supplies a box and a material to draw in place of absent ones, and logs what an object lacks.
 * Box and material are made at the first call and shared by all callers until the program ends.
 */
#include "engine/graphics/drawing/Missing.h"

#include <set>

#include "engine/graphics/Renderer.h"
#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"

const Mesh& MissingMesh() {
    static const Mesh box(MeshData{.positions = {{-.5f, -.5f, -.5f},
                                                 {.5f, -.5f, -.5f},
                                                 {-.5f, .5f, -.5f},
                                                 {.5f, .5f, -.5f},
                                                 {-.5f, -.5f, .5f},
                                                 {.5f, -.5f, .5f},
                                                 {-.5f, .5f, .5f},
                                                 {.5f, .5f, .5f}},
                                   .subMeshes = {{0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4,
                                                  2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5}}});
    return box;
}

const Material& MissingMaterial() {
    static const Material loud("Missing");
    return loud;
}

void LogMissing(const Renderer& renderer, const char* what) {
    // The key is the object's name with the missing thing: two objects of one name that lack the
    // same thing give one line, one object that lacks two things gives two. The set is kept as
    // long as the program runs.
    static std::set<std::pair<std::string, std::string>> known;
    if (known.emplace(renderer.object().name, what).second)
        Log::Error("\"" + renderer.object().name + "\" has no " + what);
}
