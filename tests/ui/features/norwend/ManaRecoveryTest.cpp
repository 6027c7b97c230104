/*
 * A player who lacks mana for a dungeon buys some with stones, in two steps: the cell opens a
 * purchase dialog, and the dialog sends the request. The fixture counts the requests and leaves
 * them unanswered, so that a test can look at the time between request and answer and then send
 * the answer itself.
 */
#include "core/WindowIndex.h"
#include "masterdata/TextOf.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "protocol/enum_result_state.h"
#include "tests/field/FieldGame.h"
#include "ui/features/dungeon/UIJoinEliteDungeonWindow.h"
#include "ui/features/norwend/parts/UIManaRecoverySelectCell.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

class ManaRecoveryTest : public FieldGame {
public:
    void OnRecovery() { ++asked; }

protected:
    static constexpr std::uint64_t kStone = 13'000'000'000;
    // Writes straight into the inventory model, without a message from the server, and replaces
    // what was there before.
    void Own(std::uint32_t stones) {
        ItemInventoryModel::Get().StackItemInventoryInfoDic[kStone] =
            Shared<StackItemInventoryInfo>::Make(kStone, stones);
    }
    // The mana is put into the player's record ahead of Enter, and the listener is added before a
    // window can ask. The dungeon window comes last, as its cell is what the tests press.
    void LookAtDungeon() {
        server.receiver.C2A_request_recovery_mana.Add(this, &ManaRecoveryTest::OnRecovery);
        records.self.norwendinfo.mana = {5, 300, 1'700'000'000'000, 0, 1'800'000'000'000, 0};
        Enter();
        WindowManager::CreateAndOpen<UIJoinEliteDungeonWindow>(
            [](UIJoinEliteDungeonWindow& window) { window.Setup(Tables().EliteDungeonTable.Find(502), false, {}); });
    }
    int asked = 0;
};

// Stones are spent only once the player has agreed to the price.
TEST_F(ManaRecoveryTest, WhatADungeonLacksIsPaidWithStones) {
    Own(500);
    LookAtDungeon();
    Press("UIManaRecoverySelectCell.OnClickUseStone");
    Wait(0.5f);
    EXPECT_EQ(asked, 0);
    Press("CommonPurchaseDialog.OnClickBuy");
    Wait(0.5f);
    EXPECT_EQ(asked, 1);

    auto mana = records.self.norwendinfo.mana;
    mana.mana = 300;
    // Here the new mana comes as an update and not as an answer to the request, and that is enough
    // to take the cell away.
    server.sender.A2C_update_norwend_mana(mana);
    Wait(0.5f);
    EXPECT_FALSE(IsSeen("UIManaRecoverySelectCell"));
}

TEST_F(ManaRecoveryTest, WhoHasTooFewStonesHasUsedNothing) {
    Own(1);
    LookAtDungeon();
    Press("UIManaRecoverySelectCell.OnClickUseStone");
    const auto& cell = *ui.FindAllBelow<UIManaRecoverySelectCell>().at(0);
    // Read after the first press but before the purchase, so the comparison below is about the
    // failed purchase.
    const std::uint32_t left = cell.UseCountLimit;
    Wait(0.5f);
    Press("CommonPurchaseDialog.OnClickBuy");
    Wait(0.5f);
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(cell.UseCountLimit, left);
}

// However often the player taps, he asks once; and where he is refused, he reads why.
TEST_F(ManaRecoveryTest, ARefusalIsToldAndCountsForNothing) {
    using Result = Norwend::Network::mission_protocol::enum_result_state;
    Own(500);
    LookAtDungeon();
    Wait(0.5f);
    const auto& cell = *ui.FindAllBelow<UIManaRecoverySelectCell>().at(0);
    const std::uint32_t left = cell.UseCountLimit;
    Press("UIManaRecoverySelectCell.OnClickUseStone");
    Wait(0.5f);
    Press("CommonPurchaseDialog.OnClickBuy");
    Wait(0.5f);
    EXPECT_EQ(asked, 1);
    // The first request is still open, and a further tap must not even bring up the dialog.
    Tap(*cell.GetObject().FindDescendant("stoneUseBtn"));
    Wait(0.5f);
    EXPECT_FALSE(IsSeen("CommonPurchaseDialog"));
    // The count is the same after the refusal as before the first press, so a refused try costs
    // the player none of his uses.
    server.sender.A2C_response_recovery_mana(Result::error_less_item, {});
    Wait(0.5f);
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_LESS_ITEM"));
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(cell.UseCountLimit, left);
}
