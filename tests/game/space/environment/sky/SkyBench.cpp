// What the sky costs, as ratios within one run: there may be no graphics card.
#include <benchmark/benchmark.h>

#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/PlanetHolder.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/environment/light/AmbientLighting.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/PlanetBall.h"
#include "game/space/environment/sky/PlanetSky.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/environment/sky/SkyMeshes.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "tests/Seconds.h"
#include "tests/game/space/terrain/DrawnGround.h"

namespace {
constexpr glm::ivec2 full{1920, 1080};

// Noise from the machine adds time, so the quickest of several tries comes nearest to the real
// cost.
double Least(const std::function<void()>& work, int times = 6) {
    double least = 1e9;
    for (int i = 0; i < times; ++i) least = std::min(least, SecondsToDraw(work));
    return least;
}

// A hidden window with the Earth seen from the given height, ready to be timed. The order matters:
// the window opens before graphics start, and time, planets and view location are set before the
// environment is created.
struct View {
    View(double height, glm::ivec2 size) {
        Frame::Reset();
        Window::Open({.size = size, .hidden = true});
        Window::Resize(size);
        Graphics::Start();
        Planetarium::main = &planetarium;
        Scene& scene = Scenes::New("Bench");
        scene.Add("View").Add<WorldView>();
        cameras = WorldCameras::AddTo(scene);
        environment = scene.Add("Environment").Add<WorldEnvironment>();
        time.worldTime = 1003200;
        planetarium.UpdatePlanetLocations(time.worldTime);
        const Location view{time.worldTime, &earth, true, {0, 0, -earth.radius - height}, {}};
        WorldView::main->SetViewLocation(height > 5000 ? view.ToTargetRelative(false) : view);
        environment->CreateEnvironment(*cameras->worldCamera->cam, *cameras->scaledWorldCamera);
        const Double3 up = WorldView::main->viewLocation.pos;
        cameras->worldCamera->cam->transform().SetPose(
            WorldView::FromPlanet_Pos(up),
            LookRotation(Double3::Cross(up, Double3::up).normalized() - up.normalized() * 0.3, up));
        // Run outside the timing, so that work done just once at the start doesn't count in the
        // figures.
        for (int i = 0; i < 3; ++i) {
            environment->UpdateEnvironment(cameras->worldCamera->cam->transform());
            Frame::Run(1 / 60.0);
        }
    }
    ~View() {
        // Done while the planetarium still lives; the next View of this run sets its own.
        Frame::Reset();
        Planetarium::main = nullptr;
    }
    double Draw() {
        return Least([&] { cameras->scaledWorldCamera->Render(); });
    }

