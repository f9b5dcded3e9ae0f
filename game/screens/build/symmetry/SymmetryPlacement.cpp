/*
 * Works out where the copies of a held branch go, and finds the common point under a cluster of
 * engines. Find first looks for a group above the parent; if each other member has its counterpart
 * of the parent, OnGroup puts one copy on each. Otherwise a surface attachment is repeated round
 * the parent or mirrored across it, and a magnet attachment is spread over the points that the
 * parent names. An absent result means that there is no valid set, while an empty list is a valid
 * set without copies. FindClusterMagnet works apart from this, on engines that already stand in
 * the scene.
 */
#include "game/screens/build/symmetry/SymmetryPlacement.h"

#include <algorithm>

#include "engine/math/Directions.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/symmetry/MagnetRefs.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/gear/WheelModule.h"

namespace {
// About the line through the parent's centre of mass, along its up axis.
SymmetryPlacement AroundParent(const MagnetConnection& connection, double angle) {
    // Position and rotation take the same turn, so the copy keeps the face that it shows to the
    // axis.
    const Transform &parent = connection.parent->part->transform(), &held = connection.child->part->transform();
    const Double3 centre = parent.PointToWorld(Double3(connection.parent->part->centerOfMass));
    const Rotation turn = AngleAxis(angle, parent.up());
    return {centre + turn * (held.position() - centre), turn * held.rotation(), false, connection.parent, nullptr};
}

// Wheels of one body all roll the same way, each with its hub on the outside. On the front and the back there is none:
// there they stand off, so that they can turn.
void KeepRolling(SymmetryPlacement& copy, const MagnetConnection& connection, const Part& body) {
    const Part& held = *connection.child->part;
    const WheelModule* wheel = held.GetModule<WheelModule>();
    if (!wheel) return;
    const Double3 up = body.transform().up(), hub = held.transform().right();
    // Beyond about 6 degrees out of the plane across the body's up axis, the hub counts as upright
    // and the copy stays as it was turned.
    if (std::abs(Double3::Dot(hub, up)) > 0.1) return;
    Double3 out = copy.position - body.transform().position();
    // Without its part along up, this is the direction straight away from the body's axis,
    // whatever the height of the wheel.
    out = (out - up * Double3::Dot(out, up)).normalized();
    const double side = Double3::Dot(out, hub);
    // A negative side means that the hub would face the body. On the front and back side is near 0
    // and its sign is noise, so the cross product decides. With the held hub pointing outwards and
    // copies at 90, 180 and 270 degrees, side is 0, -1 and 0: the one at 180 is turned, and of the
    // other two exactly one.
    const bool isTurned = std::abs(side) > 0.01 ? side < 0 : Double3::Dot(out, Double3::Cross(up, hub)) < 0;
    // Starts from the held wheel's rotation and drops the turn made by AroundParent, since
    // parallel hubs are what lets the wheels roll together.
    copy.rotation = AngleAxis(isTurned ? 180 : 0, held.transform().up()) * held.transform().rotation();
    // Below 0.5 the wheel sits more than 60 degrees away from its hub line, so its tread would
    // face the body; one radius outwards makes room.
    if (std::abs(side) < 0.5) copy.position += out * wheel->radius;
}

// In the plane through a part, across its right axis
SymmetryPlacement MirrorImage(const MagnetConnection& connection, const Part& plane) {
    const Transform& held = connection.child->part->transform();
    const Double3 middle = plane.transform().position(), normal = plane.transform().right();
    // A reflection swaps left and right-handed axes, which no rotation can do. So forward is
    // negated once more here, and the mirrored flag stands for the flip of z that completes the
    // image.
    return {middle + Reflect(held.position() - middle, normal),
            LookRotation(-Reflect(held.forward(), normal), Reflect(held.up(), normal)), true, connection.parent,
            nullptr};
}

using Copies = std::optional<std::vector<SymmetryPlacement>>;

Copies AboutParent(const BuildSymmetry& symmetry, const MagnetConnection& connection) {
    if (symmetry.mode() == SymmetryMode::Mirror) return std::vector{MirrorImage(connection, *connection.parent->part)};
    std::vector<SymmetryPlacement> copies;
    // Starts at 1 because the held branch itself fills angle 0. A count of 4 gives copies at 90,
    // 180 and 270 degrees; a count of 1 gives an empty list, which still counts as a result.
    for (int i = 1; i < symmetry.SymmetryCount(); ++i) {
        copies.push_back(AroundParent(connection, 360.0 / symmetry.SymmetryCount() * i));
        KeepRolling(copies.back(), connection, *connection.parent->part);
    }
    return copies;
}

// Some parts name points that belong together. All others must be free.
Copies OverMagnetRefs(const MagnetConnection& connection) {
    Part& parent = *connection.parent->part;
    const MagnetRefs* named = parent.GetModule<MagnetRefs>();
    if (!named || connection.attachMode != AttachMode::Magnet) return {};
    const auto& references = named->magnetRefs;
    const auto own = std::ranges::find(references, parent.GetMagnetRef(connection.parentMagnet));
    if (own == references.end()) return {};
    const std::size_t count = references.size(), first = std::size_t(own - references.begin());
    std::vector<SymmetryPlacement> copies;
    for (std::size_t i = 1; i < count; ++i) {
        // Walks on from the held point and wraps round. With 4 references and the held one at
        // index 2, indices 3, 0 and 1 get 90, 180 and 270 degrees. The pose comes from the angle
        // and not from the point, so the list has to follow the turn in even steps.
        Magnet* magnet = parent.GetMagnetByRef(references[(first + i) % count]);
        if (!magnet || magnet->occupied) return {};
        copies.push_back(AroundParent(connection, 360.0 / double(count) * double(i)));
        copies.back().parentMagnet = magnet;
    }
    return copies;
}

// Copies follow the mode and the member count of the existing group, not the current settings of
// BuildSymmetry. The axis or mirror plane is that of the part that carries the group.
Copies OnGroup(const SymmetryOrigin& group, const std::vector<BuildNode*>& parents,
               const MagnetConnection& connection) {
    const Part &held = *connection.child->part, &parent = *connection.parent->part,
               &axle = *group.GetParentNode()->part;
    const std::string reference = parent.GetMagnetRef(connection.parentMagnet);
    std::vector<SymmetryPlacement> copies;
    for (std::size_t i = 0; i < parents.size(); ++i) {
        Magnet* magnet = connection.parentMagnet ? parents[i]->part->GetMagnetByRef(reference) : nullptr;
        // One missing or occupied point gives up the whole set, so a group is not filled in part.
        // Surface attachments have no point to check.
        if (connection.parentMagnet && (!magnet || magnet->occupied)) return {};
        SymmetryPlacement copy;
        if (group.mode == SymmetryMode::Mirror) copy = MirrorImage(connection, axle);
        else {
            // Relies on the counterparts coming in order of angle, starting after the held
            // branch's parent: with 3 members they get 120 and 240 degrees.
            const Rotation turn =
                AngleAxis(360.0 / double(group.members.size()) * double(i + 1), axle.transform().up());
            const Double3 away = held.transform().position() - parent.transform().position();
            // The turned offset is added to where the counterpart really stands, so the copy keeps
            // its distance to it.
            copy = {parents[i]->part->transform().position() + turn * away, turn * held.transform().rotation()};
            KeepRolling(copy, connection, axle);
        }
        // Replaces the parent that MirrorImage took over from the connection, which is the held
        // branch's own.
        copy.parent = parents[i];
        copy.parentMagnet = magnet;
        copies.push_back(copy);
    }
    return copies;
}
}

