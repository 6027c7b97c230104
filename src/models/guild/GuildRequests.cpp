/*
 * Keeps four dictionaries of requests in step with the server: two keyed by account for the
 * guild's side, two keyed by guild for the player's side. A full list replaces both dictionaries
 * of its side, while an answer about a single request erases from them or asks for the whole list
 * again. Answers with a nonzero result change nothing, except that a full guild also ends an
 * invitation. The dictionaries are changed before their event is raised, so listeners such as
 * BadgeManager count the new state.
 */
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/hud/BadgeManager.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_request_all_information_struct.h"

// Who wants to join, whom the guild invites, and where the player has applied or is invited.

namespace Norwend::Models {

using namespace Network::mission_protocol;

enum AnswerFlag : std::uint32_t { kDone, kWithdrawn };  // to an invitation or application, and to its answer

// ---- The guild's side

void GuildModel::OnRequests(const guild_request_all_information_struct& requests) {
    // The list is whole, so requests that are no longer in it must go.
    GuildRequestInfoDict.Clear();
    GuildInviteRequestInfoDict.Clear();
    for (const auto& request : requests.request_all) {
        const bool isInvitation = request.accept_type == enum_guild_accept_type::invite;
        // A full guild can take nobody, so its applications are left out while its invitations
        // stay. Requests of other types are ignored.
        const bool isApplication = request.accept_type == enum_guild_accept_type::apply && !CheckMemberFull();
        if (isInvitation || isApplication)
            (isInvitation ? GuildInviteRequestInfoDict : GuildRequestInfoDict)[request.accept_account_id] =
                Shared<GuildRequestInfo>::Make(request);
    }
    OnUpdateGuildRequestInfoDict.Raise();
}

void GuildModel::OnInvited(std::uint32_t accountId, std::uint32_t result, std::uint32_t flag) {
    if (result != 0)
        return;
    if (flag == kWithdrawn) {
        // The flag is set only if the invitation was still in the dictionary; the event is raised
        // either way.
        if (GuildInviteRequestInfoDict.Erase(accountId))
            IsInviteRequestChange = true;
        OnUpdateGuildInviteRequestInfoDict.Raise();
    } else if (flag == kDone && Send([](SenderClient& sender) { sender.C2A_get_guild_request_all_data(0, 100); })) {
        IsInviteRequestChange = true;
    }
}

void GuildModel::OnApproved(std::uint32_t accountId, std::uint32_t result, std::uint32_t flag) {
    if (result != 0)
        return;
    // With 30 places and 29 members, a newcomer not yet listed gives 29 + 1, so the last place is
    // gone. If he is already among 29 members, adding him again would clear the other applications
    // one place too early.
    const std::uint32_t comes = GetGuildMember(accountId) ? 0 : 1;  // the news of him may have come first
    const bool isLastPlace = GuildInfo && GetGuildMemberNum() + comes >= GuildInfo->MemberMax;
    // Only an approval that fills the guild drops all applications, as OnRequests does for a full
    // guild. A refusal removes just the one.
    if (flag == kDone && isLastPlace)
        GuildRequestInfoDict.Clear();
    else
        GuildRequestInfoDict.Erase(accountId);
    OnUpdateGuildRequestInfoDict.Raise();
}

std::uint32_t GuildModel::CheckInviteOk(std::uint32_t myID, std::uint32_t targetID, std::uint32_t GuildID) const {
    // The first check that fails gives the reason: the inviter's rank, then the places, then an
    // open invitation, then another guild. A GuildID of 0 means that the target has none.
    const auto self = GetGuildMember(myID);
    if (!self || !self->IsAceHigher())
        return etc;
    if (CheckMemberFull())
        return member_full;
    if (CheckInviteRequestMember(targetID))
        return invited;
    return GuildID ? joined : none;
}

// ---- The player's side

void GuildModel::UpdateOwnRequests(const RequestRecords& requests) {
    // No event is raised here; the callers raise the one for their own list.
    OwnedGuildRequestInfoDict.Clear();
    OwnedGuildInviteRequestInfoDict.Clear();
    const auto& friends = FriendModel::Get();
    for (const auto& request : requests) {
        // Invitations from a guild whose master is on the player's black list are dropped. The
        // player's own applications are kept whoever leads the guild.
        const bool isInvitation = request.accept_type == enum_guild_accept_type::invite &&
                                  !friends.IsInBlackList(request.guild_data.guild.master_id);
        if (isInvitation || request.accept_type == enum_guild_accept_type::apply)
            (isInvitation ? OwnedGuildInviteRequestInfoDict : OwnedGuildRequestInfoDict)[request.guild_id] =
                Shared<GuildRequestInfo>::Make(request);
    }
}
void GuildModel::OnInvitationReceived(std::uint32_t, const RequestRecords& requests) {
    UpdateOwnRequests(requests);
    OnUpdateOwnedGuildInviteRequestInfoDict.Raise();
}
void GuildModel::OnApplied(std::uint32_t result, std::uint32_t, const RequestRecords& requests) {
    if (result != 0)
        return;
    UpdateOwnRequests(requests);
    OnUpdateOwnedGuildRequestInfoDict.Raise();
}

// An invitation into a guild that is full by now is of no use any more.
void GuildModel::OnAgreed(std::uint32_t guildId, std::uint32_t result) {
    const bool isFull = result == enum_result_state::error_guild_limit;
    if (result != 0 && !isFull)
        return;
    // The dialog is skipped only if the withdrawal was really sent. The entry goes in any case.
    if (isFull && Send([=](SenderClient& sender) { sender.C2A_request_guild_agree(guildId, kWithdrawn); }))
        DenyInviteDialogSkip = true;
    OwnedGuildInviteRequestInfoDict.Erase(guildId);
    OnUpdateOwnedGuildInviteRequestInfoDict.Raise();
}

std::uint32_t GuildModel::GetNewGuildRequestNum() {
    return Zoz::BadgeManager::CheckNewGuildRequest();
}
std::uint32_t GuildModel::GetNewGuildInviteRequestNum() {
    return Zoz::BadgeManager::CheckNewGuildInviteRequest();
}

}  // namespace Norwend::Models
