/*
 * Tests the managers of daily, weekly, legendary and area bosses and of the battle power rankings
 * against a played server. Requests are caught by handlers on server.receiver, answers go out
 * through server.sender, and the battle is imitated by raising the events of BattleManager. A
 * fight goes this way: boss and difficulty are chosen, a team is saved for that boss, BattleStart
 * sends it, the timer event opens the count, and damage events add to the score. The fixture makes
 * new manager instances for each test, so a score doesn't carry over.
 */
#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "field/managers/AreaBossManager.h"
#include "field/managers/BPRankingManager.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/BossDifficulty.h"
#include "masterdata/BossType.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/login/UserInfoModel.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_battle_content_type.h"
#include "protocol/enum_battleobject_attribute.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using NorwendData::BossDifficulty;
using NorwendData::BossType;

namespace {

// In the weekly battle the boss is known by its base character: boss 3 leads to character
// 60000000007, whose baseCharacterCode 7 is shared by mob 1 but not by mob 2. So mob 1 counts as
// the boss and mob 2 as a bystander. The rates 1.5 and 2 turn damage into points.
constexpr const char* kTables = R"({
  "DailyBossTable": [{"code": 3, "libraryCharacterCode": 60000000007}],
  "DailyBossDifficultyTable": [{"code": 3, "difficulty": 2, "pointRate": 1.5}],
  "CharacterTable": {"60000000007": {"code": 60000000007, "baseCharacterCode": 7}},
  "MobTable": {"1": {"code": 1, "baseCharacterCode": 7}, "2": {"code": 2, "baseCharacterCode": 8}},
  "StringTable": {"DIC_DAILYBOSS_ERROR_CANT_EXTEND_LIMIT": "No more tries", "DIC_DAILYBOSSMENU_DECKNAME_FORMAT": "For {0}"},
  "PartialData": {"LegendaryBossDifficultyTable": [{"legendaryBossCode": 9, "difficulty": 4, "pointRate": 2}],
                  "LegendaryBossTable": [{"legendaryBossCode": 9}]}
})";

class BossesTest : public ServerGame {
protected:
    // BattleManager is in place before the boss manager is initialized, as the tests reach the
    // latter through its events. AccountId 42 is what the ranking request has to carry later.
    BossesTest() : ServerGame(kTables) {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        DailyBossManager::SetInstance(Shared<DailyBossManager>::Make());
        bosses = DailyBossManager::GetInstance();
        bosses->InitializeManager();
        bosses->OnError.Add(this, &BossesTest::OnError);
        server.receiver.C2A_request_dailyboss_battlestart_customteam.Add(this, &BossesTest::OnStart);
        server.receiver.C2A_request_dailyboss_user_ranking_select.Add(this, &BossesTest::OnRankingAsked);
        Norwend::Models::UserInfoModel::Get().AccountId = 42;
    }
    void OnError(const std::string& text) { errors.push_back(text); }
    // Runs inside the request, so type and difficulty are checked for each start, also for the one
    // that follows a bought try.
    void OnStart(std::uint32_t type, std::uint32_t difficulty, const battleformation_struct& team) {
        EXPECT_EQ(type, 1u);
        EXPECT_EQ(difficulty, 2u);
        ++starts;
        leader = team.leader_serial;
    }
    // Option 3 asks for the player's own rank, and the answers sent with a 3 below are taken as
    // his own too.
    void OnRankingAsked(std::uint32_t, std::uint32_t option, const std::vector<std::uint32_t>& ids) {
        EXPECT_EQ(option, 3u);
        asked = ids;
    }

    BattleManager& Battle() { return *BattleManager::GetInstance(); }
    // Puts a monster with 100 hp into the scene and into the battle's list. The attribute is set
    // before the list gets the monster, so whoever looks there finds the final one.
    MobBattleData& Add(std::uint32_t id, std::uint32_t mobCode, std::int32_t attribute = 0) {
        battle_monster_struct info{.code = mobCode};
        info.baseinformation = {.battleobjectid = id, .teamid = 2, .hp = 100, .maxhp = 100, .scale = 1};
        auto& one = scene.Root().AddChild("Monster").Add<MobBattleData>();
        one.Initialize(ObjectType::Mob, *Tables().MobTable.Find(mobCode), info);
        one.Attribute = attribute;
        Battle().AddCharacterList(one);
        return one;
    }
    // Raises the damage event and nothing else: the hp of the target stays as it was. The attacker
    // is object 20, which a test has to add itself.
    void Hit(std::uint32_t target, std::int32_t damage, std::uint64_t skill = 5) {
        battle_damage_struct hit;
        hit.fromobjectid = 20;
        hit.targetobjectid = target;
        hit.skillcode = skill;
        hit.damage.value = damage;
        Battle().OnDamage.Raise(hit);
    }
    // The answer makes boss 3 the current one, and the team is saved under the same 3, where
    // BattleStart looks for it. Leader 77 shows later that this very team was sent.
    void ChooseWeekly() {
        bosses->SetBossType(BossType::Weekly);
        bosses->SetDifficulty(BossDifficulty::Normal);
        server.sender.A2C_response_dailyboss_playerdata(0, {.dailybosscode = 3, .trycount = 1});
        PlayerPrefsFormationData saved;
        saved.SerialCode = 3;
        saved.LeaderSerial = 77;
        bosses->SaveFormationData(saved);
    }

