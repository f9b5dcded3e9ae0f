#include "engine/graphics/drawing/ShadowFit.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Quality.h"
#include "engine/scene/SceneObject.h"

namespace {
struct Ball {
    Double3 centre;  // relative to the eye
    double radius;
};

// Around the part of the view between two distances. It stays as large when the camera turns.
Ball BallAround(const Camera& camera, double from, double to) {
    const Matrix4 projection = camera.projection();
    const double slope = std::hypot(1 / projection[0][0], 1 / projection[1][1]);
    const double middle = std::min((from + to) / 2 * (1 + slope * slope), to);
    return {camera.transform().forward() * middle, std::hypot(to - middle, to * slope)};
}

// In the sun's own axes, relative to the eye
Bounds BoxAround(const Camera& camera, double from, double to, const Rotation& toSun) {
    Bounds box;
    const Matrix4 projection = camera.projection();
    for (int corner = 0; corner < 8; ++corner) {
        const double distance = corner & 1 ? to : from;
        const Double3 place{(corner & 2 ? 1 : -1) / projection[0][0] * distance,
                            (corner & 4 ? 1 : -1) / projection[1][1] * distance, distance};
        box.Add(toSun * (camera.transform().rotation() * place));
    }
    return box;
}

// A parallel view of a box, along z. Depth goes from 1 at its near side to 0.
Matrix4 ViewOf(const Bounds& box) {
    const Double3 middle = box.centre(), half = box.size() * 0.5;
    Matrix4 view(0);
    view[0][0] = 1 / half.x;
    view[1][1] = 1 / half.y;
    view[2][2] = -0.5 / half.z;
    view[3] = {-middle.x / half.x, -middle.y / half.y, box.highest.z * 0.5 / half.z, 1};
    return view;
}

// How far away along the view everything is that can be seen.
std::pair<double, double> DistancesOf(const Bounds& seen, const Camera& camera) {
    const Double3 forward = camera.transform().forward(), half = seen.size() * 0.5;
    const double middle = Double3::Dot(forward, seen.centre() - camera.transform().position());
    const double reach = std::abs(forward.x) * half.x + std::abs(forward.y) * half.y + std::abs(forward.z) * half.z;
    return {middle - reach, middle + reach};
}

double EndOf(int cascade, int count) {
    if (cascade == count - 1) return 1;
    return count == 2 ? Quality::cascadeSplit2 : Quality::cascadeSplits4[cascade];
}

ShadowFit Fit(const Ball& ball, const Double3& eye, const Rotation& toSun) {
    // Grows in steps, so that small changes of what is seen leave the map alone.
    const double radius = std::exp2(std::ceil(std::log2(std::max(ball.radius, 1e-3)) * 4) / 4),
                 grain = radius * 2 / Quality::ShadowPixels();
    // The map moves in whole pixels over the world, so that edges don't crawl when the camera moves.
    Double3 middle = toSun * (eye + ball.centre);
    middle.x = std::round(middle.x / grain) * grain;
    middle.y = std::round(middle.y / grain) * grain;
    middle -= toSun * eye;
    ShadowFit fit;
    fit.width = radius * 2;
    fit.depth = radius * 4;  // further towards the sun than away from it
    fit.toScreen =
        ViewOf({middle - Double3{radius, radius, radius * 3}, middle + Double3::one * radius}) * glm::mat4_cast(toSun);
    return fit;
}
}

std::vector<ShadowFit> ShadowFit::Cascades(const Camera& camera, const Rotation& sun, const Bounds& seen) {
    const Double3 eye = camera.transform().position();
    const Rotation toSun = Inverse(sun);
    std::vector<ShadowFit> fits;
    if (camera.orthographicSize > 0) {
        fits.push_back(Fit({seen.centre() - eye, seen.radius()}, eye, toSun));
        fits[0].receivers = fits[0].toScreen;
        fits[0].end = camera.farPlane;
        return fits;
    }
    const int count = Quality::shadowCascades < 2 ? 1 : Quality::shadowCascades < 4 ? 2 : 4;
    const double furthest = std::min(Quality::shadowDistance, camera.farPlane);
    const auto [nearest, last] = DistancesOf(seen, camera);
    double from = camera.nearPlane;
    for (int i = 0; i < count; ++i) {
        const double to = std::max(furthest * EndOf(i, count), from * 1.01);
        const double first = std::clamp(nearest, from, to * 0.999), end = std::clamp(last, first * 1.001, to);
        fits.push_back(Fit(BallAround(camera, first, end), eye, toSun));
        fits[i].receivers = ViewOf(BoxAround(camera, first, end, toSun)) * glm::mat4_cast(toSun);
        fits[i].end = to;
        from = to;
    }
    return fits;
}
