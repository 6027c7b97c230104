#pragma once
#include "UINorwendFacilitySpeechBalloon.h"
#include "engine/Callback.h"

class UIRemainingTime;

// Over the salesman: what he has, for how long, and now and then what he makes of it.
class UINorwendFacilityListingShopInfo : public UINorwendFacilitySpeechBalloon {
public:
    Callback<> OnEnter, OnClosed;  // what it tells of has ended

    void Set(bool isSale, std::uint64_t closesAt);  // the server's milliseconds; 0: it stays

private:
    void OnLateFrame() override;
    void OnClickEntrance() { OnEnter(); }
    Bound<SceneObject> sign{"sign"};
    Bound<SceneObject> saleObject{"saleObject"}, gachaObject{"gachaObject"};
    Bound<UIRemainingTime> listingShopRemainingTime{"listingShopRemainingTime"};
    Handler onEntrance_{"OnClickEntrance", this, &UINorwendFacilityListingShopInfo::OnClickEntrance};
};
