// Where the branch in hand would hang. Whatever looks nearest from the camera counts: first two attachment points
// that face each other, then a receiver for a side part, then the surface under the pointer. What finds nothing there
// joins the nearest free end with which it is in line. Engines that stood on a surface find back there.
#include <algorithm>

#include "engine/graphics/Camera.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/symmetry/SymmetryPlacement.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/gear/DockingPort.h"

namespace {
constexpr double snapAngle = 2.5;      // degrees, as seen from the camera
constexpr double inLineAngle = 20;     // the same, along the line through a free end
constexpr double inLineWidth = 2;      // metres beside it
constexpr double facing = 0.75;        // cosine: within 41 degrees of right opposite
constexpr double clusterWeight = 0.5;  // clusters attract from twice as far
constexpr double flameWeight = 4;      // whatever would burn there, only from a quarter as far

bool IsPortFace(Part& part, const Magnet* magnet) {
    const DockingPort* port = part.GetModule<DockingPort>();
    return port && part.GetMagnetByRef(port->magnetRef) == magnet;
}

// A port that hangs by its face could never dock: it turns its back to whatever is no port.
Magnet* OwnPoint(Part& held, Magnet* nearest, Part& target, const Magnet* point) {
    if (!IsPortFace(held, nearest) || IsPortFace(target, point)) return nearest;
    const auto back =
        std::ranges::find_if(held._magnets, [&](const Magnet* own) { return own != nearest && !own->occupied; });
    return back == held._magnets.end() ? nearest : *back;
}
}

// Keeps the best pair found so far.
struct PartBuilder::SnapSearch {
    const Double3 eye;
    double bestAngle = snapAngle;
    MagnetConnection best{};

    struct Target {
        BuildNode* node;
        Magnet* magnet;
        Double3 place, direction;
        double weight = 1;
        Target(BuildNode& node, Magnet& magnet, double weight = 1)
            : node(&node),
              magnet(&magnet),
              place(PlaceOf(*node.part, magnet)),
              direction(DirectionOf(*node.part, magnet)),
              weight(weight) {}
    };

    std::vector<Target> points{}, receivers{};

    // All that is free
    void CollectPoints(const PartBuilder& builder, const Part& held) {
        const BuildHolder& build = builder.build_Holder;
        for (BuildNode* node : build.nodes()) {
            for (Magnet* magnet : node->part->_magnets)
                if (!magnet->occupied) points.emplace_back(*node, *magnet);
            for (Magnet* magnet : node->part->_surfaceAttach_Receive)
                if (!magnet->occupied && PartKinds::SuitsSurface(held, *node->part, DirectionOf(*node->part, *magnet)))
                    receivers.emplace_back(*node, *magnet);
        }
        for (ClusterMagnet* cluster : builder.symmetry->GetFreeClusters())
            points.emplace_back(*cluster->origin->GetParentNode(), *cluster, clusterWeight);
    }

    void Consider(const Target& target, const Double3& view, Magnet* own, AttachMode mode, double weight = 1) {
        const double angle = AngleBetween(view, target.place - eye) * target.weight * weight;
        if (angle >= bestAngle) return;
        bestAngle = angle;
        best = {target.node, nullptr, target.magnet, own, mode};
    }

    // Points that face each other
    void ConsiderPoints(Part& held, bool inLine) {
        for (Magnet* own : held._magnets) {
            if (own->occupied) continue;
            const Double3 place = PlaceOf(held, *own), direction = DirectionOf(held, *own);
            for (const Target& target : points) {
                if (Double3::Dot(direction, target.direction) > -facing) continue;
                const bool burns = HangsInFlames(held, *own, target);
                if (inLine && (burns || !IsInLine(place, target))) continue;
                Consider(target, place - eye, own, AttachMode::Magnet, burns ? flameWeight : 1);
            }
        }
    }

