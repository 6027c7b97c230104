/*
 * Turns what the guild's windows want into messages to the server. The methods are static and
 * leave the model's own fields alone; the model's handlers take in what comes back. Those that
 * return an Answer or AnswerOf pair the message with the dispatcher's event that carries the
 * reply, and where that event could also belong to another question, they add values or a
 * predicate to pick the right one. Those that return nothing only send, and whoever needs the
 * outcome listens to the model's events, such as OnUpdateGuildHistoryDict.
 */
#include <algorithm>

#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/enum_guild_history_type.h"
#include "protocol/event_guild_ranking_struct.h"
#include "protocol/event_ranking_information_struct.h"
#include "protocol/event_ranking_list_struct.h"
#include "protocol/guild_data_information_struct.h"
#include "protocol/guild_information_struct.h"
#include "protocol/guild_request_information_struct.h"
#include "protocol/guild_search_detail_struct.h"
#include "protocol/guild_search_information_struct.h"
#include "protocol/guild_setting_information_struct.h"
#include "protocol/guildchallenge_eventinformation_struct.h"
#include "protocol/item_request_assign_struct.h"

// What the guild's windows ask of the server.

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- The guild

Answer GuildModel::Create(const std::string& name, const Setting& setting) {
    // The lambda holds references to both parameters, so it is good only while this call runs.
    // Anything that would send later has to capture copies, as the [=] lambdas below do.
    return AskFor(&DispatcherClient::A2C_guild_create_result,
                  [&](SenderClient& sender) { sender.C2A_request_guild_create(name, setting); });
}
Answer GuildModel::Change(const Setting& setting) {
    return AskFor(&DispatcherClient::A2C_guild_setting_update,
                  [&](SenderClient& sender) { sender.C2A_request_guild_setting_update(setting); });
}
Answer GuildModel::Dissolve() {
    return AskFor(&DispatcherClient::A2C_request_guild_dissolution_result,
                  [](SenderClient& sender) { sender.C2A_request_guild_dissolution(0); });
}

// ---- Its members

Answer GuildModel::Leave(std::uint32_t accountId) {
    // The reply names the account before the result, as OnMemberLeft shows, hence the 1. The
    // account given at the end ties the reply to this member, since the same event also tells of
    // others who leave or are sent away.
    return AskFor<1>(
        &DispatcherClient::A2C_guild_member_leave_result,
        [=](SenderClient& sender) { sender.C2A_request_guild_leave(accountId); }, accountId);
}
Answer GuildModel::ChangeRank(std::uint32_t accountId, std::uint32_t authLevel) {
    return AskFor(&DispatcherClient::A2C_response_guild_member_auth_update,
                  [=](SenderClient& sender) { sender.C2A_request_guild_member_auth_update(accountId, authLevel); });
}
Answer GuildModel::HandOver(std::uint32_t accountId) {
    return AskFor(&DispatcherClient::A2C_guild_response_master_transfer,
                  [=](SenderClient& sender) { sender.C2A_guild_request_master_transfer(accountId); });
}
Answer GuildModel::Stamp() {
    return AskFor(&DispatcherClient::A2C_guild_response_daily_stamp,
                  [](SenderClient& sender) { sender.C2A_guild_request_daily_stamp(0); });
}
Answer GuildModel::AskForItems(std::uint64_t itemCode, std::uint32_t count) {
    return AskFor(&DispatcherClient::A2C_guild_response_item,
                  [=](SenderClient& sender) { sender.C2A_guild_request_item(itemCode, count); });
}

// ---- Who wants to join, and whom it wants

void GuildModel::RequestAllRequests() {
    Send([](SenderClient& sender) { sender.C2A_get_guild_request_all_data(0, 100); });
}

// Yes is 0 and no is 1, the reverse of a bool. Convert with accepts ? kYes : kNo; passing accepts
// itself would send 1 for true and so refuse.
enum Flag : std::uint32_t { kYes, kNo };

