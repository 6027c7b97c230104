/*
 * Checks which characters and teams a battle's rules let in, how battles scale parameters, and how
 * formations are stored. Rules replaces the loaded tables with rules that Rule writes as JSON
 * under regulation id 1; Judge, IsTeamSafe and Broken then put one character, a list of table rows
 * or a stored formation before RegulationUtility under that same id. Characters are made up from
 * their codes in rows, and the inventory entries point into it, so an attribute changed there
 * shows at once in an owned character. The last test needs no tables and checks the health rate
 * alone.
 */
#include "masterdata/CharacterData.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/RegulationTeamTableData.h"
#include "models/formation/FormationCharacterHpData.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "models/formation/RegulationUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/tower_character_struct.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using enum NorwendData::RegulationCategoryType;

namespace {

constexpr std::uint64_t kBlank = RegulationUtility::BlankCode;
constexpr std::uint64_t kFemale = 2;

// Characters are told by their code; codes up to 9 are women, base codes are the code's last digit.
class RegulationTest : public testing::Test {
protected:
    // Replaces the tables of an earlier call, so one test can go through several sets of rules.
    // Rules joined by commas share one regulation.
    void Rules(const std::string& rules) { data.emplace(R"({"RegulationTeamTable": [)" + rules + "]}"); }
    static std::string Rule(NorwendData::RegulationCategoryType category, std::vector<std::uint64_t> values,
                            int limitedType = 0, bool allowEmpty = false) {
        std::string list;
        for (const std::uint64_t value : values)
            list += (list.empty() ? "" : ",") + std::to_string(value);
        return R"({"regulationId": 1, "category": )" + std::to_string(static_cast<int>(category)) +
               R"(, "limitedType": )" + std::to_string(limitedType) + R"(, "allowEmptyFlag": )" +
               (allowEmpty ? "true" : "false") + R"(, "argument": [)" + list + "]}";
    }
    // Makes or resets the row of a code: 13 gets base code 3, gender 1, species 13 and rarity 3.
    // Fields not set here, such as attribute, keep what a test has put there.
    const NorwendData::CharacterData* Character(std::uint64_t code) {
        auto& row = rows[code];
        row.code = code;
        row.baseCharacterCode = code % 10;
        row.gender = static_cast<NorwendData::GENDER>(code < 10 ? kFemale : 1);
        row.species = static_cast<std::int32_t>(code);
        row.rarity = static_cast<std::int32_t>(code % 10);
        return &row;
    }
    // Owned characters under their codes as serials.
    Models::BattleFormationTeam Team(std::vector<std::uint32_t> codes) {
        Models::BattleFormationTeam team;
        // The first code leads, so the list must not be empty.
        team.LeaderSerial = codes[0];
        for (const std::uint32_t code : codes) {
            // The size is read before the slot is added, so places count from 1. A code of 0 still
            // takes a slot but gets no inventory entry.
            team.FormationSlots.emplace_back(1, static_cast<std::uint32_t>(team.FormationSlots.size() + 1), code);
            if (code)
                Own(code);
        }
        return team;
    }
    Shared<Models::CharacterInventoryInfo> Own(std::uint32_t code) {
        auto& info = Models::ItemInventoryModel::Get().CharacterInventoryInfoDic[code];
        info = Shared<Models::CharacterInventoryInfo>::Make();
        info->Serial = code;
        info->Data = Character(code);
        return info;
    }
    // "admitted", "marked", both or neither.
    std::string Judge(std::uint32_t code, Ptr<const Models::BattleFormationTeam> team = nullptr) {
        const auto info = Own(code);
        // Both questions are asked because they are not opposites: a character can be neither
        // admitted nor marked, or both at once.
        const std::string safe = RegulationUtility::IsSafeRegulation(1, info.get(), team) ? "admitted" : "";
        return safe + (RegulationUtility::IsUnsafeRegulation(1, info.get(), team) ? "marked" : "");
    }
    bool IsTeamSafe(std::vector<std::uint64_t> codes) {
        Rows<NorwendData::CharacterData> team;
        for (const std::uint64_t code : codes)
            team.push_back(Character(code));
        return RegulationUtility::IsSafeRegulation(1, team);
    }
    std::vector<NorwendData::RegulationCategoryType> Broken(std::vector<std::uint32_t> codes) {
        const PlayerPrefsFormationData formation(0, "", Team(codes));
        return RegulationUtility::GetUnsafeRegulationList(&formation, 1);
    }
    using Categories = std::vector<NorwendData::RegulationCategoryType>;

