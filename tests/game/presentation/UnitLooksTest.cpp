#include "engine/render/Model.h"
#include "tests/engine/EngineTest.h"

namespace {

// The names of units are the designers' own: read with the real data.
TEST(UnitLooksTest, NamesResolveToModelsColoursAndStars)
{
    World world;
    auto uses = [](const Model& model, Colour colour) {
        return std::ranges::any_of(model.m_Whole->m_Corners, [&](auto& corner) {
            auto [r, g, b, glow] = corner.colourAndGlow;
            return Colour::Bytes(r, g, b) == colour;
        });
    };
    constexpr Colour red = Colour::Bytes(0xE2, 0x3B, 0x54), orange = Colour::Bytes(0xFF, 0x7A, 0x59);
    auto plain = Assets::Load<Model>("Units/BUILD_SMOL_BARRACKS_ALL_01_1STAR");
    auto grand = Assets::Load<Model>("Units/BUILD_SMOL_BARRACKS_ALL_03_5STAR_RED");
    ASSERT_TRUE(plain && grand);
    EXPECT_TRUE(uses(*plain, orange) && !uses(*plain, red));
    EXPECT_TRUE(uses(*grand, red) && !uses(*grand, orange));
    EXPECT_GT(grand->m_Height, plain->m_Height + 0.5f);
    EXPECT_GE(grand->m_Whole->m_Low.y, 0); // no flagpole reaches below the ground

    for (const char* name :
        { "BUILD_ALL_TREE_SHADO_HI_5STAR", "BUILD_ALL_SILOFRUIT_WATA_HI_1STAR", "BUILD_ALL_DEFTOWER_ALL_06_4STAR",
            "BUILD_TECK_HANGAR_ALL_02_1STAR_CYAN", "TROOP_PLEM_08_5STAR_VIOLET", "ZIM_TROOP_SMOL_FUWABLOON_01_RBOW",
            "ZIM_TROOP_TECK_BLOON_01", "ZIM_TROOP_2018XMAS_PLEM_PENGUIN_BLUE", "ZIM_BUILD_2019SUMMER_TECK_POOL",
            "ZIM_BUILD_SMOL_PAU_01_GREEN", "ZIM_FAC_UOBSERVATORY", "ZIM_TROOP_RARE_SPAWN" })
        EXPECT_TRUE(Assets::Load<Model>("Units/" + std::string(name))) << name;
    for (const char* name : { "", "BUILD", "TROOP_", "ZIM_TROOP_", "BUILD_ALL_SILOFRUIT_MUD_LO_1STAR",
             "BUILD_SMOL_BARRACKS_ALL_01_1STAR_MAUVE", "BUILD_ELF_BARRACKS_ALL_01_1STAR", "TROOP_SMOL_99_1STAR",
             "ZIM_TROOP_2018XMAS_PLEM_PENGUIN_MAUVE", "../Models/Tree" })
        EXPECT_FALSE(Assets::Load<Model>("Units/" + std::string(name))) << name;
}

}
