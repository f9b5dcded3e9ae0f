/*
 * Builds the body, winglet and collider of a wing by stretching outlines between sections along
 * the span. SectionAt turns the measures of WingShape into a place and a scale, and BuildMeshes
 * feeds these to a Loft, puts the results on this object and a child, then renews collider and
 * paint. Handles and menu rows change the measures first and call BuildMeshes after. SetValues
 * only changes the fields, so the meshes follow with the next build.
 */
#include "game/ships/parts/shapes/WingModule.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/ships/parts/shapes/meshes/MeshHelper.h"

COMPONENT(WingModule)

namespace {
using Profile = std::vector<Vector2>;

// Bodies between outlines: a skin from one to the next, flat caps at the ends.
class Loft {
public:
    // Fills the outline with a fan of triangles around its first point, which suits convex
    // outlines. The last two corners swap places between the ends so that the caps face opposite
    // ways: the first triangle is 0, 2, 1 at the tip and 0, 1, 2 at the root.
    template <class Section> void AddCap(const Profile& outline, const Section& at, bool isTip) {
        const std::uint32_t first = AddRing(outline, at, isTip ? Vector3(0, 1, 0) : Vector3(0, -1, 0));
        for (std::uint32_t i = 2; i < outline.size(); ++i)
            AddTriangle(first, first + i - (isTip ? 0 : 1), first + i - (isTip ? 1 : 0));
    }
    // Each side of the outline is flat: edges stay sharp where it turns.
    template <class Section> void AddSkin(const Profile& outline, const Section& from, const Section& to) {
        for (std::size_t i = 0; i < outline.size(); ++i) {
            // The remainder closes the outline by joining the last point to the first. Each side
            // gets four vertices of its own, since shared ones would have to share a normal too.
            const Profile side{outline[i], outline[(i + 1) % outline.size()]};
            const Vector3 along = At(side[1], from) - At(side[0], from), up = At(side[0], to) - At(side[0], from);
            // One normal is enough for the side: both sections hold the same outline, only moved
            // and scaled, so its two edges are parallel. Neighbouring points must differ, or there
            // is no direction to normalize.
            const Vector3 normal = glm::normalize(glm::cross(up, along));
            const std::uint32_t low = AddRing(side, from, normal), high = AddRing(side, to, normal);
            mesh.AddQuad(0, low, high, high + 1, low + 1);
        }
    }
    // Moves the mesh out, so a Loft is finished once, after all caps and skins are in. LaySheets
    // lays its coordinates by the positions present at that moment.
    MeshData Finish(const WingShape& wing) {
        Cover(mesh, MeshHelper::White());
        wing.LaySheets(mesh);
        return std::move(mesh);
    }

private:
    // The outline is flat: its x stays along the chord, its y becomes z, and the place along the
    // span comes from the section alone.
    template <class Section> static Vector3 At(const Vector2& point, const Section& section) {
        return section.position + Vector3(point.x, 0, point.y) * section.scale;
    }
    template <class Section> std::uint32_t AddRing(const Profile& outline, const Section& at, const Vector3& normal) {
        const auto first = std::uint32_t(mesh.positions.size());
        for (const Vector2& point : outline) mesh.positions.push_back(At(point, at));
        // Growing the list fills only the new entries, so rings added before keep their normals.
        mesh.normals.resize(mesh.positions.size(), normal);
        mesh.subMeshes.resize(1);
        return first;
    }
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        mesh.subMeshes[0].insert(mesh.subMeshes[0].end(), {a, b, c});
    }
    MeshData mesh;
};
}

// Scales by the length of wingBase and puts the middle of that outline on the middle of the chord.
// At the default root the chord is 2 - -1 = 3 and its middle 0.5; an outline from -1 to 1 gets
// scale 1.5 and reaches from -1 to 2. wingBase needs points that differ in x, as their distance is
// the divisor.
WingModule::Section WingModule::SectionAt(float share) const {
    const auto [back, front] = std::ranges::minmax(wingBase.vertices, {}, &Vector2::x);
    const float length = front.x - back.x, middle = (front.x + back.x) / 2;
    const float scale = std::lerp(baseSize(), tipSize(), share) / length;
    const float x = std::lerp(base_Forward + base_Backward, tip_Forward + tip_Backward, share) / 2;
    return {{x - middle * scale, width * share, 0}, scale};
}

