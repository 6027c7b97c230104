/*
 * Serves what players ask of guilds, from founding and joining to ranks, searches, the board, the
 * daily stamp and gifts. A handler looks up where the player stands, turns a failed check into a
 * result code, and otherwise changes the Guild kept in players.guilds, answers, and tells the
 * connected members. Applications and invitations wait in the guild's requests until Accept or
 * Agree leads to Join; an item request waits as an entry of the history until Give fills it. What
 * residents do runs later through After, which carries ids instead of pointers and looks the guild
 * up again.
 */
#include "localworld/Guilds.h"

#include <algorithm>

#include "engine/Contains.h"
#include "localworld/FirstSteps.h"
#include "localworld/GuildChallenges.h"
#include "localworld/NameSearch.h"
#include "localworld/Residents.h"
#include "localworld/Rewards.h"
#include "localworld/SmallTalk.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/GuildDailyData.h"
#include "masterdata/GuildDailyRewardData.h"
#include "masterdata/GuildItemRequestData.h"
#include "masterdata/Rows.h"
#include "protocol/enum_chattype.h"
#include "protocol/enum_get_guild_data.h"
#include "protocol/enum_guild_accept_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/enum_guild_permit.h"
#include "protocol/enum_result_state.h"
#include "protocol/guild_history_information_struct.h"
#include "protocol/guild_request_all_information_struct.h"
#include "protocol/guild_search_detail_struct.h"
#include "protocol/guild_search_information_struct.h"
#include "protocol/item_request_assign_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Guilds: who comes and goes, who may do what, what is written on the board, and what members give to each other. Where
// nobody plays the master he answers after some seconds.
class GuildTopic : public Topic {
public:
    explicit GuildTopic(Players& players) : Topic(players, "guild"), guilds_(players.guilds) {
        using From = DispatcherServer;
        On(&From::C2A_request_guild_create, &GuildTopic::OnCreate);
        On(&From::C2A_request_guild_dissolution, &GuildTopic::OnDissolution);
        On(&From::C2A_request_guild_leave, &GuildTopic::OnLeave);
        On(&From::C2A_request_guild_setting_update, &GuildTopic::OnSetting);
        On(&From::C2A_request_guild_member_auth_update, &GuildTopic::OnRank);
        On(&From::C2A_guild_request_master_transfer, &GuildTopic::OnNewMaster);
        On(&From::C2A_request_guild_aplly, &GuildTopic::OnApply);
        On(&From::C2A_request_guild_approval, &GuildTopic::OnApproval);
        On(&From::C2A_request_guild_invite, &GuildTopic::OnInvite);
        On(&From::C2A_request_guild_agree, &GuildTopic::OnAgree);
        On(&From::C2A_get_guild_request_all_data, &GuildTopic::OnRequests);
        On(&From::C2A_get_guild_data, &GuildTopic::OnData);
        On(&From::C2A_get_guild_data_by_id, &GuildTopic::OnDataById);
        On(&From::C2A_request_search_guild_member, &GuildTopic::OnMembers);
        On(&From::C2A_request_search_guild, &GuildTopic::OnRecommend);
        On(&From::C2A_request_search_guild_by_name, &GuildTopic::OnSearchName);
        On(&From::C2A_request_search_guild_by_detail, &GuildTopic::OnSearchDetail);
        On(&From::C2A_request_get_guild_history, &GuildTopic::OnHistory);
        On(&From::C2A_request_guild_history_update_date, &GuildTopic::OnHistoryDate);
        On(&From::C2A_request_guild_comment, &GuildTopic::OnComment);
        On(&From::C2A_request_guild_comment_update, &GuildTopic::OnCommentUpdate);
        On(&From::C2A_request_guild_history_delete, &GuildTopic::OnCommentDelete);
        On(&From::C2A_guild_request_daily_stamp, &GuildTopic::OnStamp);
        On(&From::C2A_guild_request_item, &GuildTopic::OnAsk);
        On(&From::C2A_guild_request_item_assign, &GuildTopic::OnGive);
        On(&From::C2A_request_guild_item_request_history, &GuildTopic::OnGifts);
        On(&From::C2A_request_get_be_kickout_guild_flag, &GuildTopic::OnExpelledFlag);
        On(&From::C2A_update_be_kickout_guild_flag, &GuildTopic::OnExpelledTold);
        players.OnLogin.Add(this, &GuildTopic::OnLogin);
        RefuseLine("the next thing that somebody wants of guilds fails");
        LineForConnected("invite", "the Lantern Keepers invite everybody without a guild", &GuildTopic::InviteAll);
        Line("apply", "somebody wants to join each player's guild", &GuildTopic::ApplyToAll);
        Line("ask", "somebody asks each player's guild for iron", &GuildTopic::AskAll);
        Line("expel", "whoever belongs to a guild is expelled", &GuildTopic::ExpelAll);
    }

private:
    using State = enum_result_state;
    using Rank = enum_guild_auth_level;
    using Log = enum_guild_log_type;
    static constexpr double kMoment = 5;  // until somebody answers whom nobody plays
    // These values travel in the requests and answers, so their order matters: kYes is 0 and kNo
    // is 1.
    enum Flag : std::uint32_t { kYes, kNo };