    // Under the pointer, or beside parts that look for them there
    void ConsiderReceivers(const Part& held, const Double3& pointer) {
        Magnet* side = held._attachToSurfaceData;
        std::vector<Double3> views;
        if (held.useSnapToReceiverHelper) {
            const Transform& place = held.transform();
            const Double3 middle = place.PointToWorld({0, side->position.y, 0});
            const Double3 beside =
                Double3::Cross(place.up(), (place.position() - eye).normalized()) * (1.25 * side->position.x);
            views = {middle + beside - eye, middle - beside - eye};
        }
        views.push_back(pointer);
        for (const Double3& view : views)
            for (const Target& target : receivers) Consider(target, view, side, AttachMode::SurfaceAttachReceiveMagnet);
    }

    // Copies count more than a nearer point that has no room for them.
    void ConsiderFormerPlace(BuildNode& held, const PartBuilder& builder) {
        BuildNode* const parent = held.formerPlace.parent.get();
        if (!parent || !builder.build_Holder.Holds(*parent->part)) return;
        Magnet* own = held.part->_attachToSurfaceData;
        const Target former(*parent, held.formerPlace.point);
        const Double3 place = PlaceOf(*held.part, *own);
        if (Double3::Dot(DirectionOf(*held.part, *own), former.direction) > -facing) return;
        best.child = &held;
        if (best.parent == parent && builder.symmetry->Active() && !SymmetryPlacements::Find(*builder.symmetry, best))
            bestAngle = inLineAngle;
        if (IsInLine(place, former)) Consider(former, place - eye, own, AttachMode::SurfaceAttach);
    }

    // Only separators belong at a nozzle.
    static bool HangsInFlames(Part& held, const Magnet& own, const Target& target) {
        return (PartKinds::IsNozzle(held, &own) && !PartKinds::IsSeparator(*target.node->part)) ||
               (PartKinds::IsNozzle(*target.node->part, target.magnet) && !PartKinds::IsSeparator(held));
    }

    // Above it, below it or inside the rocket: what lies beside the line, as the camera sees it, is meant to.
    bool IsInLine(const Double3& place, const Target& target) const {
        const Double3 across = Double3::Cross(target.direction, target.place - eye).normalized();
        return std::abs(Double3::Dot(place - target.place, across)) < inLineWidth;
    }
};

std::optional<MagnetConnection> PartBuilder::TrySnap(Vector2 position, bool pinFirstPart) {
    FollowPointer(position, pinFirstPart);
    const Camera& lens = *BuildManager::main->camera().cam;
    SnapSearch search{lens.transform().position()};
    Part& held = *drag_Holder.rootNode->part;
    search.CollectPoints(*this, held);
    search.ConsiderPoints(held, false);
    const bool canStick = held._attachToSurfaceData && !held._attachToSurfaceData->occupied;
    if (canStick) search.ConsiderReceivers(held, lens.ScreenToRay(position).direction);
    if (!search.best.parent) {
        const bool isTank = held.GetModule<ResourceModule>();  // at the side, only separators hold those
        if (const auto onSurface = canStick && !isTank ? SnapToSurface(position) : std::nullopt) return onSurface;
        search.bestAngle = inLineAngle;
        search.ConsiderPoints(held, true);
    }
    if (canStick) search.ConsiderFormerPlace(*drag_Holder.rootNode, *this);
    if (search.best.parent) {
        HangOn(search.best);
        return search.best;
    }
    KeepAboveFloor();
    return {};
}

// Turns and moves the branch until both points meet.
void PartBuilder::HangOn(MagnetConnection& point) {
    point.child = drag_Holder.rootNode.get();
    Part& held = *point.child->part;
    const Double3 place = PlaceOf(*point.parent->part, *point.parentMagnet);
    const Double3 direction = DirectionOf(*point.parent->part, *point.parentMagnet);
    if (point.attachMode == AttachMode::SurfaceAttachReceiveMagnet)
        return AlignToSurface(*point.parent->part, -direction, place, false);
    point.childMagnet = OwnPoint(held, point.childMagnet, *point.parent->part, point.parentMagnet);
    Transform& holder = drag_Holder.holder->transform;
    holder.SetRotation(FromTo(DirectionOf(held, *point.childMagnet), -direction) * holder.rotation());
    holder.SetPosition(holder.position() + place - PlaceOf(held, *point.childMagnet));
    if (point.attachMode == AttachMode::SurfaceAttach) point.parentMagnet = nullptr;
}
