#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "models/lottery/LotteryInfo.h"

class UIItemDataIcon;

// Something that a lottery may give.
class UILotteryPurchaseConfirmItemCell : public NorwendBehaviour {
public:
    using Info = Norwend::Zoz::LotteryItemInfo;
    Event<std::uint64_t> OnTapCell;  // its code

    void SetUp(const Info& info);
    // Lotteries for those whom the player has, or hasn't, can't give the others.
    void SetUp(std::uint32_t lotteryType, const Info& info);
    void SetDisableFilter(bool isDisabled);

private:
    void OnClickCell();
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> filter{"filter"}, newSprite{"newSprite"}, pickupSprite{"pickupSprite"};
    Handler onClickCell_{"OnClickCell", this, &UILotteryPurchaseConfirmItemCell::OnClickCell, Absent};
    std::uint64_t itemCode_ = 0;
    bool isDisabled_ = false;
};
