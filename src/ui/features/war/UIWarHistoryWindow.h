/*
 * Declares the history window, which keeps no copy of the round or side it shows: both are read
 * from WarHistoryModel whenever they are needed. Handlers turn tabs into requests and buttons into
 * a list of players, while Set is the one place that draws a history.
 */
#pragma once
#include "UIWarHistoryCells.h"
#include "core/WindowIndex.h"
#include "models/war/WarHistoryModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Toggle;
class UIWarSide;

// The battles of one round of the war, in which the player's group has attacked or was attacked. WarHistoryModel opens
// it with what it should show.
class UIWarHistoryWindow : public WindowBase {
public:
    void Close() override;

private:
    using Model = Norwend::Models::WarHistoryModel;
    using History = Norwend::Models::WarHistoryModelInfo;
    void OnShown() override;
    // Takes up a history only if it belongs to the current selection and the window is not
    // covered.
    void OnCompleteRcvHistory(const History& history);
    void Set(const History& history);
    void ShowTabs();
    void OnChangeRound();
    void OnChangeSide();
    void OnClickOpenAllyPlayerSelectWindow() { OpenPlayers(true); }
    void OnClickOpenEnemyPlayerSelectWindow() { OpenPlayers(false); }
    // True lists the attackers and false the defenders, whichever of the two is the player's own
    // group, despite the handlers' names.
    static void OpenPlayers(bool isDisplayAttacker);
    void OnClickClose() { Close(); }

    Bound<Label> roundLabel{"roundLabel"};
    Bound<UIWarSide> attackers{"attackers"}, defenders{"defenders"};
    Bound<CarouselTableView> listTableView{"listTableView"};
    Template<UIWarHistoryListCell> listCellTemplate{"listCellTemplate"};
    Bound<SceneObject> noLogObject{"noLogObject"};
    BoundList<Button> playersButtons{"playersButtons", 2};             // of either side
    // Three tabs stand for the rounds 1 to 3. A further round would need another tab here as well
    // as in the scene.
    BoundList<Toggle> roundTab{"roundTab", 3}, sideTab{"sideTab", 2};  // the latter by enum_war_battle_log_filter
    using Me = UIWarHistoryWindow;
    Handler onChangeRound_{"OnChangeRound", this, &Me::OnChangeRound},
        onChangeSide_{"OnChangeSide", this, &Me::OnChangeSide},
        onClickAttackers_{"OnClickOpenAllyPlayerSelectWindow", this, &Me::OnClickOpenAllyPlayerSelectWindow},
        onClickDefenders_{"OnClickOpenEnemyPlayerSelectWindow", this, &Me::OnClickOpenEnemyPlayerSelectWindow};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::WarMenuWindow}};
    TableRows<UIWarHistoryListCell::Log, UIWarHistoryListCell> rows_;
};
