/*
 * Leads a player from the lobby through a room into a battle and back to the field, with one State
 * for each player as the thread between the steps. A lobby request ends in Lead, which stores what
 * he wants and sends him to the other server; OnArrive reads it there and makes, joins or watches.
 * Start turns a room into a NorwendFight, and messages during the battle are handed on to it
 * through InFight. Withdraw undoes whatever his State holds, so each way out has to pass through
 * it. Timers and OnFrame keep rooms and battles going in between.
 */
#include <algorithm>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Loadouts.h"
#include "localworld/NorwendFight.h"
#include "localworld/NorwendRoom.h"
#include "localworld/OwnFlags.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/enum_norwendbattle_communication_mode.h"
#include "protocol/enum_norwendbattle_room_member_status.h"
#include "protocol/enum_norwendbattle_room_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwendbattle_battle_search_battle.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "protocol/norwendbattle_room_search_condition_struct.h"
#include "protocol/norwendbattle_room_search_room.h"
#include "protocol/norwendbattle_room_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/worldserver_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using RoomStatus = enum_norwendbattle_room_status;
using MemberStatus = enum_norwendbattle_room_member_status;

// The battles between Norwends: what their lobby asks, the rooms where players meet, and the way into a battle and
// back. One of those whom nobody plays enters a room each second, and is ready at once.
class NorwendBattles : public Topic {
public:
    explicit NorwendBattles(Players& players) : Topic(players, "norwendbattle") {
        using Self = NorwendBattles;
        using Server = DispatcherServer;
        // Raised when he reaches the server that Lead has sent him to; what he does there was
        // settled before, in his State.
        players.OnNorwendBattle.Add(this, &Self::OnArrive);
        players.OnLoadout.Add(this, &Self::ShowAnew);
        // A client that asks for this is in the field again, so whatever battle or room it was in
        // counts as left.
        On(&Server::C2A_request_initialize_data, &Self::OnField);
        // the lobby
        On(&Server::C2A_request_norwendbattle_userdata, &Self::OnUserData);
        On(&Server::C2A_request_norwendbattle_create_roomkey, &Self::OnRoomKey);
        On(&Server::C2A_request_norwendbattle_room_search, &Self::OnSearchRooms);
        On(&Server::C2A_request_norwendbattle_battle_search, &Self::OnSearchBattles);
        // the way in
        On(&Server::C2A_request_norwendbattle_room_create, &Self::OnCreateRoom);
        On(&Server::C2A_request_norwendbattle_room_join, &Self::OnJoinRoom);
        On(&Server::C2A_request_norwendbattle_quickjoin, &Self::OnQuickJoin);
        On(&Server::C2A_request_norwendbattle_battle_join, &Self::OnJoinBattle);
        On(&Server::C2A_request_norwendbattle_battle_visit, &Self::OnVisitBattle);
        On(&Server::C2A_request_norwendbattle_returnbattle, &Self::OnReturnToBattle);
        // rooms
        On(&Server::C2T_request_norwendbattle_room_ready, &Self::OnRoomReady);
        On(&Server::C2T_request_norwendbattle_room_selectteam, &Self::OnSelectTeam);
        On(&Server::C2T_request_norwendbattle_room_kick_member, &Self::OnKick);
        On(&Server::C2T_norwendbattle_request_set_option, &Self::OnOption);
        On(&Server::C2T_response_norwendbattle_room_join_permit, &Self::OnPermit);
        On(&Server::C2T_request_norwendbattle_room_worldcall, &Self::OnWorldCall);
        On(&Server::C2T_request_norwendbattle_room_worldcall_cancel, &Self::OnWorldCallCancel);
        On(&Server::C2T_request_norwendbattle_guild_invite, &Self::OnGuildInvite);
        On(&Server::C2T_request_norwendbattle_room_start, &Self::OnStart);
        // Leaving a room, closing the result and walking out of the battlefield are the same thing
        // here: LeadBack looks up what he is in by itself.
        On(&Server::C2T_norwendbattle_room_leave, &Self::LeadBack);
        // battles
        On(&Server::C2T_norwendbattle_end_initialize, &Self::OnInitialized);
        On(&Server::C2T_norwendbattle_update_position, &Self::OnPosition);
        On(&Server::C2T_norwendbattle_action, &Self::OnAction);
        On(&Server::C2T_norwendbattle_damage, &Self::OnDamage);
        On(&Server::C2T_norwendbattle_touch_object, &Self::OnTouch);
        On(&Server::C2T_norwendbattle_recttouch, &Self::OnTouchPlace);
        On(&Server::C2T_norwendbattle_rectjoin, &Self::OnComeOrGo);
        On(&Server::C2T_norwendbattle_conquest_joinarea, &Self::OnConquer);
        On(&Server::C2T_request_update_respawn_position, &Self::OnReturnPlace);
        On(&Server::C2T_norwendbattle_chat, &Self::OnChat);
        On(&Server::C2T_norwendbattle_stamp, &Self::OnStamp);
        On(&Server::C2T_norwendbattle_marker, &Self::OnMarker);
        On(&Server::C2T_norwendbattle_request_result, &Self::OnResult);
        On(&Server::C2T_norwendbattle_request_sucide, &Self::OnGiveUp);
        On(&Server::C2T_norwendbattle_request_battle_end, &Self::OnEnd);
        On(&Server::C2T_request_change_visitor, &Self::OnWatch);
        On(&Server::C2T_norwendbattle_end_result, &Self::LeadBack);
        On(&Server::C2T_request_exit_battlefield, &Self::LeadBack);
        Line("win", "everybody's battle between Norwends is won", &Self::Win);
        Line("lose", "everybody's battle between Norwends is lost", &Self::Lose);
        Line("join", "somebody enters everybody's room", &Self::Join);
        Line("leave", "the last one leaves everybody's room", &Self::Leave);
        Line("ask", "somebody wants to be let into everybody's room", &Self::Ask);
        LineForConnected("watch", "whoever doesn't fight watches others who do", &Self::WatchOthers);
        Line("skill CODE [COUNT]", "everybody's boss uses this skill, once or so often", &Self::UseSkill);
        Line("time SECONDS", "everybody's battle between Norwends ends so soon", &Self::SetTime);
        Line("call", "somebody whom nobody plays looks for others on his side", &Self::Call);
        Line("condition CODE", "every wagon has it", &Self::PutCondition);
        Line("stray", "a wagon that nobody drives comes into everybody's battle", &Self::BringStray);
        Line("hit", "that wagon is hit until it flees", &Self::HitStray);
        LineForConnected("fight CODE", "everybody fights this battle, without a room before", &Self::Fight);
    }

private:
    using Room = NorwendRoom;
    // What he is to do on arrival. None is what an empty State holds, and OnArrive sends such a
    // player straight back to the field.
    enum class Way { None, Create, Join, Fight, Watch };
    // All that is known of one player between the lobby and his return. Lead replaces it as a
    // whole, so nothing of an earlier visit is left over. The callers name the fields they set,
    // and C++ wants those names in the order of declaration: moving a field here breaks them.
    struct State {
        Way way{};
        norwendbattle_room_create_struct wish{};
        std::string key{};
        // Set as soon as he asks to come in, so it doesn't mean that he is a member yet;
        // WaitingFor tells the two apart by the room's guests.
        std::shared_ptr<Room> room{};
        // Shared with fights_, so a battle that has been struck off there lives on as long as
        // somebody's State still points to it.
        std::shared_ptr<NorwendFight> fight{}, lost{};  // to the lost one he may return
        bool isInHurry = false;                         // the battle begins with him
        bool isQuick = false;                           // or when all are there
        // A new State begins with the present time, which gives a player who has just been sent
        // off the full wait of EmptyRooms.
        std::uint64_t seenAt = Now();                   // with a connection
    };
    static constexpr std::uint32_t kDuel = 50100001;  // which those whom nobody plays like best
    static const auto& Games() { return WorldTables().PartialDataKVB->NorwendBattleGameTable; }

