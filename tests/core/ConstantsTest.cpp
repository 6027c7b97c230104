/*
 * Pins down the numbers and names that the rest of the game relies on: ranges of action ids, scene
 * layers, and the paths of content built from ids. Most of it is in one table of built paths and
 * their expected texts. A wrong digit there would make the game ask for content that does not
 * exist.
 */
#include <gtest/gtest.h>

#include "characters/actions/ActionCategory.h"
#include "core/LayerUtility.h"
#include "core/assets/ResourcesPath.h"
#include "core/constants/EffectID.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using namespace Norwend::Zoz;

TEST(ActionCategory, SortsActions) {
    using enum ActionCategory::LOAD_TYPE;
    // The categories overlap: 550 counts both as a move and as a battle motion.
    EXPECT_TRUE(ActionCategory::IsMoveAction(550) && ActionCategory::IsBattleMotion(550));
    EXPECT_FALSE(ActionCategory::IsMoveFineMotion(50));
    EXPECT_TRUE(ActionCategory::IsLoadAction(FIELD, 5));
    EXPECT_FALSE(ActionCategory::IsLoadAction(FIELD_FISH, 5));
    EXPECT_TRUE(ActionCategory::IsLoadAction(static_cast<ActionCategory::LOAD_TYPE>(15), 999'999));
    EXPECT_TRUE(EffectID::IsWarpEffectID(990'001'002));
    // The neighbouring id is tried as well, so a range that is one too wide fails here.
    EXPECT_FALSE(EffectID::IsWarpEffectID(990'001'003));
}

TEST(Layers, KnowTheirNumbers) {
    EXPECT_EQ(LayerUtility::Ray.Layer(), 18);
    EXPECT_FALSE(LayerUtility::IsMapLayer(18));
    EXPECT_TRUE(LayerUtility::IsMapRayLayer(18));
    // A bitwise test: the camera's default mask must share no bit with the UI collision layer.
    EXPECT_EQ(LayerUtility::DefaultCameraLayerMask & LayerUtility::UICollision, 0);
}

TEST(ResourcesPath, BuildsTheNamesOfBundles) {
    // Ids are cut up by their decimal digits. The effect 123'456'789 gives 12, 3456, 78 and 9,
    // while the voice 123'456 loses its last digit and becomes 00012345 in the folder 00012. For
    // the avatar part 12'345'678 the pieces are 12, 456 and 78, so the digit 3 is left out. An
    // action of kind 1 ends in its last argument, 01057, but one of kind 2 ends in 0, 02050. The
    // motion 500 has no path in this case and gives an empty text.
    const std::pair<std::string, const char*> cases[] = {
        {ResourcesPath::PlayerBaseModelPath(101, 0), "Chara/100/101/0000/prefab/CP_101_0000.prefab"},
        {ResourcesPath::AvatarModelPartsPath(12'345'678, 5),
         "Chara/000/005/0000/12/prefab/CP_005_0000_12_456_78.prefab"},
        {ResourcesPath::CapPath(1'234'567, 5), "Chara/000/005/0000/12/prefab/CP_005_0000_12_345_67.prefab"},
        {ResourcesPath::EyeColorPath(3, 7, 5), "Chara/000/005/0000/10/tex/CT_005_0000_10_001_03_eye.tga"},
        {ResourcesPath::AllInOneModelPath(201, 1, 2), "Chara/200/0001/prefab/CP_201_0001_02.prefab"},
        {ResourcesPath::PartMobModelPath(701, 1, 9, 0), "Chara/701/0001/prefab/CP_701_0001.prefab"},
        {ResourcesPath::PartMobModelPath(701, 1, 9, 1), "Chara/701/0001/01/prefab/CP_701_0001_01_09.prefab"},
        {ResourcesPath::NorwendActionPath(300, 2, 5, 7), "Action/300/02/ACT_300_02050"},
        {ResourcesPath::NorwendActionPath(300, 1, 5, 7), "Action/300/01/ACT_300_01057"},
        {ResourcesPath::GetMotionPath(50, 5, 0, 3, 0), "Chara/000/005/0000/anim/CA_005_0000_00050.anim"},
        {ResourcesPath::GetMotionPath(50, 500, 0, 3, 0), ""},
        {ResourcesPath::GetEffectPath(123'456'789), "Fx/Glimra/12/3456/prefab/EP_12_3456_78_9.prefab"},
        {ResourcesPath::GetEffectKindPath(310'000'000), "VantorFX"},
        {ResourcesPath::GetSEResourcePath(123'456), "Sound/Se/12/sep12345.prefab"},
        {ResourcesPath::GetVoiceResourcePath(123'456), "Sound/Voice/00012/00012345/vop_00012345.prefab"},
        {ResourcesPath::GetEventSceneFilePath(1'234'567), "EventScene/001234/1234567"},
        {ResourcesPath::GetTitleImageTemplatePath("5"), "UI/Parts_Title/Prefab/TitleImage_5.prefab"},
        {ResourcesPath::GetBGMResourcePath(-5), "Sound/Bgm/-0005/-0005.prefab"},
    };
    for (const auto& [path, expected] : cases)
        EXPECT_EQ(path, expected);
    // With this sound marked in the master data, the id from the table above gets another folder
    // but keeps its file name. The data is set up after the loop because the loop expects the
    // usual folder.
    const MasterData data(R"({"SoundTable": {"2": {"123456": {"isClassifiedSound": true}}}})");
    EXPECT_EQ(ResourcesPath::GetVoiceResourcePath(123'456), "Sound/ClassifiedVoice/00012/00012345/vop_00012345.prefab");
}
