/*
 * Checks rules that need no server and mostly turn one text into another: which bundle an asset
 * belongs to, how variants change its path, and that encrypted texts can be read again. The last
 * test follows the region and the language, which are kept in instances that outlive a test and so
 * have to be forgotten first. Crypt likewise keeps its key between calls, so the order of the
 * calls to Provision() matters.
 */
#include <gtest/gtest.h>

#include "core/Crypt.h"
#include "core/Instances.h"
#include "core/assets/AssetBundlePath.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/Codecs.h"
#include "engine/Log.h"

TEST(AssetBundlePath, FindsTheBundleOfAnAsset) {
    // The folder decides which rule applies. Animations go by the number at their end: 010 gives
    // "field", 016 gives "battle", while 9001 and 0140 get event bundles of their own. Sounds are
    // grouped by tens, as the last digit is dropped: 00390612 goes to "0039061" and sep17123 to
    // "1712". A path without a rule gives an empty name.
    const std::pair<const char*, const char*> cases[] = {
        {"Chara/100/101/0001/prefab/CP_101_0001.prefab", "chara/100/101_0001"},
        {"Chara/100/101/0001/anim/CA_101_0001_9001.anim", "chara/100/101_0001_9001_event"},
        {"Chara/100/101/0001/anim/CA_101_0001_010.anim", "chara/100/101_0001_field"},
        {"Chara/100/101/0001/anim/CA_101_0001_016.anim", "chara/100/101_0001_battle"},
        {"Chara/100/101/0001/anim/CA_101_0001_0140.anim", "chara/100/101_0001_0140_event"},
        {"Chara/200/9001/prefab/CP_200_9001.prefab", "chara/common"},
        {"Chara/200/0001/prefab/CP_200_0001.prefab", "chara/200/200_0001"},
        {"Sound/Voice/00390/00390612/vop_00390612.prefab", "sound/voice/0039061"},
        {"Sound/Se/17/sep17123.prefab", "sound/se/1712"},
        {"UI/Icon_Texture/15/15_1234.png", "ui/icon_texture/15/15_pack"},
        {"UI/_localize/title/logo.png", "ui/localize/title_texture"},
        {"world/field/Area01/attr/data.txt", "world/area01txt"},
        {"Masters/NorwendData.bytes", "masters/norwenddata"},
        {"Masters/NorwendData2.bytes", "masters/norwenddata2"},
        {"Other/thing.png", ""},
    };
    // The table leaves out the root, which the function expects in front, and the names come back
    // without a variant.
    for (const auto& [path, bundle] : cases)
        EXPECT_EQ(
            AssetBundlePath::GetAssetBundleNameFromAssetName(std::string(AssetBundlePath::DefaultRootPath) + path),
            bundle);
}

TEST(AssetBundlePath, VariantsHaveTheirFolders) {
    EXPECT_EQ(AssetBundlePath::ToRelativePath("Assets/ExternalResources/_lang-tw/UI/a.png"), "UI/a.png");
    EXPECT_EQ(AssetBundlePath::GetRootPath("tw"), "Assets/ExternalResources/_lang-tw/");
    // The common variant has no folder of its own, so the path stays as it is.
    EXPECT_EQ(AssetBundlePath::GetAdditiveVariantPath("UI/a", "common"), "UI/a");
    EXPECT_EQ(AssetBundlePath::GetAssetBundleVariantFromAssetName("Assets/ExternalResources/UI/a.png"), "common");
    // Has to exist before the next call, whose message it catches. A path outside the root gives
    // an empty result and is named in the log.
    const Log::Capture log;
    EXPECT_EQ(AssetBundlePath::ToRelativePath("UI/a.png"), "");
    EXPECT_TRUE(log.Contains("UI/a.png"));
}

TEST(Crypt, TextsComeBack) {
    using Norwend::Zoz::Crypt;
    Crypt::Provision("password", "塩");
    EXPECT_EQ(Crypt::DecryptString(Crypt::EncryptString("日本 token")), "日本 token");
    EXPECT_EQ(Crypt::EncryptString("").size(), 24u);
    const std::string text = Crypt::EncryptString("token");
    // The text above was made with the first key. Reading it with another has to throw, not return
    // garbage.
    Crypt::Provision("another", "塩");
    EXPECT_THROW(Crypt::DecryptString(text), CodecError);
}

TEST(PlatformConfigs, LanguageStaysWithTheFirstRegion) {
    Instances::ForgetAll();
    EXPECT_EQ(PlatformConfigs::CurrentServiceRegionCode(), PlatformConfigs::ServiceRegionCode::Taiwan);
    // The region changes before the language is first asked for here, so the language follows
    // Japan. Resetting the region afterwards must not change it back.
    PlatformConfigs::SetCurrentServiceRegionCode(PlatformConfigs::ServiceRegionCode::Japan);
    EXPECT_EQ(PlatformConfigs::Language(), SystemLanguage::Japanese);
    PlatformConfigs::ResetServiceRegionCode();
    EXPECT_EQ(PlatformConfigs::Language(), SystemLanguage::Japanese);
}