    TestFolder folder;
    // A map leaves its rows in place while others are added, so the pointers handed out by
    // Character stay good.
    std::map<std::uint64_t, NorwendData::CharacterData> rows;
    std::optional<MasterData> data;
};

}  // namespace

TEST_F(RegulationTest, AnyRuleAdmits) {
    Rules(Rule(Gender, {kFemale}));
    EXPECT_EQ(Judge(5), "admitted");
    EXPECT_EQ(Judge(15), "marked");
    Rules(Rule(Gender, {kFemale}, RegulationUtility::Exclude));
    EXPECT_EQ(Judge(5), "marked");
    EXPECT_EQ(Judge(15), "admitted");
    // 13 meets the first rule (13 % 10 = 3) and 15 the second, so both are admitted. Missing the
    // base code still marks 15, while missing the species does not mark 13.
    Rules(Rule(CharacterBaseCode, {3}) + "," + Rule(Species, {15}));
    EXPECT_EQ(Judge(15), "admittedmarked");
    EXPECT_EQ(Judge(13), "admitted");
    EXPECT_EQ(Judge(14), "marked");
    // A LimitParam rule asks nothing of a character, so 15 gets in although the gender rule beside
    // it wants a woman.
    Rules(Rule(LimitParam, {}) + "," + Rule(Gender, {kFemale}));
    EXPECT_EQ(Judge(15), "admitted");
    EXPECT_TRUE(RegulationUtility::IsSafeRegulation(1, nullptr, nullptr));
    // A rarity rule without values can be loaded; it throws once a character is judged by it.
    Rules(Rule(Rarity, {}));
    EXPECT_THROW(Judge(5), std::invalid_argument);
}

TEST_F(RegulationTest, FreePlacesAdmitOthers) {
    // Two named characters and two free places: 13 and 14 fill the free ones. Once 15 joins, three
    // unnamed members want two places and 13 is marked, while 1 is named and stays admitted.
    Rules(Rule(CharacterCode, {1, 2, kBlank, kBlank}));
    auto team = Team({1, 13, 14, 0});
    EXPECT_EQ(Judge(13, &team), "admitted");
    // Free places can't be counted without a team, so there is no verdict either way.
    EXPECT_EQ(Judge(13), "");
    team = Team({1, 13, 14, 15});
    EXPECT_EQ(Judge(13, &team), "marked");
    EXPECT_EQ(Judge(1, &team), "admitted");
    // Capacity is judged by the team as well: four members fit into 4, five do not, and without a
    // team nothing is said.
    Rules(Rule(Capacity, {4}));
    EXPECT_EQ(Judge(13, &team), "admitted");
    team = Team({1, 2, 3, 4, 5});
    EXPECT_EQ(Judge(13, &team), "marked");
    EXPECT_EQ(Judge(13), "");
}

TEST_F(RegulationTest, ATeamKeepsEveryRule) {
    // For a whole team the values are places to fill: two women and one of anybody. Exclude does
    // not turn this round, and an empty team fails.
    Rules(Rule(Gender, {kFemale, kFemale, kBlank}, RegulationUtility::Exclude));
    EXPECT_TRUE(IsTeamSafe({1, 2, 13}));
    EXPECT_FALSE(IsTeamSafe({1, 13}));
    EXPECT_FALSE(IsTeamSafe({}));
    // Here the value is an upper limit: three members pass and four do not.
    Rules(Rule(Capacity, {3}, 2));
    EXPECT_TRUE(IsTeamSafe({1, 2, 3}));
    EXPECT_FALSE(IsTeamSafe({1, 2, 3, 4}));
    // Neither a rule of category 10 nor a gender that no character here has keeps the team out.
    Rules(Rule(static_cast<NorwendData::RegulationCategoryType>(10), {}) + "," + Rule(Gender, {7}));
    EXPECT_TRUE(IsTeamSafe({1}));
}

