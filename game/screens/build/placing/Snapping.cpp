// Where the branch in hand would hang. Whatever looks nearest from the camera counts: first two attachment points
// that face each other, then a receiver for a side part, then the surface under the pointer. What finds nothing there
// joins the nearest free end with which it is in line. Engines that stood on a surface find back there.
#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/symmetry/SymmetryPlacement.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SurfaceAttachFlag.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/scene/TransformUtility.h"

namespace {
constexpr double snapAngle = 2.5;      // degrees, as seen from the camera
constexpr double inLineAngle = 20;     // the same, along the line through a free end
constexpr double inLineWidth = 2;      // metres beside it
constexpr double facing = 0.75;        // cosine: within 41 degrees of right opposite
constexpr double clusterWeight = 0.5;  // clusters attract from twice as far
constexpr double flameWeight = 4;      // whatever would burn there, only from a quarter as far
constexpr double heightStep = 0.3125;  // metres along the part
constexpr double roundStep = pi / 8;
constexpr double rimAngle = 1;  // degrees, as seen from the camera: so close to a rim counts as on it

double Steps(double value, double step) { return std::nearbyint(value / step) * step; }  // halves to the even one

Double3 PlaceOf(const Part& part, const Magnet& magnet) {
    return part.transform().PointToWorld(Double3(magnet.position));
}
Double3 DirectionOf(const Part& part, const Magnet& magnet) {
    return TransformUtility::TransformVectorUnscaled(part.transform(), Double3(magnet.direction));
}

bool IsPortFace(Part& part, const Magnet* magnet) {
    const DockingPort* port = part.GetModule<DockingPort>();
    return port && part.GetMagnetByRef(port->magnetRef) == magnet;
}

// Engines hang below and stand on top, ports look out at the sides.
bool SuitsSurface(const Part& held, const Part& target, const Double3& normal) {
    const bool isLevel = std::abs(Double3::Dot(normal, target.transform().up())) > 0.7;
    if (held.GetModule<EngineModule>()) return isLevel;
    return !isLevel || !held.GetModule<DockingPort>();
}

// Along the axes of the part: the side that is nearer to a point on its top or underside
Double3 SideTowards(const Double3& point) {
    return std::abs(point.x) >= std::abs(point.z) ? Double3(point.x > 0 ? 1 : -1, 0, 0)
                                                  : Double3(0, 0, point.z > 0 ? 1 : -1);
}

// Wheels roll along the body, wherever they hang: their hubs face out along the nearer one of its axes that is level.
Double3 HubBeside(const Part& body, const Double3& outwards) {
    constexpr double tie = 0.01;
    Double3 nearest = outwards;
    double most = -1;
    for (const Double3& axis : {body.transform().forward(), body.transform().right()}) {
        const double along = Double3::Dot(axis, outwards);
        if (std::abs(axis.y) > 0.7 || std::abs(along) < most + tie) continue;
        most = std::abs(along);
        nearest = along > 0 ? axis : -axis;
    }
    return nearest;
}

// Also on a body that lies
void StandUp(Transform& holder, const Transform& wheel) {
    const Double3 hub = wheel.right(), ahead = Double3::Cross(hub, Double3::up);
    if (ahead.IsShorterThan(0.1)) return;
    const Rotation upright = LookRotation(ahead.normalized(), Double3::Cross(ahead, hub).normalized());
    holder.SetRotation(upright * Inverse(wheel.rotation()) * holder.rotation());
}

// The rim of a plate is too thin to point at.
void TakeNearbyRim(const PartBuilder::PartHit& under, const Double3& eye, Double3& point, Double3& normal) {
    constexpr double farAway = 100;
    const Transform& frame = under.part->transform();
    if (std::abs(Double3::Dot(normal, frame.up())) < 0.99) return;
    const Double3 out = frame.rotation() * SideTowards(Inverse(frame.rotation()) * (point - frame.position()));
    const Double3 rim = under.hit.collider->ClosestPoint(point + out * farAway);
    if (AngleBetween(point - eye, rim - eye) < rimAngle) point = rim, normal = out;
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
                if (!magnet->occupied && SuitsSurface(held, *node->part, DirectionOf(*node->part, *magnet)))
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

std::optional<MagnetConnection> PartBuilder::SnapToSurface(Vector2 position) {
    const auto under = TryRaycastPart(position, Among::Build);
    if (!under) return {};
    const auto* flag = under->hit.collider->object().GetAbove<SurfaceAttachFlag>();
    if (!(flag ? flag->canSurfaceAttach : under->part->hasAttachableSurface)) return {};
    if (!SuitsSurface(*drag_Holder.rootNode->part, *under->part, under->hit.normal)) return {};
    Double3 point = under->hit.point, normal = under->hit.normal;
    if (drag_Holder.rootNode->part->GetModule<WheelModule>())
        TakeNearbyRim(*under, BuildManager::main->camera().cam->transform().position(), point, normal);
    AlignToSurface(*under->part, -normal, point, true);

    const double away = drag_Holder.rootNode->part->transform().position().magnitude();
    if (std::abs(away - lastSurfaceSnapDistance) > 0.2) SoundPlayer::PlayUIClip({"surfaceSnap"}, true);
    lastSurfaceSnapDistance = away;
    return MagnetConnection{build_Holder.TryGetNode(*under->part), drag_Holder.rootNode.get(), nullptr,
                            drag_Holder.rootNode->part->_attachToSurfaceData, AttachMode::SurfaceAttach};
}

// Turns and moves the branch until its side point looks along `wantedDirection` at that point. On round parts it keeps
// to sixteen directions, and on all sides to steps of height.
void PartBuilder::AlignToSurface(Part& target, const Double3& wantedDirection, const Double3& worldPoint, bool round) {
    // The target's axes, in metres
    const Transform& frame = target.transform();
    const Double3 origin = frame.position();
    const Rotation turn = frame.rotation();
    const auto toFrame = [&](const Double3& direction) { return Inverse(turn) * direction; };
    Transform& holder = drag_Holder.holder->transform;
    const Part& held = *drag_Holder.rootNode->part;
    const Magnet& side = *held._attachToSurfaceData;
    const bool isWheel = held.GetModule<WheelModule>();
    const auto sideDirection = [&] { return toFrame(DirectionOf(held, side)).normalized(); };

    Double3 wanted = toFrame(wantedDirection).normalized(), point = toFrame(worldPoint - origin);
    const bool isLevel = std::abs(wanted.y) > 0.99;
    if (isLevel && isWheel) wanted = -SideTowards(point);  // it has to roll: its axle across
    const bool isSide = std::abs(wanted.y) < 0.99;
    if (round && target.roundAttachAngle) {
        const double inwards = Steps(std::atan2(-point.z, -point.x), roundStep), flat = std::hypot(wanted.x, wanted.z);
        wanted = Double3(flat * std::cos(inwards), wanted.y, flat * std::sin(inwards)).normalized();
        if (isSide) {
            const double heading = Steps(std::atan2(point.z, point.x), roundStep),
                         radius = std::hypot(point.x, point.z);
            point = {radius * std::cos(heading), point.y, radius * std::sin(heading)};
        }
    }
    if (!isLevel) point.y = Steps(point.y, heightStep);
    if (isSide && isWheel)
        wanted = -toFrame(HubBeside(*build_Holder.TryGetNode(target)->GetRoot().part, turn * -wanted));

    holder.SetRotation(turn);
    if (isSide) {  // the heading first, so that parts stay upright
        const Double3 now = sideDirection();
        const double to = std::atan2(wanted.z, wanted.x),
                     from = std::abs(now.y) > 0.99 ? -pi / 2 : std::atan2(now.z, now.x);
        holder.SetRotation(AngleAxis((from - to) / degrees, holder.up()) * holder.rotation());
    }
    const Double3 now = sideDirection();
    const bool isInLine = std::abs(Double3::Dot(wanted, now)) > 0.99;
    const Double3 beside = isInLine ? (isSide ? Double3::up : Double3::right) : now;
    const Double3 axis = turn * Double3::Cross(wanted, beside).normalized();
    holder.SetRotation(AngleAxis(-AngleBetween(wanted, now), axis) * holder.rotation());
    if (isWheel) StandUp(holder, held.transform());
    holder.SetPosition(holder.position() + origin + turn * point - PlaceOf(held, side));
}
