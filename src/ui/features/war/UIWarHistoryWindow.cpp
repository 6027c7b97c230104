/*
 * Shows the battles of the round and side that are selected in WarHistoryModel. A change of tab
 * does not touch the rows; it sends a request to the model, and the window is redrawn when the
 * matching history arrives. The tabs are set from the model's selection, while the rows, the
 * result and the groups come from the history itself.
 */
#include "UIWarHistoryWindow.h"

#include "UIWarHistoryPlayerSelectWindow.h"
#include "UIWarSide.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_war_round_result_type.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWarHistoryWindow);

using namespace Norwend::Zoz;
using Result = Norwend::Network::mission_protocol::enum_war_round_result_type;

void UIWarHistoryWindow::OnShown() {
    WindowBase::OnShown();
    Follow(Model::Get().OnCompleteRcvHistory, &UIWarHistoryWindow::OnCompleteRcvHistory);
    // The history that the model already holds is shown at once, without a request.
    Set(Model::Get().GetHistory());
}
void UIWarHistoryWindow::Close() {
    // The windows opened from here are deleted before this one closes, so neither is left behind
    // without it.
    WindowManager::Delete({WindowIndex::WarHistoryPlayerSelectWindow, WindowIndex::WarPlayerHistoryWindow});
    WindowBase::Close();
}

void UIWarHistoryWindow::ShowTabs() {
    const auto& log = Model::Get().SelectedLog();
    // Rounds count from 1 and tabs from 0: round 3 is tab 2, and OnChangeRound adds the 1 again.
    ShowTab(roundTab, log.round - 1);
    ShowTab(sideTab, log.filter);
}
void UIWarHistoryWindow::OnChangeRound() {
    if (const auto round = ChosenTab<std::uint32_t>(roundTab))
        Model::Get().Request(Model::Get().SelectedLog().filter, *round + 1);
}
void UIWarHistoryWindow::OnChangeSide() {
    // The tab's index is itself the filter, so the order of the side tabs must follow the filter's
    // values. The round stays as selected.
    if (const auto filter = ChosenTab<std::uint32_t>(sideTab))
        Model::Get().Request(*filter, Model::Get().SelectedLog().round);
}

// What others have asked for, or what comes while others cover the window, changes nothing here.
void UIWarHistoryWindow::OnCompleteRcvHistory(const History& history) {
    if (!IsTemporarilyHidden() && history.Log == Model::Get().SelectedLog())
        Set(history);
}
void UIWarHistoryWindow::Set(const History& history) {
    ShowTabs();
    roundLabel->text = FormatText(TextOf("DIC_WAR_MENU_ROUND_FORMAT"), history.Log.round);
    const bool isEmpty = history.Logs.empty();
    noLogObject->SetActive(isEmpty);
    for (Button& button : playersButtons)
        WhyGrey::EnableButton(button, !isEmpty, "DIC_WHY_NO_HISTORY");
    if (isEmpty) {
        attackers->Clear();
        defenders->Clear();
    } else {
        // A result that is neither a win nor a loss leaves both flags false, and then no side is
        // given either.
        const bool isWon = history.Result == Result::win, isLost = history.Result == Result::lose;
        attackers->Show(history.AttackerGroupInfo);
        attackers->ShowResult(isWon, isLost);
        defenders->Show(history.DefenderGroupInfo);
        // The result is told from the attackers' view, so the flags are swapped for the defenders.
        defenders->ShowResult(isLost, isWon);
    }
    rows_.Show(
        *listTableView, listCellTemplate, history.Logs,
        [](UIWarHistoryListCell& cell, const auto& log) { cell.Set(log); },
        ListOf(history.Log.filter, history.Log.round));
}

void UIWarHistoryWindow::OpenPlayers(bool isDisplayAttacker) {
    using Window = UIWarHistoryPlayerSelectWindow;
    // The callback holds just the flag and reads the history from the model when it runs.
    WindowManager::CreateAndOpen<Window>(
        [=](Window& window) { window.Set(Model::Get().GetHistory(), isDisplayAttacker); });
}
