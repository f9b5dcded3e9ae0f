// What the environment does in each frame, and right before each picture.
#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"
#include "engine/math/SmoothStep.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/space/environment/PlanetHolder.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/environment/light/AmbientLighting.h"
#include "game/space/environment/light/GroundLUT.h"
#include "game/space/environment/light/SunShare.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/PlanetSky.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"

namespace {
// One scaled unit stands for 10 km, so a planet 2000 km away is placed 200 units from the camera.
constexpr double scaledSize = 0.0001, scaledFrom = 50000;  // metres above the sea where the ground below is scaled, too
constexpr double exposureRate = 1.5;                       // a second
constexpr double nightBelow = 15;                          // degrees of the sun under the horizon: then eyes see best
constexpr double dazzled = 0.3, dazzledInAir = 0.24;       // eyes close before sunlit ground, less where air dims it
constexpr double groundLevel = 30;  // metres: below it, the sun sets for all as the planet-light table has it
constexpr double flareLight = 0.85;
constexpr double leap = 1000;  // metres a frame, and more than time explains: the view is somewhere else

// How much another sunlit planet fills the sky, as Mars does over Phobos: 0 to 1.
double GlareOver(const Planet& ground, const Double3& eye) {
    const Planetarium& system = *Planetarium::main;
    const Double3 up = eye - ground.solarSystemPosition;
    // How far the horizon sinks below level as the eye rises: 0 at sea level, 60 degrees at one
    // radius above it. Below sea level the ratio would pass 1, and without the limit acos would
    // give no number.
    const double dip = std::acos(std::min(ground.radius / up.magnitude(), 1.0));
    double glare = 0;
    for (const Planet* planet : system.planets) {
        if (planet == system.rootPlanet || planet == &ground) continue;
        const Double3 way = planet->solarSystemPosition - eye;
        // Half the angle the planet covers in the sky, in radians.
        const double size = std::asin(std::min(planet->radius / way.magnitude(), 1.0));
        // A planet 100 degrees from straight up is 10 below level, but with a dip of 30 it still
        // stands 20 degrees over the horizon.
        const double height = 90 * degrees - AngleBetween(way, up) * degrees + dip;  // over the horizon
        // The first factor grows from about 2 to 14 degrees of angular radius. The second is 0
        // while the planet is wholly set and 1 once it has wholly risen.
        const double filled = SmoothStep(0.03, 0.25, size) * SmoothStep(-size, size, height);
        // What follows can only lower the value, so a planet that fills no more than the best so
        // far is skipped before its sun share is worked out.
        if (filled <= glare) continue;
        const Double3 fromSun = planet->solarSystemPosition - system.rootPlanet->solarSystemPosition;
        // The phase as the eye sees it: 1 when the planet lies straight away from the sun, 0.5
        // when it is half lit, 0 when it stands before the sun.
        const double sunlit = 0.5 + 0.5 * Double3::Dot(fromSun.normalized(), way.normalized());
        glare = std::max(glare, filled * sunlit * SunShare::At(system, planet->solarSystemPosition, planet));
    }
    return glare;
}
}

// What one pass works with, so that all planets are placed for the same eye and moment. It refers
// to the view's location instead of copying it, so it mustn't outlive the pass.
struct WorldEnvironment::Frame {
    const Location& view;
    double time;
    Rotation toLocal;    // from the axes of the solar system to those of the scene
    Double3 eye, ahead;  // in the solar system: the camera, and a metre before it
    double height;       // of the camera above the sea
    double exposure;

    // Takes the origin of the solar system as the sun's place, so it has no direction to give for
    // a body that stands there.
    Double3 DirToSun(const Planet& planet) const { return toLocal * -planet.solarSystemPosition.normalized(); }
    Rotation TurnOf(const Planet& planet) const { return toLocal * planet.GetLocalToGlobalQuaternion(time); }
};

WorldEnvironment::Frame WorldEnvironment::FrameOf(const Transform& camera) const {
    const Location& view = WorldView::main->viewLocation;
    const double time = TimewarpManager::WorldTime();
    const Double3 eye = WorldView::GetCameraSolarSystemPosition(camera.position());
    // The values follow the order of the fields in Frame. In a surface-relative view the scene
    // turns with the planet, so toLocal undoes its rotation and TurnOf gives none for that planet.
    return {view,
            time,
            view.surfaceRelative ? Inverse(view.planet->GetLocalToGlobalQuaternion(time)) : NoRotation(),
            eye,
            WorldView::GetCameraSolarSystemPosition(camera.position() + camera.forward()),
            Double3::Distance(eye, view.planet->solarSystemPosition) - view.planet->radius,
            GetExposureFactor()};
}

