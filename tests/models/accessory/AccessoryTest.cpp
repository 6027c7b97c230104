/*
 * Tests how accessories are enhanced, composed, equipped, marked as favourites, sorted and
 * filtered, using small tables and four owned accessories. The fixture plays the server for
 * equipping and enhancing: its handlers reply with the current result, and the test then reads the
 * answer object. The favourites test sends its replies by hand instead. The models read the shared
 * inventory that the fixture fills, and results are compared by serial, which equals the slot
 * given at creation.
 */
#include "masterdata/NorwendDatabasePartial.h"
#include "models/accessory/AccessoryEnhanceModel.h"
#include "models/accessory/AccessoryRequestHelper.h"
#include "models/accessory/AccessorySortModel.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/accessory_item_struct.h"
#include "protocol/keep_accessory_ability_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Level 2 starts at 100 total experience and level 3 at 200. The level table goes on to level 4
// while accessory code 1 stops at maxLevel 3, so a test can tell the accessory's own cap from the
// end of the table.
constexpr const char* kTables = R"({"PartialData": {
    "AccessoryEquipmentTable": {"16000000001": {"rarity": 3, "maxLevel": 3, "enhanceExp": 60},
                                "16000000002": {"rarity": 2, "maxLevel": 2, "enhanceExp": 150},
                                "16000000003": {"rarity": 1, "maxLevel": 2, "enhanceExp": 10}},
    "AccessoryLevelTable": {"1": {"level": 1, "totalExp": 0}, "2": {"level": 2, "totalExp": 100},
                            "3": {"level": 3, "totalExp": 200}, "4": {"level": 4, "totalExp": 300}},
    "AccessoryRarityTable": {"3": {"enhanceCostGold": 500, "compositionCostGold": 70}},
    "AccessorySlotUnlockTable": [1, 2, 3],
    "AccessoryAbilityTable": {"1": {"code": 1, "effectType": 4, "group_id": 9, "filterParameter": 1},
                              "2": {"code": 2, "effectType": 105, "group_id": 2, "filterParameter": 2}},
    "AccessoryAbilityLimitTable": {"4": 10, "105": 50}}})";

Shared<AccessoryInventoryInfo> Accessory(std::uint32_t slot, std::uint64_t code,
                                         std::vector<accessory_ability_struct> abilities = {},
                                         std::uint32_t experience = 0) {
    accessory_item_struct record;
    record.inventoryslotid = slot;
    record.itemcode = 16'000'000'000 + code;
    record.effects = std::move(abilities);
    record.experience = experience;
    return std::make_shared<AccessoryInventoryInfo>(record);
}
std::vector<std::uint32_t> Slots(const std::vector<Shared<AccessoryInventoryInfo>>& accessories) {
    std::vector<std::uint32_t> slots;
    for (const auto& accessory : accessories)
        slots.push_back(accessory->Serial);
    return slots;
}
using Serials = std::vector<std::uint32_t>;

class AccessoryTest : public ServerGame {
public:
    void OnEquip(std::uint32_t character, std::uint32_t slot, std::uint32_t accessory) {
        asked = {character, slot, accessory};
        server.sender.A2C_response_accessory_equipment(result, character, slot, accessory);
    }
    void OnEnhance(std::uint32_t base, const std::vector<std::uint32_t>& materials) {
        server.sender.A2C_response_accessory_enhancement(result, {.inventoryslotid = base, .itemcode = 16'000'000'001},
                                                         base, materials);
    }

protected:
    AccessoryTest() : ServerGame(kTables) {
        server.receiver.C2A_request_accessory_equipment.Add(this, &AccessoryTest::OnEquip);
        server.receiver.C2A_request_accessory_enhancement.Add(this, &AccessoryTest::OnEnhance);
        // Accessory 4 starts with 250 experience, which is level 3 by the table; the other three
        // start at 0.
        for (const auto& accessory : {Accessory(1, 1, {{1, 4}}), Accessory(2, 2, {{1, 7}, {2, 5}}), Accessory(3, 3),
                                      Accessory(4, 1, {{2, 9}}, 250)})
            owned.AccessoryInventoryDic[accessory->Serial] = accessory;
    }
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    std::uint32_t result = 0;
    Serials asked;
};

}  // namespace

TEST_F(AccessoryTest, EatsOthers) {
    AccessoryEnhanceModel model(owned.AccessoryInventoryDic[1]);
    EXPECT_EQ(Slots(model.MaterialCandidates), (Serials{2, 3, 4}));
    EXPECT_FALSE(model.IsEnhanceableIgnoreGold());
    model.Materials = {owned.AccessoryInventoryDic[2]};
    // The 150 experience of accessory 2 passes 100 but not 200, hence level 2, and 50 of the 100
    // points up to level 3 make 0.5.
    EXPECT_EQ(model.EnhancedLevel(), 2u);
    EXPECT_FLOAT_EQ(model.EnhancedExpProgressRate(), 0.5f);
    // Twice 150 plus the 60 of accessory 4 is already 360, past the 300 of level 4, yet maxLevel
    // holds the level at 3 and the progress at 1. Three materials at 500 gold make 1500.
    model.Materials = {model.Materials[0], model.Materials[0], owned.AccessoryInventoryDic[4]};
    EXPECT_EQ(model.EnhancedLevel(), 3u);
    EXPECT_EQ(model.EnhancedExpProgressRate(), 1);
    EXPECT_EQ(model.CostGold(), 1500u);
    const auto abilities = Accessory(9, 1, {{1, 1}, {1, 2}, {1, 3}})->Abilities;
    // Going from level 1 to 2 activates just the second ability: the start level is left out and
    // the end level counts.
    const auto activated = AccessoryEnhanceModel::GetActivateAbilities(abilities, 1, 2);
    ASSERT_EQ(activated.size(), 1u);
    EXPECT_EQ(activated[0], abilities[1]);
}

