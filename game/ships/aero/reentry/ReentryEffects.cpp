/*
 * Draws sheets of plasma or shock around ships, sets glow values on the renderers of the hot ones
 * and puts a lamp ahead of each of those. A ship counts as hot as soon as its reentryOpacity is
 * above zero, and that alone decides between plasma and shock. Two things outlive a call of Show:
 * the players that glowed last time, so that their renderers can be reset, and the lamps, which
 * are reused.
 */
#include "game/ships/aero/reentry/ReentryEffects.h"

#include <algorithm>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SkinnedRenderer.h"
#include "engine/graphics/textures/Texture.h"
#include "game/ships/aero/reentry/AeroData.h"
#include "game/ships/aero/reentry/SkirtMeshGenerator.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/rockets/Rocket.h"

namespace {
constexpr float skinDistance = 0.04f;                // metres between the skin and its glow
constexpr double lightAhead = 2.2, lightRange = 26;  // metres
const Colour lightColour = Colour::FromHex("#FF8A50");

// A little inwards and ahead: from there, the wind reaches an outline that nothing covers.
struct Push {
    float side, air;
};
constexpr Push reentryPush{-0.05f, 0.2f}, shockPush{-0.2f, 0.5f};

const PropertyName isInReentry("_Aero_Is_In_Reentry"), intensity("_Aero_Intensity"), airstream("_Airstream_Direction"),
    depthMatrix("_Aero_Depth_Matrix"), depthTexture("_Aero_Depth_Tex"), depthTex("_DepthTex"), opacityName("_Opacity"),
    flowName("_AirflowDirection"), liftName("_Lift");

// A player of another kind gives an empty list, so nothing of it glows. All three suit meshes are
// listed, whichever of them is in view.
std::vector<Renderer*> RenderersOf(const Player& player) {
    std::vector<Renderer*> all;
    if (const auto* rocket = dynamic_cast<const Rocket*>(&player))
        for (const Part* part : rocket->jointGroup.parts)
            for (Renderer* renderer : part->visualMeshes()) all.push_back(renderer);
    if (const auto* astronaut = dynamic_cast<const Astronaut_EVA*>(&player)) {
        const AstronautSuitModel& suit = *astronaut->bodyModel;
        all = {suit.mesh_LOD0.get(), suit.mesh_LOD1.get(), suit.mesh_LOD2.get()};
    }
    return all;
}

template <class F> void ForEachRenderer(const Player& player, F change) {
    for (Renderer* renderer : RenderersOf(player)) {
        // Changes a copy of the block and writes it back, so that other values already in it stay.
        PropertyBlock block = renderer->block();
        change(block);
        renderer->SetBlock(std::move(block));
    }
}

bool IsHot(const ObjectData& object) { return object.reentryOpacity > 0; }

// Without a card, every other row will do.
AeroData::Profile Affordable(AeroData::Profile profile) {
    if (Quality::hasCard) return profile;
    AeroData::Profile rows;
    // Five rows leave 0, 2 and 4; six leave 0, 2, 4 and 5. The loop stops short of the last row,
    // which is then added once, so the sheet keeps its full length.
    for (std::size_t i = 0; i + 1 < profile.size(); i += 2) rows.push_back(profile[i]);
    if (!profile.empty()) rows.push_back(profile.back());
    return rows;
}

void DrawSkirt(const ObjectData& object, const AeroData::Profile& profile, Push push, ComputeBufferList& pool,
               ExtraDrawing drawing) {
    static ComputeShader shader("ReentrySkirt");
    // The shader is shared by all calls, so every value that depends on the ship or the kind of
    // sheet has to be set again before each draw.
    shader.Set("airflowDirection", object.airstreamDirection);
    shader.Set("uvMatrix", glm::mat4(object.uvMatrix));
    shader.Set("push", Vector2(push.side, push.air));
    shader.Set(depthTex, drawing.values.TextureOf(depthTex));
    SkirtMeshGenerator::DrawSkirt<MeshPoint>(shader, object.outlines, Affordable(profile), pool, std::move(drawing));
}
}

void ReentryEffects::Show(const std::vector<ObjectData>& objects, const std::shared_ptr<const Texture>& atlas,
                          bool mapMode, SceneObject& home) {
    bufferList.Reset();
    if (atlas) Graphics::globals.Set(depthTexture, atlas);
    // Map mode leaves out the sheets only. Glow and lamps are still brought up to date, so a ship
    // that cools down meanwhile does not stay lit.
    if (!mapMode)
        for (const ObjectData& object : objects) DrawAround(object, atlas);
    SetSkinGlow(objects);
    SetLights(objects, home);
}

