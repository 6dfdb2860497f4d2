#include "game/meta/shop/ShopItem.h"

#include <gtest/gtest.h>

using namespace Zadodir;

TEST(ShopItems, WriteAmountsInGroups) {
    const std::pair<int32_t, const char*> cases[] = {{0, ""},
                                                     {950, "950"},
                                                     {1000, "1000"},
                                                     {1001, "1 001"},
                                                     {250000, "250 000"},
                                                     {1000000, "1000 000"},
                                                     {12345678, "12 345 678"}};
    for (const auto& [amount, text] : cases) EXPECT_EQ(CurrencyText::Grouped(amount), text);
}
