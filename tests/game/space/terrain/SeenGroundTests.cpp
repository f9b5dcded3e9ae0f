// The ground as the cameras of a flight see it, while it is still being made.
#include <epoxy/gl.h>
#include <gmock/gmock.h>

#include <fstream>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/graphics/shaders/Programs.h"
#include "game/screens/home/DemoView.h"
#include "game/space/environment/PlanetLoader.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/Settings.h"
#include "tests/game/space/environment/SpaceTest.h"
#include "tests/game/space/terrain/RealGround.h"

namespace {
// Flies the test camera over planets whose heights come from RealGround, since reading them anew
// for each test would be slow. A test moves with FlyTo or ArriveAt, turns with Look and then reads
// the picture or the list of drawn pieces. The planetarium is the fixture's own, but the samplers
// and terrain data are shared with other tests and must not be changed here.
class SeenGround : public SpaceTest {
protected:
    SeenGround() {
        Frame::services.draw = {};  // tests ask for the pictures that they want
        // A static switch, like those set by the tests, so the destructor has to put it back for
        // whatever runs next.
        TerrainRenderer::waitsWithoutWindow = false;
        Settings::graphicsSettings.terrainQuality = GraphicsSettings::TerrainQuality::Low;
        for (const char* name : {"Earth", "Moon", "Mars"}) {
            Planet &planet = planetarium.GetPlanet(name), &real = RealGround().GetPlanet(name);
            planet.terrainData = real.terrainData;
            // The generator must exist before it can be given the sampler on the next line.
            planet.heightGenerator = std::make_unique<HeightGenerator>(planet);
            HeightGenerator::Of(planet)->SetSampler(HeightGenerator::Of(real)->sampler());
        }
    }
    ~SeenGround() override {
        TerrainRenderer::waitsWithoutWindow = true;
        DevToggles::skipGenerateTex.value = DevToggles::disableAtmospheres.value = false;
    }

    // One frame of a flight, so many metres above ground or sea.
    void FlyTo(Planet& planet, const Double3& up, double height) {
        // Over an ocean planet the ground counts as at least 1 metre high, so a sea floor at -3000
        // and a height of 20 put the camera at 21, not under water.
        const double ground = GroundOf(planet.name).GetTerrainHeight(up);
        Place(hour, (planet.hasOceans ? std::max(ground, 1.0) : ground) + height, planet, up);
        Update();
    }
    void ArriveAt(Planet& planet, const Double3& up, double height) {
        // The first six frames run unconditionally, and only then is the terrain asked whether it
        // is drawn, because the pointers to it needn't be set before. After 60 frames the loop
        // gives up, and the test goes on with what there is.
        for (int i = 0; i < 60 && !(i > 5 && environment->Find(planet)->holder->terrain->IsDrawn()); ++i)
            FlyTo(planet, up, 1e5);
        for (int i = 0; i < 5; ++i) FlyTo(planet, up, height);
    }
    void Look(const Double3& ahead, double down) {  // degrees
        // The direction from the planet's centre to the camera serves as up, so call this after
        // moving. The angle is right only if ahead has length 1 and is level: 0 looks at the
        // horizon, 90 straight down.
        const Double3 here = WorldView::main->viewLocation.pos.normalized();
        cameras->worldCamera->cam->transform().SetRotation(
            LookRotation(ahead * std::cos(down * degrees) - here * std::sin(down * degrees), here));
    }
    std::vector<glm::vec4> Picture() {
        // The distant view comes first, as the near one is drawn over it; the other way round it
        // would cover the ground.
        cameras->scaledWorldCamera->Render();
        cameras->worldCamera->cam->Render();
        return Graphics::Picture().ReadNumbers();
    }
    void Update() {
        // Pending work is finished before each frame, so that progress depends on the number of
        // frames and not on the speed of the machine.
        Tasks::FinishWork();  // the other threads keep up
        environment->UpdateEnvironment(cameras->worldCamera->cam->transform());
        RunFrames(1);
    }

    // Where what is drawn lies, and how many triangles it has
    using Pieces = std::multiset<std::tuple<double, double, double, std::size_t>>;
    // A multiset, so the order of the objects doesn't matter but two equal pieces still count as
    // two. Inactive objects and those without a mesh are left out.
    Pieces Drawn(Planet& planet) {
        Pieces pieces;
        for (const Renderer* renderer : environment->Find(planet)->holder->loaded->GetAllBelow<Renderer>()) {
            const Double3 place = renderer->transform().localPosition();
            if (renderer->mesh && renderer->object().IsActive())
                pieces.emplace(place.x, place.y, place.z, renderer->mesh->data().subMeshes[0].size());
        }
        return pieces;
    }

