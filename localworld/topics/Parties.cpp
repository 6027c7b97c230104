/*
 * Keeps parties of up to four in one map by number, answers the clients' requests about them, and
 * lets residents, whom nobody plays, come along and ask for help. Changes take the same path:
 * alter the Party and the player's party number, then call TellAll, which picks the guide, saves
 * the map and sends the party to its connected members. Numbers up to 1000 are the residents' own
 * parties, founded by the constructor and kept even without players; higher ones are founded by
 * players and end with their last player. Invitations and questions for help wait in maps of their
 * own.
 */
#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/Contains.h"
#include "engine/Log.h"
#include "localworld/ExplorerRanks.h"
#include "localworld/Fight.h"
#include "localworld/Friends.h"
#include "localworld/Levels.h"
#include "localworld/Packing.h"
#include "localworld/Rankings.h"
#include "localworld/Residents.h"
#include "localworld/SmallTalk.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/WarpPointData.h"
#include "protocol/enum_party_invite_response.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_party_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Players who travel together. Some people of this world lead parties, too, so that nobody has to be alone.
class Parties : public Topic {
public:
    explicit Parties(Players& players) : Topic(players, "party") {
        On(&DispatcherServer::C2A_request_party_data, &Parties::OnData);
        On(&DispatcherServer::C2A_request_party_list, &Parties::OnList);
        On(&DispatcherServer::C2A_request_party_detail, &Parties::OnDetail);
        On(&DispatcherServer::C2A_request_create_party, &Parties::OnCreate);
        On(&DispatcherServer::C2A_request_join_party, &Parties::OnJoin);
        On(&DispatcherServer::C2A_request_change_party_param, &Parties::OnSettings);
        On(&DispatcherServer::C2A_request_kick_party_member, &Parties::OnKick);
        On(&DispatcherServer::C2A_request_party_leader_change, &Parties::OnNewLeader);
        On(&DispatcherServer::C2A_request_exit_party, &Parties::OnExit);
        On(&DispatcherServer::C2A_request_enigma_exit_area, &Parties::OnEnigma);
        On(&DispatcherServer::C2A_request_invite_party, &Parties::OnInvite);
        On(&DispatcherServer::C2A_pop_invite_party, &Parties::OnInviteAnswer);
        players.OnLogin.Add(this, &Parties::OnLogin);
        players.OnLead.Add(this, &Parties::OnLead);
        LineForConnected("invite", "somebody invites everybody who is alone", &Parties::InviteEverybody);
        Line("come", "somebody comes into each party that has room", &Parties::Come);
        On(&DispatcherServer::C2A_pop_encount_party_member, &Parties::OnHelp);
        On(&DispatcherServer::C2A_pop_encount_regulation_battle_party_member, &Parties::OnHelpByRules);
        LineForConnected("fight CODE", "somebody of everybody's party fights this battle, and asks for help",
                         &Parties::AskForHelp);
        RefuseLine("whatever is asked about parties fails from now on");
        // Found counts up from 0, so resident i gets party i + 1; InviteEverybody relies on party
        // 1 being the first resident's. The % binds before the shift: for i = 5 the purpose is 32
        // and the mood is 1 << 1 = 2.
        for (std::size_t i = 0; i < std::size(kResidents); ++i)
            Found(kResidents[i].id, kResidents[i].party, kPublic | kOpen | kCalls, 1u << i, 1u << i % 4);
        // This has to follow the loop: players' parties then begin at 1001, and IsOfResident can
        // tell the two kinds apart by number alone.
        founded_ = kOfResidents;
    }

private:
    static constexpr std::size_t kPlaces = 4;
    // Bits of head.optionflag. kPublic decides whether OnList shows a party, and kOnlyInvited
    // whether Enter asks for an invitation; the other two just go out with the record.
    static constexpr std::uint32_t kPublic = 2, kOpen = 8, kOnlyInvited = 32, kCalls = 64;
    struct Party {
        field_party_struct head;  // without its members
        std::vector<std::uint32_t> members;
        // Keep leaves it out, so it is 0 after a load. OnFrame then sees the difference once a
        // member plays, and tells the party.
        std::uint32_t guide = 0;  // whom those follow whom nobody plays

