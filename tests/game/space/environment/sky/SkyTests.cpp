// The light of suns and skies, from the card's own tables.
#include "game/space/environment/sky/AtmosphereSettings.h"

#include "engine/graphics/Lighting.h"
#include "engine/graphics/drawing/CubeFace.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/graphics/textures/CopyPixels.h"
#include "engine/graphics/textures/ResizableTextureArray.h"
#include "game/space/environment/light/AmbientLighting.h"
#include "game/space/environment/light/GroundLUT.h"
#include "game/space/environment/light/MaterialLighting.h"
#include "game/space/environment/light/SunShare.h"
#include "tests/game/space/environment/SpaceTest.h"

namespace {
class SkyTest : public SpaceTest {
protected:
    // The mean colour of the picture, as it would be on film.
    Vector3 Look() {
        Camera& near = *cameras->worldCamera->cam;
        // The environment must follow the camera before either camera draws; the scaled world
        // comes first and the near one after it.
        environment->UpdateEnvironment(near.transform());
        cameras->scaledWorldCamera->Render();
        near.Render();
        Vector3 sum(0);
        const auto pixels = Graphics::Picture().ReadNumbers();
        // Squeezes each channel into 0 to 1 before the mean: 1 becomes 0.5 and 99 becomes 0.99, so
        // a few pixels of sun can't outweigh the whole sky.
        for (const glm::vec4& pixel : pixels) sum += Vector3(pixel) / (Vector3(pixel) + 1.0f);
        return sum / float(pixels.size());
    }
};

float Difference(const Vector3& a, const Vector3& b) { return glm::length(a - b); }

// Each has a different largest axis or sign, so together they reach all six faces of a cube, and
// off the middle, where a turned or mirrored face would show.
const Vector3 someWays[] = {{1, 0.2f, 0.1f},  {-1, 0.3f, 0.5f}, {0.2f, 1, -0.4f},
                            {0.6f, -1, 0.1f}, {0.3f, 0.4f, 1},  {0.5f, -0.2f, -1}};

// What a shader finds in a cube
Vector3 LookUp(const std::shared_ptr<const Texture>& cube, const Vector3& way) {
    static Material look(Shader::Make("TestCube",
                                      "#property cube _Cube\n#property vector _Way\n#depth off\n#vertex\n"
                                      "#include \"FullScreenVertex.glsl\"\n#fragment\nout vec4 pixel;\n"
                                      "void main() { pixel = textureLod(_Cube, _Way.xyz, 0); }\n"));
    look.Set("_Cube", cube);
    look.Set("_Way", way);
    const RenderTexture result(1, 1, PixelFormat::Rgba32F, {.depth = false});
    DirectDrawing({{result}}).Cover(look);
    // The material is static and outlives this call, so the caller's cube is taken out of it
    // again.
    look.Remove("_Cube");
    return result.ReadNumbers()[0];
}
}

// Two runs of neighbouring pictures, in which none may differ much from the one before. The first
// picture of each run has no neighbour and isn't compared.
TEST_F(SkyTest, NothingJumpsWhileTheSunSetsOrARocketClimbs) {
    const double evening = 1011300, morning = 1004000;
    RunFrames(3);
    Vector3 before(0);
    for (int second = 0; second <= 120; second += 3) {
        Place(evening + second, 20);
        // The pictures are 3 seconds of world time apart, and whatever goes by the unscaled frame
        // step is to see the same 3.
        Clock::unscaledFrameStep = 3;
        const Vector3 now = Look();
        if (second > 0) { EXPECT_LT(Difference(now, before), 0.03) << second << " s after sunset"; }
        before = now;
    }
    for (int picture = 0; picture <= 60; ++picture) {
        // Equal ratios rather than equal steps: each picture is about 15.6 % higher than the last.
        // The change at 5000 in Place falls between picture 38 at about 4940 and picture 39 at
        // about 5710.
        const double height = 20 * std::pow(120000.0 / 20, picture / 60.0);
        Place(morning, height);
        const Vector3 now = Look();
        if (picture > 0) { EXPECT_LT(Difference(now, before), 0.06) << height << " m"; }
        before = now;
    }
}

