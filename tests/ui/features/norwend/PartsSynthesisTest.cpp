/*
 * Synthesis of parts is played from the choice of materials to the result dialog. The fixture
 * gives the player six parts, opens the window with one of them in the first place and reads how
 * many parts lie in each place. Requests are noted and not answered, so a test decides when the
 * server speaks. Several products are asked for one after the other, the next request going out
 * when the last one is answered.
 */
#include "engine/Button.h"
#include "engine/Label.h"
#include "masterdata/lookups/Norwend.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/inventory/UIInventoryItemCell.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/norwend/parts/UINorwendPartsSynthesisWindow.h"
#include "ui/features/synthesis/EquipmentSynthesisCells.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::NorwendPartsTableHelper;

// Three of the simplest parts make a better one, for 300 gold.
class PartsSynthesisTest : public ServerGame {
public:
    // Keeps the serials in the order in which they were sent, one list for each request, so tests
    // can check both the choice and the sequence.
    void OnRecycle(const std::vector<serial_item_struct>& parts, std::uint64_t success) {
        EXPECT_EQ(success, kSilverLantern);
        std::vector<std::uint32_t> serials;
        for (const auto& part : parts)
            serials.push_back(part.serial);
        asked.push_back(serials);
    }

protected:
    static constexpr std::uint64_t kLantern = 21'000'000'004, kFlag = 21'000'000'005, kSilverLantern = 21'000'000'008;

    PartsSynthesisTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_recycle_norwendparts.Add(this, &PartsSynthesisTest::OnRecycle);
        inventory_struct owned;
        owned.flag = 1 << enum_inventory_type::stack | 1 << enum_inventory_type::norwendparts;
        owned.stackitem.stackitems = {{10'000'000'000, 1000}};
        // Serials 1 to 4 are lanterns, 5 and 6 are flags. With serial 1 as a favourite, five can
        // be used: 2, 3 and 4, and 5 and 6.
        for (std::uint32_t serial = 1; serial <= 6; ++serial)
            owned.norwendparts.parts.push_back({serial, serial <= 4 ? kLantern : kFlag, 0, 0, 0, 0});
        owned.norwendparts.parts[0].favorite = 1;
        server.sender.A2C_update_inventory(owned, {});
    }
    // The part with this serial goes into the first place. It is set up as a lantern, so the
    // serial has to be one from 1 to 4. The window belongs to the WindowManager, and the reference
    // is for use while it is there.
    UINorwendPartsSynthesisWindow& Begin(std::uint32_t serial) {
        WindowManager::CreateAndOpen<UINorwendPartsSynthesisWindow>([=](UINorwendPartsSynthesisWindow& window) {
            window.Setup(serial, *NorwendPartsTableHelper::GetItem(kLantern), kLantern, 1);
        });
        Wait(0.7f);
        return *WindowManager::GetWindow<UINorwendPartsSynthesisWindow>();
    }
    // One number for each material place, in the order of the tree.
    std::vector<int> Counts(const WindowBase& window) {
        std::vector<int> counts;
        for (const auto* place : window.GetObject().FindAllBelow<UIEquipmentSynthesisMaterialCell>())
            counts.push_back(place->UseCount());
        return counts;
    }
    // The result is chosen first, by setting up the cell and letting it notify as a touch would,
    // and then come the start and its confirmation. The materials must lie in their places before
    // this is called.
    void Start(UINorwendPartsSynthesisWindow& window) {
        auto& wish = *window.GetObject().FindAllBelow<UIEquipmentSynthesisSelectResultCell>()[0];
        wish.Setup(*NorwendPartsTableHelper::GetItem(kSilverLantern));
        wish.OnUpdateResultCellNotify();
        Press("UINorwendPartsSynthesisWindow.OnClickStartSynthesis");
        Press("UICommonSynthesisConfirmWindow.OnClickConfirm");
    }
    std::vector<std::vector<std::uint32_t>> asked;  // serials
};

// A favourite is never used up.
TEST_F(PartsSynthesisTest, OthersOfTheGroupAreFound) {
    auto& window = Begin(3);
    EXPECT_EQ(Counts(window), (std::vector<int>{1, 0, 0}));
    Press("UINorwendPartsSynthesisWindow.OnClickMaterialRecommend");
    // Serials 2 and 4 join 3, and the favourite is left out though it is a lantern too.
    EXPECT_EQ(Counts(window), (std::vector<int>{3, 0, 0}));
    Press("UINorwendPartsSynthesisWindow.OnClickIncreaseProductCount");
    // A second product needs three more, but only the two flags are left: 3 + 2, one short of six.
    EXPECT_EQ(Counts(window), (std::vector<int>{3, 2, 0}));
    Press("UINorwendPartsSynthesisWindow.OnClickDecreaseProductCount");
    // One product needs three. Of the five, two lanterns are taken out of the first place, 3 - 2 =
    // 1, and the flags stay.
    EXPECT_EQ(Counts(window), (std::vector<int>{1, 2, 0}));
}

TEST_F(PartsSynthesisTest, EachNewPartIsAskedForByItself) {
    // The update adds to what the fixture gave. With serial 7 there are three flags, so six parts
    // can be used, enough for two products.
    server.sender.A2C_update_inventory(
        [] {
            inventory_struct more;
            more.flag = 1 << enum_inventory_type::norwendparts;
            more.norwendparts.parts = {{7, kFlag, 0, 0, 0, 0}};
            return more;
        }(),
        {});
    auto& window = Begin(3);
    Press("UINorwendPartsSynthesisWindow.OnClickIncreaseProductCount");
    // Going up to two products fills both places, without a press on the recommendation before it.
    EXPECT_EQ(Counts(window), (std::vector<int>{3, 3, 0}));
    Start(window);
    // The part the window was opened with comes first, then the others of its group. The flags
    // aren't asked for yet, as the first request is still open.
    ASSERT_EQ(asked, (std::vector<std::vector<std::uint32_t>>{{3, 2, 4}}));
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_recycleitem({{enum_result_state::success, {}, {{kSilverLantern, 1}}}});
    // The next request goes out on its own within two frames of the answer.
    Frames(2);
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_EQ(asked[1], (std::vector<std::uint32_t>{5, 6, 7}));
    server.sender.A2C_response_recycleitem({{enum_result_state::success, {}, {{kSilverLantern, 1}}}});
    Wait(0.7f);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    const auto dialog = WindowManager::GetWindow(WindowIndex::NorwendPartsSynthesisResultDialog);
    ASSERT_TRUE(dialog && dialog->IsOpen());
    // Both answers are gathered in one dialog, one cell for each.
    EXPECT_EQ(dialog->GetObject().FindAllBelow<UICommonSynthesisResultCell>().size(), 2u);
}

TEST_F(PartsSynthesisTest, AnAnswerWithoutResultsEndsTheWaiting) {
    auto& window = Begin(3);
    Press("UINorwendPartsSynthesisWindow.OnClickMaterialRecommend");
    Start(window);
    ASSERT_EQ(asked.size(), 1u);
    // The list is empty, with not even a failure in it. The waiting has to end all the same, or
    // the player would be stuck behind it.
    server.sender.A2C_response_recycleitem({});
    Frames(2);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(PartsSynthesisTest, AMaterialIsPickedFromTheStore) {
    // Opened without Setup, so no part has been chosen and the first touch is on an empty place.
    OpenWindow(WindowIndex::NorwendPartsSynthesisWindow);
    Wait(0.7f);
    Press("UIEquipmentSynthesisMaterialCell.TouchIcon");
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::AdvancedInventoryWindow));  // whose tiles have the button
    Press("UIAdvancedInventoryWindow.SwitchDisplayMode");
    Wait(1);
    const auto rows = ui.FindAllBelow<UIInventoryItemCell>();
    ASSERT_FALSE(rows.empty());
    EXPECT_TRUE(rows[0]->GetObject().FindDescendant("mergeItemButton")->IsActive());  // as long as parts are picked
}