        template <class Pack>
        void Keep(Pack& pack) {
            // Packing and unpacking both go through here, so the fields and their order are the
            // format of what is kept; changing them makes older data unreadable.
            pack(head, members);
        }
    };
    // The number tells an invitation from a later one to the same account. OnInvite counts from 1,
    // so the 0 that InviteEverybody leaves matches none of its timers.
    struct Invitation {
        std::uint32_t party = 0, host = 0, number = 0;
    };

    // ---- Who travels together goes on after a restart, too

    static constexpr std::uint32_t kPlace = 0xfffffffd;  // beside the guilds
    void OnLogin(Player& player) {
        // Loading comes with the first login and before the search below, which would otherwise
        // miss the player's kept party. It also has to come before a Store, which writes over the
        // same place.
        if (!std::exchange(isLoaded_, true))
            Load();
        const auto own =
            std::ranges::find_if(parties_, [&](const auto& entry) { return Has(entry.second, player.id); });
        player.party = own == parties_.end() ? 0 : own->first;
    }
    void Load() {
        const std::string kept = players.accounts.LoadGame(kPlace);
        if (kept.empty())
            return;
        try {
            std::uint32_t founded = 0;
            // Unpacked into locals first, so that a failure halfway leaves the constructor's
            // parties as they are.
            std::map<std::uint32_t, Party> parties;
            Unpacker unpack(kept);
            unpack(founded, parties);
            // The count goes on from the kept one, so that a new party can't get the number of a
            // loaded one.
            founded_ = std::max(founded_, founded);
            // Kept parties of residents alone are dropped in favour of the constructor's. One with
            // a player in it replaces whatever has its number, a resident's party included.
            for (auto& [id, party] : parties)
                if (!std::ranges::all_of(party.members, FindResident))
                    parties_[id] = std::move(party);
        } catch (const Norwend::Network::DecodeException& error) {
            Log::Warning(std::string("Parties begin anew, since another version kept them: ") + error.what());
        }
    }
    void Store() {
        Packer pack;
        pack(founded_, parties_);
        players.accounts.SaveGame(kPlace, pack.Bytes());
    }

    // ---- What clients are told

