/*
 * Declares the list of a story's battles to be fought again and its cell. The cell takes display
 * and team choice from PastBattleCell and adds only the retry status; OpenFor is the one public
 * way in.
 */
#pragma once
#include "ui/features/character/PastBattleCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class UIRetryBattleCell : public PastBattleCell {
public:
    using Battle = Ptr<const NorwendData::BattleTableData>;
    // The row is dereferenced unchecked, so it must not be null.
    void Setup(const Battle& battle) { ShowBattle(*battle); }

private:
    void OnClickBattle() { ChooseTeam(UITeamFormation::EntoryStatus::Retry, ""); }
    Handler onClickBattle_{"OnClickBattle", this, &UIRetryBattleCell::OnClickBattle, Absent};
};

// The battles of a story that the player hasn't won yet.
class UIRetryBattleListWindow : public WindowBase {
public:
    static void OpenFor(std::uint64_t storyCode);

private:
    void Setup(std::uint64_t storyCode);
    void OnClickClose() { Close(); }
    Template<UIRetryBattleCell> retryBattleCell{"retryBattleCell"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<SceneObject> emptyBattleRoot{"emptyBattleRoot"}, descriptionRoot{"descriptionRoot"};
    BackHandler onClickClose_{"OnClickClose", this, &UIRetryBattleListWindow::OnClickClose};
    // Setup moves the battles in here, so they don't depend on its local variable.
    TableRows<UIRetryBattleCell::Battle, UIRetryBattleCell> rows_;
};
