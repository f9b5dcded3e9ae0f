/*
 * Turns the lines of a recipe into a tree of pieces with meshes, colliders, joints and marks.
 * Build takes the joints at the outermost level and hands the other lines to Draw, which sends
 * each on by its word. Kits, groups and skins come back to Draw through DrawBelow with the place
 * reached so far, until a body is made and added to the current piece. The members bending and
 * depth tell what surrounds the line being drawn, so whoever sets them restores them afterwards.
 */
#include "engine/shapes/ShapeBuilder.h"

#include <algorithm>
#include <set>

#include "engine/math/Bounds.h"
#include "engine/shapes/BodyWords.h"

namespace {
// Words that stand where a body names its material and make it a collider instead.
const std::map<std::string, ShapeCollider::Kind, std::less<>> colliderSlots = {
    {"hull", ShapeCollider::Hull}, {"air", ShapeCollider::Air}, {"solid", ShapeCollider::Solid}};
const std::map<std::string, ShapeJoint::Kind, std::less<>> jointWords = {
    {"top", ShapeJoint::Top}, {"foot", ShapeJoint::Foot}, {"side", ShapeJoint::Side}, {"seat", ShapeJoint::Seat}};

// Lines that count only in some of the ways to draw a recipe
const std::map<std::string, bool (*)(const ShapeChoice&), std::less<>> groups = {
    {"fine", [](const ShapeChoice& choice) { return choice.level == 0; }},
    {"near", [](const ShapeChoice& choice) { return choice.level <= 1; }},
    {"plain", [](const ShapeChoice& choice) { return choice.level >= 1; }},
    {"backpack", [](const ShapeChoice& choice) { return choice.backpack; }}};
// With a kit detail of .002, level 1 allows .008 and level 2 allows .02.
constexpr double coarseness[] = {1, 4, 10};  // of curves, by level

// The mean scale, as the cube root of the change in volume: scales of 1, 1 and 8 count as 2.
// Mirror images have a negative determinant, hence the absolute value.
double ScaleOf(const Matrix4& place) { return std::cbrt(std::abs(glm::determinant(glm::dmat3(place)))); }

double RadiusOf(const Body& body) {
    Bounds bounds;
    for (const Body::Vertex& vertex : body.vertices) bounds.Add(vertex.position);
    return bounds.radius();
}

// Works from right to left: inner places the body, each copy moves the result, and outer carries
// it to where the surrounding kit stands.
std::vector<Matrix4> Within(const Matrix4& outer, std::vector<Matrix4> places, const Matrix4& inner) {
    for (Matrix4& place : places) place = outer * place * inner;
    return places;
}

// Finds the sub-mesh of a material by address. A new material and its sub-mesh are added together,
// so both lists keep the same length and order. The reference holds only until another sub-mesh is
// added.
std::vector<std::uint32_t>& Triangles(ShapePiece& piece, const ShapeMaterial& material) {
    const auto found = std::find(piece.materials.begin(), piece.materials.end(), &material);
    const auto index = std::size_t(found - piece.materials.begin());
    if (found == piece.materials.end()) piece.materials.push_back(&material), piece.mesh.subMeshes.emplace_back();
    return piece.mesh.subMeshes[index];
}

// From the foot of the body to its top, before it is placed
std::vector<glm::vec4> ColoursOf(const Body& body, const ShapeMaterial& material) {
    double lowest = 1e9, highest = -1e9;
    for (const Body::Vertex& vertex : body.vertices) {
        lowest = std::min(lowest, vertex.position.y);
        highest = std::max(highest, vertex.position.y);
    }
    std::vector<glm::vec4> colours;
    for (const Body::Vertex& vertex : body.vertices) {
        // The least height keeps a flat body from dividing by zero: its share is 0, which gives
        // the lower colour.
        const double share = (vertex.position.y - lowest) / std::max(highest - lowest, 1e-9);
        colours.emplace_back(glm::mix(material.colour, material.colourAtTop, float(share)), 1);
    }
    return colours;
}

// Appends a body that is already placed. It brings its own vertices, so each vertex belongs to one
// material; Merge relies on that when it writes the finish.
void AddToMesh(ShapePiece& piece, const ShapeMaterial& material, const Body& body,
               const std::vector<glm::vec4>& colours, const Bending* bending) {
    // A body counts its corners from 0: with 24 in the mesh already, its triangle 0, 1, 2 becomes
    // 24, 25, 26.
    const auto base = std::uint32_t(piece.mesh.positions.size());
    for (const Body::Vertex& vertex : body.vertices) {
        piece.mesh.positions.push_back(vertex.position);
        piece.mesh.normals.push_back(vertex.normal);
        if (bending) piece.mesh.coordinates[1].push_back(bending->At(vertex.position).Packed());
    }
    piece.mesh.colours.insert(piece.mesh.colours.end(), colours.begin(), colours.end());
    if (material.paint == 1) {  // the second paint has no patterns
        std::vector<glm::vec4>& coordinates = piece.mesh.coordinates[0];
        // Bodies without patterns add nothing here, so the list may lag behind. Zeros fill the gap
        // up to this body's first vertex.
        coordinates.resize(base);
        for (const Body::Vertex& vertex : body.vertices) coordinates.push_back(vertex.coordinates);
        // In a bent shape this channel already holds the bones of each vertex.
        if (!bending) {
            piece.mesh.coordinates[1].resize(base);
            piece.mesh.coordinates[1].resize(piece.mesh.positions.size(), body.sheets);
        }
    }
    // Reached even by an empty body, so that coarser meshes have their sub-meshes in the order of
    // the finest.
    auto& triangles = Triangles(piece, material);
    for (const std::uint32_t index : body.triangles) triangles.push_back(base + index);
}

ShapeCollider ColliderOf(const Body& body, ShapeCollider::Kind kind) {
    ShapeCollider collider{kind, {}};
    std::set<std::array<long, 3>> seen;  // in tenths of a millimetre
    for (const Body::Vertex& vertex : body.vertices) {
        const Double3& at = vertex.position;
        // Corners with several normals occur several times, but a hull needs each point once.
        // 0.50001 and 0.50003 both round to 5000, so only the first is kept, with its exact
        // position.
        if (seen.insert({std::lround(at.x * 1e4), std::lround(at.y * 1e4), std::lround(at.z * 1e4)}).second)
            collider.points.push_back(at);
    }
    return collider;
}

// For a top or foot, 1.5 and 0.6 mean height 1.5 on the axis and radius 0.6. For a side or seat
// they are x and y, and the radius stays 0.
ShapeJoint ReadJoint(const RecipeLine& line, ShapeJoint::Kind kind) {
    if (line.numbers.empty() || line.numbers[0].size() != 2) line.Fail(line.word + " needs two numbers");
    const double first = line.numbers[0][0], second = line.numbers[0][1];
    if (kind == ShapeJoint::Top || kind == ShapeJoint::Foot) return {kind, {0, first, 0}, second};
    return {kind, {first, second, 0}};
}

// Copies face the same way as the first.
void AddJoints(Shape& shape, ShapeJoint joint, const std::vector<Matrix4>& places) {
    // Kept apart because the loop overwrites the joint's position.
    const glm::dvec4 first(ToGlm(joint.position), 1);
    for (const Matrix4& place : places) {
        joint.position = FromGlm(place * first);
        shape.joints.push_back(joint);
    }
}
}