    static std::uint32_t PostIn(std::uint32_t area, std::uint32_t block) {  // 0: none
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (point->worldAreaCode == area && point->areaBlockId == block)
                return point->id;
        return 0;
    }
    // The first one whom somebody plays now; 0: there is none.
    std::uint32_t GuideOf(const Party& party) const {
        // Members stand in the order they came, so this finds the player who has been there
        // longest among those in the game. He need not be the leader.
        const auto guide = std::ranges::find_if(
            party.members, [this](std::uint32_t id) { return !FindResident(id) && players.IsPlaying(id); });
        return guide == party.members.end() ? 0 : *guide;
    }
    field_party_member_struct MemberOf(const Party& party, std::uint32_t id) {
        field_party_member_struct member;
        const Resident* resident = FindResident(id);
        const bool isPlayer = !resident;
        // For a resident, the player found under 0 lends characters and formation, while the guide
        // lends home and channel. Without a guide, GuideOf gives 0 and that same player lends
        // these, too.
        Player& player = players.Find(isPlayer ? id : 0);
        const Player& guide = players.Find(isPlayer ? id : GuideOf(party));
        const Spot there = isPlayer ? Spot{player.area, player.block} : guide.home;  // where they wait for him
        const auto& characters = player.belongings.inventory.character.characters;
        member.accountid = id;
        member.name = !isPlayer ? resident->name : player.ShownName();
        member.level = isPlayer ? characters.front().level.level : resident->level;
        member.joinareacode = there.area;
        member.join_blockid = there.block;
        member.warp_code = PostIn(there.area, there.block);
        member.joininstance = guide.channel;
        member.explorer_rank = ExplorerRankOf(players, id);
        member.guild = GuildShownOf(players, id);
        // An index into characters, so LookOf has to stay below the size of that list, and the
        // list must not be empty. A player shows his first character.
        const std::size_t first = isPlayer ? 0 : LookOf(id);
        member.icon = {characters[first].code, 0};
        const auto& team = player.belongings.teams.formations.front();
        member.formation.formation_code = team.formation_code;
        member.formation.leader_character_code = characters[first].code;
        const auto add = [&](const characterinformation_struct& one) {
            member.formation.characters.push_back({one.code, one.level.level});
            member.battlepower.player += PowerAt(one.level.level);
        };
        if (isPlayer) {
            for (const auto& slot : team.slots)
                if (const auto* one = player.belongings.FindCharacter(slot.serial))
                    add(*one);
        } else {
            // Five characters from his look onwards, going round the end of the list: with 8
            // characters and first = 6 they are 6, 7, 0, 1 and 2.
            for (std::size_t i = 0; i < 5; ++i)
                add(characters[(first + i) % characters.size()]);
        }
        // A reported power other than 0 replaces the sum that add has made from the levels.
        if (isPlayer && player.report.power.player)
            member.battlepower = player.report.power;
        return member;
    }
    field_party_struct Describe(const Party& party) {
        field_party_struct record = party.head;
        for (const std::uint32_t id : party.members)
            record.members.push_back(MemberOf(party, id));
        return record;
    }
    // Who leads them may have left the game, or come back to it.
    void OnFrame() override {
        // TellAll stores the very value that is compared here, so a change of guide is told once
        // and not in each frame.
        for (auto& [id, party] : parties_)
            if (party.guide != GuideOf(party))
                TellAll(party);
    }
    // Call it after a change to a party, and only when player.party is set or cleared, since that
    // number decides who is sent the record. It saves as well, so callers need no Store of their
    // own.
    void TellAll(Party& party) {
        party.guide = GuideOf(party);
        Store();
        const auto record = Describe(party);
        for (Player* player : players.Connected())
            if (player->party == party.head.id) {
                // Residents follow the guide alone. Emptying each member's list first takes them
                // away from a former guide.
                player->fellows.clear();
                if (player->id == party.guide)
                    std::ranges::copy_if(party.members, std::back_inserter(player->fellows), FindResident);
                player->sender.A2C_update_party(record);
            }
    }
    Party* Of(const Player& player) { return Find(player.party); }
    // The pointer stays good while other parties come and go, since map entries don't move. Leave
    // may erase the party itself, so look it up again after that.
    Party* Find(std::uint32_t id) {
        const auto found = parties_.find(id);
        return found == parties_.end() ? nullptr : &found->second;
    }
    void OnData(Player& player) {
        const Party* party = Of(player);
        player.sender.A2C_response_party_data(party ? Describe(*party) : field_party_struct());
    }
    void OnList(Player& player, std::uint64_t count) {
        std::vector<field_party_struct> open;
        for (const auto& [id, party] : parties_)
            if (open.size() < count && party.head.optionflag & kPublic && party.members.size() < kPlaces &&
                !IsLeft(party))
                open.push_back(Describe(party));
        player.sender.A2C_response_party_list(open);
    }
    void OnDetail(Player& player, std::uint32_t id) {
        const Party* party = Find(id);
        player.sender.A2C_response_party_detail(party ? Describe(*party) : field_party_struct());
    }

    // ---- Coming and going

