/*
 * Plays through an arena season: opening the menu, storing a defense, choosing an opponent,
 * starting a battle, and reading rankings and rewards. ArenaWindowsTest looks at the windows the
 * player sees, and ArenaTest at the model's data and at what is sent to the server. In both, Tell
 * delivers the season information on which the rest depends. ArenaTest's handlers and callbacks
 * append words to story, so one string shows what happened and in what order; replies are sent by
 * hand, which leaves room to check the state in between.
 */
#include "field/scene/FieldManager.h"
#include "models/arena/ArenaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/arena_enemy_deck_information.h"
#include "protocol/arena_ranking_struct.h"
#include "protocol/arena_season_information_struct.h"
#include "protocol/arena_season_result_information_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_data_information_struct.h"
#include "tests/ServerGame.h"
#include "tests/models/character/OwnedCharacters.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Arena 2 follows arena 1 a month later, so each can serve as the other's neighbour. The reward
// scores stand out of order in the text, while the rewards are expected in rising order.
constexpr const char* kTables = R"({
    "CharacterTable": {
        "60000000011": {"code": 60000000011, "baseCharacterCode": 600000001, "rarity": 1, "glowCode": 1,
            "statusParam": {"physicsAttack": 200, "intellect": 100}},
        "61000000041": {"code": 61000000041, "baseCharacterCode": 610000004, "rarity": 1, "glowCode": 1,
            "statusParam": {"physicsAttack": 100, "intellect": 100}}},
    "CharacterGlowTable": {"1": {"1": {"glowPhysicsAtk": 1.0}}},
    "PartialData": {
        "ArenaTable": {
            "1": {"code": 1, "entryStartTime": "2020-05-01", "battleStartTime": "2020-05-10", "battleEndTime": "2020-05-20"},
            "2": {"code": 2, "entryStartTime": "2020-06-01", "battleStartTime": "2020-06-10", "battleEndTime": "2020-06-20"}},
        "ArenaDefenseDeckSetTable": {"1": [{"arenaCode": 1, "deckNo": 1, "defenseDeckCode": 5}]},
        "ArenaDefenseSlotTable": {"5": [{"deckCode": 5, "slotNo": 1, "slotRateDict": {"Attacker": 1}},
                                        {"deckCode": 5, "slotNo": 2, "slotRateDict": {"Attacker": 1}}]},
        "ArenaSelectEnemyDeckTable": {"1": {"code": 1, "rateFrom": 0, "rateTo": 90},
                                      "2": {"code": 2, "rateFrom": 90, "rateTo": 150}},
        "ArenaScoreRewardTable": {"300": 9, "100": 9, "200": 9}}})";