    // Takes null for somebody who isn't a member and says no, so callers needn't test first.
    static bool IsMaintainer(const Guild::Member* member) {
        return member && (member->authlevel == Rank::master || member->authlevel == Rank::sub_master);
    }
    // An ace may invite and decide on applications, while settings, ranks and expulsions ask for
    // IsMaintainer.
    static bool MayInvite(const Guild::Member* member) {
        return IsMaintainer(member) || (member && member->authlevel == Rank::ace);
    }
    // Where somebody stands in his guild.
    struct Place {
        Guild* guild = nullptr;
        // Points into the guild's own list of members, so it must not be used after somebody has
        // entered or left.
        Guild::Member* member = nullptr;
    };
    // Both are null for a player without a guild. Callers test the guild and then use the member
    // untested, so a guild that Of finds for a player has to list him.
    Place PlaceOf(const Player& player) {
        Guild* guild = guilds_.Of(player.id);
        return {guild, guild ? guild->Find(player.id) : nullptr};
    }
    // Reading the flag clears it, so one refusal spoils one request. The checks stop at the first
    // failure: a request that fails before it gets here leaves the refusal for the next one.
    bool IsRefused() { return std::exchange(refuses_, false); }

    // ---- Telling those whom it concerns

    template <class F>
    void ForMembers(const Guild& guild, F tell, std::uint32_t but = 0) {
        // Goes through the connected players and not through the members, as residents and absent
        // members have no client to tell. The default of 0 for but leaves nobody out, provided
        // that no player has this id.
        for (Player* player : players.Connected())
            if (player->id != but && std::any_of(guild.members.begin(), guild.members.end(),
                                                 [&](const auto& member) { return member.account_id == player->id; }))
                tell(*player);
    }
    // Sends everything about the player's guild from a single Tell, so that the four parts fit
    // together. It is also called for those who have just left, whose client must drop what it
    // knew.
    void TellAll(Player& player) {
        const auto told = guilds_.Tell(player.id);
        player.sender.A2C_get_guild_all_data(told.guild, told.member, told.request, told.setting);
    }
    void TellHead(Guild& guild) {
        const auto head = guilds_.HeadOf(guild);
        ForMembers(guild, [&](Player& player) { player.sender.A2C_get_guild_data(head); });
    }
    // about is the account whose entry has changed, and kNo says that he is gone. The lists are
    // built once, before the loop, so the guild must already be changed when this is called.
    void TellMembers(Guild& guild, std::uint32_t about, Flag flag, std::uint32_t but = 0) {
        const auto members = guilds_.MembersOf(guild);
        const auto head = guilds_.HeadOf(guild);
        ForMembers(
            guild,
            [&](Player& player) {
                player.sender.A2C_get_guild_data(head);
                player.sender.A2C_update_guild_member(about, members, flag);
            },
            but);
    }
    void TellRequests(const Guild& guild) {
        ForMembers(guild, [&](Player& player) { player.sender.A2C_get_guild_request_all_data({guild.requests}); });
    }
    // Null for residents and for players who are away. Callers take that as nobody to send to,
    // while changes to an account go through players.Find.
    Player* Connected(std::uint32_t account) { return players.IsPlaying(account) ? &players.Find(account) : nullptr; }

    // ---- Founding and dissolving

    static bool IsNameFree(const std::map<std::uint32_t, Guild>& guilds, const std::string& name) {
        // Compares the whole name exactly, so names that differ only in upper and lower case count
        // as different.
        return std::none_of(guilds.begin(), guilds.end(),
                            [&](const auto& entry) { return entry.second.head.guild_name == name; });
    }
    void OnCreate(Player& player, const std::string& name, const guild_setting_information_struct& setting) {
        std::uint32_t result = 0;
        // The first check that fails decides the result. Nothing has been changed up to the
        // answer, so a failed request leaves no half-made guild behind.
        if (guilds_.Of(player.id))
            result = State::error_guild_already_create;
        else if (name.empty() || IsRefused())
            result = State::error_guild_invalid;
        else if (!IsNameFree(guilds_.All(), name))
            result = State::error_guild_sql_error;
        if (result)
            return player.sender.A2C_guild_create_result(result, {});
        Guild& guild = guilds_.Found(name);
        guild.setting = setting;
        // The founder must be a member before Tell collects the answer, or he would be told of no
        // guild.
        Enter(guild, player.id, Rank::master);
        guild.Write(Log::create, player.id, {name});
        player.sender.A2C_guild_create_result(0, guilds_.Tell(player.id));
    }
    void OnDissolution(Player& player) {
        const auto [guild, member] = PlaceOf(player);
        if (!guild || member->authlevel != Rank::master)
            return player.sender.A2C_request_guild_dissolution_result(State::error_guild_not_auth);
        // A master can dissolve his guild only when he is alone in it; the others have to leave or
        // be expelled first.
        if (guild->members.size() > 1 || IsRefused())
            return player.sender.A2C_request_guild_dissolution_result(State::error_guild_invalid);
        // Leave needs the guild, so it comes before the erase. Afterwards the pointer is dead, and
        // TellAll asks by the player's id again.
        guilds_.Leave(*guild, player.id);
        guilds_.All().erase(guild->Id());
        player.sender.A2C_request_guild_dissolution_result(0);
        TellAll(player);
    }

    // ---- Coming and going

