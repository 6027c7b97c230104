#include "art/Pictures.h"
#include "engine/FittedTexture.h"
#include "engine/Sprite.h"
#include "tests/GameTest.h"
#include "tests/WaitFor.h"
#include "tests/masterdata/MasterDataTest.h"

namespace {

class PicturesOfTheWorldTest : public GameTest {
protected:
    static std::vector<std::uint32_t> Draw(const std::string& path, int width, int height) {
        const auto picture = std::dynamic_pointer_cast<FittedTexture>(Pictures::Make(path));
        EXPECT_TRUE(WaitFor([&] { return picture->For(width, height).Width() == width; })) << path;
        EXPECT_EQ(picture->For(width, height).Height(), height) << path;
        return picture->For(width, height).Pixels();
    }
    const MasterData data{kSampleWorld};
};

}  // namespace

TEST_F(PicturesOfTheWorldTest, EachIsDrawnForItsPlaceAndTheSameEachTime) {
    std::set<std::vector<std::uint32_t>> seen;
    for (const char* path : {"UI/Icon_Texture/30/30_1.jpg", "UI/Icon_Texture/30/30_2.jpg", "UI/_localize/Tower/a.png",
                             "Sprites/Pictures/Banner_00012.png", "Sprites/Pictures/99999999999999999999_.png"})
        EXPECT_TRUE(seen.insert(Draw(path, 300, 80)).second) << path;
    EXPECT_FALSE(seen.insert(Draw("UI/Icon_Texture/30/30_1.jpg", 300, 80)).second);
    Draw("UI/Icon_Texture/30/30_1.jpg", 8, 700);  // narrower than anything on it
}

TEST_F(PicturesOfTheWorldTest, BannersAreLayouts) {
    const auto banner =
        std::dynamic_pointer_cast<Prefab>(Pictures::MakeBanner("UI/Banner/Prefab/GpsBanner_00003.prefab"));
    EXPECT_EQ(banner->Make(ui).Get<Sprite>().spriteName.Get(), "GpsBanner_00003");
}
