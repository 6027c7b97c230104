/*
 * Lets the player pick a rank for one guild member, asks the server for it and shows the outcome.
 * SetUp presets the toggles from the member's present rank; confirming checks the choice and
 * starts the question. The result is tried from two sides, after the server's answer and on
 * updates of the member list, and appears only once the member's stored rank equals the wanted
 * one.
 */
#include "UIGuildAuthLevelUpdateDialog.h"

#include <algorithm>

#include "UIGuildMemberCell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_guild_auth_level.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildAuthLevelUpdateDialog);

using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;
using Level = Norwend::Network::mission_protocol::enum_guild_auth_level;

void UIGuildAuthLevelUpdateDialog::OnShown() {
    Follow(GuildModel::Get().OnUpdateGuildMemberInfoDict, &Me::ShowResult);
}
void UIGuildAuthLevelUpdateDialog::SetUp(std::uint32_t accountId) {
    accountId_ = accountId;
    // Master can't be picked here, so ShowResult won't find this value on a member whose rank may
    // be changed.
    level_ = Level::master;  // nothing is wanted yet
    ChangeContainer->SetActive(true);
    ResultContainer->SetActive(false);
    ShowMember();
    const auto member = GuildModel::Get().GetGuildMember(accountId);
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    AuthLevelRank1Toggle->Set(member && !member->IsAceHigher(), false);
    AuthLevelAceToggle->Set(member && member->IsAce(), false);
    AuthLevelSubMasterToggle->Set(member && member->IsSubMaster(), false);
    UIUtility::SetActive(AuthLevelSubMasterToggle, self && self->IsMaster());  // the only one who may
}
void UIGuildAuthLevelUpdateDialog::ShowMember() {
    if (const auto member = GuildModel::Get().GetGuildMember(accountId_))
        uiGuildMemberCell->SetUp(member, UIGuildMemberCell::CellType::MemberMaintenance, true);
}

void UIGuildAuthLevelUpdateDialog::OnClickConfirm() {
    // Looked up anew, since the member may have left or become master while the dialog was open.
    const auto member = GuildModel::Get().GetGuildMember(accountId_);
    if (!member || member->IsMaster())
        return Close();
    if (AuthLevelSubMasterToggle->IsOn()) {
        const auto limit = GameSettings::Get<std::uint32_t>("GUILD_SUBMASTER_LIMIT", 0, "0");
        const auto& members = GuildModel::Get().GuildMemberInfoDict;
        // The member himself isn't counted, so picking the rank he already has isn't refused. With
        // a limit of 2, two others as sub-masters refuse the choice; one other and himself count
        // as 1 and pass.
        const auto others = std::count_if(members.begin(), members.end(), [this](const auto& entry) {
            return entry.first != accountId_ && entry.second->IsSubMaster();
        });
        if (others >= limit)
            return CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_GUILD_DIALOG_SUBMASTER_FULL"), limit));
        level_ = Level::sub_master;
    } else if (AuthLevelAceToggle->IsOn() || AuthLevelRank1Toggle->IsOn()) {
        level_ = AuthLevelAceToggle->IsOn() ? Level::ace : Level::rank1;
    } else {
        // No toggle is on: the dialog stays open and asks nothing.
        return;
    }
    Start(Change());
}
Routine UIGuildAuthLevelUpdateDialog::Change() {
    const Norwend::Models::Answer answer = GuildModel::ChangeRank(accountId_, level_);
    co_await answer;
    if (answer.Worked())
        ShowResult();
}

// The server confirms first, and tells the rank afterwards.
void UIGuildAuthLevelUpdateDialog::ShowResult() {
    const auto member = GuildModel::Get().GetGuildMember(accountId_);
    // If the answer comes before the new rank, the call from Change ends here, and the one from
    // the member list's update shows the result.
    if (!member || member->AuthLevel != level_)
        return;
    ShowMember();
    ChangeContainer->SetActive(false);
    ResultContainer->SetActive(true);
    ChangeResultLabel->text =
        FormatText(TextOf("DIC_GUILD_DIALOG_CHANGE_RANK_OK"), GuildModel::GetRankName(member->AuthLevel));
}
