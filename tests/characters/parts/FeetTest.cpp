/*
 * Checks when footsteps are heard and when the ground below a person is looked for again, and that
 * a saved skeleton is read back as it was. A Walker with settable state carries the foot
 * controller, and Steps lets frames pass while it counts the sounds that begin. The tests change
 * the state of the Walker between these runs, so each run goes on from where the last one ended.
 */
#include "characters/parts/CharaSkeletonSaveLoadAsset.h"
#include "characters/parts/CharacterFootController.h"
#include "core/LayerUtility.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Physics.h"
#include "field/blocks/BlockManager.h"
#include "masterdata/PersonTableData.h"
#include "sound/SoundManager.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/world/InWorld.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;

namespace {

// Answers from plain fields, so that a test can change its state from one frame to the next. Three
// of the methods override nothing; SetupInNorwendBattle is given the Walker itself.
class Walker : public NorwendObjectData {
public:
    NorwendData::PersonTableData person;
    Ptr<const NorwendData::PersonTableData> PersonData() const override { return &person; }
    bool moves = false, flows = false, dead = false;  // in a battle of Norwends
    bool IsMoving() const { return moves; }
    bool IsFlowing() const { return flows; }
    bool IsGroundActionLevel() const { return true; }
    bool IsDead() const override { return dead; }
};

constexpr const char* kTables = R"({
    "SoundTable": {"1": {"0": {"mixerGroup": "SE", "playOnAwake": true}}},
    "MapGroundTable": {"1": {"info": {"footSteps": [280010], "beastFootSteps": [280210]}}}
})";

class FeetTest : public GameTest {
protected:
    FeetTest() {
        LayGround();
        BlockManager::SetInstance(Shared<BlockManager>::Make());
        scene.Root().AddChild("Eye").Add<Camera>();
        walker.Initialize();
        walker.IsEnable = true;
    }
    // How many sounds begin while it goes on for some frames.
    int Steps(int frames, const std::function<void(int frame)>& move) {
        int steps = 0;
        for (int i = 0; i < frames; ++i) {
            move(i);
            Frames();
            const bool isHeard = !sound.GetAllActiveSe(false).empty();
            // Counts only the change from silence to sound: silent, heard, heard, silent, heard
            // makes 2. Steps that overlap count as one, and as wasHeard outlives the call, a sound
            // still playing isn't counted again by the next run.
            steps += isHeard && !wasHeard;
            wasHeard = isHeard;
        }
        return steps;
    }

    const TestFolder folder;
    // Members are built in this order, so the tables are loaded before the sound manager and the
    // walker exist.
    const MasterData data{kTables};
    SoundManager& sound = scene.Root().AddChild("Sound").Add<SoundManager>();
    Walker& walker = scene.Root().AddChild("Walker").Add<Walker>();
    bool wasHeard = false;
};

}  // namespace
COMPONENT(Walker);

TEST_F(FeetTest, AFootIsHeardWhenItComesDown) {
    auto& toe = walker.GetObject().AddChild("LeftToeBase");
    walker.person.footSeType = 1;
    walker.GetObject().Add<CharacterFootController>();
    // The toe is up for 15 frames and down for 15, so it comes down three times in 90 frames.
    const auto lift = [&](int frame) { toe.SetLocalPosition({0, frame % 30 < 15 ? 0.2f : 0.01f, 0}); };
    EXPECT_EQ(Steps(90, lift), 3);
    EXPECT_EQ(Steps(60, [](int) {}), 0);
    // The toe goes up and down every few frames, but 0.03 is too low to count as a lifted foot.
    EXPECT_EQ(Steps(60, [&](int frame) { toe.SetLocalPosition({0, frame % 4 < 2 ? 0.03f : 0.01f, 0}); }), 0);
    // Whoever is falling makes no steps, though the toe moves as it did in the first run.
    walker.FallVelocity = 1;
    EXPECT_EQ(Steps(60, lift), 0);
}