    void Enter(Guild& guild, std::uint32_t account, std::uint32_t rank) {
        // Residents are members like others, but they have no menu, so players.Find is left to
        // real accounts.
        guilds_.Enter(guild, account, rank);
        if (!FindResident(account))
            ShowInMenu(players.Find(account));
    }
    // Whoever has looked at guilds or is in one finds them there, also if nobody has told him of them yet.
    static void ShowInMenu(Player& player) { player.SetFlag(FirstSteps::kMenuItems, FirstSteps::kGuildButton, 0); }
    void OnLogin(Player& player) {
        if (guilds_.Of(player.id))
            ShowInMenu(player);
    }
    // The order counts: he enters first, so that the lists sent below include him. He gets the
    // whole guild by TellAll, and is therefore left out when the others hear of the new member.
    // The history goes last, with the entry written here.
    void Join(Guild& guild, std::uint32_t account) {
        Enter(guild, account, Rank::rank1);
        guild.Write(Log::member_in, account, {players.NameOf(account)});
        if (Player* player = Connected(account))
            TellAll(*player);
        TellMembers(guild, account, kYes, account);
        guilds_.TellHistory(guild);
    }
    // Members leave, and those of a high rank may send others away.
    void OnLeave(Player& player, std::uint32_t account) {
        const auto [guild, member] = PlaceOf(player);
        // Null if the player has no guild or the account isn't in it, and both end as
        // member_not_found.
        const auto* leaving = guild ? guild->Find(account) : nullptr;
        // The same request serves for leaving and for expelling; only the account tells which. A
        // master can't leave at all before he has passed on his rank, and an expulsion needs a
        // rank above that of the other: one sub_master can't send away another.
        const bool isExpelled = account != player.id;
        std::uint32_t result = 0;
        if (!leaving)
            result = State::error_guild_member_not_found;
        else if (leaving->authlevel == Rank::master ||
                 (isExpelled && (!IsMaintainer(member) || leaving->authlevel >= member->authlevel)))
            result = State::error_guild_not_auth;
        else if (IsRefused())
            result = State::error_guild_invalid;
        if (result)
            return player.sender.A2C_guild_member_leave_result(account, result);
        // Part tells an expelled member itself, if he is connected. Whoever leaves by himself gets
        // his emptied guild data here.
        Part(*guild, account, isExpelled);
        if (!isExpelled)
            TellAll(player);
    }
    void Part(Guild& guild, std::uint32_t account, bool isExpelled) {
        // Comes before Leave because ForMembers goes by the list of members: after it, the one who
        // leaves would not hear the result.
        ForMembers(guild, [=](Player& any) { any.sender.A2C_guild_member_leave_result(account, 0); });
        guilds_.Leave(guild, account);
        guild.Write(isExpelled ? Log::expulsion : Log::member_leave, account, {players.NameOf(account)});
        // Now the list no longer holds him, so this reaches those who stay and shows them the
        // guild without him.
        TellMembers(guild, account, kNo);
        guilds_.TellHistory(guild);
        if (!isExpelled || FindResident(account))
            return;
        // Kept until his client says that it has told him, so a player who was away can still ask
        // for it later by OnExpelledFlag.
        guilds_.expelled.push_back(account);
        if (Player* expelled = Connected(account)) {
            TellAll(*expelled);
            expelled->sender.A2C_response_get_be_kickout_guild_flag(0, true);
        }
    }
    bool IsExpelled(const Player& player) const { return Contains(guilds_.expelled, player.id); }
    void OnExpelledFlag(Player& player, std::uint32_t dummy) {
        player.sender.A2C_response_get_be_kickout_guild_flag(dummy, IsExpelled(player));
    }
    // The client reports back with false once the news has been shown, and that takes him off the
    // list. With true nothing changes.
    void OnExpelledTold(Player& player, std::uint32_t, bool isExpelled) {
        if (!isExpelled)
            std::erase(guilds_.expelled, player.id);
    }

    // ---- Applications