// The frame

void WorldEnvironment::UpdateEnvironment(const Transform& camera) {
    // The exposure is read here, before UpdateLighting adapts the eye, so this pass still lights
    // with the earlier value.
    const Frame frame = FrameOf(camera);
    UpdateLighting(frame);
    for (Environment& environment : environments) UpdatePlanet(environment, frame);
    PositionStaticObjects(frame.view);
}

void WorldEnvironment::UpdatePlanet(Environment& environment, const Frame& frame) {
    // These are references: writing to layer changes the environment itself, and the drawing pass
    // reads it later.
    auto& [planet, holder, enlarged, layer] = environment;
    holder->RunUpdateWorld(frame.eye, planetLoadDistanceMultiplier);
    const bool isScaled = planet != frame.view.planet || frame.height > scaledFrom;
    // Scaled places are reckoned from the eye, because the scaled camera stays at the origin. The
    // planet of the view, seen from low down, stands in the scene at full size instead.
    const Double3 place = isScaled ? frame.toLocal * ((planet->solarSystemPosition - frame.eye) * scaledSize)
                                   : WorldView::FromPlanet_Pos({});
    holder->root->transform.SetPose(place, frame.TurnOf(*planet));
    holder->root->transform.SetLocalScale(Double3::one * (isScaled ? scaledSize * enlarged : 1.0));
    if (std::exchange(layer, isScaled ? Layer::Scaled : Layer::Default) != layer && holder->terrain)
        holder->terrain->SetLayer(layer);
    if (holder->IsLoaded() && holder->terrain) UpdateTerrain(environment, frame);
}

void WorldEnvironment::UpdateTerrain(const Environment& environment, const Frame& frame) {
    const Planet& planet = *environment.planet;
    const auto toSurface = [&](const Double3& solar) {
        return planet.SpaceToSurface_Pos(solar - planet.solarSystemPosition, frame.time);
    };
    const Double3 eye = toSurface(frame.eye);
    const Matrix4 lens = worldCamera->projection();
    // The inverse entries are the tangents of half the picture's width and height. Their
    // hypotenuse reaches the corners, so the cone holds the whole picture: for a square one of 90
    // degrees, the half angle is about 54.7 and not 45.
    const double halfAngle = std::atan(std::hypot(1 / lens[0][0], 1 / lens[1][1]));
    // Both points are turned to the surface before they are subtracted, which leaves a pure
    // direction in the planet's own axes.
    environment.holder->RunTerrain(eye, (toSurface(frame.ahead) - eye).normalized(), halfAngle);
    if (&planet == frame.view.planet) groundLUT->Refresh(planet, environment.holder->terrain->RootPictures());
}

// The light

WorldEnvironment::Sunlight WorldEnvironment::GetSunLight(Planet& viewPlanet, const Double3& place) {
    const Planetarium& system = *Planetarium::main;
    Double3 fromCentre = place - viewPlanet.solarSystemPosition;
    const double lowest = viewPlanet.radius + groundLevel;
    // With a radius of 300000, a point 5 metres above the sea is reckoned at 300030 from the
    // centre, straight above itself.
    if (fromCentre.IsShorterThan(lowest)) fromCentre = fromCentre.normalized() * lowest;
    const Double3 from = viewPlanet.solarSystemPosition + fromCentre;
    const Double3 direction = (system.rootPlanet->solarSystemPosition - from).normalized();
    const auto air = AtmosphereSettings::Of(viewPlanet);
    // Without air the light stays white.
    return {SunShare::At(system, from), air ? air->GetLightColor(fromCentre, direction) : Vector3(1), direction};
}