// Inviting and taking an invitation back share one message and one reply, and differ only in the
// flag. Both account and flag are therefore compared: after inviting account 5 and cancelling at
// once, the reply (5, result, 0) belongs to the first question and (5, result, 1) to the second.
static Answer SendInvitation(std::uint32_t accountId, const std::string& name, const std::string& comment,
                             std::uint32_t flag) {
    return AskFor<1>(
        &DispatcherClient::A2C_guild_invite_result,
        [&](SenderClient& sender) { sender.C2A_request_guild_invite(accountId, name, comment, flag); }, accountId,
        flag);
}
Answer GuildModel::Invite(std::uint32_t accountId, const std::string& name, const std::string& comment) {
    return SendInvitation(accountId, name, comment, kYes);
}
Answer GuildModel::CancelInvitation(std::uint32_t accountId, const std::string& name) {
    return SendInvitation(accountId, name, "", kNo);
}
Answer GuildModel::AnswerApplication(std::uint32_t accountId, bool accepts) {
    // The reply is matched by account alone, not by the flag sent, so have one question open per
    // applicant at a time.
    return AskFor<1>(
        &DispatcherClient::A2C_guild_approval_result,
        [=](SenderClient& sender) { sender.C2A_request_guild_approval(accountId, accepts ? kYes : kNo); }, accountId);
}

Answer GuildModel::Apply(std::uint32_t guildId, const std::string& comment) {
    // Withdraw waits on the same event, so the flag is compared to keep its replies apart. The
    // braces turn the enumerator into a plain std::uint32_t, the type that the flag has in the
    // reply. The guild isn't compared.
    return AskFor(
        &DispatcherClient::A2C_guild_aplly_result,
        [&](SenderClient& sender) { sender.C2A_request_guild_aplly(guildId, comment, kYes); }, std::uint32_t{kYes});
}
// Guilds that are full are left by themselves, and answer in the same way.
Answer GuildModel::Withdraw(std::uint32_t guildId) {
    // The reply has no field for the guild that was left; it has only the result, the flag and the
    // list of the player's remaining requests. Whether this guild is gone must be read from that
    // list. guildId is copied because the predicate is still needed when the reply comes, after
    // this method has returned.
    const auto isLeft = [=](std::uint32_t result, std::uint32_t flag, const RequestRecords& requests) {
        // A result other than 0 ends the question at once, whatever the list holds. Otherwise the
        // flag must be kNo and no application to this guild may remain. With applications to 7 and
        // 9, a reply that still lists 7 means 9 was left, so Withdraw(7) goes on waiting. An empty
        // list counts as left.
        return result ||
               (flag == kNo && std::none_of(requests.begin(), requests.end(), [=](const auto& request) {
                    // The type matters too: an entry of another type from the same guild, such as
                    // an invitation, may stay in the list without holding up the withdrawal.
                    return request.guild_id == guildId && request.accept_type == enum_guild_accept_type::apply;
                }));
    };
    return AskFor(
        &DispatcherClient::A2C_guild_aplly_result,
        [=](SenderClient& sender) { sender.C2A_request_guild_aplly(guildId, "", kNo); }, isLeft);
}
Answer GuildModel::AnswerInvitation(std::uint32_t guildId, bool accepts) {
    const std::uint32_t flag = accepts ? kYes : kNo;
    // Guild and flag are both compared, so accepting and refusing the same guild don't take each
    // other's replies.
    return AskFor<1>(
        &DispatcherClient::A2C_guild_agree_result,
        [=](SenderClient& sender) { sender.C2A_request_guild_agree(guildId, flag); }, guildId, flag);
}

// ---- Seasons

AnswerOf<const event_ranking_information_struct&, const std::vector<event_guild_ranking_struct>&>
GuildModel::AskRanking(std::uint32_t seasonId) {
    // Only a ranking whose event_id is the season asked for is taken, so a window that switches
    // seasons quickly doesn't show the earlier one under the later name.
    return SendFor(
        &DispatcherClient::A2C_response_event_ranking,
        [=](SenderClient& sender) { sender.C2A_request_event_ranking(seasonId); },
        [=](const auto& ranking, const auto&) { return ranking.event_id == seasonId; });
}
AnswerOf<const std::vector<guildchallenge_eventinformation_struct>&> GuildModel::AskChallenges(
    std::uint32_t eventCode) {
    // No predicate here: the list is handed on without a comparison with eventCode. A caller that
    // changes the code should wait for the first reply.
    return SendFor(&DispatcherClient::A2C_response_guildchallenge_information,
                   [=](SenderClient& sender) { sender.C2A_request_guildchallenge_information(eventCode); });
}
AnswerOf<const std::vector<event_ranking_list_struct>&> GuildModel::AskStandings() {
    return SendFor(&DispatcherClient::A2C_response_event_ranking_list,
                   [](SenderClient& sender) { sender.C2A_request_event_ranking_list(0); });
}

