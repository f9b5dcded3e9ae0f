/*
 * Keeps a ScatterType for each level of detail of the objects on the planet in view. RunUpdate
 * starts over when the planet or its height sampler changes, then lets each type follow the view
 * and show what it has. Follow hands the type's state to a worker, which drops and fills patches;
 * Show takes it back once isDone is set and clears isBusy, so no type has two workers at once.
 * Clear only lets go: a running worker holds its type until it has finished.
 */
#include "game/space/terrain/scatter/GroundObjectsManager.h"

#include <atomic>
#include <set>

#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Quality.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "engine/window/Window.h"
#include "game/space/environment/site/SiteOutline.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/HeightGenerator.h"
#include "game/space/terrain/scatter/GroundObjectBatchRenderer.h"
#include "game/space/world/WorldView.h"
#include "game/tools/core/MainThreadQueue.h"
#include "game/tools/settings/DevToggles.h"

namespace {
constexpr double patchesInReach = 5.5;  // from the view to the end of what is filled
constexpr float farWithoutCard = 900;   // metres: the processor draws no forests beyond it

// One kind of object around the view. When that has moved on, a worker fills the patches that came into reach, drops
// the others and packs what there is; until it is done, the main thread only draws.
class ScatterType : public std::enable_shared_from_this<ScatterType> {
public:
    // A face is two radii wide, so a patch is about loadDistance / 5.5 wide and the stride is half
    // of that: 1100 m gives patches of 200 m and a stride of 100 m. The member scatter has to be
    // declared before quadCount and stride, which read it.
    ScatterType(GroundObjectScatter from, const Planet& planet, std::shared_ptr<const HeightSampler> ground)
        : scatter(std::move(from)),
          definition(planet.terrainData),
          hasOceans(planet.hasOceans),
          ground(std::move(ground)),
          quadCount(std::max(1, int(2 * planet.radius * patchesInReach / scatter.loadDistance))),
          stride(scatter.loadDistance / patchesInReach / 2) {
        for (std::size_t mesh = 0; mesh < scatter.meshes.size(); ++mesh) renderers.emplace_back(scatter, mesh);
    }

    void Follow(const Double3& newView, double newAltitude) {
        // A view that comes while a worker runs is dropped, not queued; a later frame brings a
        // fresh one. So view and altitude do not change under the worker.
        if (isBusy || !(newView - view).IsLongerThan(stride)) return;
        view = newView;
        altitude = newAltitude;
        isBusy = true;
        // The worker shares ownership, so Clear may drop the type while its patches are being
        // filled.
        Tasks::OnWorker([self = shared_from_this()]() mutable {
            self->FillAround();
            self->isDone = true;
            MainThreadQueue::Enqueue([self = std::move(self)] {});  // what it keeps on the card can only go there
        });
    }

    void Show() {
        // The exchange takes the flag down, so each result is sent once. isBusy falls only after
        // Send, because from then on Follow may give the renderers to a worker again.
        if (isDone.exchange(false)) {
            for (auto& renderer : renderers) renderer.Send();
            isBusy = false;
        }
        for (auto& renderer : renderers) renderer.Render();
    }

    // Makes FillOn skip the patches that are left; the worker still runs to its end.
    void Stop() { isUnwanted = true; }

    int Count() const {
        int count = 0;
        for (const auto& renderer : renderers) count += renderer.count();
        return count;
    }

private:
    // On a worker

    void FillAround() {
        std::erase_if(filled, [&](const QuadID& id) {
            // Patches go a tenth of the load distance farther out than they come, so that one at
            // the border is not dropped and filled again with small moves of the view.
            if (IsInReach(id, 1.1)) return false;
            for (auto& renderer : renderers) renderer.RemoveQuad(id);
            return true;
        });
        for (const PlaneBase& face : PlaneBase::All()) FillOn(face);
        for (auto& renderer : renderers) renderer.Rebuild(view);
    }

