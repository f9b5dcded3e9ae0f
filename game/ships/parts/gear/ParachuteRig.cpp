/*
 * Moves one canopy as a point under gravity and drag, and turns and scales its cloth to match.
 * Step integrates the velocity and then splits: Hold while the rope is taut, free growth while it
 * is slack, with LieDown added when the rocket stands. PushApart then corrects velocities, and
 * ApplyToScene draws canopy and lines from the state that results. Enabled rigs enter themselves
 * in static lists by kind, through which PushApart finds neighbours, those of other parts too.
 */
#include "game/ships/parts/gear/ParachuteRig.h"

#include <algorithm>

#include "engine/graphics/LineStrip.h"
#include "game/space/planets/AirflowData.h"

DEFINE_FIELDS(ParachuteRig, drogue, attachment, animationScaler, canopy, strings, stringsBase, meshRenderer, width,
              stringCount, stringBaseLength, maxLength)
COMPONENT(ParachuteRig)

namespace {
constexpr double leastWidth = 2;                  // metres that the air feels of even the smallest
constexpr double turnSpeed = 500;                 // degrees a second
constexpr double roomBetween = 1.02;              // of both widths
constexpr double height = 1.2, flattening = 0.3;  // of the cloth: the wider, the flatter

double TallestAt(double size) { return height - flattening * size; }
}

// Showing

std::vector<Ref<ParachuteRig>>& ParachuteRig::Others() const { return drogue ? drogueInstances : primaryInstances; }
void ParachuteRig::OnEnabled() {
    static const auto cord = std::make_shared<Material>("Cord");
    for (const Ref<LineStrip>& lines : {strings, stringsBase})
        if (lines) lines->materials = {cord};
    // OnDisabled looks in the list of the same kind, so drogue must not change while the rig is
    // enabled.
    Others().push_back(this);
}
void ParachuteRig::OnDisabled() { std::erase(Others(), Ref(this)); }

bool ParachuteRig::IsShown() const { return animationScaler->activeSelf(); }

void ParachuteRig::SetShown(bool shown) {
    animationScaler->SetActive(shown);
    if (stringsBase) stringsBase->object().SetActive(shown);
    if (!shown) animationScaler->transform.SetLocalScale(Double3::zero);
}

double ParachuteRig::WorldWidth() const { return width * canopy->transform.scale().x; }

void ParachuteRig::SetSize(double x, double y) {
    animationScaler->transform.SetLocalScale({x, std::min(y, TallestAt(x)), x});
}

// Coming out, and taking its place again

void ParachuteRig::Deploy(int index, const Transform& part) {
    SetShown(true);
    // Index 1 goes right, 2 forward and any other left, so that three canopies don't come out at
    // one point, where PushApart would have no direction.
    const Double3 side = index == 1 ? part.right() : index == 2 ? part.forward() : -part.right();
    attachmentWorldPos = attachment->transform.position();
    canopyWorldPos = attachmentWorldPos + (part.up() + side) * 0.3;
    // Lets the first Step start from the velocity of the anchor.
    canopyWorldVel.reset();
    animationScaler->transform.SetRotation(part.rotation());
    animationScaler->transform.SetLocalScale({0.1, 0.2, 0.1});
}

void ParachuteRig::Place(int index, int count, double size, const Double3& attachPoint, const Double3& velocity,
                         const Transform& part) {
    Double3 rope = part.up() * maxLength;
    // Several stand on a ring of 0.3 m around the place of a lone one: three of them at 0, 120 and
    // 240 degrees.
    const double turn = 2 * pi / count * index;
    if (count > 1) rope += part.right() * (0.3 * std::cos(turn)) + part.forward() * (0.3 * std::sin(turn));
    attachmentWorldPos = attachPoint;
    canopyWorldPos = attachPoint + rope;
    canopyWorldVel = velocity;
    animationScaler->transform.LookAlong(Double3::ProjectOnPlane(part.forward(), rope.normalized()), rope);
    SetSize(size, TallestAt(size));
}

void ParachuteRig::ShiftBy(const Double3& offset, bool isVelocityOffset) {
    if (isVelocityOffset) {
        if (canopyWorldVel) *canopyWorldVel += offset;
        return;
    }
    attachmentWorldPos += offset;
    canopyWorldPos += offset;
}

// Flying

