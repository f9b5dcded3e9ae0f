/*
 * Keeps a PlanetHolder for each body, from the star down through its moons, in one list that both
 * the frame and the picture walk. CreateEnvironment must come first, as it sets the camera, the
 * stars and the focus planet that the rest relies on. RunUpdate then places the bodies, finds the
 * one the camera is near and has orbits, marks and texts drawn. PrepareDrawing is called by the
 * camera right before the picture: it puts in the map's sky, orders the bodies by distance and
 * sizes the sun.
 */
#include "game/screens/map/MapEnvironment.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/map/MapPick.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapPlaces.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/space/environment/PlanetHolder.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/PlanetSky.h"
#include "game/space/environment/sky/SkyMeshes.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/Navigation.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/Platform.h"
#include "game/tools/settings/Settings.h"

COMPONENT(MapEnvironment)

namespace {
constexpr double hidesWithin = 1000;   // radii: from further away nobody sees what a planet hides
constexpr double smallestSun = 0.006;  // of its distance
constexpr double exposure = 0.6, starlight = 0.4;

// The sky's ball has a piece for each kind of cloud; this one is all of a piece.
std::shared_ptr<Mesh> PlainBall() {
    // Held weakly: all bodies share one ball as long as somebody uses it, and it is made again
    // after the last one has let go.
    static std::weak_ptr<Mesh> kept;
    if (auto ball = kept.lock()) return ball;
    // A copy, so that the sky's own mesh keeps its pieces while they are joined into the first one
    // here.
    MeshData data = SkyMeshes::Ball(0)->data();
    for (std::size_t i = 1; i < data.subMeshes.size(); ++i)
        data.subMeshes[0].insert(data.subMeshes[0].end(), data.subMeshes[i].begin(), data.subMeshes[i].end());
    data.subMeshes.resize(1);
    const auto ball = std::make_shared<Mesh>(std::move(data));
    kept = ball;
    return ball;
}
}

// Creation

void MapEnvironment::CreateEnvironment(Camera& mapCamera) {
    camera = mapCamera;
    camera->beforeDrawing.Add(this, &MapEnvironment::PrepareDrawing);
    // Undoes the swap in PrepareDrawing. Between pictures worldSky holds the map's stars, during
    // one the sky of the world; if either swap ran without the other, the two would stay
    // exchanged.
    camera->afterDrawing.Add(this, [this] { std::swap(Lighting::sky, worldSky); });
    stars = std::make_shared<Material>("Space");
    stars->Set("rangeSize", 0.0);  // no air dims them
    stars->Set("_StarsRotation", glm::mat4(1));
    stars->Set("_Exposure", starlight);
    worldSky = stars;
    object().AddChild("Orbits").Add<OrbitDrawer>().Initialize();
    CreatePlanetEnvironment(*Planetarium::main->rootPlanet);
    focusPlanet = Planetarium::main->rootPlanet;
}

void MapEnvironment::CreatePlanetEnvironment(Planet& planet) {
    PlanetHolder& holder = PlanetHolder::AddTo(object(), planet, Layer::Map);
    SceneObject& sky = holder.sky->object();
    holder.spawnTerrain = [&]() -> TerrainRenderer* {
        // Such a body has no terrain at all, so whoever uses the holder's terrain must expect
        // null, as DrawSky does.
        if (!planet.hasTerrain) return nullptr;
        TerrainRenderer& terrain = TerrainRenderer::AddTo(holder.object(), *holder.loaded, Layer::Map, planet, true);
        terrain.SetViewPosition({0, 0, -10 * planet.radius});
        return &terrain;
    };
    const auto body = std::make_shared<Material>("MapBody");
    // Radii here are in the planet's own units; PlacePlanet scales the whole sky object down to
    // the map.
    SkyMeshes::AddDrawing(sky, "Body", PlainBall(), {body}, planet.radius);
    std::shared_ptr<Material> influence;
    // An infinite sphere of influence can't be drawn, so its body gets no ball and a null material
    // in the list.
    if (std::isfinite(planet.SOI)) {
        influence = std::make_shared<Material>("MapInfluence");
        influence->Set("_Color", planet.mapData.textColor);
        SkyMeshes::AddDrawing(sky, "Influence", PlainBall(), {influence}, planet.SOI);
    }
    if (planet.isSun) CreateSun(planet, sky);
    environments.push_back({&planet, holder, influence});
    // The body itself is already in the list, so each parent comes before its moons.
    for (Planet* moon : planet.satellites) CreatePlanetEnvironment(*moon);
}

