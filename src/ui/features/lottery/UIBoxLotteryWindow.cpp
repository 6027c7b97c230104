#include "UIBoxLotteryWindow.h"

#include <algorithm>

#include "UILotteryResult.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Texture.h"
#include "masterdata/BoxLotteryBonusData.h"
#include "masterdata/BoxLotteryData.h"
#include "masterdata/BoxLotteryItemData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/box_lottery_item.h"
#include "protocol/enum_boxlottery_buy_type.h"
#include "protocol/stack_item_struct.h"
#include "ui/features/dungeon/UIInstanceDungeonResultWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBoxLotteryBuy);
COMPONENT(UIBoxLotteryWindow);

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::Models::LotteryModel;
using Conditions = ConditionalExpressionTableHelper;

void UIBoxLotteryBuy::Show(const std::string& count, std::uint64_t priceCode, std::uint32_t price) {
    countLabel->text = count;
    pricePart->SetActive(price != 0);
    priceLabel->text = AmountText(price);
    paymentRoot->SetActive(DataUtility::IsPaymentStone(priceCode));
    if (const auto item = ItemTableHelper::GetItemData(priceCode); item && item.Icon)
        priceIcon->Set(item.Icon);
}

void UIBoxLotteryWindow::OpenFor(std::uint32_t boxCode) {
    WindowManager::CreateAndOpen<UIBoxLotteryWindow>([boxCode](UIBoxLotteryWindow& window) { window.Setup(boxCode); });
}
void UIBoxLotteryWindow::OnShown() {
    Follow(Norwend::Models::ItemInventoryModel::Get().OnInventoryUpdated, &UIBoxLotteryWindow::Refresh);
    Refresh();
}
// An answer that comes later isn't heard: the next time it asks anew.
void UIBoxLotteryWindow::OnHidden() {
    isKnown_ = isKnown_ && !std::exchange(isAwaiting_, false);
}

// ---- What is in the box

UIBoxLotteryAllLineup::Boxes UIBoxLotteryWindow::Boxes() const {
    return Tables2().BoxLotteryTable.Find(boxCode_);
}
UIBoxLotteryLineup::Lines UIBoxLotteryWindow::Lines() const {
    return Tables2().BoxLotteryItemTable.Find(OrEmpty(lottery_).boxLotteryItemCode);
}
void UIBoxLotteryWindow::Setup(std::uint32_t boxCode) {
    OnClickClosePanel();
    if (boxCode == boxCode_ && isKnown_)
        return Refresh();
    boxCode_ = boxCode;
    isKnown_ = false;
    lottery_ = nullptr;
    left_ = 0;
    items_.clear();
    for (const auto& box : Boxes())
        if (box.isFirst && !lottery_)
            lottery_ = &box;
    LoadPicture();
    Refresh();
    Start(Look());
}
void UIBoxLotteryWindow::LoadPicture() {
    texBackGround->texture = {};
    picture_ = LoadHandle<Texture>::Make();
    picture_->OnResult = {this, [this](Shared<Texture> picture) { texBackGround->texture = std::move(picture); }};
    ResourcesManager::GetInstance().LoadBoxLotteryBackGroundTexture(boxCode_, picture_);
}
void UIBoxLotteryWindow::Take(std::uint32_t lotteryCode, std::uint32_t left, const BoxItems& items) {
    lottery_ = nullptr;
    for (const auto& box : Boxes())
        if (box.lotteryCode == lotteryCode)
            lottery_ = &box;
    left_ = left;
    items_.clear();
    for (const auto& item : items)
        items_[item.lineupcode] = item.lastcount;
    isKnown_ = static_cast<bool>(lottery_);
}
bool UIBoxLotteryWindow::ArePickupsGone() const {
    bool hasPickups = false;
    for (const auto& line : Lines())
        if (const auto item = items_.find(line.lineupcode); line.pickup && item != items_.end()) {
            hasPickups = true;
            if (item->second)
                return false;
        }
    return hasPickups;
}

