/*
 * Turns the effects file into typed records and finds them by name. Entries takes the known keys
 * of an object and passes each value to Fill, which picks the Read overload for its type; lists,
 * maps and optionals go back into the same overloads. An error gathers its place on the way out
 * through Within. Main reads the file once and keeps the records until the program ends, so the
 * pointers that Flame, System and Effect return stay valid.
 */
#include "game/ships/effects/EffectRecords.h"

#include <algorithm>
#include <set>

#include <nlohmann/json.hpp>

#include "engine/fields/Names.h"
#include "engine/files/Files.h"
#include "engine/graphics/Colour.h"
#include "engine/log/Log.h"

namespace {
// Declared ahead because Take calls it, while its body needs the Read overloads further down.
template <class T> void Fill(const Json& json, T& value);

// An object of which every entry has to be known.
class Entries {
public:
    // Only a reference is kept, so the json has to outlive this object.
    explicit Entries(const Json& json) : json(json) {
        if (!json.is_object()) throw JsonError("an object is wanted");
    }
    template <class T> Entries& Take(const char* name, T& value) {
        // Noted before the search, so that End knows the key whether or not it is there.
        known.insert(name);
        const auto found = json.find(name);
        // A missing key leaves the default that the record was built with.
        if (found == json.end()) return *this;
        try {
            // What goes wrong inside gets this key as its place, and each Take or list further out
            // adds its own.
            Fill(*found, value);
        } catch (const JsonError& error) { throw error.Within(name); }
        return *this;
    }
    void End() const {
        // Has to come after the last Take, as keys not taken by then count as unknown. A misspelt
        // key thus throws instead of quietly leaving a default.
        for (const auto& [name, value] : json.items())
            if (!known.contains(name)) throw JsonError("\"" + name + "\" is unknown");
    }

private:
    const Json& json;
    std::set<std::string> known;
};

float Number(const Json& json) {
    const double value = json::ReadNumber(json);
    // Checked as a double, before narrowing: NaN, infinity and anything beyond a million either
    // way are refused.
    if (!std::isfinite(value) || std::abs(value) > 1e6) throw JsonError("the number is out of all bounds");
    return float(value);
}
float Positive(const Json& json) {
    const float value = Number(json);
    // Zero passes; where it would be wrong, the record checks that itself.
    if (value < 0) throw JsonError("a number from 0 up is wanted");
    return value;
}
Vector3 Linear(const Json& json) {
    // A JsonError goes on as it is. Other exceptions become one, since only a JsonError is given
    // its place on the way out.
    try {
        return Vector3(Colour::FromHex(json::ReadText(json)).Linear());
    } catch (const JsonError&) { throw; } catch (const std::exception&) {
        throw JsonError("a colour like \"#FFB04A\" is wanted");
    }
}
void WantLength(const Json& json, std::size_t least, std::size_t most) {
    const std::size_t size = json::Size(json);
    // Both ends are allowed: with 2 and 3, a list of four throws "2 to 3 values are wanted, not
    // 4".
    if (size < least || size > most)
        throw JsonError(std::to_string(least) + (least == most ? "" : " to " + std::to_string(most)) +
                        " values are wanted, not " + std::to_string(size));
}

void Read(const Json& json, float& value) { value = Number(json); }
void Read(const Json& json, bool& value) { value = json::ReadBool(json); }
void Read(const Json& json, std::string& value) { value = json::ReadText(json); }
void Read(const Json& json, Vector2& value) {
    WantLength(json, 2, 2);
    value = {Number(json[0]), Number(json[1])};
}
// Any Vector3 in a record is therefore written as a colour text, not as three numbers.
void Read(const Json& json, Vector3& colour) { colour = Linear(json); }
void Read(const Json& json, glm::vec4& value) {
    WantLength(json, 4, 4);
    for (int i = 0; i < 4; ++i) value[i] = Number(json[std::size_t(i)]);
}
// Either one number or a pair in rising order: [2, 2] passes, [3, 2] throws.
void Read(const Json& json, Span& span) {
    if (!json.is_array()) {
        span = Positive(json);
        return;
    }
    WantLength(json, 2, 2);
    span = {Positive(json[0]), Positive(json[1])};
    if (span.from > span.to) throw JsonError("the first number is above the second");
}
// Colour, strength, range and last, in that order, as in ["#FFB04A", 2, 30, 0.5].
void Read(const Json& json, GlowRecord& glow) {
    WantLength(json, 4, 4);
    glow = {Linear(json[0]), Positive(json[1]), Positive(json[2]), Positive(json[3])};
}
void Read(const Json& json, ParticleSystem::Burst& burst) {
    WantLength(json, 2, 2);
    burst = {Positive(json[0]), int(json::ReadInteger(json[1], 0, 1000))};
}
void Read(const Json& json, ParticleLook::Moment& moment) {
    WantLength(json, 4, 4);
    moment = {Positive(json[0]), Linear(json[1]), Positive(json[2]), Positive(json[3])};
    // Positive has already refused what is below 0, so both lie from 0 to 1.
    if (moment.age > 1 || moment.cover > 1) throw JsonError("age and cover end at 1");
}
void Read(const Json& json, ParticleSource& source) {
    using enum ParticleSource::Shape;
    static constexpr NamedValue<ParticleSource::Shape> shapes[] = {{"ball", Ball}, {"cone", Cone}, {"ring", Ring}};
    WantLength(json, 2, 3);
    source.shape = ValueOf(shapes, json::ReadText(json[0]));
    source.radius = Positive(json[1]);
    // With two values the angle keeps its default.
    if (json.size() > 2) source.angle = Positive(json[2]);
}
void Read(const Json& json, ParticleLook::Sprite& sprite) {
    using enum ParticleLook::Sprite;
    static constexpr NamedValue<ParticleLook::Sprite> names[] = {{"puff", Puff},  {"wisp", Wisp}, {"glow", Glow},
                                                                 {"ring", Ring},  {"chip", Chip}, {"drop", Drop},
                                                                 {"spray", Spray}};
    sprite = ValueOf(names, json::ReadText(json));
}
void Read(const Json& json, ParticleLook::Facing& facing) {
    using enum ParticleLook::Facing;
    static constexpr NamedValue<ParticleLook::Facing> names[] = {{"camera", Camera}, {"way", Way}, {"ground", Ground}};
    facing = ValueOf(names, json::ReadText(json));
}
void Read(const Json& json, ParticleLook::Blend& blend) {
    static constexpr NamedValue<ParticleLook::Blend> names[] = {{"soft", ParticleLook::Blend::Soft},
                                                                {"add", ParticleLook::Blend::Add}};
    blend = ValueOf(names, json::ReadText(json));
}
void Read(const Json& json, FlameRecord& flame) {
    Entries entries(json);
    entries.Take("radius", flame.radius).Take("length", flame.length).Take("width", flame.width);
    entries.Take("diamonds", flame.diamonds).Take("core", flame.core).Take("body", flame.body);
    entries.Take("edge", flame.edge).Take("thin", flame.thin).Take("glow", flame.glow).End();
    // The overload for float lets 0 and negative numbers through, so the radius is checked here. A
    // missing one passes with its default of 0.1.
    if (flame.radius <= 0) throw JsonError("a number above 0 is wanted", "radius");
}
void Read(const Json& json, SystemRecord& system) {
    Entries entries(json);
    // The look has no object of its own in the file: its keys stand among those of the system.
    ParticleLook& look = system.look;
    entries.Take("sprite", look.sprite).Take("facing", look.facing).Take("blend", look.blend);
    entries.Take("stretch", look.stretch).Take("grow", look.grow).Take("soft", look.soft).Take("ground", look.ground);
    entries.Take("colours", look.moments);
    entries.Take("rate", system.rate).Take("bursts", system.bursts).Take("life", system.life);
    entries.Take("size", system.size).Take("speed", system.speed).Take("from", system.source);
    entries.Take("drag", system.drag).Take("gravity", system.gravity).Take("spin", system.spin);
    entries.Take("vacuum", system.vacuum).End();
    if (look.moments.empty()) throw JsonError("at least one colour is wanted", "colours");
    // Equal ages pass: 0, 0.5, 0.5, 1 is in order, while 0, 1, 0.5 throws.
    if (!std::ranges::is_sorted(look.moments, {}, &ParticleLook::Moment::age))
        throw JsonError("ages have to rise", "colours");
    // Checking the lower end is enough, as a Span's upper end is not below it.
    if (system.life.from <= 0) throw JsonError("a time above 0 is wanted", "life");
}
void Read(const Json& json, EffectRecord& effect) {
    Entries entries(json);
    entries.Take("systems", effect.systems).Take("space", effect.space).Take("duration", effect.duration);
    entries.Take("loop", effect.loop).Take("shake", effect.shake).Take("light", effect.light);
    entries.Take("gradualBursts", effect.gradualBursts).Take("splashScale", effect.splashScale);
    entries.Take("emission", effect.emission).Take("audioClip", effect.audioClip).End();
}
void Read(const Json& json, FlameParticle& trail) {
    if (!json.is_object()) throw JsonError("an object is wanted");
    // The type brings its own table of fields, so names are checked against that instead of
    // through Entries.
    for (const auto& [name, value] : json.items())
        if (!FlameParticle::Fields().Find(name)) throw JsonError("\"" + name + "\" is unknown");
    FlameParticle::Fields().Read(json, &trail);
}
// Adds to the list; Fill has emptied it before. Each value is read in place before the next one is
// added, as growing may move the list and end the reference.
template <class T> void Read(const Json& json, std::vector<T>& list) {
    for (std::size_t i = 0; i < json::Size(json); ++i) try {
            Read(json[i], list.emplace_back());
        } catch (const JsonError& error) { throw error.Within("[" + std::to_string(i) + "]"); }
}
// The key's presence alone switches the option on; the value starts from its defaults.
template <class T> void Read(const Json& json, std::optional<T>& value) { Read(json, value.emplace()); }
// Each record starts from its defaults too, so the file need only name what differs.
template <class T> void Read(const Json& json, std::map<std::string, T, std::less<>>& records) {
    if (!json.is_object()) throw JsonError("an object is wanted");
    for (const auto& [name, one] : json.items()) try {
            Read(one, records[name]);
        } catch (const JsonError& error) { throw error.Within(name); }
}
// Stands below the Read overloads because a template finds those declared before it; one for a
// plain type such as float, added further down, would be missed.
template <class T> void Fill(const Json& json, T& value) {
    // Lists, maps and texts are emptied first, so the file replaces a default instead of adding to
    // it.
    if constexpr (requires { value.clear(); }) value.clear();
    Read(json, value);
}

// Every particle has to end before its effect does, or the rest would vanish at once.
void CheckSystems(const EffectRecords& all, const EffectRecord& effect) {
    // The systems for a vacuum have to meet the same conditions as the usual ones.
    for (const auto* names : {&effect.systems, &effect.space})
        for (const std::string& name : *names) {
            const auto found = all.systems.find(name);
            if (found == all.systems.end()) throw JsonError("\"" + name + "\" is no system");
            float last = 0;
            for (const ParticleSystem::Burst& burst : found->second.bursts) last = std::max(last, burst.time);
            // Counted from the latest burst and the longest life: a burst at 1 s and lives up to 3
            // s need a duration of at least 4. Effects that loop or have an emission are exempt.
            if (!effect.loop && effect.emission == 0 && last + found->second.life.to > effect.duration)
                throw JsonError("\"" + name + "\" lives longer than the effect");
        }
}
}

