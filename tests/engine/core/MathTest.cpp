#include "engine/core/Math.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Math, AMatrixAndItsInverseUndoEachOther) {
    for (Vec3 turn : {Vec3{0, 0, 0}, Vec3{0, 0, 30}, Vec3{40, -20, 170}}) {
        Matrix m = Matrix::From({3, 4, 5}, turn, {2, -3, 1});
        Vec3 there = m.Point({7, 8, 9});
        Vec3 back = m.Inverse().Point(there);
        EXPECT_NEAR((back - Vec3{7, 8, 9}).Length(), 0, 1e-4);
    }
}

TEST(Math, TurningAboutYShowsTheBack) {
    Matrix m = Matrix::From({}, {0, 180, 0}, {1, 1, 1});
    EXPECT_LT(m.AxisZ.Z, 0);
    EXPECT_EQ(m.Point({1, 2, 0}), Vec3(-1, 2, 0));
}

TEST(Math, HalvesRoundToTheEvenNeighbour) {
    EXPECT_EQ(RoundToInt(0.5f), 0);
    EXPECT_EQ(RoundToInt(1.5f), 2);
    EXPECT_EQ(RoundToInt(-2.5f), -2);
}
