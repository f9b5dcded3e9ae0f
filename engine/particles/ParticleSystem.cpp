/*
 * Keeps a list of the enabled systems and, once a frame, advances them, trims the oldest particles
 * and has the rest drawn. Within one step Advance first moves what already flies, then follows the
 * leader, then emits, because Begin already places a new particle where it should be at the end of
 * the step. Emission compares the object's place with placeBefore, so that is renewed only
 * afterwards. Particles are appended at the end and erased without reordering.
 */
#include "engine/particles/ParticleSystem.h"

#include <algorithm>
#include <utility>

#include "engine/frame/Clock.h"
#include "engine/graphics/Quality.h"
#include "engine/particles/ParticleDrawing.h"
#include "engine/scene/SceneObject.h"

COMPONENT(ParticleSystem)

namespace {
std::vector<ParticleSystem*> systems;
constexpr double rebound = 0.2;
}

const std::vector<ParticleSystem*>& ParticleSystem::All() { return systems; }
void ParticleSystem::OnEnabled() { systems.push_back(this); }
void ParticleSystem::OnDisabled() {
    std::erase(systems, this);
    Clear();
}

// The first one to be called does it for all: then they are drawn together.
void ParticleSystem::OnLateFrame() {
    static std::int64_t drawnIn = -1;
    if (std::exchange(drawnIn, Clock::frame) == Clock::frame) return;
    // Goes through a copy, because Advance may destroy an object, and a system that leaves the
    // list meanwhile must not upset the loop.
    for (ParticleSystem* system : std::vector(systems))
        if (system->advancesItself) system->Advance(Clock::frameStep);
    // Without a card 450 particles may stay instead of 600, counted over all systems together.
    ForgetOldest(Quality::hasCard ? most : most * 3 / 4);
    ParticleDrawing::Draw();
}

// What comes

void ParticleSystem::Play() {
    if (std::exchange(playing, true)) return;
    // A delay of 2 starts the clock at -2, and EmitDuring brings nothing until it has passed 0.
    playTime = -delay.Draw();
    owed = 0;
    KeepWithLeader();
    // Otherwise the first step would take the way from an older place for speed and pass it on as
    // carrier.
    placeBefore = transform().position();
}

void ParticleSystem::Stop() { playing = false; }
void ParticleSystem::Clear() { flying.clear(); }

void ParticleSystem::Emit(int count) {
    KeepWithLeader();
    placeBefore = transform().position();
    for (int i = 0; i < count; ++i) Begin(0);
}

void ParticleSystem::Follow(const SceneObject& object, const Double3& offset, const Rotation& turn) {
    leader = object;
    follows = true;
    leaderOffset = offset;
    leaderTurn = turn;
}

// The offset turns with the leader but isn't scaled by it. A leader that is gone or inactive ends
// the emission, which is why Advance asks for playing again after this call.
void ParticleSystem::KeepWithLeader() {
    if (!follows) return;
    if (!leader || !leader->IsActive()) return Stop();
    const Transform& place = leader->transform;
    transform().SetPose(place.position() + place.rotation() * leaderOffset, place.rotation() * leaderTurn);
}

void ParticleSystem::Advance(double seconds) {
    if (seconds <= 0) return;
    MoveParticles(seconds);
    if (playing) KeepWithLeader();
    if (playing) EmitDuring(seconds);
    placeBefore = transform().position();
    EndWhenDone();
}

// A follower whose leader is gone is destroyed even with WhenDone::Stay, one whose leader is only
// inactive is not. A system that neither plays nor has particles counts as done, so with
// WhenDone::Destroy it needs Play or Emit before its first Advance.
void ParticleSystem::EndWhenDone() {
    if (IsDone() && (whenDone == WhenDone::Destroy || (follows && !leader))) object().Destroy();
}

