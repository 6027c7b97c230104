/*
 * Checks how parts of a character are matched to the base by name, and how they are merged into
 * it. The second test builds a base with two skins and two parts of one triangle each, generates
 * the merged skin and then follows single vertices, materials and pixels into the result, once
 * with packed textures and once without.
 */
#include <gtest/gtest.h>

#include "characters/looks/CharacterGenerator.h"
#include "characters/parts/CharacterCombineMaterialSetting.h"
#include "core/constants/MODEL_KIND.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"

using namespace Norwend::Zoz;

TEST(CharacterGeneratorTest, NamesTellWhichPartsFit) {
    using CharacterGenerator::IsBasePartsNeedReplace;
    // A plain base name fits a part that begins with it. With CM_B_ the piece after the second
    // underscore decides, except for a MOB, where such a base gives way to whatever comes.
    EXPECT_TRUE(IsBasePartsNeedReplace("CM_Sword", "CM_Sword_01_02", MODEL_KIND::AVATAR));
    EXPECT_FALSE(IsBasePartsNeedReplace("CM_Sword", "CM_Shield_01_02", MODEL_KIND::AVATAR));
    EXPECT_TRUE(IsBasePartsNeedReplace("CM_B_Hair", "CM_1_Hair_2_3", MODEL_KIND::AVATAR));
    EXPECT_FALSE(IsBasePartsNeedReplace("CM_B_Hair", "CM_1_Face_2_3", MODEL_KIND::AVATAR));
    EXPECT_TRUE(IsBasePartsNeedReplace("CM_B_Hair", "Anything", MODEL_KIND::MOB));
    EXPECT_FALSE(IsBasePartsNeedReplace("Body", "CM_1_Face_2_3", MODEL_KIND::MOB));
}

TEST(CharacterGeneratorTest, PartsBecomeOneMeshOnTheBonesOfTheBase) {
    for (const bool isPacked : {false, true}) {
        Scene scene;
        // The first bone also serves as the root, so the list must not be empty.
        const auto addSkin = [](SceneObject & model, const char* name, std::vector<SceneObject*> bones) -> auto& {
            auto& skin = model.AddChild(name).Add<SkinnedRenderer>();
            skin.SetBones(*bones[0], bones);
            return skin;
        };
        auto& base = scene.Root().AddChild("CM_0_Base");
        auto &hip = base.AddChild("Hip"), &head = hip.AddChild("Head");
        addSkin(base, "CM_B_Body", {&hip, &head});
        addSkin(base, "CM_B_Hair", {&hip, &head});
        std::vector<SceneObject*> parts;
        for (const char* name : {"CM_1_Body_2_3", "CM_1_Hair_2_3"}) {
            auto& part = *parts.emplace_back(&scene.Root().AddChild("Part"));
            auto& skin = addSkin(part, name, {&part.AddChild("Head")});  // its first bone is the second of the base
            Mesh::Look look{.bones = {0, 0, 0}, .bonePlaces = {{0, 1, 0}}, .texturePlaces = {{0, 0}, {1, 0}, {0, 1}}};
            skin.mesh = Shared<Mesh>::Make(std::vector<Vector3>{{0, 1, 0}, {1, 1, 0}, {0, 2, 0}},
                                           std::vector<int>{0, 1, 2}, look);
            const auto material = Shared<Material>::Make();
            material->Set("_MainTex", Shared<Texture>::Make(1, 1, std::vector<std::uint32_t>{0xFF0000FF}));
            skin.sharedMaterials = {material};
            skin.castsShadows = false;
            part.Add<CharacterCombineMaterialSetting>().SettingMeshRenderer.Set(&skin.GetObject());
        }
        CharacterGenerator::Generate(base, parts, isPacked);
        scene.Frame();
        const auto skins = base.FindAllBelow<SkinnedRenderer>();
        // The base had two skins of its own; after the frame a single one may be left below it.
        ASSERT_EQ(skins.size(), 1u);
        EXPECT_FALSE(skins[0]->castsShadows);  // as its parts say
        const Mesh& mesh = *skins[0]->mesh.Get();
        EXPECT_EQ(mesh.triangles.size(), 6u);
        // Vertex 5 is the last of the second part. It named bone 0, the Head of the part, and must
        // now lead to the Head of the base, which is another object.
        EXPECT_EQ(skins[0]->bones.Get(mesh.look.bones[5]), &head);
        // Unpacked, each part keeps its material and the mesh notes one division between them;
        // packed, one material serves both and no division is needed.
        EXPECT_EQ(skins[0]->sharedMaterials->size(), isPacked ? 1u : 2u);
        EXPECT_EQ(mesh.look.parts.size(), isPacked ? 0u : 1u);
        // Three vertices of the first part come before, so 4 is the second vertex of the second
        // part, whose x was 1.
        const Vector2 corner = mesh.look.texturePlaces[4];  // the right edge of the second picture
        EXPECT_NEAR(corner.x, 1, 0.001f);
        if (isPacked) {
            const auto atlas = skins[0]->sharedMaterials.Get()[0]->Get<Shared<Texture>>("_MainTex");
            // The pictures had one pixel each, so their colour must have been spread over the
            // atlas. With rows of 1024 pixels this is column 700 of row 1023.
            EXPECT_EQ(atlas->Pixels()[static_cast<std::size_t>(1023 * 1024 + 700)], 0xFF0000FF);
        }
    }
}
