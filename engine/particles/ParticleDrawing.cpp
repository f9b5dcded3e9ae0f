/*
 * Turns particles into sprites placed relative to a camera and issues one drawing per camera. For
 * each camera that shows depth, Draw makes an Eye, feeds it the systems on the layers that camera
 * sees, has the gathered sprites sorted, and passes them through Fill into a buffer for ExtraDraw.
 * Eye::Take works out size, direction and fading, with ParticleLook::At giving colour, cover and
 * glow for the age.
 */
#include "engine/particles/ParticleDrawing.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/SpriteSheet.h"
#include "engine/scene/SceneObject.h"

// Blends the two moments around an age and holds the first and last beyond the ends. There has to
// be at least one moment.
ParticleLook::Moment ParticleLook::At(float age) const {
    std::size_t next = 0;
    while (next < moments.size() && moments[next].age < age) ++next;
    if (next == 0) return moments.front();
    if (next == moments.size()) return moments.back();
    const Moment &a = moments[next - 1], &b = moments[next];
    // The loop leaves a.age < age <= b.age, so the divisor is above zero even if two moments share
    // an age. Between 0.2 and 0.6, an age of 0.3 gives 0.25.
    const float part = (age - a.age) / (b.age - a.age);
    return {age, a.colour + (b.colour - a.colour) * part, a.cover + (b.cover - a.cover) * part,
            a.glow + (b.glow - a.glow) * part};
}

namespace {
constexpr int cornersOfSprite = 18;             // six triangles
constexpr float largest = 0.95f, fades = 0.5f;  // half widths that still show, in half heights of the screen

// As the shader reads it: places from the camera.
struct Sprite {
    // Each vector is followed by one float, which fills rows of four floats. Order and types must
    // stay in step with the shader.
    Vector3 place;
    float soft;  // metres
    Vector3 across;
    float cell;
    Vector3 up;
    float kind;
    Vector3 colour;
    float cover;
    float glow, adds, ground, distance;
};

// One camera's view, copied once, and the sprites gathered for it. Take every system first, then
// call Sorted, so that particles of different systems are ordered among each other.
class Eye {
public:
    explicit Eye(const Camera& camera)
        : place(camera.transform().position()),
          right(camera.transform().right()),
          up(camera.transform().up()),
          forward(camera.transform().forward()),
          tangent(std::tan(camera.fieldOfView * degrees / 2)),
          nearest(camera.nearPlane) {}

    void Take(const ParticleSystem& system) {
        // Systems that do not advance themselves are drawn ahead by the time since the last step,
        // so that their particles also move between steps.
        const double ahead = system.advancesItself ? 0 : Clock::sinceStep;
        const Rotation turn = system.transform().rotation();
        for (const Particle& particle : const_cast<ParticleSystem&>(system).particles())
            Take(system, particle, ahead, turn);
    }