Shape ShapeBuilder::Build(const std::string& name, const std::vector<RecipeLine>& lines) {
    Shape shape;
    shape.name = name;
    for (const RecipeLine& line : lines) {
        const auto joint = jointWords.find(line.word);
        // Joint words are looked up only here, not in Draw, so joints belong at the outermost
        // level of a recipe.
        if (joint == jointWords.end()) Draw(line, shape, Matrix4(1));
        else AddJoints(shape, ReadJoint(line, joint->second), Within(Matrix4(1), line.Copies(), line.Place()));
    }
    return shape;
}

// The order of the tests decides what a word means: a kit named like a group or a body can be
// reached only with put.
void ShapeBuilder::Draw(const RecipeLine& line, ShapePiece& piece, const Matrix4& place) {
    if (line.word == "piece") {
        if (depth || !line.copies.empty()) line.Fail("a piece moves by itself: it can't be copied");
        return AddPiece(line, piece);
    }
    if (const auto group = groups.find(line.word); group != groups.end()) {
        // A group hands on the place unchanged. One that doesn't count in this choice is skipped
        // without an error.
        if (group->second(choice)) DrawBelow(line, piece, place);
        return;
    }
    if (line.word == "skin") return DrawBent(line, piece, place);
    if (IsBodyWord(line.word)) return DrawBody(line, piece, Within(place, line.Copies(), line.Place()));

    const bool put = line.word == "put";
    const RecipeLine* kit = kits.Kit(put ? line.name("a kit") : line.word);
    if (!kit) line.Fail("no shape or kit is called '" + (put ? line.names[0] : line.word) + "'");
    if (!put) return DrawKit(line, *kit, piece, Within(place, line.Copies(), line.Place()));
    for (const auto& at : line.numbers) {
        if (at.size() != 3) line.Fail("put needs places: x,y,z x,y,z …");
        DrawKit(line, *kit, piece, Within(place, line.Copies(), line.PlaceAt({at[0], at[1], at[2]})));
    }
}

