#include <httplib.h>
#undef FAR  // the tables have a word like it

#include <filesystem>

#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "battle/colosseum/ColosseumReplayShareUtility.h"
#include "characters/parts/WeaponController.h"
#include "core/NetworkManager.h"
#include "core/replay/Replay.h"
#include "engine/AppFolders.h"
#include "field/scene/FieldScene.h"
#include "net/WorkBuffer.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_move_struct.h"
#include "protocol/colosseum_create_character_struct.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"
#include "tests/ServerGame.h"
#include "tests/WaitFor.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "world/states/ConditionController.h"

namespace {

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Created = colosseum_create_character_struct;

constexpr std::uint64_t kTraveller = 60000000103, kTower = 2;

class ColosseumManagerTest : public ServerGame, protected Norwend::Network::FrameSink {
protected:
    ColosseumManagerTest() : ServerGame(kSampleWorld) {
        ColosseumManager::SetInstance(Shared<ColosseumManager>::Make());
        manager = ColosseumManager::GetInstance();
        manager->InitializeManager();
    }
    ~ColosseumManagerTest() override { ColosseumManager::SetInstance(nullptr); }

    static Created Of(std::uint32_t objectId, std::uint64_t code) {
        Created record{.objectid = objectId, .teamid = 2};
        record.character.code = code;
        record.character.hp = 100;
        return record;
    }
    void Step(int frames) {
        while (frames-- > 0) {
            Frames();
            manager->OnUpdate();
        }
    }
    void Send(std::span<const std::uint8_t> frame) override {  // to the recorder alone
        NetworkManager::GetInstance()->GetReplay().Encode(
            Norwend::Network::WorkBuffer(frame.subspan(Norwend::Network::kHeaderSize)));
    }
    static std::string KeepRecord(const std::string& name) {  // where it would lie
        NetworkManager::GetInstance()->GetReplay().FinishRecord(name);
        return Norwend::Network::Replay::GetPath(name);
    }

    Ref<ColosseumManager> manager;
};

TEST_F(ColosseumManagerTest, TheNearSideIsThePlayersAndTeam1ForWhoeverWatches) {
    for (const auto& [team, near, far] : {std::tuple(1u, 2u, 1u), {2u, 1u, 2u}, {0u, 2u, 1u}}) {
        manager->IDAndFlag->TeamID = team;
        server.sender.B2C_response_colosseum_break_tower(2, 1);
        EXPECT_EQ(manager->IDAndFlag->PlayerScore, near) << team;
        EXPECT_EQ(manager->IDAndFlag->EnemyScore, far) << team;
    }
}

TEST_F(ColosseumManagerTest, TheFirstResultOfABattleStands) {
    using State = enum_colosseum_result_state;
    server.sender.B2C_response_colosseum_result({.state = State::lose});
    EXPECT_FALSE(manager->IDAndFlag->MatchResult);  // there is no battle
    manager->Setup();
    server.sender.B2C_response_colosseum_result({.state = State::win});
    server.sender.B2C_response_colosseum_result({.state = State::lose});
    ASSERT_TRUE(manager->IDAndFlag->MatchResult);
    EXPECT_EQ(manager->IDAndFlag->MatchResult->state, State::win);
    manager->OnRequestFinish.Raise();
    EXPECT_FALSE(manager->IDAndFlag->MatchResult);
    EXPECT_FALSE(manager->RootColosseumObject);
}

TEST_F(ColosseumManagerTest, WhoeverIsRefusedMayTryAgain) {
    const std::tuple<const char*, std::function<void()>, std::function<void()>> requests[] = {
        {"a match", [&] { manager->OnRequestConnectionColosseum({.type = enum_colosseum_type::duel}); },
         [&] { server.sender.A2C_response_colosseum_connect(46); }},
        {"a new room", [&] { manager->OnRequestCreateDuelRoom({.password = "sea"}); },
         [&] { server.sender.A2C_response_create_duelroom(123); }},
        {"somebody's room", [&] { manager->OnRequestJoinDuelRoom({.password = "sea"}); },
         [&] { server.sender.A2C_response_join_duelroom(124); }},
    };
    for (const auto& [what, ask, refuse] : requests) {
        manager->StopRequest();
        ask();
        Wait(0.3f);
        EXPECT_TRUE(CommunicationWaiting::IsWaiting()) << what;
        refuse();
        Wait(0.5f);
        EXPECT_FALSE(CommunicationWaiting::IsWaiting()) << what;
        EXPECT_FALSE(manager->IsStopChangeTeam) << what;
        EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened()) << what;
        EXPECT_FALSE(std::filesystem::exists(KeepRecord("refused"))) << what;
        CommonDialogManager::ForceClose();
        Wait(0.5f);
    }
}

class SilentColosseumTest : public RunningGame {
protected:
    SilentColosseumTest() : RunningGame("{}") {
        ColosseumManager::SetInstance(Shared<ColosseumManager>::Make());
        manager = ColosseumManager::GetInstance();
        manager->InitializeManager();
    }
    ~SilentColosseumTest() override { ColosseumManager::SetInstance(nullptr); }
    Ref<ColosseumManager> manager;
};