    static constexpr std::uint32_t kOfResidents = 1000;  // up to here, however many they become
    static bool IsOfResident(std::uint32_t id) { return id <= kOfResidents; }
    // Who led it travels with a player now.
    bool IsLeft(const Party& party) const {
        // Say the leader of party 3 comes along with party 1001. He remains in party 3's member
        // list, so it takes this search to keep party 3 out of OnList and Enter until 1001 ends or
        // he is kicked from it.
        const auto isThere = [&](const auto& entry) {
            return !IsOfResident(entry.first) && Has(entry.second, party.head.leaderid);
        };
        return IsOfResident(party.head.id) && std::ranges::any_of(parties_, isThere);
    }
    Party& Found(std::uint32_t leader, const std::string& name, std::uint32_t options, std::uint32_t purpose,
                 std::uint32_t mood) {
        // Counting before use keeps 0 free, which means no party in player.party. For a player,
        // the caller still has to set that number and call TellAll.
        Party& party = parties_[++founded_];
        party.head = {founded_, leader, purpose, mood, name, options, 0, {}};
        party.head.createtime = Now();
        party.members = {leader};
        return party;
    }
    void OnCreate(Player& player, const std::string& name, std::uint32_t options, std::uint32_t purpose,
                  std::uint32_t mood) {
        if (refuses_ || Of(player))
            return player.sender.A2C_response_create_party(enum_result_state::error_party_already_join, {});
        Party& party = Found(player.id, name, options, purpose, mood);
        player.party = party.head.id;
        player.sender.A2C_response_create_party(0, Describe(party));
        TellAll(party);
    }
    // 0, or why he can't come.
    std::uint32_t Enter(Player& player, std::uint32_t id, bool isInvited) {
        // Nothing changes unless each check passes. Then the member and his number are set, but
        // nobody is told and nothing is saved: that is left to the caller's TellAll.
        Party* party = Find(id);
        if (!party || IsLeft(*party))
            return enum_result_state::error_party_no_partyid;
        if (Of(player))
            return enum_result_state::error_party_already_join;
        if (party->members.size() >= kPlaces)
            return enum_result_state::error_party_maxover;
        if (refuses_ || (party->head.optionflag & kOnlyInvited && !isInvited))
            return enum_result_state::error_party_non_permission;
        party->members.push_back(player.id);
        player.party = id;
        return 0;
    }
    void OnJoin(Player& player, std::uint32_t id) {
        const std::uint32_t result = Enter(player, id, false);
        player.sender.A2C_response_join_party(result, result ? field_party_struct() : Describe(*Find(id)));
        if (!result)
            TellAll(*Find(id));
    }
    void Leave(std::uint32_t id, std::uint32_t partyId) {
        // Serves players and residents alike, and does nothing for a number without a party, such
        // as 0. A leaving player's number is cleared before TellAll, so that he gets no record of
        // a party he isn't in; the callers send him an empty one instead.
        Party* party = Find(partyId);
        if (!party)
            return;
        std::erase(party->members, id);
        if (!FindResident(id)) {
            players.Find(id).party = 0;
            players.Find(id).fellows.clear();
        }
        // Once its last player is gone, a player's party is erased. That frees its residents for
        // new invitations, and party must not be used afterwards. A resident's own party falls
        // through and goes on.
        if (!IsOfResident(partyId) && std::ranges::all_of(party->members, FindResident)) {  // they go home
            parties_.erase(partyId);
            return Store();
        }
        // The lead passes to the guide if somebody is in the game, else to the first player in the
        // list. In a resident's party without players there is no next, and the leader stays.
        const auto next = std::ranges::find_if_not(party->members, FindResident);
        if (party->head.leaderid == id && next != party->members.end())
            party->head.leaderid = GuideOf(*party) ? GuideOf(*party) : *next;
        TellAll(*party);
    }
    void Part(Player& player, std::uint32_t resident) {
        SayToFellow(players, player, resident, "That was fun, " + player.ShownName() + ". See you around!");
    }
    void OnExit(Player& player) {
        // The farewell has to come before Leave, which empties fellows. TellAll gives fellows to
        // the guide alone, so for other members nobody speaks.
        if (!player.fellows.empty())
            Part(player, player.fellows.front());
        Leave(player.id, player.party);
        player.sender.A2C_update_party({});
    }
    // He has been told that his party ends on the way in, and on the way out.
    void OnEnigma(Player& player) {
        // Called on the request and from OnLead. After the first call his number is 0, so a second
        // one does nothing.
        if (player.party)
            OnExit(player);
    }
    void OnLead(Player& player) {
        if (player.enigma)
            OnEnigma(player);
    }

    // ---- What the leader may do

