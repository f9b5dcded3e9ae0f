/*
 * Works out how a planet's air colours light, partly on the processor and partly in tables that
 * compute shaders fill. The table of optical depths comes first, since the light tables and the
 * sky tables both read it. Light tables are made once for each kind of view, while the sky tables
 * follow the camera and the sun and are filled anew when either has moved enough.
 * Render_FullSky_LUT has to run for a view before SetAtmosphereProperties can hand its tables to a
 * material. The static methods also serve bodies without air, so callers need not tell the two
 * apart.
 */
#include "game/space/environment/sky/AtmosphereSettings.h"

#include <algorithm>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/shaders/ComputeShader.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/math/SmoothStep.h"
#include "game/space/environment/light/SunShare.h"
#include "game/space/planets/Planetarium.h"
#include "game/tools/settings/DevToggles.h"

using Target = ColorOverwrite::Target;

namespace {
constexpr float sunlightShare = 0.55f;  // of the colour rules that tint sunlight
constexpr int depthSamples = 15;        // the colours are tuned with them: tables and rocket count alike
constexpr double groundLevel = 30;      // metres; where the light of the ground is taken
constexpr float hidden = -1;
constexpr double sameSky = 1e-5;  // metres in a hundred kilometres: nobody sees the sky change

// What a table holds stays; it is made anew when its size has changed.
void Keep(std::shared_ptr<RenderTexture>& texture, const TextureLayout& layout) {
    if (texture && texture->layout() == layout) return;
    // A new texture, not a resized one: whoever still holds the old pointer keeps the old table.
    texture = std::make_shared<RenderTexture>(layout);
    texture->edge = Texture::Edge::Clamp;
}

// The part of a ray inside a sphere: the distance to where it enters, 0 if it starts inside, and
// the length from there. A miss has length 0.
struct Chord {
    float near = 0, length = 0;
};
// `way` must have length 1. With radius 2, a start 3 before the centre and a way straight at it,
// side is -3 and half2 is 4, so near is 1 and length is 4.
Chord ThroughSphere(float radius, const Vector3& from, const Vector3& way) {
    const float side = glm::dot(from, way), half2 = side * side + radius * radius - glm::dot(from, from);
    // No chord if the line passes the sphere by, or if the whole sphere lies behind the start.
    if (half2 <= 0 || -side + std::sqrt(half2) < 0) return {};
    const float near = std::max(-side - std::sqrt(half2), 0.0f);
    return {near, -side + std::sqrt(half2) - near};
}

// Which way the sky's tables begin to turn: towards the sun, along the horizon.
struct Horizon {
    Double3 east, north;
    Horizon(const Double3& sun, const Double3& up) {
        const Double3 level = sun - up * Double3::Dot(sun, up);
        // With the sun almost straight above or below (within about 0.6 degrees), what is left of
        // its direction along the ground is too short to normalize well, so another level
        // direction stands in.
        east = (level.IsLongerThan(0.01) ? level : Double3::Cross(up, Double3::up)).normalized();
        north = Double3::Cross(up, east).normalized();
    }
};

// Runs at once, so all other inputs of the shader must be set before.
void Dispatch(ComputeShader& shader, const std::shared_ptr<RenderTexture>& result, int width, int height) {
    shader.Set("Result", TexturePointer(result));
    shader.Set("textureSize_Width", width);
    shader.Set("textureSize_Height", height);
    shader.Run("CSMain", width, height);
}
}

// A camera's place over the planet, in radii, as shaders want to know it.
struct AtmosphereSettings::Place {
    float distance, height, horizon, highest;  // height: 0 at the sea, 1 from a quarter of the air upwards
    float sunset;
    Place(const AtmosphereRules& rules, const SkyView& view) {
        const Double3 from = view.camera - view.planetCentre;
        const double d = from.magnitude() / view.planetRadius, top = 1 + rules.atmosphereScale;
        distance = float(d);
        // With an atmosphereScale of 0.1, a camera at 1.0125 radii gets (0.0125 / 0.1) * 4 = 0.5.
        height = float(std::clamp((d - 1) / rules.atmosphereScale * 4, 0.0, 1.0));
        // The sine of the angle at which the sea's horizon is seen, negative since it lies below
        // level: at 1.25 radii it is -sqrt(1 - 0.64) = -0.6.
        horizon = float(std::clamp(d > 1 ? -std::sqrt(1 - 1 / (d * d)) : 0, -0.999, 0.999));
        // From outside, the air ends at the line that touches its top; from inside, it reaches up
        // to the zenith, 1.
        highest = d > top ? float(-std::sqrt(1 - (top / d) * (top / d))) : 1;
        // From far away both angles draw together; the gap keeps the range between them from
        // becoming empty.
        highest = std::max(highest, horizon + 0.001f);
        // 0 with the sun overhead, 1 with it level, 2 with it on the far side.
        sunset = float(1 - Double3::Dot(from.normalized(), view.dirToSun));
    }
};

