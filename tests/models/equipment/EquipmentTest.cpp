/*
 * Runs the equipment models against a simulated server: a model sends a request, a handler of the
 * fixture answers it, and Frames() lets the answer arrive before the test looks at it. The fixture
 * gives one hero with two opened auxiliary places and shares the inventory singleton with the
 * models, so what a test puts in there changes what they report. The filters at the end need
 * neither server nor tables and are tested on a bare item.
 */
#include "masterdata/ArmorParam.h"
#include "masterdata/ItemData.h"
#include "models/equipment/AuxiliaryEquipmentModel.h"
#include "models/equipment/EquipmentFilterModel.h"
#include "models/equipment/EquipmentLimitBreakModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/aux_levelup_struct.h"
#include "protocol/aux_unlock_struct.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/equip_item_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// The hero has two price patterns, 7 and 8, but only 7 has a row. It leads from a place's number
// to a price: place 3 costs 100 gold and 1 ore, place 4 costs 200 gold and 2 ore.
constexpr const char* kTables = R"({
    "GameSettings": {"AUXILIARY_EQUIPMENT_INDEX_LIMIT": ["4"]},
    "CharacterTable": {"60000000103": {"baseCharacterCode": 600000001, "auxEquipmentCostPatternCodes": [7, 8]}},
    "ItemTable": {
        "1000005001": {"code": 1000005001, "rarity": 2, "baseParam": {"atk": 100}, "equipBaseCharacterCode": 600000001},
        "1000005002": {"code": 1000005002, "equipBaseCharacterCode": 600000001, "isVisibleLimitBreakIcon": true}},
    "StackedItemTable": {"10000000001": {"id": 10000000001}, "2000000001": {"id": 2000000001}},
    "PartialData": {
        "AuxiliaryEquipmentRateTable": {"2": 0.5},
        "AuxiliaryEquipmentCostTable": {
            "3": {"costs": [{"code": 10000000001, "count": 100}, {"code": 2000000001, "count": 1}]},
            "4": {"costs": [{"code": 10000000001, "count": 200}, {"code": 2000000001, "count": 2}]}}},
    "PartialData2": {"AuxiliaryEquipmentCostPatternTable": {"7": {"costCodePerLevel": {"3": 3, "4": 4}}}}})";
// These must match the codes in the tables above, or the lookups find nothing.
constexpr std::uint64_t kAxe = 1'000'005'001, kRing = 1'000'005'002, kGold = 10'000'000'001, kOre = 2'000'000'001;

class EquipmentTest : public ServerGame {
public:
    // Sends the request back as a success, result 0, so the test can read its own values out of
    // the answer.
    void OnChange(std::uint32_t serial, std::uint32_t slot, std::uint32_t index, std::uint64_t item) {
        server.sender.A2C_response_change_aux_equipment(0, serial, slot, index, item, {});
    }
    // Keeps the whole list for the test, while the answer repeats just the slot and cost code of
    // the first entry. The list must not be empty.
    void OnUnlock(std::uint32_t serial, const std::vector<aux_unlock_struct>& unlocks) {
        unlocked = unlocks;
        server.sender.A2C_response_unlock_aux_equipment(0, serial, unlocks[0].slot, unlocks[0].costcode);
    }
    // Refuses with 92, a result other than 0, to show that a failure is passed on as well.
    void OnLimitBreak(std::uint32_t serial, std::uint32_t slot, std::uint64_t cost, std::uint64_t option) {
        server.sender.A2C_response_equipment_limitbreak_with_item(92, serial, slot, cost, option, {});
    }
    // Has to be public: the body of a TEST_F is a class derived from this one, and C++ doesn't let
    // it form &EquipmentTest::OnLimitBreakResult from a protected member.
    void OnLimitBreakResult(std::uint32_t result) { results.push_back(result); }

protected:
    EquipmentTest() : ServerGame(kTables) {
        characterinformation_struct record;
        record.code = 60'000'000'103;
        record.equipment.resize(1);
        // Two entries mean two opened places: the first is open but empty, the second holds the
        // axe.
        record.equipment[0].aux_equipment = {{0}, {kAxe}};
        hero = std::make_shared<CharacterInventoryInfo>(record);
        server.receiver.C2A_request_change_aux_equipment.Add(this, &EquipmentTest::OnChange);
        server.receiver.C2A_request_unlock_aux_equipment_multi.Add(this, &EquipmentTest::OnUnlock);
        server.receiver.C2A_request_equipment_limitbreak_with_item.Add(this, &EquipmentTest::OnLimitBreak);
    }
    // As the server tells it: the last one of a kind is deleted.
    void Own(std::uint64_t code, std::uint32_t count) {
        inventory_struct changes;
        std::vector<serial_item_struct> gone;
        if (count) {
            changes.flag = 1 << enum_inventory_type::stack;
            changes.stackitem.stackitems = {{code, count}};
        } else {
            gone = {{code, 0}};
        }
        // Raised straight on the receiver, so the inventory has changed when Own() returns and the
        // tests needn't run frames before they look.
        Norwend::Zoz::NetworkManager::GetInstance()->GetReceiver().A2C_update_inventory.Raise(changes, gone);
    }

    ItemInventoryModel& owned = ItemInventoryModel::Get();
    Shared<CharacterInventoryInfo> hero;
    std::vector<aux_unlock_struct> unlocked;
    std::vector<std::uint32_t> results;
};

}  // namespace

