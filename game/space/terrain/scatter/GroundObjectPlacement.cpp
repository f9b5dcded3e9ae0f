/*
 * Decides where plants and stones stand on one quad, by walking a grid of cells laid over the
 * cube's face and giving each cell at most one object. A cell has to pass the noise, the sites,
 * the sea, the slope and the ground, with the cheap noise test ahead of the terrain sampling.
 * Random draws come from the cell's numbers and a salt, not from a running generator, so the order
 * of the cells doesn't matter. Results are matrices sorted by mesh, with places relative to the
 * patch's origin.
 */
#include "game/space/terrain/scatter/GroundObjectPlacement.h"

#include "game/space/environment/site/SiteOutline.h"
#include "game/space/planets/HeightSource.h"
#include "game/space/terrain/grid/FinestGrid.h"
#include "game/space/terrain/heights/HeightSampler.h"
#include "game/space/terrain/scatter/GroundShare.h"
#include "game/space/terrain/scatter/HashRandom.h"

namespace {
constexpr double siteReach = 1250;  // metres around a levelled site: its own trees are enough

class Placement {
public:
    Placement(const HeightSampler& ground, const TerrainGlobalData& definition, bool hasOceans,
              const GroundObjectScatter& scatter, const QuadCoords& quad)
        : ground(ground), definition(definition), hasOceans(hasOceans), scatter(scatter), quad(quad) {
        // On the sphere below the quad's middle, without its height. Counting from here keeps the
        // places small enough for a float matrix.
        placed.origin = quad.trPosition.normalized() * ground.radius;
        placed.ofMesh.resize(scatter.meshes.size());
        // Looked up once for each quad, because ChanceOn compares strings and would otherwise run
        // for every cell.
        for (int i = 0; i < 6; ++i) {
            const TerrainRuntime::Biome& biome = ground.runtime.biomes[i];
            chances[i] = {ChanceOn(i, biome.groundLayerA), ChanceOn(i, biome.groundLayerB)};
        }
    }

    GroundObjects Run() {
        // The quad's middle on its face, in the units of `u` and `v`; the quad reaches `size` to
        // either side of it.
        const double across = Double3::Dot(quad.trPosition, quad.xDir),
                     along = Double3::Dot(quad.trPosition, quad.zDir);
        const double step = scatter.samplesSeparation / ground.radius;
        const auto first = [&](double middle) { return int(std::ceil((middle - quad.size) / step)); };
        // What lies right on the border belongs to the next patch.
        const auto end = [&](double middle) { return int(std::ceil((middle + quad.size) / step)); };
        // Cells are numbered over the whole face. With a step of 0.125, a quad from 0 to 0.5 takes
        // cells 0 to 3, and its neighbour starts at 4. The border is judged by the cell, so jitter
        // may carry an object across it without its being lost or doubled.
        for (int i = first(across); i < end(across); ++i)
            for (int j = first(along); j < end(along); ++j) TryCell({i, j}, step);
        return std::move(placed);
    }

private:
    void TryCell(HashRandom::Cell cell, double step) {
        const auto jitter = [&](int salt) {
            // Each axis has its own salt, or both would shift alike. The offset is stretched from
            // 0..1 to -1..1, then scaled to a share of the step.
            const float offset = scatter.samplesOffsetDistribution.At(HashRandom::Value01(cell, salt));
            return (2 * offset - 1) * scatter.samplesMaxOffset * step;
        };
        const double u = step * cell.x + jitter(55), v = step * cell.y + jitter(66);
        // Cells are smaller towards the corners of a cube's face.
        const double crowding = std::pow(1 + u * u + v * v, -1.5);
        const double chance = crowding * scatter.spawnObjectInNoiseDistribution.At(Noise(u, v));
        // One draw serves both tests, so the chances multiply just once. With a chance of 0.4 and
        // a ground chance of 0.5, a draw of 0.3 passes here but fails below against 0.2.
        const double draw = HashRandom::Value01(cell, 123123);
        if (draw > chance || IsOnSite(DirectionAt(u, v))) return;

        const Double3 direction = DirectionAt(u, v);
        const TerrainSample sample = ground.SampleTerrain(direction, true);
        if (hasOceans && scatter.aboveSea && sample.height < HeightSource::seaLevel + *scatter.aboveSea) return;
        // Height and normal come from the finest grid, while the sample serves for the sea test
        // and the ground weights.
        const auto [height, normal] = FinestGrid::Under(ground, direction);
        const double slope = AngleBetween(direction, normal);
        if (slope > scatter.maxSlope || draw > chance * ChanceOnGround(sample, direction, slope)) return;
        Place(cell, direction, height, normal);
    }

