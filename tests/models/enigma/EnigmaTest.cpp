/*
 * Checks the enigma model over a whole visit: the area and its season, orders, bosses, menu
 * windows, the team and the battle histories. Server messages enter through server.sender, the
 * model raises its events, and the fixture's handlers collect them as codes for the expectations.
 * Requests go the other way and are recorded, or answered on the spot in the case of the season's
 * result. Some requests stay open until a matching answer comes, so the order of calls and answers
 * matters in the menu and history tests.
 */
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "field/scene/FieldManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/EnigmaData.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/battleformation_struct.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enigma_character_information_struct.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "protocol/enigma_world_result_information_struct.h"
#include "protocol/enum_enigma_history_icon.h"
#include "protocol/enum_enigma_order_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "world/objects/MobFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using State = enum_enigma_order_state;

namespace {

// Enigmas 7 and 8 share season 2, whose limit of 3 uses is the base for the counts in the
// character test. Enigma 7 has bosses for battle groups 300 and 301, while group 302 has a wave
// but no boss row.
constexpr const char* kTables = R"({
    "GameSettings": {"FLAG_CATEGORY_TUTORIAL": ["1"], "FLAG_TUTORIAL_ENIGMA_TOP_MENU": ["5", "0"]},
    "CharacterTable": {"60000000001": {"code": 60000000001, "baseCharacterCode": 1}},
    "PartialData": {
        "EnigmaTable": {"7": {"code": 7, "seasonCode": 2}, "8": {"code": 8, "seasonCode": 2}},
        "EnigmaSeasonTable": [{"code": 2, "limitUseCountPerCharacter": 3}],
        "EnigmaBossTable": {"7": [{"battleCode": 300, "bossType": 1}, {"battleCode": 301, "iconType": 1}]},
        "BattleWaveDataTable": {"300": [{"groupId": 300, "code": 0}, {"groupId": 300, "code": 9}],
                                "301": [{"groupId": 301, "code": 9}], "302": [{"groupId": 302, "code": 9}]}}})";

class EnigmaTest : public ServerGame {
public:
    using Codes = std::vector<std::uint32_t>;
    // A missing order is written down as 0, so Codes{0} means the model has nothing left to
    // follow.
    void OnActive(Ptr<const EnigmaModel::Order> order) { active.push_back(order ? order->order_code : 0); }
    void OnAchieved(const EnigmaModel::Order& order) { achieved.push_back(order.order_code); }
    void OnTimeLimit(bool exists) { hasTimeLimit = exists; }
    void OnHistory(const EnigmaModel::History& history) { shown.push_back(history.index); }
    void OnNews(bool exists) { hasNews = exists; }
    void OnProgressAsked(std::uint32_t enigma) { asked.push_back(enigma); }
    void OnHistoryAsked(std::uint32_t enigma, std::uint32_t, std::uint32_t start, std::uint32_t before) {
        historyRequests.push_back({enigma, start, before});
    }
    void OnResultAsked() { server.sender.A2C_response_enigma_result_information(2, {3}, {}, {}); }

protected:
    EnigmaTest() : ServerGame(kTables) {
        enigma.OnUpdateActiveEnigmaOrder.Add(this, &EnigmaTest::OnActive);
        enigma.OnUpdateAchievedEnigmaOrder.Add(this, &EnigmaTest::OnAchieved);
        enigma.OnUpdateAcceptedTimeLimitEnigmaOrder.Add(this, &EnigmaTest::OnTimeLimit);
        enigma.OnUpdateEnigmaHistory.Add(this, &EnigmaTest::OnHistory);
        enigma.OnUpdateEnigmaBoardNewMessage.Add(this, &EnigmaTest::OnNews);
        server.receiver.C2A_request_enigma_progress.Add(this, &EnigmaTest::OnProgressAsked);
        server.receiver.C2A_request_enigma_history_information.Add(this, &EnigmaTest::OnHistoryAsked);
        server.receiver.C2A_request_enigma_result_information.Add(this, &EnigmaTest::OnResultAsked);
    }
    static EnigmaModel::Order OrderOf(std::uint32_t code, std::uint32_t state, std::uint64_t expiredAt = 0) {
        EnigmaModel::Order order;
        order.order_code = code;
        order.state = state;
        order.expired_at = expiredAt;
        // The target index equals the order code, so order 1 is about the enemy whose index is 1.
        order.target_npc_index = {code};
        return order;
    }
    void Enter(const std::vector<EnigmaModel::Order>& orders = {}) {
        enigma_area_initialize_struct area;
        area.enigma_info = {7, 50};
        area.time_info = {100, 100, 200, 0};
        area.order = orders;
        enigma.OnInitializeEnigmaArea(area);
    }
    // Sends a page of history, with each entry given as index and account. The enigma code travels
    // in the entries alone, so an empty page doesn't say which enigma it is for. Account 4 is
    // named in each answer, even when no entry is his.
    void Page(std::uint32_t code, const std::vector<std::pair<std::uint32_t, std::uint32_t>>& entries) {
        std::vector<EnigmaModel::History> page;
        for (const auto& [index, account] : entries) {
            auto& entry = page.emplace_back();
            entry.enigma_code = code;
            entry.index = index;
            entry.account_id = account;
        }
        server.sender.A2C_response_enigma_history_information(page, {{4, "Ash", {}}});
    }
    // Hands over what was collected and empties it, so an expectation covers just the events since
    // the last look.
    static Codes Taken(Codes& codes) { return std::exchange(codes, {}); }