    static int TexturesOnCard() {
        // Names that have been given up are released first, or they would still be counted as
        // textures.
        GpuName::ForgetEnded();
        int count = 0;
        // OpenGL answers 1 for a living texture and 0 for anything else, so the sum is their
        // number. Names from 10000 on aren't looked at.
        for (unsigned name = 1; name < 10000; ++name) count += glIsTexture(name);
        return count;
    }

    Planet& moon = planetarium.GetPlanet("Moon");
    double hour = DemoView::evening;  // world time
};
}

// Behind the ground all is magenta. Over a corner, an edge and a pole of the cube, and over a shore.
TEST_F(SeenGround, HasNoHolesOnTheWayDownAndUpAgain) {
    // Without painted textures and air, nothing tints the magenta or hides it.
    DevToggles::skipGenerateTex.value = DevToggles::disableAtmospheres.value = true;
    Camera &near = *cameras->worldCamera->cam, &far = *cameras->scaledWorldCamera;
    far.clear = CameraClear::Colour;
    far.background = Colour::FromLinear({1, 0, 1, 1});
    int skies = 0;
    // Counts magenta pixels where a ray must hit the ground. Those in other directions go to
    // skies, which is summed over all flights.
    const auto holes = [&](const Planet& planet) {
        far.Render();
        near.Render();
        // The lowest level that the ground can have: the sea, or the deepest point of a dry
        // planet, but never above 0.
        const double lowest = planet.hasOceans ? 0 : std::min(GroundOf(planet.name).minTerrainHeight, 0.0);
        const double horizon = planet.radius * 0.999 + lowest;  // ground far away lies lower between its corners
        // The camera as seen from the planet's centre, which the rays below are measured against.
        const Double3 eye = near.transform().position() - WorldView::FromPlanet_Pos({});
        const RenderTexture& picture = Graphics::Picture();
        const auto pixels = picture.ReadNumbers();
        int count = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x) {
                // Magenta here means red above 0.2 and green below half of the lesser of red and
                // blue. Pure (1, 0, 1) passes, while a grey of 0.5 doesn't, as 0.5 isn't below
                // 0.25.
                const glm::vec4& pixel = pixels[std::size_t(y * picture.width() + x)];
                const Double3 way = near.ScreenToRay(Vector2(x + 0.5f, y + 0.5f)).direction;
                // The ray has length 1, so the length of the cross product is its smallest
                // distance from the centre. It meets the ground if it points inwards and that
                // distance is below the horizon's radius.
                const bool isGround = Double3::Dot(way, eye) < 0 && Double3::Cross(way, eye).magnitude() < horizon;
                (isGround ? count : skies) += pixel.x > 0.2f && pixel.y < 0.5f * std::min(pixel.x, pixel.z);
            }
        if (count) printf("%d holes\n", count);
        return count;
    };
    const struct {
        Planet& planet;
        Double3 over;
    } flights[] = {{moon, {1, 1, 1}}, {moon, {0, -1, 0}}, {earth, PlaceAt(0.5, 0.2)}};
    for (const auto& [planet, over] : flights) {
        // At right angles to the start, so that adding it to up moves the camera sideways round
        // the planet.
        const Double3 side = Double3::Cross(over, {0.3, 0.5, 1}).normalized();
        for (int i = 0; i < 60 && !(i > 5 && environment->Find(planet)->holder->terrain->IsDrawn()); ++i)
            FlyTo(planet, over, 1e5);
        Double3 up = over.normalized();
        for (const double height : {1e5, 51e3, 49e3, 6e3, 500.0, 20.0, 2.0, 200.0, 3e3, 49e3, 51e3, 2e5}) {
            SCOPED_TRACE(planet.name + " " + over.ToString() + " from " + std::to_string(height));
            // Each step goes sideways by a fifth of the height, 20 km at 100 km but 0.4 m at 2 m,
            // so new ground comes into view at each height.
            up = (up + side * (0.2 * height / planet.radius)).normalized();
            // Only three frames, so that the pictures are taken while quads may still be splitting
            // or joining.
            for (int frame = 0; frame < 3; ++frame) FlyTo(planet, up, height);
            const Double3 here = WorldView::main->viewLocation.pos.normalized();
            const Double3 ahead = Double3::Cross(here, Double3(0.4, 1, 0.2)).normalized();
            for (const double down : {80.0, 20.0}) {
                Look(ahead, down);
                EXPECT_EQ(holes(planet), 0) << down << " degrees down";
            }
        }
    }
    // If magenta never showed at all, a count of no holes would prove nothing.
    EXPECT_GT(skies, 1000) << "the loud colour shows where there is no ground";
}

