#include "engine/ScrollView.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/ShopTabLineUpData.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_bought_lottery_pack_item_bonustype.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_lottery_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/lottery/LotteryProducts.h"
#include "ui/features/lottery/LotteryPurchaseDialog.h"
#include "ui/features/lottery/UILotteryFollowUp.h"
#include "ui/features/lottery/UILotteryProductCell.h"
#include "ui/features/lottery/UILotteryPurchaseConfirmItemList.h"
#include "ui/features/lottery/UILotteryResult.h"
#include "ui/features/lottery/UILotteryResultItemCell.h"
#include "ui/features/lottery/UILotteryWindow.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelViewManager.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::LotteryInfo;

namespace {

constexpr std::uint64_t kStone = 13'000'000'000, kTicket = 8'000'000'504, kOre = 2'000'000'001;

preparation_lottery_pack Pack(std::uint64_t code, std::int32_t left = -1) {
    preparation_lottery_pack pack;
    pack.code = code;
    pack.can_buy = left;
    return pack;
}

class LotteryWindowTest : public ServerGame {
public:
    void OnOffers() { server.sender.A2C_response_preparation_lottery_packs({{10, packs}}); }
    void OnBuy(std::uint64_t code) { bought.push_back(code); }

protected:
    LotteryWindowTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_preparation_lottery_packs.Add(this, &LotteryWindowTest::OnOffers);
        server.receiver.C2A_request_buy_lottery_pack.Add(this, &LotteryWindowTest::OnBuy);
    }
    void Own(std::uint64_t code, std::uint32_t count) {
        ItemInventoryModel::Get().StackItemInventoryInfoDic[code] = Shared<StackItemInventoryInfo>::Make(code, count);
    }
    UILotteryWindow& OpenLottery(std::uint64_t code = 0) {
        UILotteryWindow::OpenNorwendLotteryWindow(code);
        Wait(1);
        return *WindowManager::GetWindow<UILotteryWindow>();
    }
    // Draws what the first button offers.
    void Draw() {
        Press("UILotteryOpenButtonSetting.OnTapOpenButton");
        Press("LotteryPurchaseDialog.OnClickBuy");
        Wait(0.5f);
    }
    static LotteryModel::Items Things(std::initializer_list<std::uint64_t> codes) {
        LotteryModel::Items items;
        for (const std::uint64_t code : codes) {
            auto& item = items.emplace_back();
            item.item_code = code;
            item.item_count = 2;
        }
        return items;
    }
    std::size_t ShownThings() {
        std::size_t count = 0;
        for (auto* cell : ui.FindAllBelow<UILotteryResultItemCell>())
            count += cell->IsEnableClick;
        return count;
    }

    std::vector<preparation_lottery_pack> packs;
    std::vector<std::uint64_t> bought;
};

}  // namespace

// ---- The shelf

TEST_F(LotteryWindowTest, TheShelfHasWhatThePlayerCanDraw) {
    const auto shelf = [&] {
        std::string codes;
        LotteryProductCategory::Lotteries lotteries;
        for (const auto& pack : packs)
            lotteries.emplace_back(pack);
        for (const auto& product : LotteryProductCategory::Arrange(lotteries)) {
            for (const LotteryInfo& info : product.infos)
                codes += std::to_string(info.code) + "+";
            codes.back() = ' ';
        }
        return codes;
    };
    packs = {Pack(51), Pack(999), Pack(31), Pack(21), Pack(2), Pack(1), Pack(41)};
    EXPECT_EQ(shelf(), "2+1 21 51 ");  // no tickets, and nothing to choose on the two roads
    Own(kTicket, 1);
    packs.push_back(Pack(44));
    packs.push_back(Pack(42));
    packs.push_back(Pack(43));
    EXPECT_EQ(shelf(), "2+1 21 41 31 51 ");
}

TEST_F(LotteryWindowTest, TheChosenProductStaysWhenTheShelfIsFilledAnew) {
    packs = {Pack(1), Pack(21)};
    OpenLottery(21);
    const auto chosen = [this] {
        for (auto* cell : ui.FindAllBelow<UILotteryProductCell>())
            for (const auto* sprite : cell->GetObject().FindAllBelow<Widget>())
                if (sprite->GetObject().name == "selectedSprite")
                    return cell->Info().code;
        return std::uint64_t{0};
    };
    EXPECT_EQ(chosen(), 21u);
    OnOffers();
    Wait(0.3f);
    EXPECT_EQ(chosen(), 21u);
}

// ---- What is in it

