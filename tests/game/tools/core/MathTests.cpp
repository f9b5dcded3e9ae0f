/*
 * Checks the number helpers against values worked out by hand: rounding, distances, crossings, and
 * the sense in which vectors and matrices turn.
 */
#include <gtest/gtest.h>

#include "engine/math/Rotation.h"
#include "game/tools/core/numbers/MathUtility.h"
#include "game/tools/core/numbers/Matrix2_Double3.h"
#include "game/tools/core/numbers/Matrix3x3_Double.h"

TEST(MathUtility, RoundsExactHalvesToTheEvenNeighbour) {
    const struct {
        double value;
        int digits;
        double rounded;
    } digits[] = {{2.5, 0, 2}, {3.5, 0, 4}, {-2.5, 0, -2}, {-3.5, 0, -4}, {1.26, 1, 1.3}, {-0.2, 0, 0}};
    for (const auto& [value, count, rounded] : digits) EXPECT_EQ(MathUtility::RoundToDigits(value, count), rounded);
    // 7.5 / 5 is 1.5 and 12.5 / 5 is 2.5; both go to the even 2, hence 10 twice.
    const float steps[][3] = {{7.5f, 5, 10}, {12.5f, 5, 10}, {0.3f, 0.25f, 0.25f}};
    for (const auto& [value, step, rounded] : steps) EXPECT_EQ(MathUtility::RoundToStep(value, step), rounded);
}

TEST(MathUtility, MeasuresTheGapBetweenRectangles) {
    // The gap is 13 - 10 = 3 across and 14 - 10 = 4 along y, so 5 on the diagonal.
    EXPECT_EQ(MathUtility::RectDistance({0, 0, 10, 10}, {13, 14, 5, 5}), 5);
    EXPECT_EQ(MathUtility::RectDistance({13, 14, 5, 5}, {0, 0, 10, 10}), 5);
    EXPECT_EQ(MathUtility::RectDistance({0, 0, 10, 10}, {9, -20, 5, 50}), 0);
}

TEST(MathUtility, FindsWhereASegmentCrossesAPlane) {
    const Vector3 up(0, 1, 0);
    Vector3 hit;
    // Normal and point are both up, which makes the plane y = 1.
    EXPECT_TRUE(MathUtility::SegmentPlaneIntersection({2, 3, 0}, {2, 1, 0}, up, up, hit));  // ends on it
    EXPECT_EQ(hit, Vector3(2, 1, 0));
    EXPECT_FALSE(MathUtility::SegmentPlaneIntersection({2, 3, 0}, {2, 1.1f, 0}, up, up, hit));
    // A segment that lies in the plane has no single crossing and counts as none.
    EXPECT_FALSE(MathUtility::SegmentPlaneIntersection({2, 1, 0}, {5, 1, 0}, up, up, hit));
}

TEST(Double3, TurnsXTowardsZAboutY) {
    EXPECT_LT(Double3::Distance(Double3::right.RotateY(pi / 2), Double3::forward), 1e-15);
    EXPECT_LT(Double3::Distance(Double3::right.RotateZ(pi / 2), Double3::up), 1e-15);
    EXPECT_LT(Double3::Distance(Double3::up.RotateX(pi / 2), Double3::forward), 1e-15);
}

TEST(Double3, KeepsTheDirectionOfTheSmallestSteps) {
    EXPECT_EQ(Double3(0, 6e-6, 8e-6).normalized().ToString(), "(0, 0.6, 0.8)");
    // Double2 gives zero for a length of 5e-6, whereas Double3 still finds a direction at 1e-5.
    EXPECT_EQ(Double2(3e-6, 4e-6).normalized(), Double2::zero);
    // The square of 1e-300 underflows to 0, so a plain root of the summed squares would find no
    // length.
    EXPECT_EQ(Double3(1e-300, 0, 0).normalized(), Double3::right);
}

TEST(Matrices, APlanetsFrameTurnsThereAndBack) {
    const Double3 place(3, -4, 12);
    const double c = std::cos(0.7), s = std::sin(0.7);
    const Matrix3x3_Double spin{c, 0, -s, 0, 1, 0, s, 0, c}, tilt{1, 0, 0, 0, c, -s, 0, s, c};
    // The right factor acts first: spin about Y, then tilt about X, in the order of the calls
    // below.
    const Matrix3x3_Double frame = tilt * spin;
    EXPECT_LT(Double3::Distance(frame * place, place.RotateY(0.7).RotateX(0.7)), 1e-14);
    EXPECT_LT(Double3::Distance(frame.Inverse() * (frame * place), place), 1e-14);
    // The second row is twice the first, so the determinant is 0 and there is no inverse.
    EXPECT_THROW((Matrix3x3_Double{1, 2, 3, 2, 4, 6, 0, 0, 1}.Inverse()), std::domain_error);
    // The order of the axes decides the sign: x cross z is -y.
    EXPECT_EQ((Matrix2_Double3{Double3::right, Double3::forward}.Up()), -Double3::up);
}
