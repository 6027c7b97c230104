/*
 * Checks how items are converted, both automatically at the server's word and by the player's
 * choice. The automatic path turns one server answer into a chain of windows and asks for the
 * lottery packs when the last has closed. The chosen path lists convertible items, takes a
 * confirmation and holds the result until the inventory has been updated. Waits stand between the
 * steps, because windows take time to open and close.
 */
#include "engine/Button.h"
#include "masterdata/ItemSimpleConvertData.h"
#include "models/conversion/ItemAutoConvertModel.h"
#include "models/conversion/ItemSimpleConvertModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "ui/features/conversion/UIItemSimpleConvertConfirmWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint64_t kClaw = 2'000'000'001, kFang = 2'000'000'002, kHorn = 2'000'000'003;
// Claw is what the evolution of the rarity 4 character costs; cost 8 with fang belongs to no
// character here, and horn is in no cost. Claw also has a second row without a condition, yet the
// list has to come out with a single claw row.
constexpr const char* kTables = R"({
    "PartialData2": {"ItemSimpleConvertTable": [
        {"beforeItemCode": 2000000001, "conditionCategory": 1, "conditionValue": 5},
        {"beforeItemCode": 2000000002, "conditionCategory": 1, "conditionValue": 5},
        {"beforeItemCode": 2000000003, "conditionCategory": 1, "conditionValue": 5},
        {"beforeItemCode": 2000000001}]},
    "EvolutionCostTable": {"7": [{"code": 7, "itemCode": 2000000001, "count": 1}],
                           "8": [{"code": 8, "itemCode": 2000000002, "count": 1}]},
    "StackedItemTable": {"2000000001": {"id": 2000000001}, "2000000002": {"id": 2000000002},
                         "2000000003": {"id": 2000000003}},
    "CharacterTable": {"60000000104": {"code": 60000000104, "baseCharacterCode": 600000001, "rarity": 4,
                                       "evolution": {"evolutionCostCode": 7}},
                       "60000000105": {"code": 60000000105, "baseCharacterCode": 600000001, "rarity": 5}}})";

class ItemConversionTest : public ServerGame {
public:
    void OnPacks() { ++heard; }

protected:
    ItemConversionTest() : ServerGame(kTables) {
        server.receiver.C2A_request_preparation_lottery_packs.Add(this, &ItemConversionTest::OnPacks);
    }
    void CloseWindow(WindowIndex index) {
        WindowManager::Close(index);
        Wait(0.5f);
    }
};

}  // namespace

TEST_F(ItemConversionTest, WarnsOnceAndThenReports) {
    const auto warning = WindowIndex::ItemAutoConvertWarningWindow, report = WindowIndex::ItemAutoConvertCompleteWindow;
    const ItemAutoConvertModel::Records items{{1, {kClaw, 2}, {kFang, 1}}};
    // With nothing converted there is no window to wait for, so the packs are requested at once.
    ItemAutoConvertModel::OnResponseItemAutoConvert({}, {});
    EXPECT_EQ(Heard(), 1);
    // The report waits behind the warning, and the packs behind both. Heard() counts the requests
    // since it was last called, hence 0 before the report is closed and 1 after.
    ItemAutoConvertModel::OnResponseItemAutoConvert(items, items);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(warning));
    EXPECT_FALSE(IsOpen(report));
    CloseWindow(warning);
    EXPECT_TRUE(IsOpen(report));
    EXPECT_EQ(Heard(), 0);
    CloseWindow(report);
    EXPECT_EQ(Heard(), 1);
    ItemAutoConvertModel::OnResponseItemAutoConvert(items, items);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(warning));
    CloseWindow(report);
    EXPECT_EQ(Heard(), 1);
}

TEST_F(ItemConversionTest, AnItemNeedsACharacterWhoUsesIt) {
    auto& owned = ItemInventoryModel::Get();
    for (const std::uint64_t code : {kClaw, kFang, kHorn})
        owned.StackItemInventoryInfoDic[code] = Shared<StackItemInventoryInfo>::Make(code, 3);
    EXPECT_TRUE(ItemSimpleConvertModel::GetConvertibleItemArray().empty());
    characterinformation_struct character;
    character.serial = 1;
    character.code = 60'000'000'105;
    // Owning the rarity 5 character opens the list: claw is used by the rarity 4 one with the same
    // base character code, while nobody uses fang or horn.
    owned.CharacterInventoryInfoDic[1] = Shared<CharacterInventoryInfo>::Make(character);
    const auto rows = ItemSimpleConvertModel::GetConvertibleItemArray();
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0]->beforeItemCode, kClaw);
}

TEST_F(ItemConversionTest, TheResultWaitsForTheInventory) {
    auto& owned = ItemInventoryModel::Get();
    owned.StackItemInventoryInfoDic[kClaw] = Shared<StackItemInventoryInfo>::Make(kClaw, 3);
    ItemSimpleConvertModel::Row row;
    row.beforeItemCode = kClaw;
    row.beforeItemCount = 1;
    auto& window = OpenWindow<UIItemSimpleConvertConfirmWindow>();
    const auto& button = window.GetObject().FindDescendant("OnClickConvert")->Get<Button>();
    // Three claws are owned, so a row that takes 4 leaves the button disabled and one that takes 1
    // enables it.
    auto tooMany = row;
    tooMany.beforeItemCount = 4;
    window.Setup(tooMany);
    EXPECT_FALSE(button.IsClickable());
    window.Setup(row);
    EXPECT_TRUE(button.IsClickable());
    const auto convert = [&](std::uint32_t result) {
        Press("UIItemSimpleConvertConfirmWindow.OnClickConvert");
        server.sender.A2C_response_item_simple_convert(result, {}, {{kFang, 1}});
        Wait(0.5f);
    };
    convert(enum_result_state::error_less_item);
    EXPECT_NE(Told(), "");
    // Raises the event with the dictionary as it is, since the held result is released by the
    // announcement of an update.
    const auto update = [&] { owned.OnUpdateStackItemInventoryInfo.Raise(owned.StackItemInventoryInfoDic, {}, {}); };
    update();
    convert(0);
    EXPECT_FALSE(IsOpen(WindowIndex::AnimaConverterCompleteWindow));
    update();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaConverterCompleteWindow));
    CloseWindow(WindowIndex::AnimaConverterCompleteWindow);
    EXPECT_TRUE(IsOpen(WindowIndex::ItemSimpleConvertSelectWindow));
}