TEST_F(AccessoryTest, BecomesOneWithAnother) {
    owned.AccessoryInventoryDic[4]->favorite = true;
    AccessoryCompositionModel model(owned.AccessoryInventoryDic[1]);
    EXPECT_EQ(Slots(model.MaterialCandidates), (Serials{2}));
    EXPECT_FALSE(model.ContainsOverLimitPossibility());
    model.MaterialAccessory = owned.AccessoryInventoryDic[2];
    EXPECT_FALSE(model.ContainsOverLimitPossibility());  // it keeps one ability only
    // With two abilities to keep, ability 1 can add up to 4 + 7 = 11, over the limit of 10 for
    // effect type 4. Ability 2 gives 4 + 5 = 9, within its 50.
    const auto two = Accessory(8, 1, {{1, 4}, {2, 4}});
    EXPECT_TRUE(
        AccessoryCompositionModel::ContainsOverLimitCombination(two->Abilities, model.MaterialAccessory->Abilities));
}

TEST_F(AccessoryTest, PlacesCountFromOneOnTheServer) {
    for (const std::uint32_t told : {0u, 145u}) {
        result = told;
        // The client's place 0 goes out as 1. Result 0 makes the answer true and 145 makes it
        // false.
        const Answer answer = AccessoryRequestHelper::RequestEquip(5, 0, 1);
        Frames();
        EXPECT_EQ(asked, (Serials{5, 1, 1}));
        EXPECT_EQ(static_cast<bool>(answer), !told);
    }
}

TEST_F(AccessoryTest, QuickTapsOnSeveralHaveTheirOwnAnswers) {
    const Answer first = AccessoryRequestHelper::RequestFavoriteInventoryAccessory(1, true),
                 second = AccessoryRequestHelper::RequestFavoriteInventoryAccessory(2, true);
    // The reply for accessory 2 comes first and must leave the first answer open, so replies are
    // matched by serial, not by the order of requests.
    server.sender.A2C_response_favorite_inventory_accessory(0, 2, 1);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    server.sender.A2C_response_favorite_inventory_accessory(0, 1, 1);
    EXPECT_TRUE(first);
}

TEST_F(AccessoryTest, AnEnhancementTellsTheNewAccessory) {
    const auto answer = AccessoryRequestHelper::RequestEnhance(1, {2, 3});
    Frames();
    ASSERT_TRUE(answer);
    EXPECT_EQ(AccessoryInventoryInfo(std::get<1>(*answer)).Rarity(), 3);
}

TEST_F(AccessoryTest, SortsByEachKey) {
    std::vector<Shared<AccessoryInventoryInfo>> all;
    for (const auto& [slot, accessory] : owned.AccessoryInventoryDic)
        all.push_back(accessory);
    using Key = AccessorySortModel::Key;
    // Rarity puts the highest first and RarityDesc the lowest. Accessories 1 and 4 tie at rarity 3
    // and stay in the order 1, 4 both ways, so turning the sort round must not reverse ties.
    const std::pair<Key, Serials> cases[] = {{Key::DefaultDesc, {4, 3, 2, 1}},
                                             {Key::Rarity, {1, 4, 2, 3}},
                                             {Key::RarityDesc, {3, 2, 1, 4}},
                                             {Key::Level, {4, 1, 2, 3}}};
    for (const auto& [key, slots] : cases)
        EXPECT_EQ(Slots(AccessorySortModel::Sort(all, key)), slots);
    EXPECT_THROW(AccessorySortModel::Sort(all, Key::None), std::invalid_argument);
    EXPECT_EQ(Slots(AccessorySortModel::FilterSort(all)), (Serials{4, 2, 1, 3}));
    auto& filter = InventoryFilterModel::Get().Accessory;
    filter.ParameterFilter = 0b01;
    // The 6 is an upper bound here: accessory 1 carries ability 1 with 4 and stays, accessory 2
    // carries it with 7 and drops out.
    filter.ParameterNumFilters[1] = 6;
    EXPECT_EQ(Slots(AccessorySortModel::FilterSort(all)), (Serials{1}));
}

// True means hidden. The bits have no common numbering: rarity 3 answers to bit 2 but role 4 to
// bit 0.
TEST(InventoryFilters, HideWhatNoBitNames) {
    using Filters = InventoryFilterModel;
    EXPECT_FALSE(Filters::IsFilteringAttribute(0x8, 1));
    EXPECT_TRUE(Filters::IsFilteringAttribute(0x7F, 0));
    EXPECT_FALSE(Filters::IsFilteringRace(0x100, 25));
    EXPECT_TRUE(Filters::IsFilteringRace(0x100, 12));
    EXPECT_FALSE(Filters::IsFilteringRole(0x1, 4));
    EXPECT_FALSE(Filters::IsFilteringRarity(0x4, 3));
    EXPECT_TRUE(Filters::IsFilteringPartsCategory(0x10, 6));
    // Mark 0x1 answers to filter bit 0x2, one place higher. Mark 0x40 stays hidden although the
    // same shift would give 0x80.
    EXPECT_FALSE(Filters::IsFilteringAccessoryMark(0x2, 0x1));
    EXPECT_TRUE(Filters::IsFilteringAccessoryMark(0x2, 0));
    EXPECT_TRUE(Filters::IsFilteringAccessoryMark(0x80, 0x40));
}
