#include "engine/Animation.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/war/WarHistoryModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_response_battle_visit.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_war_battle_log_filter.h"
#include "protocol/enum_war_phase.h"
#include "protocol/enum_war_ranking_type.h"
#include "protocol/enum_war_round_result_type.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_battle_log_struct.h"
#include "protocol/war_enemy_detail_struct.h"
#include "protocol/war_group_member_struct.h"
#include "protocol/war_mini_map_information_struct.h"
#include "protocol/war_ranking_struct.h"
#include "protocol/war_species_information_struct.h"
#include "protocol/war_time_information_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/war/UIWarBattleConfirmationWindow.h"
#include "ui/features/war/UIWarFieldSituationMap.h"
#include "ui/features/war/UIWarPlayerHistoryWindow.h"
#include "ui/features/war/UIWarRankingList.h"
#include "ui/features/war/UIWarRewardWindow.h"
#include "ui/features/war/UIWarRoundResultWindow.h"
#include "ui/features/war/UIWarSeasonResultWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

namespace {

constexpr std::uint64_t kMinute = 60'000;

class WarWindowsTest : public ServerGame {
public:
    void OnTop() { ++topRequests; }
    void OnRanking(std::uint32_t, std::uint32_t, std::uint32_t type) { rankings.push_back(type); }
    void OnConfirm(std::uint32_t answer) { answers.push_back(answer); }
    void OnVisit(std::uint32_t answer) { visits.push_back(answer); }
    void OnLog(std::uint32_t filter, std::uint32_t round) { logs.emplace_back(filter, round); }

protected:
    WarWindowsTest() : ServerGame(kSampleWorld) {
        auto& receiver = server.receiver;
        receiver.C2A_request_war_top_information.Add(this, &WarWindowsTest::OnTop);
        receiver.C2A_request_war_ranking.Add(this, &WarWindowsTest::OnRanking);
        receiver.C2A_response_war_team_confirm.Add(this, &WarWindowsTest::OnConfirm);
        receiver.C2A_response_battle_visit.Add(this, &WarWindowsTest::OnVisit);
        receiver.C2A_request_war_battle_log.Add(this, &WarWindowsTest::OnLog);
        UserInfoModel::Get().Name = "Ivo";
        SetTime(kNow);
    }
    // How the war stands; the phase ends after so many milliseconds.
    void Tell(std::uint32_t phase, std::uint64_t left, bool isEntered = true, std::uint32_t round = 2) {
        const std::uint64_t end = kNow + left;
        const WarModel::Decks decks{{{1, 0, 0, 0, 0, 0}, 1, 100101}, {{0, 0, 0, 0, 0, 0}, 0, 100101}};
        server.sender.A2C_response_war_top_information(1, round, isEntered, false, {}, {end, end, end, 0, 0}, {ours},
                                                       {theirs}, phase, isEntered ? decks : WarModel::Decks(), 0, {});
        Wait(0.5f);
    }
    void OpenMenu(std::uint32_t phase, std::uint64_t left, bool isEntered = true) {
        WarModel::Get().RequestWarData(true);
        Tell(phase, left, isEntered);
    }
    std::string Shown(const std::string& name) { return TextsOf(ui, name); }
    bool CanPress(const std::string& name) { return CanPressButton(ui, name); }

    static constexpr std::uint64_t kNow = 1'700'000'000'000;
    const war_group_information_struct ours{8, 0, "Lions", 1, 900, 3, 5}, theirs{9, 0, "Oaks", 2, 1000, 3, 6};
    int topRequests = 0;
    std::vector<std::uint32_t> rankings, answers, visits;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> logs;
};

}  // namespace

// ---- The menu

