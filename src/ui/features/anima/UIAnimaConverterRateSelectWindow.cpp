#include "UIAnimaConverterRateSelectWindow.h"

#include "UIAnimaConverterAnimaSelectWindow.h"
#include "UIAnimaConverterSetWindow.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ConvertAnimaData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/anima/AnimaConverterModel.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaConverterRateCell);
COMPONENT(UIAnimaConverterRateSelectWindow);

using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::Models::AnimaConverterModel;

void UIAnimaConverterRateCell::Setup(const Rate& rateData, bool unlock, std::size_t place) {
    cellRateData_ = rateData;
    UIUtility::SetActive(unLockObj, unlock);
    UIUtility::SetActive(lockObj, !unlock);
    if (!unlock) {
        unLockLevelLabel->text = FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_UNLOCK_LEVEL"),
                                            rateData ? rateData->facilityLevel : place + 1);
        return;
    }
    const auto rarity = [](std::uint32_t value) {
        return FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_RARITY"), value);
    };
    const auto count = [](std::uint32_t value) {
        return FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_CONUT"), value);
    };
    beforeRarityLabel->text = rarity(rateData->beforeRarity);
    beforeCountLabel->text = count(rateData->beforeCount);
    afterRarityLabel->text = rarity(rateData->afterRarity);
    afterCountLabel->text = count(rateData->afterCount);
    const auto owned = UIAnimaConverterAnimaSelectWindow::MostOwned(rateData->beforeRarity);
    ownedLabel->text = owned.count
                           ? FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_OWNED"), owned.count, owned.whose)
                           : TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_CELL_OWNED_NONE");
    UIUtility::SetActive(recommendIcon, rateData->recommendation != 0);
}

// ---- The list

static std::uint32_t RenewPrice() {
    return GameSettingsHelper::Get<std::uint32_t>("DIRECTBUY_SHOPCODE_RESET_ANIMA_CONVERT_LIST", 1, "0");
}

void UIAnimaConverterRateSelectWindow::Setup(std::uint64_t serial, const Facility& data) {
    facilitySerial_ = static_cast<std::uint32_t>(serial);
    facility_ = data;
    renewPriceLabel->text = AmountText(RenewPrice());
    remainTimeLavel->text = "";
    rateChangeTime_ = 0;
    countdown_.Stop();
    UIUtility::SetActive(cellArea, false);
    RequestList(false, false);
}
void UIAnimaConverterRateSelectWindow::RequestList(bool renew, bool announces) {
    isShowChangedDialog_ = announces;
    AnimaConverterModel::Get().OnSendAnimaConverterRateList(facilitySerial_, renew);
}

void UIAnimaConverterRateSelectWindow::OnRecvAnimaConverterRateList(std::uint32_t facilitySerial,
                                                                    std::uint64_t changeTime,
                                                                    const std::vector<std::uint32_t>& candidateCodes) {
    if (facilitySerial != facilitySerial_ || !facility_)
        return;
    if (std::exchange(isShowChangedDialog_, false))
        CommonDialogManager::Open_Ok(TextOf("DIC_ANIMA_CONVERTER_RENEW_LIST_COMPLETE"));
    rateChangeTime_ = changeTime;
    constexpr std::size_t LIST_MAX = 4;
    std::vector<Rate> rates;
    for (std::size_t i = 0; i < std::min(candidateCodes.size(), LIST_MAX); ++i)
        rates.push_back(ConvertAnimaTableHelper::Get(candidateCodes[i]));
    std::size_t place = 0;
    UIUtility::SetActive(cellArea, true);
    cells_.Show(cellArea, uiAnimaConverterRateCellBase, rates, [&](UIAnimaConverterRateCell& cell, const Rate& rate) {
        cell.OnSelect = {this, &UIAnimaConverterRateSelectWindow::OpenAnimaConverterSetWindow};
        cell.Setup(rate, rate && facility_->effectValue >= rate->facilityLevel, place++);
    });
    countdown_.Stop();
    countdown_ = Start(RateChangeTimeCorutine());
}

// ---- Until there are others

void UIAnimaConverterRateSelectWindow::OnShown() {
    Follow(AnimaConverterModel::Get().OnRecvAnimaConverterRateDict,
           &UIAnimaConverterRateSelectWindow::OnRecvAnimaConverterRateList);
    isShowChangedDialog_ = false;
    if (rateChangeTime_)
        countdown_ = Start(RateChangeTimeCorutine());
}

// A list that is old already when it comes is asked for again, but not without a pause.
Routine UIAnimaConverterRateSelectWindow::RateChangeTimeCorutine() {
    constexpr float TIMER_INTERVAL = 0.5f, kPause = 10;
    if (!UpdateRemainTime())
        co_await Seconds(kPause);
    while (UpdateRemainTime())
        co_await Seconds(TIMER_INTERVAL);
    RequestList(false, true);
}
bool UIAnimaConverterRateSelectWindow::UpdateRemainTime() {
    const std::uint64_t now = GameTime::UnixTimeNow();
    const std::uint64_t minutes = rateChangeTime_ > now ? (rateChangeTime_ - now) / 60 : 0;
    remainTimeLavel->text =
        minutes < 60 ? FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_REMAIN_MIN_FORMAT"), minutes)
                     : FormatText(TextOf("DIC_ANIMA_CONVERTER_RATE_SELECT_REMAIN_HOUR_FORMAT"), minutes / 60);
    return rateChangeTime_ > now;
}

void UIAnimaConverterRateSelectWindow::OnClickRenew() {
    const std::uint32_t price = RenewPrice();
    if (!CheckStones(price))
        return;
    const Callback<> buy(this, [this] { RequestList(true, true); });
    WindowManager::CreateAndOpen<CommonPurchaseDialog>(
        [=](CommonPurchaseDialog& dialog) { dialog.CommmonStoneSetUp(price, LayerUtility::GuiFront, buy); });
}

void UIAnimaConverterRateSelectWindow::OpenAnimaConverterSetWindow(const Rate& rate) {
    using Set = UIAnimaConverterSetWindow;
    WindowManager::CreateAndOpen<Set>({this,
                                       [this, rate](Set& window) {
                                           window.Setup(facilitySerial_, facility_, rate, true);
                                           Close();
                                       }},
                                      WindowIndex::AnimaConverterRateSelectWindow);
}
