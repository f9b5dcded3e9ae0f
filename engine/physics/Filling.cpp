/*
 * Does the sums behind mass and inertia, holding a solid as its volume and its first and second
 * moments about an origin. Such sums simply add up, so a body of many parts is found by placing
 * each part in one common space and adding them. Only InertiaAbout brings in a mass, spread evenly
 * over the volume.
 */
#include "engine/physics/Filling.h"

namespace {
glm::dmat3 Product(const Double3& a, const Double3& b) { return glm::outerProduct(ToGlm(a), ToGlm(b)); }
glm::dmat3 Diagonal(double x, double y, double z) { return {x, 0, 0, 0, y, 0, 0, 0, z}; }
}

Filling Filling::Placed(const Double3& place, const Rotation& turn) const {
    const glm::dmat3 r = glm::mat3_cast(turn);
    const Double3 turned = FromGlm(r * ToGlm(moment));
    return {volume, turned + place * volume,
            r * spread * glm::transpose(r) + Product(place, turned) + Product(turned, place) +
                Product(place, place) * volume};
}

Filling Filling::Scaled(const Double3& scale) const {
    // The volume stays positive under mirroring. With scale (-2, 1, 1) it doubles, the moment's x
    // grows by -4 and the spread's xx by 8.
    const double more = std::abs(scale.x * scale.y * scale.z);
    const glm::dmat3 s = Diagonal(scale.x, scale.y, scale.z);
    return {volume * more, Scale(moment, scale) * more, s * spread * s * more};
}

void Filling::Add(const Filling& other) {
    volume += other.volume;
    moment += other.moment;
    spread += other.spread;
}

Double3 Filling::InertiaAbout(const Double3& centre, double mass) const {
    // Ball(1) has volume enough, so this calls itself only once and gives 0.4 times the mass on
    // each axis.
    if (volume < 1e-12) return Ball(1).InertiaAbout(Double3::zero, mass);  // without a shape: a ball of 1 m
    const Filling about = Placed(-centre, NoRotation());
    const double x = about.spread[0][0], y = about.spread[1][1], z = about.spread[2][2];
    return Double3(y + z, x + z, x + y) * (mass / volume);
}

Filling Filling::Box(const Double3& size) {
    const double volume = size.x * size.y * size.z, each = volume / 12;
    return {volume, {}, Diagonal(each * size.x * size.x, each * size.y * size.y, each * size.z * size.z)};
}

Filling Filling::Ball(double radius) {
    const double volume = 4 * pi / 3 * radius * radius * radius, each = volume * radius * radius / 5;
    return {volume, {}, Diagonal(each, each, each)};
}

Filling Filling::Capsule(double radius, double length) {
    Filling whole = Ball(radius);
    const double half = length / 2;
    // Moves the two half balls apart. The middle of each lies 3/8 of the radius beyond its flat
    // side, hence 2 * 3/8 = 0.75.
    whole.spread[1][1] += whole.volume * half * (half + 0.75 * radius);
    const double tube = pi * radius * radius * length, across = tube * radius * radius / 4;
    whole.Add({tube, {}, Diagonal(across, tube * length * length / 12, across)});
    return whole;
}

Filling Filling::Pyramid(const Double3& a, const Double3& b, const Double3& c) {
    // Negative when the triangle's front faces the origin, so that over a closed surface the parts
    // outside the solid cancel out.
    const double volume = Double3::Dot(a, Double3::Cross(b, c)) / 6;
    const Double3 sum = a + b + c;
    return {volume, sum * (volume / 4),
            (Product(sum, sum) + Product(a, a) + Product(b, b) + Product(c, c)) * (volume / 20)};
}