    EnigmaModel& enigma = EnigmaModel::Get();
    Codes active, achieved, shown, asked;
    std::vector<Codes> historyRequests;
    bool hasTimeLimit = false, hasNews = false;
};

}  // namespace

// ---- The area and the season

TEST_F(EnigmaTest, TheAreaLastsUntilAnother) {
    Zoz::WeatherManager::SetInstance(Shared<Zoz::WeatherManager>::Make());
    Zoz::WeatherManager::GetInstance()->IsBGMEnable = false;
    EXPECT_FALSE(enigma.IsEnigmaChallengeablePeriod());
    EXPECT_FALSE(enigma.EnigmaSeasonEndTime());
    Enter();
    EXPECT_TRUE(enigma.IsNowEnigmaMode());
    EXPECT_TRUE(enigma.IsEnigmaChallengeablePeriod());
    EXPECT_EQ(enigma.EnigmaSeasonEndTime(), 200u);
    EXPECT_EQ(enigma.CurrentSeasonCode(), 2u);
    // The message names enigma 8, but just its score is taken: the code stays that of the area
    // entered, 7.
    server.sender.A2C_enigma_update_enigma_information({8, 60});
    EXPECT_EQ(enigma.CurrentEnigmaScore, 60u);
    EXPECT_EQ(enigma.CurrentEnigmaCode, 7u);
    EXPECT_FALSE(enigma.IsCleared());
    server.sender.A2C_notify_enigma_clear(5000);
    EXPECT_TRUE(enigma.IsCleared());
    // Initializing an area this way, without enigma data, ends the mode. It also turns the
    // background music back on, which was off until here.
    enigma.OnAreaInitialize();
    EXPECT_FALSE(enigma.IsNowEnigmaMode());
    EXPECT_TRUE(Zoz::WeatherManager::GetInstance()->IsBGMEnable);
}

// ---- Orders

