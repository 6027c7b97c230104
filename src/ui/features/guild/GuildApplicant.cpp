/*
 * Takes the player's dealings with guilds from the button to the result. Apply, Withdraw and Agree
 * only open a dialog; its confirmation starts a routine that sends the request through GuildModel,
 * waits for the answer and announces success. Those routines run on the window above the part that
 * owns this object. OfferOf stands apart from this and decides what a guild's button says and
 * whether it can be pressed.
 */
#include "GuildApplicant.h"

#include "UIGuildApplyDialog.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "protocol/enum_guild_permit.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::Models::Answer;
using Norwend::Models::GuildModel;

GuildApplicant::Offer GuildApplicant::OfferOf(const Norwend::Models::GuildInfo& guild, std::uint32_t permit) {
    // A pending application comes before all else, so the button says so even if the guild has
    // since filled up or changed its permit.
    if (GuildModel::Get().OwnedGuildRequestInfoDict.Contains(guild.GuildId))
        return {"DIC_GUILD_MENU_BUTTON_PENDING", false};
    if (permit == enum_guild_permit::invite)
        return {"DIC_GUILD_CELL_INVITE", false};
    const char* key = permit == enum_guild_permit::able ? "DIC_GUILD_CELL_APPLY" : "DIC_GUILD_CELL_FREE_APPLY";
    // A full guild, say 30 of 30, keeps the label it would have with room, but is closed and gives
    // the reason.
    if (guild.MemberNum >= guild.MemberMax)
        return {key, false, "DIC_GUILD_MEMBAR_FULL_NOT_JOIN"};
    return {key, true};
}

// ---- Asking

void GuildApplicant::Start(Routine question) {
    // The part must lie somewhere below a WindowBase. The routine belongs to that window, so it
    // doesn't depend on the part staying active.
    part_.GetObject().FindAbove<WindowBase>()->Start(std::move(question));
}

void GuildApplicant::Apply(const Norwend::Models::GuildInfo& guild, const Norwend::Models::GuildSettingInfo& setting) {
    // Copied, because the confirmation runs after this method has returned and the caller's guild
    // may be gone by then.
    const std::uint32_t id = guild.GuildId;
    // Here disable means that the guild doesn't decide on applications: a plain confirmation is
    // enough, and the comment is sent empty.
    if (setting.Permit == enum_guild_permit::disable)
        return CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_SEND_FREE_APPLY_CONFIRM"),
                                                  {this, [=, this] { Start(SendApplication(id, "", true)); }});
    const auto send = [=, this](const std::string& comment) { Start(SendApplication(id, comment, false)); };
    // Capturing by value copies guild and setting too, so the dialog can be set up after the
    // caller's references have ended.
    const auto setUp = [=, this](UIGuildApplyDialog& dialog) { dialog.SetUp(guild, setting, {this, send}); };
    WindowManager::CreateAndOpen<UIGuildApplyDialog>({this, setUp}, WindowIndex::UserInformation);
}
void GuildApplicant::Withdraw(std::uint32_t guildId) {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_CANCEL_APPLY_CONFIRM"),
                                       {this, [=, this] { Start(SendWithdrawal(guildId)); }});
}
void GuildApplicant::Agree(std::uint32_t guildId, bool accepts) {
    CommonDialogManager::Open_OkCancel(
        TextOf(accepts ? "DIC_GUILD_DIALOG_APPROVE_INVITE_CONFIRM" : "DIC_GUILD_DIALOG_DENY_INVITE_CONFIRM"),
        {this, [=, this] { Start(SendAgreement(guildId, accepts)); }});
}

// ---- What came of it

static constexpr Norwend::Models::ResultText kFull{enum_result_state::error_guild_limit,
                                                   "DIC_GUILD_MEMBAR_FULL_NOT_JOIN"};

// The comment is taken by value, since the routine goes on after the caller's string has ended.
Routine GuildApplicant::SendApplication(std::uint32_t guildId, std::string comment, bool isFree) {
    const Answer answer = GuildModel::Apply(guildId, NgwordTableHelper::AnalysisNGWord(comment));
    co_await answer;
    // A full guild has a text of its own; other failures get the general one for this kind of
    // application.
    if (answer.Worked({kFull}, isFree ? "DIC_GUILD_DIALOG_SEND_FREE_APPLY_NG" : "DIC_GUILD_DIALOG_SEND_APPLY_NG"))
        CommonDialogManager::Open_Ok(
            TextOf(isFree ? "DIC_GUILD_DIALOG_SEND_FREE_APPLY_OK" : "DIC_GUILD_DIALOG_SEND_APPLY_OK"));
}
Routine GuildApplicant::SendWithdrawal(std::uint32_t guildId) {
    const Answer answer = GuildModel::Withdraw(guildId);
    co_await answer;
    if (answer.Worked({}, "DIC_GUILD_DIALOG_CANCEL_APPLY_NG"))
        CommonDialogManager::Open_Ok(TextOf("DIC_GUILD_DIALOG_CANCEL_APPLY_OK"));
}
Routine GuildApplicant::SendAgreement(std::uint32_t guildId, bool accepts) {
    const Answer answer = GuildModel::AnswerInvitation(guildId, accepts);
    co_await answer;
    // Only accepting can fail for want of room, so a refusal names no special case.
    const bool hasWorked = accepts ? answer.Worked({kFull}, "DIC_GUILD_DIALOG_APPROVE_INVITE_NG")
                                   : answer.Worked({}, "DIC_GUILD_DIALOG_DENY_INVITE_NG");
    if (hasWorked)
        CommonDialogManager::Open_Ok(
            TextOf(accepts ? "DIC_GUILD_DIALOG_APPROVE_INVITE_OK" : "DIC_GUILD_DIALOG_DENY_INVITE_OK"));
}