    const std::vector<Sprite>& Sorted() {
        std::ranges::sort(sprites, std::greater(), &Sprite::distance);
        return sprites;
    }

private:
    void Take(const ParticleSystem& system, const Particle& particle, double ahead, const Rotation& turn) {
        const ParticleLook& look = system.look;
        // Age as a share of the lifetime. The time added ahead can carry it past the end, hence
        // the cap at 1.
        const float age = std::min((particle.age + float(ahead)) / particle.lifetime, 1.0f);
        const ParticleLook::Moment moment = look.At(age);
        const float half = particle.size * look.WidthAt(age) / 2;
        // Subtracted in double precision before it becomes a float, which keeps small offsets
        // exact far from the origin.
        Double3 from = particle.position + particle.velocity * ahead - place;
        // The lower limit keeps soft above zero even where the look asks for no softness.
        Sprite sprite{.soft = std::max(look.soft * half, 1e-3f),
                      .cell = float(SpriteSheet::CellOf(look.sprite, particle.variant)),
                      .kind = float(look.sprite),
                      .colour = moment.colour,
                      .cover = moment.cover * system.cover,
                      .glow = moment.glow,
                      .adds = look.blend == ParticleLook::Blend::Add ? 1.0f : 0.0f};
        if (look.ground) {
            // A known ground colour is multiplied in here and the flag stays 0; without one the
            // flag goes out as 1.
            sprite.ground = system.groundColour ? 0 : 1;
            if (system.groundColour) sprite.colour *= *system.groundColour;
        }
        if (look.facing == ParticleLook::Facing::Way) {
            const Double3 way = (particle.velocity - system.carrier) * double(look.stretch);
            // The middle moves back by half the streak, so the particle is near its front end. At
            // 10 m/s past the carrier and a stretch of 0.1 the way is 1 m; with half at 0.05, `up`
            // is 0.55 long.
            from -= way * 0.5;
            const Double3 along = way.sqrMagnitude() > 1e-12 ? way.normalized() : up;
            // Square to both the motion and the line of sight, so the streak shows its broad side.
            // Flying straight along that line leaves no side, and the camera's right steps in.
            const Double3 side = Double3::Cross(along, from).normalized();
            sprite.across = (side == Double3::zero ? right : side) * half;
            sprite.up = along * (way.magnitude() / 2 + half);
        } else {
            // In radians. It uses the true age with the time ahead, not the capped share.
            const double angle = particle.turn + particle.spin * (particle.age + ahead);
            const bool lies = look.facing == ParticleLook::Facing::Ground;
            // Lying sprites are spanned by the system's own right and forward axes, others by the
            // camera's right and up.
            const Double3 x = lies ? turn * Double3::right : right, y = lies ? turn * Double3::forward : up;
            sprite.across = (x * std::cos(angle) + y * std::sin(angle)) * half;
            sprite.up = (y * std::cos(angle) - x * std::sin(angle)) * half;
        }
        sprite.place = from;
        // Depth along the view, not the straight distance, because the size on screen depends on
        // depth.
        sprite.distance = float(Double3::Dot(from, forward));
        // Leaves out what is nearer than the near plane, and with it depths of zero or less that
        // would spoil the division below.
        if (sprite.distance < nearest) return;
        // Half a width over half the screen's height at that depth. A half width of 1 m at 2 m
        // with a 60 degree view gives 0.87, and the next line cuts the cover to about 0.19 of
        // itself.
        const float share = half / (sprite.distance * float(tangent));
        sprite.cover *= std::clamp((largest - share) / (largest - fades), 0.0f, 1.0f);
        // What can hardly be seen is dropped before it costs sorting and upload.
        if (sprite.cover > 0.002f) sprites.push_back(sprite);
    }

    const Double3 place, right, up, forward;
    const double tangent, nearest;
    std::vector<Sprite> sprites;
};

// Keeps a buffer for each drawn camera between calls, so one camera's sprites do not overwrite
// another's.
std::shared_ptr<GpuBuffer> Fill(std::size_t camera, const std::vector<Sprite>& sprites) {
    static std::vector<std::shared_ptr<GpuBuffer>> buffers;
    if (buffers.size() <= camera) buffers.resize(camera + 1);
    std::shared_ptr<GpuBuffer>& buffer = buffers[camera];
    // Grows to twice the need and does not shrink: 10 sprites get room for 256, 300 get 600.
    if (!buffer || buffer->count < int(sprites.size()))
        buffer = std::make_shared<GpuBuffer>(std::max<int>(256, int(sprites.size()) * 2), int(sizeof(Sprite)));
    buffer->Set(sprites);
    return buffer;
}
}

void ParticleDrawing::Draw() {
    if (!Graphics::IsRunning()) return;
    // Made on the first call that gets past the check above, so not before graphics run.
    static const auto material = std::make_shared<Material>("Particles");
    std::size_t number = 0;
    for (Camera* camera : Camera::All()) {
        if (!camera->showsDepth) continue;
        Eye eye(*camera);
        // The shift comes before the &, so a system on layer 3 needs bit 3 of the camera's mask.
        for (const ParticleSystem* system : ParticleSystem::All())
            if (camera->layers >> system->object().layer & 1) eye.Take(*system);
        const std::vector<Sprite>& sprites = eye.Sorted();
        if (sprites.empty()) continue;
        ExtraDrawing drawing{.material = material, .corners = int(sprites.size()) * cornersOfSprite, .camera = *camera};
        // The number rises just for cameras that have sprites, which keeps the buffers without
        // gaps.
        drawing.values.Set("Sprites", BufferPointer(Fill(number++, sprites)));
        drawing.values.Set("_Sheet", TexturePointer(SpriteSheet::Get()));
        // Up is against gravity; without gravity the fixed up direction is used.
        const Double3 up = -ParticleSystem::air.gravity.normalized();
        drawing.values.Set("_Up", up == Double3::zero ? Double3::up : up);
        ExtraDraw(std::move(drawing));
    }
}
