#include "NorwendBattleBadgeSelectWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendBattleBadgeData.h"
#include "masterdata/TextOf.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::NorwendBattleModel;

COMPONENT(UINorwendBattleBadgeSelectCell);
COMPONENT(NorwendBattleBadgeSelectWindow);

void UINorwendBattleBadgeSelectCell::Setup(const Info& info, bool isEquiping, bool isSelecting,
                                           const Callback<Info>& onClick) {
    info_ = info;
    onClickCell = onClick;
    badge->Setup(info->Code);
    nameLabel->text = info->Data->name.Str();
    UIUtility::SetActive(usingRootObj, isEquiping);
    UIUtility::SetActive(selectingRootObj, isSelecting);
    UIUtility::SetActive(lockedRootObj, !info->IsUnLocked);
}

void NorwendBattleBadgeSelectWindow::OpenForPlayer(std::optional<std::uint64_t> wornCode) {
    WindowManager::CreateAndOpen<NorwendBattleBadgeSelectWindow>([wornCode](NorwendBattleBadgeSelectWindow& window) {
        const auto& model = NorwendBattleModel::Get();
        window.SetupBadgeData(model.BadgeList, wornCode.value_or(model.CurrentBadge ? model.CurrentBadge->Code : 0));
    });
}
void NorwendBattleBadgeSelectWindow::SetupBadgeData(const std::vector<Cell::Info>& badges, std::uint64_t usedCode) {
    badgeInfos = badges;
    usingCode = usedCode;
    const auto used =
        std::find_if(badges.begin(), badges.end(), [=](const auto& badge) { return badge->Code == usedCode; });
    selected_ = nullptr;
    selectingCellDescriptionLabel->text = "";
    UIUtility::SetActive(displayingCell, false);
    if (used != badges.end())
        OnClickCell(*used);
    ShowList(true);
}
void NorwendBattleBadgeSelectWindow::OnClickCell(Cell::Info badge) {
    selected_ = badge;
    UIUtility::SetActive(displayingCell, true);
    displayingCell->Setup(badge, badge->Code == usingCode, false, {});
    selectingCellDescriptionLabel->text = badge->Data->description.Str() + "\n" + badge->Data->clearDescription.Str();
    ShowList(false);
}
void NorwendBattleBadgeSelectWindow::ShowList(bool fromStart) {
    rows_.Show(
        *tableView, cellTemplate, badgeInfos,
        [this](Cell& cell, const Cell::Info& badge) {
            cell.Setup(badge, badge->Code == usingCode, badge == selected_, {this, &Me::OnClickCell});
        },
        fromStart);
}
void NorwendBattleBadgeSelectWindow::OnClickConfirm() {
    if (selected_ && !selected_->IsUnLocked)
        return CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_KVB_DIALOG_BADGE_LOCKED"));
    if (selected_)
        NorwendBattleModel::Get().RequestUpdateBadge(selected_->Code);
    Close();
}
