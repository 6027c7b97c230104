/*
 * Checks which asset paths are gathered for avatars, weapons and allies before they are shown,
 * mostly by counting them. It also checks that a preload comes to an end when assets are missing,
 * and how a text asset is cut into lines.
 */
#include "characters/looks/ResourcesLoadHelper.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/ControlText.h"
#include "engine/Assets.h"
#include "tests/GameTest.h"

using namespace Norwend::Zoz;

class PreloadTest : public GameTest {
protected:
    CharacterBaseModelSetting& settings = scene.Root().AddChild("Model").Add<CharacterBaseModelSetting>();
};

TEST_F(PreloadTest, AnAvatarNeedsWhatItWears) {
    AvatarLook look{.modelType = 1, .body = 1'001'00, .face = 2, .hairstyle = 3};
    EXPECT_EQ(ResourcesPathHelper::GetAvatarModelRequirePaths(look, settings).size(), 4u);
    look.eyeColor = 7;
    look.cap = 1'200'100;
    const auto paths = ResourcesPathHelper::GetAvatarModelRequirePaths(look, settings);
    // The eye colour and the cap add one path each to the four from before.
    ASSERT_EQ(paths.size(), 6u);
    EXPECT_NE(paths[3].find("_10_001_07_eye"), std::string::npos) << paths[3];  // always of the first face
}

TEST_F(PreloadTest, WeaponsHangInSocketsThatAreThere) {
    settings.GetObject().AddChild("Root").AddChild("Hips").AddChild("Arm").AddChild("S01");
    // Runs after the bones are added, so that the socket S01 is there to be found.
    settings.Setup();
    EXPECT_EQ(ResourcesPathHelper::GetWeaponRequirePaths({0, 123'456, 1'234'567, 2'234'567}, 100, 1, settings).size(),
              2u);
}

TEST_F(PreloadTest, AnAllyHasThePartsOfItsModel) {
    const ModelLook look{.modelType = 150, .modelCategory = 1, .variation = 1, .faceIndex = 1, .hairIndex = 1};
    EXPECT_EQ(ResourcesPathHelper::GetAllyModelRequirePaths(look, settings).size(), 2u);  // base and body
    // Three switches are turned on but only two paths are added, so the switch for the additional
    // face isn't enough by itself.
    settings.useFaceModelForHero = settings.useHairModelForHero = settings.useAdditionalFaceModelForHero = true;
    EXPECT_EQ(ResourcesPathHelper::GetAllyModelRequirePaths(look, settings).size(), 4u);  // a second face is special
}

TEST_F(PreloadTest, WhatIsMissingEndsTheWaitToo) {
    const auto loading = settings.Start(ResourcesLoadHelper::PreloadAllyModel({.modelType = 150, .modelCategory = 1}));
    Wait(1);
    EXPECT_FALSE(loading.IsRunning());
}

TEST(ControlTextTest, OnlyWholeLinesCount) {
    // The carriage return is cut off, the empty line counts, and b is dropped because no line end
    // follows it.
    EXPECT_EQ(ControlText::LoadBlockCameraData(std::make_shared<TextAsset>("a\r\n\nb").get()),
              (ControlText::Lines{"a", ""}));
    EXPECT_TRUE(ControlText::LoadBlockCameraData(static_cast<const Asset*>(nullptr)).empty());
}
