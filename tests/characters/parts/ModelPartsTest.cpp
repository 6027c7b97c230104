/*
 * Checks four separate helpers for characters and maps: eye offsets on a material, shader changes,
 * a collider that swaps its mesh, and texts for motions and animation events. The scene tests
 * build their objects in code under the fixture's root, and run a frame where a component has to
 * start before it is checked. The last two tests need no scene and call static functions directly.
 */
#include "characters/actions/MotionIdStrings.h"
#include "characters/looks/ShaderUtility.h"
#include "characters/parts/AnimationEventReceiver.h"
#include "characters/parts/EyeController.h"
#include "characters/parts/SwapMeshCollider.h"
#include "engine/Collider.h"
#include "tests/GameTest.h"

TEST_F(GameTest, EyesMoveOnTheirOwnMaterial) {
    const auto eye = Shared<Material>::Make();
    eye->name = "eye";
    auto& face = scene.Root().AddChild("face");
    auto& skin = face.Add<SkinnedRenderer>();
    skin.sharedMaterials = {eye};
    auto& eyes = face.Add<EyeController>();
    eyes.TargetMaterial = eye;
    eyes.SetOffset({1, 1});
    Frames();
    // No frame follows this call, so the offset has to reach the material inside SetOffset itself.
    eyes.SetOffset({0.5f, 0.25f});
    EXPECT_EQ(skin.GetMaterial()->textureOffsets["_MainTex"], (Vector2{0.5f, 0.25f}));
    // The renderer moves its own copy of the material. The shared one must stay untouched, or
    // other users of it would move their eyes too.
    EXPECT_TRUE(eye->textureOffsets.empty());
}

TEST_F(GameTest, OnlySkinAndHairChangeTheirShaders) {
    const std::string usual = "Quorve/Norwend/Chara/Kilnworth_Norwend_chara";
    auto& body = scene.Root().AddChild("body").Add<SkinnedRenderer>();
    std::vector<Shared<Material>> materials;
    for (const std::string& shader : {usual, usual + "_hair", std::string("Glass")}) {
        materials.push_back(Shared<Material>::Make());
        materials.back()->shader = shader;
    }
    body.sharedMaterials = materials;
    const auto shaders = [&] {
        // Keeps what follows the last underscore of a shader name. "Glass" has none, so rfind
        // gives npos, npos + 1 wraps to 0 and the whole name is kept.
        std::string names;
        for (const auto& material : body.Materials())
            names += material->shader.substr(material->shader.rfind('_') + 1) + " ";
        return names;
    };
    CharacterShaderUtility::ChangeCharacterColosseumShader({body, nullptr});
    EXPECT_EQ(shaders(), "Transparent Transparent Glass ");
    NorwendShaderUtility::ChangeNorwendBattleShader({body});
    // This change also takes "Glass", which the one before had left alone.
    EXPECT_EQ(shaders(), "Transparent Transparent Transparent ");
}

TEST_F(GameTest, AMapIsMetWhereItsOtherShapeIs) {
    auto& ground = scene.Root().AddChild("ground");
    auto& swap = ground.Add<SwapMeshCollider>();
    swap.swapMesh = std::make_shared<Mesh>(std::vector<Vector3>{{0, 0, 0}, {0, 0, 1}, {1, 0, 0}}, std::vector{0, 1, 2});
    Frames();
    EXPECT_EQ(ground.Get<MeshCollider>().GetMesh()->vertices.size(), 3u);
    EXPECT_FALSE(swap.IsEnabled());
}

TEST(MotionIdStrings, NamesWhatHasAName) {
    EXPECT_EQ(MOTION_ID_Strings::ToString(MOTION_ID::F_IDLE), "F_IDLE");
    EXPECT_EQ(MOTION_ID_Strings::ToString(MOTION_ID(99999)), "99999");
}

TEST(AnimationEventReceiver, KeepsEmptyPieces) {
    EXPECT_EQ(AnimationEventReceiver::GetStringLine("a,,b"), (std::vector<std::string>{"a", "", "b"}));
    // An empty text still has one piece, the empty one, so the result is not an empty list.
    EXPECT_EQ(AnimationEventReceiver::GetStringLine(""), std::vector<std::string>{""});
}