TEST_F(LotteryWindowTest, ItsContentsBeginWithWhatItIsFor) {
    constexpr std::uint64_t kHero = 60'000'000'203, kOther = 60'000'000'303;
    struct Case {
        std::uint64_t code;
        std::uint32_t count, newFlag, pickupFlag, lotteryType;
    };
    std::vector<NorwendData::LotteryItemData> rows;
    for (const auto& [code, count, newFlag, pickupFlag, lotteryType] :
         {Case{kOre, 1, 0, 0, 0},
          {kHero, 1, 0, 0, enum_lottery_type::WHITELIST_NOT_POSSESSED},
          {kOther, 1, 0, 0, enum_lottery_type::WHITELIST_POSSESSED},  // whom the player doesn't have
          {kTicket, 1, 1, 0, 0},
          {kOre, 5, 0, 0, 0},
          {kTicket + 1, 1, 0, 1, 0}}) {
        auto& row = rows.emplace_back();
        row.itemCode = code;
        row.itemCount = count;
        row.newFlag = newFlag;
        row.pickupFlag = pickupFlag;
        row.lotteryType = lotteryType;
    }
    auto& list = Open<UILotteryPurchaseConfirmItemList>();
    std::vector<std::uint64_t> tapped;
    list.OnTapCell = {this, [&](std::uint64_t code) { tapped.push_back(code); }};
    list.SetUp({rows.begin(), rows.end()}, enum_item_code_token::character, 5);
    for (auto* cell : ui.FindAllBelow<UILotteryPurchaseConfirmItemCell>())
        ByName::Call(cell->GetObject(), "UILotteryPurchaseConfirmItemCell.OnClickCell");
    EXPECT_EQ(tapped, (std::vector<std::uint64_t>{kTicket + 1, kTicket, kOre, kOre, kHero}));
    const auto& header = list.GetObject().FindChild("headerLabel")->Get<Label>();
    EXPECT_EQ(header.text.Get(), "★5 Heroes");
    list.SetUp({}, 0, 0);
    EXPECT_EQ(header.text.Get(), "");
}

// ---- A draw, from the shelf and back

TEST_F(LotteryWindowTest, TheChestShowsEachThingAndThenAllOfThem) {
    Own(kStone, 100);
    packs = {Pack(1), Pack(21)};
    auto& window = OpenLottery();
    Draw();
    EXPECT_EQ(bought, (std::vector<std::uint64_t>{1}));
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    server.sender.A2C_response_buy_lottery_pack(0, 1, Things({kOre, 999, kOre}), {}, true);
    Wait(2);
    auto& result = *WindowManager::GetWindow<UILotteryResult>();
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(window.IsTemporarilyHidden());
    // Another answer changes nothing while these are shown.
    server.sender.A2C_response_buy_lottery_pack(0, 1, Things({kOre}), {}, true);
    const auto tap = [&](float seconds) {
        Interface::onTap.Raise(nullptr);
        Wait(seconds);
    };
    tap(5);  // the first one, as long as the chest takes
    EXPECT_EQ(ShownThings(), 0u);
    OpenWindow(WindowIndex::WebViewWindow);  // he tells others of it
    Interface::onTap.Raise(&WindowManager::GetWindow(WindowIndex::WebViewWindow)->GetObject());
    WindowManager::Close(WindowIndex::WebViewWindow);
    Wait(1);
    tap(1);
    tap(0.1f);  // the second one at once
    EXPECT_EQ(ShownThings(), 0u);
    tap(2);
    EXPECT_EQ(ShownThings(), 3u);  // also what no table knows

    Own(kStone, 50);
    Press("UILotteryResult.OnTapOnceMoreButton");
    Press("LotteryPurchaseDialog.OnClickBuy");
    Wait(0.5f);
    EXPECT_EQ(bought.size(), 2u);
    server.sender.A2C_response_buy_lottery_pack(0, 1, Things({kOre}), Things({kOre}), true);
    Wait(1);
    Press("UILotteryResult.OnTapAllSkipButton");
    Wait(1);
    EXPECT_EQ(ShownThings(), 1u);
    Press("UILotteryResult.OnTapReturnButton");
    EXPECT_NE(Told(), "");  // something went to the present box
    EXPECT_FALSE(result.IsOpen());
    EXPECT_FALSE(window.IsTemporarilyHidden());
}

