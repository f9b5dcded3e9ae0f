/*
 * Paints sixteen small pictures by formula at the first request and keeps them as one texture.
 * Paint walks over the pixels of a cell, asks a function for normal, thickness and cover at a
 * place from -1 to 1, and packs them into four bytes. The random shapes draw from one generator
 * with a fixed seed, so a change in the order or number of draws alters the random cells painted
 * later. CellOf finds a picture by the table that PaintAll's cell numbers have to match.
 */
#include "engine/particles/SpriteSheet.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <random>

#include <glm/geometric.hpp>

#include "engine/graphics/textures/Texture.h"
#include "engine/math/Rotation.h"

namespace {
// Each first cell plus its number of variants gives the next first cell, and the variants add up
// to the 16 cells of the sheet.
constexpr int firstCells[] = {0, 4, 6, 7, 8, 12, 13}, variants[] = {4, 2, 1, 1, 4, 1, 3};  // by Sprite

struct Pixel {
    Vector3 normal{0, 0, 1};
    float thickness = 0, cover = 0;
};
struct Ball {
    float x, y, z, r;
};

// A smooth rise from 0 to 1. With `from` above `to` it falls instead: Step(1, 0.94f, d) is 1 up to
// 0.94, 0.5 at 0.97 and 0 from 1 on. The two must differ.
float Step(float from, float to, float value) {
    const float part = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
    return part * part * (3 - 2 * part);
}

class Painter {
public:
    Image sheet{SpriteSheet::cells * SpriteSheet::cellPixels, SpriteSheet::cells* SpriteSheet::cellPixels, {}};

    void PaintAll() {
        for (int cell = 0; cell < 4; ++cell) PaintPuff(cell);
        for (int cell : {4, 5})
            Paint(cell, [](float x, float y) {
                // The corners of a cell lie outside the circle, where 1 - d2 is negative; they get
                // no cover.
                const float d2 = x * x + y * y, cover = d2 < 1 ? std::pow(1 - d2, 3.0f) : 0;
                return Pixel{glm::normalize(Vector3(x, y, 0.8f)), cover, cover};
            });
        Paint(6, [](float x, float y) {
            const float d = std::hypot(x, y), g = std::max(1 - d, 0.0f);
            // A wide glow plus a core that ends at a quarter of the radius. In the middle they add
            // up to 1.4, which Paint cuts to 1.
            const float cover = g * g * (0.35f + 0.65f * g) + 0.4f * std::max(0.0f, 1 - 4 * d);
            return Pixel{{0, 0, 1}, cover, cover};
        });
        Paint(7, [](float x, float y) {
            // Brightest at 0.78 and softer inwards than outwards: cover falls to about 0.14 at 0.9
            // outside, but only at 0.48 inside. The Step below brings it to 0 at the rim.
            const float d = std::hypot(x, y), w = (d - 0.78f) / (d > 0.78f ? 0.12f : 0.3f);
            return Pixel{{0, 0, 1}, 0.5f, std::exp(-2 * w * w) * Step(1, 0.94f, d)};
        });
        for (int cell = 8; cell < 12; ++cell) PaintChip(cell);
        Paint(12, [](float x, float y) {
            const float d = std::hypot(x, y);
            return Pixel{glm::normalize(Vector3(x, y, 0.6f)), 1 - d, Step(0.9f, 0.4f, d)};
        });
        for (int cell = 13; cell < 16; ++cell) PaintSpray(cell);
    }

private:
    // Plain arithmetic on the generator's numbers, since the distributions of the standard library
    // may give different results on each platform.
    float Draw(float from, float to) { return from + (to - from) * float(dice() - dice.min()) / float(dice.max()); }