TEST_F(SkyTest, AtDuskTheDeepAirAboveTheHorizonHidesTheStars) {
    cameras->worldCamera->cam->fieldOfView = 10;
    // Gives the brightest minus the middle green value: an even glow cancels out and single points
    // of light remain. Look is called for its drawing; its mean isn't used, as the raw pixels are
    // read.
    const auto starlight = [&](double when) {
        Place(when, 20);
        const Double3 up = WorldView::main->viewLocation.pos.normalized();
        const Double3 sun = earth.SpaceToSurface_Pos(-earth.solarSystemPosition.normalized(), when);
        // The sun's direction without its upright part, turned round: level and away from the sun.
        // Adding 0.14 of up then aims about 8 degrees above the horizon.
        const Double3 away = (up * Double3::Dot(sun, up) - sun).normalized();
        cameras->worldCamera->cam->transform().SetRotation(LookRotation(away + up * 0.14, up));
        RunFrames(2);
        Look();
        std::vector<float> lights;
        for (const glm::vec4& pixel : Graphics::Picture().ReadNumbers()) lights.push_back(pixel.y);
        std::ranges::sort(lights);
        return lights.back() - lights[lights.size() / 2];
    };
    EXPECT_LT(starlight(1011550), 0.05);
    EXPECT_GT(starlight(1012500), 0.5) << "at night they shine";
}

TEST_F(SkyTest, AMoonBeforeTheSunTakesTheLightFromAll) {
    const auto shareAt = [&](double when) {
        planetarium.UpdatePlanetLocations(when);
        // The sun is the origin here, so the noon point is the planet's position moved one radius
        // towards it.
        const Double3 noon = earth.solarSystemPosition - earth.solarSystemPosition.normalized() * earth.radius;
        return SunShare::At(planetarium, noon, &earth);
    };
    double eclipse = 1000000;  // the Moon keeps to the plane of the Earth's way: there is one every month
    while (shareAt(eclipse) > 0.2 && eclipse < 2000000) eclipse += 20;
    // The search may also end at its time limit, so this makes sure that an eclipse was found.
    ASSERT_LT(shareAt(eclipse), 0.2) << "no eclipse";

    const auto lookAtNoon = [&](double when) {
        planetarium.UpdatePlanetLocations(when);
        time.worldTime = when;
        const Double3 up = earth.SpaceToSurface_Pos(-earth.solarSystemPosition.normalized(), when);
        WorldView::main->SetViewLocation({when, &earth, true, up * (earth.radius + 20), {}});
        cameras->worldCamera->cam->transform().SetPose(WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos),
                                                       LookRotation(Double3::Cross(up, Double3::up) - up * 0.2, up));
        RunFrames(2);
        return Look();
    };
    const Vector3 before = lookAtNoon(eclipse - 6000), dark = lookAtNoon(eclipse);
    for (int channel = 0; channel < 3; ++channel) EXPECT_LT(dark[channel], 0.6f * before[channel]);
    // The light itself is held to a quarter, the picture to 0.6, for Look squeezes bright values
    // together: 1 and 0.25 become 0.5 and 0.2, while 4 and 1 become 0.8 and 0.5.
    EXPECT_LT(environment->mainLight->strength, 0.25 * SkyView::SunIntensity);
}

TEST_F(SkyTest, GroundThatIsLoadedOnTheWayShowsInTheScaleOfItsPlanet) {
    const Transform& eye = cameras->worldCamera->cam->transform();
    environment->UpdateEnvironment(eye);  // from Earth
    // Mars is asked for its terrain while the eye is still at Earth, so the new ground must join
    // the scaled world.
    EXPECT_EQ(environment->Find(planetarium.GetPlanet("Mars"))->holder->spawnTerrain()->layer, Layer::Scaled);
}

TEST_F(SkyTest, NoNightAndNoJourneyLeavesTheSkyBlackWhiteOrUnloaded) {
    Planet& mars = planetarium.GetPlanet("Mars");
    for (int stop = 0; stop < 20; ++stop) {
        const double when = 1e6 + stop * 7919.0;
        // Stops 3, 7, 11, 15 and 19 are on Mars, so journeys lead both ways between the planets.
        Planet& planet = stop % 4 == 3 ? mars : earth;
        time.worldTime = when;
        planetarium.UpdatePlanetLocations(when);
        const Double3 up = Double3(0.3, 0.1, -1).normalized();
        const Location view{when, &planet, true, up * (planet.radius + 20), {}};
        int waited = 0;
        // The view stays at the last stop while frames run, and moves on once the ground ahead is
        // there or 100 frames have passed.
        for (; !environment->HasGroundFor(view) && waited < 100; ++waited) RunFrames(1);
        EXPECT_LT(waited, 100) << planet.name;
        WorldView::main->SetViewLocation(view);
        cameras->worldCamera->cam->transform().SetPose(WorldView::FromPlanet_Pos(view.pos),
                                                       LookRotation(Double3::Cross(up, Double3::up) + up * 0.6, up));
        const Vector3 look = Look();  // through the sky alone
        for (int channel = 0; channel < 3; ++channel) {
            // These limits are on Look's scale, where an even picture of light 5.7 gives about
            // 0.85.
            EXPECT_GT(look[channel], 0.002f) << planet.name << " at " << when;
            EXPECT_LT(look[channel], 0.85f) << planet.name << " at " << when;
        }
    }
}

