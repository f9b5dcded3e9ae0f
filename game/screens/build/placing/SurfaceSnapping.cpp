// How a side part sits on the surface under the pointer: upright, and in steps around a round part and along it.
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PartKinds.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/ships/parts/SurfaceAttachFlag.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/tools/audio/SoundPlayer.h"

namespace {
constexpr double heightStep = 0.3125;  // metres along the part
constexpr double roundStep = pi / 8;
constexpr double rimAngle = 1;  // degrees, as seen from the camera: so close to a rim counts as on it

double Steps(double value, double step) { return std::nearbyint(value / step) * step; }  // halves to the even one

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
}

std::optional<MagnetConnection> PartBuilder::SnapToSurface(Vector2 position) {
    const auto under = TryRaycastPart(position, Among::Build);
    if (!under) return {};
    const auto* flag = under->hit.collider->object().GetAbove<SurfaceAttachFlag>();
    if (!(flag ? flag->canSurfaceAttach : under->part->hasAttachableSurface)) return {};
    if (!PartKinds::SuitsSurface(*drag_Holder.rootNode->part, *under->part, under->hit.normal)) return {};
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
