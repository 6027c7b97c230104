/*
 * Keeps rooms in which players go through a dungeon together, from opening to closing. Create or
 * Join makes a player a member and GoIn sends him off; once he has arrived, OnAreaBuilt starts the
 * clock and a chain of delayed steps, from Accompany over FindBoss to Hit, that weakens the boss.
 * Won battles come in through OnDeed, which can end in BeatBoss, and OnWin pays out early. Leave
 * takes a player out and closes or resets the room when no connected player remains. Membership is
 * what ties a player to a room, so he may be in one at most.
 */
#include <algorithm>

#include "localworld/Blocks.h"
#include "localworld/Costs.h"
#include "localworld/NameSearch.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rankings.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/InstanceDungeonRewardData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_instancedungeon_member_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/instancedungeon_create_struct.h"
#include "protocol/instancedungeon_detail_struct.h"
#include "protocol/instancedungeon_event_account_struct.h"
#include "protocol/instancedungeon_information_struct.h"
#include "protocol/instancedungeon_list_struct.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Dungeons that players enter through a room. Somebody of this world comes along, finds the boss and fights it, slowly:
// each battle that a player wins there counts for more. The last blow is left to the players: who wins a battle against
// the boss itself has beaten it for everybody.
class Dungeons : public Topic {
    static const auto& Table() { return WorldTables().PartialData->InstanceDungeonTable; }

public:
    explicit Dungeons(Players& players) : Topic(players, "dungeon") {
        On(&DispatcherServer::C2A_request_instancedungeon_list, &Dungeons::OnList);
        On(&DispatcherServer::C2A_request_instancedungeon_search_keyword, &Dungeons::OnSearch);
        On(&DispatcherServer::C2A_request_instancedungeon_room_detail, &Dungeons::OnDetail);
        On(&DispatcherServer::C2A_request_instancedungeon_account_data, &Dungeons::OnAccounts);
        On(&DispatcherServer::C2A_request_instancedungeon_information, &Dungeons::OnInformation);
        On(&DispatcherServer::C2A_request_instancedungeon_getitemhistory, &Dungeons::OnItems);
        On(&DispatcherServer::C2A_request_instancedungeon_keyword_change, &Dungeons::OnKeyword);
        On(&DispatcherServer::C2A_request_instancedungeon_formation_change, &Dungeons::OnTeam);
        On(&DispatcherServer::C2A_request_instancedungeon_create, &Dungeons::OnCreate);
        On(&DispatcherServer::C2A_request_instancelightdungeon_create, &Dungeons::OnCreateLight);
        On(&DispatcherServer::C2A_request_instancedungeon_join, &Dungeons::OnJoin);
        On(&DispatcherServer::C2A_request_instancelightdungeon_join, &Dungeons::OnJoinLight);
        On(&DispatcherServer::C2A_request_instancedungeon_exit, &Dungeons::OnExit);
        On(&DispatcherServer::C2A_end_area_initialize, &Dungeons::OnAreaBuilt);
        On(&DispatcherServer::C2A_block_objecttouch, &Dungeons::OnTouch);
        players.OnDeed.Add(this, &Dungeons::OnDeed);
        players.OnWin.Add(this, &Dungeons::OnWin);
        Line("beaten", "the bosses of all dungeons are", &Dungeons::BeatBosses);
        Line("down", "the teams of all players in dungeons are down for half a minute", &Dungeons::BeatEverybody);
        Line("end", "time is up in all dungeons", &Dungeons::EndAll);
        // There are always some rooms, behind one of which waits a password: "moss".
        for (const auto& dungeon : Norwend::Zoz::AllRows(Table()))
            for (const Resident& resident : kResidents) {
                // The second resident of the list gets the password, in each dungeon. Residents
                // enter no other way here than as the first member of their own room or through
                // Accompany.
                Room& room = Open(*dungeon, resident.party, resident.id == kResidents[1].id ? "moss" : "");
                room.members.push_back({resident.id});
            }
        // Numbers rise with each opened room, so all up to this one belong to residents.
        // CloseOrRenew tells by it which rooms outlive their guests.
        ownRooms_ = lastRoom_;
    }

private:
    using Dungeon = NorwendData::InstanceDungeonData;
    using Team = battleformation_struct;
    // A player or a resident; FindResident tells which from the id. Residents are never paid and
    // never put down.
    struct Member {
        std::uint32_t id;
        std::uint32_t contribution = 0;
        // In milliseconds, like Now(). The member is shown as dead until then; 0 is long past and
        // so means living.
        std::uint64_t downUntil = 0;
        // hasArrived tells the first area built after joining from a return out of a battle.
        // isPaid lets Reward run twice for the same boss without giving twice.
        bool hasArrived = false, isPaid = false;
        std::uint64_t leftToFight = 0;  // when, for the last time
    };
    // A room in the map has at least one member, and the one who opened it stands first while he
    // stays. Finder and CloseOrRenew rely on this.
    struct Room {
        std::uint32_t id = 0;
        const Dungeon* dungeon = nullptr;
        std::string name, password;
        // When time is up, in milliseconds like Now().
        std::uint64_t limit = 0;
        std::vector<Member> members;
        // The share of the boss's strength that is left, from 1 down to 0.
        float bossHp = 1;
        // isTimed is set by KeepTime, so that the next arrival does not start a second set of
        // timers.
        bool isFound = false, isTimed = false;
        std::uint64_t beatenAt = 0;  // the boss
        std::uint32_t beatenBy = 0;
        StackItems items;  // that each of its players gets
        bool IsFull() const { return members.size() >= dungeon->playerLimit; }
        // The pointer holds only until members changes: adding or erasing one may move the others.
        Member* Find(std::uint32_t id) {
            const auto member =
                std::find_if(members.begin(), members.end(), [=](const auto& one) { return one.id == id; });
            return member == members.end() ? nullptr : &*member;
        }
        bool Has(std::uint32_t id) const {
            return std::any_of(members.begin(), members.end(), [=](const Member& member) { return member.id == id; });
        }
    };

