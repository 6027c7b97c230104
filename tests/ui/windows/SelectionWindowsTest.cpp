#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Toggle.h"
#include "models/inventory/ItemInventoryModel.h"
#include "tests/ServerGame.h"
#include "ui/features/inventory/UIUseMultiTicketSelectionWindow.h"
#include "ui/features/inventory/UIUseTicketSelectionWindow.h"
#include "ui/windows/UIItemSelectWindow.h"

namespace {

constexpr std::uint64_t kTicket = 8000000001;
constexpr const char* kTables = R"({
    "StringTable": {
        "DIC_NORWEND_MULTI_TICKET_LIMIT_TIME_FORMAT1": "{0} min", "DIC_NORWEND_TICKET_LIMIT_TIME_FORMAT1": "{0} min",
        "DIC_NORWEND_TICKET_USE_MESSAGE_FORMAT1": "Costs {0}"},
    "WorldAreaTable": {
        "1": {"code": 1, "joinItemCode": 8000000001, "joinItemNum": 2, "joinItemLimitLot": 5, "limitTime": 5399},
        "2": {"code": 2},
        "3": {"code": 3, "joinItemCode": 8000000001, "joinItemLimitLot": 5}},
    "InstanceDungeonTable": {
        "7": {"code": 7, "ticketCode": 8000000001, "ticketCount": 7, "annotation": "Be quick"},
        "8": {"code": 8, "ticketCode": 8000000001, "ticketCount": 8}},
    "StackedItemTable": {
        "8000000001": {"id": 8000000001, "name": "Ticket"},
        "8000000002": {"id": 8000000002, "name": "Ore"}}
})";

}  // namespace

class SelectionWindowsTest : public ServerGame {
public:
    void OnConfirm(UIUseMultiTicketSelectionWindow::Tickets tickets) { confirmed.push_back(tickets); }
    void OnChosen(const NorwendData::INorwendItemData& item) { chosen.push_back(item.Code); }

protected:
    SelectionWindowsTest() : ServerGame(kTables) { Own(7); }
    static void Own(std::uint32_t count) {
        using Norwend::Models::StackItemInventoryInfo;
        Norwend::Models::ItemInventoryModel::Get().StackItemInventoryInfoDic[kTicket] =
            Shared<StackItemInventoryInfo>::Make(kTicket, count);
    }
    UIUseMultiTicketSelectionWindow& OpenTickets(std::uint32_t area) {
        auto& window = OpenWindow<UIUseMultiTicketSelectionWindow>();
        window.SetUp(area, {this, &SelectionWindowsTest::OnConfirm}, {this, &SelectionWindowsTest::Hear});
        Frames(2);
        return window;
    }

    std::vector<UIUseMultiTicketSelectionWindow::Tickets> confirmed;
    std::vector<std::uint64_t> chosen;
};

TEST_F(SelectionWindowsTest, TicketsComeInBatches) {
    auto& window = OpenTickets(1);  // 2 of 7 tickets for 89 minutes, 5 times at most
    EXPECT_EQ(window.CurrentItemCount(), 2);
    EXPECT_EQ(window.limitTimeLabel->text, "89 min");
    EXPECT_EQ(window.itemNameLabel->text, "Ticket");
    Press("UIUseMultiTicketSelectionWindow.OnClickItemCountUp");
    EXPECT_EQ(window.CurrentItemCount(), 4);
    Press("UIUseMultiTicketSelectionWindow.OnClickItemCountUp");
    Call("UIUseMultiTicketSelectionWindow.OnClickItemCountUp");  // its button is grey now
    EXPECT_EQ(window.CurrentItemCount(), 6);
    EXPECT_EQ(window.limitTimeLabel->text, "267 min");
    window.itemCountSlider->SetValue(0.5f);  // one batch and a half
    EXPECT_EQ(window.CurrentItemCount(), 4);
    for (const auto& [typed, count] : std::vector<std::pair<const char*, int>>{
             {"5", 4}, {"99", 6}, {"-3", 0}, {"99999999999", 6}, {"", 0}, {"3", 2}}) {
        window.selectCountInput->SetValue(typed);
        EXPECT_EQ(window.CurrentItemCount(), count) << typed;
        EXPECT_EQ(window.confirmButton->IsClickable(), count > 0) << typed;
    }
    Frames(2);
    EXPECT_EQ(window.currentItemCountLabel->text, "2");
    Press("UIUseMultiTicketSelectionWindow.OnConfirmButton");
    EXPECT_EQ(confirmed, (std::vector<UIUseMultiTicketSelectionWindow::Tickets>{{kTicket, 2}}));
    Wait(0.5f);
    EXPECT_FALSE(window.IsOpen());
    EXPECT_EQ(Heard(), 0);
}