void ParachuteRig::Step(const Stage& stage, const Double3& anchorVelocity, const Surroundings& around) {
    Double3 velocity = canopyWorldVel.value_or(anchorVelocity) + around.gravity * around.seconds;
    const Double3 wind = around.getAirflowSpeed(velocity);
    // Drag goes with the square of this, so a canopy that has just come out is already held back
    // as if its width were 2 m.
    const double speed = wind.magnitude(), reach = std::max(WorldWidth(), leastWidth);
    // The cap below bounds only the canopy's own slowing; Hold passes this drag on to the rocket
    // in full.
    const double drag =
        AirflowData::GetDragPressure(float(speed), around.airDensity) * reach * reach * stage.dragMultiplier;
    // In a step it loses at most half of its speed against the air.
    velocity -= wind.normalized() * std::min(around.seconds * drag / stage.canopyMass, speed / 2);
    canopyWorldVel = velocity;
    canopyWorldPos += velocity * around.seconds;
    if (around.attached) attachmentWorldPos = attachment->transform.position();
    if (around.attached && (canopyWorldPos - attachmentWorldPos).IsLongerThan(maxLength)) {
        Hold(stage, anchorVelocity, drag, around);
    } else {  // a slack one fills, too: else it sinks past a ship that others carry
        const Double3 size = animationScaler->transform.localScale();
        const double growth = around.attached ? stage.growthRate * around.seconds : 0;
        // At its target width the cloth droops by a tenth of its height a second; before that it
        // rises at twice the growth rate. The exact comparison works because the width is clamped
        // to that very value.
        const double rise = size.x == stage.targetSize ? -0.1 * size.y : 2 * stage.growthRate;
        SetSize(std::min(size.x + growth, double(stage.targetSize)), size.y + rise * around.seconds);
        if (around.heightAboveGround) LieDown(anchorVelocity, around);
    }
    Flutter(stage.drogueLook, animationScaler->transform.localScale().x);
}

// The rope is taut: it keeps the canopy at its end, and the air unfolds it.
void ParachuteRig::Hold(const Stage& stage, const Double3& anchorVelocity, double pull, const Surroundings& around) {
    const Double3 rope = (canopyWorldPos - attachmentWorldPos).normalized();
    // The point is set back on a sphere around the start of the rope: found at 25.4 m, it goes to
    // 25 m. Its speed along the rope becomes the anchor's, and only the sideways part stays its
    // own.
    canopyWorldPos = attachmentWorldPos + rope * maxLength;
    canopyWorldVel = anchorVelocity + Double3::ProjectOnPlane(*canopyWorldVel - anchorVelocity, rope);
    around.applyForce(rope * pull);

    Transform& cloth = animationScaler->transform;
    const Rotation along = LookRotation(Double3::ProjectOnPlane(cloth.forward(), rope).normalized(), rope);
    cloth.SetRotation(RotateTowards(cloth.rotation(), along, turnSpeed * around.seconds));
    const double size = std::min(cloth.localScale().x + around.seconds * stage.growthRate, double(stage.targetSize));
    SetSize(size, cloth.localScale().y + 2 * stage.growthRate * around.seconds);
}

// Upright on the ground below a canopy
Double3 ParachuteRig::SlopeBelow(const Double3& up, const Double3& ahead, const Surroundings& around) const {
    // Lowers three points of the edge to the ground and takes the normal of their triangle; the
    // order of the corners decides to which side it points. Needs heightAboveGround, as calling an
    // empty std::function throws.
    Double3 edge[3];
    for (int i = 0; i < 3; ++i) {
        edge[i] = canopyWorldPos + AngleAxis(120 * i, up) * ahead * WorldWidth();
        edge[i] -= up * around.heightAboveGround(edge[i]);
    }
    return Double3::Cross(edge[1] - edge[0], edge[2] - edge[0]).normalized();
}