TEST_F(SilentColosseumTest, WhoeverIsNeverAnsweredMayTryAgain) {
    manager->StopRequest();
    manager->OnRequestJoinDuelRoom({.password = "sea"});
    Wait(29);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    Wait(2);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_FALSE(manager->IsStopChangeTeam);
    EXPECT_NE(Told(), "");
}

TEST_F(ColosseumManagerTest, OnlyATournamentsOwnReplaysAreSharedByThemselves) {
    manager->IsForceShareAfterDuel = true;  // of a room where he has watched
    manager->OnRequestConnectionColosseum({.type = enum_colosseum_type::duel});
    EXPECT_FALSE(manager->IsForceShareAfterDuel);
}

TEST_F(ColosseumManagerTest, WhatIsUnknownStaysOutAndTheDeadDontCome) {
    manager->Setup();
    manager->IDAndFlag->TeamID = 1;
    server.sender.A2C_battle_deadobject({13});
    server.sender.B2C_colosseum_create_characters(
        {Of(10, 999), Of(11, kTower), Of(12, kTraveller), Of(12, kTraveller), Of(13, kTraveller)});
    server.sender.A2C_battle_deadobject({99});
    Step(120);
    std::vector<std::uint32_t> standing;
    for (const auto& one : manager->RootInventoryController->CreatedCharacterInventory)
        standing.push_back(one->ObjectID);
    std::sort(standing.begin(), standing.end());
    EXPECT_EQ(standing, (std::vector<std::uint32_t>{11, 12}));
    EXPECT_TRUE(ColosseumManager::GetCreatedObjectDataMatchingObjectID(11)->IsGimmick());
    EXPECT_FALSE(log.Contains("[error]"));
}

TEST_F(ColosseumManagerTest, WhatIsToldOfWhoeverIsStillComingWaitsForHim) {
    manager->Setup();
    manager->IDAndFlag->TeamID = 1;
    battle_condition_struct stunned{.type = enum_battle_condition_type::stan};
    battle_damage_struct hit{.targetobjectid = 12, .targetobjecthp = 40};
    server.sender.B2C_colosseum_create_characters({Of(12, kTraveller)});
    server.sender.A2C_battle_update_condition({{12, {stunned}, {}}});
    server.sender.A2C_battle_damage({hit});
    Step(120);
    const auto one = ColosseumManager::GetCreatedObjectDataMatchingObjectID(12);
    ASSERT_TRUE(one);
    EXPECT_TRUE(one->ConditionCtrl->IsCondition(enum_battle_condition_type::stan));
    EXPECT_EQ(one->NowHp(), 40);
}

TEST_F(ColosseumManagerTest, OfTheWaysOfWhoeverIsStillComingTheLastOneCounts) {
    manager->Setup();
    manager->IDAndFlag->TeamID = 1;
    auto& sender = server.sender;
    const auto way = [](std::uint32_t id, float x) {
        return battle_move_struct{.objectid = id, .positions = {{0, 0, 0}, {x, 0, 0}}};
    };
    const std::pair<const char*, std::function<void(std::uint32_t)>> cases[] = {
        {"he is stopped, and walks on",
         [&](std::uint32_t id) {
             sender.A2C_battle_move_cancel_notfiy({{id, {.x = 2}}});
             sender.A2C_battle_move_notfiy({way(id, 5)});
         }},
        {"he is stopped on his way",
         [&](std::uint32_t id) {
             sender.A2C_battle_move_notfiy({way(id, 2)});
             sender.A2C_battle_move_cancel_notfiy({{id, {.x = 5}}});
         }},
        {"he leaps, and walks on",
         [&](std::uint32_t id) {
             sender.A2C_battle_skillmove({way(id, 2)});
             sender.A2C_battle_move_notfiy({way(id, 5)});
         }},
        {"he is stopped, and leaps",
         [&](std::uint32_t id) {
             sender.A2C_battle_move_cancel_notfiy({{id, {.x = 2}}});
             sender.A2C_battle_skillmove({way(id, 5)});
         }},
    };
    std::uint32_t id = 12;
    for (const auto& [what, tell] : cases) {
        sender.B2C_colosseum_create_characters({Of(++id, kTraveller)});
        tell(id);
        Step(120);
        const auto one = ColosseumManager::GetCreatedObjectDataMatchingObjectID(id);
        ASSERT_TRUE(one) << what;
        EXPECT_NEAR(one->GetObject().Position().x, 5, 0.1f) << what;
    }
}

