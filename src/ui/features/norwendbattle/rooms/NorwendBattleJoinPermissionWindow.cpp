#include "NorwendBattleJoinPermissionWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "models/login/WorldListModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;

COMPONENT(NorwendBattleJoinPermissionCell);
COMPONENT(NorwendBattleJoinPermissionWindow);

// ---- One who asks

static float TimeToDecide() {
    return static_cast<float>(std::max(GameSettingsHelper::NorwendBattleRoomDisplayJoinPermissionTime(), 1));
}

void NorwendBattleJoinPermissionCell::Setup(const Member& member, const Callback<Me&>& onFinish) {
    currentPendingMember = member.accountid;
    onFinish_ = onFinish;
    remaining_ = TimeToDecide();
    playerNameLabel->text = member.name;
    MarkedPortrait::Mark(*playerIcon, member.accountid);
    playerIcon->Set(
        NorwendData::IconData{.type = member.icon.type, .code = member.icon.code, .frame = member.icon.frame});
    playerBadge->Setup(member.equipment_badgecode);
    worldNameLabel->text = Norwend::Models::WorldListModel::Get().NameOf(member.worldid);
}
void NorwendBattleJoinPermissionCell::OnFrame() {
    remaining_ -= Time::Delta();
    if (remaining_ > 0)
        remainingTimeGaugeSprite->fillAmount = remaining_ / TimeToDecide();
    else
        Answer(false);
}
void NorwendBattleJoinPermissionCell::Answer(bool isApprove) {
    NorwendBattleModel::RequestJoinPermit(currentPendingMember, isApprove);
    onFinish_(*this);
}

// ---- All of them

void NorwendBattleJoinPermissionWindow::RequestDisplayPermission(const Cell::Member& member) {
    if (!IsOpen())
        Open();
    pendingMemberQueue.push_back(member);
    TryDisplayPermission();
}
void NorwendBattleJoinPermissionWindow::TryDisplayPermission() {
    if (displayCells.size() < MAX_PERMIT_CELL_COUNT && !pendingMemberQueue.empty()) {
        auto& cell = *UIUtility::Instantiate(cellGrid, cellTemplate);
        UIUtility::SetActive(cell, true);
        cell.Setup(pendingMemberQueue.front(), {this, &NorwendBattleJoinPermissionWindow::OnFinishPermission});
        pendingMemberQueue.pop_front();
        displayCells.emplace_back(cell);
    }
    if (displayCells.empty())
        Close();
}
void NorwendBattleJoinPermissionWindow::OnFinishPermission(Cell& cell) {
    std::erase_if(displayCells, [&](const auto& one) { return one == &cell; });
    UIUtility::DeleteObject(cell);
    TryDisplayPermission();
}
void NorwendBattleJoinPermissionWindow::Close() {
    for (const auto& cell : displayCells)
        NorwendBattleModel::RequestJoinPermit(cell->AccountId(), false);
    for (const auto& member : std::exchange(pendingMemberQueue, {}))
        NorwendBattleModel::RequestJoinPermit(member.accountid, false);
    UIUtility::DeleteObjects(displayCells);
    WindowBase::Close();
}
