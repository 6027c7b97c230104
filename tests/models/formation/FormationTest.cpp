/*
 * Tests teams from the rules for a single one up to the war that needs them. The fixture owns five
 * characters whose serials are single digits, so a team can be written and compared as a string
 * with one digit for each place. Changes go into a BattleFormationTeam directly or through
 * BattleFormationModel, which takes messages from the simulated server and sends changed teams
 * back. The later tests build on the battle powers of these characters, since they decide who is
 * chosen, and on the cards that belong to a team.
 */
#include "field/scene/FieldManager.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/WarTableData.h"
#include "models/formation/BattleFormationCardInfo.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/formation/RecommandCharacterCache.h"
#include "models/login/UserInfoModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_result_state.h"
#include "tests/models/character/OwnedCharacters.h"
#include "tests/world/InWorld.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Heroes 1 to 3 with a battle power of 900, 800 and 700, beasts 4 and 5 with 850 and 600.
constexpr const char* kTables = R"({
    "CharacterTable": {
        "60000000011": {"code": 60000000011, "baseCharacterCode": 600000001, "rarity": 1, "glowCode": 1, "roll": 0,
            "statusParam": {"physicsAttack": 180, "intellect": 100}},
        "60000000021": {"code": 60000000021, "baseCharacterCode": 600000002, "rarity": 3, "glowCode": 1, "roll": 5,
            "statusParam": {"physicsAttack": 160, "intellect": 100}},
        "60000000031": {"code": 60000000031, "baseCharacterCode": 600000003, "rarity": 1, "glowCode": 1, "roll": 0,
            "statusParam": {"physicsAttack": 140, "intellect": 100}},
        "61000000041": {"code": 61000000041, "baseCharacterCode": 610000004, "rarity": 2, "glowCode": 1, "roll": 0,
            "statusParam": {"physicsAttack": 170, "intellect": 100}},
        "61000000051": {"code": 61000000051, "baseCharacterCode": 610000005, "rarity": 1, "glowCode": 1, "roll": 0,
            "statusParam": {"physicsAttack": 120, "intellect": 100}}},
    "CharacterGlowTable": {"1": {"1": {"glowPhysicsAtk": 1.0}, "2": {"glowPhysicsAtk": 2.0}}},
    "NorwendLevelTable": {"1": {"level": 1, "hp": 500}, "20": {"level": 20, "hp": 5000, "unlockTeamFeckIndex": 7}},
    "BattleFormationTable": {"101": {"code": 101, "name": "Pyramid Lv1", "formationGroup": 1},
                             "203": {"code": 203, "name": "Wall Lv3", "formationGroup": 2}},
    "RecommendFormationDeckTable": {"7": {"deckCode": 7, "formationGroupCode": 2}},
    "RecommendFormationSlotTable": {"7": [
        {"deckCode": 7, "slotNo": 1, "slotRateDict": {"Attacker": 1, "Healer": 3}},
        {"deckCode": 7, "slotNo": 2, "baseCharaCode": 610000005},
        {"deckCode": 7, "slotNo": 3, "slotRateDict": {"Attacker": 1}}]},
    "GameSettings": {"CARD_FORMATION_SUB_MAX": ["4"]}})";