TEST_F(SkyTest, GroundAndRocketStandInTheSameSun) {
    const auto table = AtmosphereSettings::Of(earth)->LightingTables(false).planetLightingTex_Terrain->ReadNumbers();
    const Double3 sun = -earth.solarSystemPosition.normalized(), across = Double3::Cross(sun, Double3::up).normalized();
    // Steps of a quarter degree around the horizon, where sunlight changes fastest, and of 5
    // degrees above it.
    for (double height = -5; height <= 90; height += height < 5 ? 0.25 : 5) {
        const double sine = std::sin(height * degrees);
        // Sun and across are perpendicular and of unit length, so these weights give a unit up
        // over which the sun stands at this height.
        const Double3 up = sun * sine + across * std::sqrt(1 - sine * sine);
        const auto [share, colour, way] =
            WorldEnvironment::GetSunLight(earth, earth.solarSystemPosition + up * (earth.radius + 10));
        // The place in a row of 128 entries, spread by the signed root of the sine, which gives
        // the horizon more room. At 30 degrees the root of 0.5 is 0.707, so 0.854 * 127 = 108.4, a
        // mix of entries 108 and 109.
        const double place = (std::copysign(std::sqrt(std::abs(sine)), sine) * 0.5 + 0.5) * 127;
        // At 90 degrees the place is 127; stopping at 126 keeps left + 1 inside the row.
        const int left = std::min(int(place), 126);
        const Vector3 ground = glm::mix(Vector3(table[left]), Vector3(table[left + 1]), float(place - left));
        const Vector3 rocket = colour * float(share);
        // The fixed 0.03 matters near darkness, where 5 % of almost nothing would allow no
        // difference.
        for (int channel = 0; channel < 3; ++channel)
            EXPECT_NEAR(ground[channel], rocket[channel], 0.05 * rocket[channel] + 0.03) << height << "° " << channel;
    }
}

// The figures follow from areas: a cover of half the radius hides a quarter and leaves 0.75, and
// equal discs one radius apart share 39.1 % and leave 0.609. A tiny disc whose middle lies on a
// huge edge loses half.
TEST(SunShare, IsWhatADiscLeavesOfAnother) {
    const struct {
        const char* name;
        double disc, cover, between, left;
    } cases[] = {
        {"beside each other", 1, 1, 2.1, 1},   {"total", 1, 1.2, 0.1, 0},
        {"a ring is left", 1, 0.5, 0.2, 0.75}, {"half set behind a world", 0.005, 1.5, 1.5, 0.5},
        {"equal, half way", 1, 1, 1, 0.609},
    };
    for (const auto& [name, disc, cover, between, left] : cases)
        EXPECT_NEAR(SunShare::LeftOf(disc, cover, between), left, 0.002) << name;
}

TEST(AmbientLighting, GathersTheLightOfTheSky) {
    AmbientLighting::Faces even, above;
    for (std::size_t face = 0; face < 6; ++face)
        for (int i = 0; i < 64; ++i) {
            const int column = i % 8, row = i / 8;
            const float u = (column + 0.5f) / 4 - 1, v = (row + 0.5f) / 4 - 1;
            even[face].emplace_back(0.5f, 1, 2, 1);
            above[face].emplace_back(Vector3(CubeFace::Of(int(face)).DirectionOf(u, v).y > 0 ? 1 : 0), 1);
        }
    // Light that is equal from everywhere must give the same answer for each side, here 0.6 of the
    // colour sent in.
    const AmbientProbe uniform = AmbientLighting::ProjectToHarmonics(even);
    for (const Vector3& side : {Vector3(0, 1, 0), Vector3(0, -1, 0), Vector3(0.6f, 0, 0.8f)})
        EXPECT_LT(Difference(uniform.LightOn(side), Vector3(0.3f, 0.6f, 1.2f)), 0.001f);
    // White above and black below. A fit by harmonics can dip under zero on the dark side, which
    // the last check rules out.
    const AmbientProbe dome = AmbientLighting::ProjectToHarmonics(above);
    EXPECT_GT(dome.LightOn({0, 1, 0}).x, 3 * dome.LightOn({0, -1, 0}).x);
    EXPECT_GT(dome.LightOn({0, -1, 0}).x, 0) << "light is never negative";
}