    Ref<DailyBossManager> bosses;
    std::vector<std::string> errors;
    std::vector<std::uint32_t> asked;
    int starts = 0;
    std::uint32_t leader = 0;
};

}  // namespace

TEST_F(BossesTest, ABattleStartsWithTheSavedTeamAlsoAfterBuyingATry) {
    // As nothing is sent, the waiting mustn't begin either: no answer would come to end it.
    bosses->BattleStart();  // there is no team
    EXPECT_EQ(starts, 0);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    ChooseWeekly();
    bosses->BattleStart();
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(leader, 77u);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_dailyboss_battlestart(0);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());

    bosses->RequestAddTryLimit();
    // The refusal ends the waiting and is told through OnError, without starting a battle.
    server.sender.A2C_response_dailyboss_add_trylimit(enum_result_state::error_dailyboss_limit_add_limitcount, 0);
    EXPECT_EQ(starts, 1);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    bosses->RequestAddTryLimit();
    // A bought try starts the battle at once, without another BattleStart: starts goes from 1 to
    // 2.
    server.sender.A2C_response_dailyboss_add_trylimit(0, 2);
    EXPECT_EQ(bosses->CurrentExtraTryLimit, 2u);
    EXPECT_EQ(starts, 2);
    EXPECT_EQ(errors, std::vector<std::string>{"No more tries"});
}

TEST_F(BossesTest, ATeamIsKeptForTheBossThatItWasEditedFor) {
    PlayerPrefsFormationData team;
    team.FormationId = 1;
    team.LeaderSerial = 78;
    const auto save = [&] {
        bosses->InvokeSaveBattleFormation(DailyBossManager::PlayerPrefsFormationToBattleFormation(team));
    };
    // Without BeginEditing there is no boss to keep the team for, and it mustn't turn up under
    // code 0.
    save();  // nobody has said for whom
    EXPECT_FALSE(bosses->GetFormationData(0));
    bosses->BeginEditing(3, "Crab");
    save();
    // The team has FormationId 1 and is still found under 3, so the key is the boss given to
    // BeginEditing. Its name comes from the format in the StringTable, filled with the name given
    // there.
    ASSERT_TRUE(bosses->GetFormationData(3));
    EXPECT_EQ(bosses->GetFormationData(3)->LeaderSerial, 78u);
    EXPECT_EQ(bosses->GetFormationData(3)->Name, "For Crab");
}