bool UIBoxLotteryWindow::CanUse() const {
    return isKnown_ && lottery_ && Conditions::IsConditionalExpression(lottery_->cexpressCode);
}
static const char* WhyClosed(Conditions::eConditionalExpressionType obstacle) {
    return obstacle == Conditions::eConditionalExpressionType::Time ? "DIC_BOXLOTTERY_ERROR_TIME"
                                                                    : "DIC_BOXLOTTERY_ERROR_OTHER";
}
void UIBoxLotteryWindow::Refresh() {
    const auto& lottery = OrEmpty(lottery_);
    const auto& inventory = Norwend::Models::ItemInventoryModel::Get();
    const std::uint32_t owned =
        DataUtility::IsPaymentStone(lottery.priceCode)
            ? inventory.GetPaymentStoneCount()
            : static_cast<std::uint32_t>(std::max(inventory.GetPossessionCount(lottery.priceCode), 0));
    const std::uint32_t affordable = lottery.priceCount ? owned / lottery.priceCount : 0;
    const bool canUse = CanUse(), isEmpty = isKnown_ && !left_;
    const char* closed = WhyClosed(Conditions::GetConditionalExpressionType(lottery.cexpressCode));
    const bool canReset = canUse && lottery.nextLotterycode && (isEmpty || ArePickupsGone());
    labTitle->text = lottery.description.Str();
    labLeft->text = isKnown_ ? AmountText(left_) : TextOf("DIC_CMN_EMPTY_NUM");
    WhyGrey::EnableButton(btnRsetBox, canReset,
                          !canUse                   ? closed
                          : lottery.nextLotterycode ? "DIC_WHY_BOX_LATER"
                                                    : "DIC_WHY_BOX_LAST");
    btnLineupReset->GetObject().SetActive(canReset);
    buyRoot->SetActive(!(isEmpty && !lottery.nextLotterycode));
    labWhiteOut->SetActive(isEmpty && !lottery.nextLotterycode);
    const std::uint32_t most[] = {1, lottery.onceSetlottery, lottery.onceMaxlottery};
    for (std::uint32_t i = 0; i < buys.size(); ++i) {
        const bool isBurst = i == enum_boxlottery_buy_type::burst;
        const std::uint32_t count = std::max(std::min({most[i], left_, affordable}), 1u);
        const bool seeksPickup = !ArePickupsGone() && std::any_of(Lines().begin(), Lines().end(),
                                                                  [](const auto& line) { return line.pickup; });
        buys[i].Show(
            !isBurst ? FormatText(TextOf("DIC_BOXLOTTERY_BASE_BTN_BUY_COUNT"), count)
                     : TextOf(seeksPickup ? "DIC_BOXLOTTERY_BASE_BTN_BUY_PICK" : "DIC_BOXLOTTERY_BASE_BTN_BUY_LIMIT"),
            lottery.priceCode, isBurst ? 0 : count * lottery.priceCount);
        WhyGrey::EnableButton(buys[i].button, canUse && left_ && owned >= lottery.priceCount,
                              !canUse ? closed
                              : left_ ? "DIC_WHY_LACKING"
                                      : "DIC_WHY_BOX_EMPTY");
    }
    icoCurrency->GetObject().SetActive(static_cast<bool>(lottery_));
    icoCurrency->Setup(ItemTableHelper::GetItemData(lottery.priceCode, true));
    labCurrency->text = lottery_ ? AmountText(owned) : std::string();
    ShowTime();
}
void UIBoxLotteryWindow::ShowTime() {
    const std::uint32_t code = OrEmpty(lottery_).cexpressCode;
    const DateTime start = Conditions::GetStartTime(code), end = Conditions::GetEndTime(code), none;
    objTimeRoot->SetActive(code && (start != none || end != none) && !IsEndless(end));
    labTime->text = start == none ? FormatText(TextOf("DIC_BOXLOTTERY_BASE_MSG_TIME_AFTER"), end)
                    : end == none ? FormatText(TextOf("DIC_BOXLOTTERY_BASE_MSG_TIME_BEFORE"), start)
                                  : FormatText(TextOf("DIC_BOXLOTTERY_BASE_MSG_TIME_BETWEEN"), start, end);
}

Routine UIBoxLotteryWindow::Look() {
    isAwaiting_ = true;
    const auto answer = LotteryModel::AskBox(boxCode_);
    co_await answer;
    isAwaiting_ = false;
    using Obstacle = Conditions::eConditionalExpressionType;
    const Obstacle obstacle = Conditions::GetConditionalExpressionType(OrEmpty(lottery_).cexpressCode);
    if (lottery_ && obstacle != Obstacle::None) {
        boxCode_ = 0;
        CommonDialogManager::Open_Ok(TextOf(WhyClosed(obstacle)));
        co_return Close();
    }
    if (answer.Worked({}, "DIC_BOXLOTTERY_BASE_MSG_ERROR")) {
        const auto& [result, box, lottery, resets, left, items] = *answer;
        resets_ = resets;
        Take(lottery, left, items);
    }
    Refresh();
}

// ---- Drawing

bool UIBoxLotteryWindow::MayUse() const {
    if (isKnown_ && lottery_ && !CanUse())
        CommonDialogManager::Open_Ok(TextOf("DIC_BOXLOTTERY_BASE_MSG_CPERROR"));
    return CanUse();
}
void UIBoxLotteryWindow::OnClickBuyOne() {
    Buy(enum_boxlottery_buy_type::oneshot);
}
void UIBoxLotteryWindow::OnClickBuySet() {
    Buy(enum_boxlottery_buy_type::setbuy);
}
void UIBoxLotteryWindow::OnClickBuyBurst() {
    Buy(enum_boxlottery_buy_type::burst);
}
void UIBoxLotteryWindow::Buy(std::uint32_t type) {
    if (MayUse())
        Start(Draw(type));
}

