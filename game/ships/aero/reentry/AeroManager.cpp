/*
 * Gives each object a rectangle of its own in one atlas, seen along its own wind. It picks the
 * roll with the smaller footprint, packs the footprints with a margin, then builds the matrices
 * that carry the world into each place. Objects that can't be placed are erased first, so that
 * entries, rooms and packed corners share their index with the list.
 */
#include "game/ships/aero/reentry/AeroManager.h"

#include <algorithm>

#include "engine/math/Bounds.h"
#include "engine/math/RectanglePacker.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/aero/reentry/ReentryColliders.h"

namespace {
constexpr double unitsPerMetre = 100;
constexpr double roomBehind = 100;  // metres down the stream

struct PackEntry {
    Matrix4 airstreamRotation{1};  // from the world into the wind, which blows along +z
    Bounds footprint;
};

Matrix4 Turn(const Rotation& rotation) { return Matrix4(glm::mat4_cast(rotation)); }

Bounds BoundsAlong(const ObjectData& object, const Matrix4& turn) {
    Bounds box;
    for (const auto& [part, shape] : object.colliders) {
        const Matrix4 toWind = turn * shape->holder->transform.localToWorld();
        for (const Vector3& vertex : shape->data->vertices)
            box.Add(FromGlm(glm::dvec3(toWind * glm::dvec4(vertex, 1))));
    }
    return box;
}

// Upright or rolled by 45 degrees, whichever takes less room.
PackEntry EntryFor(const ObjectData& object) {
    // The wind blows against the way of flight, hence the minus. Turned onto +z, it leaves the
    // foremost point with the lowest z.
    const Matrix4 upright = Turn(FromTo(-Double3(object.airstreamDirection), Double3::forward));
    // The roll about z comes after the turn, so depth is unchanged. A thin wing of 10 m that lies
    // slanted takes about 7 by 7 m upright, and hardly any area rolled.
    const Matrix4 rolled = Turn(AngleAxis(45, Double3::forward)) * upright;
    const Bounds straight = BoundsAlong(object, upright), slanted = BoundsAlong(object, rolled);
    const auto area = [](const Bounds& box) { return box.size().x * box.size().y; };
    return area(straight) > area(slanted) ? PackEntry{rolled, slanted} : PackEntry{upright, straight};
}

glm::ivec2 RoomFor(const Bounds& footprint, double margin) {
    const Double3 size = footprint.size();
    // Cut down to whole units: 3.256 m and a margin of 1 m give 425.
    return {int((size.x + margin) * unitsPerMetre), int((size.y + margin) * unitsPerMetre)};
}
}

AeroAtlas AeroManager::RunPacker(std::vector<ObjectData>& objects, float margin) {
    std::erase_if(objects, [](const ObjectData& object) {
        return object.colliders.empty() || glm::length(object.airstreamDirection) < 1e-5f;
    });
    std::vector<PackEntry> entries;
    std::vector<glm::ivec2> rooms;
    AeroAtlas atlas;
    for (const ObjectData& object : objects) {
        // This reference holds only until the next emplace_back, which may move the entries.
        const PackEntry& entry = entries.emplace_back(EntryFor(object));
        rooms.push_back(RoomFor(entry.footprint, margin));
        atlas.size.z = std::max(atlas.size.z, entry.footprint.size().z + roomBehind);
    }
    const PackedRectangles packed = PackRectangles(rooms);
    atlas.size.x = packed.size.x / unitsPerMetre, atlas.size.y = packed.size.y / unitsPerMetre;

    // The floor of 0.01 keeps the division finite for an atlas without extent; depth stays in
    // metres.
    const glm::dvec3 toPart(1 / std::max(atlas.size.x, 0.01), 1 / std::max(atlas.size.y, 0.01), 1);
    for (std::size_t i = 0; i < objects.size(); ++i) {
        const glm::dvec2 corner = glm::dvec2(packed.corners[i]) / unitsPerMetre;
        const glm::dvec2 end = corner + glm::dvec2(rooms[i]) / unitsPerMetre;
        // Half the margin goes on each side, none in depth, so the foremost point lands on z = 0.
        // With a corner at 5, a margin of 2 and a lowest x of -3 the shift is 9, and -3 lands on
        // 6.
        const Double3 place = Double3(corner.x + margin / 2, corner.y + margin / 2, 0) - entries[i].footprint.lowest;
        objects[i].aeroMatrix = glm::translate(Matrix4(1), ToGlm(place)) * entries[i].airstreamRotation;
        objects[i].uvMatrix = glm::scale(Matrix4(1), toPart) * objects[i].aeroMatrix;
        objects[i].depthUvRect = {corner.x * toPart.x, corner.y * toPart.y, end.x * toPart.x, end.y * toPart.y};
    }
    return atlas;
}