    Double3 DirectionAt(double u, double v) const { return (quad.yDir + quad.xDir * u + quad.zDir * v).normalized(); }

    float Noise(double u, double v) const {
        float sum = 0, all = 0;
        for (const GroundObjectNoiseLayer& layer : scatter.noiseLayers) {
            sum += layer.amplitude *
                   PerlinNoise(float(u * ground.radius / layer.scale), float(v * ground.radius / layer.scale));
            all += layer.amplitude;
        }
        // Divided by the amplitudes, so that adding a layer doesn't raise the sum. Without layers
        // the distribution is read at its middle.
        return all > 0 ? sum / all : 0.5f;
    }

    bool IsOnSite(const Double3& direction) const {
        for (const TerrainRuntime::Landmark& landmark : ground.runtime.landmarks) {
            if (!landmark.active || landmark.startHeight == landmark.endHeight) continue;
            const glm::dvec3 place = landmark.landmarkRotation * ToGlm(direction);
            // In the landmark's own frame the site lies towards negative z. Without that test, the
            // far side of the planet would match too, as x and y are just as small there.
            if (place.z > 0 || std::hypot(place.x, place.y) * ground.radius > siteReach) continue;
            // The first site in reach decides. What casts shadows keeps away from all of its
            // surroundings, the rest only from what the outline covers.
            return scatter.instancingMaterial.shadows || SiteOutline::Get().Covers(direction * ground.radius);
        }
        return false;
    }

    double ChanceOnGround(const TerrainSample& sample, const Double3& direction, double slope) const {
        // No list of grounds means that any ground will do.
        if (scatter.grounds.empty()) return 1;
        const double share = GroundShareAt(ground, direction, sample, std::tan(slope * degrees));
        double chance = 0;
        // Blends both grounds of a biome, then the biomes by weight: chances of 0.8 and 0.4 with a
        // share of 0.25 give 0.7.
        for (int i = 0; i < 6; ++i) chance += sample.groundWeights[i] * std::lerp(chances[i].x, chances[i].y, share);
        return chance;
    }
    double ChanceOn(int biome, int layer) const {
        if (layer >= int(definition.groundLayers.size())) return 0;
        const std::string& called = definition.groundLayers[layer].layerName;
        // An entry may name a layer for every biome, or for one as "biome/layer". The first that
        // fits wins, so the order of the list counts; a ground that isn't listed bears nothing.
        for (const auto& [name, chance] : scatter.grounds)
            if (name == called || name == definition.GetBiomes()[biome]->name + "/" + called) return chance;
        return 0;
    }

    void Place(HashRandom::Cell cell, const Double3& direction, double height, const Double3& normal) {
        // At 0 an object stands square to the slope, at 1 straight up from the planet's middle.
        const Double3 up = (normal + (direction - normal) * scatter.instancingMaterial.upright).normalized();
        // Near the poles `up` is almost parallel to the first axis and the cross product would
        // shrink towards zero, so another one takes over.
        const Double3 forward = Double3::Cross(up, std::abs(up.y) < 0.95 ? Double3::up : Double3::right);
        const Rotation tilt =
            AngleAxis(HashRandom::RangeInt(cell, 0, int(scatter.randomTilt)), HashRandom::RandomDirection(cell));
        // Works from right to left: stand up, spin about `up`, then tilt.
        const Rotation turn = tilt * AngleAxis(HashRandom::RangeInt(cell, 0, 360), up) * LookRotation(forward, up);
        const double size = scatter.scaleMin + scatter.scaleDistribution.At(HashRandom::Value01(cell, 300)) *
                                                   (scatter.scaleMax - scatter.scaleMin);
        const Double3 place = direction * (ground.radius + height) + normal * scatter.heightOffset - placed.origin;
        glm::mat4 matrix = glm::mat4(glm::mat4_cast(turn) * size);
        matrix[3] = {place.x, place.y, place.z, 1};
        const int mesh =
            std::min(HashRandom::RangeInt(cell, 0, int(scatter.meshes.size())), int(scatter.meshes.size()) - 1);
        placed.ofMesh[mesh].push_back({matrix});
    }

    const HeightSampler& ground;
    const TerrainGlobalData& definition;
    const bool hasOceans;
    const GroundObjectScatter& scatter;
    const QuadCoords& quad;
    std::array<Double2, 6> chances;  // on the two grounds of each biome
    GroundObjects placed;
};
}

GroundObjects GroundObjectPlacement::PlaceObjects(const HeightSampler& ground, const TerrainGlobalData& definition,
                                                  bool hasOceans, const GroundObjectScatter& scatter,
                                                  const QuadCoords& quad) {
    return Placement(ground, definition, hasOceans, scatter, quad).Run();
}
