/*
 * Checks that UVTileNumber sets out one tile per character around its middle, cuts each from the
 * texture by its name, and keeps spare tiles inactive.
 */
#include "tests/GameTest.h"
#include "world/effects/TileNumbers.h"

TEST_F(GameTest, ANumberIsARowOfTilesInItsMiddle) {
    auto& number = Open<UVTileNumber>();
    auto& tile = number.UVTileTemplate.Original();
    tile.tileNames = {"1", "2"};
    tile.tileSize = {10, 32};
    auto& picture = tile.GetObject().Require<MeshRenderer>();
    const auto material = Shared<Material>::Make();
    material->Set("_MainTex", Shared<Texture>::Make(64, 64, std::vector<std::uint32_t>(64 * 64)));
    picture.sharedMaterials = {material};
    tile.GetObject().Require<UVTileView>();

    number.SetNumber("121");
    std::vector<float> places;
    for (const auto* one : number.NumberRoot->FindAllBelow<UVTileModel>())
        if (one != &tile)
            places.push_back(one->GetObject().LocalPosition().x);
    // Three tiles of width 10 make a row of 30, so places start at half of that, 15, and fall by
    // 10.
    EXPECT_EQ(places, (std::vector<float>{15, 5, -5}));
    const auto* last = number.NumberRoot->FindAllBelow<UVTileModel>().back();
    const auto& look = last->GetObject().Get<MeshRenderer>().ShownMesh()->look;
    // "1" is the first name, so its tile ends 10 pixels into the 64 of the texture.
    EXPECT_EQ(look.texturePlaces[3], (Vector2{10 / 64.0f, 1}));
    number.SetNumber("2");
    EXPECT_FALSE(last->GetObject().IsActive());
}