    // ---- The lobby

    void OnUserData(Player& player) {
        const auto& battler = BattlerOf(player);
        std::vector<std::uint32_t> open;
        for (const auto& [code, game] : Games())
            open.push_back(code);
        // A battle he dropped out of is reported with the answer as long as it goes on. He then
        // says through OnReturnToBattle whether he wants it back.
        const auto& lost = states_[player.id].lost;
        player.sender.A2C_response_norwendbattle_userdata(
            lost && !lost->IsOver() ? enum_result_state::error_norwendbattle_playing : 0, battler.userdata,
            battler.presets, open);
    }
    void OnRoomKey(Player& player, std::uint32_t gameCode) {
        // The first key is "100001", the next "100002". It is put aside in his State, since the
        // wish to create the room comes in a later message; asking again replaces it.
        states_[player.id].key = std::to_string(100000 + ++lastKey_);
        player.sender.A2C_response_norwendbattle_create_roomkey(gameCode, states_[player.id].key);
    }

    // A game type of 0 in the condition lets every type pass. A code that the table doesn't know
    // is never wanted, whatever the condition says.
    bool IsWanted(const norwendbattle_room_search_condition_struct& wanted, std::uint32_t gameCode) const {
        const auto game = Games().Find(gameCode);
        return game && (!wanted.gametype || static_cast<std::uint32_t>(game->gameType) == wanted.gametype);
    }
    void OnSearchRooms(Player& player, const norwendbattle_room_search_condition_struct& wanted) {
        std::vector<norwendbattle_room_search_room> found;
        // Both kinds of rooms go through this, so the condition holds for those of others as well.
        const auto add = [&](const norwendbattle_room_struct& room, const std::string& owner) {
            if (IsWanted(wanted, room.gamecode))
                found.push_back({room.gamecode, room.roomid, room.roomkey, room.roomname, room.ownerid, 1001, owner,
                                 3002000201, "", static_cast<std::uint32_t>(room.members.size()), room.maxmember});
        };
        // A room whose battle is being prepared is no longer active and isn't offered. The check
        // for members comes before front(), which needs at least one.
        for (const auto& room : rooms_)
            if (room->data.status == RoomStatus::active && !room->data.members.empty())
                add(room->data, room->data.members.front().name);
        // The remainder picks the owner: 50100001 % 3 is 1, while 50200001 and 50100002 both give
        // 2, so one of them owns two of the rooms. It counts only when RoomOf makes a room; one
        // that is still active keeps the owner it has.
        for (const std::uint32_t code : {kDuel, 50200001u, 50100002u}) {  // those of others
            const Resident& owner = kResidents[code % 3];
            add(RoomOf(owner, code)->data, owner.name);  // the last one asks who comes
        }
        player.sender.A2C_response_norwendbattle_room_search(found);
    }
    void OnSearchBattles(Player& player, const norwendbattle_room_search_condition_struct& wanted) {
        // Starts a duel if none is going on, so that the search has something to look through. The
        // condition may still leave the list empty, when another type is wanted.
        FightOfOthers();
        std::vector<norwendbattle_battle_search_battle> found;
        for (const auto& fight : fights_)
            if (fight->HasBegun() && !fight->IsOver() && IsWanted(wanted, fight->gameCode))
                found.push_back({fight->key,
                                 fight->gameCode,
                                 fight->BeganAt(),
                                 fight->EndsAt(),
                                 1,
                                 {"Harbour", "Meadow"},
                                 4,
                                 static_cast<std::uint32_t>(fight->PlayerCount()),
                                 static_cast<std::uint32_t>(fight->WatcherCount())});
        player.sender.A2C_response_norwendbattle_battle_search(found);
    }

