/*
 * Runs the game with its offline world, without a server, and checks the ways between area, battle
 * and title. A test begins in one of the offline modes and then waits for states of the field
 * scene, since the scenes load over many frames. Some steps are forced directly, by moving the
 * player, calling the offline world or raising a received message. The last test stands apart and
 * compares the offline records with the master data tables.
 */
#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "core/NetworkManager.h"
#include "devtools/OfflineStart.h"
#include "engine/Scene.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/OfflineRecords.h"
#include "field/scene/OfflineWorld.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Maps.h"
#include "models/login/UserInfoModel.h"
#include "program/GameScenes.h"
#include "protocol/DispatcherClient.h"
#include "protocol/eventlocation_struct.h"
#include "protocol/norwendbattle_norwend_struct.h"
#include "protocol/norwendbattle_npc_struct.h"
#include "protocol/norwendbattle_player_struct.h"
#include "protocol/norwendbattle_team_information_struct.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

// The whole game, as --offline starts it.
class OfflineTest : public GameTest {
protected:
    void Begin(OfflineStart::Mode mode) {
        ui.SetPersistent();
        AddGame(scene);
        scene.Root().AddChild("OfflineStart").Add<OfflineStart>().mode = mode;
    }
    template <class F>
    void Await(F isTrue) {
        // The condition is checked before each step, so one that already holds costs nothing. The
        // 3000th failed check leaves `frames` at 3000, which the expectation reports; the test
        // itself goes on.
        int frames = 0;
        while (!isTrue() && ++frames < 3000)
            Frames();
        EXPECT_LT(frames, 3000);
    }
    // The scene is missing while others are loaded, so its validity is asked before its state.
    static bool IsIn(FieldScene::InternalStateType state) {
        return FieldScene::isValid() && FieldScene::GetInstance()->InternalState() == state;
    }
    TestFolder folder;
};

TEST_F(OfflineTest, AGateLeadsIntoTheNextBlock) {
    Begin(OfflineStart::Mode::AreaBlock);
    Await([] { return IsIn(FieldScene::InternalStateType::AreaScene); });
    const auto field = FieldManager::GetInstance();
    Await([&] { return field->CharacterList.size() == 4; });  // the player, two villagers and a monster
    // He is put straight onto the gate instead of walking there.
    field->Self->GetObject().SetPosition({-19, 1, -3});
    Await([] { return Norwend::Models::UserInfoModel::Get().MasterAreaBlock == 2; });
    // The block's number may change before its scene is ready, so the state is awaited too before
    // the position is read: he should stand about x = -10.
    Await([] { return IsIn(FieldScene::InternalStateType::AreaScene); });
    EXPECT_LT(field->Self->GetObject().Position().x, -8);
    EXPECT_GT(field->Self->GetObject().Position().x, -12);
}

TEST_F(OfflineTest, WhoFleesFromABattleStandsInTheField) {
    Begin(OfflineStart::Mode::Battle);
    Await([] { return IsIn(FieldScene::InternalStateType::BattleScene); });
    // As many as the 3 characters, 2 monsters and 1 norwend that EverythingIsKnown finds in the
    // records.
    EXPECT_EQ(BattleManager::GetInstance()->CharacterList.size(), 6u);
    Await([] { return WindowManager::IsActiveWindow(WindowIndex::BattleMain); });
    // The battle's window can be active while the loading screen still lies over it and its
    // buttons.
    Await([this] { return !IsSeen("UISceneLoading"); });
    Press("UIActionEscape.OnClickEscape");
    Press("CommonDialog.Yes");
    Await([] { return IsIn(FieldScene::InternalStateType::AreaScene); });
    EXPECT_TRUE(BattleManager::GetInstance()->CharacterList.empty());
}