    // The caller must add the first member at once, as Finder reads members.front(). The reference
    // stays good while other rooms open and close, since a map does not move its entries.
    Room& Open(const Dungeon& dungeon, const std::string& name, const std::string& password) {
        Room& room = rooms_[++lastRoom_];
        room.id = lastRoom_;
        room.dungeon = &dungeon;
        room.name = name;
        room.password = password;
        // limitTime is in seconds and Now() in milliseconds: a limitTime of 1800 puts the limit
        // 1,800,000 later.
        room.limit = Now() + dungeon.limitTime * 1000ull;
        return room;
    }
    // Looks through the member lists of all rooms, so it also finds the room of a player who has
    // joined but not yet arrived.
    Room* RoomOf(const Player& player) {
        const auto found =
            std::find_if(rooms_.begin(), rooms_.end(), [&](const auto& entry) { return entry.second.Has(player.id); });
        return found == rooms_.end() ? nullptr : &found->second;
    }
    // The members who are connected at this moment, wherever they are. An empty result therefore
    // does not mean an empty room: residents and players who lost their connection may still be
    // members.
    std::vector<Player*> PlayersIn(const Room& room) const {
        auto inside = players.Connected();
        std::erase_if(inside, [&](const Player* player) { return !room.Has(player->id); });
        return inside;
    }

    // ---- What clients are told