class FormationTest : public OwnedCharactersTest {
protected:
    FormationTest() : OwnedCharactersTest(kTables) {
        // The tens digit of a code becomes the serial: 61000000041 / 10 % 10 = 4. The digits in
        // the strings below rely on this.
        for (const std::uint64_t code :
             {60'000'000'011, 60'000'000'021, 60'000'000'031, 61'000'000'041, 61'000'000'051})
            Own(static_cast<std::uint32_t>(code / 10 % 10), code);
    }
    // A place for each digit, 0 where it is empty.
    static BattleFormationTeam Team(const std::string& serials, std::uint32_t leader, std::uint32_t maxMember = 0) {
        // A maxMember of 0 means no limit, not an empty team.
        return BattleFormationTeam(Record(1, serials, leader), maxMember);
    }
    // Makes what the server would send: places numbered from 1 in the order of the digits, and no
    // cards. A string shorter than six gives fewer places, which leaves the rest to the code that
    // is tested.
    static battleformation_struct Record(std::uint32_t id, const std::string& serials, std::uint32_t leader) {
        battleformation_struct record{id, 101, leader, {}, {id, 0, {0, 0, 0, 0}}};
        for (const char serial : serials)
            record.slots.push_back(
                {id, static_cast<std::uint32_t>(record.slots.size()) + 1, static_cast<std::uint32_t>(serial - '0')});
        return record;
    }
    // Works for serials of one digit; longer ones would run together.
    static std::string Serials(const BattleFormationTeam& team) {
        std::string serials;
        for (const auto& slot : team.FormationSlots)
            serials += std::to_string(slot.Serial);
        return serials;
    }
    // Shows the numbers that the places carry, which can differ from their order in the list.
    static std::string Numbers(const BattleFormationTeam& team) {
        std::string numbers;
        for (const auto& slot : team.FormationSlots)
            numbers += std::to_string(slot.Slot);
        return numbers;
    }
    BattleFormationModel& model = BattleFormationModel::GetBattleFormationModel();
};

}  // namespace

TEST_F(FormationTest, ATeamKeepsItsLeaderAndItsLimit) {
    // The limit drops members from the back, but not the leader: with 4 leading and room for two,
    // 2 and 3 go instead.
    EXPECT_EQ(Serials(Team("123400", 1, 3)), "123000");
    EXPECT_EQ(Serials(Team("123400", 4, 2)), "100400");
    auto team = Team("142000", 1);
    // The leader goes only when the second argument allows it; other members can go without.
    EXPECT_FALSE(team.Delete(0, false));
    EXPECT_TRUE(team.Delete(2, false));
    EXPECT_TRUE(team.Delete(0, true));  // a beast is left, and beasts don't lead
    EXPECT_EQ(team.LeaderSerial, 0u);
    EXPECT_FALSE(team.Delete(1, true));  // nor is a team ever empty
    team = Team("123400", 1);
    team.RemoveTeamExceptLeader();
    EXPECT_EQ(Serials(team), "100000");
    team = Team("123400", 1);
    EXPECT_TRUE(team.Delete(0, true));
    // Not the next in line: of the heroes 2 and 3 who are left, 3 takes over, although 2 stands
    // before him and is stronger.
    EXPECT_EQ(team.LeaderSerial, 3u);
}

TEST_F(FormationTest, BeastsDontLead) {
    auto team = Team("120000", 1);
    // The first argument is an index from 0, so 4 lands in the fourth place. A beast may join
    // anywhere but in the leader's place.
    EXPECT_TRUE(team.UpdateSerial(3, 4));
    EXPECT_FALSE(team.UpdateSerial(0, 5));
    EXPECT_EQ(Serials(team), "120400");
    // Whoever takes the leader's place leads, if he is a hero.
    EXPECT_TRUE(team.UpdateSerial(0, 3));
    EXPECT_EQ(team.LeaderSerial, 3u);
    team = Team("000000", 0);
    // The first member of an empty team has to lead, so a beast is refused, while a hero may start
    // at any index and becomes leader.
    EXPECT_FALSE(team.UpdateSerial(2, 4));
    EXPECT_TRUE(team.UpdateSerial(4, 2));
    EXPECT_EQ(team.LeaderSerial, 2u);
    // Moves the member from index 4 to index 1 and leaves the old place empty.
    team.Change(4, 1);
    EXPECT_EQ(Serials(team), "020000");
    EXPECT_TRUE(team[1]->ShouldPlayFormationEffect);
}

TEST_F(FormationTest, PlacesAreNumbered) {
    auto team = Team("", 0);
    // The record had no places at all; this fills it up to six.
    team.CheckNullSlot();
    EXPECT_EQ(Numbers(team), "123456");
    // One number now comes twice and another is out of range. The repair tells whether it had to
    // change anything, so the second call says no.
    team.FormationSlots[1].Slot = 1;
    team.FormationSlots[5].Slot = 9;
    EXPECT_TRUE(team.CheckAndRepairInValidSlot());
    EXPECT_EQ(Numbers(team), "123456");
    EXPECT_FALSE(team.CheckAndRepairInValidSlot());
    team = Team("010200", 1);
    team.SortByEmptySlot();
    // Taken places come first and then empty ones, each group in its old order: 2 and 4 before 1,
    // 3, 5 and 6.
    EXPECT_EQ(Numbers(team), "241356");
}

TEST_F(FormationTest, TheServerTellsTheTeams) {
    struct Window : Tracked {
        // Empties the formation it is given, to show that listeners get their own copy.
        void OnInfo(const Shared<BattleFormation>& formation) { formation->FormationTeams.clear(); }
        void OnChange(std::uint32_t active, const std::vector<battleformation_struct>& teams) {
            activeId = active;
            changed = teams;
        }
        std::uint32_t activeId = 0;
        std::vector<battleformation_struct> changed;
    } window;
    model.OnReceiveInfo.Add(&window, &Window::OnInfo);
    server.receiver.C2A_request_change_battleformation.Add(&window, &Window::OnChange);
    server.sender.A2C_update_battleformation(5, {Record(1, "1", 1)});  // there is no fifth
    // An active team that isn't among those sent makes the model drop the whole message, so there
    // is still no formation.
    EXPECT_FALSE(model.BattleFormationInfo);
    server.sender.A2C_update_battleformation(2, {Record(1, "100000", 1), Record(2, "200000", 2)});
    ASSERT_TRUE(model.BattleFormationInfo);
    EXPECT_EQ(model.BattleFormationInfo->FormationTeams.size(), 2u);  // the window has changed its own
    EXPECT_EQ(model.GetActiveFormationLeaderCharacterSerial(), 2u);
    EXPECT_EQ(model.LeaderCharaInfo->Serial, 2u);
    EXPECT_EQ(model.PlayerTeamLevel, 6);  // level 1 and rarity 3, among six
    server.sender.A2C_response_formation_card_information({{2, 70, {71, 0, 0, 0}}});
    // There is an entry for each of twelve teams, also for those that the message doesn't mention.
    EXPECT_EQ(model.CardDict.size(), 12u);
    EXPECT_TRUE(model.IsUsingCard(71));
    model.UpdateInfo(*model.BattleFormationInfo);
    EXPECT_EQ(window.activeId, 2u);
    // Both teams are sent, with the cards from CardDict filled in: team 2 has its main card 70,
    // though the cards came in a later message than the team. Team 1 gets four empty places, not
    // an empty list.
    ASSERT_EQ(window.changed.size(), 2u);
    EXPECT_EQ(window.changed[1].formation_card.main_card_serial, 70u);
    EXPECT_EQ(window.changed[0].formation_card.sub_card_serials, std::vector<std::uint32_t>(4));
}

// The new leader walks for him by himself: a refusal would answer a question that he hasn't asked.
TEST_F(FormationTest, ThePlayerHearsNothingOfALeaderWhoMayNotWalkForHim) {
    struct Server : Tracked {
        void OnAvatar(std::uint32_t serial) { asked.push_back(serial); }
        std::vector<std::uint32_t> asked;
    } other;
    server.receiver.C2A_request_change_fieldavatar.Add(&other, &Server::OnAvatar);
    UserInfoModel::Get().IsFieldAvaterUserFlagInited = true;
    server.sender.A2C_update_battleformation(1, {Record(1, "200000", 2)});
    // The request goes out while the update is handled, so no frames have to pass first.
    EXPECT_EQ(other.asked, std::vector{2u});
    // A refusal would normally be a reason for a dialog; the wait gives one time to open before
    // the check.
    server.sender.A2C_response_change_fieldavatar(enum_result_state::error_injustice_param);
    Wait(0.5f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(FormationTest, TeamsOpenWithTheNorwend) {
    EXPECT_TRUE(model.IsTeamFormationUnclocked(5));
    EXPECT_FALSE(model.IsTeamFormationUnclocked(7));
    // No level in the table opens team 12, so there is nothing to tell about it.
    EXPECT_FALSE(model.GetTeamFormationUnLockedInfo(12));
    // Level 20 has unlockTeamFeckIndex 7. Going on to the row of level 1 doesn't close the team
    // again.
    model.UpdateBattleFormationUnLockedInfo(Zoz::Tables().NorwendLevelTable.Find(20));
    EXPECT_TRUE(model.IsTeamFormationUnclocked(7));
    model.UpdateBattleFormationUnLockedInfo(Zoz::Tables().NorwendLevelTable.Find(1));
    EXPECT_TRUE(model.IsTeamFormationUnclocked(7));
    const auto& wall = Zoz::DatabaseAsset::GetInstance().GetBattleFormationData(203);
    // The name is cut where the level begins, so "Wall Lv3" gives "Wall " with its space, and
    // "Lv3".
    EXPECT_EQ(model.GetBattleFormationDataName(wall) + "|" + model.GetBattleFormationDataLevel(wall), "Wall |Lv3");
}

TEST_F(FormationTest, TheGameMakesTeams) {
    // The attack of 170 counts five times, which gives 850. The order of all choices below comes
    // from such numbers.
    EXPECT_EQ(Zoz::BattlePowerUtility::GetCharacterBattlePower(owned.GetCharacterFromSerial(4).get()), 850u);
    const auto made = [this](std::uint32_t count, bool useMonster) {
        std::string teams;
        for (const auto& team : model.AutoCreateRecommandBattleFormationByBP(count, useMonster))
            teams += Serials(team) + " ";
        return teams;
    };
    // Each team first gets a hero as leader, strongest first, so 1 and 2 are set apart. The others
    // then fill the first team by power: 4, 3 and 5, with the stronger beast before the hero.
    EXPECT_EQ(made(2, true), "143500 200000 ");
    EXPECT_EQ(made(2, false), "130000 200000 ");
    // Three heroes can lead three teams, so two of the five asked for aren't made.
    EXPECT_EQ(made(5, false), "100000 200000 300000 ");

    model.OwnBattleFormationList = {101, 203};
    // Character 1 is excluded. The deck asks for formation group 2, which is 203 among the owned
    // ones. In the first place hero 2 counts 800 * 3 = 2400 as a healer and beats beast 4 with
    // 850.
    const auto team = model.GetRecommendFormationOrigin(7, {1}, 3);
    ASSERT_TRUE(team);
    EXPECT_EQ(team->FormationCode, 203u);
    EXPECT_EQ(team->LeaderSerial, 2u);
    // A healer, who counts three times; who is named; the best attacker.
    EXPECT_EQ(team->GetCharacters(), (std::vector<std::uint32_t>{2, 5, 4}));
    EXPECT_FALSE(model.GetRecommendFormationOrigin(7, {1, 2, 3}, 3));  // no hero is left
    // No deck has the code 8, so there is no team.
    EXPECT_FALSE(model.GetRecommendFormationOrigin(8, {}, 3));
}

TEST_F(FormationTest, TellsOfABattlePowerThatHasChanged) {
    struct Window : Tracked {
        void OnNotify(const BattlePowerNotificationInfo& info) {
            told += info.DiffBattlePowerString() + "=" + info.CurrentBattlePowerString(2) + " ";
        }
        std::string told;
    } window;
    Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    Zoz::FieldManager::GetInstance()->Self = self;
    self.NorwendLevel = 1;  // a battle power of 100
    ui.AddChild("Windows").Add<WindowManager>();
    auto& news = BattlePowerNotificationModel::Get();
    news.OnBattlePowerNotify.Add(&window, &Window::OnNotify);
    // The news compare with the last known power, so the formation has to be there before the
    // first measurement.
    model.BattleFormationInfo = std::make_shared<BattleFormation>(0u, 1u, BattleFormation::Records{Record(1, "1", 1)});
    news.NotifyCharacter(1);  // measured for the first time
    news.UpdateEntity();
    // Neither this nor the first measurement may tell anything: a notice needs an older value that
    // differs.
    news.NotifyTeamForBattleResult();  // nothing has changed
    Frames(2);
    EXPECT_EQ(window.told, "");
    // A delayed notice waits for the update of the inventory, so it compares with the power after
    // Own() has raised the character. Both updates together bring a single notice, and character
    // 2, whose power stays the same, brings none.
    news.NotifyCharacterDelayed(2);
    news.NotifyCharacterDelayed(1);
    Own(1, 60'000'000'011, 2);
    owned.OnUpdateCharacterInventoryInfo.Raise(owned.CharacterInventoryInfoDic, {}, {});
    owned.OnUpdateCharacterInventoryInfo.Raise(owned.CharacterInventoryInfoDic, {}, {});
    Frames(2);
    // The new stage doubles the attack: 900 becomes 1800, a difference of 900.
    EXPECT_EQ(window.told, "900=1,800 ");
    // Level 0 has no row, so the Norwend's 100 are lost and the difference is negative.
    self.NorwendLevel = 0;
    news.NotifyNorwend();
    Frames(2);
    EXPECT_EQ(window.told, "900=1,800 -100=0 ");
}

// ---- Cards

TEST(FormationCards, AddUpByAttribute) {
    const MasterData data(R"({"PartialData2": {
        "CardTable": [{"code": 70000000001, "attribute": "Sword", "parameterCode": 1, "mainBlessingCode": 5},
                      {"code": 70000000002, "attribute": "Rod", "parameterCode": 1, "subBlessingCode": 6}],
        "CardParameterTable": [{"cardParameterCode": 1, "physicsAttack": 267}],
        "CardBlessingTable": [{"blessingCode": 5}, {"blessingCode": 6}],
        "CardAttributeBonusTable": [
            {"attribute": "Sword", "upParameter": 2, "magnification2": 1.125, "text2": "Two swords"},
            {"attribute": "Rod", "upParameter": 1, "magnification1": 1.5}]}})");
    auto& cards = ItemInventoryModel::Get().CardInventoryDic;
    // Integer division makes serials 1 and 2 swords and serial 3 the rod.
    for (std::uint32_t serial = 1; serial <= 3; ++serial)
        cards[serial] =
            std::make_shared<CardInventoryInfo>(card_struct{serial, 70'000'000'001u + serial / 3, {}, false, 0, 0});
    // Card 1 is the main card. A set has four places for the others, so the fifth serial, 9, is
    // cut off.
    BattleFormationCardInfo set(1, 1, {2, 0, 0, 0, 9});
    EXPECT_EQ(set.SubCardSerials->size(), 4u);
    EXPECT_FALSE(set.Change(3, cards[2], false));  // it is there already
    // An index past the end means the last place, here and in Remove(9, false) below.
    EXPECT_TRUE(set.Change(7, cards[3], false));   // the last place
    EXPECT_EQ(*set.SubCardSerials, (std::vector<std::uint32_t>{2, 0, 0, 3}));
    const auto bonuses = set.GetAttributeBonusList();
    ASSERT_EQ(bonuses.size(), 2u);
    EXPECT_EQ(bonuses[0].Text, "Two swords");
    const auto total = set.GetTotalAddParameter();
    // Three cards give 3 * 267 = 801. The bonus for two swords applies to all of it, 801 * 0.125 =
    // 100.125, not just to the swords' 534. The rod's bonus raises another parameter and doesn't
    // show here.
    EXPECT_EQ(total.PAtk, 801u);
    EXPECT_EQ(total.BPAtk, 100u);  // 12.5 percent, cut off
    // The main card gives its main blessing 5 and the rod, as another card, its sub blessing 6.
    // Sword 2 adds none, since it has no sub blessing. Without the rod one is left.
    EXPECT_EQ(set.GetBlessingList().size(), 2u);
    EXPECT_EQ(set.GetAfterBlessingList(4, nullptr).size(), 1u);
    EXPECT_EQ(set.GetAfterAttributeBonusList(0, cards[3]).size(), 2u);

    BattleFormationTeam team;
    // This copies the set, but both copies point to the same list of serials. A change through set
    // therefore reaches the team, which reads the copy in CardDict.
    BattleFormationModel::Get().CardDict[1] = std::make_shared<BattleFormationCardInfo>(set);
    team.UpdateCardDeck(1);
    set.Remove(9, false);
    EXPECT_EQ(team.GetSubCardSerialList(), (std::vector<std::uint32_t>{2, 0, 0, 0}));  // one list for both
    set.RemoveAll(false);
    EXPECT_TRUE(set.IsAllEmpty());
    // This test has no fixture, so it has to empty the models it filled, or the next test would
    // find its cards.
    Instances::ForgetAll();
}

TEST_F(FormationTest, ThoseWhoHaveNotFoughtInTheWarAttackNext) {
    WarModel& war = WarModel::Get();
    EXPECT_FALSE(war.SetRecommandTeamDeck());  // there is no war to make a team for
    NorwendData::WarTableData row;
    row.recommendFormationDeckCode = 7;
    war.WarData = &row;
    war.ParticipatedCharacaterList = {1};
    EXPECT_TRUE(war.SetRecommandTeamDeck());
    // Hero 1 has fought and is left out. The others follow the leader by power: 850, 700 and 600.
    const auto team = war.GetAttackFormationTeam();
    EXPECT_EQ(Serials(*team), "243500");  // a hero leads, also those who are stronger
    EXPECT_EQ(team->LeaderSerial, 2u);
    war.ParticipatedCharacaterList = {1, 2, 3};
    // All heroes have fought now, so no new team can be made, and of the old one just the leader 2
    // stays.
    EXPECT_FALSE(war.SetRecommandTeamDeck());
    EXPECT_EQ(Serials(*team), "200000");
}
