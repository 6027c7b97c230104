/*
 * Checks what changes the look of a character: colours laid over its material, whole materials put
 * on for a state, faces with blinking and speech, and the hair and eyes of avatars. The fixture
 * gives one model a skin and the controllers that work on it, so the tests ask a controller for
 * something, let frames pass and read the result from the skin. Most of these changes need time,
 * which is why waiting comes before looking.
 */
#include "characters/looks/CharaMaterialChanger.h"
#include "characters/looks/CharacterModelData.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/assets/ResourceStore.h"
#include "masterdata/AvatarItemColorCodeData.h"
#include "masterdata/GENDER.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/objects/NorwendObjectData.h"

using Norwend::Zoz::CharaMaterialChanger;
using enum Norwend::Zoz::CharaMaterialChanger::MaterialType;

namespace {

// Somebody with a surface and a face that has two shapes.
class LooksTest : public GameTest {
protected:
    LooksTest() {
        scene.Root().Require<Norwend::Zoz::ResourceStore>();
        skin.sharedMaterials = {own};
        skin.blendShapes = std::vector<std::string>{"eye", "mouth"};
        person.IsEnable = true;
    }
    const Material& Seen() { return *skin.GetMaterial(); }

    const Shared<Material> own = Shared<Material>::Make();
    SceneObject& model = scene.Root().AddChild("Model");
    SkinnedRenderer& skin = model.Add<SkinnedRenderer>();
    CharaMaterialControl& control = model.Add<CharaMaterialControl>();
    CharacterMaterialColorController& colors = model.Add<CharacterMaterialColorController>();
    CharacterFaceController& face = model.Add<CharacterFaceController>();
    NorwendObjectData& person = model.Add<NorwendObjectData>();
    // Runs apart from the frames: the faces that are added for a time end by this clock, and a
    // test moves it by hand.
    ServerClock clock{1'700'000'000'000};
};

// Colours 2 and 3 are equally important and 4 stands above them. A playTime of -1 sets no end,
// while 3 is over after one second.
const char* kColors = R"({"CharacterMaterialColorTable": {
    "1": {"code": 1, "modulateColorRed": 255, "modulateIntensity": 1.0, "playTime": -1.0},
    "2": {"code": 2, "additionalColorRed": 255, "additionalIntensity": 1.0, "playTime": -1.0, "priotiry": 5},
    "3": {"code": 3, "additionalColorGreen": 255, "additionalIntensity": 1.0, "playTime": 1.0, "priotiry": 5},
    "4": {"code": 4, "additionalColorBlue": 255, "additionalIntensity": 1.0, "playTime": -1.0, "blinkTime": 0.5,
          "priotiry": 6}}})";

}  // namespace

TEST_F(LooksTest, TheMostImportantColourIsSeenUntilItsTimeIsOver) {
    const MasterData tables(kColors);
    // Lets a frame pass first, so that what was just added or deleted has reached the material.
    const auto seen = [this] {
        Frames();
        const Vector4 color = Seen().Vector("_Additional");
        return Vector3(color.x, color.y, color.z);
    };
    colors.Add(2);
    colors.Add(3);
    EXPECT_EQ(seen(), Vector3(1, 0, 0));  // the earlier one of two
    colors.Delete(2);
    EXPECT_EQ(seen(), Vector3(0, 1, 0));
    colors.Add(99);  // nobody knows it
    // Longer than the one second of colour 3. The unknown 99 must leave nothing behind either.
    Wait(1.1f);
    EXPECT_EQ(seen(), Vector3());
    // The time given here ends a colour that would otherwise stay. With a blinkTime of 0.5 it is
    // bright at first, almost dark after 0.45 and bright again after 0.9; the waits add up to 1.5,
    // past the end at 1.4.
    colors.Add(4, 1.4f);
    EXPECT_GT(seen().z, 0.9f);
    Wait(0.45f);
    EXPECT_LT(seen().z, 0.15f);
    Wait(0.45f);
    EXPECT_GT(seen().z, 0.7f);
    Wait(0.6f);
    EXPECT_EQ(seen(), Vector3());
    colors.SetAlpha(0, 20);
    Wait(0.5f);
    EXPECT_EQ(Seen().Number("_Opacity"), 0);
}