class ArenaTest : public OwnedCharactersTest {
public:
    ArenaTest() : OwnedCharactersTest(kTables) {
        Own(1, 60'000'000'011);
        Own(2, 60'000'000'011);
        Own(4, 61'000'000'041);
        // The model starts listening here, before a test sends its first message.
        arena.OnSetupReceiver();
        server.receiver.C2A_request_arena_update_self_defense_deck.Add(this, &ArenaTest::OnDefense);
        server.receiver.C2A_request_arena_battle_start.Add(this, &ArenaTest::OnStart);
    }
    void OnDefense(const std::vector<battleformation_struct>& teams, const std::vector<std::uint32_t>& powers) {
        EXPECT_EQ(teams.size(), powers.size());
        story += "defense ";
    }
    void OnStart(std::uint64_t, const battleformation_struct& formation, std::uint32_t deck, bool isChallenge) {
        story += "start" + std::to_string(deck) + (isChallenge ? "!" : "") + " by" +
                 std::to_string(formation.leader_serial) + " ";
    }

protected:
    // Describes arena 1 with one stored defense team of a single slot. The scores 150 and 50 make
    // a total of 200, on which the reward test builds.
    void Tell(std::uint32_t phase, std::uint32_t entry, const std::vector<std::uint32_t>& used = {}) {
        arena_season_information_struct season;
        season.arena_code = 1;
        season.phase = phase;
        season.entry_status = entry;
        season.attack_score = 150;
        season.defense_score = 50;
        battleformation_struct team;
        team.formation_id = 1;
        team.slots = {{1, 1, 1}};
        server.sender.A2C_response_arena_top_information(season, used, {team}, {});
    }
    static arena_enemy_deck_information Deck(std::uint32_t id, std::uint32_t power) {
        arena_enemy_deck_information deck;
        deck.deck_id = id;
        deck.characters.resize(8);
        // Eight entries of 500 would add up to 4000, but the power expected for such a deck is
        // 525, so repeated entries must not simply be summed.
        for (auto& character : deck.characters)
            character = {7, 1, 60'000'000'011, 0, power};  // the same serial again and again
        return deck;
    }
    ArenaModel& arena = ArenaModel::Get();
    std::string story;
};

// Seen by the player.
constexpr const char* kSeasons = R"({
    "GameSettings": {"FLAG_CATEGORY_SINARIO": ["1", "0"], "FLAG_SINARIO_CONTENTS_OPEN_ARENA": ["5", "3"]},
    "StringTable": {"DIC_ARENA_DIALOG_ARENA_UNOPENED": "Not yet",
                    "DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_OFF_SEASON": "It is over"},
    "PartialData": {"ArenaTable": {"1": {"code": 1}}}})";

class ArenaWindowsTest : public ServerGame {
protected:
    ArenaWindowsTest() : ServerGame(kSeasons) {}
    void Tell(std::uint32_t phase, bool hasLastSeason) {
        arena_season_information_struct season;
        season.arena_code = 1;
        season.phase = phase;
        // The bool serves as the length of the list: false gives no last season and true gives one
        // default result.
        server.sender.A2C_response_arena_top_information(
            season, {}, {}, std::vector<arena_season_result_information_struct>(hasLastSeason));
        Wait(0.5f);
    }
};

}  // namespace

TEST_F(ArenaWindowsTest, TheArenaOpensWithWhatIsNews) {
    auto& opened = UserFlagModel::GetCategory(1)->Flags[5];
    // The settings place the arena at entry 5, bit 3. Bit 0 is set here, so the entry isn't zero
    // and the arena must still count as closed; 1 << 3 opens it.
    opened = 1;  // which opens something else
    ArenaModel::RequestOpenArenaTopMenu();
    EXPECT_EQ(Told(), "Not yet");
    opened = 1 << 3;
    ArenaModel::RequestOpenArenaTopMenu();
    Tell(2, false);
    EXPECT_TRUE(IsOpen(WindowIndex::ArenaTopMenu));
    ArenaModel::RequestOpenArenaTopMenu();
    Tell(2, true);
    EXPECT_TRUE(IsOpen(WindowIndex::ArenaSeasonResultWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::ArenaTopMenu));
}

TEST_F(ArenaWindowsTest, AfterABattleTheOpponentsComeBackWhileTheSeasonRuns) {
    ArenaModel& arena = ArenaModel::Get();
    arena.ReopenArenaOpponentWnd = true;
    arena.ReOpenArenaMenu();
    Tell(2, false);
    server.sender.A2C_response_arena_enemy_decks(enum_result_state::error_arena_high_load, {});
    EXPECT_FALSE(arena.ReopenArenaOpponentWnd);  // or each arrival would lead there
    Press("CommonDialog.Ok");
    // The flag is down by now and the opponents are reached all the same once the decks arrive, so
    // ReOpenArenaMenu doesn't need it to be up.
    arena.ReOpenArenaMenu();
    Tell(2, false);
    EXPECT_FALSE(IsOpen(WindowIndex::ArenaOpponentWindow));  // there is no offer yet
    server.sender.A2C_response_arena_enemy_decks(0, {});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ArenaOpponentWindow));

    arena.ReopenArenaOpponentWnd = true;
    arena.ReOpenArenaMenu();
    // In phase 3 the way back to the opponents is closed. A dialog comes first, and only its Ok
    // leads on to the result of the last season.
    Tell(3, true);
    EXPECT_FALSE(arena.ReopenArenaOpponentWnd);
    Press("CommonDialog.Ok");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ArenaSeasonResultWindow));
    WindowManager::Close(WindowIndex::ArenaSeasonResultWindow);
    Wait(0.5f);
    EXPECT_FALSE(arena.SeasonResultInfo);  // it is no news any more
}

