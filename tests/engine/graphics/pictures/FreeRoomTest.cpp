#include "engine/graphics/pictures/FreeRoom.h"

#include <gtest/gtest.h>

#include <random>

using namespace Engine;

TEST(FreeRoom, FillsAPageWithoutOverlaps) {
    constexpr int Width = 1024, Height = 512;
    FreeRoom room(Width, Height);
    std::vector<PixelRect> placed;
    std::mt19937 chance(7);
    int filled = 0;
    for (int i = 0; i < 1000; ++i) {
        const int width = 20 + static_cast<int>(chance() % 200),
                  height = 20 + static_cast<int>(chance() % 200);
        const auto corner = room.Place(width, height);
        if (!corner) continue;
        const PixelRect place{corner->first, corner->second, width, height};
        EXPECT_TRUE(place.X >= 0 && place.Y >= 0 && place.X + width <= Width && place.Y + height <= Height);
        for (const PixelRect& other : placed)
            EXPECT_TRUE(place.X >= other.X + other.Width || other.X >= place.X + width ||
                        place.Y >= other.Y + other.Height || other.Y >= place.Y + height);
        placed.push_back(place);
        filled += width * height;
    }
    EXPECT_GT(filled, Width * Height * 9 / 10);
}