    // ---- The way in

    void Lead(Player& player, State state) {
        // The old things go first and the new State comes after. The other way round Withdraw
        // would take away what has just been stored. The State was built by the caller before this
        // runs, which is why OnCreateRoom can still copy the key out of the old one.
        BattlerOf(player);
        Withdraw(player);
        states_[player.id] = std::move(state);
        // The way home is sent along with the way out: this names the area server's port, while
        // the ticket and norwendPort lead to the battles.
        const worldserver_information_struct home{
            .worldid = 1001, .ipaddress = "127.0.0.1", .port = static_cast<std::uint32_t>(players.areaPort)};
        player.sender.reconnect_tpsserver("", players.tickets.Issue(player.id), "127.0.0.1", players.norwendPort, home,
                                          "");
    }
    void OnCreateRoom(Player& player, const norwendbattle_room_create_struct& wish) {
        if (Games().Find(wish.gamecode))
            Lead(player, {.way = Way::Create, .wish = wish, .key = states_[player.id].key});
        else
            player.sender.A2C_response_norwendbattle_room_create(enum_result_state::error_invalid, wish);
    }
    void OnJoinRoom(Player& player, const std::string& key) {
        if (FindRoom(key))
            Lead(player, {.way = Way::Join, .key = key});
        else
            player.sender.A2C_response_norwendbattle_room_join(enum_result_state::error_norwendbattle_nonroomid, key);
    }
    // Takes the first active room of this game that has a place left, in the order in which they
    // were made. If there is none, he gets a room of his own that starts by itself as soon as it
    // is complete. The rooms in othersRooms_ aren't looked at.
    void OnQuickJoin(Player& player, std::uint32_t gameCode) {
        const auto game = Games().Find(gameCode);
        if (!game)
            return player.sender.A2C_response_norwendbattle_quickjoin(enum_result_state::error_invalid, gameCode);
        for (const auto& room : rooms_)
            if (room->data.gamecode == gameCode && room->data.status == RoomStatus::active &&
                room->data.members.size() < room->data.maxmember)
                return Lead(player, {.way = Way::Join, .key = room->data.roomkey});
        Lead(player, {.way = Way::Create,
                      .wish = {game->maxPlayer, gameCode, game->gameName.Str(), "", {1, 0, 1, 0}},
                      .isQuick = true});
    }
    // A battle that is over counts as not found, though it may stay in the list until everybody
    // has left it.
    std::shared_ptr<NorwendFight> FindFight(const std::string& key) {
        for (const auto& fight : fights_)
            if (fight->key == key && !fight->IsOver())
                return fight;
        return nullptr;
    }
    void OnJoinBattle(Player& player, const std::string& key) {
        if (const auto fight = FindFight(key))
            Lead(player, {.way = Way::Fight, .fight = fight});
        else
            player.sender.A2C_response_norwendbattle_battle_join(enum_result_state::error_norwendbattle_nonbattle, key);
    }
    void OnVisitBattle(Player& player, const std::string& key) {
        if (const auto fight = FindFight(key))
            Lead(player, {.way = Way::Watch, .fight = fight});
        else
            player.sender.A2C_response_norwendbattle_battle_visit(enum_result_state::error_norwendbattle_nonbattle,
                                                                  key);
    }
    // The lost battle is taken out of his State whatever he answers, so he is asked about it once.
    // With 0 he gives it up and gets no answer; otherwise he is led back, or hears that it has
    // ended meanwhile.
    void OnReturnToBattle(Player& player, std::uint32_t wants) {
        const auto fight = std::exchange(states_[player.id].lost, nullptr);
        if (wants && fight && !fight->IsOver())
            Lead(player, {.way = Way::Fight, .fight = fight});
        else if (wants)
            player.sender.A2C_response_norwendbattle_returnbattle(enum_result_state::error_norwendbattle_nonbattle);
    }

