/*
 * Holds the state of a waiting room before a battle and answers from it whether the battle can
 * begin. Two lists matter: data.members has everybody with a place, residents included, while
 * guests has the connected players who are sent messages. MemberFor only builds a record, and the
 * caller has to put it into data.members. Players start out not ready and residents ready, so the
 * checks of readiness in effect wait for the players.
 */
#include "NorwendRoom.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "localworld/Loadouts.h"
#include "localworld/OtherRows.h"
#include "localworld/Residents.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/enum_norwendbattle_communication_mode.h"
#include "protocol/enum_norwendbattle_room_member_status.h"
#include "protocol/enum_norwendbattle_room_option.h"
#include "protocol/enum_norwendbattle_room_status.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using RoomStatus = enum_norwendbattle_room_status;
using MemberStatus = enum_norwendbattle_room_member_status;

NorwendRoom::NorwendRoom(std::uint32_t id, std::uint32_t gameCode, const std::string& name, std::uint32_t most) {
    constexpr std::uint64_t kWait = 600'000;
    data.roomid = id;
    // Room 7 gets the key "200007".
    data.roomkey = std::to_string(200000 + id);
    data.roomname = name;
    data.status = RoomStatus::active;
    data.limittime = Now() + kWait;
    data.maxmember = most;
    data.gamecode = gameCode;
    // By position, as enum_norwendbattle_room_option numbers them; AsksFirst reads one of these.
    data.optionvalue = {1, 0, 1, 0};
}

// The pointer leads into data.members itself: writing through it changes the room, and it mustn't
// be kept while members are added or removed.
NorwendRoom::Member* NorwendRoom::Find(std::uint32_t account) {
    for (auto& member : data.members)
        if (member.accountid == account)
            return &member;
    return nullptr;
}
Player* NorwendRoom::Owner() const {
    const auto owner =
        std::find_if(guests.begin(), guests.end(), [&](const Player* guest) { return guest->id == data.ownerid; });
    return owner == guests.end() ? nullptr : *owner;
}
bool NorwendRoom::AsksFirst() const {
    constexpr auto kOption = static_cast<std::size_t>(enum_norwendbattle_room_option::permitjoin);
    // A list too short to have this option counts as a no, rather than being read past its end.
    return kOption < data.optionvalue.size() && data.optionvalue[kOption];
}
// Takes the first in the order of kResidents whose id no member has, so it names the same one
// again until he has been added.
const Resident* NorwendRoom::NextResident() const {
    for (const Resident& one : kResidents)
        if (std::none_of(data.members.begin(), data.members.end(),
                         [&](const auto& member) { return member.accountid == one.id; }))
            return &one;
    return nullptr;
}
// Large rooms have more places than there is anybody to come.
bool NorwendRoom::IsComplete() const {
    // The check for guests keeps a room without players from ever being complete, since residents
    // alone would all be ready.
    return data.status == RoomStatus::active && !guests.empty() &&
           (data.members.size() >= data.maxmember || !NextResident()) &&
           std::ranges::all_of(data.members, [](const auto& member) { return member.status == MemberStatus::readyok; });
}
// Somebody may have gone, or changed his mind, in the same moment.
std::uint32_t NorwendRoom::WhyNot() const {
    // The game code must have a row in the table, as the result of Find is used at once. Too few
    // members are reported before anybody who isn't ready.
    if (data.members.size() < WorldTables().PartialDataKVB->NorwendBattleGameTable.Find(data.gamecode)->minPlayer)
        return enum_result_state::error_norwendbattle_member_less;
    const bool areReady =
        std::ranges::all_of(data.members, [](const auto& member) { return member.status == MemberStatus::readyok; });
    return areReady ? 0 : std::uint32_t{enum_result_state::error_norwendbattle_member_notready};
}

std::string NorwendRoom::Call() const {
    const auto& members = data.members;
    const auto found = std::ranges::find(members, data.ownerid, &Member::accountid);
    // Without the owner among them, the first member lends his name and icon, though
    // owneraccountid stays the same. There must be at least one member.
    const auto& owner = found == members.end() ? members.front() : *found;
    // The replace handler puts a substitute character for broken UTF-8 in a name, where dump would
    // otherwise throw.
    return nlohmann::json{
        {"owneraccountid", data.ownerid}, {"gamecode", data.gamecode}, {"icon_code", owner.icon.code},
        {"icon_type", owner.icon.type},   {"ownername", owner.name},   {"roomkey", data.roomkey},
        {"roomname", data.roomname},      {"writetime", calledAt},     {"membercount", data.members.size()},
        {"maxmember", data.maxmember}}
        .dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}
void NorwendRoom::Say(std::uint32_t account, const std::string& message) const {
    for (Player* guest : guests)
        guest->sender.T2C_norwendbattle_chat_notify(enum_norwendbattle_communication_mode::team, account, message);
}

NorwendRoom::Member NorwendRoom::MemberFor(Player& player) {
    const auto& battler = BattlerOf(player);
    Member member;
    member.worldid = 1001;
    member.accountid = player.id;
    member.name = player.ShownName();
    // If no preset has the slot in use, rolecode stays as a new Member has it.
    for (const auto& preset : battler.presets)
        if (preset.presetslotno == battler.userdata.use_presetno)
            member.rolecode = preset.rolecode;
    const auto& characters = player.belongings.inventory.character.characters;
    if (!characters.empty())
        member.icon = FaceOf(characters.front().code);
    member.experience = battler.userdata.experience;
    member.battleenergy = battler.userdata.battleenergy;
    member.use_presetno = battler.userdata.use_presetno;
    member.preset = battler.presets;
    member.equipment_badgecode = battler.userdata.equipment_badgecode;
    // Not readyok yet: until this changes, he holds up both IsComplete and WhyNot.
    member.status = MemberStatus::active;
    return member;
}
NorwendRoom::Member NorwendRoom::MemberFor(Players& players, const Resident& one) {
    Member member;
    member.worldid = 1001;
    member.accountid = one.id;
    member.name = one.name;
    // Spreads residents over three codes by id: 5 % 3 is 2, times 100 is 200, which gives
    // 3002000301.
    member.rolecode = 3002000101 + one.id % 3 * 100;
    member.experience = one.level * 100;
    member.equipment_badgecode = hasOtherRows ? 0 : 1;
    // Nobody is there to report him ready later, so he is from the start.
    member.status = MemberStatus::readyok;
    member.icon = FaceOf(players.LeaderOf(one.id).code);
    return member;
}

}  // namespace LocalWorld