void WorldEnvironment::UpdateLighting(const Frame& frame) {
    // What the camera sees decides how far the eye opens; what reaches the location of the view,
    // in the next line, sets the lamp.
    const Sunlight seen = GetSunLight(*frame.view.planet, frame.eye);
    const Sunlight received = GetSunLight(*frame.view.planet, frame.view.GetSolarSystemPosition());
    mainLight->transform().LookAlong(frame.toLocal * -received.direction, Double3::up);
    // Colour and strength are split: light of 0.8, 0.4, 0.2 becomes the colour 1, 0.5, 0.25, and
    // the strength carries the 0.8. The floor keeps the division from failing once no light is
    // left.
    const float strongest = std::max({received.colour.x, received.colour.y, received.colour.z, 1e-4f});
    mainLight->colour = Colour::FromLinear(glm::vec4(received.colour / strongest, 1));
    mainLight->strength = SkyView::SunIntensity * frame.exposure * received.share * strongest;

    // After a jump the eye has long adapted.
    const bool jumped = Double3::Distance(frame.eye, std::exchange(lastEye, frame.eye)) >
                        leap + 3e4 * TimewarpManager::main->DeltaTime();
    // Stays set until ShineOnSurroundings has used it, and is noted before the return below so
    // that it works with manual exposure, too. With 0.02 seconds of world time in a frame, more
    // than 1600 metres count as a jump.
    hasJumped |= jumped;
    if (exposureIsManual) return;
    // It keeps to the world's time: a sunrise in fast warp doesn't blind.
    const double passed = std::max(Clock::unscaledFrameStep, TimewarpManager::main->DeltaTime());
    // In 0.02 seconds the eye can adapt by 0.03, so going from 0 to 1 takes about two thirds of a
    // second.
    const double wanted = WantedExposure(frame, seen), step = exposureRate * passed;
    // The exchange stands first so that the flag is cleared even when the first frame is a jump as
    // well.
    if (std::exchange(isFirstFrame, false) || jumped) exposureValue = wanted;
    else exposureValue += std::clamp(wanted - exposureValue, -step, step);
}

// On the ground, dusk is no night: only a sun far below the horizon leaves it dark.
double WorldEnvironment::WantedExposure(const Frame& frame, const Sunlight& seen) const {
    const double inSpace = (1 - seen.share) * (1 - GlareOver(*frame.view.planet, frame.eye));
    const Double3 up = (frame.eye - frame.view.planet->solarSystemPosition).normalized();
    // Rounding can push the product of two unit vectors past 1, where asin has no result.
    const double sunHeight = std::clamp(Double3::Dot(up, seen.direction), -1.0, 1.0);
    const double radius = frame.view.planet->radius;
    // Full up to half a radius above the sea, gone at three radii.
    const double near = 1 - SmoothStep(0.5, 3, frame.height / radius);
    const double sunlitGround = near * seen.share * SmoothStep(0.2, 0.9, sunHeight);
    if (!frame.view.planet->hasAtmosphere) return inSpace - dazzled * sunlitGround;
    // From high up the sun is seen for longer, and its glow would blind eyes that are open for the night.
    const double dip = std::acos(radius / (radius + std::max(frame.height, 0.0)));
    // Half the dip is taken off: a sun 15 degrees under means full night on the ground, but counts
    // as only 5 where the horizon dips by 20.
    const double below = (-std::asin(sunHeight) - 0.5 * dip) / degrees;
    const double inAir = SmoothStep(0, nightBelow, below);
    const double thickness = frame.view.planet->atmosphereSettings.atmosphereScale * radius;
    // With air 50 km thick, only the sun's height counts up to 5 km, only space from 30 km, and a
    // blend of both between.
    return std::lerp(inAir, inSpace - dazzledInAir * sunlitGround, SmoothStep(0.1, 0.6, frame.height / thickness));
}

// The picture

void WorldEnvironment::PrepareDrawing() {
    // FrameOf needs the world view, and the search for its planet further down needs an
    // environment to find.
    if (environments.empty() || !WorldView::main) return;
    const Frame frame = FrameOf(worldCamera->transform());
    // The scaled camera only turns and never moves, since everything in its scene is placed
    // relative to the eye.
    scaledCamera->transform().SetPose({}, worldCamera->transform().rotation());
    scaledCamera->fieldOfView = worldCamera->fieldOfView;

    // What is further away is painted first.
    std::vector<Environment*> byDistance;
    for (Environment& environment : environments) byDistance.push_back(&environment);
    const auto distance = [&](const Environment* one) {
        return Double3::Distance(one->planet->solarSystemPosition, frame.eye);
    };
    std::sort(byDistance.begin(), byDistance.end(), [&](auto* a, auto* b) { return distance(a) > distance(b); });
    int order = -1000;
    // Each sky gets a range of orders to itself, and the furthest planet gets the lowest, so
    // nearer skies cover it.
    for (Environment* environment : byDistance) DrawSky(*environment, frame, order += PlanetSky::ordersEach);
    ShineOnSurroundings(*Find(*frame.view.planet), frame);
    ShowSun(frame);
}