void ParticleSystem::EmitDuring(double seconds) {
    const double before = std::max(playTime, 0.0), scale = std::sqrt(std::abs(transform().scale().x));
    playTime += seconds;
    if (playTime <= 0) return;
    if (follows) carrier = (transform().position() - placeBefore) / seconds;

    // Only the part of the step after the delay counts: from -0.01 to 0.01 in a step of 0.02 gives
    // 0.01.
    const double length = std::min(playTime - before, seconds);
    owed += std::max(rate, 0.0f) * length;
    // The small addition lets a sum such as 0.9999999 count as a whole particle; owed may then end
    // slightly below 0.
    const int count = int(owed + 1e-6);
    owed -= count;
    // With rate 100, a step of 0.025 and nothing owed, 2.5 are due: two begin 0.015 and 0.005
    // seconds ago, and 0.5 stays owed. The older one comes first.
    for (int i = count; i > 0; --i) Begin((owed + i - 1) / rate);  // each when it was due

    const double round = duration * scale;
    const double start = loops && round > 0 ? std::floor(before / round) * round : 0;
    for (const Burst& burst : bursts) {
        const double due = start + burst.time * scale;
        // A burst belongs to the step that ends at or after its time, so one due exactly at a
        // step's end isn't repeated in the next. The second case lets a burst at time 0 into the
        // very first step.
        if ((due > before || (due == before && before <= 0)) && due <= playTime)
            for (int i = 0; i < burst.count; ++i) Begin(std::min(playTime - due, seconds));
    }
    if (!loops && playTime > round) Stop();
}

// As if it had begun some time ago, where the object was then: fast ones leave an even trail.
void ParticleSystem::Begin(double ago) {
    const Transform& object = transform();
    const double scale = std::abs(object.scale().x), pace = std::sqrt(scale);
    const ParticleSource::Start start = source.Draw();
    Particle& born = flying.emplace_back();
    // Air takes most of the leader's speed from what a follower lays: at density 0.001 about 1 %
    // of the carrier remains and the rest is wind, at density 0 all of it remains. Without a
    // leader the carrier counts in full.
    const double carried = follows ? ParticleAir::vacuum / (ParticleAir::vacuum + air.density) : 1;
    born.velocity = carrier * carried + air.wind * (1 - carried);
    born.velocity += (start.inScene ? start.way : object.rotation() * start.way) * (speed.Draw() * pace);
    born.position = start.inScene ? start.place : object.position() + object.rotation() * (start.place * scale);
    // Back to where the moving object was at that time; the next line then adds the particle's own
    // flight since.
    if (follows) born.position -= carrier * ago;
    born.position += born.velocity * ago;
    born.age = float(ago);
    born.lifetime = lifetime.Draw() * float(pace);
    born.size = size.Draw() * float(scale);
    born.turn = float(2 * pi) * Chance();
    born.spin = float(spin * degrees) * (2 * Chance() - 1);
    born.variant = Chance();
}

// How they fly. Gravity and air are the same for all of one step, so that the loop over thousands stays short.
struct ParticleSystem::Step {
    // Slowing times the speed against the air is the share of that speed lost in this step.
    double seconds, slowing;
    Double3 fall, wind;
    Floor floor;
    double floorHeight;  // along its normal
};

// The flags are fixed at compile time, so the loop doesn't test them for each particle. Those that
// have ended are only reported here; MoveParticles erases them.
template <bool hasAir, bool hasFloor> bool ParticleSystem::MoveEach(const Step& step) {
    const float older = float(step.seconds);
    bool someEnd = false;
    for (Particle& one : flying) {
        one.age += older;
        someEnd |= one.age >= one.lifetime;
        one.position += one.velocity * step.seconds;
        one.velocity += step.fall;
        if constexpr (hasAir) {
            const Double3 past = one.velocity - step.wind;
            // At 10 m/s against the air and a slowing of 0.02 a fifth is lost. The limit of 1
            // stops a particle at the wind's speed, where a larger share would throw it backwards.
            one.velocity -= past * std::min(double(std::sqrt(float(past.sqrMagnitude()))) * step.slowing, 1.0);
        }
        if constexpr (hasFloor) {
            const Double3& up = step.floor.normal;
            const double height = Double3::Dot(one.position, up) - step.floorHeight;
            if (height >= 0) continue;
            const double sinking = Double3::Dot(one.velocity, up);
            one.position -= up * height;
            // Sinking at 5 m/s becomes rising at 1 m/s, while the speed along the floor stays.
            // This and the height need a normal of length 1.
            if (sinking < 0) one.velocity -= up * (sinking * (1 + rebound));
        }
    }
    return someEnd;
}

