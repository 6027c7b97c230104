#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;

// Something that explorer ranks have made better, and by how much.
class UIExplorerRankAcquiredEffectCell : public NorwendBehaviour {
public:
    void Setup(const std::string& title, const std::string& message);

private:
    Bound<Label> titleLabel{"titleLabel"}, msgLabel{"msgLabel"};
};

// What the ranks up to one have made better.
class UIExplorerRankAcquiredEffectsWindow : public WindowBase {
public:
    void Setup(std::uint32_t rank);

private:
    void OnClickRewardList();
    void OnClickClose() { Close(); }

    Bound<SceneObject> uiTable{"uiTable"}, noEffects{"noEffects"};
    Template<UIExplorerRankAcquiredEffectCell> cellTemplate{"cellTemplate"};
    using Me = UIExplorerRankAcquiredEffectsWindow;
    Handler onClickRewardList_{"OnClickRewardList", this, &Me::OnClickRewardList};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    std::uint32_t rank_ = 0;
    CellList<UIExplorerRankAcquiredEffectCell> cells_;
};