// Its button is among the details, which stay, also when the part was new until then.
TEST_F(PartsSynthesisTest, ANewPartCanBePickedAtTheFirstTouch) {
    // The instance is shared by the whole program. It is set before the window opens and taken
    // away at the end, so that it doesn't reach into other tests.
    Norwend::Zoz::BadgeManager::SetInstance(Shared<Norwend::Zoz::BadgeManager>::Make());
    auto& window = Begin(3);
    // The second place, as the first one holds lantern 3.
    auto& place = *window.GetObject().FindAllBelow<UIEquipmentSynthesisMaterialCell>()[1];
    place.OnTouchIcon(place);
    Wait(1);
    auto& tiles = *WindowManager::GetOpenedInventoryWindow();
    // Set in the model directly, so the tab has to be told to show itself again before it can
    // count.
    Norwend::Models::SynthesisModel::Get().ItemSynthesisLimitLevel = 5;  // as a facility gives it
    tiles.UpdateCurrentTabDisplay(false);
    EXPECT_FALSE(IsSeen("evolutionButton"));
    tiles.GetItemCell(kFlag)->GetObject().Find<Button>()->OnClick();
    Wait(0.2f);
    // One touch on a new part must leave the details open with their button. If the end of its
    // being new rebuilt them, the player would have to touch it twice.
    EXPECT_TRUE(IsSeen("evolutionButton"));
    Norwend::Zoz::BadgeManager::SetInstance(nullptr);
}

TEST_F(PartsSynthesisTest, AfterwardsTheStoreIsAsBefore) {
    Begin(3);
    Press("UINorwendPartsSynthesisWindow.OnClickClose");
    // A fresh look at the part without any window: what the synthesis barred for its own choice
    // must not outlast its closing.
    const auto favorite = Norwend::Models::ItemInventoryModel::Get().FindNorwendParts(kLantern).at(0);
    EXPECT_FALSE(UIInventoryCellBase::ParameterOf(favorite).Disabled);
}