TEST_F(ArenaTest, TheDefenseIsRatedOnceAndCanBeUndone) {
    Tell(2, 1);
    EXPECT_EQ(story, "defense ");
    server.sender.A2C_response_arena_update_self_defense_deck(0);
    // The powers were accepted with result 0 just before, so the same information arriving again
    // must not send them a second time.
    Tell(2, 1);
    EXPECT_EQ(story, "defense ");
    ASSERT_EQ(arena.DefenseFormation->FormationTeams[0].FormationSlots.size(), 6u);
    // The count rises from 1 to 2, so index 1 is the second slot and the character in the first
    // one stays. True reads the formation being edited and false the stored one, which still has
    // its single character.
    arena.EditDefenseFormation->UpdateSlotInfo(0, 1, 2);
    EXPECT_EQ(arena.GetRegisteredDefenseTeamCharacterSerials(true).size(), 2u);
    EXPECT_EQ(arena.GetRegisteredDefenseTeamCharacterSerials(false).size(), 1u);
    arena.RequestEditDefenseTeam({this, [this](bool isStored) { story += isStored ? "yes " : "no "; }});
    // A refused change is undone in the edited formation too, so that it agrees again with what
    // the server holds.
    server.sender.A2C_response_arena_update_self_defense_deck(5);
    EXPECT_EQ(story, "defense defense no ");
    EXPECT_EQ(arena.GetRegisteredDefenseTeamCharacterSerials(true).size(), 1u);
    // Entry status 0 means there is no defense: the formation goes away, while the list of powers
    // stays as an empty one that can be read.
    Tell(2, 0);
    EXPECT_FALSE(arena.DefenseFormation);
    EXPECT_TRUE(arena.SelfDefenseBPList->empty());
}

TEST_F(ArenaTest, ASeasonHasFourPhases) {
    const auto countsDownTo = [this](std::uint32_t phase) {
        Tell(phase, 0);
        return arena.CurrentArenaInfo->CountDownTime;
    };
    // Midnight in Japan is 15:00 UTC on the day before. For 1 May this passes day 0, which has to
    // be taken as the last day of April.
    const auto midnightInJapan = [](int month, int day) {
        return GameTime(DateTime::Of(2020, month, day - 1, 15).ToUnixMilliseconds());
    };
    EXPECT_EQ(countsDownTo(0), midnightInJapan(5, 1));
    EXPECT_EQ(countsDownTo(2), GameTime(0));
    // Phase 3 counts to 10 June, when the next arena's battles start, and not to 1 June, when its
    // entry opens.
    EXPECT_EQ(countsDownTo(3), midnightInJapan(6, 10));
    EXPECT_EQ(arena.CurrentArenaInfo->NextArenaInfo->ArenaTableCode, 2u);
    arena_season_information_struct unknown;
    // No table row has code 9, so the information is empty and the rank of 3 isn't taken over
    // either.
    unknown.arena_code = 9;
    unknown.rank = 3;
    EXPECT_TRUE(ArenaInfo(unknown).IsEmpty());
    EXPECT_EQ(ArenaInfo(unknown).SelfRank, 0u);
}

TEST_F(ArenaTest, ThePlayersOwnPlaceNamesHisGuild) {
    // The season message names no guild, so the player's line in the ranking has to get it from
    // GuildModel. The field, the player and the guild are therefore set up before Tell.
    Norwend::Zoz::FieldManager::SetInstance(Shared<Norwend::Zoz::FieldManager>::Make());
    Norwend::Zoz::FieldManager::GetInstance()->Self =
        scene.Root().AddChild("Self").Add<Norwend::Zoz::SelfPlayerFieldData>();
    guild_data_information_struct guild;
    guild.guild_id = 3;
    guild.guild_name = "Foxes";
    GuildModel::Get().GuildInfo = Shared<GuildInfo>::Make(guild);
    Tell(2, 1);
    ASSERT_TRUE(arena.CurrentArenaInfo->SelfRankInfo);
    EXPECT_EQ(arena.CurrentArenaInfo->SelfRankInfo->GuildName, "Foxes");
}

TEST_F(ArenaTest, SomebodyLeadsTheTeamWhoseLeaderHasLeft) {
    battleformation_struct team;
    team.formation_id = 1;
    team.leader_serial = 1;
    team.slots = {{1, 1, 1}, {1, 2, 2}};
    arena.AttackFormation = std::make_shared<BattleFormation>(0u, 1u, BattleFormation::Records{team});
    // The leader leaves after the formation was built, so the model has to notice it when the team
    // is fetched and pass the lead to character 2, the one that remains.
    ItemInventoryModel::Get().CharacterInventoryInfoDic.Erase(1);
    EXPECT_EQ(arena.GetAttackFormationTeam()->LeaderSerial, 2u);
}