TEST_F(BossesTest, OnlyTheBossCountsAndAFallenOneAsAWhole) {
    ChooseWeekly();
    Battle().IsDailyBossBattle = true;
    bosses->BattleStart();
    // The timer event opens a new count, so it has to come before the hits that are to be kept.
    Battle().OnDailyBossTimerSet.Raise(60'000);
    // Damage can arrive before its target is known. It is kept and judged once the battle is
    // initialized: 40 * 1.5 = 60. If the hit without a skill were kept as well, the score would be
    // 120.
    Hit(10, 40);     // before anybody is there
    Hit(10, 40, 0);  // by nobody's skill: it isn't kept
    auto& boss = Add(10, 1);
    Add(11, 2);
    Add(20, 2);
    Battle().OnFinishInitializeBattleAction.Raise();
    EXPECT_EQ(bosses->BattleTotalScore(), 60u);
    // Neither of the two counts: 11 isn't the boss, and negative damage must not take points away.
    Hit(11, 500);
    Hit(10, -30);
    EXPECT_EQ(bosses->BattleTotalScore(), 60u);
    // Adds 300 * 1.5 = 450 to the 60. Damage isn't cut at the boss's 100 hp as long as it is in
    // the field.
    Hit(10, 300);
    EXPECT_EQ(bosses->BattleTotalScore(), 510u);
    // In the pool the boss counts as fallen and is worth its whole maxhp in place of the sum of
    // the hits: 100 * 1.5 = 150. That is why the score goes down from 510.
    boss.SetIsInPool(true);
    Hit(10, 1);
    EXPECT_EQ(bosses->BattleTotalScore(), 150u);
    Battle().IsBattleResult = true;
    Hit(10, 10);
    EXPECT_EQ(bosses->BattleTotalScore(), 150u);

    Hit(12, 40);  // who never comes
    Battle().IsBattleResult = false;
    // The next battle begins at 0. Neither the 150 nor the hit on 12 is carried over, although 12
    // now appears with the boss's mob code.
    Battle().OnDailyBossTimerSet.Raise(60'000);
    Add(12, 1);
    Battle().OnFinishInitializeBattleAction.Raise();
    EXPECT_EQ(bosses->BattleTotalScore(), 0u);
}

TEST_F(BossesTest, WhoReturnsToALegendaryBattleFindsItsScore) {
    Battle().IsDailyBossBattle = true;
    // Nothing was chosen before, so type, boss, difficulty and end of the battle all have to come
    // from this message. The 1000 points are taken as they are and not multiplied by the rate
    // again.
    server.sender.A2C_battle_player_return({.content_type = enum_battle_content_type::legendaryboss,
                                            .remaining_time = 5000,
                                            .score_target_code = 9,
                                            .difficulty = 4,
                                            .damage_point = 1000});
    EXPECT_EQ(bosses->CurrentBossType, BossType::Legendary);
    EXPECT_EQ(bosses->BattleEndTime(), 5000u);
    Add(20, 2);
    // With no boss in the battle the leader stands in for it: 1000 + 10 * 2 = 1020.
    Add(12, 2, enum_battleobject_attribute::leader);
    Hit(12, 10);
    EXPECT_EQ(bosses->BattleTotalScore(), 1020u);
    Add(13, 1, enum_battleobject_attribute::boss);
    // Now that a boss is there as well, just one of these two hits adds its 20 points. Both
    // together would give 1060.
    Hit(12, 10);
    Hit(13, 10);
    EXPECT_EQ(bosses->BattleTotalScore(), 1040u);
}

TEST_F(BossesTest, WhoReturnsToABossOfTheWeekFightsAWeeklyOne) {
    // Starts from a third type, so that neither result below can be a leftover of this one.
    bosses->SetBossType(BossType::Legendary);
    const auto comeBack = [this](std::uint32_t boss) {
        server.sender.A2C_battle_player_return(
            {.content_type = enum_battle_content_type::dailyboss, .score_target_code = boss, .difficulty = 1});
        return bosses->CurrentBossType;
    };
    // The limit itself is still weekly; one less is a daily boss.
    EXPECT_EQ(comeBack(GameSettingsHelper::WeeklyBossCodeMin()), BossType::Weekly);
    EXPECT_EQ(comeBack(GameSettingsHelper::WeeklyBossCodeMin() - 1), BossType::Daily);
}

TEST_F(BossesTest, TheEndOfABattleNeverComesNearer) {
    AreaBossManager::SetInstance(Shared<AreaBossManager>::Make());
    const auto area = AreaBossManager::GetInstance();
    area->InitializeManager();
    // Setting the timer stores the length without running it. Starting it clears LimitTime and
    // makes 2000 the end.
    Battle().OnAreaBossTimerSet.Raise(30'000);
    EXPECT_TRUE(area->LimitTime() == 30'000 && !area->IsTimerEnabled());
    Battle().OnAreaBossTimerStart.Raise(2000);
    EXPECT_TRUE(area->LimitTime() == 0 && area->IsTimerEnabled());
    // A pause and a later start both name an earlier time, 1000, but the end stays at 2000.
    Battle().OnAreaBossTimerPause.Raise(0, 1000);
    EXPECT_TRUE(area->BattleEndTime() == 2000 && !area->IsTimerEnabled());
    Battle().OnAreaBossTimerStart.Raise(1000);
    Battle().OnAreaBossBattleEnd.Raise();
    EXPECT_TRUE(area->BattleEndTime() == 2000 && !area->IsTimerEnabled());
    EXPECT_EQ(bosses->BattleEndTime(), 0u);  // each kind has its own

    area->CurrentBossCode = 5;
    area->CurrentBossname = "Old Crab";
    const Norwend::Models::BattleFormationTeam team;
    // Saving twice must leave the name formatted once.
    area->SaveFormationData(team);
    area->SaveFormationData(team);
    EXPECT_EQ(area->GetFormationData(5)->Name, "For Old Crab");
    // A finalized manager no longer listens; otherwise LimitTime would become 1.
    area->FinalizeManager();
    Battle().OnAreaBossTimerSet.Raise(1);
    EXPECT_EQ(area->LimitTime(), 0u);
}

TEST_F(BossesTest, AnswersFindTheirRankings) {
    bosses->OnCompleteRcvAllUserRankingData.Add(this, &BossesTest::Hear);
    bosses->OnCompleteRcvOwnDailyGuildRankingData.Add(this, &BossesTest::Hear);
    bosses->OnCompleteRcvFriendRankingData.Add(this, &BossesTest::Hear);
    DailyBossManager::RequestOwnDailyRanking(8);
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{42}));
    // None stands for no ranking that could be requested, so it throws instead of sending
    // something.
    EXPECT_THROW(DailyBossManager::RequestDailyRanking(DailyBossManager::RankingType::None, 8, 1, 100),
                 std::invalid_argument);

    // The rows come unsorted and are ordered by rank, which puts Bo first. Filling the list of all
    // players leaves the own rank empty.
    server.sender.A2C_response_dailyboss_user_ranking(1, {{.rank = 2, .name = "Ash"}, {.rank = 1, .name = "Bo"}});
    EXPECT_EQ(Heard(), 1);
    EXPECT_EQ(bosses->AllDailyBossRankingInventoryList[0].Name, "Bo");
    EXPECT_FALSE(bosses->OwnDailyBossRank());
    server.sender.A2C_response_dailyboss_user_ranking(3, {{.rank = 9}});
    EXPECT_EQ(bosses->OwnDailyBossRank()->Rank, 9u);
    // An empty answer raises no event here. The legendary one after it is the player's own as well
    // and must not slip into the friends' list.
    server.sender.A2C_response_dailyboss_guild_ranking(3, {});  // the player's guild has no rank
    server.sender.A2C_response_legendaryboss_user_ranking(3, {{.rank = 1}});
    EXPECT_EQ(Heard(), 0);
    EXPECT_TRUE(bosses->FriendLegendaryBossRankingInventoryList.empty());

    // The row with rank 0 is dropped, which leaves three. The two with rank 2 keep the order in
    // which they came, damage 1 before 3. As the list in the middle is empty, the own entry stays
    // unset.
    server.sender.A2C_response_legendaryboss_team_ranking_range(
        1, {}, {{.rank = 2, .damagepoint = 1}, {.rank = 0}, {.rank = 1}, {.rank = 2, .damagepoint = 3}});
    const auto& teams = bosses->AllLegendaryBossRankingInventoryList;
    ASSERT_EQ(teams.size(), 3u);
    EXPECT_TRUE(teams[0].Rank == 1 && teams[1].DamagePoint == 1 && teams[2].DamagePoint == 3);
    EXPECT_FALSE(bosses->OwnLegendaryBossRankingInventory);
    server.sender.A2C_response_dailyboss_guild_ranking(3, {{.rank = 4}});
    EXPECT_FALSE(bosses->OwnDailyBossGuildRank());  // of a guild that the player has left
}

TEST_F(BossesTest, FriendsAreRankedAmongThemselves) {
    BPRankingManager ranking;
    ranking.InitializeManager();
    const auto ranks = [](const BPRankingManager::Ranking& places) {
        std::vector<std::uint32_t> all;
        for (const auto& place : places)
            all.push_back(place.Rank);
        return all;
    };
    using Ranks = std::vector<std::uint32_t>;
    // Sorted by power the friends stand at 900, 800, 800, 700. Equal power shares a place and the
    // place after it is skipped, so the server's ranks turn into 1, 2, 2, 4.
    const std::vector<battle_power_ranking_struct> rows = {{.rank = 5, .battlepower = 800},
                                                           {.rank = 9, .battlepower = 900},
                                                           {.rank = 12, .battlepower = 800},
                                                           {.rank = 30, .battlepower = 700}};
    server.sender.A2C_response_battle_power_team_ranking(3, rows);
    EXPECT_EQ(ranks(ranking.FriendBPRankingInventoryList), (Ranks{1, 2, 2, 4}));
    // The list of all players keeps the server's ranks, even where the power is equal.
    server.sender.A2C_response_battle_power_total_ranking(1, rows);
    EXPECT_EQ(ranks(ranking.AllBPRankingInventoryList), (Ranks{5, 9, 12, 30}));
    // Here places are counted anew too: powers 5, 5, 4 give 1, 1, 3, though the server sent 1, 2,
    // 3.
    server.sender.A2C_response_battle_power_character_ranking(
        0, 7, {{.rank = 1, .battlepower = 5}, {.rank = 2, .battlepower = 5}, {.rank = 3, .battlepower = 4}});
    EXPECT_EQ(ranks(ranking.CharacterBPRankingInventoryList), (Ranks{1, 1, 3}));
    EXPECT_THROW(BPRankingManager::RequestOwnRanking(BPRankingManager::RankingCategory::GuildTotal),
                 std::invalid_argument);
}