    Party* LedBy(const Player& player) {
        // The gate for whatever needs a leader. Having no party, not leading it and refusing all
        // give null, so clients get the same error for each.
        Party* party = Of(player);
        return party && party->head.leaderid == player.id && !refuses_ ? party : nullptr;
    }
    static bool Has(const Party& party, std::uint32_t id) { return Contains(party.members, id); }
    void OnSettings(Player& player, const std::string& name, std::uint32_t options, std::uint32_t purpose,
                    std::uint32_t mood) {
        Party* party = LedBy(player);
        if (!party)
            return player.sender.A2C_response_change_party_param(enum_result_state::error_party_non_permission, name,
                                                                 options, purpose, mood);
        party->head.name = name;
        party->head.optionflag = options;
        party->head.purpose = purpose;
        party->head.mood = mood;
        TellAll(*party);
        player.sender.A2C_response_change_party_param(0, name, options, purpose, mood);
    }
    void OnKick(Player& player, std::uint32_t id) {
        const Party* party = LedBy(player);
        if (!party || !Has(*party, id) || id == player.id)
            return player.sender.A2C_response_kick_party_member(enum_result_state::error_party_non_permission, id);
        // The leader himself stays and is a player, so the party can't end here. Leave clears the
        // other player's number, and TellAll passes him over, so he is told separately below.
        Leave(id, player.party);
        if (FindResident(id))
            Part(player, id);
        else
            players.Find(id).sender.A2C_update_party({});
    }
    void OnNewLeader(Player& player, std::uint32_t id) {
        Party* party = LedBy(player);
        if (!party || !Has(*party, id))
            return player.sender.A2C_response_party_leader_change(enum_result_state::error_party_non_permission, id);
        // Checked after membership, so a stranger gets the error for permission and only a
        // resident of this party gets this one.
        if (FindResident(id))  // he would only stand about
            return player.sender.A2C_response_party_leader_change(enum_result_state::error_party_non_user, id);
        party->head.leaderid = id;
        TellAll(*party);
        player.sender.A2C_response_party_leader_change(0, id);
    }

    // ---- Invitations: who doesn't answer is given up after a while

    void OnInvite(Player& player, std::uint32_t id) {
        constexpr double kPatience = 35, kThinking = 2;
        const Party* party = LedBy(player);
        const bool hasRoom = party && party->members.size() < kPlaces;
        // A resident's client can't answer, so the request succeeds at once and AnswerFor decides
        // a little later. A resident who isn't logged in goes on to the checks for players.
        if (hasRoom && FindResident(id) && LastLoginOf(players, id).logined) {
            player.sender.A2C_response_invite_party(0, id);
            // The host is captured by id and not by reference, and AnswerFor looks at his party,
            // his lead and the room afresh, since all may have changed by then.
            return After(kThinking, [=, this, host = player.id] { AnswerFor(id, players.Find(host)); });
        }
        // There is one entry per invited account, so a second host is refused until the first
        // invitation is answered or runs out.
        if (!hasRoom || !players.IsPlaying(id) || players.Find(id).party || invited_.contains(id))
            return player.sender.A2C_response_invite_party(enum_result_state::error_party_non_permission, id);
        invited_[id] = {player.party, player.id, ++invitations_};
        player.sender.A2C_response_invite_party(0, id);
        players.Find(id).sender.A2C_push_invite_party(Describe(*party));
        // The number is captured after the count above. If invitation 1 is declined and 2 goes to
        // the same account, the timer of 1 finds number 2 and leaves it alone.
        After(kPatience, [=, this, host = player.id, number = invitations_] {
            if (const auto found = invited_.find(id); found != invited_.end() && found->second.number == number) {
                invited_.erase(found);
                players.Find(host).sender.A2C_push_party_invite_response(enum_party_invite_response::timeoout, id);
            }
        });
    }
    // Whom nobody plays comes along, unless he travels with others.
    void AnswerFor(std::uint32_t resident, Player& host) {
        Party* party = LedBy(host);
        // A resident is in his own party from the start, and alone there he is free. With two
        // members or more he declines, whether a player joined him or he went along with somebody.
        const auto isTheirs = [=](const auto& entry) {
            return entry.second.members.size() > 1 && Has(entry.second, resident);
        };
        if (!party || party->members.size() >= kPlaces || std::ranges::any_of(parties_, isTheirs))
            return host.sender.A2C_push_party_invite_response(enum_party_invite_response::cancel, resident);
        party->members.push_back(resident);
        TellAll(*party);
        SayToFellow(players, host, resident, "Here I am! Where to, " + host.ShownName() + "?");
    }
    void OnInviteAnswer(Player& player, std::uint32_t answer) {
        const auto found = invited_.find(player.id);
        if (found == invited_.end())
            return;
        // Copied because the erase ends the entry. It goes before anything is decided, so that an
        // invitation can be answered only once.
        const Invitation invitation = found->second;
        invited_.erase(found);
        // Enter checks anew, since the party may have filled up or ended meanwhile. On success the
        // host learns of it from TellAll's update; otherwise he gets statuserror for a yes that
        // failed and cancel for a no.
        if (answer && Enter(player, invitation.party, true) == 0)
            return TellAll(*Find(invitation.party));
        if (!FindResident(invitation.host))
            players.Find(invitation.host)
                .sender.A2C_push_party_invite_response(
                    answer ? enum_party_invite_response::statuserror : enum_party_invite_response::cancel, player.id);
    }

