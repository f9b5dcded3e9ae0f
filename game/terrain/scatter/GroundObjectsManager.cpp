/*
 * Keeps the ground around the view covered with scattered objects, patch by patch. Each frame
 * RunUpdate makes sure that the kinds of object belong to the current planet and its height
 * sampler, then has each kind follow the view and show what is ready. Following drops patches out
 * of reach and hands new ones to worker threads; showing passes finished patches to one renderer
 * per mesh. A patch is shared between its kind, its worker and the renderers, so dropping it in
 * one place leaves the others a whole one.
 */
#include "game/terrain/scatter/GroundObjectsManager.h"

#include <atomic>

#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Quality.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "engine/window/Window.h"
#include "game/planets/Planet.h"
#include "game/settings/DevToggles.h"
#include "game/terrain/heights/HeightGenerator.h"
#include "game/terrain/scatter/GroundObjectBatchRenderer.h"
#include "game/world/WorldView.h"

namespace {
constexpr double patchesInReach = 5.5;  // from the view to the end of what is filled
constexpr float farWithoutCard = 900;   // metres: the processor draws no forests beyond it

// One kind of object, with the patches that are filled or on their way.
class ScatterType {
public:
    // The quad count reads the scatter, so that member has to be declared before it. A face is two
    // radii wide: at a radius of 300000 and a load distance of 1100 it gets 2 * 300000 * 5.5 /
    // 1100 = 3000 patches along an edge, each about 200 wide.
    ScatterType(GroundObjectScatter from, double planetRadius)
        : scatter(std::make_shared<const GroundObjectScatter>(std::move(from))),
          quadCount(std::max(1, int(2 * planetRadius * patchesInReach / scatter->loadDistance))) {
        for (std::size_t mesh = 0; mesh < scatter->meshes.size(); ++mesh) renderers.emplace_back(*scatter, mesh);
    }

    void Follow(const Planet& planet, const std::shared_ptr<const HeightSampler>& ground, const Double3& view,
                double altitudeOfView) {
        // Searching for patches waits until the view has moved an eighth of a patch: 25 for a load
        // distance of 1100. Until then the altitude stays the old one too, so that it fits
        // lastView.
        if (!(view - lastView).IsLongerThan(scatter->loadDistance / patchesInReach / 8)) return;
        lastView = view;
        altitude = altitudeOfView;
        FollowView(planet, ground);
    }

    void Show(const Double3& view) {
        for (auto& [id, patch] : patches)
            if (patch->isReady && !patch->isShown) {
                patch->isShown = true;
                // The pointer leads to the objects but shares ownership of the whole patch, so
                // they live on in a renderer after the map has let go of them.
                for (auto& renderer : renderers) renderer.AddQuad(id, {patch, &patch->objects});
            }
        for (auto& renderer : renderers) renderer.Render(view);
    }

    int Count() const {
        int count = 0;
        for (const auto& renderer : renderers) count += renderer.count();
        return count;
    }

private:
    struct Patch {
        // The worker sets isReady after it has written the objects, and Show reads them only once
        // it is set. The other flag goes the opposite way, to the worker; isShown never leaves the
        // thread that draws.
        std::atomic<bool> isReady = false, isUnwanted = false;
        bool isShown = false;
        GroundObjects objects;
    };

    void FollowView(const Planet& planet, const std::shared_ptr<const HeightSampler>& ground) {
        std::erase_if(patches, [&](const auto& entry) {
            const auto& [id, patch] = entry;
            // Patches are filled within the load distance but dropped only beyond 1.1 times it, so
            // a view swaying about the border doesn't fill the same patch over and over.
            if (IsInReach(*ground, id, 1.1)) return false;
            // Spares a task that hasn't begun. One already under way runs to its end, and its
            // objects go when the last pointer to the patch does.
            patch->isUnwanted = true;
            for (auto& renderer : renderers) renderer.RemoveQuad(id);
            return true;
        });
        for (const PlaneBase& face : PlaneBase::All()) {
            const Double3 p = face.ToPlaneSpace(lastView);
            // Only a face on the view's side can be divided by p.y below; the division puts the
            // face itself between -1 and 1 in u and v.
            if (p.y <= 0) continue;
            const double u = p.x / p.y, v = p.z / p.y;
            const double atU = std::clamp(u, -1.0, 1.0), atV = std::clamp(v, -1.0, 1.0);  // what is nearest on the face
            // The same way over the ground takes up more of the flat face the farther it lies from
            // the middle: the factor is 1 there and 3 in a corner. The 1.3 leaves room, since
            // IsInReach makes the exact choice later.
            const double reach = scatter->loadDistance * 1.3 / planet.radius * (1 + atU * atU + atV * atV);
            const auto cell = [this](double at) {
                // With 3000 patches, 0 falls into cell 1500, and 1 would give 3000 but is held at
                // 2999, the last one.
                return std::clamp(int(std::floor((at + 1) / 2 * quadCount)), 0, quadCount - 1);
            };
            // A view just past the edge still goes on, so that patches on the neighbouring face
            // are filled before it gets there.
            if (std::max(std::abs(u), std::abs(v)) > 1 + reach) continue;
            for (int x = cell(u - reach); x <= cell(u + reach); ++x)
                for (int y = cell(v - reach); y <= cell(v + reach); ++y) {
                    const QuadID id{face.plane, face.dir, x, y};
                    if (!patches.contains(id) && IsInReach(*ground, id, 1)) Fill(planet, ground, id);
                }
        }
    }