    // Carries out what Lead has stored. Each case that succeeds returns by itself; one that breaks
    // off falls through to LeadBack, since the room or the battle may have gone while he was
    // changing servers.
    void OnArrive(Player& player) {
        // The reference stays good while other players are added, as a std::map never moves its
        // entries.
        State& state = states_[player.id];
        switch (state.way) {
            case Way::Create:
                state.room = MakeRoom(player, state.wish);
                if (!state.key.empty())
                    state.room->data.roomkey = state.key;
                state.room->startsItself = state.isQuick;
                // In a hurry he is put into the room by hand instead of through Enter: his client
                // is never told of a room, and the battle starts in the same breath. Start reads
                // both lists, so he has to be in guests as well as in members.
                if (!state.isInHurry)
                    return Enter(player, *state.room);
                state.room->guests.push_back(&player);
                state.room->data.members.push_back(Room::MemberFor(player));
                return Start(*state.room);
            case Way::Join:
                // The room is looked up anew, as it may have been closed since OnJoinRoom found
                // it. It goes into his State before Knock, because the owner's answer and the
                // timer both check it there.
                state.room = FindRoom(state.key);
                if (state.room)
                    return state.room->AsksFirst() ? Knock(player, state.room) : Enter(player, *state.room);
                break;
            case Way::Fight:
            case Way::Watch:
                if (state.fight->IsOver())  // while he was on his way
                    break;
                return state.way == Way::Watch ? state.fight->Watch(player)
                                               : state.fight->Enter(player, state.fight->TeamWithRoom());
            default:
                break;
        }
        LeadBack(player);
    }
    // The owner decides; one whom nobody plays thinks for two seconds.
    void Knock(Player& player, std::shared_ptr<Room> room) {
        constexpr double kThinks = 2;
        // His client waits from here on, until Enter lets him in or TurnAway sends him back. If a
        // player owns the room, his answer comes through OnPermit.
        player.sender.T2C_join_permitwait(0);
        if (Player* owner = room->Owner())
            return owner->sender.T2C_request_norwendbattle_room_join_permit(Room::MemberFor(player));
        // He may have left within the two seconds, or gone to another room. Then his State names
        // something else and nothing happens. The timer shares the room, so the pointers can't
        // match by chance with one made later.
        After(kThinks, [this, &player, room] {
            if (states_[player.id].room == room)
                Enter(player, *room);
        });
    }
    // Those whom the owner has yet to answer.
    std::vector<Player*> WaitingFor(const Room& room) {
        // Whoever has this room in his State without being among its guests is waiting. The list
        // is built in full before anybody acts on it, since turning one away changes the states.
        std::vector<Player*> waiting;
        for (const auto& [id, state] : states_)
            if (state.room.get() == &room && !Contains(room.guests, &players.Find(id)))
                waiting.push_back(&players.Find(id));
        return waiting;
    }
    void TurnAway(Player& player, const Room& room) {
        player.sender.A2C_response_norwendbattle_room_join(enum_result_state::error_norwendbattle_reject_joinroom,
                                                           room.data.roomkey);
        LeadBack(player);
    }
    // What he was in goes on without him.
    State Withdraw(Player& player) {
        // His State is emptied before he leaves anything. If it still named the room once he is
        // out of its guests, WaitingFor would take him for somebody who knocks, and LeaveRoom
        // would ask the next owner about him or turn him away.
        State state = std::exchange(states_[player.id], {});
        if (state.fight) {
            state.fight->Leave(player);
            // OnFrame sets this flag for those who have a fight in their State. He has none any
            // more, so nobody else would clear it.
            player.belongings.flags.erase(OwnFlags::kInBattle);
        }
        // The State taken out above holds the room until the end of this method, so LeaveRoom may
        // strike it off rooms_ while it still works on it.
        if (state.room)
            LeaveRoom(*state.room, player);
        // Both are needed: an empty battle that still runs stays, so that somebody may come back
        // to it or watch, and one that is over stays for those who are reading its result.
        std::erase_if(fights_, [](const auto& fight) { return fight->IsEmpty() && fight->IsOver(); });
        return state;
    }
    void OnField(Player& player) {
        // The right side runs first: Withdraw empties his State, and the battle he was still in is
        // then noted as lost. Whoever came through LeadBack has no fight left by now, so this
        // stores nothing and he isn't asked to return.
        states_[player.id].lost = Withdraw(player).fight;
        player.sender.A2C_update_norwendbattle_worldcall(Calls());
    }
    // Withdraws before he goes. By the time he asks for the field's data his State is empty, and
    // the battle doesn't count as lost.
    void LeadBack(Player& player) {
        Withdraw(player);
        players.LeadToField(player);
    }

    // ---- Rooms

