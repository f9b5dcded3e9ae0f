/*
 * Turns a texture's layout and pixels into a compact string and back. Write() puts a raw header in
 * front of a deflate stream whose bytes are regrouped into planes, and Read() checks the header,
 * inflates the planes and puts the pixels together again. Both derive the byte count from the
 * layout through PixelsIn() and the format's size, so the stream needs no length of its own.
 */
#include "engine/graphics/textures/TextureFile.h"

#include <libdeflate.h>

#include <cstring>
#include <stdexcept>

#include "engine/graphics/textures/Formats.h"

namespace {
constexpr int compression = 6;

// Copied to and from files as raw memory, so the order and width of these fields are the file
// format.
struct Header {
    std::int32_t format, width, height, depth, shape, mipmaps;
};

std::size_t PixelsIn(const TextureLayout& layout) {
    return std::size_t(layout.width) * layout.height * (layout.shape == TextureShape::Cube ? 6 : layout.depth);
}

TextureLayout LayoutOf(std::string_view file) {
    Header header;
    if (file.size() < sizeof header) throw std::runtime_error("the texture is cut off");
    std::memcpy(&header, file.data(), sizeof header);
    // The limit also keeps the byte count in range: 16384 cubed is 2^42 pixels, which leaves ample
    // room in 64 bits.
    const auto isSize = [](int size) { return size > 0 && size <= 16384; };
    if (header.format < 0 || header.format > int(PixelFormat::LightF) || header.shape < 0 ||
        header.shape > int(TextureShape::Volume) || !isSize(header.width) || !isSize(header.height) ||
        !isSize(header.depth))
        throw std::runtime_error("this is no texture");
    return {PixelFormat(header.format), header.width,       header.height, header.depth,
            TextureShape(header.shape), header.mipmaps != 0};
}
}

std::string TextureFile::Write(const TextureLayout& layout, std::span<const std::byte> pixels) {
    const std::size_t count = PixelsIn(layout), size = std::size_t(OnCard(layout.format).bytes);
    std::vector<std::byte> planes(count * size);
    // Plane k holds byte k of every pixel. With 2 pixels of 4 bytes, byte 1 of pixel 0 moves from
    // place 1 to place 2. `pixels` must hold at least count * size bytes.
    for (std::size_t i = 0; i < count; ++i)
        for (std::size_t k = 0; k < size; ++k) planes[k * count + i] = pixels[i * size + k];
    const std::unique_ptr<libdeflate_compressor, void (*)(libdeflate_compressor*)> writer(
        libdeflate_alloc_compressor(compression), libdeflate_free_compressor);
    const Header header{int(layout.format), layout.width,      layout.height,
                        layout.depth,       int(layout.shape), layout.mipmaps};
    // Room for the worst case first; the resize below cuts the string to what was really written.
    std::string file(sizeof header + libdeflate_deflate_compress_bound(writer.get(), planes.size()), 0);
    std::memcpy(file.data(), &header, sizeof header);
    file.resize(sizeof header + libdeflate_deflate_compress(writer.get(), planes.data(), planes.size(),
                                                            file.data() + sizeof header, file.size() - sizeof header));
    return file;
}

std::shared_ptr<Texture> TextureFile::Read(std::string_view file) {
    const TextureLayout layout = LayoutOf(file);
    const std::size_t count = PixelsIn(layout), size = std::size_t(OnCard(layout.format).bytes);
    // Deflate shrinks data by little more than 1000 to 1, so a header that claims more cannot be
    // true. Checked before the buffers are allocated: 100 bytes of file may stand for 110000 at
    // most.
    if (count * size > 1100 * file.size()) throw std::runtime_error("the texture is cut off");
    std::vector<std::byte> planes(count * size), pixels(count * size);
    const std::unique_ptr<libdeflate_decompressor, void (*)(libdeflate_decompressor*)> reader(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    const std::string_view stream = file.substr(sizeof(Header));
    // Without a place to report the length, libdeflate accepts only a stream that fills `planes`
    // exactly.
    if (libdeflate_deflate_decompress(reader.get(), stream.data(), stream.size(), planes.data(), planes.size(),
                                      nullptr) != LIBDEFLATE_SUCCESS)
        throw std::runtime_error("the texture is damaged or cut off");
    for (std::size_t i = 0; i < count; ++i)
        for (std::size_t k = 0; k < size; ++k) pixels[i * size + k] = planes[k * count + i];
    return std::make_shared<Texture>(layout, std::move(pixels));
}
