/*
 * Tests the arena from its menu over the choice of an opponent to the start of a battle, and also
 * its defence team, ranking and seasons. The fixture unlocks the arena, gives the player two
 * heroes and counts two kinds of requests, for the arena's state and for a battle. The windows ask
 * through ArenaModel, and the tests give the answers by hand in the order in which the windows
 * need them. Some tests set the count back to 0 after the setup, so that it shows the step under
 * test alone.
 */
#include "core/WindowIndex.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/ScrollView.h"
#include "models/arena/ArenaModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/arena_enemy_deck_information.h"
#include "protocol/arena_ranking_struct.h"
#include "protocol/arena_season_information_struct.h"
#include "protocol/arena_season_result_information_struct.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_arena_entry_status.h"
#include "protocol/enum_arena_ranking_type.h"
#include "protocol/enum_arena_season_phase.h"
#include "protocol/enum_result_state.h"
#include "tests/models/character/OwnedCharacters.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/arena/ArenaParts.h"
#include "ui/widgets/CarouselTableView.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

class ArenaBattleTest : public OwnedCharactersTest {
public:
    void OnAsked() { ++asked; }
    void OnStart() { ++started; }

protected:
    ArenaBattleTest() : OwnedCharactersTest(kSampleWorld) {
        // The arena is unlocked by a user flag. One key holds both the entry and the bit within
        // it, so it is split into the two before the bit is set.
        constexpr auto kOpens = UserFlagKey::IndexSinarioContentsOpenArena;
        UserFlagModel::GetCategory(UserFlagKey::CategorySnario)
            ->UpdateBit(UserFlagCategory::KeyToIndex(kOpens), UserFlagCategory::KeyToBitCount(kOpens), true);
        Own(1, 60'000'000'203);
        Own(2, 60'000'000'303);
        server.receiver.C2A_request_arena_top_information.Add(this, &ArenaBattleTest::OnAsked);
        server.receiver.C2A_request_arena_battle_start.Add(this, &ArenaBattleTest::OnStart);
    }
    // Reports a running season that the player has entered. The list holds the serials of heroes
    // who have already attacked.
    void Tell(const std::vector<std::uint32_t>& used) {
        server.sender.A2C_response_arena_top_information(
            {.arena_code = 1, .entry_status = enum_arena_entry_status::entry, .phase = enum_arena_season_phase::battle},
            used, {}, {});
        Wait(0.5f);
    }
    // Leads to the confirmation window: the opponents are asked for, one deck is sent back, and
    // its battle button is pressed. The season must have been told before.
    void ChooseOpponent() {
        ArenaModel::RequestOpenOpponentWindow();
        arena_enemy_deck_information deck;
        deck.deck_id = 7;
        server.sender.A2C_response_arena_enemy_decks(0, {deck});
        Wait(1);
        Press("UIArenaOpponentContainer.OnClickBattle");
        Wait(0.5f);
    }
    int asked = 0, started = 0;
};

}  // namespace

TEST_F(ArenaBattleTest, ARefusedBattleLeadsBackToTheArena) {
    Tell({});
    ChooseOpponent();
    Press("UIArenaBattleConfirmationWindow.OnClickStart");
    EXPECT_EQ(started, 1);
    server.sender.A2C_response_arena_battle_start(enum_result_state::error_arena_not_season);
    // The state of the arena is not asked for until the player has confirmed the message. Then
    // both battle windows close as well.
    EXPECT_EQ(asked, 0);
    Press("CommonDialog.Ok");
    Wait(0.5f);
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(IsOpen(WindowIndex::ArenaBattleConfirmationWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::ArenaOpponentWindow));
}

TEST_F(ArenaBattleTest, ThePlayerIsWarnedOfHeroesWhoHaveAttackedBefore) {
    // A reference to the setting itself, so each press on the check box can be seen in it. Two
    // presses bring it back to where it was.
    auto& warns = Norwend::Zoz::Config::GetGameConfig().ShowArenaParticipateCharaWarning;
    Tell({});
    // Fetched while nobody has attacked yet. That hero 1 has done so is told only afterwards, so
    // the warning has to come from the later list.
    ArenaModel::Get().GetAttackFormation();
    Tell({1});
    ChooseOpponent();
    Press("UIArenaBattleConfirmationWindow.OnClickStart");
    EXPECT_TRUE(IsSeen("warningWindow"));
    Press("UIArenaBattleConfirmationWindow.warningCheck");
    EXPECT_FALSE(warns.value());
    Press("UIArenaBattleConfirmationWindow.warningCheck");
    EXPECT_TRUE(warns.value());
    Press("UIArenaBattleConfirmationWindow.OnClickParticipateCharaWarningCancel");
    EXPECT_FALSE(IsSeen("warningWindow"));
    // Neither the first press on start nor the cancelled warning may begin a battle; that takes
    // the OK below.
    EXPECT_EQ(started, 0);
    Press("UIArenaBattleConfirmationWindow.OnClickStart");
    Press("UIArenaBattleConfirmationWindow.OnClickParticipateCharaWarningOK");
    EXPECT_EQ(started, 1);
}

// Every player's heroes are counted from 1.
TEST_F(ArenaBattleTest, AnOpponentsHeroIsNotThePlayersOwnOfThatNumber) {
    Tell({});
    ArenaModel::RequestOpenOpponentWindow();
    arena_enemy_deck_information deck;
    // Has the same serial and the same code as the player's own hero 1, so level 34 is what tells
    // them apart. A lookup by serial in the player's inventory would show the wrong level.
    deck.characters = {{.serial = 1, .level = 34, .character_code = 60'000'000'203}};
    deck.formation = {.formation_id = 1, .formation_code = 100101, .slots = {{1, 1, 1}}};
    server.sender.A2C_response_arena_enemy_decks(0, {deck});
    Wait(1);
    Press("UIArenaOpponentContainer.OnClickViewDeck");
    Wait(0.5f);
    EXPECT_TRUE(IsTextSeen(WindowManager::GetWindow(WindowIndex::TeamFormationViewWindow)->GetObject(), "Lv. 34"));
}

TEST_F(ArenaBattleTest, TheMenuStaysUntilThereAreOpponents) {
    ArenaModel::RequestOpenArenaTopMenu();
    Tell({});
    server.sender.A2C_response_arena_ranking(1, enum_arena_ranking_type::all, {});
    Press("UIArenaTopMenu.OnClickOpenOpponentWindow");
    // A refusal is told and leaves the menu open, so the player can try again.
    server.sender.A2C_response_arena_enemy_decks(enum_result_state::error_arena_high_load, {});
    EXPECT_NE(Told(), "");
    EXPECT_TRUE(IsOpen(WindowIndex::ArenaTopMenu));
    Press("UIArenaTopMenu.OnClickOpenOpponentWindow");
    // One deck with nothing filled in is enough to go on to the opponents.
    server.sender.A2C_response_arena_enemy_decks(0, {{}});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ArenaOpponentWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::ArenaTopMenu));
}

// Such as a battle that takes the player out of the editor.
TEST_F(ArenaBattleTest, NewDefendersCountHoweverTheirEditorCloses) {
    server.receiver.C2A_request_arena_update_self_defense_deck.Add(this, &ArenaBattleTest::Hear);
    battleformation_struct team;
    team.formation_id = 1;
    team.slots = {{1, 1, 1}};
    // The editor is closed once by its own button and once together with all other windows. Both
    // ways have to send the new team.
    for (const bool isTakenAway : {false, true}) {
        ArenaModel::RequestOpenArenaTopMenu();
        server.sender.A2C_response_arena_top_information(
            {.arena_code = 1, .entry_status = enum_arena_entry_status::entry, .phase = enum_arena_season_phase::battle},
            {}, {team}, {});
        server.sender.A2C_response_arena_update_self_defense_deck(0);  // how strong they are
        Wait(0.5f);
        server.sender.A2C_response_arena_ranking(1, enum_arena_ranking_type::all, {});
        Press("UIArenaTopMenu.OnClickEditDefenseTeam");
        Wait(0.5f);
        // Opening the menu and the editor makes requests too. Both counts are cleared here, so
        // that what follows comes from the closing.
        Heard();
        asked = 0;
        if (isTakenAway)
            WindowManager::CloseOpenWindows();
        else
            Press("CharacterWindow.OnClickClose");
        EXPECT_EQ(Heard(), 1);
        server.sender.A2C_response_arena_update_self_defense_deck(0);
        // The menu is still open after the button and needs fresh data. When all windows were
        // closed, there is no menu left to ask for it.
        EXPECT_EQ(asked, isTakenAway ? 0 : 1);  // for the menu
    }
}

TEST_F(ArenaBattleTest, WhatShouldBeOverIsAskedForOnceAMinute) {
    ArenaModel::RequestOpenArenaTopMenu();
    // The times are in milliseconds: the present, the beginning and the end. Setting the count to
    // 0 leaves out the request that opened the menu.
    const auto tell = [this](std::uint64_t end) {
        server.sender.A2C_response_arena_top_information({.arena_code = 1,
                                                          .time_info = {1'700'000'000'000, 1, end},
                                                          .entry_status = enum_arena_entry_status::entry,
                                                          .phase = enum_arena_season_phase::battle},
                                                         {}, {}, {});
        asked = 0;
    };
    // The season ended a minute ago, yet the server still calls it a battle. The menu must not ask
    // at once: there is nothing after 10 seconds and one request after 65.
    tell(1'700'000'000'000 - 60'000);
    Wait(10);
    EXPECT_EQ(asked, 0);
    Wait(55);
    EXPECT_EQ(asked, 1);
}

TEST_F(ArenaBattleTest, AfterALookElsewhereTheRankingIsWhereItWas) {
    // Forty rows make the list long enough to scroll. The same ranking is sent again after the
    // look elsewhere, which must not throw the list back to its top.
    const auto tell = [this] {
        Tell({});
        server.sender.A2C_response_arena_ranking(1, enum_arena_ranking_type::all,
                                                 std::vector<arena_ranking_struct>(40));
        Wait(0.2f);
    };
    ArenaModel::RequestOpenArenaTopMenu();
    tell();
    const auto& menu = WindowManager::GetWindow(WindowIndex::ArenaTopMenu)->GetObject();
    auto& list = *menu.FindBelow<CarouselTableView>()->GetObject().FindAbove<ScrollView>();
    // Goes to the lower end. A list that starts anew would be back near 0, well below the 0.5
    // checked last.
    list.SetDragAmount(0, 1, true);
    Press("UIArenaTopMenu.OnClickRewarWindow");
    Wait(0.5f);
    Press("UIArenaRewardWindow.OnClickClose");
    tell();
    EXPECT_GT(list.DragAmount().y, 0.5f);
}

TEST_F(ArenaBattleTest, TheLastSeasonStaysUntilThePlayerGoesBack) {
    const auto tellRanking = [this](std::uint32_t season) {
        server.sender.A2C_response_arena_ranking(season, enum_arena_ranking_type::all, {});
        Wait(0.2f);
    };
    ArenaModel::RequestOpenArenaTopMenu();
    Tell({});
    tellRanking(1);
    Press("UIArenaTopMenu.OnClickChangeSeason");
    server.sender.A2C_response_arena_previous_season_information(0, {.arena_code = 2,
                                                                     .time_info = {1'700'000'000'000, 1, 2},
                                                                     .entry_status = enum_arena_entry_status::entry,
                                                                     .phase = enum_arena_season_phase::after_battle,
                                                                     .attack_score = 300});
    tellRanking(2);
    // Longer than the minute after which a season that should be over is asked for. The season
    // shown here ended long ago, but it is the previous one, so the count must stay at the 1 from
    // opening the menu.
    Wait(90);
    EXPECT_TRUE(IsSeen("resultRoot"));
    EXPECT_FALSE(IsSeen("startButtonCtrl"));
    EXPECT_EQ(asked, 1);
    // The same button leads back, and the running season is asked for afresh.
    Press("UIArenaTopMenu.OnClickChangeSeason");
    EXPECT_EQ(asked, 2);
    Tell({});
    EXPECT_FALSE(IsSeen("resultRoot"));
    EXPECT_TRUE(IsSeen("startButtonCtrl"));
}

TEST_F(ArenaBattleTest, TheLastDaysAreCountedInHours) {
    constexpr std::int64_t kHour = 3600;
    // 96 hours are 4 days, the point where the form changes. One second less is shown as 95:59:59.
    // Parts that would be empty at the front are left out: 61 seconds give 01:01, and 59 give just
    // 59.
    EXPECT_EQ(ArenaTexts::TimeLeft(96 * kHour + 60), "4d 0h 1m");
    EXPECT_EQ(ArenaTexts::TimeLeft(96 * kHour - 1), "95:59:59");
    EXPECT_EQ(ArenaTexts::TimeLeft(61), "01:01");
    EXPECT_EQ(ArenaTexts::TimeLeft(59), "59");
}
