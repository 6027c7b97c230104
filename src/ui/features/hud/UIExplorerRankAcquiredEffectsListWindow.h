#pragma once
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;

// Ranks raise how many heroes the player can have as favourites aboard his Norwend, by items among their rewards.
struct ExplorerRankEffects {
    explicit ExplorerRankEffects(std::uint32_t rank);
    std::uint32_t daily = 0, total = 0;
};

// A rank with what all ranks up to it have raised.
class UIExplorerRankAcquiredEffectsListParamCell : public NorwendBehaviour {
public:
    void Set(std::uint32_t rank, const ExplorerRankEffects& effects, bool isSelected);

private:
    Bound<Label> rankLabel{"rankLabel"};
    BoundList<Label> paramLabel{"paramLabel", 2};
    Bound<SceneObject> selectSprite{"selectSprite"};
};

// The same of every rank, to compare.
class UIExplorerRankAcquiredEffectsListWindow : public WindowBase {
public:
    void Setup(std::uint32_t rank);

private:
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> listTableView{"listTableView"};
    Template<UIExplorerRankAcquiredEffectsListParamCell> baseParamCell{"baseParamCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIExplorerRankAcquiredEffectsListWindow::OnClickClose};
    TableRows<std::uint32_t, UIExplorerRankAcquiredEffectsListParamCell> rows_;
};
