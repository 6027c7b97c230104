#include <fstream>
#include <set>

#include "art/MeshSketch.h"
#include "art/ModelFile.h"
#include "art/People.h"
#include "art/Things.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Animation.h"
#include "engine/AppFolders.h"
#include "engine/Mesh.h"
#include "engine/Rendering.h"
#include "engine/ShapeText.h"
#include "tests/GameTest.h"

namespace {

class BodiesTest : public GameTest {
protected:
    // Somebody at a moment of a movement, as the game plays it.
    SceneObject& Stand(std::uint32_t type, std::uint32_t category) {
        return std::dynamic_pointer_cast<Prefab>(
                   Assets::Load(Norwend::Zoz::ResourcesPath::AllInOneModelPath(type, category, 1)))
            ->Make(scene.Root());
    }
    void Play(SceneObject& body, std::uint32_t type, std::uint32_t category, std::uint32_t motion) {
        const std::string path = Norwend::Zoz::ResourcesPath::GetMotionPath(motion, type, category, 0, 0);
        body.Get<Animation>().AddClip(std::dynamic_pointer_cast<AnimationClip>(Assets::Load(path)), "move");
        body.Get<Animation>().Play("move");
    }
};

}  // namespace

// Footsteps are heard when a toe comes below 0.04 metres after it was higher.
TEST_F(BodiesTest, WhoeverWalksLiftsAndPutsDownItsFeet) {
    for (const auto& [type, category] :
         {std::pair(401u, 1u), {401u, 2u}, {101u, 6u}, {101u, 7u}, {201u, 2u}, {201u, 8u}})
        for (const std::uint32_t motion : {10u, 50u}) {
            auto& body = Stand(type, category);
            Play(body, type, category, motion);
            for (const char* toe : {"LeftToeBase", "RightToeBase"}) {
                float lowest = 1, highest = 0;
                for (int i = 0; i < 30; ++i) {
                    Wait(0.04);
                    const float height = body.FindDescendant(toe)->Position().y;
                    lowest = std::min(lowest, height);
                    highest = std::max(highest, height);
                }
                EXPECT_LT(lowest, 0.04f) << type << " " << category << " " << motion << " " << toe;
                EXPECT_GT(lowest, -0.06f) << type << " " << category << " " << motion << " " << toe;
                EXPECT_GT(highest, 0.07f) << type << " " << category << " " << motion << " " << toe;
            }
            body.DestroyNow();
        }
}

TEST_F(BodiesTest, WhoeverHasFallenLiesOnTheGroundAndNotInIt) {
    constexpr std::uint32_t kPerson = 401, kMonster = 201, kDying = 590;
    for (const auto& [type, category] :
         {std::pair(kPerson, 1u), {kMonster, 1u}, {kMonster, 2u}, {kMonster, 3u}, {kMonster, 4u}, {kMonster, 9u}}) {
        auto& body = Stand(type, category);
        Play(body, type, category, kDying);
        Wait(1.5);
        std::size_t above = 0, all = 0;
        for (const auto* skin : body.FindAllBelow<SkinnedRenderer>()) {
            const Mesh& mesh = *skin->ShownMesh();
            for (std::size_t i = 0; i < mesh.vertices.size(); ++i, ++all) {
                const std::uint8_t bone = mesh.look.bones[i];
                above += skin->bones[bone].ToWorld(mesh.vertices[i] - mesh.look.bonePlaces[bone]).y > 0;
            }
        }
        EXPECT_GT(above, all * 3 / 4) << type << " " << category;
        body.DestroyNow();
    }
}

TEST_F(BodiesTest, MovementsFadeTheShortWayRound) {
    auto& body = Stand(401, 1);
    auto& animation = body.Get<Animation>();
    for (const float angle : {-20.0f, 20.0f}) {
        const auto clip = Shared<AnimationClip>::Make();
        clip->length = 10;
        clip->curves.push_back({AnimationClip::Target::Angles, "Root/Hips", {{0, {angle, 0, 0}}}});
        animation.AddClip(clip, angle < 0 ? "back" : "ahead");
    }
    animation.Play("back");
    Wait(0.1);
    animation.CrossFade("ahead", 0.5f);
    for (int i = 0; i < 10; ++i) {
        Wait(0.05);
        EXPECT_LT(Angle(body.FindChild("Root/Hips")->LocalRotation(), Quaternion()), 21);
    }
}

