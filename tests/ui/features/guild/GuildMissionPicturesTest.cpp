/*
 * Checks how item icons and mission banners get into a texture widget. Each test first puts a tiny
 * picture into the resource cache under the path that the icon's type and code lead to, so the
 * widget can be compared with that very object.
 */
#include "core/assets/ResourceStore.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/IconData.h"
#include "tests/GameTest.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/guild/GuildMissionPictures.h"

class GuildMissionPicturesTest : public GameTest {};

TEST_F(GuildMissionPicturesTest, ComeFromTheItem) {
    // Type 3 and code 12 make the path "3/3_12.png" used below; item 8 is left out and so is
    // unknown.
    const MasterData data(R"({"StackedItemTable": {"7": {"id": 7, "icon": {"type": 3, "code": 12}}}})");
    const auto picture = Shared<Texture>::Make(1, 1, std::vector<std::uint32_t>{0});
    Norwend::Zoz::ResourceStore::Instance()->SaveResourceToCache("UI/Icon_Texture/3/3_12.png", picture);
    auto& widget = ui.AddChild("Picture").Add<TextureWidget>();
    GuildMissionPictures::SetItemIcon(7, widget);
    // The icon is given a few frames to arrive, unlike the banner below, which is checked at once.
    Frames(2);
    EXPECT_EQ(widget.texture, picture);
    EXPECT_TRUE(widget.IsEnabled());
    GuildMissionPictures::SetItemIcon(8, widget);  // unknown: the empty picture, or nothing
    Frames(2);
    EXPECT_FALSE(widget.texture);
}

TEST_F(GuildMissionPicturesTest, BannersLeaveTheirWidgetAsItIs) {
    const auto picture = Shared<Texture>::Make(1, 1, std::vector<std::uint32_t>{0});
    Norwend::Zoz::ResourceStore::Instance()->SaveResourceToCache("UI/Icon_Texture/3/3_12.png", picture);
    auto& widget = ui.AddChild("Picture").Add<TextureWidget>();
    widget.SetEnabled(false);
    NorwendData::IconData icon;
    icon.type = 3;
    icon.code = 12;
    NorwendData::GuildMissionData mission;
    mission.bannerIconData = &icon;
    GuildMissionPictures::SetBanner(mission, widget);
    EXPECT_EQ(widget.texture, picture);
    EXPECT_FALSE(widget.IsEnabled());
    // A mission without a banner changes nothing, so the earlier picture stays.
    GuildMissionPictures::SetBanner({}, widget);
    EXPECT_EQ(widget.texture, picture);
}