TEST_F(ArenaTest, EachCharacterAttacksOnce) {
    EXPECT_FALSE(arena.GetAttackFormation());  // no season yet
    arena_season_information_struct season;
    season.arena_code = 1;
    // Characters 1 and 4 have fought already, and 99 is a serial the player doesn't own. The
    // attack team is put together from what is left, which is character 2 alone.
    server.sender.A2C_response_arena_top_information(season, {1, 4, 99}, {}, {});
    EXPECT_EQ(arena.ParticipatedHeroCount, 1u);
    EXPECT_TRUE(arena.IsCharacterUsed(4));
    EXPECT_TRUE(arena.ExistAttackTeam());
    EXPECT_EQ(arena.GetAttackFormationTeam()->GetCharacters(), std::vector<std::uint32_t>{2});

    // The battle is started from within the reply to the deck request. The second offer, with a
    // power of 9000, is far above the player's own and therefore counts as a challenge, which the
    // handler writes as an exclamation mark.
    arena.SendRequestEnemyDeck({this, [this](const ArenaModel::Opponents& offer) {
                                    arena.ReqeustStartBattle(offer[1], {}, {this, [this] { story += "failed "; }});
                                }});
    server.sender.A2C_response_arena_enemy_decks(0, {Deck(1, 500), Deck(2, 9000)});
    EXPECT_EQ(story, "start2! by2 ");
    EXPECT_EQ(arena.PrevOpponentDeckInfoList->front().Bp, 525u);
    EXPECT_TRUE(arena.ReopenArenaOpponentWnd);
    server.sender.A2C_response_arena_battle_start(0);  // which means refusal all the same
    EXPECT_FALSE(arena.ReopenArenaOpponentWnd);

    // Character 4 is not among the used ones now, and still no attack team exists.
    server.sender.A2C_response_arena_top_information(season, {1, 2}, {}, {});
    EXPECT_FALSE(arena.ExistAttackTeam());
    const auto opponent = arena.PrevOpponentDeckInfoList->front();
    // With a callback for used characters, the model calls it and sends nothing. The next call
    // leaves it empty, and the battle is requested in spite of the used leader.
    arena.ReqeustStartBattle(opponent, {this, [this] { story += "used "; }}, {});
    EXPECT_EQ(story, "start2! by2 used ");
    arena.ReqeustStartBattle(opponent, {}, {});
    EXPECT_EQ(story, "start2! by2 used start1 by2 ");
    EXPECT_TRUE(ArenaOpponentDeckInfo(Deck(3, 1), 0).IsChallengeBattle);  // against no power at all
}

TEST_F(ArenaTest, RankingsAreKeptAndTheNextRewardIsMarked) {
    Tell(2, 1);
    arena.RequestPreviousArenaInfo({this, [this] { story += "previous "; }});
    // The refusal shows a dialog and stores nothing, but the callback is kept: it runs once, when
    // the later reply succeeds.
    server.sender.A2C_response_arena_previous_season_information(enum_result_state::error_arena_high_load, {});
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(arena.PreviosArenaInfo);
    arena_season_information_struct last;
    last.arena_code = 2;
    last.attack_score = 70;
    server.sender.A2C_response_arena_previous_season_information(0, last);
    EXPECT_EQ(story, "defense previous ");
    EXPECT_EQ(arena.PreviosArenaInfo->SelfTotalScore(), 70u);
    std::size_t lines = 0;
    // Adds up the lines handed over. Arena 1 is still running, so asking again waits for a new
    // reply and the sum stays at 1. Arena 2 is over, so its two lines are handed over again from
    // what was kept: 1 + 2 + 2 = 5.
    const auto ask = [&](std::uint32_t code) {
        arena.SendRequestRankInfo(code, 0,
                                  {this, [&](const ArenaModel::Ranking& ranking) { lines += ranking.size(); }});
    };
    ask(1);
    server.sender.A2C_response_arena_ranking(1, 0, {{1, 900, 5, "Ada", 0, "", 0}});
    ask(1);  // it goes on
    EXPECT_EQ(lines, 1u);
    ask(2);
    server.sender.A2C_response_arena_ranking(2, 0, {{1, 900, 5, "Ada", 0, "", 0}, {}});
    ask(2);  // that one is over
    EXPECT_EQ(lines, 5u);
    std::string next;
    // The total of 200 has already reached the reward at 200, so the mark goes to the first score
    // above it, 300. The two lower ones give a dash each.
    for (const auto& [score, reward] : arena.GetArenaRewardInfo(*arena.CurrentArenaInfo))
        next += reward.Activing ? std::to_string(score) : "-";
    EXPECT_EQ(next, "--300");
}

TEST_F(ArenaTest, AnOpponentsPeopleStandAsTheyWereSent) {
    arena_enemy_deck_information deck;
    for (const std::uint32_t serial : {9u, 2u, 5u})
        deck.characters.push_back({serial, 1, 60'000'000'011, 0, 100});
    std::string order;
    // The characters are looked up by serial but must come out as they were sent; sorting by
    // serial would give 259.
    for (const auto& [serial, character] : ArenaOpponentDeckInfo(deck, 100).CharactereDict)
        order += std::to_string(serial);
    EXPECT_EQ(order, "925");
}
