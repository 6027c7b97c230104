/*
 * Shows the battles of one account out of the history in the shared WarHistoryModel. Set keeps the
 * account and a copy of the selected log, then draws what the model already has. Changing the side
 * requests that copy with another filter, and the answer returns through OnCompleteRcvHistory to
 * Show.
 */
#include "UIWarPlayerHistoryWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"

COMPONENT(UIWarPlayerHistoryWindow);

using namespace Norwend::Zoz;

void UIWarPlayerHistoryWindow::OnShown() {
    WindowBase::OnShown();
    Follow(Model::Get().OnCompleteRcvHistory, &UIWarPlayerHistoryWindow::OnCompleteRcvHistory);
}
void UIWarPlayerHistoryWindow::Set(std::uint32_t accountId, const std::string& name) {
    accountId_ = accountId;
    log_ = Model::Get().SelectedLog();
    nameLabel->text = FormatText(TextOf("DIC_WAR_MENU_PLAYER_HISTORY"), name);
    ShowTab(sideTab, log_.filter);
    Show(Model::Get().GetHistory());
}
void UIWarPlayerHistoryWindow::OnChangeSide() {
    if (const auto filter = ChosenTab<std::uint32_t>(sideTab)) {
        log_.filter = *filter;
        // Sends the window's own changed copy; the model's selected log isn't written here.
        Model::Get().RequestQuietly(log_);
    }
}
void UIWarPlayerHistoryWindow::OnCompleteRcvHistory(const History& history) {
    // An answer for another log, such as one with the filter chosen before, is dropped.
    if (history.Log == log_)
        Show(history);
}
void UIWarPlayerHistoryWindow::Show(const History& history) {
    std::vector<UIWarHistoryListCell::Log> logs;
    std::copy_if(history.Logs.begin(), history.Logs.end(), std::back_inserter(logs), [this](const auto& log) {
        return log.attacker.account_id == accountId_ || log.defender.account_id == accountId_;
    });
    noLogObject->SetActive(logs.empty());
    rows_.Show(
        *listTableView, listCellTemplate, std::move(logs),
        [](UIWarHistoryListCell& cell, const auto& log) { cell.Set(log); }, ListOf(accountId_, log_.filter));
}