TEST_F(SeenGround, IsTheSameOnCardsAndMadeOfNumbers) {
    hour = 1004000;  // a morning
    // It shows black for what is no number.
    cameras->worldCamera->cam->object().Get<BloomColorGrading>()->SetEnabled(false);
    const Double3 coast = PlaceAt(0.5, 0.2), sea = PlaceAt(29.18, 86);
    const struct {
        Double3 over;
        double height, down;
    } views[] = {{coast, 2, 10}, {coast, 300, 40}, {coast, 6e4, 30}, {coast, 1e5, 10}, {sea, 500, 80}};
    for (const auto& [over, height, down] : views) {
        SCOPED_TRACE(over.ToString() + " from " + std::to_string(height));
        ArriveAt(earth, over, height);
        Look(Double3::Cross(over, Double3::up).normalized(), down);
        const auto here = Picture();
        // The same view again without moving, so that a difference can only come from this switch.
        Programs::forCard = true;
        const auto onCard = Picture();
        // The old values are kept in order to be put back below. The third picture is still made
        // with forCard on.
        const bool hasCard = std::exchange(Quality::hasCard, true);  // with several samples a pixel
        const int anisotropy = std::exchange(Quality::anisotropy, 1);
        const auto smooth = Picture();
        // All three switches are restored before the checks, because a failing ASSERT leaves the
        // test at once and would pass them on to the next one.
        Quality::hasCard = hasCard;
        Quality::anisotropy = anisotropy;
        Programs::forCard = false;
        for (std::size_t i = 0; i < here.size(); ++i) {
            // A value that is no number fails here as well, since comparisons with it are false.
            ASSERT_LT(glm::length(here[i] - onCard[i]), 0.01f) << "pixel " << i;
            // Smoothing changes edges, so this picture isn't compared, only checked for numbers.
            // One bad channel is enough to spoil the sum.
            ASSERT_TRUE(std::isfinite(smooth[i].x + smooth[i].y + smooth[i].z)) << "pixel " << i;
        }
    }
}

TEST_F(SeenGround, MeetsTheSkyWhereItLiesLow) {
    Planet& mars = planetarium.GetPlanet("Mars");
    const Double3 hellas = PlaceAt(-42, 70);
    // The sine of the sun's height over the place, as both directions have length 1; 0.6 is about
    // 37 degrees. The planets must be moved to the hour first, because the direction to the sun
    // follows from their position. The loop below leaves hour at the first fitting time, which
    // FlyTo then uses.
    const auto sunHeight = [&] {
        planetarium.UpdatePlanetLocations(hour);
        const Double3 toSun = -mars.solarSystemPosition.normalized();
        return Double3::Dot(mars.SpaceToSurface_Pos(toSun, hour), hellas);
    };
    while (sunHeight() < 0.6) hour += 500;
    ArriveAt(mars, hellas, 300);
    for (const glm::vec4& pixel : Picture()) ASSERT_GT(pixel.x, 0.02f) << "a black band";
}