TEST_F(EnigmaTest, OrdersAreAnnouncedOnceAndTheNextIsFollowed) {
    // Orders that are there on arrival are followed but not announced, so the queue stays empty.
    Enter({OrderOf(1, State::accepted)});
    EXPECT_TRUE(enigma.NotificationQueue.empty());
    EXPECT_EQ(Taken(active), Codes{1});
    server.sender.A2C_enigma_update_order({OrderOf(2, State::accepted, 1), OrderOf(3, State::accepted)});
    // Order 2 comes again unchanged and must not be queued twice, so 2 and 3 make two entries.
    // Order 1 is still the one followed, hence no new active event.
    server.sender.A2C_enigma_update_order({OrderOf(2, State::accepted, 1)});
    EXPECT_EQ(enigma.NotificationQueue.size(), 2u);
    EXPECT_TRUE(hasTimeLimit);
    EXPECT_EQ(Taken(active), Codes());

    server.sender.A2C_enigma_update_order({OrderOf(1, State::accepted)});  // somebody has got further with it
    EXPECT_EQ(Taken(active), Codes{1});

    auto& mob = InWorld<Zoz::MobFieldData>();
    mob.Info.blocknpctableindex = 1;
    EXPECT_TRUE(enigma.IsOrderTargetEnemy(mob));
    // The same order twice in one message is reported as achieved once. The next accepted order,
    // 2, then takes its place, and the enemy with index 1 is no longer a target.
    server.sender.A2C_enigma_update_order({OrderOf(1, State::achieved), OrderOf(1, State::achieved)});
    EXPECT_EQ(achieved, Codes{1});
    EXPECT_EQ(Taken(active), Codes{2});
    EXPECT_FALSE(enigma.IsOrderTargetEnemy(mob));
    // With both remaining orders timed out there is no active order, and the time limit goes too,
    // as order 2 was the one that had it.
    server.sender.A2C_enigma_update_order({OrderOf(2, State::timeout), OrderOf(3, State::timeout)});
    EXPECT_EQ(enigma.NotificationQueue.size(), 3u);
    EXPECT_EQ(Taken(active), Codes{0});
    EXPECT_FALSE(hasTimeLimit);
}

// ---- Bosses

TEST_F(EnigmaTest, BossesInViewHaveTheirLatestState) {
    Zoz::FieldManager::SetInstance(Shared<Zoz::FieldManager>::Make());
    NorwendData::BattleTableData battle;
    const std::uint64_t groups[] = {301, 302};
    battle.waveGroups = {groups, 2};
    auto &boss = InWorld<Zoz::MobFieldData>(), &beast = InWorld<Zoz::MobFieldData>();
    boss.Info.blocknpctableindex = 3;
    boss.BattleData = beast.BattleData = &battle;
    Zoz::FieldManager::GetInstance()->CharacterList[1] = &beast;
    Zoz::FieldManager::GetInstance()->CharacterList[2] = &boss;
    Enter();
    // The two records are parts of one boss and differ in their first number. The second message
    // replaces just part 2, 90 by 50, so the total is 100 + 50 = 150 of 400 + 100 = 500, a rate of
    // 0.3.
    server.sender.A2C_enigma_update_boss_information(
        {{1, 3, 100, 400, {{0, 7}, {}}, {}}, {2, 3, 90, 100, {{9}, {}}, {}}});
    server.sender.A2C_enigma_update_boss_information({{2, 3, 50, 100, {{9}, {}}, {}}});

    const auto bosses = enigma.GetFieldEnigmaBossList();
    ASSERT_EQ(bosses.size(), 2u);  // one for each group of enemies
    EXPECT_EQ(bosses[0].MediumBossSpriteName(), "gvg_enemy03");
    EXPECT_EQ(bosses[1].MediumBossSpriteName(), "enigma_target_boss");
    EXPECT_FALSE(bosses[0].IsCore());
    EXPECT_EQ(bosses[0].CurrentHp(), 150u);
    EXPECT_FLOAT_EQ(bosses[0].CurrentHpRate(), 0.3f);
    EXPECT_EQ(bosses[0].AllyPassiveCodeOnDefeat(), 9u);
    EXPECT_EQ(bosses[0].EnemyRemovePassiveCodeOnDefeat(), 0u);
    EXPECT_TRUE(enigma.GetMatchFieldEnigmaBossData(boss));
    EXPECT_FALSE(enigma.GetMatchFieldEnigmaBossData(beast));
    // Without any record the highest total is 0 as well, and the rate has to be 0 rather than the
    // outcome of a division by zero.
    EXPECT_EQ(FieldEnigmaBossData().CurrentHpRate(), 0);
}

// ---- Windows