    Planetarium planetarium{Files::Content() / "planets"};
    Planet& earth = planetarium.GetPlanet("Earth");
    TimewarpManager time;
    Ref<WorldCameras> cameras;
    Ref<WorldEnvironment> environment;
};

// Air, clouds and tables against the ball alone, drawn by turns.
void Sky(benchmark::State& state) {
    View view(double(state.range(0)), {960, 540});
    view.environment->ambientLighting->updateRealtime = false;
    std::vector<SceneObject*> parts;
    for (Renderer* renderer : view.environment->Find(view.earth)->holder->sky->object().GetAllBelow<Renderer>())
        parts.push_back(&renderer->object());
    // Keeps the smaller of the old and the new time. With six tries in Draw, the five turns below
    // make thirty pictures for each case.
    const auto draw = [&](double& least, bool hasAir, bool hasBall) {
        // Not by its renderer, which the sky switches on before each picture
        for (SceneObject* part : parts) part->SetActive(part->Get<PlanetBall>() ? hasBall : hasAir);
        least = std::min(least, view.Draw());
    };
    double all = 1e9, ball = 1e9, none = 1e9;
    for (auto _ : state) {
        // Taking turns spreads a slow spell of the machine over all three cases instead of one.
        for (int turn = 0; turn < 5; ++turn) {
            draw(none, false, false);
            draw(ball, false, true);
            draw(all, true, true);
        }
        const auto air = AtmosphereSettings::Of(view.earth);
        // Lengths are in planet radii: the camera starts at 1.0001 with the sun exactly level, and
        // rises by 0.0001 before each drawing of the tables.
        SkyView sky{.planetRadius = 1, .camera = {0, 1.0001, 0}, .dirToSun = {1, 0, 0}};
        const double tables = Least([&] {
            sky.camera.y += 0.0001;  // else the old ones would do
            air->Render_FullSky_LUT(sky);
        });
        RenderTexture target(full.x, full.y), source(full.x, full.y);
        // A yardstick for this machine: clearing one full picture and copying another into it.
        const double unit = Least([&] {
            target.Clear();
            FullScreen::Copy(source, target);
        });
        // The cost of the empty picture drops out above and below. With none 1, ball 3, all 5 and
        // tables 1, this gives (5 - 3 + 1) / (3 - 1) = 1.5.
        state.counters["air, clouds and tables / ball"] = (all - ball + tables) / (ball - none);
        state.counters["tables / clear and copy"] = tables / unit;
        state.counters["ms in all"] = all * 1000;
    }
}
// One iteration is enough, as the body repeats its own measurements. 20 keeps the surface
// location, while the other two heights lie beyond the 5000 at which View converts it.
BENCHMARK(Sky)->Arg(20)->Arg(9000)->Arg(70000)->Iterations(1);

// Clouds as quads against one ball of them, drawn by turns.
void SkyCloudQuads(benchmark::State& state) {
    View view(double(state.range(0)), {960, 540});
    Planet& earth = view.earth;
    TerrainRenderer& terrain = AddGround(earth);
    SceneObject& object = terrain.object();
    TerrainQuadTree tree(terrain, earth, true);
    tree.BuildBaseQuads();
    const Double3 up = Double3(0.3, 0.2, -1).normalized(), eye = up * (earth.radius + double(state.range(0)));
    // Repeated until an update returns false, so that the timing begins with a settled tree.
    while (tree.Update(eye)) {}
    // The ball takes its materials from the terrain's own clouds, so the call to UpdateClouds
    // below reaches it too.
    std::vector<std::shared_ptr<Material>> looks;
    for (const auto region : {TerrainUvRegion::Center, TerrainUvRegion::Top, TerrainUvRegion::Transition})
        looks.push_back(terrain.cloudMaterials->GetMaterial(region));
    Renderer& ball =
        SkyMeshes::AddDrawing(object, "Ball", SkyMeshes::Ball(earth.clouds.biPolarBlendSizeDegrees), looks, 1);
    ball.transform().SetLocalScale(Double3::one * (earth.radius + earth.clouds.height));
    PlanetSky::UpdateClouds(
        earth, *terrain.cloudMaterials,
        {.planetRadius = earth.radius, .camera = eye, .dirToSun = Double3(0.5, 0.2, -1).normalized()}, NoRotation());
    Camera& camera = Scenes::New("Camera").Add("Camera").Add<Camera>();
    camera.target = std::make_shared<RenderTexture>(960, 540, PixelFormat::Rgba16F);
    camera.farPlane = 1e7;
    camera.clear = CameraClear::Colour;
    // Below 1e5 the camera looks about 6 degrees under level, along the clouds. From 300000 it
    // looks about 63 degrees down, towards the planet.
    camera.transform().SetPose(
        eye, LookRotation(Double3::Cross(up, Double3::up).normalized() - up * (state.range(0) > 1e5 ? 2 : 0.1), up));
    const auto draw = [&](bool asQuads, bool asBall) {
        // The ball hangs below the same object as the quads, so it is told apart by its address.
        for (Renderer* renderer : object.GetAllBelow<Renderer>())
            renderer->SetEnabled(renderer == &ball ? asBall : asQuads);
        return Least([&] { camera.Render(); }, 3);
    };
    double quads = 1e9, whole = 1e9, nothing = 1e9;
    for (auto _ : state)
        for (int i = 0; i < 8; ++i) {
            quads = std::min(quads, draw(true, false));
            whole = std::min(whole, draw(false, true));
            nothing = std::min(nothing, draw(false, false));
        }
    // What the camera costs with nothing shown is taken off both sides: 5 for quads, 4 for the
    // ball and 2 for nothing give 3 / 2.
    state.counters["quads / ball"] = (quads - nothing) / (whole - nothing);
    state.counters["ms as quads"] = (quads - nothing) * 1000;
    state.counters["quads"] = tree.QuadCount();
}
BENCHMARK(SkyCloudQuads)->Arg(20)->Arg(9000)->Arg(300000)->Iterations(1);

// Ambient light is renewed a piece a frame: none of them may stand out. Each kind of frame counts with its quickest.
void SkyAmbientLight(benchmark::State& state) {
    View view(20, full);
    view.environment->ambientLighting->updateInterval = 0.1;
    constexpr int kinds = 15;  // a pause, six sides, the answer
    std::vector<double> quickest(kinds, 1e9);
    for (auto _ : state)
        for (int i = 0; i < 4 * kinds; ++i)
            quickest[std::size_t(i % kinds)] =
                std::min(quickest[std::size_t(i % kinds)], Least([] { Frame::Run(1 / 60.0); }, 1));
    // Which kind was which no longer matters: after sorting, the last is the slowest and place 7
    // is the middle one of 15.
    std::sort(quickest.begin(), quickest.end());
    state.counters["slowest / middle"] = quickest.back() / quickest[kinds / 2];
}
BENCHMARK(SkyAmbientLight)->Iterations(1);
}