    Guild::Request RequestFor(const Guild& guild, std::uint32_t account, std::uint32_t type,
                              const std::string& comment) {
        // The values follow the order of the fields in Guild::Request. The name of the player and
        // that of the guild are those of this moment, and the time is in seconds.
        return {account, players.NameOf(account),   guild.Id(), guild.head.guild_name, NowInSeconds(), type,
                comment, players.LeaderOf(account), {}};
    }
    // Applications and invitations lie in the same list, so account and type must both match. The
    // number of erased requests becomes the result: true if there was at least one.
    static bool Take(Guild& guild, std::uint32_t account, std::uint32_t type) {
        return std::erase_if(guild.requests, [=](const auto& request) {
            return request.accept_account_id == account && request.accept_type == type;
        });
    }
    static bool Has(const Guild& guild, std::uint32_t account, std::uint32_t type) {
        return std::any_of(guild.requests.begin(), guild.requests.end(), [=](const auto& request) {
            return request.accept_account_id == account && request.accept_type == type;
        });
    }
    void OnApply(Player& player, std::uint32_t id, const std::string& comment, std::uint32_t flag) {
        Guild* guild = guilds_.Find(id);
        // Collects the player's requests at the moment of the call, so it must come after a change
        // to the list that the answer should show.
        const auto answer = [&](std::uint32_t result) {
            player.sender.A2C_guild_aplly_result(result, flag, guilds_.RequestsOf(player.id));
        };
        if (!guild || IsRefused())
            return answer(State::error_guild_not_found);
        if (flag == kNo) {
            // Take runs before the body of answer, so the list that the player gets back no longer
            // holds what he has withdrawn.
            answer(Take(*guild, player.id, enum_guild_accept_type::apply) ? 0 : State::error_guild_invalid);
            return TellRequests(*guild);
        }
        // These checks come after the withdrawal above, so that somebody can still take back an
        // application when the guild is full or he has found another.
        if (guilds_.Of(player.id))
            return answer(State::error_guild_already_guild);
        if (guild->IsFull())
            return answer(State::error_guild_limit);
        if (guild->setting.permit == enum_guild_permit::invite)
            return answer(State::error_guild_invalid);
        if (Has(*guild, player.id, enum_guild_accept_type::apply))
            return answer(State::error_guild_already_apply);
        // Under this permit nobody has to approve: he joins at once, and no request is stored.
        if (guild->setting.permit == enum_guild_permit::disable) {
            answer(0);
            return Join(*guild, player.id);
        }
        guild->requests.push_back(RequestFor(*guild, player.id, enum_guild_accept_type::apply, comment));
        answer(0);
        TellRequests(*guild);
        // A guild whose master is a resident answers by itself after the moment. Only ids go
        // along, since the guild may be dissolved and the player gone by then.
        if (FindResident(guild->head.master_id))
            After(kMoment, [=, this, account = player.id] { Welcome(id, account); });
    }
    void Accept(Guild& guild, std::uint32_t account) {  // who may be anywhere by now
        Join(guild, account);
        if (const Player* player = Connected(account); !player || !player->isInField)  // else his client tells him
            players.OnNews.Raise(players.Find(account), "You've joined " + guild.head.guild_name + "!");
    }
    // What a master does whom nobody plays.
    void Welcome(std::uint32_t id, std::uint32_t account) {
        Guild* guild = guilds_.Find(id);
        // Take stands last, so an application is removed only if it can be accepted now: a full
        // guild keeps it. If he has withdrawn it meanwhile, Take finds nothing and no welcome
        // follows.
        if (!guild || guild->IsFull() || !Take(*guild, account, enum_guild_accept_type::apply))
            return;
        Accept(*guild, account);
        const std::string welcome = "Welcome, " + players.NameOf(account) + "! There is tea in the boat house.";
        // The welcome is written to the board as a comment of the master, and goes to the new
        // member by chat as well if he is connected.
        guild->Write(Log::comment, guild->head.master_id, {welcome});
        guilds_.TellHistory(*guild);
        if (Player* player = Connected(account))  // he is elsewhere meanwhile
            player->sender.A2C_recv_chat_messsage({LineOf(players, guild->head.master_id, enum_chattype::guild,
                                                          guild->head.guild_name + ": " + welcome)});
    }
    void OnApproval(Player& player, std::uint32_t account, std::uint32_t flag) {
        const auto [guild, member] = PlaceOf(player);
        std::uint32_t result = 0;
        // Room is checked before Take, so an application isn't lost when the guild is full. A
        // refusal skips that check and works in a full guild, too.
        if (!guild || !MayInvite(member))
            result = State::error_guild_not_auth;
        else if (flag == kYes && guild->IsFull())
            result = State::error_guild_limit;
        else if (IsRefused() || !Take(*guild, account, enum_guild_accept_type::apply))
            result = State::error_guild_invalid;
        player.sender.A2C_guild_approval_result(account, result, flag);
        // Two things can follow a success: with kYes he is let in, else the applicant hears of the
        // refusal and gets his shortened list. After an error nobody but the asker is told.
        if (!result && flag == kYes)
            Accept(*guild, account);
        else if (Player* refused = result ? nullptr : Connected(account))
            refused->sender.A2C_guild_aplly_result(0, kNo, guilds_.RequestsOf(account));
    }

    // ---- Invitations

    void OnInvite(Player& player, std::uint32_t account, const std::string&, const std::string& comment,
                  std::uint32_t flag) {
        const auto [guild, member] = PlaceOf(player);
        std::uint32_t result = 0;
        // The chain both checks and acts: kNo withdraws an invitation, and the last branch stores
        // a new one. Withdrawing comes before the questions of room and of other guilds, so an
        // invitation can be taken back even when it could no longer be accepted.
        if (!guild || !MayInvite(member))
            result = State::error_guild_not_auth;
        else if (IsRefused() || (!FindResident(account) && !players.accounts.Has(account)))
            result = State::error_guild_member_not_found;
        else if (flag == kNo)
            result = Take(*guild, account, enum_guild_accept_type::invite) ? 0 : State::error_guild_invalid;
        else if (guild->IsFull())
            result = State::error_guild_limit;
        else if (guilds_.Of(account))
            result = State::error_guild_already_guild;
        else if (Has(*guild, account, enum_guild_accept_type::invite))
            result = State::error_guild_already_invite;
        else
            guild->requests.push_back(RequestFor(*guild, account, enum_guild_accept_type::invite, comment));
        player.sender.A2C_guild_invite_result(account, result, flag);
        if (result)
            return;
        // A connected player gets his new list after an invitation as well as after its
        // withdrawal. A resident has no client and agrees by himself after the moment, if he was
        // invited.
        if (Player* invited = Connected(account))
            invited->sender.A2C_guild_invite_receive(guild->Id(), guilds_.RequestsOf(account));
        else if (flag == kYes && FindResident(account))
            After(kMoment, [=, this, id = guild->Id()] { Agree(id, account); });
    }
    // Serves for a player's consent and for a resident's delayed one. Everything is checked again,
    // since between invitation and consent the guild may have filled up or vanished, or he may
    // have joined another. Returns 0 if he has joined; for residents nobody reads the result.
    std::uint32_t Agree(std::uint32_t id, std::uint32_t account) {
        Guild* guild = guilds_.Find(id);
        if (!guild || !Has(*guild, account, enum_guild_accept_type::invite))
            return State::error_guild_not_found;
        if (guilds_.Of(account))
            return State::error_guild_already_guild;
        if (guild->IsFull())
            return State::error_guild_limit;
        Join(*guild, account);
        return 0;
    }
    void OnAgree(Player& player, std::uint32_t id, std::uint32_t flag) {
        if (IsRefused())
            return player.sender.A2C_guild_agree_result(id, State::error_guild_invalid, flag);
        // Agree runs first, as an argument, so the player gets the data of his new guild before
        // this result.
        if (flag == kYes)
            return player.sender.A2C_guild_agree_result(id, Agree(id, player.id), flag);
        Guild* guild = guilds_.Find(id);
        // Declining needs no room and no freedom from other guilds, only an invitation that is
        // still there.
        const bool isKnown = guild && Take(*guild, player.id, enum_guild_accept_type::invite);
        player.sender.A2C_guild_agree_result(id, isKnown ? 0 : State::error_guild_not_found, flag);
        if (isKnown)
            TellRequests(*guild);
    }
    void OnRequests(Player& player) {
        const Guild* guild = guilds_.Of(player.id);
        player.sender.A2C_get_guild_request_all_data({guild ? guild->requests : std::vector<Guild::Request>()});
    }

