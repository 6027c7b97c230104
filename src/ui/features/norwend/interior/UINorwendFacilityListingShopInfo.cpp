/*
 * Keeps the salesman's sign over him and shows whether he has a sale or a gacha, with the time
 * left. Set chooses the contents; OnLateFrame works out the place afresh in each frame, after the
 * base class has done its own placing.
 */
#include "UINorwendFacilityListingShopInfo.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendFacilityListingShopInfo);

void UINorwendFacilityListingShopInfo::Set(bool isSale, std::uint64_t closesAt) {
    UIUtility::SetActive(saleObject, isSale);
    UIUtility::SetActive(gachaObject, !isSale);
    UIUtility::SetActive(listingShopRemainingTime, closesAt != 0);
    // Replaced on every call, so an offer without an end (0) doesn't keep the callback of an
    // earlier one.
    listingShopRemainingTime->OnExpired = closesAt ? OnClosed : Callback<>();
    listingShopRemainingTime->Set(closesAt);
}

// Over him, also where his words stand aside, and clear of what the player is told. Where that leaves no room near him,
// it waits.
void UINorwendFacilityListingShopInfo::OnLateFrame() {
    constexpr float kNear = 60;
    constexpr Vector3 kOutOfSight{0, 5000, 0};
    sign->SetLocalPosition({});
    UINorwendFacilitySpeechBalloon::OnLateFrame();
    const auto salesman = PlaceOver(UIHeight);
    // The sign's place is relative to this object: with the salesman at 300, an offset of 20 and
    // this object at 250, x is 70.
    const Vector3 home(salesman ? salesman->x + uiOffsetX - GetObject().LocalPosition().x : 0, 0, 0);
    sign->SetLocalPosition(home);
    GiveWay(*sign, *listingShopRemainingTime, HangingMarks::Rank::Sign);
    const bool isTold = IsSomebodySpeaking() || WindowManager::IsActiveWindow(WindowIndex::RealTimeTalkBalloon);
    if (isTold && (sign->LocalPosition() - home).Length() > kNear)
        sign->SetLocalPosition(kOutOfSight);
}