    std::shared_ptr<Room> FindRoom(const std::string& key) const {
        // The players' own rooms come first, then those of others, so a key from either part of
        // the search list leads somewhere.
        for (const auto& room : rooms_)
            if (room->data.roomkey == key)
                return room;
        for (const auto& [code, room] : othersRooms_)
            if (room->data.roomkey == key)
                return room;
        return nullptr;
    }
    // The game code has to be in the table, as game is used without a check; OnCreateRoom,
    // OnQuickJoin and Fight look it up before they lead him here.
    std::shared_ptr<Room> MakeRoom(const Player& owner, const norwendbattle_room_create_struct& wish) {
        const auto game = Games().Find(wish.gamecode);
        // A wish for 0 members stands for as many as the game allows. The number comes from the
        // same counter as in RoomOf, so no two rooms share one.
        const auto room = std::make_shared<Room>(++lastRoom_, wish.gamecode, wish.roomname,
                                                 wish.maxmember ? wish.maxmember : game->maxPlayer);
        room->data.ownerid = owner.id;
        if (!wish.optionvalue.empty())
            room->data.optionvalue = wish.optionvalue;
        rooms_.push_back(room);
        // In a tutorial nobody joins him: the battle starts after a second. Elsewhere the others
        // begin to drop in instead.
        if (game->gameMode == NorwendData::NorwendBattleGameMode::Tutorial)
            After(1, [this, room] {
                if (room->data.status == RoomStatus::active)  // he may have been in a hurry
                    Start(*room);
            });
        else
            ComeEachSecond(room);
        return room;
    }
    // There is one such room for each game, made when it is first asked for. Once its battle is
    // being prepared it is no longer active, and the next call puts a new one in its place; those
    // who are inside keep the old one through their State.
    std::shared_ptr<Room> RoomOf(const Resident& owner, std::uint32_t gameCode) {
        constexpr std::uint32_t kAsking = 50100002;
        auto& room = othersRooms_[gameCode];
        if (room && room->data.status == RoomStatus::active)
            return room;
        room = std::make_shared<Room>(++lastRoom_, gameCode, std::string(owner.name) + "'s room", 4);
        room->data.ownerid = owner.id;
        room->data.optionvalue = {1, 0, 1, gameCode == kAsking};
        AddResident(*room, owner);
        return room;
    }
    void AddResident(Room& room, const Resident& one) { room.data.members.push_back(Room::MemberFor(players, one)); }
    // Each round waits a second, does one thing and calls for the next. Returning without that
    // call ends the chain: when the battle is being prepared, no player is inside, nobody is left
    // to come, or the room is full. The timer holds the room, so it can still be asked after it
    // has left the list.
    void ComeEachSecond(std::shared_ptr<Room> room) {
        After(1, [this, room] {
            const Resident* next = room->NextResident();
            if (room->data.status != RoomStatus::active || room->guests.empty() || !next ||
                room->data.members.size() >= room->data.maxmember)
                return;
            if (room->AsksFirst()) {
                // The owner is asked once about each candidate. If asked was 0 and the next one
                // has the number 7, he gets the question and asked becomes 7; a second later 7
                // meets 7 and he is left in peace until another one is next.
                if (Player* owner = room->Owner(); owner && std::exchange(room->asked, next->id) != next->id)
                    owner->sender.T2C_request_norwendbattle_room_join_permit(Room::MemberFor(players, *next));
                return ComeEachSecond(room);
            }
            AddResident(*room, *next);
            Tell(*room);
            After(0.5, [room, next] { room->Say(next->id, "Hello! I am ready."); });
            StartIfComplete(room);
            ComeEachSecond(room);
        });
    }
    // Only for rooms that begin by themselves, as after a quick join. It is called whenever
    // somebody has come or has become ready.
    void StartIfComplete(std::shared_ptr<Room> room) {
        constexpr double kLook = 3;  // at who has come
        if (!room->startsItself || !room->IsComplete())
            return;
        After(1, [room] { room->Say(0, "Everybody is ready. Here we go!"); });
        // Three seconds are enough for somebody to leave or change his mind, so the room is looked
        // at again.
        After(kLook, [this, room] {
            if (room->IsComplete())
                Start(*room);
        });
    }
    void Tell(const Room& room) {
        // Those whom nobody plays are among the members but not among the guests, so nothing is
        // sent to them.
        for (Player* guest : room.guests)
            guest->sender.T2C_norwendbattle_room_update(room.data);
        if (room.calledAt)  // it says how many they are
            TellCalls();
    }
    // The others hear of him before he is made a guest. So the first thing he gets himself is the
    // answer to his joining, with the whole room in it, and not an update of a room he doesn't
    // know yet.
    void Enter(Player& player, Room& room) {
        room.data.members.push_back(Room::MemberFor(player));
        Tell(room);
        room.guests.push_back(&player);
        player.sender.T2C_norwendbattle_room_join(room.data);
    }
    // Works for somebody who is still knocking too: then there is nothing to erase, and he is
    // never the owner. He is taken out of the guests first, so that neither the updates nor the
    // choice of a new owner reach him.
    void LeaveRoom(Room& room, Player& player) {
        std::erase(room.guests, &player);
        const bool isOwner = room.data.ownerid == player.id;
        // The guest who has been there longest takes over. The old owner took the open questions
        // with him, so they are put again: asked goes back to 0 for the one whom nobody plays, and
        // each waiting player is announced anew.
        if (isOwner && !room.guests.empty()) {
            room.data.ownerid = room.guests.front()->id;
            room.asked = 0;
            for (Player* waiting : WaitingFor(room))
                room.guests.front()->sender.T2C_request_norwendbattle_room_join_permit(Room::MemberFor(*waiting));
        }
        Remove(room, player.id);
        // A room ends when its owner has gone and no player is left to follow him. One that
        // belongs to somebody whom nobody plays stays, since a player who leaves it isn't its
        // owner.
        if (!isOwner || !room.guests.empty())
            return;
        StopCalling(room);
        // This has to come before the room is struck off, and it comes back into LeaveRoom for
        // each of them, where they count as mere visitors.
        for (Player* waiting : WaitingFor(room))
            TurnAway(*waiting, room);
        std::erase_if(rooms_, [&](const auto& one) { return one.get() == &room; });
    }
    void Remove(Room& room, std::uint32_t account) {
        // Nothing happens to the list if the account isn't in it, but the room is told all the
        // same.
        std::erase_if(room.data.members, [=](const auto& member) { return member.accountid == account; });
        Tell(room);
    }
    // In his room, where the others see what he has changed.
    void ShowAnew(Player& player) {
        InRoom(player, [&](Room& room) {
            if (auto* self = room.Find(player.id)) {
                // The entry is built anew from his present loadout. What he has chosen in this
                // room isn't part of that and has to be carried over, or a change of clothes would
                // make him unready and without a team.
                const auto before = *self;
                *self = Room::MemberFor(player);
                self->status = before.status;
                self->selectteam = before.selectteam;
                Tell(room);
            }
        });
    }
    template <class F>
    void InRoom(Player& player, F action) {
        // A copy of the pointer, so that the room outlives the action even if that makes its last
        // player leave. Somebody who is still knocking gets through here as well, which is why the
        // actions look for him among the members before they change his entry.
        if (const auto room = states_[player.id].room)
            action(*room);
    }
    void OnRoomReady(Player& player, std::uint32_t status) {
        InRoom(player, [&](Room& room) {
            if (auto* self = room.Find(player.id))
                self->status = status;
            Tell(room);
            StartIfComplete(states_[player.id].room);
            // An owner whom nobody plays can't press start, so a guest's readiness does it, two
            // seconds later. By then the room may have started otherwise or be empty, hence the
            // second look.
            if (FindResident(room.data.ownerid) && status == MemberStatus::readyok)
                After(2, [this, shared = states_[player.id].room] {
                    if (shared->data.status == RoomStatus::active && !shared->guests.empty())
                        Start(*shared);
                });
        });
    }
    // Neither side has more than half of the places.
    void OnSelectTeam(Player& player, std::uint32_t team) {
        InRoom(player, [&](Room& room) {
            auto* self = room.Find(player.id);
            // He himself isn't counted, so choosing the team he is already in never fails for want
            // of a place.
            const auto others = std::ranges::count_if(room.data.members, [&](const auto& member) {
                return member.selectteam == team && member.accountid != player.id;
            });
            // With 4 places and one other in the team, 1 * 2 is less than 4 and he may join; with
            // two others 2 * 2 reaches 4 and it is full. Team 0 stands for no choice and is never
            // full.
            const bool isFull = team && static_cast<std::uint32_t>(others) * 2 >= room.data.maxmember;
            player.sender.T2C_response_norwendbattle_room_selectteam(
                isFull ? enum_result_state::error_norwendbattle_maxmember : 0, room.data.gamecode);
            if (self && !isFull)
                self->selectteam = team;
            Tell(room);
        });
    }
    void OnKick(Player& player, std::uint32_t account) {
        InRoom(player, [&](Room& room) {
            if (room.data.ownerid != player.id)
                return;
            const auto guest = std::find_if(room.guests.begin(), room.guests.end(),
                                            [=](const Player* one) { return one->id == account; });
            // One whom nobody plays is just an entry among the members. A player also has a State
            // and a connection, so he has to go the whole way through LeadBack, which removes the
            // entry too.
            if (guest == room.guests.end())
                Remove(room, account);
            else
                LeadBack(**guest);
        });
    }
    void OnOption(Player& player, const std::vector<std::uint32_t>& options) {
        InRoom(player, [&](Room& room) {
            room.data.optionvalue = options;
            player.sender.T2C_norwendbattle_response_set_option(0, options);
            Tell(room);
        });
    }
    void OnPermit(Player& player, std::uint32_t account, std::uint32_t isPermitted) {
        InRoom(player, [&](Room& room) {
            const Resident* one = FindResident(account);
            // An answer counts only for somebody who isn't inside and still wants to be: a
            // player's State has to name this very room. So a second yes doesn't let him in twice,
            // and a late one doesn't fetch back a player who has gone elsewhere. For those whom
            // nobody plays no such wish is kept.
            const bool knocks = !room.Find(account) && (one || states_[account].room.get() == &room);
            if (knocks && isPermitted) {
                one ? AddResident(room, *one) : Enter(players.Find(account), room);
            } else if (knocks && !one) {
                TurnAway(players.Find(account), room);
            }
            Tell(room);
        });
    }
    void OnWorldCall(Player& player) {
        constexpr std::uint64_t kPause = 60'000;
        InRoom(player, [&](Room& room) {
            // Now() counts in milliseconds, so this is a minute from now. The client gets the same
            // time with its answer.
            room.data.worldcalltime = Now() + kPause;
            room.calledAt = Now();
            player.sender.T2C_response_norwendbattle_room_worldcall(0, room.data.worldcalltime);
            TellCalls();
        });
    }
    void OnWorldCallCancel(Player& player) {
        player.sender.T2C_response_norwendbattle_room_worldcall_cancel(0);
        InRoom(player, [&](Room& room) { StopCalling(room); });
    }
    void StopCalling(Room& room) {
        // The list goes out again only if this room was in it; Start and LeaveRoom call this
        // without asking first.
        if (std::exchange(room.calledAt, 0))
            TellCalls();
    }
    // Whoever is in the field reads them in his chat.
    void TellCalls() {
        // The list is sent as a whole each time, so a call that has been withdrawn vanishes by
        // being absent from it.
        const auto calls = Calls();
        for (Player* player : players.InField())
            player->sender.A2C_update_norwendbattle_worldcall(calls);
    }
    std::vector<std::string> Calls() const {
        std::vector<std::string> calls;
        const auto add = [&](const Room& room) {
            if (room.calledAt && !room.data.members.empty())
                calls.push_back(room.Call());
        };
        for (const auto& room : rooms_)
            add(*room);
        for (const auto& [code, room] : othersRooms_)
            add(*room);
        return calls;
    }
    void OnGuildInvite(Player& player, std::uint32_t mode) {
        player.sender.T2C_response_norwendbattle_guild_invite(0, mode);
    }