    instancedungeon_event_account_struct Face(std::uint32_t id) {
        instancedungeon_event_account_struct face;
        face.name = players.NameOf(id);
        face.icon = FaceOf(players.LeaderOf(id).code);
        return face;
    }
    instancedungeon_account_data_struct Describe(const Member& member) {
        const auto face = Face(member.id);
        instancedungeon_account_data_struct account;
        account.account_id = member.id;
        account.name = face.name;
        account.icon = face.icon;
        // Worked out from the time at each call, so nothing has to reset downUntil when it has
        // passed.
        const bool isDown = member.downUntil > Now();
        account.status = isDown ? enum_instancedungeon_member_status::dead : enum_instancedungeon_member_status::living;
        account.respawntime = isDown ? member.downUntil : 0;
        account.contribution = member.contribution;
        account.guild = GuildShownOf(players, member.id);
        if (FindResident(member.id))
            return account;
        // A player without a dungeon team is shown with no characters. Slots with serial 0 are
        // empty and left out.
        const Team team = players.Find(member.id).dungeonTeam.value_or(Team());
        for (const auto& slot : team.slots)
            if (slot.serial)
                account.characters.push_back({slot.serial, isDown ? 0.0f : 100.0f});
        return account;
    }
    std::vector<instancedungeon_account_data_struct> Accounts(const Room& room) {
        std::vector<instancedungeon_account_data_struct> accounts;
        for (const Member& member : room.members)
            accounts.push_back(Describe(member));
        return accounts;
    }
    instancedungeon_information_struct Information(const Room& room) const {
        return {room.id, room.password, room.isFound, room.bossHp};
    }
    // The time of those who wait alone begins with their first guest. Who has lost his connection comes back to what is
    // left of it.
    void Renew(Room& room) {
        const bool hasGuest = !std::ranges::all_of(room.members, FindResident, &Member::id);
        // With residents alone, each call gives the full time again. With a guest who is away,
        // only a limit that has run out is renewed: who drops out with ten minutes left and is
        // back after four finds six.
        if (PlayersIn(room).empty() && (!hasGuest || room.limit <= Now()))
            room.limit = Now() + room.dungeon->limitTime * 1000ull;
    }
    // Those of a dungeon that pass, at most so many.
    template <class F>
    std::vector<instancedungeon_list_struct> Rooms(std::uint32_t code, std::size_t count, F pass) {
        std::vector<instancedungeon_list_struct> list;
        for (auto& [id, room] : rooms_) {
            // Renewed before the filter, so that the limit in the list is the one a guest will
            // get. This is also why the loop goes on past a full list instead of breaking off.
            Renew(room);
            if (room.dungeon->code != code || !pass(room) || list.size() == count)
                continue;
            list.push_back({id, code, room.name, room.limit, {}, !room.password.empty()});
            for (const Member& member : room.members)
                list.back().members.push_back(member.id);
        }
        return list;
    }

    // ---- Before a door

    void OnList(Player& player, std::uint32_t code, std::uint32_t count, std::uint32_t passwordMode) {
        // 0 lists every room of the dungeon, any other mode just those without a password.
        const bool isOpenOnly = passwordMode != 0;
        player.sender.A2C_response_instancedungeon_list(
            code, count, passwordMode,
            Rooms(code, count, [=](const Room& room) { return !isOpenOnly || room.password.empty(); }));
    }
    void OnSearch(Player& player, std::uint32_t code, const std::string& keyword) {
        player.sender.A2C_response_instancedungeon_search_keyword(
            code, keyword, Rooms(code, 20, [&](const Room& room) { return NameHas(room.name, keyword); }));
    }
    void OnDetail(Player& player, std::uint32_t id) {
        const auto found = rooms_.find(id);
        if (found == rooms_.end())
            return player.sender.A2C_response_instancedungeon_room_detail({});
        const Room& room = found->second;
        player.sender.A2C_response_instancedungeon_room_detail(
            {id, room.dungeon->code, room.name, room.limit, Accounts(room), !room.password.empty()});
    }