    template <class F> void Paint(int cell, F look) {
        constexpr int size = SpriteSheet::cellPixels;
        // Cell 6 starts at 256 across and 128 up: third column, second row.
        const int left = cell % SpriteSheet::cells * size, low = cell / SpriteSheet::cells * size;
        const auto byte = [](float part) { return std::uint8_t(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
        for (int j = 0; j < size; ++j)
            for (int i = 0; i < size; ++i) {
                // Looks at pixel centres, so the places run from about -0.996 to 0.996 and are
                // never exactly on the border.
                const Pixel pixel = look((i + 0.5f) / size * 2 - 1, (j + 0.5f) / size * 2 - 1);
                const bool isEdge = i == 0 || j == 0 || i == size - 1 || j == size - 1;  // neighbours stay apart
                // The normal's z isn't stored. It follows from x and y, as the looks return
                // normals of length 1 with z above 0.
                sheet.At(left + i, low + j) = {byte(pixel.normal.x * 0.5f + 0.5f), byte(pixel.normal.y * 0.5f + 0.5f),
                                               byte(pixel.thickness), isEdge ? 0 : byte(pixel.cover)};
            }
    }

    // A cloud of balls that melt into each other
    void PaintPuff(int cell) {
        std::vector<Ball> balls = {{0, 0, 0, 0.5f}};
        for (int i = 0; i < 9; ++i) {
            const float turn = float(2 * pi) * (i + Draw(-0.2f, 0.2f)) / 9, away = Draw(0.36f, 0.52f);
            // Values in braces are evaluated from left to right, which keeps the order of the
            // draws fixed.
            balls.push_back({away * std::cos(turn), away * std::sin(turn), Draw(0, 0.1f), Draw(0.22f, 0.35f)});
        }
        for (int i = 0; i < 9; ++i) {
            // The root spreads the balls evenly over the disc; without it they would crowd in the
            // middle.
            const float turn = Draw(0, float(2 * pi)), away = 0.34f * std::sqrt(Draw(0, 1));
            balls.push_back({away * std::cos(turn), away * std::sin(turn), Draw(0.24f, 0.36f), Draw(0.18f, 0.3f)});
        }
        // A soft maximum of the balls' upper surfaces: a single ball gives exactly its own height,
        // none gives 0, and two at 0.5 give about 0.56, which rounds the seams between them.
        const auto height = [&](float x, float y) {
            float sum = 0;
            for (const Ball& ball : balls) {
                const float way = (x - ball.x) * (x - ball.x) + (y - ball.y) * (y - ball.y), r = ball.r * ball.r;
                if (way < r) sum += std::exp(11 * (ball.z + std::sqrt(r - way))) - 1;
            }
            return std::log(1 + sum) / 11;
        };
        Paint(cell, [&](float x, float y) {
            constexpr float near = 0.02f;
            const float h = height(x, y), alongX = height(x + near, y) - h, alongY = height(x, y + near) - h;
            const Vector3 surface = glm::normalize(Vector3(-0.3f * alongX / near, -0.3f * alongY / near, 1));
            // Mixes the bumps with one large dome, so that the puff is lit as a whole as well as
            // in detail.
            return Pixel{glm::normalize(surface + 0.8f * Vector3(x, y, 1.3f)), h / 0.75f,
                         Step(0.08f, 0.7f, h) * Step(1, 0.6f, std::hypot(x, y))};
        });
    }

    // Five sides, flat, with a bevel
    void PaintChip(int cell) {
        std::vector<Vector2> corners;
        for (int i = 0; i < 5; ++i) {
            // Each corner strays at most a quarter of its sector, so they stay in order around the
            // middle. The outward directions below rely on that order.
            const float turn = float(2 * pi) * (i + Draw(-0.25f, 0.25f)) / 5;
            corners.push_back(Vector2(std::cos(turn), std::sin(turn)) * Draw(0.45f, 0.75f));
        }
        Paint(cell, [&](float x, float y) {
            float inside = 1;
            Vector2 out(0);
            for (int i = 0; i < 5; ++i) {
                const Vector2 a = corners[std::size_t(i)], side = corners[std::size_t(i + 1) % 5] - a;
                const Vector2 outwards = glm::normalize(Vector2(side.y, -side.x));
                // Distance to the side's line, negative beyond it; the smallest of the five
                // decides both cover and bevel.
                const float depth = glm::dot(a - Vector2(x, y), outwards);
                if (depth < inside) inside = depth, out = outwards;
            }
            // Flat from 0.16 inwards, leaning more towards the edge, where the normal tilts by 45
            // degrees.
            const float lean = std::clamp(1 - inside / 0.16f, 0.0f, 1.0f);
            return Pixel{glm::normalize(Vector3(out * lean, 1)), 1, Step(-0.01f, 0.02f, inside)};
        });
    }

    // Thin jets from one root at the lower edge, each ending in a drop
    void PaintSpray(int cell) {
        struct Jet {
            Vector2 end;
            float width, drop;
        };
        std::vector<Jet> jets;
        for (int i = 0; i < 15; ++i)
            jets.push_back({{Draw(-0.6f, 0.6f), -1 + 2 * Draw(0.1f, 0.95f)}, Draw(0.015f, 0.04f), Draw(0.025f, 0.05f)});
        Paint(cell, [&](float x, float y) {
            const Vector2 root(0, -1), here(x, y);
            float cover = 0;
            for (const Jet& jet : jets) {
                const Vector2 way = jet.end - root;
                // The nearest place along the jet, 0 at the root and 1 at the end. Ends lie at
                // least 0.2 above the root, so the division is never by zero.
                const float part = std::clamp(glm::dot(here - root, way) / glm::dot(way, way), 0.0f, 1.0f);
                const float away = glm::distance(here, root + way * part);
                // The stream narrows from 1.6 to 0.6 of its width and thins from 0.75 to 0.3 in
                // cover.
                const float stream = Step(jet.width * (1.6f - part), 0, away) * (0.75f - 0.45f * part);
                // Jets lie over each other like layers: two of 0.5 cover 0.75, and the sum never
                // exceeds 1.
                cover = 1 - (1 - cover) * (1 - std::max(stream, Step(jet.drop, 0, glm::distance(here, jet.end))));
            }
            return Pixel{{0, 0, 1}, cover, cover * Step(-1, -0.9f, y) * Step(1, 0.9f, std::abs(x))};
        });
    }

    std::minstd_rand dice{7};
};
}

std::shared_ptr<const Texture> SpriteSheet::Get() {
    // Runs once, even if several threads ask at the same time; later calls share the same texture.
    static const auto sheet = [] {
        Painter painter;
        painter.PaintAll();
        const Image& image = painter.sheet;
        // The copy relies on a pixel being exactly four bytes.
        std::vector<std::byte> bytes(image.pixels.size() * 4);
        std::memcpy(bytes.data(), image.pixels.data(), bytes.size());
        auto made = std::make_shared<Texture>(
            TextureLayout{.format = PixelFormat::Rgba8, .width = image.width, .height = image.height},
            std::move(bytes));
        made->edge = Texture::Edge::Clamp;
        return made;
    }();
    return sheet;
}

// For a kind with 4 variants from cell 8, 0.6 gives cell 10. A variant of exactly 1 would reach
// the next kind, hence the limit.
int SpriteSheet::CellOf(ParticleLook::Sprite sprite, float variant) {
    const auto kind = std::size_t(sprite);
    return firstCells[kind] + std::min(int(variant * float(variants[kind])), variants[kind] - 1);
}