std::optional<SymmetryPlacements> SymmetryPlacements::Find(const BuildSymmetry& symmetry,
                                                           const MagnetConnection& connection) {
    const auto above = symmetry.FindRegisteredAncestor(*connection.parent);
    SymmetryOrigin* group = above ? above->origin : nullptr;
    const auto parents = symmetry.GetCounterparts(*connection.parent);
    // With 4 members, 3 counterparts are needed. If one lacks the part, the branch is treated as
    // if it hung outside the group.
    const bool follows = group && parents.size() + 1 == group->members.size();
    Copies copies;
    if (follows) copies = OnGroup(*group, parents, connection);
    else if (connection.attachMode == AttachMode::SurfaceAttach) copies = AboutParent(symmetry, connection);
    else if (symmetry.mode() == SymmetryMode::Radial) copies = OverMagnetRefs(connection);
    if (!copies) return {};
    return SymmetryPlacements{std::move(*copies), follows ? group : nullptr};
}

// Engine clusters

namespace {
// The engines stand round this point, or in front of it. Everything along the axes of the parent.
Magnet* PointInTheMidst(const Part& parent, const Double3& centre, const Double3& engineUp) {
    for (Magnet* magnet : parent._magnets) {
        const Double3 away = centre - Double3(magnet->position), outwards(magnet->direction);
        const bool isThere = away.IsShorterThan(0.01) && Double3::Dot(engineUp, outwards) < 0;
        // Takes the first point that fits, in the order of the part's list. It fits if the centre
        // is on it and the engines point out of it, or if the centre lies anywhere on its outer
        // side.
        if (isThere || Double3::Dot(away, outwards) > 0) return magnet;
    }
    return nullptr;
}
}

// Measures the nozzle point on the first engine and applies it to the others, so it expects
// engines of the same shape. The result belongs to the caller, and its origin is still unset.
std::unique_ptr<ClusterMagnet> FindClusterMagnet(const BuildNode& parent, const std::vector<BuildNode*>& engines) {
    if (engines.size() < 2) return nullptr;
    const EngineModule* engine = engines.front()->part->GetModule<EngineModule>();
    const Magnet* nozzle = engine ? engines.front()->part->GetMagnetByRef(engine->nozzleMagnetRef) : nullptr;
    if (!nozzle) return nullptr;
    const Double3 up = engine->transform().up();
    Double3 centre, nozzles;
    for (const BuildNode* one : engines) {
        const Transform& place = one->part->transform();
        // Engines that lean differently have no common direction, so one deviation ends the
        // search.
        if (!(place.up() - up).IsShorterThan(1e-5)) return nullptr;
        centre += place.position() / double(engines.size());
        nozzles += place.PointToWorld(Double3(nozzle->position)) / double(engines.size());
    }
    const Transform& frame = parent.part->transform();
    Magnet* midst = PointInTheMidst(*parent.part, frame.PointToLocal(centre), frame.DirectionToLocal(up));
    if (!midst) return nullptr;
    auto cluster = std::make_unique<ClusterMagnet>();
    cluster->type = Regular;
    // Two engines at x -1 and 1, with nozzles 2 below them, give a point at x 0, 2 below their
    // middle. It is kept in the parent's frame, so it stays right when the parent moves.
    cluster->position = frame.PointToLocal(nozzles);
    cluster->direction = frame.DirectionToLocal(-up);
    cluster->forwarded = midst;
    return cluster;
}
