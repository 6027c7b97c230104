/*
 * Checks the colosseum and elite dungeon models from outside: the tests hand over protocol
 * records, raise the events the models listen to and send server messages, then read the resulting
 * state. Formations are built directly from records, while the other tests work on the singletons
 * behind Get(). Where a test relies on server messages or item events it calls OnSetupReceiver
 * first. The fixture gives the player three characters, which formations look up by serial.
 */
#include "core/settings/Config.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/StackBoostItem.h"
#include "models/colosseum/ColosseumFormation.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/formation/BattleFormation.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/StackItemManager.h"
#include "models/login/UserInfoModel.h"
#include "protocol/block_data_struct.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "protocol/colosseum_history_struct.h"
#include "protocol/colosseum_team_struct.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/player_elite_dungeon_struct.h"
#include "tests/models/character/OwnedCharacters.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Season 3 leads to colosseum type 2 and season 4 to type 3; the season 9 used below has no row.
// Area 70 becomes an elite dungeon through locationCode, so area 1 counts as outside.
constexpr const char* kTables = R"({
    "CharacterTable": {"60000000011": {"code": 60000000011, "baseCharacterCode": 600000001}},
    "NewDuelSeasonTable": {"3": {"seasonId": 3, "colosseumType": 2}, "4": {"seasonId": 4, "colosseumType": 3}},
    "WorldAreaTable": {"70": {"code": 70, "dungeonType": 1}},
    "EliteDungeonTable": {"1": {"code": 1, "locationCode": 70}}})";

class ColosseumTest : public OwnedCharactersTest {
protected:
    ColosseumTest() : OwnedCharactersTest(kTables) {
        for (std::uint32_t serial = 1; serial <= 3; ++serial)
            Own(serial, 60'000'000'011);
    }
    // The second number of a slot is its position counted from 1 and the third its serial, so
    // these records are out of order. Sorted by position they hold 1, 2 and 0, an empty slot,
    // which Serials gives as "120".
    static colosseum_team_struct Team(std::uint32_t id) { return {id, "A", {{id, 3, 0}, {id, 1, 1}, {id, 2, 2}}}; }
    static std::string Serials(const ColosseumFormationTeam& team) {
        std::string serials;
        for (const auto& slot : team.FormationSlots)
            serials += std::to_string(slot.Serial);
        return serials;
    }
};

}  // namespace

TEST_F(ColosseumTest, TeamsAreFoundByNumber) {
    ColosseumFormation formation(5, 3, {Team(2), Team(3)});
    // The index is the team number less one. Teams 2 and 3 sit at 1 and 2, index 0 has no team,
    // and the copy made below as team 6 is found at 5.
    EXPECT_FALSE(formation[0]);
    auto& team = *formation.GetActiveTeam();
    EXPECT_EQ(Serials(team), "120");
    // A move has to start from a filled slot. Slot 2 holds 0, so it is refused; from slot 0 the
    // two swap places and "120" becomes "021".
    EXPECT_FALSE(team.Change(2, 0, false));
    EXPECT_TRUE(team.Change(0, 2, false));
    EXPECT_EQ(Serials(team), "021");
    EXPECT_EQ(team.FormationSlots[2].InventoryInfo->Serial, 1u);
    // The copy's slots must carry the new number 6 while those of the source keep 2, so the two
    // teams can't share their slots.
    formation.CopyAndAddTeam(6, *formation[1]);
    EXPECT_EQ(formation[5]->GetColosseumTeamStruct().slots[0].team_id, 6u);
    EXPECT_EQ(formation[1]->FormationSlots[0].TeamId, 2u);
    formation[5]->DeleteAll(true);
    EXPECT_TRUE(formation[5]->IsAllEmpty());
    EXPECT_TRUE(formation[5]->IsFilled());  // with placeholders
}