void ReentryEffects::DrawAround(const ObjectData& object, const std::shared_ptr<const Texture>& atlas) {
    static const auto reentryMaterial = std::make_shared<Material>("Plasma");
    static const auto shockMaterial = std::make_shared<Material>("Shock");
    const AeroData& data = AeroData::Main();
    ExtraDrawing drawing{.material = IsHot(object) ? reentryMaterial : shockMaterial,
                         .camera = WorldCameras::main ? WorldCameras::main->worldCamera->cam : Ref<Camera>()};
    drawing.values.Set(depthTex, atlas);
    drawing.values.Set(flowName, object.airstreamDirection);
    drawing.values.Set(opacityName, double(IsHot(object) ? object.reentryOpacity : object.shockOpacity));
    // Heat wins: with both opacities above zero, plasma is drawn and the shock is not.
    if (!IsHot(object)) return DrawSkirt(object, data.skirtPoints_Shock, shockPush, bufferList, drawing);
    DrawPlasmaSurface(object, drawing);
    DrawSkirt(object, data.SkirtPoints_Reentry(), reentryPush, bufferList, drawing);
}

// `drawing` is a copy, so the material and lift set here do not reach the skirt that DrawAround
// draws next.
void ReentryEffects::DrawPlasmaSurface(const ObjectData& object, ExtraDrawing drawing) {
    if (object.surfaceIndices.empty()) return;
    static const auto material = std::make_shared<Material>("PlasmaSurface");
    std::vector<MeshPoint> points;
    for (const OutlinePoint& point : object.surfaceVertices) {
        // Only the place looked up in the atlas is pushed; the point itself is drawn where it is.
        // The plasma skirt gets the same push, so both judge from the same distance what the wind
        // reaches.
        const Vector3 origin =
            point.position + point.sideDirection * reentryPush.side + object.airstreamDirection * reentryPush.air;
        points.push_back(
            {point.position, {}, point.offset, Vector3(glm::dvec3(object.uvMatrix * glm::dvec4(origin, 1)))});
    }
    drawing.material = material;
    drawing.values.Set(liftName, double(skinDistance));
    drawing.values.Set("MeshPoints", BufferPointer(bufferList.Fill(points)));
    drawing.values.Set("Indices", BufferPointer(bufferList.Fill(object.surfaceIndices)));
    // There is no mesh to take a size from: the number of corners must match the index buffer
    // filled above.
    drawing.corners = int(object.surfaceIndices.size());
    ExtraDraw(std::move(drawing));
}

void ReentryEffects::SetSkinGlow(const std::vector<ObjectData>& objects) {
    std::vector<Ref<Player>> players;
    for (const ObjectData& object : objects) {
        if (!IsHot(object)) continue;
        players.emplace_back(object.player);
        ForEachRenderer(*object.player, [&](PropertyBlock& block) {
            block.Set(isInReentry, 1);
            block.Set(intensity, double(object.reentryOpacity));
            block.Set(airstream, object.airstreamDirection);
            block.Set(depthMatrix, glm::mat4(object.uvMatrix));
        });
    }
    for (const Ref<Player>& before : playersInReentryBefore) {
        // If A and B glowed last time and B and C do now, only A is reset. With no ship left,
        // `players` is empty and all of the former ones are reset. A player that is gone leaves an
        // empty reference, which is skipped.
        if (!before || std::ranges::find(players, before) != players.end()) continue;
        ForEachRenderer(*before, [](PropertyBlock& block) {
            for (const PropertyName name : {isInReentry, intensity, airstream, depthMatrix}) block.Remove(name);
        });
    }
    // Must come last: the loop above still needs the former list.
    playersInReentryBefore = std::move(players);
}

// One lamp for each fire, ahead of the ship's foremost point.
void ReentryEffects::SetLights(const std::vector<ObjectData>& objects, SceneObject& home) {
    // Counts the lamps taken in this call. The list grows to the largest number of hot ships seen
    // at once and does not shrink.
    std::size_t used = 0;
    for (const ObjectData& object : objects) {
        if (!IsHot(object)) continue;
        if (used == lights.size()) lights.emplace_back(home.AddChild("Fire").Add<Light>());
        Light& light = *lights[used++];
        light.kind = LightKind::Point;
        light.layers = Light::nearby;
        light.colour = lightColour;
        light.range = lightRange;
        // The opacity arrives doubled from CollectObjects and may exceed 1: a value of 0.7 there
        // becomes 1.4 here and gives a strength of 1. The skin's intensity is not capped.
        light.strength = std::min(object.reentryOpacity, 1.0f);
        light.SetEnabled(true);

        const Double3 ahead(object.airstreamDirection), middle = object.player->Rigidbody()->centreOfMass();
        // Starting at 0 keeps the lamp ahead of the centre of mass even without surface points: it
        // then hangs 2.2 m ahead. If the foremost point lies 8 m ahead, the lamp hangs at 10.2 m.
        double foremost = 0;
        for (const OutlinePoint& point : object.surfaceVertices)
            foremost = std::max(foremost, Double3::Dot(Double3(point.position) - middle, ahead));
        light.transform().SetPosition(middle + ahead * (foremost + lightAhead));
    }
    // Lamps beyond the last hot ship are switched off, not removed: with two lamps and one fire,
    // the second goes dark and waits.
    for (; used < lights.size(); ++used) lights[used]->SetEnabled(false);
}