    // ---- Settings and ranks

    void OnSetting(Player& player, const guild_setting_information_struct& setting) {
        Guild* guild = guilds_.Of(player.id);
        auto* member = guild ? guild->Find(player.id) : nullptr;
        if (!guild)
            return player.sender.A2C_guild_setting_update({});
        // There is no result code for this request. The answer carries the setting that holds
        // afterwards, so somebody who may not change it gets the old one back.
        if (IsMaintainer(member) && !IsRefused())
            guild->setting = setting;
        player.sender.A2C_guild_setting_update(guild->setting);
        ForMembers(
            *guild, [&](Player& any) { any.sender.A2C_get_guild_setting_data(guild->setting); }, player.id);
    }
    void OnRank(Player& player, std::uint32_t account, std::uint32_t rank) {
        Guild* guild = guilds_.Of(player.id);
        auto* member = guild ? guild->Find(player.id) : nullptr;
        auto* changed = guild ? guild->Find(account) : nullptr;
        // Leaves out the member in question, so that his own present rank doesn't use up a place:
        // with a limit of 2, two others must be sub_master before he is refused. It reads the
        // guild untested and may be called only after changed is known to be set.
        const auto countOf = [&] {
            return static_cast<std::uint64_t>(
                std::count_if(guild->members.begin(), guild->members.end(),
                              [=](const auto& one) { return one.authlevel == Rank::sub_master && &one != changed; }));
        };
        std::uint32_t result = 0;
        // Both the old and the new rank must lie below that of the player. So nobody changes his
        // own rank, and a master can't name a second master here; that is what OnNewMaster is for.
        if (!changed)
            result = State::error_guild_member_not_found;
        else if (!IsMaintainer(member) || changed->authlevel >= member->authlevel || rank >= member->authlevel)
            result = State::error_guild_not_auth;
        else if (rank == Rank::sub_master && countOf() >= WorldSetting("GUILD_SUBMASTER_LIMIT"))
            result = State::error_guild_limit;
        else if (IsRefused())
            result = State::error_guild_invalid;
        player.sender.A2C_response_guild_member_auth_update(result);
        if (!result)
            SetRank(*guild, *changed, rank);
    }
    void SetRank(Guild& guild, Guild::Member& member, std::uint32_t rank) {
        member.authlevel = rank;
        // The keywords are the name and the rank as a number, in this order. OnRank and
        // OnNewMaster both come through here, so each such change is on the board.
        guild.Write(Log::auth, member.account_id, {players.NameOf(member.account_id), std::to_string(rank)});
        ForMembers(guild, [&](Player& any) { any.sender.A2C_guild_member_auth_update(member.account_id, rank); });
        guilds_.TellHistory(guild);
    }
    void OnNewMaster(Player& player, std::uint32_t account) {
        const auto [guild, member] = PlaceOf(player);
        auto* next = guild ? guild->Find(account) : nullptr;
        // Without a guild next is null, so member is read only if there is one. Naming himself
        // must fail: he would become master and then ace below, and the guild would have no
        // master.
        if (!next || next == member || member->authlevel != Rank::master || IsRefused())
            return player.sender.A2C_guild_response_master_transfer(State::error_guild_not_auth, account);
        next->authlevel = Rank::master;
        // The master is kept twice, as a rank and in the head, and both must change together:
        // Welcome and OnApply go by the head.
        guild->head.master_id = account;
        guild->Write(Log::master, account, {players.NameOf(account)});
        ForMembers(*guild, [=](Player& any) { any.sender.A2C_guild_response_master_transfer(0, account); });
        // The old master steps down last, so at no moment is the guild without one.
        SetRank(*guild, *member, Rank::ace);
    }

    // ---- Looking at guilds

