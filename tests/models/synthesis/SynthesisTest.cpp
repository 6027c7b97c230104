/*
 * Drives the item and accessory synthesis models with a small set of tables and checks what they
 * allow and what they ask of the server. Requests arrive at server.receiver, whose events the
 * fixture records in its fields; answers go back through server.sender, and events of the models
 * are counted beside them. Tests put items straight into the inventory model that the synthesis
 * models consult. What depends on facilities needs a call of Install first.
 */
#include "field/scene/FieldManager.h"
#include "masterdata/lookups/Items.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/accessory_item_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/synthesis_recipe_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/windows/CommunicationWaiting.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint64_t kOre = 2'000'000'001, kCoin = 2'000'000'002;
// Ore's group 70 converts into coin's group 71, and no row leads to group 70. Group 80 needs one
// piece of catalyst 5. Two accessories of source group 1 make one of group 9, whereas source group
// 2 has no recycle row.
constexpr const char* kTables = R"({
    "StringTable": {"DIC_ITEM_MERGE_SUCCESSIVE_ERROR_MESSAGE_01": "Not now"},
    "NorwendFacilityTable": {"22000000001": {"code": 22000000001, "level": 3, "effectType": 22},
                             "22000000002": {"code": 22000000002, "level": 1, "effectType": 28, "effectTime": 4}},
    "StackedItemTable": {
        "2000000001": {"id": 2000000001, "groupId": 70, "rarity": 3, "category": "Material"},
        "2000000002": {"id": 2000000002, "groupId": 71, "rarity": 4, "category": "Other"}},
    "StackedItemConvertTable": {"70": {"inGroupId": 70, "outGroupId": 71},
                                "80": {"inGroupId": 80, "outGroupId": 81, "shouldUseCatalyst": true, "catalystId": 5,
                                       "catalystAmount": 1}},
    "PartialData": {
        "AccessoryEquipmentTable": {
            "61000000001": {"code": 61000000001, "recycleSrcGroupID": 1, "recycleDestGroupID": 0},
            "61000000002": {"code": 61000000002, "recycleSrcGroupID": 2, "recycleDestGroupID": 9}},
        "AccessoryRecycleTable": [{"srcGroupID": 1, "srcCount": 2, "destGroupID": 9}]}})";

class SynthesisTest : public ServerGame {
public:
    void OnRecipes(const std::vector<synthesis_recipe_struct>& sent) { recipes = sent; }
    void OnEquipment() { ++equipmentRequests; }
    void OnAccessories(const std::vector<std::uint32_t>& serials) { recycled = serials; }
    void OnRefresh() { ++refreshes; }
    void OnConverted() { ++converted; }

protected:
    // The base takes the tables first, then the references to the models below are bound, and only
    // then does this body subscribe to their events.
    SynthesisTest() : ServerGame(kTables) {
        server.receiver.C2A_request_recycleitem.Add(this, &SynthesisTest::OnRecipes);
        server.receiver.C2A_request_recycle_equipment.Add(this, &SynthesisTest::OnEquipment);
        server.receiver.C2A_request_accessory_recycle.Add(this, &SynthesisTest::OnAccessories);
        synthesis.OnReceivedItemConvertResult.Add(this, &SynthesisTest::OnConverted);
        accessories.OnRefresh.Add(this, &SynthesisTest::OnRefresh);
    }
    // Puts an accessory into the inventory under its serial and returns it, so that a test can
    // hand it to the model and later erase it by the same number.
    AccessorySynthesisModel::Accessory Own(std::uint32_t serial, std::uint64_t code) {
        accessory_item_struct record;
        record.inventoryslotid = serial;
        record.itemcode = code;
        return owned.AccessoryInventoryDic[serial] = std::make_shared<AccessoryInventoryInfo>(record);
    }
    // A facility in NorwendInfo carries only a serial; its code stands in the inventory item with
    // the same serial. Both must therefore be there before Refresh looks at them.
    void Install(std::initializer_list<std::uint64_t> codes) {
        Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
        Zoz::FieldManager::GetInstance()->Self = self;
        for (const auto code : codes) {
            // The last two digits of the code serve as serial: 22000000001 gives 1 and 22000000002
            // gives 2. Codes that end alike would overwrite each other in the inventory.
            const auto serial = static_cast<std::uint32_t>(code % 100);
            self.NorwendInfo.facilities.emplace_back().serial = serial;
            owned.OtherItemInventoryInfoDic[serial] =
                std::make_shared<OtherItemInventoryInfo>(item_struct{serial, code, 1, 0, 0, 0});
        }
        NorwendFacilityInstallModel::Get().Refresh();
    }

    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    SynthesisModel& synthesis = SynthesisModel::Get();
    AccessorySynthesisModel& accessories = AccessorySynthesisModel::Get();
    std::vector<synthesis_recipe_struct> recipes;
    std::vector<std::uint32_t> recycled;
    int equipmentRequests = 0, refreshes = 0, converted = 0;
};

}  // namespace