TEST_F(LotteryWindowTest, BothKindsOfBonusAreShownBeforeTheWayBack) {
    using Bonus = enum_bought_lottery_pack_item_bonustype;
    Own(kStone, 100);
    packs = {Pack(1)};
    auto things = Things({kOre, kTicket, kTicket + 1});
    things[1].bonustype = Bonus::bonus;
    things[2].bonustype = Bonus::extrabonus;
    const auto openBonus = [&] {
        OpenLottery();
        Draw();
        server.sender.A2C_response_buy_lottery_pack(0, 1, things, {}, true);
        Wait(1);
        Press("UILotteryResult.OnTapAllSkipButton");
        Wait(1);
        Press("UILotteryResult.OnTapOpenBounusButton");
        Wait(0.7f);
    };
    openBonus();
    WindowManager::CloseOpenWindows();  // a battle
    Wait(1);
    EXPECT_FALSE(IsOpen(WindowIndex::PackItemDetailWindow));
    openBonus();
    for (int lists = 0; lists < 2; ++lists) {
        Wait(0.7f);
        EXPECT_TRUE(IsOpen(WindowIndex::PackItemDetailWindow)) << lists;
        Press("UIPackItemDetailWindow.OnClose");
    }
    Wait(0.7f);
    EXPECT_FALSE(IsOpen(WindowIndex::PackItemDetailWindow));
    Press("UILotteryResult.OnTapReturnButton");
}

// They are exchanged in a shop that lies over it.
TEST_F(LotteryWindowTest, PointsAreThoseThatThePlayerHasNow) {
    packs = {Pack(1)};
    const auto& window = OpenLottery().GetObject();
    const auto points = Norwend::Zoz::ShopTableHelper::GetShopTabLineUpData(60, 130)->tabPriceItemCode;
    inventory_struct changes;
    changes.flag = 1 << enum_inventory_type::stack;
    changes.stackitem.stackitems = {{points, 7}};
    server.sender.A2C_update_inventory(changes, {});
    EXPECT_EQ(window.FindDescendant("lotteryPointLabel")->Get<Label>().text.Get(), "7");
}

TEST_F(LotteryWindowTest, WhoeverMayDrawSomebodyHeHasIsToldBefore) {
    packs = {Pack(1)};
    OpenLottery();
    const auto isTold = [this] {
        Press("UILotteryOpenButtonSetting.OnTapOpenButton");
        Wait(0.3f);
        const bool isSeen =
            WindowManager::GetWindow<LotteryPurchaseDialog>()->GetObject().FindDescendant("knownHeroNote")->IsActive();
        Press("LotteryPurchaseDialog.OnClickCancel");
        return isSeen;
    };
    EXPECT_FALSE(isTold());
    characterinformation_struct hero;
    hero.serial = 1;
    hero.code = 60'000'001'003;
    ItemInventoryModel::Get().CharacterInventoryInfoDic[1] = std::make_shared<CharacterInventoryInfo>(hero);
    EXPECT_TRUE(isTold());
}

TEST_F(LotteryWindowTest, WhatIsRefusedCanBeTriedAgain) {
    packs = {Pack(1)};
    auto& window = OpenLottery();
    Press("UILotteryOpenButtonSetting.OnTapOpenButton");
    Press("LotteryPurchaseDialog.OnClickBuy");
    EXPECT_NE(Told(), "");  // no stones
    EXPECT_TRUE(bought.empty());
    Own(kStone, 100);
    for (std::size_t times = 1; times < 3; ++times) {
        Draw();
        EXPECT_EQ(bought.size(), times);
        server.sender.A2C_response_buy_lottery_pack(enum_result_state::error_invalid, 1, {}, {}, true);
        EXPECT_NE(Told(), "");
        EXPECT_FALSE(CommunicationWaiting::IsWaiting());
        EXPECT_TRUE(window.IsOpen() && !window.IsTemporarilyHidden());
    }
}

// There is nothing else to press by then, whatever has taken the message away.
TEST_F(LotteryWindowTest, WhoeverIsRefusedOnceMoreIsBackAtTheShelf) {
    Own(kStone, 1000);
    packs = {Pack(1)};
    OpenLottery();
    Draw();
    server.sender.A2C_response_buy_lottery_pack(0, 1, Things({kOre}), {}, true);
    Wait(1);
    Press("UILotteryResult.OnTapAllSkipButton");
    Wait(1);
    Press("UILotteryResult.OnTapOnceMoreButton");
    Press("LotteryPurchaseDialog.OnClickBuy");
    Wait(0.5f);
    server.sender.A2C_response_buy_lottery_pack(enum_result_state::error_invalid, 1, {}, {}, true);
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::LotteryResult));
}