// Few draws are shown one by one, of many only what is featured. All the rest stands in a list.
Routine UIBoxLotteryWindow::Draw(std::uint32_t type) {
    isAwaiting_ = true;
    const auto answer = LotteryModel::DrawFromBox(boxCode_, type);
    co_await answer;
    isAwaiting_ = false;
    if (!answer.Worked({}, "DIC_BOXLOTTERY_BASE_MSG_ERROR"))
        co_return;
    const auto& [result, box, drawn, lottery, count, left, items, excluded, changed] = *answer;
    left_ = left;
    Items pickups;
    const auto lines = Lines();
    for (const auto& change : changed) {
        const std::uint32_t before = std::exchange(items_[change.lineupcode], change.lastcount);
        const std::uint32_t won = std::min(before - std::min(before, change.lastcount), count);
        const auto line = std::find_if(lines.begin(), lines.end(),
                                       [&](const auto& one) { return one.lineupcode == change.lineupcode; });
        if (line != lines.end() && line->pickup)
            pickups.insert(pickups.end(), won, {line->itemCode, line->itemCount});
    }
    Refresh();
    Counts all;
    for (const auto& item : items)
        all[item.itemcode] += item.count;
    const std::string title = FormatText(TextOf("DIC_BOXLOTTERY_BASE_TITLE_GET_BOX"), count);
    if (count <= uitNecessaryStage || (count <= uitPickupStage && !pickups.empty()))
        co_return PlayResult(items, excluded, {}, title);
    if (!pickups.empty())
        co_return PlayResult(pickups, excluded, all, title);
    ShowItems(all, title);
    if (!excluded.empty())
        CommonDialogManager::Open_Ok(TextOf("DIC_CMN_ITEM_GET_INVENTORY_SEND_GIFTBOX_MESSAGE2"));
}
void UIBoxLotteryWindow::PlayResult(const Items& items, const Items& excluded, const Counts& then,
                                    const std::string& title) {
    const auto packed = [](const Items& things) {
        UILotteryResult::Items packs;
        for (const auto& thing : things)
            packs.push_back({thing.itemcode, thing.count, 0, {}});
        return packs;
    };
    const auto play = [=](UILotteryResult& window) {
        window.ActionOnClosed = {&window, [=](WindowBase& closed) {
                                     closed.ClearAction();
                                     if (!WayBack::IsBarred(closed))
                                         ShowItems(then, title);
                                 }};
        window.Play(0, NorwendData::LOTTERY_CATEGORY::SPECIAL, packed(items), packed(excluded), "");
    };
    WindowManager::PerformedToCreateAndWindow<UILotteryResult>(play);
}
void UIBoxLotteryWindow::ShowItems(const Counts& items, const std::string& title) {
    using Window = UIInstanceDungeonResultWindow;
    if (!items.empty())
        WindowManager::CreateAndOpen<Window>([=](Window& window) { window.Setup(items, title); });
}

// ---- The next box

void UIBoxLotteryWindow::OnClickResetBox() {
    if (MayUse())
        CommonDialogManager::Open_YesNo(TextOf("DIC_BOXLOTTERY_BASE_MSG_RESET_QUESTION"),
                                        {this, [this] { Start(FillAnew()); }});
}
Routine UIBoxLotteryWindow::FillAnew() {
    isAwaiting_ = true;
    const auto answer = LotteryModel::FillBoxAnew(boxCode_);
    co_await answer;
    isAwaiting_ = false;
    if (!answer.Worked({}, "DIC_BOXLOTTERY_BASE_MSG_ERROR"))
        co_return;
    const auto& [result, box, before, lottery, resets, left, items] = *answer;
    const std::uint32_t bonus = OrEmpty(lottery_).nextBonuscode;
    Counts got;
    for (const auto& item : Tables2().BoxLotteryBonusTable.Find(bonus))
        got[item.itemCode] += item.itemCount;
    if (bonus)
        ShowItems(got, TextOf("DIC_BOXLOTTERY_BASE_TITLE_GET_RBONUS"));
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_BOXLOTTERY_BASE_MSG_RESETED"));
    resets_ = resets;
    Take(lottery, left, items);
    Refresh();
}

// ---- More about it

void UIBoxLotteryWindow::OnClickViewLineup() {
    if (!isKnown_)
        return;
    panels[0].SetActive(true);
    lineup->ShowLeft(FormatText(TextOf("DIC_BOXLOTTERY_LINE_SUBTITLE"), resets_ + 1,
                                ItemTableHelper::GetItemData(lottery_->priceCode, true).Name.Str()),
                     Lines(), items_);
}
void UIBoxLotteryWindow::OnClickViewAllLineup() {
    panels[1].SetActive(true);
    allLineup->Show(Boxes());
}
void UIBoxLotteryWindow::OnClickViewResetBonus() {
    panels[2].SetActive(true);
    resetBonus->Show(Boxes());
}
void UIBoxLotteryWindow::OnClickLineupReset() {
    OnClickClosePanel();
    OnClickResetBox();
}
void UIBoxLotteryWindow::OnClickClosePanel() {
    for (auto& panel : panels)
        panel.SetActive(false);
}
void UIBoxLotteryWindow::OnClickHelp() {
    const std::uint32_t page = OrEmpty(lottery_).webZodo;
    UIWebViewWindow::OpenWindow(
        UIWebView::GetUrl(UIWebViewUrlType::Lottery, page ? std::to_string(page) : std::string(), true));
}
void UIBoxLotteryWindow::OnClickClose() {
    OnClickClosePanel();
    Close();
}