TEST_F(SelectionWindowsTest, WithoutEnoughTicketsNothingIsConfirmed) {
    Own(1);
    auto& window = OpenTickets(1);
    EXPECT_EQ(window.CurrentItemCount(), 0);
    EXPECT_FALSE(window.confirmButton->IsClickable());
    Press("UIUseMultiTicketSelectionWindow.OnCloseButton");
    EXPECT_EQ(Heard(), 1);
    Wait(0.5f);
    EXPECT_EQ(OpenTickets(3).CurrentItemCount(), 1);  // a batch has one at least
    OpenTickets(2);
    EXPECT_EQ(Heard(), 1);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::UseMultiTicketSelectionWindow));
}

TEST_F(SelectionWindowsTest, ATicketIsAskedForBeforeTheWay) {
    auto& window = OpenWindow<UIUseTicketSelectionWindow>();
    window.SetUp(1, 5, "To the mine");
    EXPECT_EQ(window.limitTimeLabel->text, "89 min");
    EXPECT_EQ(window.messageLabel->text, "Costs 2");
    EXPECT_TRUE(window.confirmButton->IsClickable());
    window.SetUpForInstanceDungeon(7, "Dungeon", true);  // its remark takes the place of time and check box
    EXPECT_EQ(window.annotationLabel->text, "Be quick");
    EXPECT_FALSE(window.checkBoxToggle->GetObject().IsActive());
    EXPECT_TRUE(window.confirmButton->IsClickable());
    window.SetUpForInstanceDungeon(8, "Dungeon", true);
    EXPECT_TRUE(window.checkBoxToggle->GetObject().IsActive());
    EXPECT_FALSE(window.confirmButton->IsClickable());
    window.SetUp(1, 5, "To the mine");
    Press("UIUseTicketSelectionWindow.OnConfirmButton");
    EXPECT_TRUE(window.Result());
    Wait(0.5f);
    OpenWindow(WindowIndex::UseTicketSelectionWindow);
    window.SetUp(2, 5, "Nowhere");
    Wait(0.5f);
    EXPECT_FALSE(window.Result() || window.IsOpen());
}

TEST_F(SelectionWindowsTest, OnlyWhatIsOwnedCanBeChosen) {
    using Norwend::Zoz::Tables;
    const auto& items = Tables().StackedItemTable;
    auto& window = OpenWindow<UIItemSelectWindow>();
    for (int opening = 0; opening < 2; ++opening) {
        OpenWindow(WindowIndex::ItemSelectWindow);
        window.OnSelectItemNotify.Add(this, &SelectionWindowsTest::OnChosen);
        window.Setup({*items.Find(kTicket), *items.Find(kTicket + 1)});
        Frames(2);
        ASSERT_EQ(window.GetObject().FindAllBelow<UIItemSelectCell>().size(), 1u);
        Press("UIItemSelectCell.OnClickSelect");
        EXPECT_EQ(chosen.size(), opening + 1u);
        Wait(0.5f);
        EXPECT_FALSE(window.IsOpen());
    }
    OpenWindow(WindowIndex::ItemSelectWindow);
    window.Setup({*items.Find(kTicket + 1)});
    EXPECT_TRUE(window.unExistItemRoot->IsActive());
    EXPECT_FALSE(window.existItemRoot->IsActive());
}
