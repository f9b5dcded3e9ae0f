/*
 * Steps that bake icons, pictures and fonts for the interface. Drawings go through rsvg-convert,
 * and icons are then packed from an enlarged picture; a font's source is a text that names the
 * real font file.
 */
#include "engine/baking/InterfaceSteps.h"

#include <fstream>
#include <stdexcept>

#include "engine/canvas/drawing/IconDrawing.h"
#include "engine/files/Files.h"
#include "engine/graphics/textures/Image.h"

void BakeIcon(BakeJob& job) {
    const std::string picture = job.result.string() + ".png";
    RunTool({"rsvg-convert", "--zoom", "8", "--output", picture, job.source});
    const std::string packed = PackIcon(Image::Read(picture));
    std::filesystem::remove(picture);
    std::ofstream file(job.result, std::ios::binary);
    // Flushed here so that a full disk shows up as an error; the destructor would swallow it.
    if (!(file << packed).flush()) throw std::runtime_error("can't write " + job.result.string());
}

void BakePicture(BakeJob& job) { RunTool({"rsvg-convert", "--output", job.result, job.source}); }

void BakeFont(BakeJob& job) {
    const std::string text = Files::ReadText(job.source);
    // Just the first line counts, without its line end, so notes may follow below.
    const std::filesystem::path file = text.substr(0, text.find_first_of("\r\n"));
    if (!std::filesystem::exists(file)) throw std::runtime_error("there is no " + file.string());
    std::filesystem::copy_file(file, job.result, std::filesystem::copy_options::overwrite_existing);
    // The source text stays the same when the font itself is replaced, so the font is named as
    // read too.
    job.alsoReads.push_back(file);
}