// The rocket stands: the canopy sails aside and settles flat on the ground.
void ParachuteRig::LieDown(const Double3& anchorVelocity, const Surroundings& around) {
    constexpr double beside = 3, sailing = 4, levelling = 30;  // metres, m/s, degrees a second
    constexpr double flat = 0.1, collapse = 0.5;               // height of the cloth, and how fast it sinks to that
    const Double3 up = -around.gravity.normalized();
    Transform& cloth = animationScaler->transform;
    const Double3 ahead = Double3::ProjectOnPlane(cloth.forward(), up).normalized();
    const Double3 slope = SlopeBelow(up, ahead, around);
    const Rotation lying = LookRotation(Double3::ProjectOnPlane(ahead, slope).normalized(), slope);
    cloth.SetRotation(RotateTowards(cloth.rotation(), lying, levelling * around.seconds));

    const Double3 way = Double3::ProjectOnPlane(canopyWorldPos - attachmentWorldPos, up);
    // A width of 2 at 1 m aside leaves 2 + 3 - 1 = 4 m to go, at no more than 4 m/s. Beyond 5 m
    // this is negative and gets clamped to 0.
    const double missing = WorldWidth() + beside - way.magnitude();
    canopyWorldPos +=
        (way.IsLongerThan(0.1) ? way.normalized() : ahead) * std::clamp(missing, 0.0, sailing * around.seconds);
    // Hides the constant of the same name: this is the canopy's height over the ground. If it is
    // negative, the canopy has sunk in and is lifted back out below.
    const double height = around.heightAboveGround(canopyWorldPos);
    if (height > 0) return;
    canopyWorldPos -= up * height;
    canopyWorldVel = anchorVelocity;
    // While a main canopy still widens, Step raises it by 0.5 a second, just as much as this takes
    // away, so it flattens only once it has the width of its stage.
    SetSize(cloth.localScale().x, std::max(flat, cloth.localScale().y - collapse * around.seconds));
}

void ParachuteRig::PushApart(double strength, double seconds) {
    for (const Ref<ParachuteRig>& other : Others()) {
        if (!other || other == this || !other->IsShown() || !other->canopyWorldVel || !canopyWorldVel) continue;
        const Double3 way = other->canopyWorldPos - canopyWorldPos;
        const double distance = way.magnitude(), room = (WorldWidth() + other->WorldWidth()) * roomBetween;
        if (distance >= room) continue;
        const bool approach = Double3::Dot(way, *other->canopyWorldVel - *canopyWorldVel) < 0;
        // Two widths of 2 m need 4.08 m of room. At 2.04 m half of it is missing: 0.5 * 100 * a
        // strength of 2 changes each speed by 100 m/s per second, or by 150 while they near each
        // other.
        const Double3 push =
            way.normalized() * ((room - distance) / room * (approach ? 150 : 100) * strength * seconds);
        *canopyWorldVel -= push;
        *other->canopyWorldVel += push;
    }
}

// The picture

void ParachuteRig::ApplyToScene() {
    transform().SetPosition(attachmentWorldPos);
    // After the rig itself, since moving that can carry the canopy along. The strings come last,
    // as they convert points by these transforms.
    canopy->transform.SetPosition(canopyWorldPos);
    PositionStrings();
}

// Both wobble: small and closed ones most.
void ParachuteRig::Flutter(bool drogueLook, double size) {
    if (!meshRenderer) return;
    const double open = std::clamp(size, 0.0, 1.0);
    PropertyBlock look = meshRenderer->block();
    look.Set("_Noise_Strength_X", float(drogueLook ? 5 : 3 + (0.8 - 3) * open));
    look.Set("_Noise_Strength_Y", float(drogueLook ? 5 : 1 + (0.8 - 1) * open));
    meshRenderer->SetBlock(look);
}

// Point, edge, edge, point, edge, edge ... back to the point
void ParachuteRig::Layout() {
    if (!strings) return;
    strings->points.clear();
    const auto edge = [&](int i) {
        const double turn = 2 * pi * i / stringCount;
        return Vector3(std::cos(turn) * width, 0, std::sin(turn) * width);
    };
    // 24 strings give 12 groups of three points, and 37 points with the closing one. With an odd
    // count the last edge is left out.
    for (int i = 0; i + 1 < stringCount; i += 2)
        for (const Vector3& point : {Vector3(0, -10, 0), edge(i), edge(i + 1)}) strings->points.push_back(point);
    strings->points.emplace_back(0, -10, 0);
}

void ParachuteRig::PositionStrings() {
    const Double3 rope = canopyWorldPos - attachmentWorldPos;
    // Taken as a share of the rope, 5 / 25 = 0.2, so the point where the lines part moves in when
    // the canopy hangs slack.
    const Double3 meeting = attachmentWorldPos + rope * std::clamp(stringBaseLength / maxLength, 0.f, 1.f);
    if (strings) {
        if (strings->points.empty()) Layout();
        const Vector3 local = strings->transform().PointToLocal(meeting);
        // Steps by three to match the groups that Layout makes; this reaches the closing point,
        // too.
        for (std::size_t i = 0; i < strings->points.size(); i += 3) strings->points[i] = local;
    }
    if (stringsBase)
        stringsBase->points = {Vector3(0),
                               Vector3(stringsBase->transform().PointToLocal(meeting + rope.normalized() * 0.1))};
}