    void OnData(Player& player, std::uint32_t what) {
        using What = enum_get_guild_data;
        const auto told = guilds_.Tell(player.id);
        if (what == What::guild)
            return player.sender.A2C_get_guild_data(told.guild);
        if (what == What::member)
            return player.sender.A2C_get_guild_member_data(told.member);
        if (what == What::request)
            return player.sender.A2C_get_guild_request_data(told.request);
        if (what == What::setting)
            return player.sender.A2C_get_guild_setting_data(told.setting);
        // Whatever other value is asked for gets all four parts.
        player.sender.A2C_get_guild_all_data(told.guild, told.member, told.request, told.setting);
    }
    void OnDataById(Player& player, std::uint32_t id) {
        const Guild* guild = guilds_.Find(id);
        if (!guild)
            return player.sender.A2C_get_guild_data_by_id({}, {});
        ShowInMenu(player);
        player.sender.A2C_get_guild_data_by_id(guilds_.HeadOf(*guild), guild->setting);
    }
    void OnMembers(Player& player, std::uint32_t id) {
        Guild* guild = guilds_.Find(id);
        player.sender.A2C_response_search_guild_member(guild ? guilds_.MembersOf(*guild)
                                                             : std::vector<Guild::Member>());
    }
    template <class Match>
    guild_search_information_struct Search(Match matches) {
        // The searches share this, so their results have the same form and differ only in the
        // condition. The guilds come in the order of their ids.
        guild_search_information_struct found;
        for (const auto& [id, guild] : guilds_.All())
            if (matches(guild))
                found.search_list.push_back({guilds_.HeadOf(guild), guild.setting});
        return found;
    }
    void OnRecommend(Player& player) {
        ShowInMenu(player);
        player.sender.A2C_response_search_guild(Search([](const Guild& guild) { return !guild.IsFull(); }));
    }
    // Whoever empties the search sees those that it began with.
    void OnSearchName(Player& player, const std::string& name) {
        player.sender.A2C_response_search_guild_by_name(Search(
            [&](const Guild& guild) { return name.empty() ? !guild.IsFull() : NameHas(guild.head.guild_name, name); }));
    }
    // 0 may also mean that the player doesn't mind.
    void OnSearchDetail(Player& player, const guild_search_detail_struct& wanted) {
        // A range limits only if it has two bounds, and a bound of 0 is open: {5, 0} means from 5
        // on, {0, 10} up to 10, and {0, 0} or an empty range fits any value.
        const auto isWithin = [](const std::vector<std::uint32_t>& range, std::size_t value) {
            return range.size() != 2 || ((!range[0] || value >= range[0]) && (!range[1] || value <= range[1]));
        };
        // Whoever doesn't mind how many there are looks for a place.
        const bool takesFull = std::ranges::any_of(wanted.memberrange, [](std::uint32_t bound) { return bound != 0; });
        // All conditions must hold together. With a member range of {0, 0} full guilds are left
        // out; with {10, 0} they are found if they have at least 10 members.
        player.sender.A2C_response_search_guild_by_detail(Search([&](const Guild& guild) {
            return (takesFull || !guild.IsFull()) && isWithin(wanted.guildlevelrange, guild.head.guild_level) &&
                   isWithin(wanted.memberrange, guild.members.size()) &&
                   (!wanted.permittype || wanted.permittype == guild.setting.permit) &&
                   (!wanted.playstyle || wanted.playstyle == guild.setting.style);
        }));
    }

    // ---- The board

    void OnHistory(Player& player) {
        const Guild* guild = guilds_.Of(player.id);
        player.sender.A2C_request_get_guild_history({guild ? guild->history : std::vector<Guild::Entry>()});
    }
    void OnHistoryDate(Player& player) {
        // Takes the last entry for the newest, so the history has to stay in order of time.
        // Without a guild or entries the date is 0.
        const Guild* guild = guilds_.Of(player.id);
        player.sender.A2C_response_guild_history_update_date(
            guild && !guild->history.empty() ? guild->history.back().created_at : 0);
    }
    void OnComment(Player& player, const std::string& text) {
        Guild* guild = guilds_.Of(player.id);
        if (!guild || text.empty() || IsRefused())
            return player.sender.A2C_request_guild_comment_result(State::error_guild_invalid);
        guild->Write(Log::comment, player.id, {text});
        player.sender.A2C_request_guild_comment_result(0);
        guilds_.TellHistory(*guild, player.id);
    }
    // Only the writer changes what he has written; maintainers may remove it, too.
    template <class F>
    std::uint32_t ChangeComment(Player& player, std::uint32_t id, bool forMaintainers, F change) {
        // Does the checks for changing and for deleting, and returns the result code for the
        // caller to send. change is called only when all of them have passed.
        const auto [guild, member] = PlaceOf(player);
        if (!guild || IsRefused())
            return State::error_guild_invalid;
        // The type must match as well, so that entries about members, ranks or item requests can't
        // be rewritten or removed by their id.
        const auto entry = std::find_if(guild->history.begin(), guild->history.end(), [=](const Guild::Entry& one) {
            return one.history_id == id && one.type == Log::comment;
        });
        if (entry == guild->history.end())
            return State::error_guild_invalid;
        if (entry->account_id != player.id && !(forMaintainers && IsMaintainer(member)))
            return State::error_guild_not_auth;
        // change may erase the entry, so the iterator must not be used after this.
        change(*guild, entry);
        guilds_.TellHistory(*guild, player.id);
        return 0;
    }
    void OnCommentUpdate(Player& player, std::uint32_t id, const std::string& text) {
        // Replaces the whole list of keywords by the new text. Maintainers get no exception here,
        // unlike for deleting.
        player.sender.A2C_request_guild_comment_result(
            ChangeComment(player, id, false, [&](Guild&, auto entry) { entry->keyword = {text}; }));
    }
    void OnCommentDelete(Player& player, std::uint32_t id) {
        player.sender.A2C_response_guild_history_delete(
            ChangeComment(player, id, true, [](Guild& guild, auto entry) { guild.history.erase(entry); }));
    }