// Also where the art still lies in loose files.
TEST_F(OfflineTest, AChosenHeroStartsWhereHeIsWantedAndFightsOneMonster) {
    constexpr std::uint64_t kMirelle = 60000000303;
    constexpr std::uint32_t kLooseFiles = 999, kCrab = 1003;
    Begin(OfflineStart::Mode::AreaBlock);
    Await([] { return IsIn(FieldScene::InternalStateType::AreaScene); });
    // The visitor is static and is set before the area is initialized again below, which then
    // places him.
    OfflineWorld::visitor = {kMirelle, Norwend::Network::mission_protocol::vector3_direction_struct{-6, 0, -1, 90},
                             kCrab};
    OfflineStart::Choose({kLooseFiles, 901});
    auto& world = *FieldScene::GetInstance()->Offline;
    world.StartOfflineInitializeArea();
    const auto isAtStart = [] {
        const auto field = FieldManager::GetInstance();
        return field && field->Self && (field->Self->GetObject().Position() - Vector3(-6, 0, -1)).Flat().Length() < 1;
    };
    Await(isAtStart);
    Await([] { return IsIn(FieldScene::InternalStateType::AreaScene); });
    EXPECT_EQ(FieldManager::GetInstance()->Self->DisplayerCharacter().code, kMirelle);
    // About 10.8 away from the start on the ground, so isAtStart() no longer holds. No frame runs
    // before the next check: SetUpStartPosition() has to bring him back by itself.
    FieldManager::GetInstance()->Self->GetObject().SetPosition({4, 1, 3});
    world.SetUpStartPosition();
    EXPECT_TRUE(isAtStart());
    world.OnOfflineInitializeBattle();
    Await([] { return IsIn(FieldScene::InternalStateType::BattleScene); });
    // The chosen hero and the one monster, in place of the usual six.
    EXPECT_EQ(BattleManager::GetInstance()->CharacterList.size(), 2u);
    // Being static, it would otherwise reach into the tests that follow. Failed expectations don't
    // leave the test, so this line is still reached after them.
    OfflineWorld::visitor = {};
}

// Its server has told of no Norwend of the player's: he is led out, and the area's models listen again.
TEST_F(OfflineTest, ABattleOfNorwendsWithoutTheOwnOneEndsAtTheTitle) {
    Begin(OfflineStart::Mode::AreaBlock);
    Await([] { return IsIn(FieldScene::InternalStateType::AreaScene); });
    // Raises the message as if a server had sent it, with every list empty, so no Norwend in it
    // can be the player's.
    const auto tell = [](std::uint32_t game) {
        NetworkManager::GetInstance()->GetReceiver().T2C_norwendbattle_initialize.Raise(game, "", {}, {}, {}, {}, {});
    };
    tell(0);  // an unknown one changes nothing
    EXPECT_TRUE(IsIn(FieldScene::InternalStateType::AreaScene));
    tell(50200001);
    Await([] { return IsIn(FieldScene::InternalStateType::NorwendBattleinitialize); });
    Await([] { return CommonDialogManager::IsCommonDialogOpened(); });
    Press("CommonDialog.Ok");
    Await([] { return NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Title; });
}

// What the texts name is in the tables.
TEST(OfflineRecordsTest, EverythingIsKnown) {
    const MasterData data(kSampleWorld);
    const auto blocks = OfflineRecords::ReadArea(101);
    // Ends the test here if the count is wrong, as the loops would prove nothing about an empty
    // list.
    ASSERT_EQ(blocks.size(), 3u);
    for (const auto& block : blocks) {
        EXPECT_TRUE(MapTableHelper::Get(block.data.background.mapcode));
        for (const auto& one : block.data.blockobjects)
            EXPECT_TRUE(FieldNpcTableHelper::GetFieldNpcData(static_cast<std::uint32_t>(one.baseinformatin.code)));
        // Every gate has to lead to a block of the same area. The target is copied into `id`
        // because not every compiler lets a lambda capture a structured binding by reference.
        for (const auto& [location, target] : block.gates)
            EXPECT_TRUE(std::any_of(blocks.begin(), blocks.end(),
                                    [id = target](const auto& other) { return other.data.blockid == id; }));
    }
    const auto battle = OfflineRecords::ReadOfflineBattleSettings();
    EXPECT_EQ(battle.characters.size(), 3u);
    EXPECT_FALSE(battle.characters[0].activeskill.empty());
    EXPECT_EQ(battle.monsters.size(), 2u);
    EXPECT_EQ(battle.norwends.size(), 1u);
}