TEST_F(EnigmaTest, TheMenuOpensWhenItWasAskedForAndTheSeasonsResultFollows) {
    UserInfoModel::Get().IsExsistNewEnigmaResult = true;
    // Nobody has opened the menu, so this answer shows no window. It still makes the model ask for
    // the histories of both enigmas of the season.
    server.sender.A2C_response_enigma_top_information(2, {}, {}, {}, {});
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::EnigmaMenuWindow));
    EXPECT_EQ(historyRequests, (std::vector<Codes>{{7, 0, 10}, {8, 0, 10}}));

    enigma.OpenEnigmaTopMenu();
    EXPECT_TRUE(
        UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->GetFlag(UserFlagKey::IndexTutoriaEnigmaTopMenu));
    server.sender.A2C_response_enigma_top_information(2, {}, {}, {}, {});
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::EnigmaMenuWindow));
    EXPECT_TRUE(IsOpen(WindowIndex::EnigmaSeasonResultWindow));
    EXPECT_FALSE(UserInfoModel::Get().IsExsistNewEnigmaResult);
}

TEST_F(EnigmaTest, TheMenuAsksForOneProgressAfterTheOther) {
    std::vector<std::pair<std::uint32_t, std::uint32_t>> told;
    const auto gather = [&] {
        // Enigma 99 has no row and is passed over without a request. The callback gets its infos
        // in one go after the last answer, so told stays empty until then.
        return manager.Start(enigma.GetEnigmaTopMenuInformationRoutine(
            {{8}, {99}, {7}}, {static_cast<ServerGame*>(this), [&](const std::vector<EnigmaTopMenuInformation>& infos) {
                                   for (const auto& info : infos)
                                       told.emplace_back(info.enigmaData->code, info.progressData.progress);
                               }}));
    };
    auto closed = gather();
    // Stopping doesn't take back the request already sent. The answers carry no enigma code, so
    // they have to be matched in the order of the requests: 1 belongs to the stopped run, 2 to
    // enigma 8 and 3 to enigma 7.
    closed.Stop();  // its answer still comes
    gather();
    EXPECT_EQ(asked, (Codes{8, 8}));
    for (const std::uint32_t progress : {1, 2, 3}) {
        EXPECT_TRUE(told.empty());
        server.sender.A2C_response_enigma_progress({progress, 9, 0, {}});
        Frames(2);
    }
    EXPECT_EQ(asked, (Codes{8, 8, 7}));
    EXPECT_EQ(told, (std::vector<std::pair<std::uint32_t, std::uint32_t>>{{8, 2}, {7, 3}}));
}