TEST_F(PictureTest, ReflectionsShowWhatLiesInEachDirection) {
    // Paints each direction as its own colour, moved by 1 so that no channel is negative.
    const auto sky = std::make_shared<Material>(
        Shader::Make("TestSkyOfWays",
                     "#vertex\n#include \"SkyVertex.glsl\"\n#fragment\nin vec3 skyDirection;\n"
                     "out vec4 pixel;\nvoid main() { pixel = vec4(normalize(skyDirection) + 1, 1); }\n"));
    const auto before = Lighting::ambient;
    AmbientLighting::SetTemporaryReplacement(sky, [&] {
        for (const Vector3& way : someWays)
            EXPECT_LT(Difference(LookUp(Lighting::reflection, way), glm::normalize(way) + 1.0f), 0.05f);
        // Red grows with x in this sky, so a side facing +x must receive more of it.
        EXPECT_GT(Lighting::ambient.LightOn({1, 0, 0}).x, Lighting::ambient.LightOn({-1, 0, 0}).x);
    });
    EXPECT_EQ(Lighting::ambient.values, before.values);
}

TEST_F(PictureTest, TheGroundCubeGivesWhatLiesInEachDirection) {
    // Axes of the root quads: position, right, up
    const Vector3 quads[6][3] = {{{0, 1, 0}, {-1, 0, 0}, {0, 0, -1}}, {{0, -1, 0}, {-1, 0, 0}, {0, 0, 1}},
                                 {{0, 0, 1}, {-1, 0, 0}, {0, 1, 0}},  {{0, 0, -1}, {1, 0, 0}, {0, 1, 0}},
                                 {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},   {{-1, 0, 0}, {0, 0, -1}, {0, 1, 0}}};
    GroundLUT::Sides sides;
    for (int quad = 0; quad < 6; ++quad) {
        Image picture(GroundLUT::size, GroundLUT::size);
        for (int y = 0; y < GroundLUT::size; ++y)
            for (int x = 0; x < GroundLUT::size; ++x) {
                const float u = (x + 0.5f) / GroundLUT::size * 2 - 1, v = (y + 0.5f) / GroundLUT::size * 2 - 1;
                const Vector3 way = glm::normalize(quads[quad][0] + quads[quad][1] * u + quads[quad][2] * v);
                // The direction as bytes: -1, 0 and 1 become 0.5, 127.5 and 254.5 before the
                // fraction is cut, so each texel tells where it lies.
                picture.At(x, y) = glm::u8vec4(Vector3(127.5f) + way * 127.0f, 255);
            }
        sides[std::size_t(quad)].texture = std::make_shared<Texture>(picture, PixelFormat::Colour8);
    }
    const Planet planet{PlanetData{}};
    GroundLUT ground;
    ground.Refresh(planet, sides);

    for (const Vector3& way : someWays) {
        // The cube is asked with x and y turned round. Its answer is linear light, so it goes back
        // to colour values before it is compared with the bytes painted above.
        const Colour found = Colour::FromLinear(glm::vec4(LookUp(ground.cube(), {-way.x, -way.y, way.z}), 1));
        EXPECT_LT(Difference({found.r, found.g, found.b}, (glm::normalize(way) * 127.0f + 127.5f) / 255.0f), 0.02f);
    }
}

// Starts with 4 slots and takes 7, so the first pictures must be carried over when the array
// grows. Picture i is known by its red of 10 * i.
TEST_F(PictureTest, AnArrayThatGrowsKeepsItsPictures) {
    int told = 0;
    ResizableTextureArray list(4, PixelFormat::Rgba8, false, [&](const auto&) { ++told; });
    for (int i = 0; i < 6; ++i) {
        ASSERT_EQ(list.AllocateSlot(), i);
        const Texture picture(Image(4, 4, glm::u8vec4(10 * i, 0, 0, 255)), PixelFormat::Rgba8);
        CopySlice(picture, 0, *list.textureArray(), i);
    }
    EXPECT_EQ(list.AllocateSlot(), 6);
    EXPECT_EQ(list.textureArray()->layout().depth, 8);
    EXPECT_EQ(told, 2);
    for (int i = 0; i < 6; ++i) EXPECT_NEAR(list.textureArray()->ReadNumbers({i, 0})[5].x * 255, 10 * i, 0.5);
    EXPECT_THROW(list.Grow(30), std::out_of_range);
}

TEST_F(SceneTest, MaterialsHearOfTheirLampInEachFrame) {
    MaterialLighting& lighting = scene.Add("Lighting").Add<MaterialLighting>();
    lighting.mainLight = scene.Add("Lamp").Add<Light>();
    lighting.materials = {nullptr, std::make_shared<Material>("Standard")};
    lighting.mainLight->transform().LookAlong({0, -1, 0}, Double3::forward);
    RunFrames(1);
    // The lamp shines down, so the direction given to materials points up, towards the lamp. The
    // empty first entry must not stop the second from hearing of it.
    EXPECT_NEAR(lighting.materials[1]->Vector("_LightDir").y, 1, 1e-6);
}
