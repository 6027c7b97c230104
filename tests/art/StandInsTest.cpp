#include "art/StandIns.h"
#include "core/assets/ResourcesManager.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Animation.h"
#include "engine/Rendering.h"
#include "engine/Sound.h"
#include "tests/GameTest.h"

namespace {

class StandInsTest : public GameTest {
protected:
    StandInsTest() { scene.Root().Require<Norwend::Zoz::ResourceStore>(); }
    Game::NewResources::ResourcesManager& resources = Game::NewResources::ResourcesManager::GetInstance();
};

}  // namespace

TEST_F(StandInsTest, CharactersHaveTheirBones) {
    auto& person = resources.LoadAvatarBaseModel(1)->Make(scene.Root());
    EXPECT_EQ(person.name, "CP_001_0000");
    EXPECT_TRUE(person.FindChild("Root/Hips")->FindDescendant("S42"));
    EXPECT_NEAR(person.FindDescendant("Head")->Position().y, 1.41f, 0.001f);
    auto& twin = Copy(person, scene.Root());
    EXPECT_EQ(twin.FindBelow<SkinnedRenderer>()->rootBone.Get(), twin.FindChild("Root"));
    auto& part = resources.LoadAvatarModelParts(10'002'00, 1)->Make(scene.Root());
    EXPECT_FALSE(part.FindChild("Root"));
    EXPECT_TRUE(resources.LoadNorwendModel(300, 1, 1, 0)->Make(scene.Root()).FindDescendant("L_F_Foot"));
}

TEST_F(StandInsTest, WhoFallsStaysDownAndWhoRunsRunsOn) {
    auto& person = resources.LoadAllInOneTypeModel(401, 1, 1)->Make(scene.Root());
    auto& animation = person.Get<Animation>();
    const auto play = [&](MOTION_ID motion) {
        const std::string path =
            Norwend::Zoz::ResourcesPath::GetMotionPath(static_cast<std::uint32_t>(motion), 401, 1, 0, 0);
        animation.AddClip(std::dynamic_pointer_cast<AnimationClip>(Assets::Load(path)), TextOf(motion));
        animation.Play(TextOf(motion));
        Wait(5);
        return person.FindDescendant("Head")->Position().y;
    };
    EXPECT_GT(play(MOTION_ID::F_RUN), 1.2f);
    EXPECT_TRUE(animation.IsPlaying());
    EXPECT_LT(play(MOTION_ID::F_DEATH), 0.5f);
    EXPECT_GT(play(MOTION_ID::F_IDLE), 1.3f);
}

TEST_F(StandInsTest, SoundsPlayAndEnd) {
    const auto prefab = std::dynamic_pointer_cast<Prefab>(Assets::Load("Sound/Se/01/sep01001.prefab"));
    auto& source = prefab->Make(scene.Root()).Get<AudioSource>();
    Frames();
    EXPECT_TRUE(source.IsPlaying());
    Wait(1);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_TRUE(std::dynamic_pointer_cast<AudioMixer>(resources.LoadMixer(1))->HasSnapshot("RaidBoss"));
}