AtmosphereSettings::AtmosphereSettings(Planet& planet) : planet(planet) {}

std::shared_ptr<AtmosphereSettings> AtmosphereSettings::Of(Planet& planet) {
    if (!planet.hasAtmosphere) return nullptr;
    // Kept by the planet, so that everyone who asks shares one set of tables. It holds a reference
    // back and must not outlive the planet.
    if (!planet.atmosphereSettingsTemp) planet.atmosphereSettingsTemp = std::make_shared<AtmosphereSettings>(planet);
    return planet.atmosphereSettingsTemp;
}

const AtmosphereRules& AtmosphereSettings::rules() const { return planet.atmosphereSettings; }

Vector3 AtmosphereSettings::ColourOf(Target target, float space, float sunset) const {
    return Vector3(ColorOverwrite::Evaluate(rules().transmittanceOverwrites, target, true, space, sunset));
}

// Sunlight

float AtmosphereSettings::GetOpticalDepth(const Vector3& place, const Vector3& direction) const {
    const float along = glm::dot(place, direction), thickness = rules().atmosphereScale;
    // The planet is in the way if the ray heads inwards and passes closer than 0.99 radii to the
    // centre. The missing hundredth lets low sun through: at sea level it is hidden only from
    // about 8 degrees below level.
    if (glm::length(place - direction * along) < 0.99f && along < 0) return hidden;
    const auto [near, length] = ThroughSphere(thickness + 1, place, direction);
    const float step = length / depthSamples;
    float sum = 0;
    // Fourteen points between the ends. The far end is on top of the air, where the density is 0
    // and would add nothing.
    for (int i = 1; i < depthSamples; ++i) {
        const float radius = glm::length(place + direction * (near + step * i));
        // 0 at the sea and 1 at the top of the air; places below the sea count as sea level.
        const float height = std::max(0.0f, (radius - 1) / thickness);
        // The first factor brings the density to exactly 0 at the top, which the exponential alone
        // would never reach.
        sum += (1 - height) * std::exp(-height * rules().densityFalloff);
    }
    return sum * step;
}

Vector3 AtmosphereSettings::GetLightColor(const Double3& fromCentre, const Double3& dirToSun) const {
    const float sunset = float(1 - Double3::Dot(fromCentre.normalized(), dirToSun));
    const Vector3 loss = ColourOf(Target::If_Transmittance_Sunlight, 0, sunset);
    const float depth = GetOpticalDepth((fromCentre / planet.radius).ToVector3(), dirToSun.ToVector3());
    // The exact comparison holds because GetOpticalDepth returns this very constant. Without it, a
    // depth of -1 would make the light brighter than white. A ray that misses the air has depth 0
    // and stays white; a depth of 2 with a loss of 0.5 leaves exp(-0.55), about 0.58.
    return depth == hidden ? Vector3(0) : glm::exp(-depth * sunlightShare * loss);
}

// Tables that stay

void AtmosphereSettings::Render_OpticalDepth_LUT() {
    // One shader object serves all planets, so each input is set again before each run.
    static ComputeShader shader("AirDepths");
    const int width = rules().opticalDepthSize.at(0), height = rules().opticalDepthSize.at(1);
    Keep(opticalDepthLut, {.format = PixelFormat::R32F, .width = width, .height = height});
    shader.Set("atmosphereRadius", rules().atmosphereScale + 1);
    shader.Set("densityFalloff", rules().densityFalloff);
    Dispatch(shader, opticalDepthLut, width, height);
}

namespace {
constexpr TextureLayout lightLayout{
    .format = PixelFormat::Rgba16F, .width = AtmosphereSettings::PlanetLightingTexWidth, .height = 3};

// Callers set the inputs that differ first. The table starts out empty, so Keep makes a new
// texture on each call and no two callers share one.
std::shared_ptr<RenderTexture> FillLight(ComputeShader& shader, bool map) {
    std::shared_ptr<RenderTexture> table;
    Keep(table, lightLayout);
    shader.Set("dirToSun", Double3::right);
    shader.Set("map", int(map));
    Dispatch(shader, table, lightLayout.width, 1);
    return table;
}
}