TEST_F(ColosseumTest, ShowsWhoHasFought) {
    colosseum_characterinformation_struct fighter;
    fighter.serial = 900;
    fighter.code = 60'000'000'011;
    // Zeros stand for empty skill places and are dropped, which leaves 5 and 7 in their order.
    fighter.activeskill = {0, 5, 0, 7};
    // Serial 900 isn't among the three owned characters, so the inventory info has to come from
    // the record itself.
    const ColosseumFormationTeam team(ColosseumFormationTeam::BattleCharacters{fighter});
    const auto& character = team.FormationSlots[0].InventoryInfo;
    EXPECT_EQ(character->Skill->activeSkillCodeList, (std::vector<std::uint64_t>{5, 7}));
    EXPECT_EQ(team.GetIndexBySerialAndCode(900, 60'000'000'011), 0);
}

TEST_F(ColosseumTest, KeepsTheStandingOfEachKind) {
    auto& model = ColosseumModel::Get();
    model.rankInfo.duel.score = 70;
    model.rankInfo.colosseum.score = 50;
    new_colosseum_season_struct season;
    season.season_id = 3;
    season.season_score = 12;
    model.SetRankInfo(season);
    season.season_id = 4;  // guilds have no standing here
    model.SetRankInfo(season);
    // Without a row there is no type to file the score under, and the 12 already stored for type 2
    // must survive.
    season.season_id = 9;
    model.SetRankInfo(season);
    EXPECT_EQ(model.GetSeasonScore(2), 12u);
    EXPECT_EQ(model.GetSeasonScore(3), 0u);
    EXPECT_EQ(model.GetAllHighScore(3), 70u);
    EXPECT_EQ(model.GetAllHighScore(11), 50u);
    model.RefreshSeason();
    EXPECT_EQ(model.GetSeasonScore(2), 0u);
}

TEST_F(ColosseumTest, AReplayStaysShared) {
    auto& model = ColosseumModel::Get();
    model.OnSetupReceiver();
    auto& liked = Zoz::Config::GetGameConfig().ColosseumReplayCools;
    liked.SetValue({1, 2});
    field_self_playerinformation_struct player;
    player.colosseumhistoryinfo.history.resize(2);
    auto& battle = player.colosseumhistoryinfo.history[1];
    player.colosseumhistoryinfo.history[0].season_id = 0;
    battle.id = 7;
    battle.team2result.account_id = 42;
    player.colosseumhistoryinfo.favorite = {7};
    server.sender.A2C_area_updata_player(player);
    EXPECT_EQ(liked.value(), (std::set<std::uint32_t>{1, 2, 7}));
    // No battle has id 8, so this call changes nothing. In battle 7 account 42 is on team 2, so
    // just team2share is set.
    model.ChangeShareFlag(8, 42);
    model.ChangeShareFlag(7, 42);
    player.colosseumhistoryinfo.history[0].season_id = 5;  // which begins with new likes
    // The record sent has no share flag, yet the one set locally has to survive this message; a
    // change of block, further down, drops it. The new season id clears 1 and 2 from the likes,
    // and favourite 7 is added afresh.
    server.sender.A2C_area_updata_player(player);
    EXPECT_EQ(model.colosseumHistoryList[1].team2share, 1u);
    EXPECT_EQ(model.colosseumHistoryList[1].team1share, 0u);
    EXPECT_EQ(liked.value(), (std::set<std::uint32_t>{7}));
    server.sender.A2C_block_change({}, player, {});
    EXPECT_EQ(model.colosseumHistoryList[1].team2share, 0u);
}

TEST_F(ColosseumTest, AnEliteDungeonAsksWhetherToStay) {
    auto& model = EliteDungeonModel::Get();
    auto& field = scene.Root().AddChild("Field").Add<Zoz::FieldScene>();
    field.SetInternalState(Zoz::FieldScene::InternalStateType::AreaScene);
    Zoz::StackItemManager::SetInstance(std::make_shared<Zoz::StackItemManager>());
    const auto items = Zoz::StackItemManager::GetInstance();
    model.OnSetupReceiver();
    const auto isAsked = [] { return WindowManager::IsActiveWindow(WindowIndex::JoinEliteDungeonWindow); };

    NorwendData::StackBoostItem payment;
    payment.boostType = NorwendData::StackBoostItem::Boost::EliteDungeonExp;
    const Zoz::BoostItemEffectState effect{nullptr, &payment, 0};
    items->OnBoostItemEffectEnd.Raise(effect);
    EXPECT_FALSE(isAsked() || model.ReservingOpenDialog);  // the player is elsewhere
    UserInfoModel::Get().SetMasterAreaCode(70);
    model.OnInitializeAreaImmediatelyFollowing(70);
    model.OnSetupReceiver();  // once more, which changes nothing
    EXPECT_TRUE(model.IsNowEliteDungeon());
    items->OnInitializeBoostItemEffects.Raise({effect});
    EXPECT_FALSE(model.IsInnerEliteLostMana());
    items->OnBoostItemEffectEnd.Raise(effect);
    EXPECT_TRUE(model.IsInnerEliteLostMana());
    EXPECT_FALSE(isAsked());
    EXPECT_TRUE(model.ReservingOpenDialog);     // the area is still being shown
    for (const bool hasPaid : {true, false}) {  // meanwhile
        items->OnBoostItemEffectEnd.Raise(effect);
        // Ending and starting again withdraws the question, so the first pass opens the menu
        // without the window. The second pass has no new start, and the reserved question appears.
        if (hasPaid)
            items->OnBoostItemEffectStart.Raise(effect);
        field.HasCompletedPerformanceOfAfterAreaInitialization = true;
        manager.OnFieldMenuOpen.Raise();
        EXPECT_EQ(isAsked(), !hasPaid);
        field.HasCompletedPerformanceOfAfterAreaInitialization = false;
    }
    EXPECT_FALSE(model.ReservingOpenDialog);
    server.sender.A2C_response_elite_dungeon_list({{4}, {5}});
    EXPECT_EQ(model.DungeonList, (std::vector<std::uint32_t>{4, 5}));
}

TEST_F(ColosseumTest, VictoriesInAnEliteDungeonCountUntilThePlayerLeavesIt) {
    auto& model = EliteDungeonModel::Get();
    const auto arriveIn = [&](std::uint32_t area) {
        model.OnInitializeAreaImmediatelyFollowing(area);
        return model.Victories;
    };
    EXPECT_EQ(arriveIn(70), 0);
    model.AddVictory();
    // Removing the receiver keeps the count, so returning to area 70 still gives 1. Arriving in
    // area 1, which is no elite dungeon, sets it to 0.
    model.OnRemoveReceiver();  // he restarts the game there
    EXPECT_EQ(arriveIn(70), 1);
    arriveIn(1);
    EXPECT_EQ(arriveIn(70), 0);
}

TEST_F(ColosseumTest, WhoHasLeftAMatchHearsOnceHowItHasEnded) {
    using State = enum_colosseum_result_state;
    constexpr std::uint64_t kOther = 100, kLeft = 200;
    auto& model = ColosseumModel::Get();
    UserInfoModel::Get().AccountId = 7;
    const auto told = [&] {
        model.TellOfLeftMatch();
        return FieldNotificationModel::Get().Pop().value_or("");
    };
    colosseum_history_struct match;
    // A match is recognised by its start time. Account 7 is on team 2 here, so the message must
    // name team 1's Maris and use the state of team 2.
    match.starttime = kOther;
    match.team1result = {.account_id = 8, .name = "Maris", .state = State::win};
    match.team2result = {.account_id = 7, .name = "Wren", .state = State::lose};
    model.colosseumHistoryList = {match};
    EXPECT_EQ(told(), "");
    ColosseumModel::NoteMatch(kLeft);
    EXPECT_EQ(told(), "") << "it still goes on";
    match.starttime = kLeft;
    model.colosseumHistoryList.push_back(match);
    EXPECT_EQ(told(), "You left your duel against Maris, and lost it.");
    // Telling uses up the note, so the same match isn't announced again.
    EXPECT_EQ(told(), "");
}