TEST_F(RegulationTest, OneRuleAsksOneCharacter) {
    NorwendData::RegulationTeamTableData rule;
    const std::uint64_t values[] = {kBlank, kFemale};
    rule.argument = {values, std::size(values)};
    // The lambda changes the shared rule, so limitedType stays as the last call left it and has to
    // be set again before the rule is used directly.
    const auto judge = [&](std::uint32_t limitedType, std::uint64_t code) {
        rule.limitedType = limitedType;
        return RegulationUtility::IsGender(rule, *Character(code));
    };
    EXPECT_TRUE(judge(RegulationUtility::Include, 5));
    EXPECT_FALSE(judge(RegulationUtility::Include, 15));
    EXPECT_FALSE(judge(RegulationUtility::Exclude, 5));
    EXPECT_TRUE(judge(RegulationUtility::Exclude, 15));
    // A limitedType other than Include and Exclude lets nobody in, not even a match.
    EXPECT_FALSE(judge(2, 5));
    rule.limitedType = RegulationUtility::Include;
    EXPECT_TRUE(RegulationUtility::HasRarity(rule, *Character(12)));  // two stars
    // 12 has base code 2, which is listed, but its full code is not. The blank value doesn't stand
    // in for it.
    EXPECT_FALSE(RegulationUtility::IsSpecifiedCharacter(rule, *Character(12)));
}

TEST_F(RegulationTest, EachValueWantsAMemberOfItsOwn) {
    Rules(Rule(Gender, {kFemale, kFemale}));
    EXPECT_EQ(Broken({1, 2, 13}), Categories());
    EXPECT_EQ(Broken({1, 13}), Categories{Gender});
    // Only 1 is of the right species, so the other woman has to be the woman.
    Rules(Rule(Gender, {kFemale}) + "," + Rule(Species, {1}));
    // Gender comes first but must not use up 1: it takes 2, which leaves 1 for the species rule.
    EXPECT_EQ(Broken({1, 2}), Categories());
    // With 13 in place of 2, the one woman serves the gender rule and nobody is left for the
    // species.
    EXPECT_EQ(Broken({1, 13}), Categories{Species});
    Rules(Rule(Capacity, {3}) + "," + Rule(Rarity, {4}) + "," + Rule(IgnoreSameBeast, {}));
    // Four members exceed 3, the rarities 5, 5, 1 and 2 contain no 4, and 5 and 15 share base code
    // 5. The categories come back in the order of the rules.
    EXPECT_EQ(Broken({5, 15, 1, 2}), (Categories{Capacity, Rarity, IgnoreSameBeast}));
    Rules(Rule(Gender, {kFemale, 1}, 0, true));
    // With allowEmptyFlag an empty slot may stand for the missing gender 1, but the slot has to
    // exist: a team of one still breaks the rule.
    EXPECT_EQ(Broken({1, 0}), Categories());
    EXPECT_EQ(Broken({1}), Categories{Gender});
    EXPECT_EQ(RegulationUtility::GetUnsafeRegulationList(nullptr, 0), Categories{CharacterBaseCode});
}

TEST_F(RegulationTest, OwnedCharactersTakeTheFirstNamedPlaces) {
    Rules(Rule(SpecifiedOnly, {7, 8, 9}));
    Own(9);
    Own(8);
    // Nobody owns 7, so 8 and 9 move to the front and the third place keeps its 9. There 19 will
    // do, as its base code is 9.
    EXPECT_EQ(Broken({9, 8, 19}), Categories());  // wants 8, 9 and 9
    EXPECT_EQ(Broken({9, 8}), Categories{SpecifiedOnly});
}

