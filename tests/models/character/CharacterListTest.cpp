/*
 * Checks which of the player's characters CharacterSorting lists, and in what order. The fixture
 * puts five characters into the ItemInventoryModel singleton, and Sorted turns a list into a
 * string of serials, so that an expected order reads like "4123". Sort key, purpose, battle code
 * and the filter in the InventoryFilterModel singleton all go into the result. Serial 5 is offered
 * for trade and appears in none of the expected lists. A last test turns katakana and hiragana
 * into each other.
 */
#include "core/Extensions.h"
#include "core/settings/Config.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/characterinformation_struct.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using namespace Norwend::Models;
using Key = ItemInventoryModel::InventorySortKey;
using Type = ItemInventoryModel::InventorySortType;

namespace {

// Hit points grow with the level. Skill 201 is a slash from afar, 202 a blow nearby.
constexpr const char* kTables = R"({
    "CharacterTable": {
        "60000000103": {"code": 60000000103, "baseCharacterCode": 600000001, "name": "Rowan", "rarity": 3, "species": 1,
            "attribute": 3, "glowCode": 1, "limitBreakTableCode": 1, "discharge": 1, "statusParam": {"hp": 100}},
        "60000000204": {"code": 60000000204, "baseCharacterCode": 600000002, "name": "ash", "rarity": 4, "species": 4,
            "attribute": 1, "glowCode": 1, "limitBreakTableCode": 1, "discharge": 1, "statusParam": {"hp": 100}},
        "61000000102": {"code": 61000000102, "baseCharacterCode": 610000001, "name": "ネコ", "rarity": 2, "species": 25,
            "glowCode": 1, "limitBreakTableCode": 1, "statusParam": {"hp": 300}}},
    "CharacterGlowTable": {"1": {"1": {"glowHp": 1}, "5": {"glowHp": 5}, "20": {"glowHp": 20}}},
    "LimitBreakTable": {"1": {"0": {"maxLevel": 20}}},
    "SkillTable": {"201": {"rangeType": 2}, "202": {"rangeType": 0}},
    "BattleTable": {"8": {"parameterRegulationCode": 5}, "9": {"regulationCode": 1}},
    "RegulationTeamTable": [{"regulationId": 1, "category": 101, "limitedType": 1},
                            {"regulationId": 1, "category": 103, "argument": [600000002]}],
    "PartialData": {"BattleRegulationParameterTable": {
        "5": [{"categoryType": 1, "categoryTarget": 1, "parameterRate": 0.5},
              {"categoryType": 1, "categoryTarget": 25, "parameterRate": 1.5}]}}})";

