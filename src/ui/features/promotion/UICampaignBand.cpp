/*
 * Shows the text of a sale and counts down to its end in a coroutine. SetUp fixes the end and
 * starts the count through OnShown, which also takes it up again after the band was hidden. When
 * the time is over, EndSale sets a flag that TellEnd reads and clears. A second component shows a
 * guild's name and flag.
 */
#include "UICampaignBand.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CampaignData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Campaigns.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Models::CampaignModel;
using Norwend::Zoz::CampaignTableHelper;

using Norwend::Zoz::TextOf;

COMPONENT(UICampaignBand);
COMPONENT(UISimplePlayerGuildInfo);

static std::string SaleText(const NorwendData::CampaignData& data) {
    if (data.Type == NorwendData::CampaignType::SmithingProductLevel)
        return TextOf("DIC_CAMPAIGN_SMITHING_PRODUCT");
    // A rate equal to the standard is told in points, not as a discount.
    return data.Rate < CampaignTableHelper::RateStandard ? CampaignTableHelper::GetDiscountString(data.Rate)
                                                         : CampaignTableHelper::GetPointString(data.Rate);
}

void UICampaignBand::ActivateAndSetUp(NorwendData::CampaignType type, std::uint64_t checkValue) {
    SetUp(CampaignModel::Get().GetNowData(type, checkValue));
}

void UICampaignBand::SetUp(Ptr<const Data> data) {
    isTimeLimitOver_ = false;
    end_ = data ? CampaignTableHelper::GetCampaignEndTime(Norwend::Zoz::TableTimeNow(), *data) : std::nullopt;
    // A campaign for which no end time is found is hidden just like a missing one.
    GetObject().SetActive(static_cast<bool>(end_));
    if (!end_)
        return;
    UIUtility::SetActive(saleAfterLabel, true);
    saleTextLabel->text = SaleText(*data);
    // Called directly because the band may be visible already, and then no new showing would start
    // the count.
    OnShown();
}

bool UICampaignBand::TellEnd(OrNull<UICampaignBand> band, const Callback<>& next) {
    // Reads and clears the flag in one step, so a second call returns false and the caller goes
    // on. A missing band is ruled out first.
    if (!band || !std::exchange(band->isTimeLimitOver_, false))
        return false;
    CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_CAMPAIGN_TIME_LIMIT_OVER"), next);
    return true;
}

void UICampaignBand::OnShown() {
    textUpdateRoutine_.Stop();
    // The remaining time is worked out anew from end_, so time spent hidden is counted.
    if (end_ && !isTimeLimitOver_ && IsShown())
        textUpdateRoutine_ = Start(CountDown(end_->SecondsSince(Norwend::Zoz::TableTimeNow())));
}

// By the minute, in the last hour by the second.
Routine UICampaignBand::CountDown(double remaining) {
    constexpr double kHour = 3600;
    if (remaining < 0) {
        // Comes before the hiding, as that can lead to OnHidden, which stops this very routine.
        EndSale();
        GetObject().SetActive(false);
        co_return;
    }
    while (remaining >= 0) {
        UIUtility::SetLabelText(saleTimeLimitLabel, CampaignTableHelper::GetTimeLimitString(remaining));
        // From 3650 seconds the next value is 3590, and from there it goes by single seconds.
        // Exactly 3600 still takes a step of 60.
        const float step = remaining < kHour ? 1.0f : 60.0f;
        co_await Seconds(step);
        remaining -= step;
    }
    UIUtility::SetActive(saleAfterLabel, false);
    EndSale();
}

void UICampaignBand::EndSale() {
    isTimeLimitOver_ = true;
    // Without an end, OnShown does not start the count again.
    end_.reset();
    CampaignModel::Get().AcquisitionNowData();
}

void UISimplePlayerGuildInfo::Setup(const std::string& name, Ptr<const NorwendData::GuildFlagData> flagData) {
    guildName->text = name;
    if (flagData && flagData->icon)
        guildFlagIcon->Set(*flagData->icon);
    else
        guildFlagIcon->Clear();
}
