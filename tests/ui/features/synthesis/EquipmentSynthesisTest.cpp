/*
 * Checks how the synthesis windows count materials, work out chances and tidy up after themselves.
 * Stock is put straight into the inventory model or sent as a server update; the tests then press
 * handlers by name and read labels, cells or visible parts. Writing into the model tells nobody,
 * so a window that is already open follows only after an update is raised. The last test needs no
 * window: it looks at how several results are folded into one.
 */
#include "devtools/GalleryWorld.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/lookups/Items.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "tests/ServerGame.h"
#include "tests/masterdata/OtherRows.h"
#include "ui/features/synthesis/EquipmentSynthesisCells.h"
#include "ui/features/synthesis/SynthesisQuestions.h"
#include "ui/features/synthesis/UIEquipmentSynthesisResultDialog.h"
#include "ui/features/synthesis/UIEquipmentSynthesisWindow.h"
#include "ui/features/synthesis/UIExEquipmentSynthesisWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using State = Norwend::Network::mission_protocol::enum_result_state;

class EquipmentSynthesisTest : public ServerGame {
protected:
    static constexpr std::uint64_t kOldBlade = 1000001211, kIronBlade = 1000001221;

    EquipmentSynthesisTest() : ServerGame(kSampleWorld) { GalleryWorld::GiveSomeOfAll(); }
    // Replaces what the model holds under this code and does not add to it: 7 and later 2 leaves
    // 2.
    static void Give(std::uint64_t code, std::uint32_t count) {
        ItemInventoryModel::Get().EquipmentInventoryInfoDic[code] = Shared<EquipmentInventoryInfo>::Make(code, count);
    }
    // Searches below the equipment window alone, so that a label of the same name elsewhere cannot
    // answer. The window has to exist already.
    std::string Read(std::string_view name) {
        return WindowManager::GetWindow(WindowIndex::EquipmentSynthesisWindow)
            ->GetObject()
            .FindDescendant(name)
            ->Get<Label>()
            .text;
    }
};

// Three pieces make a better one. What is wished for is chosen, or nothing begins.
TEST_F(EquipmentSynthesisTest, OtherMaterialsAreFound) {
    Give(kOldBlade, 7);
    auto& window = OpenWindow<UIEquipmentSynthesisWindow>();
    window.AddMaterialCell(*ItemTableHelper::GetEquipment(kOldBlade));
    EXPECT_EQ(Read("currentCountLabel"), "1");
    Press("UIEquipmentSynthesisWindow.OnClickExceptHammerToggle");
    Press("UIEquipmentSynthesisWindow.OnClickRecommend");
    // One blade was put in by hand, and the recommendation fills up to what a single product
    // takes, 3.
    EXPECT_EQ(Read("currentCountLabel"), "3");
    Press("UIEquipmentSynthesisWindow.OnClickIncreaseProductCount");
    EXPECT_EQ(Read("currentCountLabel"), "6");
    // Two products take 6 and a third would take 9, but only 7 are there, so the last one goes in
    // alone. The step back must then land on 6, the full amount for two products, and not on 7 - 3
    // = 4.
    Press("UIEquipmentSynthesisWindow.OnClickIncreaseProductCount");
    EXPECT_EQ(Read("currentCountLabel"), "7");
    Press("UIEquipmentSynthesisWindow.OnClickDecreaseProductCount");
    EXPECT_EQ(Read("currentCountLabel"), "6");
    auto& count = window.GetObject().FindDescendant("productCountInput")->Get<InputField>();
    EXPECT_EQ(count.Value(), "2");
    // The text is emptied and the handler called by hand afterwards. An empty field has to count
    // as one product, which brings the materials back to 3.
    count.SetValue("", false);
    Call("UIEquipmentSynthesisWindow.OnDirectSetProductCount");
    EXPECT_EQ(count.Value(), "1");
    EXPECT_EQ(Read("currentCountLabel"), "3");
    // Three are chosen but only 2 are left, so the choice has to shrink to 2 once the update is
    // raised.
    Give(kOldBlade, 2);  // a synthesis has used the others up
    ItemInventoryModel::Get().OnInventoryUpdated.Raise(nullptr);
    EXPECT_EQ(Read("currentCountLabel"), "2");
}

