#pragma once
#include "UIWarHistoryCells.h"
#include "core/WindowIndex.h"
#include "models/war/WarHistoryModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Toggle;

// The battles of one player in the round of the history behind, as attacker or as defender.
class UIWarPlayerHistoryWindow : public WindowBase {
public:
    void Set(std::uint32_t accountId, const std::string& name);

private:
    using Model = Norwend::Models::WarHistoryModel;
    using History = Norwend::Models::WarHistoryModelInfo;
    void OnShown() override;
    void OnCompleteRcvHistory(const History& history);
    void Show(const History& history);
    void OnChangeSide();
    void OnClickClose() { Close(); }

    Bound<Label> nameLabel{"nameLabel"};
    Bound<CarouselTableView> listTableView{"listTableView"};
    Template<UIWarHistoryListCell> listCellTemplate{"listCellTemplate"};
    Bound<SceneObject> noLogObject{"noLogObject"};
    BoundList<Toggle> sideTab{"sideTab", 2};  // by enum_war_battle_log_filter
    Handler onChangeSide_{"OnChangeSide", this, &UIWarPlayerHistoryWindow::OnChangeSide};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarPlayerHistoryWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::WarHistoryPlayerSelectWindow, WindowIndex::WarHistoryWindow}};

    std::uint32_t accountId_ = 0;
    Model::war_battle_log log_;  // its own, so that the history behind stays as it is
    TableRows<UIWarHistoryListCell::Log, UIWarHistoryListCell> rows_;
};
