// Maps of a planet as the processor reads them, whole or as the six faces of a cube. Once made, they never change:
// planets and threads share them.
#pragma once

#include <memory>

#include "game/space/terrain/heights/CubeFaceUV.h"
#include "game/space/terrain/heights/SamplerDecompressor.h"

// The four texels around a place and how far it lies between them.
struct BilinearTaps {
    int i00, i10, i01, i11;
    double x, y;

    static BilinearTaps Repeated(int width, int height, double u, double v);
    static BilinearTaps Clamped(int width, int height, double u, double v);

    template <class F> double Blend(F value) const {
        const double low = value(i00) + (value(i10) - value(i00)) * x,
                     high = value(i01) + (value(i11) - value(i01)) * x;
        return low + (high - low) * y;
    }
};

class BaseHeightmap {
public:
    BaseHeightmap(SamplerData data, int channels);
    virtual ~BaseHeightmap() = default;

    int width() const { return data.width; }
    int height() const { return data.height; }
    int pixelCount() const { return data.width * data.height; }  // of one face
    const std::vector<std::uint16_t>& values() const { return data.values; }

protected:
    static constexpr double InvUShortMax = 1.0 / 65535;
    SamplerData data;
};

// Heights, from 0 to 1.
class Heightmap final : public BaseHeightmap {
public:
    explicit Heightmap(SamplerData data) : BaseHeightmap(std::move(data), 1) {}
    static std::shared_ptr<const Heightmap> FromSampler(std::string_view blob);
    static std::shared_ptr<const Heightmap> Placeholder(bool isCube);  // 0 everywhere

    double Sample(bool repeat, double u, double v, int offset = 0) const;
    double SampleCube(const CubeFaceUV& place) const;
};

// Two values from 0 to 1 for each place: they say how much of the biomes A to D there is.
class BiomeMask final : public BaseHeightmap {
public:
    explicit BiomeMask(SamplerData data) : BaseHeightmap(std::move(data), 2) {}
    static std::shared_ptr<const BiomeMask> Deserialize(std::string_view blob);
    static std::shared_ptr<const BiomeMask> Placeholder(bool isCube);
    std::string Serialize() const { return SamplerDecompressor::Compress(data); }

    Double2 SampleUV(bool repeat, double u, double v, int offset = 0) const;
    Double2 SampleCube(const CubeFaceUV& place) const;
};
