#include "UINorwendFacilityListingShopInfo.h"

#include "engine/ComponentType.h"
#include "engine/WidgetBounds.h"
#include "ui/features/battle/HangingMarks.h"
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
    const Bounds seen = sign->IsActiveInHierarchy() ? WidgetBounds(*sign, *sign) : Bounds();
    if (IsEmpty(seen))
        return;
    const Vector3 from = seen.Min(), size = seen.Max() - from;
    const Vector2 at(GetObject().LocalPosition());
    const Vector2 place =
        HangingMarks::Place(*listingShopRemainingTime, HangingMarks::Rank::Name, at, {from.x, from.y, size.x, size.y});
    sign->SetLocalPosition(Vector3(place - at));
}
