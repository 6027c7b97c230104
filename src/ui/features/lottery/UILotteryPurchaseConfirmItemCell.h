/*
 * Keeps the item code and the disabled state from the last SetUp(), so that a click can be
 * answered without going back to the row. Disabled cells don't raise OnTapCell.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/lottery/LotteryInfo.h"

class UIItemDataIcon;

// Something that a lottery may give.
class UILotteryPurchaseConfirmItemCell : public NorwendBehaviour {
public:
    using Info = Norwend::Zoz::LotteryItemInfo;
    Callback<std::uint64_t> OnTapCell;  // its code
    void SetUp(const Info& info);

private:
    void SetDisableFilter(bool isDisabled);
    void OnClickCell();
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> filter{"filter"}, newSprite{"newSprite"}, pickupSprite{"pickupSprite"};
    Handler onClickCell_{"OnClickCell", this, &UILotteryPurchaseConfirmItemCell::OnClickCell, Absent};
    std::uint64_t itemCode_ = 0;
    bool isDisabled_ = false;
};