TEST_F(SynthesisTest, MaterialsAreDealtOutInTheirOrder) {
    // Three pieces for each of three recipes are 9, but 5 + 3 are only 8, so nothing may be sent
    // and no waiting may begin.
    std::ignore = SynthesisModel::SendRequestItemSynthesis({{kOre, 5}, {kCoin, 3}}, 3, 3);  // one too few
    EXPECT_TRUE(recipes.empty());
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    const auto answer = SynthesisModel::SendRequestItemSynthesis({{kOre, 5}, {kCoin, 3}}, 3, 2);
    // Ore is used up before coins are touched: the first recipe takes 3 of 5, the second the
    // remaining 2 and one coin. Two coins stay unused, and both recipes carry group 70, that of
    // the ore.
    const std::vector<synthesis_recipe_struct> expected{{70, {{kOre, 3}}}, {70, {{kOre, 2}, {kCoin, 1}}}};
    EXPECT_EQ(recipes, expected);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_recycleitem({});
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(SynthesisTest, OnlyTheRightCatalystIsSent) {
    // No catalyst, a wrong one, and a group without a convert row are each refused before a
    // request goes out. Only the last call has both group 80 and its catalyst 5.
    std::ignore = SynthesisModel::SendRequestEquipSynthesis(80, 1, 2, {{3, 1}}, {});
    std::ignore = SynthesisModel::SendRequestEquipSynthesis(80, 1, 2, {{3, 1}}, 6);
    std::ignore = SynthesisModel::SendRequestEquipSynthesis(99, 1, 2, {{3, 1}}, 5);
    EXPECT_EQ(equipmentRequests, 0);
    std::ignore = SynthesisModel::SendRequestEquipSynthesis(80, 1, 2, {{3, 1}}, 5);
    EXPECT_EQ(equipmentRequests, 1);
}

TEST_F(SynthesisTest, ARefusedConversionIsNoResult) {
    // The counter isn't reset between the rounds, so the refusal has to come first: it must leave
    // 0, and the success after it makes 1.
    for (const auto result : {enum_result_state::error_itemconvert_dstitem, enum_result_state::success}) {
        server.sender.A2C_response_item_convert(static_cast<std::uint32_t>(result), 1, {{3, 1}}, 1, 2, {});
        EXPECT_EQ(converted, result == enum_result_state::success);
    }
}

TEST_F(SynthesisTest, TheFacilityLimitsWhatCanBeMade) {
    const auto ore = Zoz::ItemTableHelper::GetStackItem(kOre), coin = Zoz::ItemTableHelper::GetStackItem(kCoin);
    // With isGenerate the item is what is to be made, and its source decides; without it the item
    // is the material itself.
    const auto canMake = [](const NorwendData::StackItem& item, bool isGenerate) {
        return SynthesisModel::ValidateItemSynthesisFacilityFunction(item, isGenerate, false);
    };
    EXPECT_FALSE(canMake(*ore, false));
    EXPECT_EQ(SynthesisModel::GetItemSynthesisLimitLevel(WindowIndex::ExEquipmentSynthesisWindow), 0);
    Install({22'000'000'001, 22'000'000'002});
    // Ore has rarity 3, as high as the level of the first facility, while the coin has rarity 4.
    // The coin can still be made, because its source is ore.
    EXPECT_TRUE(canMake(*ore, false));
    EXPECT_FALSE(canMake(*coin, false));
    EXPECT_TRUE(canMake(*coin, true));  // of ore
    EXPECT_FALSE(canMake(*ore, true));  // of nothing
    EXPECT_EQ(SynthesisModel::GetItemSynthesisLimitLevel(WindowIndex::EquipmentSynthesisWindow), 4);
}

TEST_F(SynthesisTest, OtherItemsMayStandInForAMaterial) {
    using Tab = SynthesisModel::Tab;
    using Tabs = SynthesisModel::Tabs;
    EXPECT_EQ(synthesis.GetSynthesisInventoryTabs(Tab::Accessory), Tabs());
    EXPECT_EQ(synthesis.GetSynthesisInventoryTabs(Tab::Materials), Tabs{Tab::Materials});
    // Choosing a group adds a second tab. It is None until an item of group 71 is owned, then the
    // coin's category Other turns it into Others.
    synthesis.SynthesisGroupId = 71;
    EXPECT_EQ(synthesis.GetSynthesisInventoryTabs(Tab::Materials), (Tabs{Tab::Materials, Tab::None}));
    owned.StackItemInventoryInfoDic[kCoin] = std::make_shared<StackItemInventoryInfo>(kCoin, 1);
    EXPECT_EQ(synthesis.GetSynthesisInventoryTabs(Tab::Materials), (Tabs{Tab::Materials, Tab::Others}));
    synthesis.SetInventorySynthesisMode(false);
    EXPECT_EQ(synthesis.SynthesisGroupId, 0u);
}

TEST_F(SynthesisTest, TheFirstAccessoryDecidesWhatIsMade) {
    // Its source group 2 has no row in AccessoryRecycleTable, so it is turned away without a
    // refresh.
    accessories.AddMaterial(Own(5, 61'000'000'002));  // nothing can be made of it
    EXPECT_FALSE(accessories.IsSynthesisMode());
    EXPECT_EQ(refreshes, 0);
    accessories.AddMaterial(Own(1, 61'000'000'001));
    EXPECT_EQ(accessories.SrcGroupID(), 1u);
    // The one product is 61000000002, whose recycleDestGroupID 9 matches the row for source group
    // 1.
    EXPECT_EQ(accessories.DestAccessories.size(), 1u);
    EXPECT_FALSE(accessories.IsEnabledSynthesis());
    // The second accessory goes into the next cell. Both are then held, which reaches the srcCount
    // of 2.
    accessories.CellIndex = 1;
    accessories.AddMaterial(Own(2, 61'000'000'001));
    EXPECT_TRUE(accessories.IsEnabledSynthesis());
    accessories.SendRequestAccessoryRecycle();
    EXPECT_EQ(recycled, (std::vector<std::uint32_t>{1, 2}));

    // The sale touches only the inventory. The count of selected materials follows at once, even
    // before UpdateMaterials drops the lost entry.
    owned.AccessoryInventoryDic.Erase(1);  // sold
    EXPECT_EQ(accessories.SelectedmaterialNum(), 1u);
    accessories.UpdateMaterials();
    EXPECT_EQ(accessories.Materials.size(), 1u);
    // The 1 is the cell, not the serial: serial 1 is gone and serial 2 lies in cell 1. With the
    // last material the source group goes back to 0.
    accessories.RemoveMaterial(1);
    EXPECT_EQ(accessories.SrcGroupID(), 0u);
    // Two accepted additions, the update and the removal add up to 4.
    EXPECT_EQ(refreshes, 4);
}
