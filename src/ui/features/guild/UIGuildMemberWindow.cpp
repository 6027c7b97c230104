/*
 * Shows the guild's members in the order the player chose, for one of several purposes. Show opens
 * the window and Setup fills the sort list and draws from the start; afterwards the model's events
 * lead to OnMembers, which draws again or, once the guild has another master, closes the window.
 * Sort key and direction live in GuildModel, so a click changes the model first and then calls
 * ShowMembers, which reads them back.
 */
#include "UIGuildMemberWindow.h"

#include "UIGuildMaintenance.h"
#include "UIGuildWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_guild_auth_level.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildMemberWindow);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

void UIGuildMemberWindow::Show(CellType type) {
    // The type is captured by value, so it stays valid even if the callback runs after Show has
    // returned.
    WindowManager::CreateAndOpen<UIGuildMemberWindow>([=](UIGuildMemberWindow& window) { window.Setup(type); });
}
void UIGuildMemberWindow::OnShown() {
    auto& model = GuildModel::Get();
    // All three events end in the same method, so OnMembers may run more than once for a single
    // change.
    Follow(model.OnUpdateGuildMemberInfoDict, &Me::OnMembers);
    Follow(model.OnUpdateGuildMemberData, &Me::OnMembers);
    Follow(model.OnUpdateGuildMemberTransferDict, &Me::OnMembers);
}
void UIGuildMemberWindow::Setup(CellType type) {
    cellType = type;
    auto& model = GuildModel::Get();
    // Without this a second Setup would add the same names again.
    sortTypeList->Clear();
    for (const std::string& name : model.GetSortPopupListLabels())
        sortTypeList->AddItem(name);
    // Calling front() on an empty list is undefined, hence the check.
    if (!model.GetSortPopupListLabels().empty())
        sortTypeList->SetValue(model.GetSortPopupListLabels().front(), false);
    using Key = GuildModel::MemberSortKey;
    // The direction survives from the last time, the key does not: it goes back to the default
    // that matches the direction.
    model.MyMemberSort = model.IsDesc() ? Key::DefaultDesc : Key::Default;
    ShowMembers(true);
}
void UIGuildMemberWindow::ShowMembers(bool fromStart) {
    ascSortButtonWidget->SetActive(!GuildModel::Get().IsDesc());
    descSortButtonWidget->SetActive(GuildModel::Get().IsDesc());
    uiGuildMember->Setup(cellType, fromStart);
    // Null doubles as a flag: the other types have no text for an empty list, and their label
    // stays hidden.
    const char* empty = cellType == CellType::MasterChange        ? "DIC_GUILD_EMPTY_MASTER_CHANGE"
                        : cellType == CellType::MemberMaintenance ? "DIC_GUILD_EMPTY_MEMBER_MANAGEMENT"
                                                                  : nullptr;
    centerLavel->text = empty ? TextOf(empty) : "";
    // Has to come after uiGuildMember->Setup, since MemberIndex() is asked about the list just
    // filled.
    UIUtility::SetActive(centerLavel, empty && !uiGuildMember->MemberIndex());
}

void UIGuildMemberWindow::OnClickSortName() {
    GuildModel::Get().SortChange(sortTypeList->Value(), true);
    ShowMembers(true);
}
void UIGuildMemberWindow::OnClickSortOrderName() {
    GuildModel::Get().SetIsDesc(!GuildModel::Get().IsDesc());
    ShowMembers(true);
}

// ---- Another master

// He has been named, and the old one, who is here, has his new rank.
static bool IsMasterChanged() {
    const auto& model = GuildModel::Get();
    const auto self = model.SelfGuildMemberInfo();
    // Both conditions must hold, because the guild's MasterId and the player's own rank are
    // separate data. If just one has changed the answer is no, and the next event asks again.
    // Missing data also counts as no.
    return self && model.GuildInfo && model.GuildInfo->MasterId != self->AccountId &&
           self->AuthLevel != Norwend::Network::mission_protocol::enum_guild_auth_level::master;
}
void UIGuildMemberWindow::OnMembers() {
    if (cellType != CellType::MasterChange || !IsMasterChanged())
        return ShowMembers(false);
    if (const auto guild = UIGuildWindow::GetInstance())
        guild->SetupMaintenance();
    CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_MASTER_CHANGE_OK"));
    Close();
}

void UIGuildMemberWindow::Close() {
    WindowBase::Close();
    ClearAction();
}