// Where water ends and its painted picture goes on, from a kilometre up: no line, and no single pixel.
TEST_F(SeenGround, SeaShowsNoBorder) {
    Camera& near = *cameras->worldCamera->cam;
    // Both cameras need the same angle, or their pictures wouldn't fit together.
    near.fieldOfView = cameras->scaledWorldCamera->fieldOfView = 25;
    const Double3 over = PlaceAt(29.18, 86);
    hour = DemoView::TimeOfHour(earth, over, 9);
    for (int i = 0; i < 60 && !(i > 5 && environment->Find(earth)->holder->terrain->IsDrawn()); ++i)
        FlyTo(earth, over, 1e5);
    for (int frame = 0; frame < 100; ++frame) FlyTo(earth, over, 1000);
    const Double3 here = WorldView::main->viewLocation.pos.normalized();
    // The sun is the origin of the solar system's coordinates, so the negated position points from
    // the planet to it.
    const Double3 sun = earth.SpaceToSurface_Pos(-earth.solarSystemPosition, hour);
    for (const double heading : {50.0, 180.0}) {  // from the sun's road, which sparkles
        // Taking away the part along here leaves the level direction to the sun, which is then
        // turned about the vertical; 180 looks away from the sun.
        const Double3 ahead = AngleAxis(heading, here) * (sun - here * Double3::Dot(sun, here)).normalized();
        Look(ahead, 20);
        cameras->scaledWorldCamera->Render();
        near.Render();
        const RenderTexture& picture = Graphics::Picture();
        const auto pixels = picture.ReadNumbers();
        const auto at = [&](int x, int y) { return pixels[std::size_t(y * picture.width() + x)]; };
        float brightest = 0, sharpest = 0;
        for (int y = 1; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x) {
                const Double3 way = near.ScreenToRay(Vector2(x + 0.5f, y + 0.5f)).direction;
                // The camera is 1000 metres up, so a ray 20 degrees down meets the sea after 1000
                // / 0.342, about 2900 metres. Rays into the sky give a negative distance and are
                // skipped by the next line.
                const double distance = -1000 / Double3::Dot(way, here);  // nearly: the sea is round
                if (distance < 2000 || distance > 4500) continue;
                // A border across the picture shows as a jump between neighbouring rows. This is
                // why y starts at 1.
                const glm::vec4 step = glm::abs(at(x, y) - at(x, y - 1));
                brightest = std::max(brightest, at(x, y).z);
                sharpest = std::max({sharpest, step.x, step.y, step.z});
            }
        EXPECT_GT(brightest, 0.05) << "there is light";
        // The limit grows with the light: if the brightest blue is 0.3, no channel may jump by
        // 0.03 or more.
        EXPECT_LT(sharpest, 0.1 * brightest) << heading;
    }
}

// From right below them at noon, against the same view under a clear sky.
TEST_F(SeenGround, LiesInTheShadowsOfClouds) {
    // A copy, since the loop below changes the planet's own list, and the second place needs the
    // usual clouds again.
    const auto usual = earth.clouds.clueCoverByDistance;
    for (const Double3& over : {PlaceAt(45, -5), PlaceAt(29.18, 86)}) {  // land, sea
        hour = DemoView::TimeOfHour(earth, over, 12);
        ArriveAt(earth, over, 2900);
        Look(Double3::Cross(over, Double3::up).normalized(), 40);
        earth.clouds.clueCoverByDistance = usual;
        const auto cloudy = Picture();
        for (CloudCoverByHeight& cover : earth.clouds.clueCoverByDistance) cover.cloudCoverOffset = 5;
        const auto clear = Picture();
        std::size_t shaded = 0, sunny = 0;
        for (std::size_t i = 0; i < clear.size(); ++i) {
            // The share of green light that the clouds leave: 0.6 counts as shaded, 0.97 as sunny,
            // and 0.85 as neither. Both kinds must fill over a twentieth of the picture, so an
            // even dimming of the whole view would fail.
            const float left = cloudy[i].y / clear[i].y;
            shaded += left < 0.75f;
            sunny += left > 0.95f;
        }
        EXPECT_GT(shaded, clear.size() / 20) << over.ToString();
        EXPECT_GT(sunny, clear.size() / 20) << over.ToString();
    }
}

TEST_F(SeenGround, ComesToRestWithin5SecondsAfterTheCamera) {
    // One frame at each height, so the ground is far from finished when the camera stops.
    for (const double height : {1e5, 3e4, 1e4, 3e3}) FlyTo(moon, {1, 0.2, 0.5}, height);
    Pieces before;
    int changed = 0;
    for (int frame = 1; frame <= 6 * 60; ++frame) {
        FlyTo(moon, {1, 0.2, 0.5}, 1000);
        Pieces now = Drawn(moon);
        // Keeps the number of the last frame in which the drawn pieces differed from the frame
        // before. With 60 frames a second, the last change must come before frame 300 of the 360.
        if (now != before) changed = frame;
        before = std::move(now);
    }
    EXPECT_GT(before.size(), 50);
    EXPECT_LT(changed, 5 * 60);
}

