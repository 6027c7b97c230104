/*
 * Plays a draw worked out from the tables, or buys a lottery on sale many times and counts what
 * came. OnClickPlay gives the items from Draw to the result window. BuyLottery starts the routine
 * BuyAll, which sends one request at a time and waits until OnBuyResult or OnBuyResultError moves
 * state_ away from Buying. The answers gather in bought_, which ShowResults groups into rows with
 * their rates. The reset buttons clear settings or send commands, and the latter then ask the
 * models for fresh data.
 */
#include <algorithm>
#include <map>

#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/lottery/LotteryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_bought_lottery_pack_item_bonustype.h"
#include "ui/features/lottery/UILotteryResult.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Items = LotteryModel::Items;
using Bonus = Norwend::Network::mission_protocol::enum_bought_lottery_pack_item_bonustype;

// A thing that a run has drawn: how often, and how many at once.
class UIDebugLotteryResultCell : public NorwendBehaviour {
public:
    // One row of the results. ofAll is the number of things drawn in the whole run, the same in
    // each row, and times is measured against it.
    struct Drawn {
        std::uint64_t itemCode = 0;
        std::uint32_t amount = 0, times = 0, ofAll = 0;
    };
    void Set(const Drawn& drawn);

private:
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, emissionCountLabel{"emissionCountLabel"},
        totalCountLabel{"totalCountLabel"}, emissionRateLabel{"emissionRateLabel"};
};
COMPONENT(UIDebugLotteryResultCell);

void UIDebugLotteryResultCell::Set(const Drawn& drawn) {
    const auto item = ItemTableHelper::GetItemData(drawn.itemCode, true);
    // With an amount of 10 drawn 3 times among 60 things, the cell shows x10, 3 times, 30 in total
    // and 5%.
    itemIcon->SetupWithReceiveCount(item, drawn.times * drawn.amount);
    itemNameLabel->text = FormatText("{0}x{1}", item.Name.Str(), drawn.amount);
    emissionCountLabel->text = FormatText("{0}回", drawn.times);
    totalCountLabel->text = FormatText("計{0}個", drawn.times * drawn.amount);
    // Divided as floats: between whole numbers 3 / 60 would be 0.
    emissionRateLabel->text =
        FormatText("{0:0.#####}%", static_cast<float>(drawn.times) / static_cast<float>(drawn.ofAll) * 100);
}

// Draws from lotteries: on paper, by the chances of the tables, or really and many times, to see what comes of it.
class UIDebugLottery : public UIDebugPageBase {
private:
    using Drawn = UIDebugLotteryResultCell::Drawn;
    void OnShown() override;
    void OnOpen() override;
    void ShowLotteries();
    void OnClickPlay();
    static Items Draw(const NorwendData::LotteryData& lottery);

    void BuyLottery();
    Routine BuyAll(LotteryInfo lottery, int count);
    void OnBuyResult(std::uint64_t, const Items& items);
    // Needs no check of state_, because BuyAll sets it to Buying again before each request.
    void OnBuyResultError() { state_ = State::Failed; }
    void ShowResults();
    void OnCloseResults() { resultRoot->SetActive(false); }
    void OnClickResetFlagGacha();
    void OnClickResetStepupGacha();
    void ShowBought(const ShopModel::Shop& shop);
    void OnClickResetFlagShop();

    Bound<UIDebugList> lotteryList{"lotteryList"}, lineupList{"lineupList"}, boughtList{"boughtList"};
    Bound<InputField> DrawCountInput{"DrawCountInput"};
    Bound<SceneObject> resultRoot{"resultRoot"};
    Bound<CarouselTableView> resultTable{"resultTable"};
    Template<UIDebugLotteryResultCell> resultCell{"resultCell"};
    using Me = UIDebugLottery;
    Handler onPlay_{"OnClickPlay", this, &Me::OnClickPlay}, onBuy_{"BuyLottery", this, &Me::BuyLottery},
        onClose_{"OnCloseResults", this, &Me::OnCloseResults},
        onReset_{"OnClickResetFlagGacha", this, &Me::OnClickResetFlagGacha},
        onResetSteps_{"OnClickResetStepupGacha", this, &Me::OnClickResetStepupGacha},
        onResetShop_{"OnClickResetFlagShop", this, &Me::OnClickResetFlagShop};
    // Links the routine with the model's events: BuyAll sets Buying and waits, the two handlers
    // set Bought or Failed.
    enum class State { Idle, Buying, Bought, Failed } state_ = State::Idle;
    Items bought_;  // without bonuses
    TableRows<Drawn, UIDebugLotteryResultCell> rows_;
};
COMPONENT(UIDebugLottery);

