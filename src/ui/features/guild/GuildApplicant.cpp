#include "GuildApplicant.h"

#include <algorithm>

#include "UIGuildApplyDialog.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/enum_guild_permit.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_request_information_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::Models::GuildModel;

GuildApplicant::Offer GuildApplicant::OfferOf(std::uint32_t guildId, std::uint32_t permit) {
    if (GuildModel::Get().OwnedGuildRequestInfoDict.Contains(guildId))
        return {"DIC_GUILD_MENU_BUTTON_PENDING", false};
    if (permit == enum_guild_permit::invite)
        return {"DIC_GUILD_CELL_INVITE", false};
    return {permit == enum_guild_permit::able ? "DIC_GUILD_CELL_APPLY" : "DIC_GUILD_CELL_FREE_APPLY", true};
}

// ---- Asking

void GuildApplicant::Apply(const Norwend::Models::GuildInfo& guild, const Norwend::Models::GuildSettingInfo& setting,
                           const Callback<>& onSent) {
    isFree_ = setting.Permit == enum_guild_permit::disable;
    const auto send = [=, this, id = guild.GuildId](const std::string& comment) {
        Send(id, comment, kJoin);
        onSent();
    };
    if (isFree_)
        return CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_SEND_FREE_APPLY_CONFIRM"),
                                                  {this, [=] { send(""); }});
    const auto setUp = [=, this](UIGuildApplyDialog& dialog) {
        dialog.SetUp(guild, setting, {this, [=](const std::string& comment) { send(comment); }});
    };
    WindowManager::CreateAndOpen<UIGuildApplyDialog>(WindowIndex::GuildApplyDialog, WindowIndex::UserInformation,
                                                     {this, setUp});
}
void GuildApplicant::Withdraw(std::uint32_t guildId) {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_CANCEL_APPLY_CONFIRM"),
                                       {this, [=, this] { Send(guildId, "", kRefuse); }});
}
void GuildApplicant::Agree(std::uint32_t guildId, bool accepts) {
    CommonDialogManager::Open_OkCancel(
        TextOf(accepts ? "DIC_GUILD_DIALOG_APPROVE_INVITE_CONFIRM" : "DIC_GUILD_DIALOG_DENY_INVITE_CONFIRM"),
        {this, [=, this] { SendAgreement(guildId, accepts ? kJoin : kRefuse); }});
}

void GuildApplicant::Send(std::uint32_t guildId, const std::string& comment, Flag flag) {
    guildId_ = guildId;
    flag_ = flag;
    question_.Ask(&DispatcherClient::A2C_guild_aplly_result, this, &GuildApplicant::OnApplied,
                  [&](SenderClient& sender) {
                      sender.C2A_request_guild_aplly(guildId, NgwordTableHelper::AnalysisNGWord(comment), flag);
                  });
}
void GuildApplicant::SendAgreement(std::uint32_t guildId, Flag flag) {
    guildId_ = guildId;
    flag_ = flag;
    question_.Ask(&DispatcherClient::A2C_guild_agree_result, this, &GuildApplicant::OnAgreed,
                  [=](SenderClient& sender) { sender.C2A_request_guild_agree(guildId, flag); });
}

// ---- What came of it

void GuildApplicant::OnApplied(std::uint32_t result, std::uint32_t flag,
                               const std::vector<guild_request_information_struct>& requests) {
    const bool isStillAsked = std::any_of(requests.begin(), requests.end(), [this](const auto& request) {
        return request.guild_id == guildId_ && request.accept_type == enum_guild_accept_type::apply;
    });
    if (!GuildQuestion::IsAbout(flag_, flag, result) || (flag == kRefuse && !result && isStillAsked))
        return;  // another one's
    question_.Done();
    const char* key =
        flag_ == kRefuse ? (result ? "DIC_GUILD_DIALOG_CANCEL_APPLY_NG" : "DIC_GUILD_DIALOG_CANCEL_APPLY_OK")
        : result == enum_result_state::error_guild_limit ? "DIC_GUILD_MEMBAR_FULL_NOT_JOIN"
        : isFree_ ? (result ? "DIC_GUILD_DIALOG_SEND_FREE_APPLY_NG" : "DIC_GUILD_DIALOG_SEND_FREE_APPLY_OK")
        : result  ? "DIC_GUILD_DIALOG_SEND_APPLY_NG"
                  : "DIC_GUILD_DIALOG_SEND_APPLY_OK";
    CommonDialogManager::Open_Ok(TextOf(key));
}
void GuildApplicant::OnAgreed(std::uint32_t guildId, std::uint32_t result, std::uint32_t flag) {
    if (!GuildQuestion::IsAbout(guildId_, guildId, result) || !GuildQuestion::IsAbout(flag_, flag, result))
        return;
    question_.Done();
    const char* key = flag_ == kRefuse
                          ? (result ? "DIC_GUILD_DIALOG_DENY_INVITE_NG" : "DIC_GUILD_DIALOG_DENY_INVITE_OK")
                      : result == enum_result_state::error_guild_limit ? "DIC_GUILD_MEMBAR_FULL_NOT_JOIN"
                      : result                                         ? "DIC_GUILD_DIALOG_APPROVE_INVITE_NG"
                                                                       : "DIC_GUILD_DIALOG_APPROVE_INVITE_OK";
    CommonDialogManager::Open_Ok(TextOf(key));
}
