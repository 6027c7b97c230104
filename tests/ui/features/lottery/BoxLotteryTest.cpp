#include "engine/Button.h"
#include "engine/Widget.h"
#include "masterdata/ItemCodes.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/box_lottery_item.h"
#include "protocol/enum_boxlottery_buy_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/lottery/UIBoxLotteryWindow.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

using NorwendData::kGold;
constexpr std::uint64_t kOre = 2'000'000'001;

class BoxLotteryTest : public ServerGame {
public:
    void OnAsked() { ++asked; }
    void OnBuy(std::uint32_t, std::uint32_t type) { bought.push_back(type); }

protected:
    BoxLotteryTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_box_lottery_information.Add(this, &BoxLotteryTest::OnAsked);
        server.receiver.C2A_request_buy_box_lottery.Add(this, &BoxLotteryTest::OnBuy);
        Own(1000);
        Look();
    }
    void Own(std::uint32_t gold) {
        ItemInventoryModel::Get().StackItemInventoryInfoDic[kGold] = Shared<StackItemInventoryInfo>::Make(kGold, gold);
    }
    void Look() {
        UIBoxLotteryWindow::OpenFor(1);
        Wait(0.5f);
    }
    // The sample's first box: two featured lines, and others.
    void Tell(std::uint32_t pickups, std::uint32_t left) {
        server.sender.A2C_response_box_lottery_information(0, 1, 1, 0, left,
                                                           {{1, pickups}, {2, 0}, {3, left - pickups}});
        Wait(0.1f);
    }
    void Draw(std::uint32_t result, std::uint32_t count, std::uint32_t line, std::uint32_t lineLeft) {
        Press("UIBoxLotteryWindow.OnClickBuySet");
        server.sender.A2C_response_buy_box_lottery(result, 1, 0, 1, count, 20, {{kOre, count}}, {}, {{line, lineLeft}});
        Wait(0.5f);
    }
    bool IsOffered(std::string_view name) const {
        for (const Button* button : ui.FindAllBelow<Button>())
            if (button->GetObject().name == name && button->IsShown())
                return button->GetObject().Get<Button>().IsClickable();
        return false;
    }
    int asked = 0;
    std::vector<std::uint32_t> bought;
};

}  // namespace

TEST_F(BoxLotteryTest, ItAsksOnceAndAnewOnlyWhatItDidntHear) {
    EXPECT_EQ(asked, 1);
    WindowManager::Close(WindowIndex::BoxLotteryWindow);
    Wait(0.5f);
    Look();
    EXPECT_EQ(asked, 2);
    Tell(1, 30);
    EXPECT_FALSE(ui.FindBelow<UIBoxLotteryWindow>()->GetObject().FindDescendant("objTimeRoot")->IsActive());  // endless
    WindowManager::Close(WindowIndex::BoxLotteryWindow);
    Wait(0.5f);
    Look();
    EXPECT_EQ(asked, 2);
}

TEST_F(BoxLotteryTest, AnEmptyOrPlunderedBoxLeadsToTheNext) {
    Tell(1, 30);
    EXPECT_FALSE(IsOffered("btnRsetBox"));
    Draw(0, 1, 1, 0);
    EXPECT_TRUE(HasShown(WindowIndex::LotteryResult));
    EXPECT_TRUE(IsOffered("btnRsetBox"));
}

// The server tells of the price only after what was drawn.
TEST_F(BoxLotteryTest, NobodyDrawsForGoldThatHeHasSpent) {
    Tell(1, 30);
    const auto& one = ui.FindBelow<UIBoxLotteryBuy>()->button->GetObject().Get<Button>();
    EXPECT_TRUE(one.IsEnabled());
    inventory_struct changes;
    changes.flag = 1 << enum_inventory_type::stack;
    changes.stackitem.stackitems = {{kGold, 50}};
    server.sender.A2C_update_inventory(changes, {});
    EXPECT_FALSE(one.IsEnabled());
}

TEST_F(BoxLotteryTest, ARefusalNeedsNotNameTheBox) {
    Tell(1, 30);
    Press("UIBoxLotteryWindow.OnClickBuyOne");
    server.sender.A2C_response_buy_box_lottery(enum_result_state::error_invalid, 2, 0, 1, 0, 0, {}, {}, {});
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());  // that was another one's
    server.sender.A2C_response_buy_box_lottery(enum_result_state::error_invalid, 0, 0, 0, 0, 0, {}, {}, {});
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(BoxLotteryTest, FewDrawsAndFeaturedThingsAreShownOneByOne) {
    Tell(1, 30);
    Draw(enum_result_state::error_invalid, 0, 3, 29);
    EXPECT_EQ(bought, std::vector<std::uint32_t>{enum_boxlottery_buy_type::setbuy});
    EXPECT_FALSE(Told().empty());
    Draw(0, 1, 3, 28);
    EXPECT_TRUE(HasShown(WindowIndex::LotteryResult));
    Draw(0, 5, 3, 23);
    EXPECT_FALSE(IsOpen(WindowIndex::LotteryResult));
    EXPECT_TRUE(HasShown(WindowIndex::InstanceDungeonResultWindow));
    Draw(0, 5, 1, 0);
    EXPECT_TRUE(HasShown(WindowIndex::LotteryResult));
}