void ShapeBuilder::DrawBody(const RecipeLine& line, ShapePiece& piece, const std::vector<Matrix4>& places) {
    const std::string& slot = line.name("a material");
    // A collider word wins over a material of the same name.
    const auto collider = colliderSlots.find(slot);
    const ShapeMaterial* material = kits.Material(slot);
    const bool forCollider = collider != colliderSlots.end();
    if (!forCollider && !material) line.Fail("no material is called '" + slot + "'");

    const bool isCoarse = choice.difference > 0;
    if (isCoarse && forCollider) return;
    const Detail detail(isCoarse ? choice.difference : kits.detail * coarseness[choice.level], isCoarse);
    // One body serves all copies, so the scale of the first decides the detail. It is made before
    // it is scaled: an allowance of .01 at scale 2 becomes .005 here, and .01 again once placed.
    Body body = MakeBody(line, {kits.bevel, detail / ScaleOf(places[0]), forCollider});
    if (isCoarse && RadiusOf(body) * ScaleOf(places[0]) < choice.difference) body = {};  // its material stays known
    const std::vector<glm::vec4> colours = forCollider ? std::vector<glm::vec4>() : ColoursOf(body, *material);
    for (const Matrix4& place : places) {
        Body copy = body;
        copy.Transform(place);
        if (forCollider) piece.colliders.push_back(ColliderOf(copy, collider->second));
        else AddToMesh(piece, *material, copy, colours, bending);
    }
}

void ShapeBuilder::DrawKit(const RecipeLine& line, const RecipeLine& kit, ShapePiece& piece,
                           const std::vector<Matrix4>& places) {
    // Ends a kit that holds itself with an error at the 21st level instead of endless recursion.
    // Draw also reads depth, to refuse pieces inside kits.
    if (++depth > 20) line.Fail("kit '" + kit.names[0] + "' holds itself");
    for (const Matrix4& place : places) {
        piece.marks.push_back({kit.names[0], place});
        DrawBelow(kit, piece, place);
    }
    --depth;
}

void ShapeBuilder::DrawBelow(const RecipeLine& line, ShapePiece& piece, const Matrix4& place) {
    for (const RecipeLine& part : line.below) Draw(part, piece, place);
}

// Of two mirror images, the first is the right side.
void ShapeBuilder::DrawBent(const RecipeLine& line, ShapePiece& piece, const Matrix4& place) {
    const std::vector<Matrix4> places = Within(place, line.Copies(), line.Place());
    for (std::size_t i = 0; i < places.size(); ++i) {
        std::optional<Bending> own;
        // A single place has no side and passes an empty name.
        if (choice.bones) own.emplace(*choice.bones, line, places.size() < 2 ? "" : i ? "Left" : "Right");
        // Points to a value that lives for one round of the loop, so it is set anew for each place
        // and cleared after the last.
        bending = own ? &*own : nullptr;
        DrawBelow(line, piece, places[i]);
    }
    bending = nullptr;
}

void ShapeBuilder::AddPiece(const RecipeLine& line, ShapePiece& parent) {
    ShapePiece piece;
    piece.name = line.name("a name");
    piece.position = line.position;
    piece.turn = line.turn;
    // Starts from the piece's own pivot: position and turn stay out of the mesh, so that the scene
    // can move the piece.
    DrawBelow(line, piece, Matrix4(1));
    parent.pieces.push_back(std::move(piece));
}
