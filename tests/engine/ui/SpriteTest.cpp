#include "engine/ui/Sprite.h"
#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

TEST(SpriteTest, APictureThatUnpacksToTooMuchIsRefused)
{
    for (auto [width, isTaken] : { std::pair(4096, true), { 4097, false } }) {
        std::string file = fmt::format("P6 {} 1 255\n", width) + std::string(size_t(width) * 3, 'x');
        EXPECT_EQ(Sprite::FromFile(file) != nullptr, isTaken) << width;
    }
}

}
