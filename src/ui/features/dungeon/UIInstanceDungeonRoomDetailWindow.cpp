/*
 * Shows the current room as InstanceDungeonModel knows it and keeps no copy of its own. Open draws
 * everything once; after that the model's events lead to Refresh, to the time label or to the
 * keyword. A change of the keyword goes the long way round: it is requested from the model, and
 * the display follows when the answer comes.
 */
#include "UIInstanceDungeonRoomDetailWindow.h"

#include "DungeonTexts.h"
#include "UIMinutesLeft.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIInstanceDungeonRoomDetailWindow);

using namespace Norwend::Zoz;

void UIInstanceDungeonRoomDetailWindow::OnShown() {
    auto& model = Model::Get();
    Follow(model.OnChangedKeyword, &UIInstanceDungeonRoomDetailWindow::OnChangedKeyword);
    Follow(model.OnUpdateInstanceDungeonLastTime, &UIInstanceDungeonRoomDetailWindow::OnUpdateInstanceDungeonLimitTime);
    // Members and room details both lead to a full redraw, since the counts and the total depend
    // on them together.
    Follow(model.OnUpdateInstanceDungeonAccountData, &UIInstanceDungeonRoomDetailWindow::Refresh);
    Follow(model.OnUpdateInstanceDungeonInformation, &UIInstanceDungeonRoomDetailWindow::Refresh);
}

void UIInstanceDungeonRoomDetailWindow::Open() {
    WindowBase::Open();
    // The events tell only of changes, so the present state has to be drawn here, the time
    // included.
    Refresh();
    OnUpdateInstanceDungeonLimitTime(Model::Get().CurrentLimitTime);
}

void UIInstanceDungeonRoomDetailWindow::Refresh() {
    const auto& model = Model::Get();
    // While the model has no dungeon, an empty record stands in and the labels can be filled
    // without further tests.
    const auto& dungeon = NorwendData::OrEmpty(model.CurrentInstanceDungeonData);
    roomNameLabel->text = UITextAnalysis::Analysis(model.CurrentDungeonDetail.name);
    bossNameLabel->text = dungeon.bossName.Str();
    if (dungeon.bossIconData)
        bossIcon->SetupOnlyIcon(*dungeon.bossIconData);
    bossHpBar->SetValue(model.CurrentBossHpRate);
    // Taken once, so that the cells, both counts and the total speak of the same members.
    const auto members = DungeonMembers::InRoom();
    memberCells.Show(grid, cellTemplate, members,
                     [](UIFieldMenuMemberListDetailCell& cell, const auto& member) { cell.Setup(member); });
    joinMemberNumLabel->text = std::to_string(members.size());
    joinMemberMaxLabel->text = DungeonTexts::OfPlaces(dungeon);
    aliveMemberNumLabel->text = DungeonMembers::CountOfLiving(members);
    // Summed in 64 bits: two members with 3,000,000,000 each make 6,000,000,000, which 32 bits
    // can't hold.
    std::uint64_t total = 0;
    for (const auto& member : members)
        total += member.contribution;
    totalContributionLabel->text = FormatText(TextOf("DIC_INSTANCE_DUNGEON_TOTAL_CONTRIBUTION_FORMAT"), total);
    UpdateKeyword();
}
void UIInstanceDungeonRoomDetailWindow::OnUpdateInstanceDungeonLimitTime(std::uint64_t limitTime) {
    remainTimeLabel->Set(limitTime);
}

// ---- The keyword, which any member may take away

void UIInstanceDungeonRoomDetailWindow::UpdateKeyword() {
    const std::string& keyword = Model::Get().CurrentRoomPass;
    // An empty keyword means that the room has none, and the whole part is hidden.
    passwordRoot->SetActive(!keyword.empty());
    passwordLabel->text = keyword;
}
void UIInstanceDungeonRoomDetailWindow::OnClickResetKeyword() {
    // Asking for an empty keyword is how it is taken away. Nothing changes on screen until
    // OnChangedKeyword hears the result.
    CommonDialogManager::Open_OkCancel(TextOf("DIC_INSTANCE_DUNGEON_RESET_KEYWORD_CONFIRM"),
                                       {this, [] { Model::Get().RequestChangeKeyword(""); }});
}
// A result of 0 is success and any other value is failure.
void UIInstanceDungeonRoomDetailWindow::OnChangedKeyword(std::uint32_t result) {
    CommonDialogManager::Open_Ok(
        TextOf(result ? "DIC_INSTANCE_DUNGEON_RESET_FAILED" : "DIC_INSTANCE_DUNGEON_RESETED_KEYWORD"));
    // Read from the model again in both cases, so after a failure the keyword that still holds
    // stays visible.
    UpdateKeyword();
}
