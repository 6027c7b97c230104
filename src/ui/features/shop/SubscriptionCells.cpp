/*
 * Fills the small parts of the subscription windows from master data: the tab of a pass, a boost
 * it brings, the rewards of one day and the time it has left. Each Setup sets the visibility of
 * its optional parts both ways, so a cell can be filled again with other data without keeping
 * marks from before. Only the tab keeps what it was given, because it hands its data to the
 * callback when clicked.
 */
#include "SubscriptionCells.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/IconData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackBoostItem.h"
#include "masterdata/SubscriptionBoostData.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UISubscriptionInfoTab);
COMPONENT(UISubscriptionActiveBuffCell);
COMPONENT(UISubscriptionDistributeCell);
COMPONENT(UISubscriptionTime);

void UISubscriptionInfoTab::Setup(TabState state, Data data, bool isSelected, const Callback<Data>& onClickCallback) {
    // Separate bits of pickupState: 1 shows the first label, 2 the second, 3 both and 0 neither.
    constexpr std::uint32_t kNew = 1, kRecommended = 2;
    data_ = data;
    onClickCallback_ = onClickCallback;
    // The data itself must not be null, but its shop item may be missing; an empty record then
    // fills the name and icon.
    const auto& offer = OrEmpty(data->shopItem);
    nameLabel->text = offer.name.Str();
    itemIcon->Setup(offer);
    UIUtility::SetActive(newLabelWidget, offer.pickupState & kNew);
    UIUtility::SetActive(recommendedLabelWidget, offer.pickupState & kRecommended);
    UIUtility::SetActive(subscribingRootObject, state == TabState::Subscribing);
    UIUtility::SetActive(purchasableRootObject, state == TabState::Purchasable);
    UIUtility::SetActive(selectMark, isSelected);
}

void UISubscriptionActiveBuffCell::Setup(const NorwendData::SubscriptionBoostData& data) {
    const auto boost = StackedItemBoostTableHelper::GetStackBoostItem(data.stackItemCode);
    // Without a boost for this code the whole cell is hidden. Setting it on both outcomes brings a
    // hidden cell back when it is next filled with a known one.
    UIUtility::SetActive(*this, static_cast<bool>(boost));
    if (!boost)
        return;
    NorwendData::IconData picture;
    picture.type = data.iconType;
    picture.code = data.activeIconCode;
    label->text = FormatText(TextOf("DIC_SUBSCRIPTION_ACTIVE_BOOST_BUFF_FORMAT"), boost->description.Str());
    icon->Set(picture);
}

// A received day is only to be looked at.
void UISubscriptionDistributeCell::Setup(const Day& day) {
    // Days count from 0 in the data and from 1 on screen, so day 0 reads as 1.
    dayLabel->text = FormatText(TextOf("DIC_SUBSCRIPTION_DISTRIBUTE_DAY_FORMAT"), day.day + 1);
    UIUtility::SetActive(highlightObject, day.isNextReceive);
    UIUtility::SetActive(receivedObj, day.isReceived);
    UIUtility::SetActive(disableMaskObj, day.isReceived);
    // Goes by icons rather than items: with two items the first two icons are filled and the
    // others hidden. The test before the access keeps the index inside the list.
    for (std::size_t i = 0; i < distributeItemIcons.size(); ++i) {
        auto& icon = distributeItemIcons[i];
        UIUtility::SetActive(icon, i < day.items.size());
        if (i >= day.items.size())
            continue;
        ItemDetails::ShowReward(icon, day.items[i].itemCode, day.items[i].count);
        icon.ShowCollider = !day.isReceived;
    }
}

void UISubscriptionTime::ShowRest(const Rest& rest) {
    // With the default limit, 400 days show days alone, 12 days and 5 hours show both, 5 hours and
    // 20 minutes show those two, and below an hour only minutes are left. ShowEnd passes a rest of
    // 0 and so ends on 0 minutes. The limit has to be tested first, as such a rest also has days.
    timeLabel->text =
        rest.TotalDays >= unlimitedDay ? FormatText(TextOf("DIC_SUBSCRIPTION_REMAIN_TIME_FORMAT_4"), rest.TotalDays)
        : rest.TotalDays ? FormatText(TextOf("DIC_SUBSCRIPTION_REMAIN_TIME_FORMAT_1"), rest.TotalDays, rest.Hours)
        : rest.Hours     ? FormatText(TextOf("DIC_SUBSCRIPTION_REMAIN_TIME_FORMAT_2"), rest.Hours, rest.Minutes)
                         : FormatText(TextOf("DIC_SUBSCRIPTION_REMAIN_TIME_FORMAT_3"), rest.Minutes);
}