TEST_F(SeenGround, IsAsBeforeAfterAFlightRoundThePlanetAndGoneWithoutATraceWhenLeft) {
    // Goes to the same place in the same way each time, so that two results can be compared. Its
    // 60 later frames leave the camera where it is.
    const auto stop = [&] {
        TerrainRenderer::waitsWithoutWindow = true;
        for (int frame = 0; frame < 3; ++frame) FlyTo(earth, PlaceAt(0, 0), 2000);
        TerrainRenderer::waitsWithoutWindow = false;
        for (int frame = 0; frame < 60; ++frame) Update();  // paints what isn't seen, too
        return std::pair(Drawn(earth), TexturesOnCard());
    };
    const auto before = stop();
    // Twelve frames, 30 degrees of longitude apart, swinging between 30 degrees north and south.
    for (int way = 0; way < 360; way += 30) FlyTo(earth, PlaceAt(30 * std::sin(way * degrees), way), 2e4);
    const auto after = stop();
    EXPECT_GT(before.first.size(), 50);
    // The pieces must be exactly the same, whereas the number of textures may differ by 5 percent.
    EXPECT_EQ(after.first, before.first);
    EXPECT_NEAR(after.second, before.second, 0.05 * before.second);

    // Each time while quads split: at once, and at a high warp, which sees planets from a few places on the way.
    Planet& mars = planetarium.GetPlanet("Mars");
    // Empty in the first round, which therefore compares the count with itself. Later rounds must
    // find as many textures as the round before left, so even a single one kept per visit shows.
    std::optional<int> left;
    for (const double faster : {1e9, 1e9, 30.0}) {
        for (const double height : {3e4, 3e3, 300.0}) FlyTo(moon, {1, 0.2, 0.5}, height);
        // A factor of 1e9 gives one frame at 3 km before the jump to Mars; 30 gives four, at 3e3,
        // 9e4, 2.7e6 and 8.1e7.
        for (double height = 3e3; height < 1e9; height *= faster) FlyTo(moon, {1, 0.2, 0.5}, height);
        for (int frame = 0; frame < 3; ++frame) Place(DemoView::evening, 1e5, mars, {1, 0, 0}), Update();
        for (Planet* planet : {&earth, &moon}) {
            const PlanetHolder& holder = *environment->Find(*planet)->holder;
            EXPECT_FALSE(holder.terrain);
            EXPECT_TRUE(holder.loaded->children().empty());
        }
        EXPECT_EQ(TexturesOnCard(), left.value_or(TexturesOnCard())) << faster;
        left = TexturesOnCard();
    }
}

TEST_F(SeenGround, IsDrawnWithoutWhatIsBrokenAndTheLogNamesTheFile) {
    // The broken content is a tree of real directories with links to the whole files, so nothing
    // large is copied.
    const std::filesystem::path whole = Files::Content(), broken = Files::Storage() / "content";
    std::filesystem::create_directories(broken);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(whole)) {
        const auto there = broken / entry.path().lexically_relative(whole);
        if (entry.is_directory()) std::filesystem::create_directories(there);
        else std::filesystem::create_symlink(entry.path(), there);
    }
    const std::string files[] = {"terrain/planets/Deimos/colours.texture", "terrain/planets/Deimos/height.0.sampler",
                                 "terrain/grounds/BrownDust.texture"};
    // Removes only the links. This has to come before the writing below, which would otherwise
    // follow them and overwrite the real files. The third file stays missing, so both unreadable
    // and absent files are tried.
    for (const std::string& file : files) std::filesystem::remove(broken / file);
    std::ofstream(broken / files[0]) << "no texture";
    std::ofstream(broken / files[1]) << "no map of heights";
    Files::UseContent(broken);
    std::string problems;
    // The listener writes to a local string, so it must be stopped before the test ends.
    const int listener = Log::Listen([&](const LogLine& line) { problems += line.text + "\n"; });
    scene.Add("Loader").Add<PlanetLoader>();
    environment->planetLoadDistanceMultiplier = 0.005;  // only this one
    Planet& deimos = planetarium.GetPlanet("Deimos");
    // Comes after the switch of content, so that the planets are set up from the broken tree.
    PlanetTerrain::SetUp(planetarium);
    PlanetTerrain::Unload(deimos);  // other tests may have read its maps
    for (int frame = 0; frame < 50; ++frame) Place(DemoView::evening, 500, deimos, {1, 0.2, 0.5}), Update();
    EXPECT_GT(Drawn(deimos).size(), 6);
    Log::StopListening(listener);
    // Each of the three files must be named, not just the first that fails.
    for (const std::string& file : files) EXPECT_THAT(problems, testing::HasSubstr(file));
    // The content folder is set for the whole program, so later tests need the real one back.
    Files::UseContent(whole);
}
