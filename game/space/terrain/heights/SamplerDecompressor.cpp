/*
 * Packs the 16-bit values of a map into a blob and reads them back. Compress splits the values
 * into two byte planes and deflates them behind a plain header. Decompress checks the count in
 * that header first, then inflates and joins the planes. Both must agree on the header and on the
 * order of the planes, or stored maps become unreadable.
 */
#include "game/space/terrain/heights/SamplerDecompressor.h"

#include <libdeflate.h>

#include <cstring>
#include <memory>
#include <stdexcept>

namespace {
constexpr std::size_t headerSize = 3 * sizeof(std::int32_t);
constexpr int compression = 6;

// Streams may hold more than is wanted.
std::vector<std::uint8_t> Inflate(std::string_view stream, std::size_t wanted) {
    const std::unique_ptr<libdeflate_decompressor, void (*)(libdeflate_decompressor*)> reader(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    // Each round starts the stream afresh with more room: 100 wanted bytes give 100, then 264,
    // then 592. Whatever lies beyond the wanted bytes is returned too, and the caller ignores it.
    for (std::size_t room = wanted;; room = 2 * room + 64) {
        std::vector<std::uint8_t> bytes(room + 1);
        std::size_t size = 0;
        switch (libdeflate_deflate_decompress(reader.get(), stream.data(), stream.size(), bytes.data(), room, &size)) {
            case LIBDEFLATE_SUCCESS:
                if (size < wanted) throw std::runtime_error("Compressed sampler ended before expected payload size.");
                return bytes;
            case LIBDEFLATE_INSUFFICIENT_SPACE: break;
            default: throw std::runtime_error("Compressed sampler is damaged or cut off.");
        }
    }
}
}

SamplerData SamplerDecompressor::Decompress(std::string_view blob) {
    if (blob.size() < headerSize) throw std::out_of_range("A sampler begins with 12 bytes.");
    std::int32_t header[3];
    std::memcpy(header, blob.data(), headerSize);
    // The count is checked before it sizes a buffer: a blob of 1000 bytes may claim 1,100,000
    // values at most.
    const auto [width, height, count] = header;
    // Nothing deflates to less than a thousandth: such a count can only be damaged.
    if (count < 0 || std::size_t(count) > 1100 * blob.size())
        throw std::length_error("A sampler can't have " + std::to_string(count) + " values.");
    if (!count) return {{}, width, height};
    const auto bytes = Inflate(blob.substr(headerSize), 2 * std::size_t(count));
    SamplerData data{std::vector<std::uint16_t>(count), width, height};
    // With three values, the second is made of bytes 1 and 4: 0x12 and 0x34 give 0x1234.
    for (std::int32_t i = 0; i < count; ++i) data.values[i] = std::uint16_t(bytes[i] << 8 | bytes[count + i]);
    return data;
}

std::string SamplerDecompressor::Compress(const SamplerData& data) {
    const std::size_t count = data.values.size();
    std::string planes(2 * count, 0);
    for (std::size_t i = 0; i < count; ++i) {
        planes[i] = char(data.values[i] >> 8);
        planes[count + i] = char(data.values[i]);
    }
    const std::unique_ptr<libdeflate_compressor, void (*)(libdeflate_compressor*)> writer(
        libdeflate_alloc_compressor(compression), libdeflate_free_compressor);
    // The bound is the worst case, so the stream fits; the resize below then cuts the blob to its
    // true length.
    std::string blob(headerSize + libdeflate_deflate_compress_bound(writer.get(), planes.size()), 0);
    const std::int32_t header[] = {data.width, data.height, std::int32_t(count)};
    std::memcpy(blob.data(), header, headerSize);
    blob.resize(headerSize + libdeflate_deflate_compress(writer.get(), planes.data(), planes.size(),
                                                         blob.data() + headerSize, blob.size() - headerSize));
    return blob;
}