std::shared_ptr<RenderTexture> AtmosphereSettings::Render_PlanetLight_LUT(double height, bool map) {
    // The shader reads this table, so it must exist before it is bound below.
    if (!opticalDepthLut) Render_OpticalDepth_LUT();
    static ComputeShader shader("PlanetLight");
    shader.Set("_OpticalDepthLUT", TexturePointer(opticalDepthLut));
    shader.Set("heightNormalized", height / planet.radius);
    shader.Set("sunsetRadius", 1 - SunShare::grazing / planet.radius);
    // The root body's radius over its distance, which for small angles is half its apparent width.
    // The check keeps a body at the origin from dividing by zero.
    if (const double away = planet.solarSystemPosition.magnitude(); away > 0 && Planetarium::main)
        shader.Set("sunSize", Planetarium::main->rootPlanet->radius / away);
    shader.Set("atmosphereRadius", rules().atmosphereScale + 1);
    shader.Set("densityFalloff", rules().densityFalloff);
    shader.Set("saturation", rules().ambientLight_Saturation_Terrain);
    shader.Set("transmittanceColor_Sunlight", ColourOf(Target::If_Transmittance_Sunlight, 0, 0));
    shader.Set("transmittanceColor", ColourOf(Target::If_Transmittance_Atmo, 0, 0));
    shader.Set("reflectionColor", ColourOf(Target::If_Reflection_Atmo, 0, 0) * rules().ambientLight_Strength_Terrain);
    return FillLight(shader, map);
}

const PlanetLightingTex& AtmosphereSettings::LightingTables(bool ofMap) {
    PlanetLightingTex& tables = ofMap ? map : world;
    // The ground's table stands for both, as they are made together. They are kept as long as
    // these settings live, so later changes of the rules do not reach them. The clouds' table
    // stays null on a planet without clouds.
    if (!tables.planetLightingTex_Terrain) {
        tables.planetLightingTex_Terrain = Render_PlanetLight_LUT(groundLevel, ofMap);
        if (planet.hasClouds) tables.planetLightingTex_Clouds = Render_PlanetLight_LUT(planet.clouds.height, ofMap);
    }
    return tables;
}

std::shared_ptr<const Texture> AtmosphereSettings::Render_PlanetLight_LUT_NoAtmosphere(bool map) {
    // Weak, so the table is shared by all bodies without air and goes when the last user lets go
    // of it.
    static std::weak_ptr<const Texture> known[2];  // one for each kind of view
    if (const auto table = known[map].lock()) return table;
    // A shader object of its own: few inputs are set here, and those of the last planet with air
    // must not linger.
    ComputeShader shader("PlanetLight");
    shader.Set("atmosphereRadius", 1.0001);
    for (const char* colour : {"transmittanceColor_Sunlight", "transmittanceColor", "reflectionColor"})
        shader.Set(colour, Vector3(0));
    const auto table = FillLight(shader, map);
    known[map] = table;
    return table;
}

std::shared_ptr<const Texture> AtmosphereSettings::LightFor(Planet& planet, Lit what) {
    // Without running graphics there is nothing to fill a table with, so callers have to accept
    // null.
    if (!Graphics::IsRunning()) return nullptr;
    const auto air = Of(planet);
    if (!air) return Render_PlanetLight_LUT_NoAtmosphere(what.map);
    const PlanetLightingTex& tables = air->LightingTables(what.map);
    return what.clouds ? tables.planetLightingTex_Clouds : tables.planetLightingTex_Terrain;
}

// Under clouds that never open

// How much of the sky they hide
float AtmosphereSettings::Overcast(const SkyView& view) const {
    if (!planet.hasClouds) return 0;
    const CloudData& clouds = planet.clouds;
    // Metres in the world, even if the scene of the view is scaled.
    const double height = (view.DistanceInRadii() - 1) * planet.radius;
    const auto cover = CloudCoverByHeight::Evaluate(height, clouds.clueCoverByDistance);
    // What the cover comes to at a middling cloud value of 0.5. With an offset of 0.3 and a
    // sharpness of 1 it is 0.2, which the first step below turns into about 0.35.
    const double usual = (0.5 - cover.cloudCoverOffset) * cover.cloudCoverSharpness;
    // The second step fades over the last 700 metres below the clouds: for clouds at 5000 metres,
    // it is full up to 4300 and gone from 5000 upwards.
    return float(SmoothStep(0, 0.5, usual) * SmoothStep(clouds.height, clouds.height - 700, height));
}