    // Takes the ticket, too. What speaks against it, or 0.
    std::uint32_t Refusal(Player& player, const Dungeon* dungeon) {
        using Result = enum_result_state;
        if (!dungeon)
            return Result::error_instancedungeon_nomaster;
        // Being in two rooms would make RoomOf pick one of them by its number, so a second is
        // refused.
        if (RoomOf(player))
            return Result::error_instancedungeon_unkown;
        // This check changes something and so stands last: whoever is refused for another reason
        // keeps his tickets. A ticketCount of 0 makes entry free.
        if (dungeon->ticketCount && !player.belongings.Take(dungeon->ticketCode, dungeon->ticketCount))
            return Result::error_instancedungeon_less_ticket;
        return 0;
    }
    std::uint32_t Create(Player& player, const instancedungeon_create_struct& wish) {
        const Dungeon* dungeon = Table().Find(wish.dungeoncode).Get();
        const std::uint32_t refusal = Refusal(player, dungeon);
        if (!refusal)
            Open(*dungeon, wish.name, wish.password).members.push_back({player.id});
        return refusal;
    }
    // Room 0 is any without a password.
    std::uint32_t Join(Player& player, std::uint32_t code, std::uint32_t id, const std::string& password) {
        using Result = enum_result_state;
        // The map is ordered by number, so for id 0 the oldest suitable room wins. Full rooms are
        // passed over in that search, whereas a room asked for by its id is found even when full
        // and refused below.
        const auto found = std::find_if(rooms_.begin(), rooms_.end(), [=](const auto& entry) {
            const Room& room = entry.second;
            return id ? entry.first == id : room.dungeon->code == code && room.password.empty() && !room.IsFull();
        });
        if (found == rooms_.end())
            return Result::error_instancedungeon_no_instanceid;
        Room& room = found->second;
        if (room.IsFull())
            return Result::error_instancedungeon_limit_member;
        // A room found for id 0 has an empty password, so the request must carry an empty one as
        // well.
        if (room.password != password)
            return Result::error_instancedungeon_password;
        // Asked last because it takes the tickets: a full room or a wrong password costs none.
        const std::uint32_t refusal = Refusal(player, room.dungeon);
        if (!refusal) {
            // Must come before the newcomer is added. Once he is a member, PlayersIn is no longer
            // empty and a resident's old limit would stay.
            Renew(room);
            room.members.push_back({player.id});
        }
        return refusal;
    }
    // Called after the answer, so that the client knows the result before the journey begins. Only
    // a refusal of 0 guarantees the room that is dereferenced here.
    void GoIn(Player& player, std::uint32_t refusal) {
        if (refusal)
            return;
        const Room& room = *RoomOf(player);
        // Whoever joins after the victory must not meet the boss again. For those who were members
        // when it fell, BeatBoss has done this.
        if (room.beatenAt)
            HideBoss(player, room);
        players.OnLead.Raise(player, room.dungeon->areaCode);
    }
    void OnCreate(Player& player, const instancedungeon_create_struct& wish, std::uint32_t autoMatching,
                  const Team& team) {
        const std::uint32_t refusal = Create(player, wish);
        // Set only on success, so a refused request leaves the team as it was.
        if (!refusal)
            player.dungeonTeam = team;
        player.sender.A2C_response_instancedungeon_create(refusal, wish, autoMatching, team);
        GoIn(player, refusal);
    }
    void OnCreateLight(Player& player, const instancedungeon_create_struct& wish) {
        const std::uint32_t refusal = Create(player, wish);
        player.sender.A2C_response_instancelightdungeon_create(refusal, wish);
        GoIn(player, refusal);
    }
    void OnJoin(Player& player, std::uint32_t code, std::uint32_t autoMatching, const Team& team, std::uint32_t id,
                const std::string& password) {
        const std::uint32_t refusal = Join(player, code, id, password);
        if (!refusal)
            player.dungeonTeam = team;
        player.sender.A2C_response_instancedungeon_join(refusal, code, autoMatching, team, id, password);
        GoIn(player, refusal);
    }
    void OnJoinLight(Player& player, std::uint32_t code, std::uint32_t id, const std::string& password) {
        const std::uint32_t refusal = Join(player, code, id, password);
        player.sender.A2C_response_instancelightdungeon_join(refusal, code, id, password);
        GoIn(player, refusal);
    }

    // ---- Inside

    void OnAccounts(Player& player) {
        // A default Room has no members, so a player without a room gets an empty list.
        const Room* room = RoomOf(player);
        player.sender.A2C_response_instancedungeon_account_data(Accounts(room ? *room : Room()));
    }
    void OnInformation(Player& player) {
        const Room* room = RoomOf(player);
        player.sender.A2C_response_instancedungeon_information(room ? Information(*room)
                                                                    : instancedungeon_information_struct());
    }
    void OnItems(Player& player) {
        const Room* room = RoomOf(player);
        player.sender.A2C_response_instancedungeon_getitemhistory(room ? room->items : StackItems());
    }
    // Any member may change it, not just the one who opened the room. An empty keyword opens the
    // room to those who join by id 0.
    void OnKeyword(Player& player, const std::string& keyword) {
        Room* room = RoomOf(player);
        if (room)
            room->password = keyword;
        player.sender.A2C_response_instancedungeon_keyword_change(
            room ? 0u : std::uint32_t{enum_result_state::error_instancedungeon_no_instanceid}, keyword);
    }
    void OnTeam(Player& player, const Team& team) {
        // Without a room the team is not kept, though the answer is the same.
        if (RoomOf(player))
            player.dungeonTeam = team;
        player.sender.A2C_response_instancedungeon_formation_change(0, team);
    }

