/*
 * Builds the list of towers to choose from and handles the touch that opens one. With a group
 * selected in TowerManager the window shows the towers of that group, locked ones included;
 * without one it goes through the schedule table and merges in the schedules it was given. Both
 * ways make Tower records and end in Show, which also gives the cells the callback that closes
 * this window.
 */
#include "UITowerSelectWindow.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Texture.h"
#include "field/managers/TowerManager.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/TowerSelectData.h"
#include "masterdata/lookups/Towers.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

COMPONENT(UITowerSelectCell);
COMPONENT(UITowerSelectWindow);

using namespace Norwend::Zoz;

// ---- A tower

void UITowerSelectCell::Setup(const Tower& tower) {
    tower_ = tower;
    const auto& data = OrEmpty(TowerTableHelper::GetTowerData(tower.code));
    titleLabel->text = data.name.Str();
    floorLabel->text = FormatText(TextOf("DIC_TOWERMENU_RANKING_CLEAR_FLOOR"), tower.clearFloor);
    const auto checked = TowerManager::GetCheckedTowerList();
    // Marks a tower in session where no floor has been cleared and which isn't in the checked
    // list. OnClickCell adds it to that list, so the badge is gone at the next Setup.
    badge->SetVisible(tower.isInSession && !tower.clearFloor && !Contains(checked, tower.code));
    // Emptied first, so that the picture of an earlier tower doesn't stand here while the new one
    // loads.
    background->texture = {};
    load_ = LoadHandle<Texture>::Make();
    // Set before the load is asked for, so that a result which comes at once still finds its
    // receiver.
    load_->OnResult = {this, [this](Shared<Texture> picture) { background->texture = std::move(picture); }};
    ResourcesManager::GetInstance().LoardTowerBackgroundTexture(data.backgroundName.Str(), load_);
    lockMask->SetActive(!tower.isReleased);
    releaseEffect->SetActive(tower.hasJustOpened);
}
void UITowerSelectCell::OnClickCell() {
    if (!tower_.isReleased)
        return;
    // A locked tower ignores the touch without a word, while one that is out of session or has no
    // data gets a message.
    if (!tower_.isInSession || !TowerTableHelper::GetTowerData(tower_.code)) {
        CommonDialogManager::Open_Ok(TextOf("DIC_TOWERMENU_ERROR_SCHEDULE"), {}, true);
        return;
    }
    TowerManager::AddCheckedTowerList(tower_.code);
    TowerManager::OpenTowerMenu(tower_.eventType);
    // Comes last, as it closes the window that this cell belongs to.
    OnOpenTowerMenu();
}

// ---- All of them

void UITowerSelectWindow::Setup(Schedules schedules) {
    const auto towers = TowerManager::GetInstance();
    if (!towers || !towers->CurrentTowerSelectCode)
        return ShowAll(schedules);
    // Works on this method's own copy of the schedules, and has to come before ShowGroup reads
    // them.
    towers->ExtractionSelectedData(schedules);
    ShowGroup(schedules);
}
// Also those that are closed now, where their schedule says so.
void UITowerSelectWindow::ShowAll(const Schedules& schedules) {
    titleLabel->text = TextOf(titleStrKey.Get());
    std::vector<UITowerSelectCell::Tower> towers;
    for (const auto& row : TowerTableHelper::GetAllTowerScheduleData(Norwend::GameTime::UnixTimeNow())) {
        // Matched by event type. A row without a match takes its code from the table and counts as
        // out of session, so a touch brings the message. A match takes code and cleared floor from
        // the schedule.
        const auto open = std::find_if(schedules.begin(), schedules.end(),
                                       [&](const auto& one) { return one.event_type == row->eventType; });
        if (open == schedules.end())
            towers.push_back({.eventType = row->eventType, .code = row->towerCode, .isInSession = false});
        else
            towers.push_back({open->event_type, open->tower_code, open->clear_floor});
    }
    Show(towers);
}
void UITowerSelectWindow::ShowGroup(const Schedules& schedules) {
    // Relies on Setup having found both the manager and a group other than 0.
    const std::uint32_t group = TowerManager::GetInstance()->CurrentTowerSelectCode;
    titleLabel->text = OrEmpty(TowerTableHelper::GetTowerSelectData(group)).title.Str();
    std::vector<UITowerSelectCell::Tower> towers;
    for (const auto& one : schedules) {
        // A tower that is still locked but may play its effect is shown as released right away,
        // together with the effect.
        const bool isReleased = TowerManager::IsReleased(group, one.tower_code),
                   opens = !isReleased && TowerManager::CanPlayReleaseEffect(group, one.tower_code);
        towers.push_back({.eventType = one.event_type,
                          .code = one.tower_code,
                          .clearFloor = one.clear_floor,
                          .isReleased = isReleased || opens,
                          .hasJustOpened = opens});
        // Sent while the list is being built, without waiting for the effect to end on the screen.
        if (opens)
            TowerManager::SendReleaseEffectEnd(group, one.tower_code);
    }
    Show(towers);
}
void UITowerSelectWindow::Show(const std::vector<UITowerSelectCell::Tower>& towers) {
    towerCellList.Show(towerTable, towerCell, towers, [this](UITowerSelectCell& cell, const auto& tower) {
        cell.OnOpenTowerMenu = {this, &UITowerSelectWindow::OnClickClose};
        cell.Setup(tower);
    });
}
void UITowerSelectWindow::OnClickHelpButton() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::TowerHelp));
}
