// A box, one unit wide around its object, for shaders that work out for themselves what is seen in it.
#pragma once

#include <memory>

class Mesh;

std::shared_ptr<Mesh> BoxMesh();  // shared by all who ask