    // ---- The day's stamp

    void OnStamp(Player& player) {
        Guild* guild = guilds_.Of(player.id);
        auto* member = guild ? guild->Find(player.id) : nullptr;
        if (!guild || IsRefused())
            return player.sender.A2C_guild_response_daily_stamp(State::error_guild_invalid, 0, 0);
        // 0 means that he has had his stamp today, and he gets his old time and count back with
        // the error. The check must come before the timestamp is renewed below.
        const std::int64_t days = Guilds::DaysSince(member->daily_timestamp);
        if (!days)
            return player.sender.A2C_guild_response_daily_stamp(State::error_guild_already_dailystamp,
                                                                member->daily_timestamp, member->daily_continue);
        // A stamp on the next day goes on with the series, a longer gap starts it again: after 4
        // days in a row, 1 day later gives 4 here and stores 5, while 3 days later gives 0 and
        // stores 1.
        const std::uint32_t before = days == 1 ? member->daily_continue : 0;  // by which his client knows what he gets
        member->daily_continue = before + 1;
        member->daily_timestamp = Now();
        const auto& tables = WorldTables();
        // The rows go by the count before this stamp: a row from 0 to 6 holds for the first seven
        // stamps. A continueDayMax of 0 has no upper end. If ranges overlap, the rewards of each
        // fitting row are given.
        for (const auto& row : tables.GuildDailyTable)
            if (row.continueDayMin <= before && (!row.continueDayMax || before <= row.continueDayMax))
                for (const auto& reward : tables.GuildDailyRewardTable)
                    if (reward.serial == row.serial) {
                        // The item goes to the player, the contribution to the guild in his name.
                        GiveRewards(player, {{reward.itemCode, reward.itemNum}});
                        guilds_.Earn(*guild, player.id, reward.contribute);
                    }
        player.sender.A2C_guild_response_daily_stamp(0, member->daily_timestamp, member->daily_continue);
        TellHead(*guild);
        // Read only after the new timestamp is stored and the rewards are given, so that the head
        // is that of the guild after this stamp.
        const std::uint32_t count = guilds_.HeadOf(*guild).member_daily_count;
        // The player himself is left out, as he has had his own answer above.
        ForMembers(
            *guild,
            [&](Player& any) {
                any.sender.A2C_guild_update_daily_stamp(player.id, member->daily_timestamp, member->daily_continue,
                                                        count);
            },
            player.id);
    }

    // ---- Things that members ask for and give

    static Ptr<const NorwendData::GuildItemRequestData> RowOf(std::uint64_t code) {
        // Null for an item that has no row, which OnAsk takes as one that can't be asked for.
        return Norwend::Zoz::FirstRow(WorldTables().GuildItemRequestTable,
                                      &NorwendData::GuildItemRequestData::stackedItemCode, code);
    }
    // The hours of the setting in milliseconds, to fit Now(): 8 hours become 28'800'000. It is
    // both the wait between two requests of a member and the time for which a request can be
    // filled.
    static std::uint64_t Patience() { return WorldSetting("GUILD_ITEM_REQUEST_WAIT_HOUR") * 3600 * 1000; }
    void OnAsk(Player& player, std::uint64_t code, std::uint32_t count) {
        const auto [guild, member] = PlaceOf(player);
        const auto row = RowOf(code);
        // The guild is tested first because the later parts read the member. The count must lie
        // between 1 and the row's maxRequest, and a request that fails here doesn't start a new
        // wait.
        if (!guild || !row || !count || count > row->maxRequest || Now() < member->request_at + Patience() ||
            IsRefused())
            return player.sender.A2C_guild_response_item(State::error_guild_invalid);
        Ask(*guild, *member, code, count);
        player.sender.A2C_guild_response_item(0);
    }
    void Ask(Guild& guild, Guild::Member& member, std::uint64_t code, std::uint32_t count) {
        // Starts the member's wait. Ask itself checks nothing; that is up to its caller.
        member.request_at = Now();
        auto& entry = guild.Write(Log::item_request, member.account_id, {});
        // Nothing given yet out of count. The entry is a reference into the history, so it is
        // filled in before anything else can be written there.
        entry.item_request = {code, 0, count};
        // The first resident in the list other than the asker, as nobody can give to himself. In a
        // guild without one, the request waits for players.
        const auto kind = std::find_if(guild.members.begin(), guild.members.end(), [&](const auto& one) {
            return FindResident(one.account_id) && one.account_id != member.account_id;
        });
        if (kind != guild.members.end())
            After(kMoment, [=, this, id = guild.Id(), entry = entry.history_id, giver = kind->account_id] {
                // Half of it, rounded up, so that something is left for others: 10 gives 5, 3
                // gives 2. A request for 1 is filled completely.
                if (Guild* known = guilds_.Find(id))
                    Give(*known, giver, entry, (count + 1) / 2);
            });
        TellMembers(guild, member.account_id, kYes);
        guilds_.TellHistory(guild, member.account_id);
    }
    // How many he has given, which may be fewer than he wanted.
    std::uint32_t Give(Guild& guild, std::uint32_t giver, std::uint32_t id, std::uint32_t count) {
        const auto entry = std::find_if(guild.history.begin(), guild.history.end(), [=](const Guild::Entry& one) {
            return one.history_id == id && one.type == Log::item_request;
        });
        // created_at counts seconds and Now() milliseconds, hence the factor. A request that is
        // gone, one's own or too old gets nothing.
        if (entry == guild.history.end() || entry->account_id == giver ||
            Now() >= entry->created_at * 1000 + Patience())
            return 0;
        auto& request = entry->item_request;
        // No more than is still missing: if 10 were asked for, 7 are there and 5 are offered, 3
        // are taken. The inner min keeps the unsigned difference from wrapping should now_count
        // ever be above the request.
        count = std::min(count, request.request_count - std::min(request.now_count, request.request_count));
        // Taking the items comes last, when nothing else can fail, so a giver loses nothing for a
        // gift that doesn't happen. Residents give without having anything, and a player who lacks
        // the items gives none at all.
        if (!count || (!FindResident(giver) && !players.Find(giver).belongings.Take(request.item_code, count)))
            return 0;
        request.now_count += count;
        // The items go straight into the belongings of the asker, and the gift is noted for him to
        // see through OnGifts. A resident has neither.
        if (!FindResident(entry->account_id)) {
            players.Find(entry->account_id).belongings.Give(request.item_code, count);
            guilds_.gifts[entry->account_id].push_back(
                {giver, players.LeaderOf(giver), players.NameOf(giver), request.item_code, count, NowInSeconds()});
        }
        // Counts pieces, not points, and must be added before the challenge rewards are worked out
        // from it.
        if (auto* member = guild.Find(giver))
            member->request_contribute += count;
        SendChallengeRewards(players, guild);
        players.TellChanges();
        guilds_.TellHistory(guild, giver);
        return count;
    }
    void OnGive(Player& player, const item_request_assign_struct& gift) {
        Guild* guild = guilds_.Of(player.id);
        // Give answers 0 for whatever went wrong, so one test covers all failures. Past it the
        // guild can't be null, because without one nothing would have been given.
        const std::uint32_t given = guild && !IsRefused() ? Give(*guild, player.id, gift.history_id, gift.count) : 0;
        if (!given)
            return player.sender.A2C_guild_response_item_assign(State::error_guild_invalid, 0);
        const auto row = RowOf(gift.item_code);
        const std::uint32_t points = row ? row->point * given : 0;
        // The points count twice: as what the guild has earned through him, and as an item that he
        // gets himself.
        guilds_.Earn(*guild, player.id, points);
        GiveRewards(player, {{kGuildPoint, points}});
        player.sender.A2C_guild_response_item_assign(0, points);
        TellHead(*guild);
    }
    // The item code under which points are given as a reward. It is too large for 32 bits, so it
    // needs the wide type.
    static constexpr std::uint64_t kGuildPoint = 14'000'000'000;
    void OnGifts(Player& player, std::uint32_t forget) {
        auto& gifts = guilds_.gifts[player.id];
        // Sent before the list is cleared, so that a request which also forgets the gifts still
        // shows them once more.
        player.sender.A2C_response_guild_item_request_history(gifts);
        if (forget)
            gifts.clear();
    }