TEST_F(ColosseumManagerTest, WhoeverFightsAlreadyIsArmed) {
    manager->Setup();
    battle_characterinformation_struct info;
    info.baseinformation.battleobjectid = 12;
    info.baseinformation.hp = info.baseinformation.maxhp = 100;
    info.characterinfo.code = kTraveller;
    info.characterinfo.avatar.resize(enum_avatar_index::end);
    info.characterinfo.equipment = {{.itemcode = 1000001221}};
    server.sender.A2C_battle_pop_character({info});
    Step(120);
    const auto one = ColosseumManager::GetCreatedObjectDataMatchingObjectID(12);
    ASSERT_TRUE(one);
    EXPECT_TRUE(one->GetObject().FindBelow<WeaponController>());
}

// Whoever leaves a replay early isn't told of a broken file, whatever somebody has said after the battle.
TEST_F(ColosseumManagerTest, AWholeReplayMayBeLeftEarly) {
    manager->Setup();
    auto& replay = NetworkManager::GetInstance()->GetReplay();
    replay.StartRecord(Norwend::Network::Replay::RecordType::Colosseum, 1);
    SenderServer sender(*this);
    sender.B2C_response_colosseum_add_elixir(1, 2);
    sender.B2C_response_colosseum_add_elixir(2, 3);
    sender.B2C_response_colosseum_result({.state = enum_colosseum_result_state::win});
    sender.B2C_recv_chat_messsage(7, "2");
    KeepRecord("talk");
    scene.Root().AddChild("Field").Add<FieldScene>();
    ASSERT_EQ(manager->OnRequestReplayColosseum("talk", enum_colosseum_type::duel, 0),
              ColosseumManager::ErrorType::Success);
    manager->RootReplayController->ForceFinishReplay();
    EXPECT_FALSE(manager->RootReplayController->IsReplay);
    EXPECT_EQ(Told(), "");
}

// One that is cut off can be fetched again.
TEST_F(ColosseumManagerTest, OnlyWholeReplaysAreKept) {
    auto& replay = NetworkManager::GetInstance()->GetReplay();
    replay.StartRecord(Norwend::Network::Replay::RecordType::Colosseum, 1);
    for (std::uint32_t message = 0; message < 300; ++message)
        SenderServer(*this).B2C_response_colosseum_add_elixir(message * message * 7919, message);
    const std::string whole = Files::Read(KeepRecord("mine"));
    httplib::Server shared;
    shared.set_keep_alive_max_count(1);
    shared.Get("/fileupload/upload/whole.gz",
               [&](const auto&, httplib::Response& response) { response.set_content(whole, "a/b"); });
    shared.Get("/fileupload/upload/cut.gz", [&](const auto&, httplib::Response& response) {
        response.set_content(whole.substr(0, whole.size() - 100), "a/b");
    });
    WorldConnectionInfo world;
    world.ReplaySvrUrl = "http://127.0.0.1:" + std::to_string(shared.bind_to_any_port("127.0.0.1"));
    std::thread serving([&] { shared.listen_after_bind(); });
    AccessPoint::Current().world = Shared<const WorldConnectionInfo>::Make(world);
    scene.Root().AddChild("GameMainObject").Add<GameMainObject>();
    for (const std::string name : {"whole", "cut"}) {
        int here = 0;
        ColosseumReplayShareUtility::DownloadStart(name, {this, [&] { ++here; }});
        EXPECT_TRUE(WaitFor(ColosseumReplayShareUtility::IsEndedShare, [&] { Frames(); }));
        EXPECT_EQ(here, name == "whole") << name;
        EXPECT_EQ(std::filesystem::exists(Norwend::Network::Replay::GetPath(name)), name == "whole") << name;
    }
    shared.stop();
    serving.join();
    AccessPoint::Current().world = nullptr;
}

TEST_F(ColosseumManagerTest, OnlyWholeReplaysOfThisVersionArePlayed) {
    using Error = ColosseumManager::ErrorType;
    const auto play = [&](const std::string& name) {
        return manager->OnRequestReplayColosseum(name, enum_colosseum_type::duel, 0);
    };
    auto& replay = NetworkManager::GetInstance()->GetReplay();
    EXPECT_EQ(play("missing"), Error::DecodeError);
    replay.StartRecord(Norwend::Network::Replay::RecordType::Colosseum, 1);
    KeepRecord("empty");
    EXPECT_EQ(play("empty"), Error::DecodeError);
    EXPECT_EQ(ColosseumManager::Role(), ColosseumManager::Viewer::Spectator);

    replay.StartRecord(Norwend::Network::Replay::RecordType::Colosseum, 1);
    for (std::uint32_t message = 0; message < 3; ++message)
        SenderServer(*this).B2C_response_colosseum_add_elixir(message, 2);
    const std::string path = KeepRecord("whole");
    EXPECT_EQ(play("whole"), Error::Success);
    EXPECT_EQ(ColosseumManager::Role(), ColosseumManager::Viewer::Replay);
    manager->Remove();
    EXPECT_NE(ColosseumManager::Role(), ColosseumManager::Viewer::Replay);

    std::filesystem::resize_file(path, std::filesystem::file_size(path) / 2);
    EXPECT_EQ(play("whole"), Error::DecodeError);
}

}  // namespace