void WingModule::BuildMeshes() {
    // The start of the winglet can come from saved text, so it is held within the span here.
    const Section root = SectionAt(0), middle = SectionAt(std::clamp(wingletStartT, 0.0f, 1.0f)), tip = SectionAt(1);
    Loft body;
    body.AddCap(wingBase.vertices, root, false);
    // With a winglet the full outline ends in a cap at the middle section and wingTip goes on from
    // there, leaving room for the flap. At a width of 5 and a start of 0.75 that is at y = 3.75.
    if (hasWinglet) {
        body.AddSkin(wingBase.vertices, root, middle);
        body.AddCap(wingCenter.vertices, middle, true);
        body.AddSkin(wingTip.vertices, middle, tip);
        body.AddCap(wingTip.vertices, tip, true);
    } else {
        body.AddSkin(wingBase.vertices, root, tip);
        body.AddCap(wingCenter.vertices, tip, true);
    }
    MeshHelper::ApplyMesh(object(), body.Finish(*this));

    // The flap is built even without a winglet; SetActive below decides whether it is seen.
    Loft flap;
    flap.AddCap(winglet.vertices, middle, false);
    flap.AddSkin(winglet.vertices, middle, tip);
    flap.AddCap(winglet.vertices, tip, true);
    if (!wingletObject) wingletObject = object().AddChild("winglet");
    MeshHelper::ApplyMesh(*wingletObject, flap.Finish(*this));
    wingletObject->SetActive(hasWinglet);
    BuildCollider();
    // Paint comes last, because the child that holds the flap may have been made only a moment
    // ago.
    if (SkinModule* skin = object().GetAbove<Part>(true)->GetModule<SkinModule>()) skin->ApplySkin();
}

void WingModule::BuildCollider() {
    std::vector<Double3> corners;
    // Root and tip are enough: the sections between them change evenly, so a body of this outline
    // lies within the hull of its two ends. The gap at a winglet is not followed.
    for (const Section& section : {SectionAt(0), SectionAt(1)})
        for (const Vector2& point : wingBase.vertices)
            corners.emplace_back(section.position + Vector3(point.x, 0, point.y) * section.scale);
    if (!solid) solid = object().AddChild("Collider");
    ConvexCollider* collider = solid->Get<ConvexCollider>();
    if (!collider) collider = &solid->Add<ConvexCollider>();
    collider->hull = Hull(std::move(corners));
    collider->Reshape();
}

std::vector<ShapeAnchor> WingModule::GetShapeAnchors() {
    return AnchorsOf(*this, object(), [](Part& part, Handle handle, float step) {
        // The part handed in need not be the one that owns the handle, so its own wing is looked
        // up, and a part without one is left alone.
        if (WingModule* wing = part.GetModule<WingModule>()) {
            wing->Pull(handle, step);
            wing->BuildMeshes();
        }
    });
}

SavedValues WingModule::Saved() {
    SavedValues table = SavedMeasures();
    table.push_back(SavedWord("has_winglet", hasWinglet));
    table.push_back(SavedNumber("winglet_size", wingletStartT));
    return table;
}

void WingModule::SetValues(const Texts& texts) {
    // Keeps only the measures, not the winglet settings. If the texts give a wing without size,
    // such as a width of 0, all measures go back together, as a mix of old and new ones could be
    // just as wrong.
    const WingShape before = *this;
    I_PartVariables::SetValues(texts);
    if (!IsWing()) static_cast<WingShape&>(*this) = before;
}

void WingModule::Draw(const std::vector<WingModule*>& wings, PartMenu& menu) {
    if (menu.type != PartMenu::Build) return;
    // Makes a setter for the whole selection. It holds copies of the list and of the inner
    // function, because the menu may call it after Draw has returned.
    const auto change = [wings](auto set) {
        return [wings, set](auto value) {
            for (WingModule* wing : wings) {
                set(*wing, value);
                wing->BuildMeshes();
            }
        };
    };
    menu.DrawCheckbox({wings.begin(), wings.end()},
                      {.label = Loc::Winglet(),
                       .get = [this] { return hasWinglet; },
                       .set = change([](WingModule& wing, bool on) { wing.hasWinglet = on; })});
    // The slider runs from 0 to 1 over this stretch: its middle gives 0.2 + 0.6 * 0.5 = 0.5 of the
    // span, and one step of 0.05 moves the start by 0.03.
    constexpr float first = 0.2f, range = 0.6f;  // it begins from a fifth to four fifths of the span
    menu.DrawSlider({wings.begin(), wings.end()},
                    {.label = Loc::Winglet_Size(),
                     .step = 0.05f,
                     .get = [this] { return std::clamp((wingletStartT - first) / range, 0.0f, 1.0f); },
                     .set = change([](WingModule& wing, float share) {
                         wing.wingletStartT = first + range * std::clamp(share, 0.0f, 1.0f);
                     }),
                     .text = [](float) { return std::string(); },
                     .isShown = [this] { return hasWinglet; }});
}
