// Where the objects of one kind stand on a piece of ground, how they are turned and how large they are. A place always
// gets the same ones, whoever asks and when. Any thread.
#pragma once

#include <glm/mat4x4.hpp>

#include "game/space/terrain/heights/TerrainProjection.h"
#include "game/space/terrain/scatter/GroundObjectScatter.h"

class HeightSampler;
struct TerrainGlobalData;

struct InstanceData {
    glm::mat4 matrix;  // from the object to the patch's origin, along the planet's axes
};

struct GroundObjects {
    Double3 origin;  // a point near them, from the planet's middle
    std::vector<std::vector<InstanceData>> ofMesh;
};

struct GroundObjectPlacement {
    static GroundObjects PlaceObjects(const HeightSampler& ground, const TerrainGlobalData& definition, bool hasOceans,
                                      const GroundObjectScatter& scatter, const QuadCoords& quad);
};
