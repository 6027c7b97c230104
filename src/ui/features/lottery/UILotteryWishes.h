#pragma once
#include "models/lottery/LotteryModel.h"
#include "ui/widgets/CellList.h"

class UIItemDataIcon;

// Somebody whom the player wishes for, or an empty place.
class UILotterySetWishlistCharactersCell : public NorwendBehaviour {
public:
    void Setup(std::uint64_t lotteryCode, std::uint32_t slotNo);

private:
    void OnShown() override;
    void OnSetWishlist();
    void Choose();
    void Refresh();
    Bound<UIItemDataIcon> icon{"icon"};
    Handler onClick_{"OnClick", this, &UILotterySetWishlistCharactersCell::Choose, Absent};
    std::uint64_t lotteryCode_ = 0;
    std::uint32_t slotNo_ = 0;
};

// The places of a lottery in which the player says whom he would like to draw. Without any it isn't seen.
class UILotteryWishes : public NorwendBehaviour {
public:
    void Show(Ptr<const NorwendData::LotteryData> lottery);

private:
    Bound<SceneObject> places{"places"};
    Template<UILotterySetWishlistCharactersCell> cell{"cell"};
    CellList<UILotterySetWishlistCharactersCell> cells_;
};