// What they throw into the air below them
Vector3 AtmosphereSettings::LightFromClouds(const SkyView& view) const {
    constexpr float share = 0.1f;
    const float overcast = Overcast(view);
    if (overcast == 0) return Vector3(0);
    const CloudData& clouds = planet.clouds;
    // Taken at the clouds above the camera, not at the camera; where the planet hides the sun from
    // them, they give no light.
    const Vector3 sun = GetLightColor(view.DirUp() * (planet.radius + clouds.height), view.dirToSun);
    const float strength = float(SkyView::SunIntensity) * clouds.directionalLightStrength * clouds.brightnessMultiplier;
    return Vector3(clouds.color.Linear()) * sun * (strength * share * overcast);
}

// Tables of a view

float AtmosphereSettings::LowestGround() const {
    // Water fills whatever lies below sea level, so with oceans nothing is seen lower than 1.
    return planet.hasOceans ? 1 : float(planet.MinSurfaceRadius() / planet.radius);
}

// The longest way through the air that begins here: along the ground.
float AtmosphereSettings::GetRangeSize(float distance) const {
    // The cosine of the dip at which a ray just touches the lowest ground. From 1.25 radii with
    // ground at 1 it is 0.8, the way is (0.8, -0.6, 0) and its closest point to the centre is 1.
    // The factor 0.999 keeps it below 1 for a camera at or under that ground.
    const float cosine = std::min(LowestGround(), 0.999f * distance) / distance;
    const Vector3 way(cosine, -std::sqrt(std::max(0.0f, 1 - cosine * cosine)), 0);
    return ThroughSphere(rules().atmosphereScale + 1, Vector3(0, distance, 0), way).length;
}

void AtmosphereSettings::Render_FullSky_LUT(const SkyView& view) {
    if (DevToggles::skipAtmosphereLutPreRender) return;
    const Double3 from = (view.camera - view.planetCentre) / view.planetRadius;
    // Bound by position: the order of the fields in SkyTables matters here.
    auto& [fullSkyLut, skyViewLut, tablesFrom, tablesSun] = skies[view.map];
    // Compared with what the tables were made for, not with the last picture, so slow drift adds
    // up until they are filled again. Changed rules or clouds are not noticed until Unload.
    if (fullSkyLut && (from - tablesFrom).IsShorterThan(sameSky) && (view.dirToSun - tablesSun).IsShorterThan(sameSky))
        return;
    tablesFrom = from;
    tablesSun = view.dirToSun;
    if (!opticalDepthLut) Render_OpticalDepth_LUT();
    // Width, height and depth; the calls of at() below throw if one is missing, and the plain
    // indexing after them relies on that.
    const std::vector<int>& size = rules().fullSkySize;
    Keep(fullSkyLut, {.format = PixelFormat::Rgba8,
                      .width = size.at(0),
                      .height = size.at(1),
                      .depth = size.at(2),
                      .shape = TextureShape::Volume});
    Keep(skyViewLut, {.format = PixelFormat::Rgba16, .width = size[2], .height = size[1]});

    static ComputeShader shader("SkyTables");
    const Place place(rules(), view);
    const Double3 up = view.DirUp();
    const Horizon level(view.dirToSun, up);
    shader.Set("Result", TexturePointer(fullSkyLut));
    shader.Set("Result_SkyView", TexturePointer(skyViewLut));
    shader.Set("_OpticalDepthLUT", TexturePointer(opticalDepthLut));
    shader.Set("textureSize_Width", size[0]);
    shader.Set("textureSize_Height", size[1]);
    shader.Set("textureSize_Depth", size[2]);
    shader.Set("atmosphereRadius", rules().atmosphereScale + 1);
    shader.Set("densityFalloff", rules().densityFalloff);
    shader.Set("rangeSize", GetRangeSize(place.distance));
    shader.Set("startPoint", from);
    shader.Set("dirUp", up);
    shader.Set("dirEast", level.east);
    shader.Set("dirNorth", level.north);
    shader.Set("dirToSun", view.dirToSun);
    shader.Set("transmittanceColor", ColourOf(Target::If_Transmittance_Atmo, place.height, place.sunset));
    shader.Set("reflectionColor", ColourOf(Target::If_Reflection_Atmo, place.height, place.sunset));
    shader.Set("up_horizon", place.horizon);
    shader.Set("up_max", place.highest);
    shader.Set("pivotV", rules().horizonPivot);
    shader.Set("horizonConcentration", rules().horizonConcentration);
    shader.Set("cloudLight", LightFromClouds(view));
    // One run fills both tables, counted by depth and height, which is the size of the sky view.
    shader.Run("CSMain", size[2], size[1]);
}