    void OnStart(Player& player) {
        InRoom(player, [&](Room& room) {
            if (const std::uint32_t why = room.WhyNot())
                player.sender.T2C_response_norwendbattle_room_start(why);
            else if (room.data.status == RoomStatus::active)
                Start(room);
        });
    }
    // Gives the battle the two things it needs from here: a way to run something later, and a word
    // when a player has finished. The second counts as a deed for him in any case, and as another
    // one if he has won.
    std::shared_ptr<NorwendFight> MakeFight(std::uint32_t gameCode) {
        return std::make_shared<NorwendFight>(
            gameCode, [this](double seconds, std::function<void()> action) { After(seconds, std::move(action)); },
            [=, this](Player& player, bool hasWon) {
                using Deed = quest_clear_type;
                players.OnDeed.Raise(player, Deed::norwendbattle_gamecode_clear, gameCode, 1);
                if (hasWon)
                    players.OnDeed.Raise(player, Deed::norwendbattle_gamecode_win, gameCode, 1);
            });
    }
    // The room must be of a known game. Everybody in it is entered into a new battle, places left
    // over are filled with those whom nobody plays, and the battle begins after the announcement.
    void Start(Room& room) {
        constexpr double kMatching = 5;
        const auto game = Games().Find(room.data.gamecode);
        const bool isPvP = game->gameType == NorwendData::NorwendBattleGameType::PvP;
        // This comes first: the timers and OnStart look for an active room, so from here on they
        // leave this one alone and it can't start twice.
        room.data.status = RoomStatus::matching;
        StopCalling(room);
        // Whoever still waits would otherwise wait for ever, as the owner's client has left the
        // room behind.
        for (Player* waiting : WaitingFor(room))
            TurnAway(*waiting, room);
        Tell(room);
        const auto fight = MakeFight(room.data.gamecode);
        // A room is a team, and finds another one, unless its members have chosen theirs.
        const bool choosesTeams = game->gameMode == NorwendData::NorwendBattleGameMode::RoomConquestMatch;
        std::vector<norwendbattle_player_struct> matched;
        const auto tell = [&](std::uint32_t account, const std::string& name, std::uint32_t team) {
            matched.push_back(
                {.worldid = 1001, .accountid = account, .name = name, .teamid = team, .equipment_badgecode = 1});
        };
        for (const auto& member : room.data.members) {
            // In the mode where teams are chosen, 0 means that he hasn't chosen, and the battle
            // puts him where there is room. This is asked for each member anew, since those before
            // him have taken places.
            const std::uint32_t team = !choosesTeams       ? NorwendFight::kOurs
                                       : member.selectteam ? member.selectteam
                                                           : fight->TeamWithRoom();
            if (const Resident* one = FindResident(member.accountid))
                fight->Enter(*one, team);
            else
                fight->Enter(players.Find(member.accountid), team);
            tell(member.accountid, member.name, team);
        }
        // How many the battle should have. Three members of a room in a battle between players
        // make 6, so three others are called in; where teams are chosen it is the game's minimum,
        // whatever the room holds. Against anybody else it is 0 and nobody is added.
        const std::size_t wanted = choosesTeams ? game->minPlayer : isPvP ? room.data.members.size() * 2 : 0;
        for (const Resident& one : kGuildPeople)
            if (fight->PlayerCount() < wanted) {
                fight->Enter(one, fight->TeamWithRoom());
                tell(one.id, one.name, NorwendFight::kTheirs);
            }
        fights_.push_back(fight);
        for (Player* guest : room.guests) {
            // From here on his messages reach the battle through InFight, and EmptyRooms leaves
            // him alone. The room stays in his State beside it.
            states_[guest->id].fight = fight;
            if (isPvP)
                guest->sender.T2C_norwendbattle_pre_matching(Now() + static_cast<std::uint64_t>(kMatching * 1000),
                                                             matched);
        }
        // The delay matches the time just announced to the clients. Without other players as
        // opponents there is no announcement, and the battle begins at once. The timer shares the
        // battle, so it is there even if everybody has left meanwhile.
        After(isPvP ? kMatching : 0, [fight] { fight->Begin(); });
    }