TEST_F(RegulationTest, BattlesScaleParameters) {
    using Norwend::Helper::ParameterRegulationHelper;
    // Battle 7 leads to the rows under code 3. Category 1 compares the species and category 2 the
    // attribute; compareType 2 matches whatever is not the target.
    data.emplace(
        R"({"BattleTable": {"7": {"parameterRegulationCode": 3}}, "PartialData": {"BattleRegulationParameterTable": {"3": [
        {"categoryType": 1, "categoryTarget": 5, "priority": 1, "parameterRate": 1.5, "skillLevel": 9},
        {"categoryType": 2, "categoryTarget": 3, "priority": 2, "parameterRate": 0.5},
        {"categoryType": 2, "categoryTarget": 4, "priority": 1, "compareType": 2, "parameterRate": 2}]}}})");
    const auto hero = Own(5);
    rows[5].attribute = 3;
    // Species 5 would give 150, but the attribute row has the higher priority and wins with 50.
    EXPECT_EQ(ParameterRegulationHelper::GetRegulationInfo(hero.get(), 7).ParameterRatio, 50);
    EXPECT_EQ(ParameterRegulationHelper::GetRegulationInfo(hero.get(), 7).RestrictionState(), -1);
    rows[5].attribute = 1;
    // Attribute 1 meets the row for "not 4" with 200, yet at equal priority the species row,
    // listed first, wins with 150.
    EXPECT_EQ(ParameterRegulationHelper::GetRegulationInfo(hero.get(), 7).ParameterRatio, 150);
    // Battle 8 is not in the table, so nothing is restricted.
    EXPECT_EQ(ParameterRegulationHelper::GetRegulationInfo(hero.get(), 8).RestrictionState(), 0);
    EXPECT_EQ(ParameterRegulationHelper::GetParameterRatioByAttribute(7, 3), 50);
    EXPECT_EQ(ParameterRegulationHelper::GetParameterRatioByAttribute(7, 1), 200);
    EXPECT_EQ(ParameterRegulationHelper::GetParameterRatioBySpecies(7, 5), 150);
    EXPECT_TRUE(ParameterRegulationHelper::IsSkillLimited(7));
}

// ---- Formations on the device

TEST_F(RegulationTest, StoredFormationsBelongToAnAccount) {
    PlayerPrefsFormationController tower("tower.formation");
    // The second formation for 5 replaces the first and keeps its position, which leaves two.
    for (const std::uint32_t content : {5, 7, 5})
        tower.Save({content, "t", Team({1, 2})});
    EXPECT_EQ(tower.FormationDataList().size(), 2u);
    EXPECT_EQ(tower.FormationDataList()[0].SerialCode, 5u);
    // The formations were saved before an id was set. A finds them, B does not, and A has them
    // again after B has been there.
    NorwendPlayerPrefs::SetDisplayId("A");
    EXPECT_TRUE(tower.GetFormationData(7)->IsValid());
    NorwendPlayerPrefs::SetDisplayId("B");
    EXPECT_FALSE(tower.GetFormationData(7));
    NorwendPlayerPrefs::SetDisplayId("A");
    // A member who is gone leaves an empty slot behind and the formation remains valid; without
    // its leader it does not.
    Models::ItemInventoryModel::Get().CharacterInventoryInfoDic.Erase(2);
    auto formation = *tower.GetFormationData(7);
    EXPECT_TRUE(formation.IsValid());
    EXPECT_TRUE(formation.Slots[1].IsEmpty());
    const auto leader = Models::ItemInventoryModel::Get().CharacterInventoryInfoDic.Get(1);
    Models::ItemInventoryModel::Get().CharacterInventoryInfoDic.Erase(1);
    EXPECT_FALSE(tower.GetFormationData(7)->IsValid());
    Models::ItemInventoryModel::Get().CharacterInventoryInfoDic[1] = leader;
    formation.LeaderSerial = 0;
    EXPECT_FALSE(formation.IsValid());
    // One stored team still becomes a battle formation with all six teams.
    EXPECT_EQ(PlayerPrefsFormationController::PlayerPrefsFormationToBattleFormation(formation).FormationTeams.size(),
              6u);
    tower.DeleteAllFormationData();
    EXPECT_FALSE(tower.GetFormationData(7));
}

TEST(FormationHp, TheLivingHaveSomethingLeft) {
    // The rate comes in percent and is shown in tenths, rounded down: 59.9 gives 0.5. Above zero
    // at least 0.1 is shown, so 0.5 percent doesn't look dead.
    const std::pair<float, float> cases[] = {{0, 0}, {0.5f, 0.1f}, {59.9f, 0.5f}, {100, 1}};
    for (const auto& [rate, shown] : cases) {
        const FormationCharacterHpData data(Network::mission_protocol::tower_character_struct{1, rate});
        EXPECT_EQ(data.HunderedFloorHPRate(), shown);
        EXPECT_EQ(data.IsDead(), rate == 0);
    }
}