void UIDebugLottery::OnShown() {
    auto& model = LotteryModel::Get();
    Follow(model.OnChangeLotteryCategoryDict, &Me::ShowLotteries);
    Follow(model.OnBuyResult, &Me::OnBuyResult);
    Follow(model.OnBuyResultError, &Me::OnBuyResultError);
    // The shop is asked for in OnOpen and after a reset; ShowBought fills boughtList when it has
    // come.
    Follow(ShopModel::Get().OnResponcedOpen, &Me::ShowBought);
    resultRoot->SetActive(false);
}
void UIDebugLottery::OnOpen() {
    std::vector<UIDebugList::Row> rows;
    // lotteryList holds all lotteries of the tables, on sale or not, since a draw on paper needs
    // no more than their data. lineupList has just those that the model offers.
    for (const auto& [code, lottery] : Tables().LotteryTable)
        if (lottery)
            rows.push_back({lottery->name.Str(), lottery->lotteryCode});
    lotteryList->Show(rows);
    if (!rows.empty())
        lotteryList->Choose(rows.front());
    // Shows what the model has by now; the request below leads here again through
    // OnChangeLotteryCategoryDict if it brings a change.
    ShowLotteries();
    LotteryModel::Get().RequestPreparationLotteryPacks();
    if (NetworkManager::ExistSender())
        ShopModel::Get().RequestOpenShop(GameSettingsHelper::MenuShopCode());
}
// What is on sale now. A run goes on with the one that it has begun with.
void UIDebugLottery::ShowLotteries() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& lottery : LotteryModel::Get().GetLotteryInfoList(LotteryModel::Category::SPECIAL))
        rows.push_back({OrEmpty(lottery.Data).name.Str(), lottery.code});
    // BuyAll may still be at work, so neither the rows nor the choice are touched under it.
    if (IsRunning())
        return;
    // A copy, because Show clears chosen.
    const auto before = lineupList->chosen;
    lineupList->Show(rows);
    // The old choice comes back if a row with the same name and code is still there, otherwise the
    // first is taken. With no rows nothing is chosen, and BuyLottery then does nothing.
    if (const bool isThere = before && Contains(rows, *before); !rows.empty())
        lineupList->Choose(isThere ? *before : rows.front());
}

// ---- On paper

void UIDebugLottery::OnClickPlay() {
    const auto lottery = lotteryList->chosen ? LotteryTableHelper::GetLotteryData(lotteryList->chosen->code) : nullptr;
    if (!lottery)
        return;
    const Items items = Draw(*lottery);
    // Empty when no draw has given anything and the lottery has no bonuses either.
    if (items.empty())
        return CommonDialogManager::Open_Ok("Its chances aren't known.");
    WindowManager::PerformedToCreateAndWindow<UILotteryResult>(
        [code = lottery->lotteryCode, items](UILotteryResult& window) {
            window.Play(code, LotteryModel::Category::SPECIAL, items, {}, "");
        });
}
// Follows the tables: for each entry of lotteryDrawList it draws count times from that entry's
// items, by weight, and puts the fixed bonuses behind them. Items can come more than once, as
// nothing is taken out of chances.
Items UIDebugLottery::Draw(const NorwendData::LotteryData& lottery) {
    Items drawn;
    for (const auto& draw : lottery.lotteryDrawList) {
        const auto chances = LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode);
        // The weights needn't add up to 100; each counts in proportion to their sum.
        int total = 0;
        for (const auto& item : chances)
            total += static_cast<int>(item.probability);
        // A total of 0 means there is nothing to choose from, and the entry is passed over.
        for (std::uint32_t i = 0; total && i < draw.count; ++i) {
            // Takes the weights off one by one until the number falls below zero. With weights 70,
            // 25 and 5, a 72 becomes 2 and then -23, so the second item is drawn; 0 to 69 gives
            // the first and 95 to 99 the third. That is why the weights are cast to int: an
            // unsigned number would never be negative.
            int left = Random::Range(0, total);
            for (const auto& item : chances)
                if ((left -= static_cast<int>(item.probability)) < 0) {
                    drawn.push_back({.item_code = item.itemCode, .item_count = item.itemCount});
                    break;
                }
        }
    }
    // Bonuses don't depend on chance. They are marked as such, like those that OnBuyResult sorts
    // out.
    for (const auto& bonus : lottery.lotteryBonusList)
        drawn.push_back({.item_code = bonus.itemCode, .item_count = bonus.count, .bonustype = Bonus::bonus});
    return drawn;
}

// ---- Really, without a question