    // ---- Lines

    void InviteEverybody(Player& player) {
        if (!player.party) {
            // Party 1 is the first resident's, and parties up to 1000 aren't erased, so this
            // lookup can't create an empty one. If it replaces an open invitation, the number 0
            // also keeps the older timer from ending it.
            invited_[player.id] = {.party = 1, .host = kResidents[0].id};
            player.sender.A2C_push_invite_party(Describe(parties_[1]));
        }
    }
    void Come() {
        // One newcomer for each party: the break ends the inner loop alone. TellAll neither adds
        // nor removes parties, so going on through the map is fine.
        for (auto& [id, party] : parties_)
            for (const auto& one : kResidents)
                if (!FindResident(party.head.leaderid) && party.members.size() < kPlaces && !Has(party, one.id)) {
                    party.members.push_back(one.id);
                    TellAll(party);
                    break;
                }
    }

    // ---- Battles of those whom nobody plays

    void AskForHelp(Player& player, std::uint32_t battle) {
        const auto row = WorldTables().BattleTable.Find(battle);
        const auto members = Of(player) ? Of(player)->members : std::vector<std::uint32_t>();
        // The first resident in the member list asks. Without a party the list is empty, so nobody
        // is found and nothing is sent.
        const auto who = std::ranges::find_if(members, &FindResident);
        if (!row || who == members.end())
            return;
        // Remembered by player, so that OnHelp takes the battle from here and not from the answer.
        // Asking again replaces the earlier battle.
        asked_[player.id] = battle;
        if (row->regulationCode)
            player.sender.A2C_push_encount_regulation_battle_party_member(*who, *who, battle, row->regulationCode);
        else
            player.sender.A2C_push_encount_party_member(*who, *who, battle);
    }
    void OnHelp(Player& player, std::uint32_t host, std::uint32_t, std::uint32_t answer, std::uint32_t team) {
        // extract takes the question out whatever the answer is, so a second answer finds nothing.
        // If the host isn't a resident, an empty node stands in and the question stays open.
        const auto asked = FindResident(host) ? asked_.extract(player.id) : decltype(asked_)::node_type();
        if (asked && answer)
            players.OnFight.Raise(player, {.code = asked.mapped(), .team = team, .guests = {host}});
    }
    void OnHelpByRules(Player& player, std::uint32_t host, std::uint32_t battle, std::uint32_t answer,
                       const battleformation_struct& team) {
        // The formation that came with the answer goes along through WithTeams, and kCustomTeam
        // takes the place of a team number. Checking the question and starting the fight remain
        // with OnHelp.
        WithTeams({{&player, team}}, [&] { OnHelp(player, host, battle, answer, kCustomTeam); });
    }

    // Store keeps neither this map nor invited_, so open questions and invitations end with a
    // restart.
    std::map<std::uint32_t, std::uint32_t> asked_;  // for which battle, by player
    std::map<std::uint32_t, Party> parties_;
    std::map<std::uint32_t, Invitation> invited_;  // by account
    // The last numbers given out, both counted up before use. Only founded_ is kept, since
    // invitations don't outlast a restart.
    std::uint32_t founded_ = 0, invitations_ = 0;
    bool isLoaded_ = false;
};
TOPIC(Parties);

}  // namespace LocalWorld
