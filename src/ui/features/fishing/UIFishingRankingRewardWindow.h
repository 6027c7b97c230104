/*
 * Shows the rewards of a season in a window that works only from what Setup is given and sends no
 * request itself.
 */
#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIRaidRewardDetailCell;

namespace NorwendData {
struct FishSeasonData;
}

// What the places of a season's ranking are worth.
class UIFishingRankingRewardWindow : public WindowBase {
public:
    // The season is read only during the call: its reward code selects the rows, and no reference
    // to it is kept.
    void Setup(const NorwendData::FishSeasonData& season, const std::string& fishName, const std::string& fishSize);

private:
    void OnClickClose() { Close(); }
    Bound<SceneObject> rootGridContainert{"rootGridContainert"};
    Template<UIRaidRewardDetailCell> rankingCellObject{"rankingCellObject"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Label> labelFishName{"labelFishName"}, labelFishSize{"labelFishSize"};
    BackHandler onClickClose_{"OnClickClose", this, &UIFishingRankingRewardWindow::OnClickClose};
    CellList<UIRaidRewardDetailCell> rankObject;
};
