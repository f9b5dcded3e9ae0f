/*
 * Finds recipe files, reads them and hands out the shapes built from them. A name leads through
 * Recipes to a path, and Read returns the kits and lines that ShapeBuilder follows. Files and the
 * shapes built by Get stay in static storage, which keeps references to them valid. Bent follows
 * the same stored lines but builds a new shape at each call.
 */
#include <filesystem>
#include <optional>
#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/shapes/ShapeBuilder.h"

namespace fs = std::filesystem;

namespace {
// A .kits or .shape file. Kept: shapes point to the materials within.
struct RecipeFile {
    Kits kits;
    std::vector<RecipeLine> lines;
    // Empty until Get first asks for it; files of kits and shapes that are only bent never fill
    // it.
    std::optional<Shape> shape;
};

// Folders are searched once, at the first call. The bare file name is the key, so it must be
// unique across them.
const std::map<std::string, fs::path>& Recipes() {
    static const std::map<std::string, fs::path> recipes = [] {
        std::map<std::string, fs::path> found;
        for (const auto& entry : fs::recursive_directory_iterator(Files::Content() / "shapes"))
            if (entry.path().extension() == ".shape") found[entry.path().stem()] = entry.path();
        return found;
    }();
    return recipes;
}

RecipeFile& Read(const fs::path& file) {
    static std::map<fs::path, RecipeFile> files;
    if (const auto known = files.find(file); known != files.end()) return known->second;
    // Filled completely before it is kept: if a line throws, nothing half read stays behind.
    // Reading another file on the way adds to the map, which leaves references to its other
    // entries valid.
    RecipeFile made;
    for (const RecipeLine& line : ReadRecipe(Files::ReadText(file), fs::relative(file, Files::Content()))) {
        if (line.word == "use")
            made.kits.Use(Read(Files::Content() / "shapes" / (line.name("a file of kits") + ".kits")).kits);
        else if (!made.kits.Take(line)) made.lines.push_back(line);
    }
    return files[file] = std::move(made);
}

RecipeFile& Named(const std::string& name) {
    const auto file = Recipes().find(name);
    if (file == Recipes().end()) throw std::runtime_error("no shape is called '" + name + "'");
    return Read(file->second);
}

// Both trees come from the same lines and the same groups, so their pieces match by index. Pieces
// without a mesh are passed over.
void TakeMeshes(ShapePiece& piece, ShapePiece& from, double difference) {
    if (!from.mesh.positions.empty()) piece.coarser.push_back({std::move(from.mesh), difference});
    for (std::size_t i = 0; i < piece.pieces.size(); ++i) TakeMeshes(piece.pieces[i], from.pieces[i], difference);
}

Shape Build(const std::string& name, const RecipeFile& file) {
    Shape shape = ShapeBuilder(file.kits).Build(name, file.lines);
    for (const double difference : file.kits.afar) {
        // Only the meshes of this second build are used; joints, marks and colliders stay those of
        // the first.
        Shape coarse = ShapeBuilder(file.kits, {.difference = difference}).Build(name, file.lines);
        TakeMeshes(shape, coarse, difference);
    }
    return shape;
}
}

const Shape& Shapes::Get(const std::string& name) {
    RecipeFile& file = Named(name);
    if (!file.shape) file.shape = Build(name, file);
    return *file.shape;
}

Shape Shapes::Bent(const std::string& name, const ShapeBones& bones, int level, bool backpack) {
    const RecipeFile& file = Named(name);
    return ShapeBuilder(file.kits, {level, backpack, &bones}).Build(name, file.lines);
}

const ShapeMaterial& Shapes::MaterialNamed(const std::string& kits, const std::string& name) {
    const ShapeMaterial* found = Read(Files::Content() / "shapes" / (kits + ".kits")).kits.Material(name);
    if (!found) throw std::runtime_error(kits + ".kits has no material called '" + name + "'");
    return *found;
}

std::vector<std::string> Shapes::Names() {
    std::vector<std::string> names;
    for (const auto& [name, file] : Recipes()) names.push_back(name);
    return names;
}