TEST_F(WarWindowsTest, EachPhaseHasItsClockAndItsWayIn) {
    const struct {
        std::uint32_t phase;
        std::uint64_t left;
        bool isEntered;
        const char *state, *time;
        bool canEnter, canStart, canEdit;
    } cases[] = {
        {enum_war_phase::entry, 58'900, false, "DIC_WAR_MENU_ENTRY_END_TIME", "58|", true, false, false},
        {enum_war_phase::entry, 65'900, true, "DIC_WAR_MENU_ENTRY_END_TIME", "01:05|", false, false, true},
        {enum_war_phase::prepare, 60 * kMinute + 900, true, "DIC_WAR_MENU_ROUND_BATTLE_START_TIME", "01:00:00|", false,
         false, false},
        {enum_war_phase::battle, 51 * 60 * kMinute + 900, true, "DIC_WAR_MENU_ROUND_BATTLE_END_TIME", "51:00:00|",
         false, true, false},
        {enum_war_phase::battle, 65'900, false, "DIC_WAR_MENU_ROUND_BATTLE_END_TIME", "01:05|", false, false, false},
    };
    for (const auto& one : cases) {
        OpenMenu(one.phase, one.left, one.isEntered);
        EXPECT_EQ(Shown("roundNextStateLabel"), TextOf(one.state) + "|");
        EXPECT_EQ(Shown("roundNextStateTimeLabel"), one.time);
        EXPECT_EQ(CanPress("entryButton"), one.canEnter) << one.time;
        EXPECT_EQ(CanPress("startButton"), one.canStart) << one.time;
        EXPECT_EQ(CanPress("defenseTeamEditButton"), one.canEdit) << one.time;
    }
}

TEST_F(WarWindowsTest, WhoCanStillJoinIsSentToTheButtonForThat) {
    for (const auto phase : {enum_war_phase::entry, enum_war_phase::battle}) {
        OpenMenu(phase, kMinute, false);
        Tap(*ui.FindDescendant("startButton"));
        EXPECT_EQ(Told().find(TextOf("DIC_WAR_MENU_BUTTON_ENTRY")) != std::string::npos,
                  phase == enum_war_phase::entry);
    }
}

TEST_F(WarWindowsTest, TheRankingIsAskedForWhenItComesIntoView) {
    OpenMenu(enum_war_phase::entry, kMinute);
    EXPECT_TRUE(rankings.empty());
    Tell(enum_war_phase::prepare, kMinute);
    Tell(enum_war_phase::prepare, kMinute);
    EXPECT_EQ(rankings, (std::vector<std::uint32_t>{enum_war_ranking_type::all}));
    server.sender.A2C_response_war_ranking({{1, 1, 700, 5, "Maris", 0, "", 0}, {3, 2, 90, 6, "Odran", 0, "", 0}});
    Wait(0.3f);
    EXPECT_EQ(Shown("nameLabel"), "Maris|Odran|");
    Press("UIWarRankingList.tabs1");
    EXPECT_EQ(rankings.back(), std::uint32_t{enum_war_ranking_type::guild});
}

TEST_F(WarWindowsTest, TheRankingStaysWhereThePlayerHasLeftIt) {
    OpenMenu(enum_war_phase::prepare, 60 * kMinute);
    std::vector<war_ranking_struct> places;
    for (std::uint32_t i = 1; i <= 40; ++i)
        places.push_back({1, i, 700 - i, i + 100, "Player " + std::to_string(i), 0, "", 0});
    server.sender.A2C_response_war_ranking(places);
    Wait(0.3f);
    ui.FindBelow<UIWarRankingCell>()->GetObject().FindAbove<ScrollView>()->SetDragAmount(0, 0.5f, true);
    Wait(0.3f);
    const std::string left = Shown("nameLabel");
    EXPECT_EQ(left.find("Player 1|"), left.npos);
    OpenWindow(WindowIndex::WarRewardWindow);  // in front of the menu
    EXPECT_FALSE(IsSeen("UIWarRankingList"));
    Press("UIWarRewardWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(Shown("nameLabel"), left);
    EXPECT_EQ(rankings.size(), 1u);
    Tell(enum_war_phase::battle, 60 * kMinute, true, 3);
    EXPECT_EQ(rankings.size(), 2u);  // a round later there is another one
}

TEST_F(WarWindowsTest, AtTheEndOfAPhaseTheServerIsAskedOnce) {
    OpenMenu(enum_war_phase::entry, 3000);
    topRequests = 0;
    clock.Advance(4);
    Wait(2.5f);
    EXPECT_EQ(topRequests, 1);
    Tell(enum_war_phase::entry, 3000);  // which is over by now
    Wait(5);
    EXPECT_EQ(topRequests, 1);
    WindowManager::Close(WindowIndex::WarMenuWindow);
    Tell(enum_war_phase::battle, kMinute);  // an answer that comes late
    EXPECT_FALSE(IsOpen(WindowIndex::WarMenuWindow));
}

TEST_F(WarWindowsTest, NewDefendersCountHoweverTheirEditorCloses) {
    server.receiver.C2A_request_war_update_defense_deck.Add(this, &WarWindowsTest::Hear);
    for (const bool isTakenAway : {false, true}) {
        OpenMenu(enum_war_phase::entry, kMinute);
        Press("UIWarMenuWindow.defenseTeamEditButton");
        Wait(0.5f);
        Heard();
        if (isTakenAway)
            WindowManager::CloseOpenWindows();
        else
            Press("CharacterWindow.OnClickClose");
        EXPECT_EQ(Heard(), 1);
        server.sender.A2C_response_war_update_defense_deck(0, {{{1, 0, 0, 0, 0, 0}, 1, 100101}});
        Wait(0.5f);
        EXPECT_EQ(IsOpen(WindowIndex::WarMenuWindow), !isTakenAway);
    }
}

// ---- The enemy

TEST_F(WarWindowsTest, ABattleIsBegunJoinedOrLeft) {
    battleformation_struct team;
    team.formation_id = 1;
    team.formation_code = 100101;
    team.slots = {{1, 1, 7}};
    ItemInventoryModel::Get().CharacterInventoryInfoDic[7] = std::make_shared<CharacterInventoryInfo>();
    auto& war = WarModel::Get();
    war.UpdateAttackTeamFormation(std::make_shared<BattleFormation>(0, 1, std::vector<battleformation_struct>{team}));
    war.AttackCountMax = 1;
    const auto open = [this](bool isInBattle) {
        server.sender.A2C_request_war_team_confirm({}, isInBattle);
        Wait(0.5f);
    };
    open(false);
    EXPECT_TRUE(IsSeen("allDefeatedObj"));
    Press("UIWarBattleConfirmationWindow.startButton");
    EXPECT_FALSE(CanPress("startButton"));  // once is enough
    Press("UIWarBattleConfirmationWindow.OnClickClose");
    Wait(0.5f);
    open(false);
    Press("UIWarBattleConfirmationWindow.OnClickAllowBreakIn");
    Press("UIWarBattleConfirmationWindow.startButton");
    Press("UIWarBattleConfirmationWindow.OnClickClose");
    Wait(0.5f);
    using Answer = enum_response_war_team_confirm;
    EXPECT_EQ(answers, (std::vector<std::uint32_t>{Answer::multi_start, Answer::single_start}));
    EXPECT_TRUE(visits.empty());

    open(true);
    Press("UIWarBattleConfirmationWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(visits, (std::vector<std::uint32_t>{enum_response_battle_visit::cancel}));
    open(true);
    Press("UIWarBattleConfirmationWindow.startButton");
    Press("UIWarBattleConfirmationWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(answers.back(), std::uint32_t{Answer::join_battle});
    EXPECT_EQ(visits.size(), 1u);

    war.AttackCount = 1;
    open(false);
    EXPECT_FALSE(CanPress("startButton"));
}

TEST_F(WarWindowsTest, TheFieldsShowWhoStandsAndWhatProtectsThem) {
    OpenWindow(WindowIndex::WarFieldSituationWindow);
    war_mini_map_object_struct defender, beaten, wall;
    defender.name = "Hesper";
    defender.defense_player_id = 5;
    defender.display_number = 7;
    defender.live_character_count = defender.total_character_count = 6;
    beaten = defender;
    beaten.name = "Brannoc";
    beaten.defeated = true;
    beaten.live_character_count = 0;
    wall.effect_id = 990003002;
    wall.scale = {9, 1, 1};
    server.sender.A2C_response_war_mini_map({331, theirs, {defender, beaten, wall}}, {0, ours, {}});
    Wait(0.5f);
    EXPECT_EQ(Shown("remainingLabel"), "0/0|6/12|");
    std::string sprites;
    for (const auto* map : ui.FindAllBelow<UIWarFieldSituationMap>())
        for (const auto* sprite : map->GetObject().FindAllBelow<Sprite>())
            if (sprite->atlas.Get() == "Map")
                sprites += sprite->spriteName.Get() + "|";
    EXPECT_EQ(sprites, "gvg_enemy07|");
    EXPECT_TRUE(IsSeen("noneInfoObject"));  // of the players' side
    Press("UIWarFieldSituationWindow.OnClickEnemyMemberDetail");
    Wait(0.5f);
    EXPECT_EQ(Shown("playerName"), "Hesper|Brannoc|");
}

// ---- What has happened

TEST_F(WarWindowsTest, OnePlayersBattlesLeaveTheHistoryBehindAsItIs) {
    const auto log = [](std::uint32_t attacker, const char* name, std::uint64_t score) {
        war_battle_log_struct log;
        log.attacker.account_id = attacker;
        log.attacker.name = name;
        log.attacker.score = score;
        log.defender.account_id = 9;
        log.defender.name = "Odran";
        return log;
    };
    using Filter = enum_war_battle_log_filter;
    auto& model = WarHistoryModel::Get();
    model.Request(Filter::attackers, 2);
    server.sender.A2C_response_war_battle_log(Filter::attackers, 1, 2, enum_war_round_result_type::win, ours, theirs,
                                              {log(5, "Maris", 70), log(5, "Maris", 20), log(6, "Corwin", 50)});
    Wait(0.5f);
    EXPECT_EQ(Shown("attackerScoreLabel"), "70|20|50|");
    Press("UIWarHistoryWindow.OnClickOpenAllyPlayerSelectWindow");
    Wait(0.5f);
    EXPECT_EQ(Shown("scoreLabel"), "70|50|");  // each of them once
    Press("UIWarHistoryPlayerSelectListCell.OnClickPlayer");
    Wait(0.5f);
    Press("UIWarPlayerHistoryWindow.sideTab1");
    server.sender.A2C_response_war_battle_log(Filter::defenders, 1, 2, 0, theirs, ours, {log(7, "Hesper", 10)});
    Wait(0.3f);
    EXPECT_EQ(logs, (std::vector<std::pair<std::uint32_t, std::uint32_t>>{{0, 2}, {1, 2}}));
    EXPECT_TRUE(IsSeen("UIWarPlayerHistoryWindow"));
    EXPECT_EQ(model.SelectedLog().filter, std::uint32_t{Filter::attackers});
    Press("UIWarPlayerHistoryWindow.OnClickClose");
    Press("UIWarHistoryPlayerSelectWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_EQ(Shown("attackerScoreLabel"), "70|20|50|");
    EXPECT_EQ(Shown("roundLabel"), "Round 2|");
    Press("UIWarHistoryWindow.roundTab0");
    server.sender.A2C_response_war_battle_log(Filter::attackers, 1, 1, 0, ours, theirs, {});
    Wait(0.3f);
    EXPECT_EQ(Shown("roundLabel"), "Round 1|");
}

TEST_F(WarWindowsTest, TheLastRankOfARewardCounts) {
    OpenMenu(enum_war_phase::entry, kMinute);
    const struct {
        std::uint32_t rank;
        const char* marked;
    } cases[] = {{1, "#1"}, {5, "#2 - #5"}, {20, "#6 - #20"}, {21, ""}};
    for (const auto& one : cases) {
        WarModel::Get().SelfRanking = one.rank;
        OpenWindow(WindowIndex::WarRewardWindow);
        Press("UIWarRewardWindow.tabs1");
        Wait(0.3f);
        std::string marked;
        for (const auto* cell : ui.FindAllBelow<UIWarRewardCell>())
            if (cell->GetObject().FindDescendant("activeEffectOnject")->IsActive())
                marked += cell->GetObject().FindDescendant("mainScoreLabel")->Get<Label>().text.Get();
        EXPECT_EQ(marked, one.marked);
        WindowManager::Close(WindowIndex::WarRewardWindow);
        Wait(0.5f);
    }
}

// ---- Results

TEST_F(WarWindowsTest, WhoIsLeftDecidesARound) {
    const struct {
        std::uint32_t ours, theirs;
        std::uint64_t ourScore, theirScore;
        bool isWon, isDraw;
        float boundary;  // 0: in the middle of the gauge, 1: at its right end
    } cases[] = {{3, 3, 900, 1000, false, false, 0},
                 {3, 3, 1000, 900, true, false, 0},
                 {0, 0, 5, 5, false, true, 0},
                 {3, 1, 0, 9000, true, false, 0.5f},
                 {1, 3, 9000, 0, false, false, -0.5f}};
    for (const auto& one : cases) {
        auto self = ours, enemy = theirs;
        self.live_character_count = one.ours;
        self.score = one.ourScore;
        enemy.live_character_count = one.theirs;
        enemy.score = one.theirScore;
        server.sender.A2C_response_war_round_result(self, enemy, 40, {{"Maris", 40}, {"Odran", 90}});
        Wait(0.5f);
        const auto window = WindowManager::GetWindow<UIWarRoundResultWindow>();
        EXPECT_EQ(window->IsWin(), one.isWon);
        EXPECT_EQ(window->IsDraw(), one.isDraw);
        EXPECT_FALSE(IsSeen("closeButtonObject"));
        Press("UIWarRoundResultWindow.skipButton");
        const auto placeOf = [&](const char* part) {
            return window->GetObject().FindDescendant(part)->LocalPosition().x;
        };
        EXPECT_FLOAT_EQ(placeOf("gaugeBoundLeft"), placeOf("gaugeRightEnd") * one.boundary);
        Press("UIWarRoundResultWindow.rankingButtonObject");
        Wait(0.5f);
        EXPECT_EQ(Shown("playerNameLabel"), "Odran|Ivo|Maris|");
        Press("UIWarRoundResultScoreRanking.OnClickClose");
        Wait(0.5f);
        Press("UIWarRoundResultWindow.closeButtonObject");
        Wait(0.5f);
    }
}

// Nobody has closed the one before.
TEST_F(WarWindowsTest, ARoundThatEndsBehindItsLastReportBeginsItsShowAnew) {
    server.sender.A2C_response_war_round_interval_result(ours, theirs, 40, {});
    Wait(0.5f);
    Press("UIWarRoundResultWindow.skipButton");
    EXPECT_TRUE(IsSeen("closeButtonObject"));
    server.sender.A2C_response_war_round_result(ours, theirs, 40, {});
    Wait(0.2f);
    EXPECT_FALSE(IsSeen("closeButtonObject"));
    EXPECT_FALSE(IsSeen("allyScoreLabel"));
    Press("UIWarRoundResultWindow.skipButton");
    EXPECT_TRUE(IsSeen("resultFinishAcitvateObject"));
    EXPECT_FALSE(IsSeen("intermediateFinishAcitvateObject"));
}

TEST_F(WarWindowsTest, TheSeasonCountsUpToTheSameEndAsASkip) {
    for (const bool isSkipped : {false, true}) {
        auto& window = OpenWindow<UIWarSeasonResultWindow>();
        window.PlayResultAnnouncement({{2, 500, 2}, {1, 900, 1}, {77, 10, 3}}, ours);
        if (isSkipped)
            Press("UIWarSeasonResultWindow.skipButton");
        else
            Wait(7.5f);
        EXPECT_EQ(Shown("pointLabel").substr(0, 8), "900|500|");
        EXPECT_EQ(Shown("centerSelfRankingMessageLabel"), "Your species: Human|");
        Press("UIWarSeasonResultWindow.closeButtonObject");
        Wait(0.5f);
    }
}