// The destructor's body runs before the members go, so ForgetAll is called while the tables and
// the folder are still there.
class CharacterListTest : public testing::Test {
protected:
    CharacterListTest() {
        Add(1, 60'000'000'103, 5);
        Add(2, 60'000'000'204, 1);
        Add(3, 61'000'000'102, 1);
        Add(4, 60'000'000'103, 20);
        Add(5, 60'000'000'204, 5)->StatusFlag = 1 << 8;  // offered for trade
    }
    ~CharacterListTest() override { Instances::ForgetAll(); }
    // The returned pointer shares its object with the inventory, so what a caller sets on it, like
    // the flag of serial 5, shows in the lists. Serial 1 alone strikes from afar, though serial 4
    // has the same code.
    Shared<CharacterInventoryInfo> Add(std::uint32_t serial, std::uint64_t code, std::uint32_t level) {
        Network::mission_protocol::characterinformation_struct record;
        record.serial = serial;
        record.code = code;
        record.level.level = level;
        record.defaultskill = serial == 1 ? 201 : 202;
        return owned.CharacterInventoryInfoDic[serial] = std::make_shared<CharacterInventoryInfo>(record);
    }
    std::string Sorted(Key key, Type type = {}, bool isFilter = true, std::uint32_t battleCode = 0) {
        std::string serials;
        for (const auto& character : CharacterSorting::SortedCharacterInventoryInfoDic(key, isFilter, type, battleCode))
            serials += std::to_string(character->Serial);
        return serials;
    }

    const TestFolder folder;
    const MasterData data{kTables};
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    InventoryFilterModel::CharacterFilter& filter = InventoryFilterModel::Get().Character;
};

}  // namespace

TEST_F(CharacterListTest, EveryKeyHasItsOrder) {
    // Equal values show the second order: by rarity, 4 comes before 1 both ways, the higher level
    // first. Hit points are 2000 for 4, 500 for 1, 300 for 3 and 100 for 2, hence "4132". That
    // "ash" precedes "Rowan" means that case doesn't count.
    const std::pair<Key, const char*> cases[] = {
        {Key::Level, "2314"},    {Key::LevelDesc, "4123"},  {Key::Rarity, "3412"},      {Key::RarityDesc, "2413"},
        {Key::Name, "2143"},     {Key::NameDesc, "3142"},   {Key::GetedAtDesc, "4321"}, {Key::HPDesc, "4132"},
        {Key::ItemCode, "1423"}, {Key::BattlePower, "2314"}};
    for (const auto& [key, serials] : cases)
        EXPECT_EQ(Sorted(key), serials) << static_cast<int>(key);
}

TEST_F(CharacterListTest, ListsHaveAPurpose) {
    EXPECT_EQ(Sorted(Key::DefaultDesc), "4132");
    const auto formation = std::make_shared<BattleFormation>();
    formation->FormationTeams.emplace_back().FormationSlots.emplace_back(1, 1, 2);
    BattleFormationModel::Get().BattleFormationInfo = formation;
    EXPECT_EQ(Sorted(Key::DefaultDesc), "2413");
    // Serial 2 is in the team, and the row of serial 3 has no discharge.
    EXPECT_EQ(Sorted(Key::Default, Type::RecycleMonster), "1432");  // who can't be released comes last
    EXPECT_EQ(Sorted(Key::DefaultDesc, Type::EventTrade), "3142");
    EXPECT_EQ(Sorted(Key::DefaultDesc, Type::ArenaDefense), "4123");
    EXPECT_EQ(Sorted(Key::LevelDesc, Type::CharacterLevelUp), "4123");
    Zoz::Config::GetGameConfig().IsCharaDefaultSortAllImpact.SetValue(true);
    // Serial 4 is at 20, the maxLevel of its limit break, and drops from first to last once the
    // option is set.
    EXPECT_EQ(Sorted(Key::LevelDesc, Type::CharacterLevelUp), "1234");
}

TEST_F(CharacterListTest, BattlesWithRulesWantTheirOwn) {
    // Rates go by species: 25 gets 1.5, 4 has no entry, 1 gets 0.5.
    EXPECT_EQ(Sorted(Key::Default, Type::RegulationBattle, true, 8), "3214");  // strengthened, as ever, weakened
    EXPECT_EQ(Sorted(Key::Default, Type::RegulationBattle, true, 9), "3214");  // a beast, then who is listed
    EXPECT_EQ(Sorted(Key::DefaultDesc, Type::RegulationBattle, true, 9), "2143");
}

TEST_F(CharacterListTest, ShowsWhatFilterAndTutorialsLeave) {
    // Rarity 3 is bit 2, one less than its value, whereas rangeType 2 further down is bit 2
    // itself.
    filter.RarityFilter = 0b100;
    EXPECT_EQ(Sorted(Key::GetedAt), "14");
    EXPECT_EQ(Sorted(Key::GetedAt, {}, false), "1234");
    filter = {};
    // These bits let species 4 and 25 through, so they aren't numbered like the species.
    filter.RaceFilter = 1 << 1 | 1 << 8;
    EXPECT_EQ(Sorted(Key::GetedAt), "23");
    filter = {};
    filter.RangeTypeFilter = 1 << 2;
    EXPECT_EQ(Sorted(Key::GetedAt), "1");
    filter = {};
    filter.NameFilter = "ねこ";
    EXPECT_EQ(Sorted(Key::GetedAt), "3");
    filter = {};
    filter.AttributeFilter = 1;
    // While this key is set the filter is passed over but kept: four characters are listed,
    // species 4 first, the rest by the key asked for.
    owned.TemporaryTutorialCharacterSpeciesSortKey = 4;
    EXPECT_EQ(Sorted(Key::GetedAtDesc), "2431");
    EXPECT_EQ(filter.AttributeFilter, 1);
}

TEST(Extensions, KanaTurnIntoEachOther) {
    // ヷ has no hiragana of its own and stays, as do the long vowel mark and the Latin letter.
    EXPECT_EQ(Extensions::ToHiragana("ァAヶヷー"), "ぁAゖヷー");
    EXPECT_EQ(Extensions::ToKatakana("ぁねこ"), "ァネコ");
}