    void FillOn(const PlaneBase& face) {
        const Double3 p = face.ToPlaneSpace(view);
        // The view lies on the other side of the planet's middle from this face.
        if (p.y <= 0) return;
        const double u = p.x / p.y, v = p.z / p.y;
        const double atU = std::clamp(u, -1.0, 1.0), atV = std::clamp(v, -1.0, 1.0);  // what is nearest on the face
        // Metres turned into plane units, with 30 percent to spare. The projection stretches
        // towards the corners: 1000 m on a radius of 100 km are 0.013 in the middle of a face and
        // 0.039 at a corner. This only picks candidates; IsInReach decides.
        const double reach = scatter.loadDistance * 1.3 / ground->radius * (1 + atU * atU + atV * atV);
        const auto cell = [this](double at) {
            // From -1..1 to the number of a patch: with 10 patches, 0.3 gives 6, and 1 is clamped
            // to 9.
            return std::clamp(int(std::floor((at + 1) / 2 * quadCount)), 0, quadCount - 1);
        };
        if (std::max(std::abs(u), std::abs(v)) > 1 + reach) return;
        for (int x = cell(u - reach); x <= cell(u + reach); ++x)
            for (int y = cell(v - reach); y <= cell(v + reach); ++y) {
                const QuadID id{face.plane, face.dir, x, y};
                if (!isUnwanted && !filled.contains(id) && IsInReach(id, 1)) Fill(id);
            }
    }

    // By its real distance, to its nearest corner, until the view has moved on
    bool IsInReach(const QuadID& id, double factor) const {
        const QuadCoords quad = id.GetCoords(quadCount);
        const Double3 middle = quad.trPosition.normalized();
        const double half = quad.size * std::sqrt(2.0) * ground->radius / quad.trPosition.magnitude();
        // How far the ground below the view is from the planet's middle. Patches are measured as
        // if they lay at that level.
        const double height = view.magnitude() - altitude;
        // The stride is added because the view may move that far before the next look.
        return (middle * height - view).IsShorterThan(scatter.loadDistance * factor + half + stride);
    }

    void Fill(const QuadID& id) {
        filled.insert(id);
        // Placed once and shared: there is a renderer for each mesh, and all get the same patch.
        const auto patch = std::make_shared<const GroundObjects>(
            GroundObjectPlacement::PlaceObjects(*ground, *definition, hasOceans, scatter, id.GetCoords(quadCount)));
        for (auto& renderer : renderers) renderer.AddQuad(id, patch);
    }

    const GroundObjectScatter scatter;
    const std::shared_ptr<const TerrainGlobalData> definition;
    const bool hasOceans;
    const std::shared_ptr<const HeightSampler> ground;
    const int quadCount;  // along each edge of a face
    const double stride;  // metres that the view moves before anybody looks again

    Double3 view;
    double altitude = 0;  // of the view above the ground, metres
    std::set<QuadID> filled;
    std::vector<GroundObjectBatchRenderer> renderers;
    bool isBusy = false;  // a worker has all of the above
    std::atomic<bool> isDone = false, isUnwanted = false;
};

Ref<const Planet> shown;
std::shared_ptr<const HeightSampler> ground;
std::vector<std::shared_ptr<ScatterType>> types;

void SetPlanet(const Planet& planet) {
    // Set before the file is read, so that a broken file is logged once and not again every frame.
    shown = planet;
    SiteOutline::Get();  // workers will ask for it
    const auto file = Files::Content() / "terrain/objects.json";
    try {
        auto scatters = GroundObjectScatter::ReadPlanet(Files::ReadText(file), planet.name);
        // Taken out before isLast is worked out: of levels at 300, 900 and 3000 m, the one at 900
        // then counts as the last.
        if (!Quality::hasCard)
            std::erase_if(scatters, [](const auto& scatter) { return scatter.loadDistance > farWithoutCard; });
        for (std::size_t i = 0; i < scatters.size(); ++i) {
            scatters[i].isLast = i + 1 == scatters.size() || scatters[i + 1].nearest == 0;
            types.push_back(std::make_shared<ScatterType>(std::move(scatters[i]), planet, ground));
        }
    } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
}
}

void GroundObjectsManager::RunUpdate() {
    if (!Frame::drawing) return;
    const Location& view = WorldView::main->viewLocation;
    const HeightGenerator* heights = HeightGenerator::Of(*view.planet);
    if (!DevToggles::groundObjects || !view.surfaceRelative || !heights || !heights->sampler()) return Clear();
    if (shown != view.planet || ground != heights->sampler()) {
        Clear();
        ground = heights->sampler();
        SetPlanet(*view.planet);
    }
    const double altitude = heights->GetAltitudeAboveTerrain(view.pos);
    for (const auto& type : types) type->Follow(view.pos, altitude);
    // Stands between Follow and Show, so that what the workers finish here is shown in this very
    // frame.
    if (Window::IsHidden() && waitsWithoutWindow) Tasks::FinishWork();
    for (const auto& type : types) type->Show();
}

void GroundObjectsManager::Clear() {
    for (const auto& type : types) type->Stop();
    types.clear();
    shown = nullptr;
    ground = nullptr;
}

int GroundObjectsManager::Count() {
    int count = 0;
    for (const auto& type : types) count += type->Count();
    return count;
}