// With the last seal of beasts the better chance goes, too, and then the lesser result has to be wished for.
TEST_F(EquipmentSynthesisTest, ChancesHoldOnlyWithTheSeal) {
    constexpr std::uint64_t kClaw = 1000001811, kSeals[] = {8000000520, 8000000521};
    Give(kClaw, 6);
    auto& window = OpenWindow<UIEquipmentSynthesisWindow>();
    // The step has nothing to count yet and must not disturb what follows: the limit below is
    // still the 6 claws given.
    Press("UIEquipmentSynthesisWindow.OnClickIncreaseProductCount");  // before anything is picked
    window.AddMaterialCell(*ItemTableHelper::GetEquipment(kClaw));
    EXPECT_EQ(Read("maxCountFormatLabel"), "/6");
    Press("UIEquipmentSynthesisWindow.OnChangeUseSpecialCurrency");
    // These cells are kept across the update below, so the new chances have to appear in the same
    // cells.
    const auto cells = window.GetObject().FindAllBelow<UIEquipmentSynthesisSelectResultCell>();
    ASSERT_EQ(cells.size(), 2u);
    const std::uint32_t better = cells[0]->Expected().Probability;
    EXPECT_GT(better, 30u);
    EXPECT_TRUE(IsSeen("specialCurrencyToggle"));
    // Both seals go to 0 in one message. The chances then fall back to 30 and 70, which make 100
    // together, and the toggle for the seal goes with them.
    server.sender.A2C_update_inventory({}, {{kSeals[0], 0}, {kSeals[1], 0}});
    EXPECT_EQ(cells[0]->Expected().Probability, 30u);
    EXPECT_EQ(cells[1]->Expected().Probability, 70u);
    EXPECT_FALSE(IsSeen("specialCurrencyToggle"));
}

TEST_F(EquipmentSynthesisTest, TheSealThatIsMissingIsNamed) {
    constexpr std::uint64_t kClaw = 1000001811, kBeastSeal = 8000000521;
    ReadOtherRows();
    Give(kClaw, 3);
    // Only this seal is gone, so naming one that is still at hand would fail here.
    server.sender.A2C_update_inventory({}, {{kBeastSeal, 0}});  // there are others
    OpenWindow<UIEquipmentSynthesisWindow>().AddMaterialCell(*ItemTableHelper::GetEquipment(kClaw));
    EXPECT_EQ(Read("specialCurrencyNameLabel"), "Beast Seal");
    EXPECT_EQ(Read("specialCurrencyWarningMessage"), "You don't have any Beast Seal.");
}

TEST_F(EquipmentSynthesisTest, ItsQuestionsEndWithIt) {
    Give(kOldBlade, 3);
    auto& window = OpenWindow<UIEquipmentSynthesisWindow>();
    // Taken before the window closes and asked again after it has reopened, so it is this very
    // question that must be gone by then.
    auto& question = window.GetObject().FindDescendant("confirmWindow")->Get<UICommonSynthesisConfirmWindow>();
    question.Setup({{*ItemTableHelper::GetEquipment(kOldBlade), 3}}, 1, {});
    WindowManager::CloseOpenWindows();  // a warp
    Wait(0.5f);
    OpenWindow(WindowIndex::EquipmentSynthesisWindow);
    EXPECT_FALSE(question.GetObject().IsActive());
}

TEST_F(EquipmentSynthesisTest, NobodyPicksForAWindowThatHasGone) {
    auto& window = OpenWindow<UIExEquipmentSynthesisWindow>();
    auto& cell = window.GetObject().FindDescendant("conversionCell")->Get<UIItemSynthesisMaterialCell>();
    cell.OnTouchIcon(cell);
    Wait(0.5f);
    // The mark is static and does not go with the window object. Deleting the window therefore has
    // to clear it, or a new window would begin in the middle of a selection.
    EXPECT_TRUE(UIExEquipmentSynthesisWindow::IsSelecting);
    WindowManager::Delete({WindowIndex::ExEquipmentSynthesisWindow, WindowIndex::InventoryWindow});  // the title
    Wait(0.1f);
    EXPECT_FALSE(UIExEquipmentSynthesisWindow::IsSelecting);
}

TEST_F(EquipmentSynthesisTest, WhoeverIsInAHurrySeesWhatWasMade) {
    constexpr WindowIndex kDialog = WindowIndex::EquipmentSynthesisResultDialog;
    UIEquipmentSynthesisResultDialog::Show(
        UIEquipmentSynthesisResultDialog::Outcome({{State::success, {}, {{kIronBlade, 1}}}}));
    Wait(0.3f);
    // So soon after opening, the first press only hurries the dialog on to its result; it takes a
    // second one to close it.
    Press("UIEquipmentSynthesisResultDialog.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(kDialog));
    Press("UIEquipmentSynthesisResultDialog.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(kDialog));
}

TEST(SynthesisOutcomeTest, SeveralResultsAreOne) {
    using Outcome = UIEquipmentSynthesisResultDialog::Outcome;
    const auto result = [](const std::vector<std::uint32_t>& states) {
        UIEquipmentSynthesisResultDialog::Results results;
        for (const std::uint32_t state : states)
            results.push_back({state, {}, {}});
        return Outcome(results).Result;
    };
    // One success is enough: the failed product before it does not count.
    EXPECT_EQ(result({State::error_product_fail, State::success}), static_cast<std::uint32_t>(State::success));
    EXPECT_EQ(result({State::error_product_fail}), static_cast<std::uint32_t>(State::error_product_fail));
    // Neither the success before it nor the 20 after it wins: 13 is what remains.
    EXPECT_EQ(result({State::success, 13, 20}), 13u);
}