TEST_F(LooksTest, WhoEndsHisOwnMaterialTakesOffNoOther) {
    const MasterData tables(kColors);
    auto& materials = *person.MaterialChanger;
    int told = 0;
    // Waits 100 frames, since a material isn't there at once, and returns what follows the slash
    // in the shader name. Without a slash, find gives npos, adding one makes 0, and the whole name
    // is returned; the own material has an empty one.
    const auto look = [this] {
        for (int i = 0; i < 100; ++i)
            Frames();
        const std::string& shader = Seen().shader;
        return shader.substr(shader.find('/') + 1);
    };
    materials.ChangeMaterial(Barrier, {&person, [&told] { ++told; }});
    materials.ChangeMaterial(Stone, {&person, [&told] { ++told; }});
    EXPECT_EQ(look(), "Stone");
    // Both callers are told, although the barrier was replaced before it was ever looked at.
    EXPECT_EQ(told, 2);
    materials.ApplyMaterialParamater("_Negative", 1);
    materials.OnResetModel();
    // Stone is worn by now, so taking off the barrier must change nothing. The same goes for Stone
    // under Frozen below.
    materials.Reset(Barrier);
    EXPECT_EQ(look(), "Stone");
    materials.ChangeMaterial(Frozen);
    materials.Reset(Stone);
    EXPECT_EQ(look(), "Frozen");
    materials.Reset(Frozen);
    EXPECT_EQ(look(), "");
    // The parameter was set while Stone was worn; it outlasts the model reset and the changes and
    // is found on the own material too.
    EXPECT_EQ(Seen().Number("_Negative"), 1);
    person.IsEnable = false;
    // Asked for while the person is disabled, so it isn't put on. The Reset withdraws it before
    // the person is enabled again.
    materials.ChangeMaterial(Stone);
    EXPECT_EQ(look(), "");
    materials.Reset(Stone);
    person.IsEnable = true;
    EXPECT_EQ(look(), "");
}

TEST_F(LooksTest, BehindABarrierEverybodyKeepsHisFaceAndHair) {
    const auto hair = Shared<Material>::Make();
    hair->Set("_HairColor0", Color{0.5f, 0.3f, 0.7f, 1});
    const auto eyes = std::make_shared<Texture>(1, 1, std::vector<std::uint32_t>{0xFF00FFFF});
    own->Set("_MainTex", eyes);
    skin.sharedMaterials = {own, hair};
    person.MaterialChanger->ChangeMaterial(Barrier);
    // Stops as soon as the material has changed. If that never happens, the check after the loop
    // fails instead of waiting for ever.
    for (int i = 0; i < 100 && skin.Materials()[0] == own; ++i)
        Frames();
    const auto& seen = skin.Materials();
    ASSERT_NE(seen[0], own);
    EXPECT_EQ(seen[0]->Get<Shared<Texture>>("_MainTex"), eyes);
    // Each barrier material takes over only what its own predecessor had: the hair had no picture,
    // and the face had no hair colour.
    EXPECT_FALSE(seen[1]->Has("_MainTex"));
    EXPECT_EQ(seen[1]->Vector("_HairColor0").z, 0.7f);
    EXPECT_FALSE(seen[0]->Has("_HairColor0"));
}