void ParticleSystem::MoveParticles(double seconds) {
    if (flying.empty()) return;
    Step step{.seconds = seconds, .slowing = 0, .wind = air.wind, .floor = floor.value_or(Floor{})};
    // Weight counts only where there is air; below vacuum density everything falls with full
    // gravity.
    step.fall = air.gravity * (seconds * (air.density < ParticleAir::vacuum ? 1.0 : double(weight)));
    // Larger objects make particles that slow down less; the lower bound keeps a scale of 0 from
    // dividing by zero.
    if (drag > 0) step.slowing = air.density * drag * seconds / std::max(std::abs(transform().scale().x), 1e-3);
    step.floorHeight = Double3::Dot(step.floor.point, step.floor.normal);
    const bool hasAir = step.slowing > 0, hasFloor = floor.has_value();
    const bool someEnd = hasAir ? (hasFloor ? MoveEach<true, true>(step) : MoveEach<true, false>(step))
                                : (hasFloor ? MoveEach<false, true>(step) : MoveEach<false, false>(step));
    if (someEnd) std::erase_if(flying, [](const Particle& one) { return one.age >= one.lifetime; });
}

void ParticleSystem::MoveAll(const Double3& shift, const Rotation& turn, const Double3& speed, const Double3& spin) {
    const glm::dmat3 axes = glm::mat3_cast(turn);
    const auto turned = [&](const Double3& way) { return FromGlm(axes * ToGlm(way)); };
    for (ParticleSystem* system : systems) {
        for (Particle& one : system->flying) {
            one.position = turned(one.position) + shift;
            // Uses the position already moved by the line above, so the order matters.
            one.velocity = turned(one.velocity) + speed + Double3::Cross(spin, one.position);
        }
        // Moved along too, or the next step would take the shift of the origin for motion of the
        // object.
        system->placeBefore = turned(system->placeBefore) + shift;
        system->carrier = turned(system->carrier) + speed + Double3::Cross(spin, system->placeBefore);
        if (system->floor) system->floor = {turned(system->floor->point) + shift, turned(system->floor->normal)};
    }
}

void ParticleSystem::ForgetOldest(int most) {
    std::size_t count = 0;
    for (const ParticleSystem* system : systems) count += system->flying.size();
    if (count <= std::size_t(most)) return;
    std::vector<float> ages;
    for (const ParticleSystem* system : systems)
        for (const Particle& one : system->flying) ages.push_back(one.age);
    // Afterwards the entry at index `most` is the age at which the limit falls. The early return
    // above guarantees that this index exists.
    std::ranges::nth_element(ages, ages.begin() + most);
    const float oldest = ages[std::size_t(most)];
    auto equals =
        std::ranges::count_if(ages, [&](float age) { return age < oldest; }) - most;  // that may stay: below 0
    // With most = 3 and ages 1, 2, 2, 2, 5 the limit is age 2 and equals starts at 1 - 3 = -2: two
    // of that age stay, the third and the 5 go. The count is shared by reference, so it runs on
    // from system to system.
    for (ParticleSystem* system : systems)
        std::erase_if(system->flying,
                      [&](const Particle& one) { return one.age > oldest || (one.age == oldest && equals++ >= 0); });
}