// ---- Others

AnswerOf<const GuildModel::Header&, const GuildModel::Setting&> GuildModel::AskGuild(std::uint32_t guildId) {
    // A guild_id of 0 is accepted besides the one asked for, so a reply that names no guild also
    // ends the question. Callers must test for 0 before they use the header or the setting.
    return SendFor(
        &DispatcherClient::A2C_get_guild_data_by_id,
        [=](SenderClient& sender) { sender.C2A_get_guild_data_by_id(guildId); },
        [=](const auto& guild, const auto&) { return !guild.guild_id || guild.guild_id == guildId; });
}
void GuildModel::RequestMembersOf(std::uint32_t guildId) {
    Send([=](SenderClient& sender) { sender.C2A_request_search_guild_member(guildId); });
}
AnswerOf<const GuildModel::Found&> GuildModel::AskRecommended() {
    return SendFor(&DispatcherClient::A2C_response_search_guild,
                   [](SenderClient& sender) { sender.C2A_request_search_guild(0); });
}
AnswerOf<const GuildModel::Found&> GuildModel::Search(const std::string& name) {
    return AskFor(&DispatcherClient::A2C_response_search_guild_by_name,
                  [&](SenderClient& sender) { sender.C2A_request_search_guild_by_name(name); });
}
void GuildModel::Search(const guild_search_detail_struct& wish) {
    Send([&](SenderClient& sender) { sender.C2A_request_search_guild_by_detail(wish); });
}

// ---- The history

void GuildModel::RequestHistory(bool isEnigma) {
    Send([=](SenderClient& sender) {
        // One request for the log serves both the board and the notifications, since the model
        // sorts copies of its entries into their own dictionaries.
        isEnigma ? sender.C2A_request_enigma_board(0)
                 : sender.C2A_request_get_guild_history(enum_guild_history_type::log);
    });
}
void GuildModel::WriteComment(bool isEnigma, std::uint32_t historyId, const std::string& text) {
    Send([&](SenderClient& sender) {
        // The Enigma's board is tested first and can only be added to, so historyId is ignored
        // there. (false, 0) writes a new comment, (false, 42) changes entry 42, and (true, 42)
        // adds a new message to the board.
        isEnigma    ? sender.C2A_request_enigma_board_add(text)
        : historyId ? sender.C2A_request_guild_comment_update(historyId, text)
                    : sender.C2A_request_guild_comment(text);
    });
}
void GuildModel::DeleteComment(bool isEnigma, std::uint32_t historyId) {
    // historyId must come from the list that isEnigma chooses, as the same number is sent either
    // as a board message or as a history entry.
    Send([=](SenderClient& sender) {
        isEnigma ? sender.C2A_request_enigma_board_delete(historyId)
                 : sender.C2A_request_guild_history_delete(historyId);
    });
}
void GuildModel::GiveItems(std::uint32_t historyId, std::uint64_t itemCode, std::uint32_t count) {
    // The braces fill the record by position, so their order has to follow that of its fields.
    Send([=](SenderClient& sender) { sender.C2A_guild_request_item_assign({historyId, itemCode, count}); });
}
void GuildModel::RequestItemHistory() {
    Send([](SenderClient& sender) { sender.C2A_request_guild_item_request_history(1); });
}
void GuildModel::RequestKickoutFlag() {
    Send([](SenderClient& sender) { sender.C2A_request_get_be_kickout_guild_flag(0); });
}
void GuildModel::ForgetKickout() {
    // Clears the mark on the server for the player's own account; RequestKickoutFlag reads it.
    Send([](SenderClient& sender) { sender.C2A_update_be_kickout_guild_flag(UserInfoModel::Get().AccountId, false); });
}

}  // namespace Norwend::Models
