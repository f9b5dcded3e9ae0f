// A thing built from its recipe (content/shapes): triangles merged by material, moving pieces,
// joints and colliders. Plain data in the units of the recipe; needs neither scene nor graphics.
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/MeshData.h"
#include "engine/math/Rotation.h"

struct ShapeMaterial;

// Convex: the hull of its points.
struct ShapeCollider {
    enum Kind { Hull, Air, Solid } kind;  // touches all; only the wind; all but the wind
    std::vector<Vector3> points;
};

struct ShapeJoint {
    enum Kind { Top, Foot, Side, Seat } kind;  // face up, down, -x and +x
    Double3 position;
    double radius = 0;  // of a top or foot
};

// Where a kit was put: a thruster's jets, a mast with its lamps.
struct ShapeMark {
    std::string kit;
    Matrix4 place;  // from the kit to its piece; mirrored copies stay mirror images
};

struct CoarseMesh {
    MeshData mesh;
    double difference;  // how far its surface may lie beside that of the finest
};

struct ShapePiece {
    std::string name;
    Double3 position, turn;                       // pivot within the piece above; Euler degrees
    MeshData mesh;                                // empty when nothing is drawn
    std::vector<CoarseMesh> coarser;              // for the same sub-meshes, seen from further and further away
    std::vector<const ShapeMaterial*> materials;  // one for each sub-mesh
    std::vector<ShapeCollider> colliders;
    std::vector<ShapeMark> marks;
    std::vector<ShapePiece> pieces;
};

struct Shape : ShapePiece {
    std::vector<ShapeJoint> joints;  // in the order written
};

struct ShapeBones;

class Shapes {
public:
    // By the name of its file, whatever folder holds it. Built once, kept until the program ends.
    // Throws with file and line when the recipe is broken.
    static const Shape& Get(const std::string& name);
    // A figure that bends with bones, at a level of detail from 0, the finest, to 2. Made anew each time.
    static Shape Bent(const std::string& name, const ShapeBones& bones, int level, bool backpack);
    static std::vector<std::string> Names();
    // A material of a file of kits: "parts", "white". Throws when there is none.
    static const ShapeMaterial& MaterialNamed(const std::string& kits, const std::string& name);
};
