#include "UINorwendFacilityListingShopInfo.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendFacilityListingShopInfo);

void UINorwendFacilityListingShopInfo::Set(bool isSale, std::uint64_t closesAt) {
    UIUtility::SetActive(saleObject, isSale);
    UIUtility::SetActive(gachaObject, !isSale);
    UIUtility::SetActive(listingShopRemainingTime, closesAt != 0);
    listingShopRemainingTime->OnExpired = closesAt ? OnClosed : Callback<>();
    listingShopRemainingTime->Set(closesAt);
}

// Beside what the player is told meanwhile.
void UINorwendFacilityListingShopInfo::OnLateFrame() {
    sign->SetLocalPosition({});
    UINorwendFacilitySpeechBalloon::OnLateFrame();
    GiveWay(*sign, *listingShopRemainingTime, HangingMarks::Rank::Sign);
}