// Lengths go out in the units of the scene here, not in radii as in the tables, hence the factors
// of planetRadius.
void AtmosphereSettings::SetAtmosphereProperties(PropertyBlock& material, const SkyView& view) const {
    const Place place(rules(), view);
    const Double3 up = view.DirUp();
    material.Set("planetRadius", view.planetRadius);
    material.Set("atmosphereRadius", (rules().atmosphereScale + 1) * view.planetRadius);
    material.Set("planetCentre", view.planetCentre);
    material.Set("dirToSun", view.dirToSun);
    material.Set("dirUp", up);
    material.Set("dirEast", Horizon(view.dirToSun, up).east);
    material.Set("exposure", view.exposure);
    material.Set("sunShare", view.sunShare);
    material.Set("openSky", 1 - Overcast(view));
    const SkyTables& sky = skies[view.map];
    material.Set("_FullSky", TexturePointer(sky.fullSkyLut));
    material.Set("_SkyView", TexturePointer(sky.skyViewLut));
    const Vector3 loss = ColourOf(Target::If_Transmittance_Scene, 0, 0);
    material.Set("transmittanceColor", loss);
    // A loss of (0.5, 1, 2) gives about (0.86, 0.74, 0.55): the colour that the air swallows most
    // is weakest in the glow.
    material.Set("sunGlow", glm::exp(-0.3f * loss));  // warm around the sun of the Earth, blue around that of Mars
    // 0 while no sky table has been made.
    material.Set("rangeSize", sky.fullSkyLut ? GetRangeSize(place.distance) * view.planetRadius : 0);
    material.Set("up_horizon", place.horizon);
    // At most 1, or a camera below the lowest ground would take the root of a negative number.
    const float lowest = std::min(LowestGround() / place.distance, 1.0f);
    material.Set("up_ground", -std::sqrt(1 - lowest * lowest) - 0.02f);  // below it, there is always ground
    material.Set("up_max", place.highest);
    material.Set("pivotV", rules().horizonPivot);
    material.Set("horizonConcentration", rules().horizonConcentration);
    material.Set("brightness", rules().ambientLight_Strength_Models);
    material.Set("saturation", rules().ambientLight_Saturation_Models);
}

// Without air, nothing stands between: neither this planet's nor, by chance, that of the view.
void AtmosphereSettings::SetPropertiesOf(Planet& planet, PropertyBlock& material, const SkyView& view) {
    const auto air = DevToggles::disableAtmospheres ? nullptr : Of(planet);
    // Air whose sky tables are not made yet for this kind of view counts as no air.
    if (air && air->skies[view.map].fullSkyLut) return air->SetAtmosphereProperties(material, view);
    // At least 1, so that the root below also holds for a camera under sea level.
    const double distance = std::max(view.DistanceInRadii(), 1.0);
    material.Set("planetRadius", view.planetRadius);
    material.Set("atmosphereRadius", 0.0);
    material.Set("rangeSize", 0.0);
    material.Set("planetCentre", view.planetCentre);
    material.Set("dirToSun", view.dirToSun);
    material.Set("dirUp", view.DirUp());
    material.Set("up_horizon", -std::sqrt(1 - 1 / (distance * distance)));
    material.Set("exposure", view.exposure);
    material.Set("sunShare", view.sunShare);
    material.Set("openSky", 1.0);
}

// SunIntensity scales direct light only; exposure scales both. With an exposure of 2 and the
// defaults, they are 3.3 and 2.
void SkyView::SetLight(PropertyBlock& material, double direct, double ambient) const {
    material.Set("_LightIntensity", SunIntensity * exposure * direct);
    material.Set("_AmbientLightIntensity", exposure * ambient);
}

void AtmosphereSettings::Unload() {
    // An empty fullSkyLut makes Render_FullSky_LUT fill everything again, wherever the camera is.
    // Optical depths and light tables stay.
    for (SkyTables& sky : skies) sky = {};
}