void UIDebugLottery::BuyLottery() {
    constexpr int kMost = 100;
    const auto count = ParseNumber<int>(DrawCountInput->Value());
    if (!lineupList->chosen || !count)
        return;
    // A row has just a name and a code, so the lottery itself is looked up again. If it has gone
    // from the sale since, nothing is bought.
    for (const auto& lottery : LotteryModel::Get().GetLotteryInfoList(LotteryModel::Category::SPECIAL))
        if (lottery.code == lineupList->chosen->code)
            return Run("Drawing...", BuyAll(lottery, std::min(*count, kMost)));
}
// The lottery is taken by value: the routine goes on over many answers and counts down its own
// copy, whatever becomes of the model's list meanwhile.
Routine UIDebugLottery::BuyAll(LotteryInfo lottery, int count) {
    bought_.clear();
    // Ends before count when the copy can't be bought any more; what has come until then is still
    // shown.
    for (int i = 1; i <= count && lottery.CanBuy(); ++i) {
        ShowProgress(FormatText("Drawing {0} of {1}...", i, count));
        // Must come before the request, as OnBuyResult passes over an answer that finds another
        // state.
        state_ = State::Buying;
        // If the request isn't made there is no answer to wait for. The run ends here without
        // showing results.
        if (!LotteryModel::Get().RequestBuyLotteryPack(lottery))
            co_return;
        // Goes on when either handler has changed state_, or gives up after kPatience.
        if (!co_await Until([&] { return state_ != State::Buying; }, kPatience))
            throw Ended("The server doesn't answer.");
        if (state_ == State::Failed)
            co_return;  // the player has been told
        // HasLimit counts as 1 or 0, so the number goes down only for a lottery that has a limit.
        lottery.RemainingCount -= lottery.HasLimit;
    }
    ShowResults();
    LotteryModel::Get().RequestPreparationLotteryPacks();  // some are used up, and there may be a next step
}
void UIDebugLottery::OnBuyResult(std::uint64_t, const Items& items) {
    // Purchases made while no run waits don't belong in the results.
    if (state_ != State::Buying)
        return;
    state_ = State::Bought;
    // Bonuses stay out because ShowResults divides by the size of bought_: with 10 things drawn
    // and 2 bonuses, one hit would show as 8.3% instead of 10%.
    std::copy_if(items.begin(), items.end(), std::back_inserter(bought_),
                 [](const auto& item) { return item.bonustype != Bonus::bonus; });
}

// What came most often comes first.
void UIDebugLottery::ShowResults() {
    std::vector<Drawn> results;
    for (const auto& item : bought_) {
        // A thing that was converted counts as what the player got for it, by the first entry of
        // convertitems.
        const bool isConverted = !item.convertitems.empty();
        const std::uint64_t code = isConverted ? item.convertitems[0].item_code : item.item_code;
        const std::uint32_t amount = isConverted ? item.convertitems[0].item_count : item.item_count;
        // The amount is part of the key. An item that came three times as x1 and once as x10 makes
        // two rows, with 75% and 25%.
        auto same = std::find_if(results.begin(), results.end(),
                                 [=](const Drawn& one) { return one.itemCode == code && one.amount == amount; });
        if (same == results.end())
            same = results.insert(same, {code, amount, 0, static_cast<std::uint32_t>(bought_.size())});
        ++same->times;
    }
    // Stable, so rows that came equally often keep the order in which they first appeared.
    std::stable_sort(results.begin(), results.end(), [](const Drawn& a, const Drawn& b) { return a.times > b.times; });
    resultRoot->SetActive(true);
    rows_.Show(*resultTable, resultCell, results,
               [](UIDebugLotteryResultCell& cell, const Drawn& drawn) { cell.Set(drawn); });
}

// ---- What the player has seen and had

void UIDebugLottery::OnClickResetFlagGacha() {
    auto& settings = Config::GetGameConfig();
    // Works on the game's own settings and needs no commands, unlike the resets below.
    settings.FlagGachaAnnouncedDatas.SetValue({});
    settings.FlagGachaAnnouncedDatasForBadge.SetValue({});
    CommonDialogManager::Open_Ok("初期化完了");
}

static constexpr const char* kForgotten = "\n購入フラグを破棄しました。";

// This one and all steps that come after it.
static void ForgetDraws(std::uint64_t code, std::vector<std::string>& commands) {
    const std::string command = FormatText("lottery reset {0}", code);
    if (Contains(commands, command))
        return;  // they lead in a circle
    // Added before the search for later steps, since the list also tells which lotteries have been
    // visited.
    commands.push_back(command);
    // The tables link each step to the one before it, so the next ones are found by searching for
    // this code. With steps 10, 11 and 12, a reset of 10 takes all three, and one of 11 leaves 10
    // alone.
    for (const auto& [next, lottery] : Tables().LotteryTable)
        if (lottery && lottery->prevStepLotteryCode == code)
            ForgetDraws(next, commands);
}
void UIDebugLottery::OnClickResetStepupGacha() {
    if (!lotteryList->chosen)
        return;
    std::vector<std::string> commands;
    ForgetDraws(lotteryList->chosen->code, commands);
    SendCommands(commands, lotteryList->chosen->name + kForgotten);
    // A reset can change which step is on offer, so the lineup is asked for again.
    LotteryModel::Get().RequestPreparationLotteryPacks();
}

void UIDebugLottery::ShowBought(const ShopModel::Shop& shop) {
    std::vector<UIDebugList::Row> rows;
    for (const auto& [category, goods] : ShopModel::GoodsOf(shop))
        for (const auto& item : goods)
            if (item->BuyCount)
                rows.push_back({item->Data->name.Str(), item->Data->shopItemCode});
    boughtList->Show(rows);
}
void UIDebugLottery::OnClickResetFlagShop() {
    if (!boughtList->chosen)
        return;
    SendCommands({FormatText("shop reset {0}", boughtList->chosen->code)}, boughtList->chosen->name + kForgotten);
    // Brings boughtList up to date through ShowBought. Show clears the choice there, so a second
    // reset needs a new one.
    ShopModel::Get().RequestOpenShop(GameSettingsHelper::MenuShopCode());
}