// A disc and its glow, on squares that face the eye
void MapEnvironment::CreateSun(Planet& star, SceneObject& sky) {
    sunSprites = sky.AddChild("Sun");
    sunSprites->layer = Layer::Map;
    // Makes a square whose side is 2 * size star radii: 2.4 for the surface, 12 for the flare.
    const auto add = [&](const char* name, double size, int queue) {
        const auto look = std::make_shared<Material>("Sun");
        look->Set("_Size", size);
        look->ownQueue = queue;
        SkyMeshes::AddDrawing(*sunSprites, name, SkyMeshes::Square(), {look}, 2 * size * star.radius);
        return look;
    };
    const Vector3 light(star.mapData.textColor.Linear());
    add("Surface", 1.2, 2990)->Set("_EmissionColor", light * 6.0f);
    const auto flare = add("Flare", 6, 3005);
    flare->SetKeyword("FLARE");
    flare->Set("_Color", light);
}

// The frame

void MapEnvironment::RunUpdate(const Double3& focus) {
    MapSpace::focus = focus;
    // Kept for the whole frame: PlacePlanet and UpdateFocusPlanet measure from it.
    eye = camera->transform().position();
    MapPlaces::Reset();
    MapTextDrawer::main->Reset();
    OrbitDrawer::main->BeginDrawing(eye);
    for (const Environment& environment : environments) PlacePlanet(environment);
    // Must come before whatever asks GetOrbitAlpha_Focus in this frame, which would otherwise
    // answer for the planet of the last one.
    UpdateFocusPlanet();
    DrawPlanets();
    DrawPlayerIcons();
    UpdateTargetReticle();
    DrawTrajectories();
    DrawRelativeNodes();
    if (Navigation::main) Navigation::main->DrawNavigation(*OrbitDrawer::main);
}

void MapEnvironment::PlacePlanet(const Environment& environment) const {
    const auto& [planet, holder, influence] = environment;
    const Double3 place = MapSpace::ToMapPosition_Pos(*planet, {});
    const Rotation turn = planet->GetLocalToGlobalQuaternion(TimewarpManager::WorldTime());
    for (SceneObject* part : {holder->root.get(), &holder->sky->object()}) {
        part->transform.SetPose(place, turn);
        part->transform.SetLocalScale(Double3::one * MapSpace::scale);
    }
    // From map units back to those of the planet, in which the holder and the terrain reckon
    // distances.
    const Double3 fromPlanet = (eye - place) * (1 / MapSpace::scale);
    holder->RunUpdateMap(fromPlanet.magnitude(), 1);
    const Matrix4 lens = camera->projection();
    // Position and direction are turned into the planet's own frame, as the terrain rotates with
    // it. The angle is half the view's diagonal: with 60 degrees of height at 16:9 the half sides
    // are 1.026 and 0.577, their hypotenuse 1.178, and the angle about 49.7 degrees.
    holder->RunTerrain(Inverse(turn) * fromPlanet, Inverse(turn) * camera->transform().forward(),
                       std::atan(std::hypot(1 / lens[0][0], 1 / lens[1][1])));
}

void MapEnvironment::UnloadAll() {
    // A distance beyond all limits makes each holder act as if nobody were near.
    for (const Environment& environment : environments)
        environment.holder->RunUpdateMap(std::numeric_limits<double>::max(), 1);
}

// The deepest body whose surroundings the camera is in; of two moons, the one that it is deeper in.
void MapEnvironment::UpdateFocusPlanet() {
    focusPlanet = Planetarium::main->rootPlanet;
    focusAlpha = 1;
    for (const auto& [planet, holder, influence] : environments) {
        if (!planet->hasOrbit) continue;
        const double distance = Double3::Distance(eye, MapSpace::ToMapPosition_Pos(*planet, {})) / MapSpace::scale;
        // 0 up to 1.2 SOI, 1 from 1.5 SOI on. With an SOI of 100, a distance of 135 gives (135 -
        // 120) / 30 = 0.5.
        const double alpha = Fade(1.2 * planet->SOI, 1.5 * planet->SOI, distance);
        // A deeper body wins as soon as the camera begins to enter its surroundings, whatever the
        // alpha of the one before. Among bodies of equal depth the lower alpha wins, and on a tie
        // the first one stays.
        const bool isDeeper = alpha < 1 && planet->orbitalDepth > focusPlanet->orbitalDepth;
        const bool isCloser = alpha < focusAlpha && planet->orbitalDepth == focusPlanet->orbitalDepth;
        if (!isDeeper && !isCloser) continue;
        focusPlanet = planet;
        focusAlpha = alpha;
    }
}