TEST_F(LotteryWindowTest, NobodyHasToTapAChestThatHeHasSkipped) {
    Own(kStone, 1000);
    packs = {Pack(1)};
    OpenLottery();
    Draw();
    server.sender.A2C_response_buy_lottery_pack(0, 1, Things({60'000'000'503}), {}, true);
    Wait(4);
    const auto& hint = *WindowManager::GetWindow<UILotteryResult>()->GetObject().FindDescendant("tapHint");
    EXPECT_TRUE(hint.IsActiveInHierarchy());
    Press("UILotteryResult.OnTapAllSkipButton");
    Interface::onTap.Raise(nullptr);
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterJoinDetailWindow));
    EXPECT_FALSE(hint.IsActiveInHierarchy());
}

// An event closes it in the middle: the next draw is seen again.
TEST_F(LotteryWindowTest, AResultThatWasClosedDoesNotHideTheNextOne) {
    Own(kStone, 1000);
    packs = {Pack(1)};
    auto& window = OpenLottery();
    for (int times = 0; times < 2; ++times) {
        Draw();
        server.sender.A2C_response_buy_lottery_pack(0, 1, Things({kOre}), {}, true);
        Wait(1);
        EXPECT_TRUE(IsOpen(WindowIndex::LotteryResult)) << times;
        WindowManager::Close(WindowIndex::LotteryResult);
        Wait(1);
        EXPECT_FALSE(window.IsTemporarilyHidden());
    }
}

// The shelf is filled anew while the result still lies over it.
TEST_F(LotteryWindowTest, AfterTheLastTicketThePlayerSeesWhatElseThereIs) {
    Own(kTicket, 1);
    packs = {Pack(1), Pack(11), Pack(21), Pack(41), Pack(42), Pack(31), Pack(51), Pack(3)};
    const auto& window = OpenLottery().GetObject();
    const auto& avatar = window.FindDescendant("avatar")->Get<UIAvatarComponent>();
    const auto& shelf = *window.FindDescendant("productScrollView")->FindBelow<ScrollView>();
    const auto seen = [&] { return avatar.BuildedAvatarModel ? avatar.BuildedAvatarModel->CharacterCode : 0; };
    const auto first = seen();
    EXPECT_NE(first, 0u);
    WindowManager::Close(WindowIndex::LotteryWindow);
    Wait(0.5f);
    OpenLottery(31);
    EXPECT_GT(shelf.DragAmount().y, 0.5f);
    EXPECT_NE(seen(), first);
    Draw();
    Own(kTicket, 0);
    server.sender.A2C_response_buy_lottery_pack(0, 31, Things({kOre}), {}, true);
    Wait(1);
    Press("UILotteryResult.OnTapAllSkipButton");
    Wait(1);
    Press("UILotteryResult.OnTapReturnButton");
    Wait(1);
    EXPECT_EQ(seen(), first);
    EXPECT_LT(shelf.DragAmount().y, 0.1f);
}

// ---- Chains

TEST(LotteryFollowUp, AStepIsOfferedUntilItIsUsedUp) {
    const MasterData data(R"({"LotteryTable": {
        "1": {"lotteryCode": 1, "canBuy": 1, "isStepUpGacha": true},
        "2": {"lotteryCode": 2, "canBuy": 2, "isStepUpGacha": true, "prevStepLotteryCode": 1},
        "3": {"lotteryCode": 3, "canBuy": 3, "isStepUpGacha": true, "prevStepLotteryCode": 2}}})");
    struct Case {
        std::uint64_t drawn;
        int leftBefore;
        std::uint64_t next;  // 0: none
        int nextLeft;
    };
    Scene scene;
    auto& followUp = Build<UILotteryFollowUp>(scene.Root(), "FollowUp");
    for (const auto& [drawn, leftBefore, next, nextLeft] :
         {Case{1, 1, 2, 2}, {2, 2, 2, 1}, {2, 1, 3, 3}, {3, 2, 3, 1}, {3, 1, 0, 0}}) {
        followUp.Show(LotteryInfo(Pack(drawn, leftBefore)), false);
        EXPECT_EQ(followUp.Next() ? followUp.Next()->code : 0, next) << drawn << " " << leftBefore;
        EXPECT_EQ(followUp.Next() ? followUp.Next()->RemainingCount : 0, nextLeft) << drawn << " " << leftBefore;
        EXPECT_TRUE(followUp.CanReturn());
        EXPECT_FALSE(followUp.GetObject().FindDescendant("onceMoreButton")->IsActive());
    }
    const auto leadsToLottery = [&] { return followUp.GetObject().FindDescendant("returnButton")->IsActive(); };
    EXPECT_TRUE(leadsToLottery());
    followUp.Show({}, false);
    EXPECT_FALSE(followUp.Next());
    EXPECT_TRUE(followUp.CanReturn());
    EXPECT_FALSE(leadsToLottery());
}