    // ---- Lines

    void InviteAll(Player& player) {
        // The guild with the lowest id, as the map is sorted by it. There must be at least one
        // guild. The invitation is stored directly, without the checks of OnInvite, so the ones
        // needed are made here.
        Guild& guild = guilds_.All().begin()->second;
        if (!guilds_.Of(player.id) && !Has(guild, player.id, enum_guild_accept_type::invite)) {
            guild.requests.push_back(RequestFor(guild, player.id, enum_guild_accept_type::invite,
                                                "We saw you at the harbour. Come and sit with us!"));
            player.sender.A2C_guild_invite_receive(guild.Id(), guilds_.RequestsOf(player.id));
        }
    }
    template <class F>
    void ForEachGuild(F action) {
        // Remembers the guilds already dealt with, so that one with several connected members has
        // its turn once. The action gets the first of them that is found.
        std::vector<std::uint32_t> done;
        for (Player* player : players.Connected())
            if (Guild* guild = guilds_.Of(player->id); guild && !Contains(done, guild->Id())) {
                done.push_back(guild->Id());
                action(*guild, *player);
            }
    }
    void ApplyToAll() {
        ForEachGuild([this](Guild& guild, Player&) {
            // The stroller can be in one guild only and applies to each once, so repeating the
            // line while he waits adds nothing. Players then decide through OnApproval.
            if (guilds_.Of(kStroller.id) || Has(guild, kStroller.id, enum_guild_accept_type::apply))
                return;
            guild.requests.push_back(
                RequestFor(guild, kStroller.id, enum_guild_accept_type::apply, "I walk a lot. May I rest with you?"));
            TellRequests(guild);
        });
    }
    void AskAll() {
        constexpr std::uint64_t kIron = 2'000'000'001;
        ForEachGuild([this](Guild& guild, Player& player) {
            // The return ends the whole action, so just one member asks: the first who isn't the
            // connected player, who can then give. Ask is called directly, so neither the wait nor
            // the largest count applies. Another resident in the guild will give 5 of the 10 after
            // the moment.
            for (auto& member : guild.members)
                if (member.account_id != player.id)
                    return Ask(guild, member, kIron, 10);
        });
    }
    void ExpelAll() {
        // Goes past the checks of OnLeave, so a master is expelled as well, and nobody has to have
        // the rank for it.
        ForEachGuild([this](Guild& guild, Player& player) { Part(guild, player.id, true); });
    }

    // The same object as players.guilds, shared with the other topics, so changes made here are
    // seen there at once.
    Guilds& guilds_;
};
TOPIC(GuildTopic);

}  // namespace LocalWorld