// What others ask

double MapEnvironment::Fade(double gone, double full, double value) {
    // Also works downwards: Fade(10, 5, 6) is -4 / -5 = 0.8. Equal limits would divide by zero and
    // give 0 instead.
    return gone == full ? 0 : std::clamp((value - gone) / (full - gone), 0.0, 1.0);
}

double MapEnvironment::InterfaceScale() {
    // Settings below 0.8 or above 1.2 have no further effect on the map.
    return 1800 / Platform::GetReferenceResolution() * std::clamp(Settings::generalSettings.uiScale, 0.8f, 1.2f);
}

double MapEnvironment::GetOrbitAlpha_Focus(const Orbit& orbit) const {
    // Climbs from the body that the orbit is around. With the camera at a moon, orbits around that
    // moon give 1, those around its planet or a sister moon give focusAlpha, and those around the
    // star give 0. With the star in focus every climb ends there, so all orbits give 1.
    for (const Planet* planet = orbit.planet; planet; planet = planet->parentBody) {
        if (planet == focusPlanet) return 1;
        if (planet == focusPlanet->parentBody) return focusAlpha;
    }
    return 0;
}

bool MapEnvironment::CheckNotBlockedByPlanet(const Double3& point, const Planet* except) {
    // Without a map nothing can be in the way.
    if (!main) return true;
    const Double3 from = main->camera->transform().position(), way = point - from;
    const double distance = way.magnitude();
    const Ray ray{from, way.normalized()};
    for (const Environment& environment : main->environments) {
        const Planet& planet = *environment.planet;
        const double radius = planet.radius * MapSpace::scale;
        const Double3 centre = MapSpace::ToMapPosition_Pos(planet, {});
        // A planet of radius 2 on the map is left out when the camera is more than 2000 from its
        // centre.
        if (&planet == except || Double3::Distance(centre, from) > hidesWithin * radius) continue;
        const auto hit = MapPick::HitSphere(ray, centre, radius);
        // Only a hit nearer than the point hides it; a planet behind the point doesn't.
        if (hit && *hit < distance) return false;
    }
    return true;
}

// The picture

void MapEnvironment::PrepareDrawing() {
    std::swap(Lighting::sky, worldSky);  // until the picture is drawn
    const Double3 from = camera->transform().position();
    std::vector<const Environment*> byDistance;
    for (const Environment& environment : environments) byDistance.push_back(&environment);
    // The furthest comes first and gets the lowest order, so nearer bodies are drawn over it. The
    // positions are those of the camera now, not the eye that RunUpdate kept.
    std::ranges::sort(byDistance, std::greater(), [&](const Environment* one) {
        return Double3::Distance(MapSpace::ToMapPosition_Pos(*one->planet, {}), from);
    });
    int order = -1000;
    // Each body gets a range of ordersEach numbers to itself, so the layers of two skies never
    // mix.
    for (const Environment* environment : byDistance) DrawSky(*environment, order += PlanetSky::ordersEach);
    ShowSun();
}

void MapEnvironment::DrawSky(const Environment& environment, int order) const {
    const Planet& planet = *environment.planet;
    // The sun has no sky to draw; its squares are handled by ShowSun.
    if (planet.isSun) return;
    const SkyView view{.planetRadius = planet.radius * MapSpace::scale,
                       .planetCentre = MapSpace::ToMapPosition_Pos(planet, {}),
                       .camera = camera->transform().position(),
                       .dirToSun = -planet.solarSystemPosition.normalized(),
                       .exposure = exposure,
                       .map = true};
    environment.holder->sky->Draw(view, order, environment.holder->clouds());
    if (TerrainRenderer* terrain = environment.holder->terrain.get())
        terrain->PrepareDrawing(view, environment.holder->root->transform.rotation());
}

// From afar it is a point of light that never vanishes.
void MapEnvironment::ShowSun() const {
    const Planet& star = *Planetarium::main->rootPlanet;
    const Double3 way = MapSpace::ToMapPosition_Pos(star, {}) - camera->transform().position();
    // With a star of radius 1 on the map, a distance of 1000 gives 0.006 * 1000 = 6 times its
    // size, and 100 gives 0.6, which is raised to 1. Beyond about 167 radii it thus grows with the
    // distance and looks equally large from everywhere.
    const double enlarged = std::max(smallestSun * way.magnitude() / (star.radius * MapSpace::scale), 1.0);
    sunSprites->transform.SetRotation(LookRotation(way.normalized(), camera->transform().up()));
    sunSprites->transform.SetLocalScale(Double3::one * enlarged);
}