TEST_F(FeetTest, PawsAreHeardByTheFramesInWhichTheyMove) {
    walker.GetObject().AddChild("RightToeBase");
    walker.person.footSeType = 2;
    walker.person.footSeIntervalFirst = 15;
    walker.person.footSeInterval = 30;
    walker.GetObject().Add<CharacterFootController>();
    float way = 0;
    // The way is kept between runs, so the walker goes on from its last place and never jumps
    // back.
    const auto walk = [&](int) { walker.GetObject().SetPosition({way += 0.05f, 0, 0}); };
    EXPECT_EQ(Steps(14, walk), 0);
    // With the 14 frames before, this run ends at frame 94. The first step comes at 15 and the
    // others 30 apart, so the next would be at 105.
    EXPECT_EQ(Steps(80, walk), 3);  // with frames 15, 45 and 75
    // One more step is heard after it has stopped, and then nothing.
    EXPECT_EQ(Steps(40, [](int) {}), 1);
    EXPECT_EQ(Steps(40, [](int) {}), 0);
    // Read while it walks, so a change counts without adding the controller again.
    walker.person.footSeType = 0;
    EXPECT_EQ(Steps(60, walk), 0);
}

TEST_F(FeetTest, TheBeastsOfOtherNorwendsTreadLoudly) {
    for (const char* foot : {"L_F_Foot", "RightToeBase"})
        walker.GetObject().AddChild(foot);
    walker.person.footSeIntervalFirst = walker.person.footSeInterval = 30;
    auto& feet = walker.GetObject().Add<CharacterFootController>();
    feet.SetupInNorwendBattle(walker);
    const auto wait = [](int) {};
    EXPECT_EQ(Steps(40, wait), 0);
    walker.moves = true;
    // With 30 frames to the first step and 30 between steps, 80 frames hold those at 30 and 60.
    EXPECT_EQ(Steps(80, wait), 2);
    walker.flows = true;  // up into the air, after a last step
    EXPECT_EQ(Steps(65, wait), 1);
    walker.flows = false;
    // It still counts as moving here, so being dead must outweigh that.
    walker.dead = true;
    EXPECT_EQ(Steps(65, wait), 0);
}

TEST_F(FeetTest, WhoStandsStillLooksForNoGround) {
    walker.GetObject().AddChild("LeftToeBase");
    walker.GetObject().Add<CharacterFootController>();
    walker.GetObject().SetPosition({3, 0, 0});
    // Lets the ground at height 0 be found before the board is laid.
    Frames(3);
    EXPECT_NEAR(walker.GroundInfo.point().y, 0, 0.001f);
    auto& board = scene.Root().AddChild("Board");
    board.layer = LayerUtility::MapHit.Layer();
    // The board is 0.2 thick with its middle at 0.1, so its top is at 0.2. It reaches from -1.5 to
    // 7.5 in x and is under the walker before and after the move.
    board.SetPosition({3, 0.1f, 0});
    board.Add<BoxCollider>().size = Vector3(9, 0.2f, 9);
    Frames(60);
    EXPECT_NEAR(walker.GroundInfo.point().y, 0, 0.001f);
    // Only this move makes it look again, which is why the 60 frames before it still gave the old
    // height.
    walker.GetObject().SetPosition({3.4f, 0, 0});
    Frames(2);
    EXPECT_NEAR(walker.GroundInfo.point().y, 0.2f, 0.001f);
}

TEST(CharaSkeletonSaveLoadAsset, IsReadAsItWasWritten) {
    CharaSkeletonSaveLoadAsset asset;
    asset.Children.push_back({.Name = "Hair", .Bone_SpringForce = {1, 2, 3}, .Bone_Colliders = {"Head"}});
    asset.HasGrounderIK = true;
    asset.GroundIK.maxStep = 0.5f;
    const auto copy = CharaSkeletonSaveLoadAsset::Read(asset.Write());
    ASSERT_EQ(copy.Children.size(), 1u);
    EXPECT_EQ(copy.Children[0].Bone_SpringForce, Vector3(1, 2, 3));
    EXPECT_EQ(copy.Children[0].Bone_Colliders, std::vector<std::string>{"Head"});
    EXPECT_EQ(copy.GroundIK.maxStep, 0.5f);
    // Text that can't be read gives an empty asset and no error.
    EXPECT_TRUE(CharaSkeletonSaveLoadAsset::Read("nonsense").Children.empty());
}
