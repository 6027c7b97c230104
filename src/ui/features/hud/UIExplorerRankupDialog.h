/*
 * Declares the dialog that the explorer rank window opens after a claim, if the rank has changed.
 */
#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class UIEffectPlace;
class UIExplorerRankCell;
class UIQuestRewardCell;

// The player has got the rewards of new explorer ranks.
class UIExplorerRankupDialog : public WindowBase {
public:
    // Expects newRank above oldRank, since the rewards are taken from oldRank + 1 to newRank.
    void Setup(std::uint32_t oldRank, std::uint32_t newRank);

private:
    void OnClose() { Close(); }

    Bound<UIExplorerRankCell> oldRankCell{"oldRankCell"}, newRankCell{"newRankCell"};
    Bound<SceneObject> rewardTable{"rewardTable"};
    Template<UIQuestRewardCell> cellTemplate{"cellTemplate"};
    Bound<UIEffectPlace> rankupEffect{"rankupEffect"};
    BackHandler onClose_{"OnClose", this, &UIExplorerRankupDialog::OnClose};
    CellList<UIQuestRewardCell> rewards_;
};