TEST_F(BodiesTest, TheSameCodesGiveTheSameBodyAndNoTwoOfTheCastLookAlike) {
    std::set<std::vector<std::uint32_t>> seen;
    for (const char* file :
         {"CP_101_0002_01_000_01", "CP_101_0003_01_000_01", "CP_101_0004_01_000_01", "CP_101_0005_01_000_01",
          "CP_101_0006_01_000_01", "CP_101_0007_01_000_01", "CP_401_0001_01", "CP_401_0002_01", "CP_401_0003_01",
          "CP_401_0004_01", "CP_401_0077_01", "CP_201_0001_01", "CP_201_0011_01"}) {
        const auto mesh = ModelFile(file).MakeMesh();
        EXPECT_EQ(mesh->look.colors, ModelFile(file).MakeMesh()->look.colors) << file;
        EXPECT_TRUE(seen.insert(mesh->look.colors).second) << file;
    }
}

// Whatever hangs on bones must find all of them in the body that it is hung on.
TEST_F(BodiesTest, PartsFitTheirBodies) {
    for (const auto& [base, part] : {std::pair("CP_001_0000", "CP_001_0000_11_003_00"),
                                     {"CP_101_0004", "CP_101_0004_00_200_07"},
                                     {"CP_705_0001", "CP_705_0001_03_01"},
                                     {"CP_300_01_001_01", "CP_300_01_003_01"},
                                     {"CP_300_01_001_01", "CP_300_10_001_01"}}) {
        const auto mesh = ModelFile(part).MakeMesh();
        EXPECT_FALSE(ModelFile(part).HasBones()) << part;
        EXPECT_EQ(mesh->look.bonePlaces, ModelFile(base).Bones().Places()) << part;
    }
}

// Corners off the curve stick out when he turns his head.
TEST_F(BodiesTest, AMouthFollowsTheCurveOfTheFaceHoweverWideItIs) {
    for (const int type : {1, 2})
        for (int face = 0; face < 4; ++face) {
            const People::Look& look = People::LookOf(type, 0);
            const auto mesh = People::MakeFace(look, face);
            const Vector3 middle = mesh->look.bonePlaces[People::kHead] + Vector3{0, 0.155f * look.head, 0} * look.size;
            int corners = 0;
            for (std::size_t i = 0; i < mesh->vertices.size(); ++i)
                if (const auto& [way, blendShape] = mesh->look.pulls[i]; blendShape == 1)
                    for (const float open : {0.0f, 0.5f, 1.0f}) {
                        const Vector3 place = (mesh->vertices[i] + way * open - middle) / (look.head * look.size);
                        const float out = Vector3{place.x / 0.15f, place.y / 0.168f, place.z / 0.155f}.Length();
                        EXPECT_GT(out, 0.92f) << type << " " << face << " " << open;
                        EXPECT_LT(out, 1.05f) << type << " " << face << " " << open;
                        ++corners;
                    }
            EXPECT_GT(corners, 0);
        }
}

// Models are copied for the next one of their kind; what was found in them isn't.
TEST_F(BodiesTest, ACopyStillHasItsHandsAndItsFace) {
    for (const char* path :
         {"Chara/400/0001/prefab/CP_401_0001_01.prefab", "Chara/200/0002/prefab/CP_201_0002_01.prefab"}) {
        auto& body = std::dynamic_pointer_cast<Prefab>(Assets::Load(path))->Make(scene.Root());
        CharacterBaseModelSetting::Of(body);
        const auto& copy = CharacterBaseModelSetting::Of(Copy(body, scene.Root()));
        EXPECT_TRUE(copy.GetSocket(42)) << path;
        ASSERT_TRUE(copy.GetFaceMeshRenderer(0)) << path;
        ASSERT_EQ(copy.faceBlendShapeList.size(), 3u) << path;
        EXPECT_EQ(copy.faceBlendShapeList[0].name, "eye");
    }
}

