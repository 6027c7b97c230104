#include "app/GameMainObject.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "models/login/AccountModel.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/ReferenceTexture.h"
#include "ui/widgets/SpriteSwapForOrisonSite.h"
#include "ui/widgets/StrTableAcquisition.h"

class TemplatePartsTest : public WindowGame {};

TEST_F(TemplatePartsTest, TextsOfTheTableComeWithTheSetUp) {
    const TestFolder folder;
    auto& label = Build<Label>(ui, "Title");
    label.text = "template";
    auto& text = label.GetObject().Add<StrTableAcquisition>();
    text.key = "DIC_CMN_OK";
    auto& other = label.GetObject().Add<StrTableAcquisitionForOrisonSite>();
    other.key = "DIC_CMN_CANCEL";
    Frames(3);
    EXPECT_EQ(label.text, "template");
    scene.Root().AddChild("GameMainObject").Add<GameMainObject>();
    Frames(3);
    EXPECT_EQ(label.text, "OK");
    EXPECT_FALSE(label.GetObject().Find<StrTableAcquisition>());
}

TEST_F(TemplatePartsTest, PicturesTellTheirNumbers) {
    auto& icon = ui.AddChild("Icon").Add<ReferenceTextureIcon>();
    icon.InputReferenceTextureData();
    icon.SafeAddUITexture();
    icon.SafeAddUITexture();
    icon.uiTexture->texture = Shared<Texture>::Make(1, 1, std::vector<std::uint32_t>{0});
    icon.uiTexture->texture->name = "UI/Icon_Texture/3/3_120.png";
    icon.InputReferenceTextureData();
    EXPECT_EQ(icon.iconType, 3u);
    EXPECT_EQ(icon.iconCode, 120u);
    EXPECT_EQ(icon.uiTexture->Width(), 128);
}

TEST_F(TemplatePartsTest, TheStoresReviewersSeeLess) {
    auto& hidden = ui.AddChild("Offer").Add<HiddenAtReview>();
    EXPECT_TRUE(hidden.IsShown());
    Norwend::Models::AccountModel::Get().IsInReview = true;
    Frames();
    EXPECT_FALSE(hidden.IsShown());
}