TEST_F(LooksTest, FacesBlinkSpeakAndForget) {
    const MasterData tables(R"({"CharacterFacePatternTable": {
        "1": {"0": {"code": 1, "blendShapsParamList": {"eye": 10.0, "mouth": 0.0}, "enableAutoWink": true,
                    "winkWaitTimeMin": 1.0, "winkWaitTimeMax": 1.0, "winkSpeed": 10.0, "enableTalkMouth": true,
                    "taklMouth": 60.0, "changeSpeed": 10.0}},
        "2": {"0": {"code": 2, "blendShapsParamList": {"mouth": 40.0}, "changeSpeed": 10.0, "priotiry": 3}},
        "3": {"0": {"code": 3, "blendShapsParamList": {"mouth": 80.0}, "changeSpeed": 10.0, "priotiry": 3}}}})");
    const auto eye = [this] { return skin.BlendShapeWeight(0); };
    const auto mouth = [this] { return skin.BlendShapeWeight(1); };
    // Weights that the first pattern doesn't have, so that the checks below show it has replaced
    // them.
    skin.SetBlendShapeWeight(0, 100);  // it was put away in pain
    skin.SetBlendShapeWeight(1, 70);
    face.SetSettingFromSceneObject(model);
    ASSERT_TRUE(face.IsValidReflectionParam());
    // Just short of the one second between blinks, so the eye is at its resting 10. At 1.08
    // seconds it is nearly shut, and half a second later it is back.
    Wait(0.9f);
    EXPECT_EQ(mouth(), 0);
    EXPECT_EQ(eye(), 10);
    Wait(0.18f);
    EXPECT_GT(eye(), 70);
    Wait(0.5f);
    EXPECT_EQ(eye(), 10);

    // Start at the wrong ends, so that the first frame already sets both. The mouth must reach 60
    // and 0 exactly, not just come near them.
    float widest = 0, narrowest = 100;
    face.SetTalkMouth(true);
    Wait(0.1f);
    for (int i = 0; i < 60; ++i) {
        Frames();
        widest = std::max(widest, mouth());
        narrowest = std::min(narrowest, mouth());
    }
    EXPECT_EQ(widest, 60);
    EXPECT_EQ(narrowest, 0);
    face.SetTalkMouth(false);
    Wait(0.3f);
    EXPECT_EQ(mouth(), 0);

    face.Add(2, 2);
    face.Add(2, 1);  // the later end counts
    // As important as face 2 but added later, so it has to wait until that one is over.
    face.Add(3);
    face.Add(99);
    Wait(0.5f);
    EXPECT_EQ(mouth(), 40);
    // Past the shorter time of 1 but not the longer of 2, so face 2 still holds with 40. Another
    // second makes 2.5, and the 80 of face 3 comes through.
    clock.Advance(1.5);
    Wait(0.5f);
    EXPECT_EQ(mouth(), 40);
    clock.Advance(1);
    Wait(0.5f);
    EXPECT_EQ(mouth(), 80);
    // Face 3 has no end of its own, so only this brings back the first pattern with its closed
    // mouth.
    face.RemoveAll();
    Wait(0.5f);
    EXPECT_EQ(mouth(), 0);
}

TEST_F(LooksTest, AvatarsHaveTheirHairAndEyes) {
    const MasterData tables{kSampleWorld};
    Norwend::Zoz::PlayerModelData look;
    look.gender = NorwendData::GENDER::MALE;
    look.species = 1;
    look.haircolor = 5;
    look.eyeColor = 2;
    auto* avatar = Norwend::Zoz::CharacterModels::Make(look);
    ASSERT_TRUE(avatar);
    const auto& settings = CharacterBaseModelSetting::Of(*avatar);
    using Part = CharacterBaseModelSetting::Part;
    const auto materials = [&](Part part) {
        return settings.GetPart(part)->FindBelow<SkinnedRenderer>(true)->Materials();
    };
    const Color blue = CharacterBaseModelSetting::GetAvatarItemColorData(5, 1)->GetHair1Color();
    EXPECT_GT(blue.b, blue.r);
    EXPECT_EQ(materials(Part::Hair)[0]->Get<Color>("_HairColor0"), blue);
    const auto head = materials(Part::Face);
    EXPECT_EQ(head[2]->Get<Color>("_HairColor0"), blue);  // the eyebrows
    look.eyeColor = 4;
    // The materials in head were fetched before the eyes are replaced and are read again after, so
    // the picture must change in the same material; a new material in its place would not be seen
    // here.
    const auto before = head[1]->Get<Shared<Texture>>("_MainTex");
    Norwend::Zoz::CharacterModels::ReplaceEyes(*avatar, look);
    EXPECT_NE(head[1]->Get<Shared<Texture>>("_MainTex"), before);
    // An unknown colour code falls back to the row with code 0, but nothing is found when the
    // second argument is unknown.
    EXPECT_EQ(CharacterBaseModelSetting::GetAvatarItemColorData(999, 1)->code, 0u);  // the usual one
    EXPECT_FALSE(CharacterBaseModelSetting::GetAvatarItemColorData(5, 77));
}
