/*
 * Checks the formulas for battle power, from bare values to a whole team, and the texts shown for
 * character values. The Norwend's power needs the level tables and a player in the FieldManager,
 * so that test builds up this global state step by step, looks at the result in between and clears
 * the manager at the end. Most expected numbers can be worked out by hand from the values set just
 * before them.
 */
#include "field/scene/FieldManager.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "models/character/CharacterStats.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/world/InWorld.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Zoz;

TEST(BattlePower, RatesCharacters) {
    BattlePowerUtility::CharacterValues hero;
    hero.parameters.Hp = 1000;
    hero.parameters.PhysicsAttack = 100;
    hero.parameters.MagicDefense = 50;
    // The values give 1000 / 5 + 100 + 50 = 350, and the role that is set by default multiplies
    // this by 5.
    EXPECT_EQ(BattlePowerUtility::Rate(hero), 350u * 5);
    hero.role = 9;  // none that is listed
    EXPECT_EQ(BattlePowerUtility::Rate(hero), 350u);
    hero.intellect = 0;
    // No intellect costs a tenth: 350 * 0.9 = 315. At 100 it changes nothing, so the next case
    // shows just the two bonuses of 10 percent.
    EXPECT_EQ(BattlePowerUtility::Rate(hero), 315u);
    hero.intellect = 100;
    hero.damageRates = 20;
    hero.passiveSkillLevels = 10;
    EXPECT_EQ(BattlePowerUtility::Rate(hero), 423u);  // 350 * 1.1 * 1.1, cut off
    // No character is worth 0 and isn't an error.
    EXPECT_EQ(BattlePowerUtility::GetCharacterBattlePower(nullptr), 0u);
}

TEST(BattlePower, RatesTheNorwendAndItsTeams) {
    const TestFolder folder;
    const MasterData data(R"({"NorwendLevelTable": {"3": {"level": 3, "hp": 500, "physicsAttack": 800}},
        "NorwendPartsTable": {"21000000001": {"category": 1, "level": 10}, "21000000002": {"category": 2, "level": 10},
                              "21000000003": {"category": 3, "level": 10, "magicAttack": 100}}})");
    // Has to come before the manager is set: it shows that the power is 0 while there is no
    // player.
    EXPECT_EQ(BattlePowerUtility::GetNorwendBattlePower(), 0u);
    FieldManager::SetInstance(Shared<FieldManager>::Make());
    Scene scene;
    auto& self = InWorld<SelfPlayerFieldData>();
    FieldManager::GetInstance()->Self = self;
    self.NorwendLevel = 3;
    // The third part's 100 magic attack makes up the 1000, with 500 / 5 from hp and 800 from
    // attack. The last code has no row and adds nothing.
    for (const std::uint64_t code : {21'000'000'001, 21'000'000'002, 21'000'000'003, 21'000'000'099})
        self.NorwendInfo.equipparts.emplace_back().code = code;
    EXPECT_EQ(BattlePowerUtility::GetNorwendBattlePower(), 1280u);  // 1000 and 28 % for two weapons
    const Models::BattleFormationTeam nobody;
    // A team without characters still has the Norwend's own power.
    EXPECT_EQ(BattlePowerUtility::GetPartyBattlePower(&nobody), 1280u);
    // Both this and the next number fit a factor of 1.05 plus the last two digits of the code in
    // thousandths: 1000 * 1.05 + 80 = 1130 for 200, and 1.05 + 0.099 = 1.149 for 199.
    EXPECT_EQ(BattlePowerUtility::GetPartyBattlePower(1000, 80, 200), 1130u);
    EXPECT_FLOAT_EQ(BattlePowerUtility::GetFormationCorrectionValue(199), 1.149f);
    EXPECT_EQ(BattlePowerUtility::GetTotalBattlePowerForProfile(), 1280u);
    EXPECT_EQ(BattlePowerUtility::GetPartyBattlePowerForProfile(), 0u);  // the server hasn't told any
    const auto teams = Shared<Models::BattleFormation>::Make();
    teams->FormationTeams.push_back(nobody);
    Models::BattleFormationModel::GetBattleFormationModel().BattleFormationInfo = teams;
    EXPECT_EQ(BattlePowerUtility::GetPartyBattlePowerForProfile(), 1280u);
    // The manager is global and refers to a player of this test, so it must not stay for the tests
    // that follow.
    FieldManager::SetInstance(nullptr);
}

TEST(CharacterStats, EachHasANameAndAValue) {
    const MasterData data(R"({"StringTable": {"DIC_PARAM_COST": "Cost", "DIC_PARAM_AI_TARGET_DESC_3": "Nearest"}})");
    using enum CharacterStats::AbilityItems;
    NorwendData::CharacterData row;
    row.colosseumCost = 4;
    // The type becomes part of the key DIC_PARAM_AI_TARGET_DESC_3, whose text is then shown.
    row.aiTargetType = 3;
    Models::CharacterInventoryInfo hero;
    hero.Data = &row;
    hero.IndividualValue.magic_attack = 2.9f;
    Models::CharacterParameterInfo parameters;
    parameters.Hp = 1200;
    parameters.Speed = 1.5f;
    EXPECT_EQ(CharacterStatsExtensions::ToDisplayName(DuelCost), "Cost");
    EXPECT_EQ(CharacterStatsExtensions::ToDisplayName(NumOfAbilityItems), "Unknown");
    // One case for each kind of source: numbers with and without a fraction, a value from the
    // table row, a text found through a key, and an item that has no value here.
    const std::pair<CharacterStats::AbilityItems, const char*> cases[] = {
        {HP, "1,200"}, {Speed, "1.5"}, {DuelCost, "4"}, {AiTarget, "Nearest"}, {DamageIncrease, "Unknown"}};
    for (const auto& [item, value] : cases)
        EXPECT_EQ(CharacterStatsExtensions::ToDisplayValue(item, hero, parameters), value);
    // The fraction is cut off, not rounded: 2.9 gives 2.
    EXPECT_EQ(CharacterStatsExtensions::ToIndividualValue(MagicAttack, hero), 2);
    SummonsParameterInfo wolf;
    wolf.ElixirNum = "3";
    EXPECT_EQ(CharacterStatsExtensions::ToDisplayValue(FluctuatElixirNum, wolf), "3");
    // A value that is known but not filled in stays empty, unlike an item that isn't known at all.
    EXPECT_EQ(CharacterStatsExtensions::ToDisplayValue(DeckCost, wolf), "");
    EXPECT_EQ(CharacterStatsExtensions::ToDisplayValue(NumOfAbilityItems, wolf), "Unknown");
    NorwendData::ArmorParam armor;
    armor.vitality = 7;
    // Vitality is set to show that Stamina isn't read from it: the result stays 0.
    EXPECT_EQ(CharacterStatsExtensions::ToValue(Stamina, armor), 0);
}
