/*
 * Checks callables that code further up can replace while the code below just calls them. Without
 * a replacement, a call runs the default, or does nothing and returns an empty value such as 0.
 * Assigning {} sets one of them back, and AnyAbove::SetAllBack does so for all that exist.
 */
#include "core/Above.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

namespace {

struct Shop {
    static inline core::Above<std::string(const std::string& thing)> priceOf = [](const std::string& thing) {
        return "no price for " + thing;
    };
    static inline core::Above<void()> onSold;
    static inline core::Above<int()> stock;
};

TEST(Above, HasADefaultUntilARoomAboveReplacesIt) {
    EXPECT_EQ(Shop::priceOf("hat"), "no price for hat");
    EXPECT_EQ(Shop::stock(), 0);
    Shop::onSold();
    // The conversion to bool tells whether something has replaced the default, not whether a call
    // is possible.
    EXPECT_FALSE(Shop::priceOf);

    int sold = 0;
    Shop::priceOf = [](auto&) { return "12"; };
    Shop::onSold = [&] { ++sold; };
    Shop::onSold();
    EXPECT_EQ(Shop::priceOf("hat"), "12");
    EXPECT_EQ(sold, 1);
    EXPECT_TRUE(Shop::priceOf);

    Shop::priceOf = {};
    EXPECT_EQ(Shop::priceOf("hat"), "no price for hat");
    Shop::priceOf = [](auto&) { return "12"; };
    core::AnyAbove::SetAllBack();
    Shop::onSold();
    EXPECT_EQ(Shop::priceOf("hat"), "no price for hat");
    EXPECT_EQ(sold, 1);
}

TEST(Above, PassesOnArgumentsThatCannotBeCopied) {
    core::Above<int(std::unique_ptr<int>)> take;
    take = [](std::unique_ptr<int> given) { return *given; };
    EXPECT_EQ(take(std::make_unique<int>(7)), 7);
    { const core::Above<void()> gone; }  // leaves the list intact
    // This goes through the list that the destroyed one has left. Afterwards take no longer reads
    // its argument, so the null pointer below gives 0.
    core::AnyAbove::SetAllBack();
    EXPECT_EQ(take(nullptr), 0);
}

}  // namespace