void WorldEnvironment::DrawSky(Environment& environment, const Frame& frame, int order) {
    auto& [planet, holder, enlarged, layer] = environment;
    // The sky is drawn in the scaled scene even while the ground below stands at full size.
    const Double3 place = frame.toLocal * ((planet->solarSystemPosition - frame.eye) * scaledSize);
    Transform& sky = holder->sky->transform();
    sky.SetPose(place, frame.TurnOf(*planet));
    sky.SetLocalScale(Double3::one * scaledSize * enlarged);
    if (planet->isSun) return;

    // For the planet of the view it matters whether the sun is covered where the eye is; the
    // others are asked at their centres.
    const Double3 seenFrom = planet == frame.view.planet ? frame.eye : planet->solarSystemPosition;
    const SkyView view{.planetRadius = planet->radius * scaledSize * enlarged,
                       .planetCentre = place,
                       .dirToSun = frame.DirToSun(*planet),
                       .exposure = frame.exposure,
                       .sunShare = SunShare::At(*Planetarium::main, seenFrom, planet)};
    holder->sky->Draw(view, order, holder->clouds());
    // Ground at full size is left to ShineOnSurroundings, which has a view in metres.
    if (layer == Layer::Scaled) LightTerrain(environment, view);
}

// In the scale that the ground is drawn in.
void WorldEnvironment::LightTerrain(const Environment& environment, const SkyView& view) {
    if (TerrainRenderer* terrain = environment.holder->terrain.get())
        terrain->PrepareDrawing(view, environment.holder->root->transform.rotation());
}

// Rocket, launch site and stars: all that has no planet of its own to ask.
void WorldEnvironment::ShineOnSurroundings(const Environment& environment, const Frame& frame) {
    Planet& planet = *environment.planet;
    const SkyView view{.planetRadius = planet.radius,
                       .planetCentre = WorldView::FromPlanet_Pos({}),
                       .camera = worldCamera->transform().position(),
                       .dirToSun = frame.DirToSun(planet),
                       .exposure = frame.exposure,
                       .sunShare = SunShare::At(*Planetarium::main, frame.eye, &planet)};
    // DrawSky has already lit scaled ground. Passing this view for it would mix metres with scaled
    // units.
    if (environment.layer != Layer::Scaled) LightTerrain(environment, view);
    PropertyBlock& globals = Graphics::globals;
    AtmosphereSettings::SetPropertiesOf(planet, globals, view);
    globals.Set("_LightColorGradient", AtmosphereSettings::LightFor(planet, {}));
    view.SetLight(globals);

    // Turns the other way from toLocal, from the scene's axes back to those of the solar system,
    // where the stars stand still.
    Lighting::sky->Set("_StarsRotation", glm::mat4(glm::mat4_cast(Inverse(frame.toLocal))));
    // Stars are twice as bright for eyes wide open as in plain sunlight: 2 against 1.
    Lighting::sky->Set("_Exposure", 1 + exposureValue);

    // The ambient light is set up at an exposure of 1, since Update is handed the real one each
    // time.
    SkyView plain = view;
    plain.exposure = 1;
    // Stays 0 up to a third of that height and reaches 1 at the whole of it: with 30 km, 10 gives
    // 0, 20 gives 0.5 and 30 gives 1.
    const double far = std::clamp(frame.height / planet.timewarpHeight_Descend * 1.5 - 0.5, 0.0, 1.0);
    const GroundLighting& ground = planet.groundLighting;
    const Vector3 near = Vector3(ground.ground_GI.Linear()) * ground.groundBrightness,
                  space = Vector3(ground.space_GI.Linear()) * ground.spaceBrightness;
    ambientLighting->SetPlanetData(planet, plain, glm::mix(near, space, float(far)) * float(SkyView::SunIntensity));
    // Comes after the new planet data is set, so that the recalculation works with the place
    // jumped to.
    if (std::exchange(hasJumped, false)) ambientLighting->Recalculate();
    ambientLighting->Update(frame.exposure, TimewarpManager::main->timewarpSpeed > 1);
}

void WorldEnvironment::ShowSun(const Frame& frame) {
    const Sunlight seen = GetSunLight(*frame.view.planet, frame.eye);
    const Double3 way = frame.toLocal * seen.direction;
    // Taking the camera's up keeps the sprites upright in the picture when the camera rolls.
    sunSprites->transform.SetRotation(LookRotation(way, worldCamera->transform().up()));
    surfaceMaterial->Set("_EmissionColor", Vector3(seen.colour) * discLight);
    for (const auto& flare : {flareMaterial, flareMaterialWide}) {
        flare->Set("_Color", Vector3(seen.colour));
        // The flare fades as the sun gets covered: with half of it showing, the intensity is
        // 0.425. The disc's glow above takes only the colour.
        flare->Set("_LightIntensity", flareLight * seen.share);
    }
}