    void OnAreaBuilt(Player& player) {
        constexpr std::uint32_t kDungeonBegins = 2;
        Room* room = RoomOf(player);
        if (!room)  // it may have been closed while he was away
            return player.dungeonTeam.reset();
        // RoomOf found the room by this very id, so Find cannot return null.
        Member& member = *room->Find(player.id);
        // Leave may erase the room, so neither room nor member may be used after it. Before his
        // first arrival another area does not count as leaving.
        if (member.hasArrived && player.area != room->dungeon->areaCode)
            return Leave(player, *room);  // he has travelled on
        player.sender.A2C_update_instancedungeon_lasttime(room->limit);
        KeepTime(*room);
        if (std::exchange(member.hasArrived, true)) {  // he comes out of a battle
            // The boss fell while he was away in a battle. If he left at 1000 and it fell at 5000,
            // he is told now. If he beat it himself, OnDeed has set leftToFight no earlier than
            // beatenAt, so he does not hear it twice.
            if (room->beatenAt > member.leftToFight)
                TellVictory(player, *room);
            return;
        }
        player.sender.A2C_show_information_window(kDungeonBegins);
        TellOthers(*room, player, Describe(member));
        // Each newcomer starts this chain. The checks in Accompany and FindBoss keep one boss from
        // being found twice.
        if (room->dungeon->bossCode)
            Later(4, room->id, &Dungeons::Accompany);
    }
    void TellOthers(const Room& room, const Player& player, const instancedungeon_account_data_struct& account) {
        for (Player* other : PlayersIn(room))
            if (other != &player)
                other->sender.A2C_update_instancedungeon_account_data({account});
    }
    // Waits, then looks the room up again by its id, since it may have been closed in between; a
    // kept reference would dangle. With no connected player inside, the step is dropped, and with
    // it the rest of the chain.
    void Later(double seconds, std::uint32_t id, void (Dungeons::*next)(Room&)) {
        After(seconds, [=, this] {
            if (const auto room = rooms_.find(id); room != rooms_.end() && !PlayersIn(room->second).empty())
                (this->*next)(room->second);
        });
    }
    void Accompany(Room& room) {
        const auto free = std::find_if(std::begin(kResidents), std::end(kResidents),
                                       [&](const Resident& one) { return !room.Has(one.id); });
        // Only who is alone gets company. A guest in a resident's room already makes two members,
        // and a playerLimit of 1 leaves no place. The same resident may be in several rooms at
        // once, as only this one is checked.
        if (!room.IsFull() && room.members.size() == 1 && free != std::end(kResidents)) {
            room.members.push_back({free->id});
            for (Player* player : PlayersIn(room))
                player->sender.A2C_update_instancedungeon_account_data({Describe(room.members.back())});
        }
        if (!room.isFound)
            Later(4, room.id, &Dungeons::FindBoss);
    }
    // The first resident among the members, else the first member. The boss is announced in his
    // name, and the blows struck over time count as his.
    std::uint32_t Finder(const Room& room) const {
        const auto found = std::find_if(room.members.begin(), room.members.end(),
                                        [](const Member& member) { return FindResident(member.id); });
        return found == room.members.end() ? room.members.front().id : found->id;
    }
    // Starts the one chain of blows. Whoever comes second finds isFound set and starts none, else
    // the boss would weaken twice as fast.
    void FindBoss(Room& room) {
        if (std::exchange(room.isFound, true))
            return;  // several have arrived at once
        for (Player* player : PlayersIn(room))
            player->sender.A2C_instancedungeon_encount_boss({Face(Finder(room))});
        Later(kBetweenBlows, room.id, &Dungeons::Hit);
    }
    static constexpr double kBetweenBlows = 5;
    // Blows over time and battles against others stop at this share. Only a battle against the
    // boss, or the line for it, takes the rest.
    static constexpr float kLastBlow = 0.2f;
    // Strikes once and plans the next blow. From 1 down to 0.2 in steps of 0.04 takes about 20
    // blows, some 100 seconds. A room that was reset has isFound false, which ends the chain here.
    void Hit(Room& room) {
        if (!room.isFound || room.bossHp <= kLastBlow)
            return;
        Weaken(room, Finder(room), 0.04f);
        Later(kBetweenBlows, room.id, &Dungeons::Hit);
    }
    // Cuts the blow so that kLastBlow remains: at 0.3 a part of 0.4 takes just 0.1. At or below
    // the mark nothing happens and no points are given.
    void Weaken(Room& room, std::uint32_t by, float part) {
        if (room.bossHp > kLastBlow)
            Hit(room, by, std::min(part, room.bossHp - kLastBlow));
    }
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t against) {
        constexpr float kOfATeam = 0.4f;
        Room* room = deed == quest_clear_type::battle_count_win ? RoomOf(player) : nullptr;
        // bossHp of 0 means it is beaten already; later wins change nothing, so the reward and the
        // message do not come again.
        if (!room || !room->dungeon->bossCode || room->bossHp <= 0)
            return;
        // BossOf gives 0 if the boss stands nowhere, and against may be 0 too. Without the first
        // test two zeros would pass for a win against the boss.
        const bool isBoss = against && against == BossOf(*room);
        // Who beats the boss has found it, even before FindBoss was due.
        room->isFound |= isBoss;
        // Against the boss the whole rest goes in one blow. Other wins take 0.4 each but count
        // only once it is found, so two bring it from 1 to 0.2.
        if (isBoss)
            Hit(*room, player.id, room->bossHp);
        else if (room->isFound)
            Weaken(*room, player.id, kOfATeam);
        room->Find(player.id)->leftToFight = Now();  // he is back already, and has heard of it
    }
    // The vault opens behind those who cheer, and what is in it is theirs, whenever they leave the game. All else is
    // told once they are back.
    void OnWin(Player& player, std::uint64_t against) {
        Room* room = RoomOf(player);
        if (!room || against != BossOf(*room))
            return;
        // Pays all players of the room, not just the winner. isPaid keeps the call in BeatBoss
        // from giving the same again.
        Reward(*room);
        // Only this copy says 0. The room keeps its own bossHp for OnDeed, which would take a 0
        // for a boss already beaten and skip BeatBoss.
        auto information = Information(*room);
        information.bosshp = 0;
        player.sender.A2C_update_instancedungeon_information(information);
    }
    // Where it stands for everybody; 0: nowhere.
    static std::uint32_t BossOf(const Room& room) {
        // Looks for the first monster among the inhabitants of the area that bears the bossName of
        // the dungeon's row.
        const auto inhabitants = Blocks::In(room.dungeon->areaCode, 1);
        const auto boss = std::ranges::find_if(inhabitants, [&](const Blocks::BlockEventData& one) {
            return one.Type == Blocks::BlockEventType::MONSTER && one.UnitName == room.dungeon->bossName.Str();
        });
        return boss == inhabitants.end() ? 0 : static_cast<std::uint32_t>(boss->UniqueID);
    }
    // Enters the boss among those the player has fought, for 24 hours. Leave erases the entry, so
    // it is there again in his next room.
    static void HideBoss(Player& player, const Room& room) {
        constexpr std::chrono::hours kUntilHeLeaves{24};
        player.fought[BossOf(room)] = SteadyClock::now() + kUntilHeLeaves;
    }
    // Every loss of strength passes through here: the points, the news to those connected and, at
    // 0, the victory.
    void Hit(Room& room, std::uint32_t by, float part) {
        constexpr float kPoints = 1500;
        // Held at 0, so a part greater than what is left, as BeatBosses uses, does no harm.
        room.bossHp = std::max(room.bossHp - part, 0.0f);
        // The points go to the one who struck, 1500 for a whole boss: a part of 0.4 gives 600.
        // Fractions are cut off.
        for (Member& member : room.members)
            member.contribution += member.id == by ? static_cast<std::uint32_t>(kPoints * part) : 0;
        for (Player* player : PlayersIn(room)) {
            player->sender.A2C_update_instancedungeon_information(Information(room));
            player->sender.A2C_update_instancedungeon_account_data(Accounts(room));
        }
        if (room.bossHp > 0)
            return;
        // Must be set before BeatBoss, whose message shows this member's face.
        room.beatenBy = by;
        BeatBoss(room);
    }
    // Draws up the list and gives every player all of it, not a share. Whoever has lost his
    // connection is paid as well, since members are looked up by id and not among the connected.
    void Reward(Room& room) {
        // Emptied first, because OnWin and BeatBoss may both call this and the amounts would add
        // up.
        room.items.clear();
        // A code may have several rows in the reward table, and each of them counts. The same code
        // in both lists is added twice.
        for (const auto* codes : {&room.dungeon->personalRewardCode, &room.dungeon->joinRewardCode})
            for (const std::uint32_t code : *codes)
                for (const auto& reward : WorldTables().PartialData->InstanceDungeonRewardTable)
                    if (reward.Code == code)
                        AddTo(room.items, reward.itemCode, static_cast<std::uint32_t>(reward.itemCount));
        for (Member& member : room.members)
            if (!FindResident(member.id) && !std::exchange(member.isPaid, true))
                for (const auto& item : room.items)
                    players.Find(member.id).belongings.Give(item.itemcode, item.count);
    }
    void BeatBoss(Room& room) {
        Reward(room);
        // OnAreaBuilt compares this with leftToFight, and other values than 0 make GoIn hide the
        // boss from newcomers.
        room.beatenAt = Now();
        const std::uint32_t boss = BossOf(room);
        // Goes through the members and not PlayersIn, so that the boss is gone for those who are
        // away, too.
        for (const Member& member : room.members) {
            if (FindResident(member.id))
                continue;
            Player& player = players.Find(member.id);  // who has lost his connection hears of it when he is back
            HideBoss(player, room);
            player.sender.A2C_block_remove_object(boss);
            TellVictory(player, room);
            player.TellChanges();
        }
    }
    // Who is still inside reads the next time that all he has found is his.
    void OnEnd() override {
        // Only where the boss was beaten, and only for players. What is already noted in this
        // place stays.
        for (const auto& [id, room] : rooms_)
            for (const Member& member : room.members)
                if (room.beatenAt && !FindResident(member.id))
                    if (auto& missed = players.Find(member.id).belongings.flags[OwnFlags::kInBattle][0]; !missed)
                        missed = OwnFlags::kResults;
    }
    void TellVictory(Player& player, const Room& room) {
        player.sender.A2C_instancedungeon_subjugation_boss({Face(room.beatenBy)});
    }

    // ---- Out again

    void OnTouch(Player& player, std::uint32_t, std::uint32_t toObjectId) {
        constexpr std::uint32_t kGuard = 10, kWayOut = 3, kOwnWords = 3000;
        // Any touch may lead into a battle, so the time is noted for each, before the guard is
        // singled out.
        if (Room* room = RoomOf(player))
            room->Find(player.id)->leftToFight = Now();  // so it may be
        if (toObjectId != kGuard)
            return;
        // In area 41 this is drama 3041, if the table has it; otherwise drama 3 is played.
        const std::uint32_t own = kOwnWords + player.area;
        const bool hasOwn = WorldTables().DramaTable.Contains(static_cast<int>(own));
        player.sender.A2C_play_drama({.code = hasOwn ? own : kWayOut, .index = 1});
    }
    void OnExit(Player& player) {
        player.sender.A2C_response_instancedungeon_exit(0);
        GoOut(player);
    }
    // Works without a room, too: one that was closed while he was away must not keep him in its
    // area. Area 0 leads him out, and nobody who is elsewhere already is moved.
    void GoOut(Player& player) {
        if (Room* room = RoomOf(player))
            Leave(player, *room);
        if (Blocks::IsDungeon(player.area))
            players.OnLead.Raise(player, 0);
    }
    // May erase the room, so callers must not touch it afterwards.
    void Leave(Player& player, Room& room) {
        // Described while his team is still set, as it is reset below. The fresh Member carries
        // only the id, so contribution and downtime are not reported.
        auto gone = Describe({player.id});
        gone.status = enum_instancedungeon_member_status::exitroom;
        TellOthers(room, player, gone);
        std::erase_if(room.members, [&](const Member& member) { return member.id == player.id; });
        // Undoes HideBoss. It needs the room's dungeon and so stands before CloseOrRenew.
        player.fought.erase(BossOf(room));
        player.dungeonTeam.reset();
        for (Player* other : PlayersIn(room))
            other->sender.A2C_instancedungeon_leave_member(Face(player.id));
        // Members who have lost their connection do not keep a room open: when the last connected
        // player leaves, they are out as well.
        if (PlayersIn(room).empty())
            CloseOrRenew(room);
    }
    // The rooms of this world's own people stay, as they were.
    void CloseOrRenew(Room& room) {
        if (room.id > ownRooms_) {
            rooms_.erase(room.id);
            return;
        }
        // The resident who opened the room stands first and stays, all others go. The limit needs
        // no reset: without a guest, Renew sets it at the next listing or joining.
        room.members.resize(1);
        room.bossHp = 1;
        room.isFound = false;
        room.beatenAt = 0;
        room.items.clear();
    }
    // Until nobody is inside; whoever comes next goes on with it.
    void KeepTime(Room& room) {
        if (std::exchange(room.isTimed, true))
            return;
        const std::uint64_t now = Now();
        // With three minutes left the first warning is past and skipped, and the second comes
        // after 120 seconds. The test against the limit catches an unsigned wrap when the limit is
        // smaller than the minutes taken from it. A warning whose limit has changed since is
        // dropped.
        for (const std::uint64_t minutes : {5, 1})  // that are left then
            if (const std::uint64_t then = room.limit - minutes * 60'000; then > now && then < room.limit)
                After(static_cast<double>(then - now) / 1000, [this, id = room.id, minutes, limit = room.limit] {
                    if (const auto found = rooms_.find(id); found != rooms_.end() && found->second.limit == limit)
                        for (Player* player : PlayersIn(found->second))
                            player->sender.A2C_instancedungeon_limittime(minutes);
                });
        // A limit already past gives a wait of 0 instead of a wrapped difference.
        After(static_cast<double>(std::max(room.limit, now) - now) / 1000, [this, id = room.id] {
            const auto found = rooms_.find(id);
            if (found == rooms_.end())
                return;
            Room& room = found->second;
            // Cleared before anything else, or KeepTime below would return at once. If nobody is
            // inside, the clock stops here and OnAreaBuilt starts it for the next arrival.
            room.isTimed = false;
            if (PlayersIn(room).empty())
                return;
            if (room.limit <= Now())
                End(room);
            else
                KeepTime(room);  // it has begun anew meanwhile
        });
    }
    // Whoever still fights may win: his time ends anew when he comes back from there.
    void End(Room& room) {
        constexpr std::uint32_t kTimeIsUp = 1;
        for (Player* player : PlayersIn(room)) {
            player->sender.A2C_instancedungeon_event(kTimeIsUp);
            // Leaves five seconds for the message. The player is looked up by id afterwards, and
            // the room is not needed: GoOut finds it, if it still exists.
            After(5, [this, id = player->id] {
                if (Player& player = players.Find(id); !player.isFighting)
                    GoOut(player);
            });
        }
    }

    // ---- Lines

    void BeatBosses() {
        // A part of 1 is at least what is left, so the boss falls at once. Bosses not yet found
        // are spared.
        for (auto& [id, room] : rooms_)
            if (room.isFound && room.bossHp > 0)
                Hit(room, Finder(room), 1);
    }
    void BeatEverybody() {
        for (auto& [id, room] : rooms_)
            for (Member& member : room.members) {
                if (FindResident(member.id))
                    continue;
                // Half a minute in milliseconds. Describe shows the member as living again once it
                // has passed.
                member.downUntil = Now() + 30'000;
                for (Player* player : PlayersIn(room))
                    player->sender.A2C_update_instancedungeon_account_data({Describe(member)});
            }
    }
    void EndAll() {
        for (auto& [id, room] : rooms_) {
            // A changed limit silences the warnings still waiting for the old one. With isTimed
            // cleared, who returns from a battle starts the clock again, finds the time up and is
            // led out. No room is erased during this loop, since End puts off GoOut.
            room.limit = Now();
            room.isTimed = false;
            End(room);
        }
    }

    // By number, in the order of opening. No number is given twice, so a delayed step cannot reach
    // another room than its own.
    std::map<std::uint32_t, Room> rooms_;
    // ownRooms_ is the highest number of a resident's room, fixed in the constructor.
    std::uint32_t lastRoom_ = 0, ownRooms_ = 0;
};
TOPIC(Dungeons);

}  // namespace LocalWorld