    // ---- Battles

    template <class F>
    void InFight(Player& player, F action) {
        // A copy of the pointer here too: OnEnd, for one, leads a watcher back within the action,
        // and that may strike the battle off the list. Without a battle the message is dropped, as
        // one may arrive just after he has left.
        if (const auto fight = states_[player.id].fight)
            action(*fight);
    }
    void OnInitialized(Player& player) {
        InFight(player, [&](NorwendFight& fight) { fight.OnReady(player); });
    }
    void OnPosition(Player& player, const norwendbattle_object_position_sturct& position) {
        InFight(player, [&](NorwendFight& fight) { fight.Move(player, position); });
    }
    void OnAction(Player& player, const std::vector<norwendbattle_action_struct>& actions) {
        InFight(player, [&](NorwendFight& fight) { fight.Fire(actions); });
    }
    void OnDamage(Player& player, const std::vector<norwendbattle_damage_struct>& hits) {
        InFight(player, [&](NorwendFight& fight) { fight.Hit(hits); });
    }
    void OnTouch(Player& player, std::uint32_t who, std::uint32_t item) {
        InFight(player, [&](NorwendFight& fight) { fight.Touch(who, item); });
    }
    // The number that is left without a name isn't passed on: the battle is told the place alone.
    void OnTouchPlace(Player& player, std::uint32_t, std::uint32_t place) {
        InFight(player, [&](NorwendFight& fight) { fight.TouchPlace(place); });
    }
    void OnComeOrGo(Player& player, std::uint32_t who, std::uint32_t place, std::uint32_t isInside) {
        InFight(player, [&](NorwendFight& fight) { fight.ComeOrGo(who, place, isInside); });
    }
    void OnConquer(Player& player, std::uint32_t isInside, std::uint32_t area, std::uint32_t who) {
        InFight(player, [&](NorwendFight& fight) { fight.Conquer(who, area, isInside); });
    }
    void OnReturnPlace(Player& player, std::uint32_t place) {
        InFight(player, [&](NorwendFight& fight) { fight.ReturnAt(player, place); });
    }
    // Any mode but all goes to the speaker's own team, an unknown one as well.
    static void Tell(NorwendFight& fight, const Player& player, std::uint32_t mode,
                     const std::function<void(SenderServer&)>& tell) {
        if (mode == enum_norwendbattle_communication_mode::all)
            tell(fight.everybody);
        else
            fight.TellTeamOf(player, tell);
    }
    void OnChat(Player& player, std::uint32_t mode, const std::string& message) {
        // The same message serves in a room and in a battle. His State keeps the room during the
        // battle, so the battle has to be asked for first.
        if (!states_[player.id].fight)
            return InRoom(player, [&](Room& room) { room.Say(player.id, message); });
        InFight(player, [&](NorwendFight& fight) {
            Tell(fight, player, mode,
                 [&](SenderServer& sender) { sender.T2C_norwendbattle_chat_notify(mode, player.id, message); });
        });
    }
    void OnStamp(Player& player, std::uint32_t mode, std::uint64_t code) {
        InFight(player, [&](NorwendFight& fight) {
            Tell(fight, player, mode,
                 [&](SenderServer& sender) { sender.T2C_norwendbattle_stamp_notify(mode, player.id, code); });
        });
    }
    // A mark carries no mode and always stays within the team.
    void OnMarker(Player& player, std::uint64_t code, const vector3_struct& place) {
        InFight(player, [&](NorwendFight& fight) {
            fight.TellTeamOf(
                player, [&](SenderServer& sender) { sender.T2C_norwendbattle_marker_notify(player.id, code, place); });
        });
    }
    void OnResult(Player& player) {
        InFight(player, [&](NorwendFight& fight) { fight.TellResult(player); });
    }
    void OnGiveUp(Player& player, std::uint32_t who) {
        InFight(player, [&](NorwendFight& fight) {
            player.sender.T2C_norwendbattle_response_sucide(0);
            // Nobody would miss him among those whom nobody plays: then it is over. Others find him back in it soon.
            if (fight.IsAlone())
                fight.Abandon(player);
            else
                fight.GiveUp(who);
        });
    }
    void OnEnd(Player& player) {
        InFight(player, [&](NorwendFight& fight) {
            // A watcher has nothing to lose and is led back at once. A fighter stays in the
            // battle's hands until he has seen the result, which leads him back through OnTouch's
            // neighbours in the list above.
            if (fight.IsWatching(player))
                return LeadBack(player);
            fight.Abandon(player);
        });
    }
    void OnWatch(Player& player) {
        InFight(player, [&](NorwendFight& fight) { fight.Watch(player); });
    }

