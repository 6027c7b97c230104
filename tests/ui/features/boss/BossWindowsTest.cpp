/*
 * Plays the server's side for the daily and legendary boss windows and checks what the player then
 * sees. A test opens a window, sends answers through server.sender and reads back messages, texts
 * and open windows, while the fixture's handlers record the battle starts and party statuses that
 * the client sends. Requests get no answer by themselves, so a test decides when each answer
 * arrives, whether it is late and whether it refuses. The boss manager is shared by windows and
 * fixture, and it has to be set and initialized before a window opens.
 */
#include "engine/Button.h"
#include "engine/Toggle.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/BossDifficulty.h"
#include "masterdata/BossType.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_legendaryboss_team_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/boss/LegendaryBossPartyPreparationWindow.h"
#include "ui/features/boss/UIDailyBossMenu.h"
#include "ui/features/boss/UIDailyBossRankingList.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using NorwendData::BossDifficulty;
using NorwendData::BossType;
using Option = DailyBossManager::RankingOption;

namespace {

class BossWindowsTest : public ServerGame {
public:
    void OnStart() { ++starts; }
    void OnStatus(std::uint32_t status) { statuses.push_back(status); }

protected:
    BossWindowsTest() : ServerGame(kSampleWorld) {
        // Each test gets a manager of its own, so rankings and formations of an earlier test
        // cannot leak in. It has to be set before GetInstance, or the fixture would hold another
        // one than it has just made.
        DailyBossManager::SetInstance(Shared<DailyBossManager>::Make());
        bosses = DailyBossManager::GetInstance();
        bosses->InitializeManager();
        server.receiver.C2A_request_dailyboss_battlestart_customteam.Add(this, &BossWindowsTest::OnStart);
        server.receiver.C2A_request_legendaryboss_change_status.Add(this, &BossWindowsTest::OnStatus);
        // The team rows in the legendary tests carry the same 42, which is how the client finds
        // the player's own row among them.
        Norwend::Models::UserInfoModel::Get().AccountId = 42;
    }
    ~BossWindowsTest() { bosses->FinalizeManager(); }
    // The formation is saved first, so the menu opens with a team to fight with. The menu is open
    // before the player data comes, as it would be with a real server. `tries` counts the tries
    // already used, `bought` those paid for on top of the free ones.
    void OpenDaily(std::uint32_t tries, std::uint32_t bought = 0) {
        PlayerPrefsFormationData team;
        team.SerialCode = 1;
        bosses->SaveFormationData(team);
        UIDailyBossMenu::OpenFor(BossType::Daily, BossDifficulty::Easy);
        Wait(0.5f);
        server.sender.A2C_response_dailyboss_playerdata(
            0, {.dailybosscode = 1, .trycount = tries, .extra_trylimit = bought, .damagepoint = 700});
        Wait(0.3f);
    }
    // Sends a ranking of one row. The option goes along with the answer, because the list has to
    // tell from it which ranking is being answered.
    void TellUsers(Option option, const std::string& name) {
        dailyboss_ranking_userdata_struct row{.rank = 1, .accountid = 7, .name = name, .damagepoint = 12'000};
        server.sender.A2C_response_dailyboss_user_ranking(static_cast<std::uint32_t>(option), {row});
        Wait(0.2f);
    }
    bool IsSeen(const std::string& text) const { return IsTextSeen(ui, text); }

    Ref<DailyBossManager> bosses;
    int starts = 0;
    std::vector<std::uint32_t> statuses;
};

}  // namespace

// `starts` counts requests and not battles: the refused one makes it 1, the accepted one 2. Only
// the accepted one may close the menu.
TEST_F(BossWindowsTest, TheMenuClosesOnceTheBattleBegins) {
    OpenDaily(1);
    EXPECT_TRUE(IsSeen("700"));
    Press("UIDailyBossMenu.battleButton");
    Wait(0.2f);
    EXPECT_EQ(starts, 1);
    // Any state but 0 is a refusal here. The player is told why and the menu has to stay, so that
    // he can go on from it.
    server.sender.A2C_response_dailyboss_battlestart(enum_result_state::error_dailyboss_limit_trycount);
    EXPECT_EQ(Told(), TextOf("DIC_DAILYBOSS_ERROR_LIMIT_TRYCOUNT"));
    EXPECT_TRUE(IsOpen(WindowIndex::DailyBossMenu));
    server.sender.A2C_response_dailyboss_playerdata(0, {.dailybosscode = 1, .trycount = 1});
    Wait(0.3f);
    Press("UIDailyBossMenu.battleButton");
    Wait(0.2f);
    server.sender.A2C_response_dailyboss_battlestart(0);
    Wait(0.5f);
    EXPECT_EQ(starts, 2);
    EXPECT_FALSE(IsOpen(WindowIndex::DailyBossMenu));
}

TEST_F(BossWindowsTest, WhoHasYetToMeetTheBossReadsWhyHeLearnsNothingOfIt) {
    OpenDaily(0);
    Tap(*ui.FindDescendant("buttonLibrary"));
    EXPECT_EQ(Told(), TextOf("DIC_WHY_BOSS_NOT_MET"));
}

// Two tries are used, and two free ones plus one bought make three, so one is left. The press has
// to send the battle request at once, without an offer to buy another try first.
TEST_F(BossWindowsTest, ABoughtTryIsFoughtBeforeAnotherIsBought) {
    OpenDaily(2, 1);  // two are free
    Press("UIDailyBossMenu.battleButton");
    Wait(0.2f);
    EXPECT_EQ(starts, 1);
}

TEST_F(BossWindowsTest, ARankingShowsItsOwnAnswersAlone) {
    OpenDaily(0);
    TellUsers(Option::All, "Odd");
    EXPECT_TRUE(IsSeen("Odd"));
    // The own place arrives as an answer of its own and must add to the list, not replace it:
    // "Odd" is still there afterwards.
    TellUsers(Option::Own, "Traveller himself");
    EXPECT_TRUE(IsSeen("Odd"));
    EXPECT_TRUE(IsSeen("Traveller himself"));
    Press("UIDailyBossRankingList.tabs1");
    // The second tab is open by now, so an answer for All comes too late and must neither show its
    // row nor bring back the earlier one.
    TellUsers(Option::All, "Late");
    EXPECT_FALSE(IsSeen("Late"));
    EXPECT_FALSE(IsSeen("Odd"));
    Press("UIDailyBossRankingList.tabs0");
    // Leaving the first tab and coming back asks for All a second time while the first request is
    // still unanswered. The answers come in the order of the requests, so the first to arrive
    // belongs to the visit that is over and is dropped; the next one counts.
    Press("UIDailyBossRankingList.tabs2");
    Press("UIDailyBossRankingList.tabs0");
    TellUsers(Option::All, "Older");  // of two that are on their way
    EXPECT_FALSE(IsSeen("Older"));
    TellUsers(Option::All, "Newer");
    EXPECT_TRUE(IsSeen("Newer"));
    Press("UIDailyBossMenu.rewardButton");
    Wait(0.5f);
    Press("UIDailyBossRewardDetailWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("Newer"));  // before the server answers again
}

TEST_F(BossWindowsTest, TheRewardsForgetTheGuildThatHeHasLeft) {
    // A reference to the model's own pointer: what is put in here, and the GuildId changed further
    // down, is what the windows read.
    auto& guild = Norwend::Models::GuildModel::Get().GuildInfo;
    guild = std::make_shared<Norwend::Models::GuildInfo>();
    guild->GuildId = 900;
    OpenDaily(0);
    server.sender.A2C_response_dailyboss_guild_ranking(static_cast<std::uint32_t>(Option::Own),
                                                       {{.rank = 3, .guildinfo = {.guild_id = 900}}});
    Wait(0.2f);
    // The reward window is opened and closed on every call, so each reading comes from a fresh
    // opening and not from a label left standing.
    const auto place = [this] {
        Press("UIDailyBossMenu.rewardButton");
        Wait(0.5f);
        Press("UIDailyBossRewardDetailWindow.tabs1");
        const std::string text = TextsOf(ui, "rankLabel");
        Press("UIDailyBossRewardDetailWindow.OnClickClose");
        Wait(0.5f);
        return text;
    };
    EXPECT_EQ(place(), "#3|");
    // Leaving is played by the id alone. The ranking row of guild 900 with rank 3 has already been
    // received and no new answer follows, so the old place may not be shown for a player whose
    // guild id is 0.
    guild->GuildId = 0;
    EXPECT_EQ(place(), "Unranked|");
}

TEST_F(BossWindowsTest, WithoutABossThereIsNoMenu) {
    UIDailyBossMenu::OpenFor(BossType::Legendary, BossDifficulty::Easy, 99);
    Wait(0.5f);
    EXPECT_EQ(Told(), TextOf("DIC_DAILYBOSS_ERROR_SCHEDULE"));
    EXPECT_FALSE(IsOpen(WindowIndex::DailyBossMenu));
}

TEST_F(BossWindowsTest, WhoseBossIsGoneIsBackInTheListThatHeHasChosenItFrom) {
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickDailyBoss");
    Wait(0.5f);
    server.sender.A2C_response_dailyboss_playerdata(0, {.dailybosscode = 1});
    Wait(0.3f);
    // Both halves matter: the menu has taken the place of the list, so finding the list open at
    // the end means that it was brought back.
    ASSERT_TRUE(IsOpen(WindowIndex::DailyBossMenu) && !IsOpen(WindowIndex::OthersPopupMenuWindow));
    // Only the clock moves; the server sends nothing. The open menu has to notice by itself that
    // its boss is over.
    SetTime(4'102'444'801'000);
    Wait(0.5f);
    EXPECT_EQ(Told(), TextOf("DIC_DAILYBOSS_ERROR_SCHEDULE"));
    EXPECT_TRUE(IsOpen(WindowIndex::OthersPopupMenuWindow) && !IsOpen(WindowIndex::DailyBossMenu));
}

TEST_F(BossWindowsTest, APartyThatMayNotFightIsSentAway) {
    using Status = enum_legendaryboss_team_member_status;
    bosses->SetBossType(BossType::Legendary);
    const auto tell = [this](std::uint32_t status) {
        server.sender.A2C_update_legendaryboss_teamdata(1, 1, {{.accountid = 42, .status = status}}, 0);
        Wait(0.5f);
    };
    LegendaryBossPartyPreparationWindow::OpenFor(1, BossDifficulty::Easy);
    Wait(0.5f);
    // A status that may stay comes first. Without it the last check would also pass for a window
    // that had never opened.
    tell(Status::ready_wait);
    EXPECT_TRUE(IsOpen(WindowIndex::LegendaryBossPartyPreparationWindow));
    EXPECT_TRUE(IsSeen("Mother of Storms"));
    tell(Status::locked);
    EXPECT_EQ(Told(), TextOf("DIC_LEGENDARYBOSS_STATUS_LOCKED"));
    EXPECT_FALSE(IsOpen(WindowIndex::LegendaryBossPartyPreparationWindow));
}

// The team row names no guild, so "Lantern Keepers" can only come from the player's own
// information, which is sent before the window opens.
TEST_F(BossWindowsTest, WhoIsAloneIsOfHisGuild) {
    field_self_playerinformation_struct self;
    self.guildinfo.guild.guild_id = 3;
    self.guildinfo.guild.guild_name = "Lantern Keepers";
    server.sender.A2C_area_updata_player(self);
    bosses->SetBossType(BossType::Legendary);
    LegendaryBossPartyPreparationWindow::OpenFor(1, BossDifficulty::Easy);
    Wait(0.5f);
    server.sender.A2C_update_legendaryboss_teamdata(
        1, 1, {{.accountid = 42, .status = enum_legendaryboss_team_member_status::ready_wait}}, 0);
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("Lantern Keepers"));
}

TEST_F(BossWindowsTest, ALegendsRankingKeepsTheOwnPlaceAndBeginsWithThePlayers) {
    const auto open = [this] {
        UIDailyBossMenu::OpenFor(BossType::Legendary, BossDifficulty::Easy, 1);
        Wait(0.5f);
        server.sender.A2C_response_legendaryboss_playerdata(0, {.legendarybosscode = 1});
        Wait(0.3f);
    };
    // The own row, with rank 9 and 4321 points, travels apart from the listed rows. The listed one
    // has no points given, so "4,321" on the screen can only be the own place.
    const auto tell = [this] {
        server.sender.A2C_response_legendaryboss_team_ranking_range(static_cast<std::uint32_t>(Option::All),
                                                                    {.rank = 9, .damagepoint = 4321}, {{.rank = 1}});
        Wait(0.3f);
    };
    open();
    tell();
    EXPECT_TRUE(IsSeen("4,321"));
    Press("UIDailyBossRankingList.tabs1");
    Press("UIDailyBossMenu.rewardButton");
    Wait(0.5f);
    Press("UILegendaryBossRewardWindow.OnClickClose");
    Wait(0.5f);
    tell();
    EXPECT_TRUE(IsSeen("4,321"));
    // The second tab was the last one pressed. Opened anew, the menu must not remember that and
    // has to begin with the first.
    WindowManager::Close(WindowIndex::DailyBossMenu);
    Wait(0.5f);
    open();
    EXPECT_TRUE(ui.FindBelow<UIDailyBossRankingList>()->GetObject().FindDescendant("tabs0")->Get<Toggle>().IsOn());
}