TEST_F(EquipmentTest, AuxiliaryPlacesAreOpenedInOrderForTheirPrice) {
    const AuxiliaryEquipmentModel model(hero);
    const auto& slot = model.SlotModels[0];
    ASSERT_EQ(slot.Indexes.size(), 4u);
    // Indexes count from 0, so 2 is the third place, the first one still closed.
    EXPECT_EQ(slot.ShouldUnlockIndex(), 2u);
    EXPECT_EQ(slot.UnlockedSlotsTotalNum(), 2u);
    // The table gives rarity 2 a rate of 0.5, so 50 of the axe's 100 attack count in an auxiliary
    // place.
    EXPECT_EQ(model.GetCurrentEquipmentAuxiliaryArmorParam(0, 1)->atk, 50);
    // Index 1 is open already, so there is nothing to offer.
    EXPECT_TRUE(model.CreateUnlockIndexModels(0, 1).empty());

    // Reaching index 3 means opening index 2 on the way, so the prices of both are added: 100 +
    // 200 gold and 1 + 2 ore. There is one option for each of the hero's two patterns.
    const auto options = model.CreateUnlockIndexModels(0, 3);
    ASSERT_EQ(options.size(), 2u);
    EXPECT_EQ(options[0].CostGold.RequireCount, 300u);
    ASSERT_EQ(options[0].CostItems().size(), 1u);
    EXPECT_EQ(options[0].CostItems()[0].RequireCount, 3u);
    EXPECT_FALSE(options[0].IsUnlockable());
    // The options were made before anything was owned, yet their answers change from here on: they
    // look at the inventory when asked, not when created.
    owned.StackItemInventoryInfoDic[kOre] = std::make_shared<StackItemInventoryInfo>(kOre, 3);
    EXPECT_TRUE(options[0].IsUnlockableIgnoreGold());
    // Both codes count as gold: 150 + 150 just covers the 300 that are asked for.
    for (const std::uint64_t gold : {kGold - 1, kGold})  // what was found and what was bought
        owned.StackItemInventoryInfoDic[gold] = std::make_shared<StackItemInventoryInfo>(gold, 150);
    EXPECT_TRUE(options[0].IsUnlockable());
    EXPECT_TRUE(options[1].IsUnlockable());  // a pattern without prices
    EXPECT_EQ(options[1].CostGold.RequireCount, 0u);

    const Answer answer = options[0].Request();
    Frames();
    EXPECT_TRUE(answer);
    // One entry for each place to open, in order. The server counts places from 1, so indexes 2
    // and 3 are sent as 3 and 4, both with pattern 7.
    EXPECT_EQ(unlocked, (std::vector<aux_unlock_struct>{{0, 3, 7}, {0, 4, 7}}));
}

TEST_F(EquipmentTest, AuxiliaryEquipmentIsChanged) {
    const AuxiliaryEquipmentModel model(hero);
    Own(kRing, 2);
    const auto answer = model.RequestChangeEquipment(0, 1, owned.FindEquipment(kRing).get());
    Frames();
    ASSERT_TRUE(answer);
    // The answer holds the result, the serial and the slot before these two, so 3 is the index and
    // 4 the item.
    EXPECT_EQ(std::get<3>(*answer), 1u);
    EXPECT_EQ(std::get<4>(*answer), kRing);
}

TEST_F(EquipmentTest, BreaksLimits) {
    auto& model = EquipmentLimitBreakModel::Get();
    // The receivers have to be set up before the request, or the model wouldn't hear the answer
    // that it passes on to its own event.
    model.OnSetupReceiver();
    model.OnRecvResultEquipmentLimitBreak.Add(static_cast<EquipmentTest*>(this), &EquipmentTest::OnLimitBreakResult);
    const auto answer = EquipmentLimitBreakModel::RequestEquipmentLimitBreak(5, 0, kRing, 0, 0);
    Frames();
    EXPECT_EQ(results, (std::vector<std::uint32_t>{92}));
    // The waiting state has to end after a refusal too, not just after a success.
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());

    using enum UINotificationBadgeBadgeType;
    EXPECT_EQ(model.CreateEquipLimitBreakBadgeType(*hero), None);
    Own(kAxe, 1);
    // The axe fits the hero but lacks isVisibleLimitBreakIcon, so owning it brings no badge. The
    // ring has the flag, and the count below is 3 and not 4 because the axe is left out.
    EXPECT_EQ(model.CreateEquipLimitBreakBadgeType(*hero), None);
    Own(kRing, 3);
    EXPECT_EQ(model.CreateEquipLimitBreakBadgeType(*hero), Normal);
    EXPECT_EQ(model.GetCharacterEquipmentPossessionCount(*hero->Data), 3u);
}

TEST(EquipmentFilters, LookAtSlotRaceAndRarity) {
    NorwendData::ItemData item;
    item.equipSlot = 2;
    item.rarity = 3;
    item.species = 1;
    // An empty filter lets the item pass.
    EXPECT_TRUE(EquipmentFilterModel::FilterLibraryDatas(item, {}));
    InventoryFilterModel::EquipmentFilter filter;
    // Slots count from 0 but rarities and races from 1: slot 2 is bit 2, rarity 3 is bit 3 - 1 =
    // 2, and race 1 is bit 0. All three have to match, so a wrong slot alone is enough to refuse
    // the item below.
    filter.EquipTypeFilter = filter.RarityFilter = 0b100;
    filter.RaceFilter = 0b1;
    EXPECT_TRUE(EquipmentFilterModel::FilterLibraryDatas(item, filter));
    filter.EquipTypeFilter = 0b010;
    EXPECT_FALSE(EquipmentFilterModel::FilterLibraryDatas(item, filter));
    using enum CharacterLibraryModel::LibraryDataStatus;
    EXPECT_TRUE(EquipmentFilterModel::IsFilteringAcquisitionType(true, Close));
    EXPECT_FALSE(EquipmentFilterModel::IsFilteringAcquisitionType(false, Close));
}