    // By its real distance, to its nearest corner
    bool IsInReach(const HeightSampler& ground, const QuadID& id, double factor) const {
        const QuadCoords quad = id.GetCoords(quadCount);
        const Double3 middle = quad.trPosition.normalized();
        const double half = quad.size * std::sqrt(2.0) * ground.radius / quad.trPosition.magnitude();
        // From the centre to the ground below the view, used for the patch as well: a view at
        // 300900 with an altitude of 700 puts its middle at 300200. Measured from the bare radius,
        // high ground would seem out of reach.
        const double height = lastView.magnitude() - altitude;
        return (middle * height - lastView).IsShorterThan(scatter->loadDistance * factor + half);
    }

    void Fill(const Planet& planet, const std::shared_ptr<const HeightSampler>& ground, const QuadID& id) {
        // Entered before its task starts, so that the next search finds it and doesn't fill it a
        // second time.
        const auto patch = patches[id] = std::make_shared<Patch>();
        // The task takes its own pointers and the finished coordinates, nothing of this object,
        // which Clear may destroy in the meantime.
        Tasks::OnWorker([patch, ground, scatter = scatter, definition = planet.terrainData, sea = planet.hasOceans,
                         quad = id.GetCoords(quadCount)] {
            if (patch->isUnwanted) return;
            patch->objects = GroundObjectPlacement::PlaceObjects(*ground, *definition, sea, *scatter, quad);
            patch->isReady = true;
        });
    }

    const std::shared_ptr<const GroundObjectScatter> scatter;
    const int quadCount;  // along each edge of a face
    std::map<QuadID, std::shared_ptr<Patch>> patches;
    std::vector<GroundObjectBatchRenderer> renderers;
    Double3 lastView;
    double altitude = 0;  // of the view above the ground, metres
};

Ref<const Planet> shown;
std::shared_ptr<const HeightSampler> ground;
std::vector<std::unique_ptr<ScatterType>> types;

void SetPlanet(const Planet& planet) {
    // Set before reading, so that a broken file is logged once and not again in every frame.
    shown = planet;
    const auto file = Files::Content() / "terrain/objects.json";
    try {
        for (GroundObjectScatter& scatter : GroundObjectScatter::ReadPlanet(Files::ReadText(file), planet.name))
            if (Quality::hasCard || scatter.loadDistance <= farWithoutCard)
                types.push_back(std::make_unique<ScatterType>(std::move(scatter), planet.radius));
    } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
}
}

void GroundObjectsManager::RunUpdate() {
    if (!Frame::drawing) return;
    const Location& view = WorldView::main->viewLocation;
    const HeightGenerator* heights = HeightGenerator::Of(*view.planet);
    if (!DevToggles::groundObjects || !view.surfaceRelative || !heights || !heights->sampler()) return Clear();
    // Objects stand on the heights they were placed with, so a new sampler for the same planet
    // starts them afresh too.
    if (shown != view.planet || ground != heights->sampler()) {
        Clear();
        ground = heights->sampler();
        SetPlanet(*view.planet);
    }
    const double altitude = heights->GetAltitudeAboveTerrain(view.pos);
    for (const auto& type : types) type->Follow(*view.planet, ground, view.pos, altitude);
    // Stands between following and showing: the patches just asked for are finished here and still
    // get into this frame. Otherwise they appear in whichever later frame finds them ready.
    if (Window::IsHidden()) Tasks::FinishWork();  // a script wants its picture now
    for (const auto& type : types) type->Show(view.pos);
}

void GroundObjectsManager::Clear() {
    types.clear();
    shown = nullptr;
    ground = nullptr;
}

int GroundObjectsManager::Count() {
    int count = 0;
    for (const auto& type : types) count += type->Count();
    return count;
}