TEST_F(BodiesTest, EveryShapeOfTheContentCanBeRead) {
    int count = 0;
    for (const char* folder : {"Things", "Field", "Norwend"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(AppFolders::Content() / folder))
            if (entry.path().extension() == ".mesh") {
                ++count;
                EXPECT_NO_THROW(EXPECT_FALSE(ReadShapes(Files::Read(entry.path()))->triangles.empty())) << entry.path();
            }
    EXPECT_GT(count, 100);
    std::ifstream names(AppFolders::Content() / "Things/names.txt");
    for (std::string line; std::getline(names, line);) {
        const std::string thing = line.substr(0, line.find(' '));
        if (!thing.empty() && std::islower(static_cast<unsigned char>(thing[0]))) {
            EXPECT_TRUE(Things::Load({thing, {}})) << thing;
        }
    }
}

TEST_F(BodiesTest, EveryBodyOfTheContentCanBeMade) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(AppFolders::Content() / "Chara"))
        if (entry.path().extension() == ".prefab") {
            const std::string path = std::filesystem::relative(entry.path(), AppFolders::Content());
            const auto body = std::dynamic_pointer_cast<Prefab>(Assets::Load(path));
            ASSERT_TRUE(body) << path;
            EXPECT_NO_THROW(body->Make(scene.Root()).DestroyNow()) << path;
        }
}

// What a floor lacks is simply not there in the game, without a word.
TEST_F(BodiesTest, EachFloorOfTheNorwendHasPlacesForAll) {
    for (const char* floor : {"01", "02", "03", "10"}) {
        const std::string path = std::string("Chara/000/00/100/prefab/CP_000_00_100_") + floor + ".prefab";
        auto& ground = std::dynamic_pointer_cast<Prefab>(Assets::Load(path))->Make(scene.Root());
        for (const char* place : {"Center", "Core", "Pos", "Listing", "Point1", "Point2", "Point3", "Point4", "Point5"})
            EXPECT_TRUE(ground.FindChild(place)) << floor << " " << place;
    }
}

TEST_F(BodiesTest, ANameTellsWhatAThingIs) {
    const std::pair<const char*, const char*> names[] = {{"Fox Tail", "tail"},        {"Ember Blade", "blade"},
                                                         {"Healer's Veil", "veil"},   {"Twin Arrows", "arrows"},
                                                         {"Gold Digging", "pickaxe"}, {"Stone Fist", "fist"}};
    for (const auto& [name, thing] : names)
        EXPECT_EQ(Things::ByName(name).value().file, thing) << name;
    EXPECT_EQ(Things::ByName("Ruby Rune")->accent, 0xD04A5Au);
    EXPECT_FALSE(Things::ByName("Qwertz"));
}

TEST_F(BodiesTest, ASketchShowsAThingOnItsPlate) {
    MeshSketch sketch;
    sketch.Add(*ReadShapes("color red FF0000\nuneven 0\nbox 0/0/0 1/1/1 red"));
    const auto pixels = sketch.Draw(32, {{}, {}, 2}, {0xFF0000FF, 0xFF0000FF, true});
    EXPECT_EQ(pixels[0] >> 24, 0u);  // outside the round plate
    const std::uint32_t middle = pixels[16 * 32 + 16], beside = pixels[16 * 32 + 4];
    EXPECT_GT(middle >> 16 & 255, 150u);
    EXPECT_LT(middle & 255, 60u);
    EXPECT_GT(beside & 255, 100u);
}

TEST(ShapeText, TellsTheLineWithAMistake) {
    EXPECT_EQ(ReadShapes("color a FF0000\n\n# a box\nbox 0/0/0 1/1/1 a")->triangles.size(), 36u);
    EXPECT_EQ(ReadShapes("color a FF0000\nland 1 a a\n1 2 3\n4 5 6\n")->triangles.size(), 12u);
    const auto hung = ReadShapes("color a FF0000\nbone 2 0/1/0\nbox 0/0/0 1/1/1 a\nmaterial\nbox 0/0/0 1/1/1 a");
    EXPECT_EQ(hung->look.bonePlaces.size(), 3u);
    EXPECT_EQ(hung->look.bones[0], 2);
    EXPECT_EQ(hung->look.parts, std::vector{12});
    for (const char* wrong :
         {"box 0/0/0 1/1/1 nocolor", "bax 0/0/0", "color a FF0000\nbox 0/0/0 1/1 a",
          "color a FF0000\ntube 0/0/0 0/1/0 1 1 100000 a", "color a FF0000\nball 0/0/0 1/1/1 a 1 0 0",
          "color a FF0000\nland 1 a a\n1 2 3\n4 5", "bone 300 0/0/0"})
        EXPECT_THROW(ReadShapes(wrong), std::runtime_error) << wrong;
}