EffectRecords EffectRecords::Read(std::string_view text) {
    EffectRecords records;
    const Json json = ParseJson(text);
    Entries entries(json);
    entries.Take("flames", records.flames).Take("systems", records.systems).Take("effects", records.effects);
    entries.Take("trails", records.trails).Take("groundColours", records.groundColours);
    entries.Take("nozzleGlowColor", records.nozzleGlowColor).Take("nozzleGlowIntensity", records.nozzleGlowIntensity);
    entries.End();
    // Effects refer to systems by name, so they are checked once everything has been read.
    for (const auto& [name, effect] : records.effects) try {
            CheckSystems(records, effect);
        } catch (const JsonError& error) { throw error.Within("effects." + name); }
    return records;
}

const EffectRecords& EffectRecords::Main() {
    // Read at the first call and not again. A failure is logged and leaves empty records for the
    // rest of the run, so each lookup then finds nothing.
    static const EffectRecords records = [] {
        const auto file = Files::Content() / "effects/effects.json";
        try {
            return Read(Files::ReadText(file));
        } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
        return EffectRecords();
    }();
    return records;
}

namespace {
template <class T> const T* Find(const std::map<std::string, T, std::less<>>& records, std::string_view name) {
    if (const auto found = records.find(name); found != records.end()) return &found->second;
    // Each record type has its own set, so a name missed both as a flame and as an effect is
    // logged for each.
    static std::set<std::string, std::less<>> missed;
    if (missed.emplace(name).second) Log::Warning("There is no effect \"" + std::string(name) + "\"");
    return nullptr;
}
}

const FlameRecord* EffectRecords::Flame(std::string_view name) { return Find(Main().flames, name); }
const SystemRecord* EffectRecords::System(std::string_view name) { return Find(Main().systems, name); }
const EffectRecord* EffectRecords::Effect(std::string_view name) { return Find(Main().effects, name); }

// Copies all but the vacuum, which has to be read from the record. Here gravity becomes the
// system's weight.
void SystemRecord::SetUp(ParticleSystem& system) const {
    system.rate = rate;
    system.bursts = bursts;
    system.lifetime = life;
    system.size = size;
    system.speed = speed;
    system.source = source;
    system.spin = spin;
    system.drag = drag;
    system.weight = gravity;
    system.look = look;
}
