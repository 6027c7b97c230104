/*
 * Shows the pickups of a lottery one at a time, with arrows that wrap round at both ends: the two
 * click handlers work out the neighbour's index and leave the change itself to UpdateEffectPos().
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/LotteryCategoryData.h"

class UIAvatarComponent;
class UITeamFormationTab;

// Who is to be had in a lottery, one after the other, as large as life.
class UILotteryPickups : public NorwendBehaviour {
public:
    void Show(Ptr<const NorwendData::LotteryCategoryData> offer);
    void UnloadAvatar();

private:
    void OnWake() override;
    void UpdateEffectPos(int index);
    void OnClickRightButton() { UpdateEffectPos((selectedPageIndex_ + 1) % currentPickupableCount_); }
    void OnClickLeftButton() {
        // The count is added before 1 is taken off, so the left side of % can't go negative: with
        // 3 pickups, page 0 leads to (0 + 3 - 1) % 3 = 2.
        UpdateEffectPos((selectedPageIndex_ + currentPickupableCount_ - 1) % currentPickupableCount_);
    }
    void LoadAvatar();

    Bound<UIAvatarComponent> avatar{"avatar"};
    Bound<SceneObject> pageControl{"pageControl"};
    BoundList<UITeamFormationTab> pageButtonList{"pageButtonList", 6};
    Handler onClickRightButton_{"OnClickRightButton", this, &UILotteryPickups::OnClickRightButton},
        onClickLeftButton_{"OnClickLeftButton", this, &UILotteryPickups::OnClickLeftButton};

    NorwendData::List<NorwendData::LotteryCategoryData::LotteryPickupData> pickups_;
    // The count is a divisor in both click handlers, so it starts at 1 and must not become 0.
    int currentPickupableCount_ = 1, selectedPageIndex_ = 0;
};