TEST_F(EnigmaTest, TheBoardHasNewsAfterTheLastLook) {
    // The last look is given in milliseconds while messages are dated in seconds: 250 lies after
    // 200.999 and 200 doesn't. The newest message decides, not the last in the list, which is from
    // 100.
    EnigmaModel::SetLastCheckedEnigmaBoardTime(200'999);
    const auto told = [&](std::uint64_t latest) {
        enigma.UpdateLatestBoardMessageTime();
        server.sender.A2C_response_enigma_board({{1, 4, "hi", latest}, {2, 4, "ho", 100}});
        return hasNews;
    };
    EXPECT_TRUE(told(250));
    EXPECT_FALSE(told(200));
    // A date that can't be read counts as no look at all, so a message from 200 is news now.
    Zoz::Config::GetGameConfig().CheckedEnigmaBoardLogDate.SetValue("?");
    EXPECT_TRUE(told(200));
}

// ---- The team

TEST_F(EnigmaTest, TheTeamIsThatOfTheServerOrElseTheNormalOne) {
    auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    characterinformation_struct record;
    record.code = 60'000'000'001;
    for (const std::uint32_t serial : {11, 12, 13})
        owned[record.serial = serial] = std::make_shared<CharacterInventoryInfo>(record);
    battleformation_struct normal, team;
    normal.formation_id = team.formation_id = 1;
    normal.slots = {{1, 1, 11}};
    team.slots = {{1, 1, 12}, {1, 2, 13}, {1, 3, 14}};  // the last one isn't owned
    BattleFormationModel::Get().BattleFormationInfo =
        std::make_shared<BattleFormation>(6, 1, BattleFormation::Records{normal, normal});
    const auto members = [&] { return enigma.GetFormation()->GetActiveFormation()->GetCharacters(); };
    // Until the server has sent a team, a normal one stands in, and as a single team although
    // there are two normal records.
    EXPECT_EQ(members(), Codes{11});
    EXPECT_EQ(enigma.GetFormation()->FormationTeams.size(), 1u);

    server.sender.A2C_response_enigma_formation({team}, {});
    EXPECT_EQ(members(), (Codes{12, 13}));
    server.sender.A2C_response_update_enigma_formation(1, {normal}, {});
    EXPECT_EQ(members(), (Codes{12, 13}));
    constexpr std::uint64_t kAccessory = 29'000'000'001;  // things of each kind have serials of their own
    // Serial 13 is removed here as an accessory, so character 13 stays. The next message removes
    // serial 12 with a character's code, and that one leaves the team.
    server.sender.A2C_update_inventory({}, {{kAccessory, 13}});
    server.sender.A2C_update_inventory({}, {{record.code, 12}});
    EXPECT_EQ(members(), Codes{13});
}

TEST_F(EnigmaTest, CharactersGoAFewTimesAndIntoOneEnigma) {
    auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    characterinformation_struct record;
    record.code = 60'000'000'001;
    for (const std::uint32_t serial : {1, 2, 3, 4, 5})
        owned[record.serial = serial] = std::make_shared<CharacterInventoryInfo>(record);
    Enter();
    EXPECT_FALSE(enigma.IsOrganizedEvenOnce());
    // The fourth number is the uses so far. Character 1 has 3 - 2 = 1 left; 2 has none, 3 is tied
    // to enigma 8, and 4 is ruled out by the 0 in third place. Character 5 has no record and keeps
    // the full 3.
    server.sender.A2C_response_enigma_formation(
        {}, {{1, 7, 0.5f, 2, 3}, {2, 7, 0.5f, 3, 3}, {3, 8, 1, 0, 3}, {4, 7, 0, 1, 3}});
    EXPECT_TRUE(enigma.IsOrganizedEvenOnce());
    // An unavailable character gets a sort value outside 0 to 3, which is 4 ascending and -1
    // descending, so he ends up last either way.
    const struct {
        std::uint32_t serial;
        bool isAvailable;
        int ascending, descending;
    } cases[] = {{1, true, 1, 1}, {2, false, 4, -1}, {3, false, 4, -1}, {4, false, 4, -1}, {5, true, 3, 3}};
    for (const auto& c : cases) {
        EXPECT_EQ(enigma.IsAvailableCharacter(c.serial), c.isAvailable) << c.serial;
        EXPECT_EQ(enigma.GetRemainingUseCountForSort(c.serial, false), c.ascending) << c.serial;
        EXPECT_EQ(enigma.GetRemainingUseCountForSort(c.serial, true), c.descending) << c.serial;
    }
    EXPECT_EQ(enigma.GetRemainingUseCountForSort(99, true), 0);
}

// ---- Histories

TEST_F(EnigmaTest, TheNearestEntryIsFoundInBothDirections) {
    EnigmaHistoryData histories;
    for (const auto& [index, account] : {std::pair(2u, 4u), {3u, 5u}, {6u, 4u}, {8u, 5u}}) {
        EnigmaModel::History history;
        history.index = index;
        history.account_id = account;
        histories.UpdateHistory(history);
    }
    // Account 0 stands for anyone. Where nothing lies in the direction asked for, the nearest
    // entry on the other side is given: from 7 onwards account 4 has nothing, so it gets 6. An
    // account without entries gets index 0.
    const struct {
        std::uint32_t from;
        bool isPrev;
        std::uint32_t account, index;
    } cases[] = {{1, false, 0, 2}, {4, false, 0, 6}, {7, false, 4, 6}, {99, false, 0, 8},
                 {5, true, 0, 3},  {99, true, 4, 6}, {1, true, 0, 2},  {2, true, 5, 3},
                 {0, true, 0, 2},  {4, true, 77, 0}, {4, false, 77, 0}};
    for (const auto& c : cases)
        EXPECT_EQ(histories.GetNearestHistory(c.from, c.isPrev, c.account).index, c.index) << c.from << c.isPrev;
    EXPECT_EQ(histories.GetLatestHistory(4).index, 6u);
    EXPECT_FALSE(histories.GetHistory(3, 4));
    EXPECT_EQ(histories.GetAllPrevHistoryLogs(6, 4).size(), 2u);
}

TEST_F(EnigmaTest, AStepWaitsForItsOwnPage) {
    Page(7, {{1, 4}, {2, 4}});
    EXPECT_EQ(enigma.GetJoinedAccout(7, 4).name, "Ash");
    enigma.RequestOldestHistory(7, 0);
    EXPECT_EQ(Taken(shown), Codes{2});
    // Nothing after 2 is held, so a request goes out and the step stays open. The page of enigma 8
    // must not complete it.
    enigma.RequestNextHistory(7, 0, 2);
    EXPECT_EQ(historyRequests, (std::vector<Codes>{{7, 2, 0}}));
    Page(8, {{3, 4}});
    EXPECT_EQ(Taken(shown), Codes());
    Page(7, {{3, 4}});
    EXPECT_EQ(Taken(shown), Codes{3});
    enigma.RequestNextHistory(7, 0, 3);
    // An empty page has to end the step as well, and the entry the player stands on is shown
    // again.
    Page(7, {});  // there is no more
    EXPECT_EQ(Taken(shown), Codes{3});
}

TEST_F(EnigmaTest, AMembersPartIsAskedForWhereNoneIsThere) {
    Page(7, {{3, 4}});
    enigma.RequestLatestHistory(7, 5);
    EXPECT_EQ(Taken(shown), Codes());
    Page(7, {{1, 5}, {2, 5}});
    EXPECT_EQ(Taken(shown), Codes{2});
    server.sender.A2C_response_enigma_top_information(2, {}, {}, {}, {});
    EXPECT_TRUE(enigma.IsEmptyHistory(7));  // the guild may be another one
}

TEST_F(EnigmaTest, EachAccountRemembersWhatItHasSeen) {
    // Despite its name, IsSawHistory is true for what hasn't been looked at yet. While no history
    // is held it is false.
    EXPECT_FALSE(enigma.IsSawHistory(7, 1));
    Page(7, {{12, 4}});
    EXPECT_TRUE(enigma.IsSawHistory(7, 12));
    EnigmaModel::SaveSawHistoryIndex(7, 12);
    EXPECT_FALSE(enigma.IsSawHistory(7, 12));
    EXPECT_TRUE(enigma.IsSawHistory(7, 13));
    // Seen means equal to the saved index, so a smaller one such as 3 counts as new too although
    // 12 was saved.
    EXPECT_TRUE(enigma.IsSawHistory(7, 3));  // of the next season
    EXPECT_EQ(Zoz::NorwendPlayerPrefs::GetString(EnigmaModel::SawHistoryPrefsKey),
              R"({"target":[{"EnigmaCode":7,"HistoryIndex":12}]})");
    // A stored text that can't be parsed is taken as nothing saved, so 12 counts as new again.
    Zoz::NorwendPlayerPrefs::SetString(EnigmaModel::SawHistoryPrefsKey, "[broken");
    EXPECT_TRUE(enigma.IsSawHistory(7, 12));
}

TEST_F(EnigmaTest, TheFallenAreNamed) {
    EnigmaHistoryLogData::Object object;
    object.name = "Ash";
    // Without the icon of a death there is no text, even though the name is set.
    EXPECT_EQ(EnigmaHistoryLogData(object).Text, "");
    object.icon = enum_enigma_history_icon::character_dead;
    EXPECT_EQ(EnigmaHistoryLogData(object).Text, "Ashが死亡");
}