    // Who is on his way between two servers has no connection for a moment; anybody else has left without a word.
    void EmptyRooms() {
        constexpr std::uint64_t kWay = 20'000;
        for (auto& [id, state] : states_)
            if (Player& player = players.Find(id); player.IsConnected())
                state.seenAt = Now();
            else if (state.room && !state.fight && Now() - state.seenAt > kWay)
                Withdraw(player);
    }
    void OnFrame() override {
        EmptyRooms();
        // A copy, since what a battle does in its frame may change the list, and this also keeps
        // each of them alive until its turn is over.
        const auto fights = fights_;
        for (const auto& fight : fights)
            fight->Frame();
        for (const auto& [id, state] : states_)
            if (state.fight)
                players.Find(id).belongings.flags[OwnFlags::kInBattle][0] =
                    !state.fight->IsWatching(players.Find(id)) && !state.fight->IsOver();
    }

    // ---- Lines

    void Win() {
        for (const auto& fight : fights_)
            fight->Win();
    }
    void Lose() {
        for (const auto& fight : fights_)
            fight->Lose();
    }
    void Join() {
        // Comes at once and without asking the owner, unlike in ComeEachSecond.
        for (const auto& room : rooms_)
            if (const Resident* next = room->NextResident()) {
                AddResident(*room, *next);
                Tell(*room);
            }
    }
    void Leave() {
        for (const auto& room : rooms_)
            if (room->data.members.size() > 1)
                Remove(*room, room->data.members.back().accountid);
    }
    void Ask() {
        for (const auto& room : rooms_)
            for (Player* guest : room->guests)
                if (guest->id == room->data.ownerid)
                    guest->sender.T2C_request_norwendbattle_room_join_permit(Room::MemberFor(players, kStroller));
    }
    // They always do, for those who look for a battle.
    std::shared_ptr<NorwendFight> FightOfOthers() {
        for (const auto& fight : fights_)
            if (!fight->IsOver() && fight->gameCode == kDuel)
                return fight;
        const auto fight = MakeFight(kDuel);
        for (const Resident& one : kResidents)
            fight->Enter(one, fight->TeamWithRoom());
        fight->Begin();
        fight->StartCountDown();
        return fights_.emplace_back(fight);
    }
    void WatchOthers(Player& player) {
        const auto fight = FightOfOthers();
        // Whoever is in a battle already, fighting or watching, is left there; for anybody else
        // Lead gives up his room first.
        if (!states_[player.id].fight)
            Lead(player, {.way = Way::Watch, .fight = fight});
    }
    void UseSkill(std::istream& rest) {
        std::uint64_t code = 0;
        // Without a count in the line it stays 0, and that is what the battle gets.
        std::uint32_t count = 0;
        rest >> code >> count;
        for (const auto& fight : fights_)
            fight->OrderSkill(code, count);
    }
    void SetTime(std::istream& rest) {
        std::uint64_t seconds = 0;
        rest >> seconds;
        for (const auto& fight : fights_)
            if (fight->HasBegun() && !fight->IsOver())
                fight->EndAt(Now() + seconds * 1000);
    }
    void Call() {
        // The one named here owns the room only if it has to be made; a duel's room that is still
        // active calls under the owner it has. The time is set directly, as there is no client to
        // answer.
        RoomOf(kResidents[0], kDuel)->calledAt = Now();
        TellCalls();
    }
    void PutCondition(std::istream& rest) {
        std::uint64_t code = 0;
        rest >> code;
        // Goes to each battle in the list; what becomes of the code is up to the battle.
        for (const auto& fight : fights_)
            fight->PutOnAll(code);
    }
    void BringStray() {
        for (const auto& fight : fights_)
            fight->BringStray();
    }
    void HitStray() {
        for (const auto& fight : fights_)
            fight->HitStray();
    }

    void Fight(Player& player, std::uint32_t code) {
        // The 0 for the members lets MakeRoom take the game's maximum. The room exists just for a
        // moment: being in a hurry, he starts it on arrival, and its first timer then finds it no
        // longer active. An unknown code does nothing.
        if (Games().Find(code))
            Lead(player, {.way = Way::Create, .wish = {0, code, "", "", {0, 0, 0, 0}}, .isInHurry = true});
    }

    // Entries are made on first use and emptied rather than erased, so loops over it stay valid
    // while somebody in it is withdrawn.
    std::map<std::uint32_t, State> states_;  // by player
    // The players' rooms, in the order in which they were made; LeaveRoom strikes one off with its
    // last player.
    std::vector<std::shared_ptr<Room>> rooms_;
    std::map<std::uint32_t, std::shared_ptr<Room>> othersRooms_;  // by game
    // Battles that run or whose result is still being looked at. Withdraw clears away the finished
    // ones that are empty, for everybody and not just for the one who leaves.
    std::vector<std::shared_ptr<NorwendFight>> fights_;
    std::uint32_t lastRoom_ = 0, lastKey_ = 0;
};
TOPIC(NorwendBattles);

}  // namespace LocalWorld
